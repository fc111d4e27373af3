/*
 * Expands the elements of view files into a tree of drafts in which no used view, slot, style or
 * {value} is left. Expand decides whether an element stands for a view or a class. ExpandUse opens
 * a view in a context of its own, which remembers the user's element and context, so that slots
 * can be filled with the user's children. Attributes are appended from the general to the
 * particular: defaults, styles, the element's own, then those of the user. ViewBuilder applies
 * them in this order, so the last one holds.
 */
#include "engine/views/ViewDraft.h"

#include <algorithm>

#include "engine/reflection/Type.h"
#include "engine/scene/Component.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

// The scope keeps equal names of different views apart. An exported object has more than one scope
// and is found from each of them.
bool ViewDraft::IsNamed(std::string_view wanted, Scope scope) const {
    return name == wanted && std::find(nameScopes.begin(), nameScopes.end(), scope) != nameScopes.end();
}

// Looks at the draft itself, then depth first through its children, so the first in this order
// wins.
ViewDraft* ViewDraft::FindNamed(std::string_view wanted, Scope scope) {
    if (IsNamed(wanted, scope))
        return this;
    for (const auto& child : children)
        if (ViewDraft* found = child->FindNamed(wanted, scope))
            return found;
    return nullptr;
}

void ViewExpander::Report(const ViewElement& element, std::string message) {
    m_problems.push_back({*element.file, element.line, std::move(message)});
}

// For a view that stands alone, without a user: its parameters take their defaults, which may
// refer to values of the theme but not to other parameters.
std::unique_ptr<ViewDraft> ViewExpander::ExpandView(std::string_view name, const ViewElement& root) {
    Context context{name, ++m_lastScope, &root};
    for (const ViewElement& child : root.children)
        if (child.name == "Parameters")
            for (const ViewAttribute& parameter : child.attributes)
                context.parameters[parameter.name] = Substitute(parameter.value, root, nullptr);
    // m_open lists the views being expanded at the moment, by which Expand notices one that
    // contains itself.
    m_open.emplace_back(name);
    auto draft = Expand(root, context, true);
    m_open.pop_back();
    return draft;
}

std::unique_ptr<ViewDraft> ViewExpander::Expand(const ViewElement& element, const Context& context, bool isRoot) {
    std::unique_ptr<ViewDraft> draft;
    const std::string* base = isRoot ? element.Find("base") : nullptr;
    const std::string& used = base ? *base : element.name;
    // A root named like its own view means the class of that name, not the view again. Elsewhere a
    // view goes before a class of the same name.
    const ViewElement* view = isRoot && used == context.view ? nullptr : m_findView(used);
    if (view && std::find(m_open.begin(), m_open.end(), used) != m_open.end()) {
        Report(element, "\"" + used + "\" contains itself");
        draft = std::make_unique<ViewDraft>();
        draft->isStandIn = true;
    } else if (view) {
        // A base shares the scope of the view built on it, so each can refer to names in the
        // other. An ordinary use gets a new scope.
        draft = ExpandUse(element, *view, used, context, base ? context.scope : ++m_lastScope);
    } else {
        draft = ExpandClass(element, context);
    }
    draft->source = &element;
    if (base) {
        // The first part is the component of the base's root. A class derived from it takes its
        // place and keeps the attributes gathered for it.
        const Type* type = Type::Find(element.name);
        if (!view || !type || draft->parts.empty() || !type->IsKindOf(*draft->parts.front().type))
            Report(element, "\"" + element.name + "\" can't be based on \"" + *base + "\"");
        else
            draft->parts.front().type = type;
    }
    if (const std::string* name = element.Find("name")) {
        // The name given here replaces the one the root had inside the used view, and is known in
        // the scope of the user.
        draft->name = Substitute(*name, element, &context.parameters);
        draft->nameScopes = {context.scope};
    }
    return draft;
}

std::unique_ptr<ViewDraft> ViewExpander::ExpandClass(const ViewElement& element, const Context& context) {
    auto draft = std::make_unique<ViewDraft>();
    draft->isStandIn = element.isBroken;
    // "Object" stands for a plain object without a component.
    if (element.name != "Object" && !element.isBroken) {
        const Type* type = Type::Find(element.name);
        if (!type || !type->CanCreate() || !type->IsKindOf<Component>()) {
            Report(element, "there is no component or view \"" + element.name + "\"");
            draft->isStandIn = true;
            return draft;
        }
        draft->parts.push_back({type, context.scope});
        // Put in before the element's own attributes, which therefore win over them.
        if (const auto* defaults = m_theme.FindDefaults(element.name))
            for (const ViewAttribute& attribute : *defaults) {
                if (attribute.name == "style")
                    AddStyles(attribute.value, element, *draft, context.scope);
                else
                    draft->attributes.push_back(
                        {attribute.name, Substitute(attribute.value, element, nullptr), context.scope, &element});
            }
    }
    ExpandChildren(element, context, *draft);
    AddAttributes(element, context, *draft, nullptr);
    return draft;
}

// Collects what the user gives, matches it with the view's parameters, expands the view, and then
// adds leftover children, exports and the remaining attributes.
std::unique_ptr<ViewDraft> ViewExpander::ExpandUse(const ViewElement& element, const ViewElement& view,
                                                   std::string_view name, const Context& context,
                                                   ViewDraft::Scope scope) {
    // The root of a file hands on what it doesn't use itself: the user's attributes, and its children.
    const bool isRoot = context.root == &element;
    // If the root of view A is an element of view B and has no children of its own, the children
    // that a user puts into A go straight to the slots of B.
    const bool handsOn = isRoot && context.user &&
                         std::all_of(element.children.begin(), element.children.end(),
                                     [](const ViewElement& child) { return child.name == "Parameters"; });
    Context inner{name, scope, &view, {}, handsOn ? context.user : &element, handsOn ? context.userContext : &context};
    // Keeps the use further out from adding the same children once more.
    if (handsOn)
        context.slotFilled = true;
    // Replaced here in the context of the user, because inside the view the same {name} may mean
    // another parameter.
    for (const ViewAttribute& attribute : element.attributes)
        inner.given[attribute.name] = Substitute(attribute.value, element, &context.parameters);
    // What the user gives to this view overrides what its root gives to the view below.
    if (isRoot)
        for (const auto& [attribute, value] : context.given)
            inner.given[attribute] = value;
    for (const ViewElement& child : view.children)
        if (child.name == "Parameters")
            for (const ViewAttribute& parameter : child.attributes) {
                const auto given = inner.given.find(parameter.name);
                // Remembered so that AddAttributes doesn't also set a field by the name of a
                // parameter.
                if (given != inner.given.end())
                    inner.taken.insert(parameter.name);
                inner.parameters[parameter.name] =
                    given != inner.given.end() ? given->second : Substitute(parameter.value, view, nullptr);
            }
    m_open.emplace_back(name);
    auto draft = Expand(view, inner, true);
    m_open.pop_back();
    // Tells the use further out which of its attributes a view below has taken as parameters.
    if (isRoot)
        context.taken.insert(inner.taken.begin(), inner.taken.end());
    // Without an unnamed slot in the view, the children that ask for no slot are appended to its
    // root.
    if (!inner.slotFilled)
        for (const ViewElement& child : inner.user->children)
            if (child.name != "Parameters" && !child.Find("slot"))
                draft->children.push_back(Expand(child, *inner.userContext, false));
    if (const std::string* exported = view.Find("export"))
        for (const std::string& word : SplitWords(*exported)) {
            // Searched in the scope of the view, then opened to that of the user, who can refer to
            // the object from there on.
            if (ViewDraft* found = draft->FindNamed(word, scope))
                found->nameScopes.push_back(context.scope);
            else
                Report(view, "exports \"" + word + "\", which it doesn't have");
        }
    AddAttributes(element, context, *draft, &inner);
    return draft;
}

void ViewExpander::ExpandChildren(const ViewElement& element, const Context& context, ViewDraft& draft) {
    for (const ViewElement& child : element.children) {
        if (child.name == "Slot")
            FillSlot(child, context, draft);
        else if (child.name != "Parameters")
            draft.children.push_back(Expand(child, context, false));
    }
}

// What the user of the view has for the slot, or else what the slot itself contains.
void ViewExpander::FillSlot(const ViewElement& slot, const Context& context, ViewDraft& draft) {
    const std::string* name = slot.Find("name");
    bool filled = false;
    // Set even if the user has no children, since it says that the view has a place for them.
    if (!name)
        context.slotFilled = true;
    if (context.user)
        for (const ViewElement& child : context.user->children) {
            const std::string* wanted = child.Find("slot");
            // A named slot takes the children that ask for it, an unnamed one those that ask for
            // none.
            if (child.name == "Parameters" || (name ? !wanted || *wanted != *name : wanted != nullptr))
                continue;
            filled = true;
            // The user's file passes on its own slot here, so what fills it comes from the user of
            // that file, one context further out.
            if (child.name == "Slot")
                FillSlot(child, *context.userContext, draft);
            else
                draft.children.push_back(Expand(child, *context.userContext, false));
        }
    // The slot's own content belongs to the view and is expanded in the view's context.
    if (!filled)
        ExpandChildren(slot, context, draft);
}

void ViewExpander::AddStyles(std::string_view names, const ViewElement& element, ViewDraft& draft,
                             ViewDraft::Scope scope) {
    for (const std::string& name : SplitWords(names)) {
        const auto* style = m_theme.FindStyle(name);
        if (!style) {
            Report(element, "there is no style \"" + name + "\"");
            continue;
        }
        // Nested styles come first, wherever they stand in the set, so that the style's own
        // attributes win. If `title` has a size of 40 and includes `text` with 20, the draft gets
        // 20 and then 40.
        for (const ViewAttribute& attribute : *style)
            if (attribute.name == "style")
                AddStyles(attribute.value, element, draft, scope);
        for (const ViewAttribute& attribute : *style)
            if (attribute.name != "style")
                draft.attributes.push_back(
                    {attribute.name, Substitute(attribute.value, element, nullptr), scope, &element});
    }
}

// `used` is the view that the element uses, if it does.
void ViewExpander::AddAttributes(const ViewElement& element, const Context& context, ViewDraft& draft,
                                 const Context* used) {
    constexpr std::string_view HANDLED[] = {"name", "slot", "base", "export", "style"};
    // Styles go in before the element's attributes, which can thus override them.
    if (const std::string* style = element.Find("style"))
        AddStyles(Substitute(*style, element, &context.parameters), element, draft, context.scope);
    for (const ViewAttribute& attribute : element.attributes) {
        if (std::find(std::begin(HANDLED), std::end(HANDLED), attribute.name) != std::end(HANDLED) ||
            (used && used->taken.contains(attribute.name)))
            continue;
        std::string value = Substitute(attribute.value, element, &context.parameters);
        if (attribute.name == "template") {
            draft.isTemplate = value == "true";
            continue;
        }
        // "label.text" means the part named label inside of the used view.
        const size_t dot = attribute.name.find('.');
        ViewDraft* target = &draft;
        std::string name = attribute.name;
        // Without such a part the name stays whole, and ViewBuilder later reads what is before the
        // dot as a class.
        if (dot != std::string::npos && used)
            if (ViewDraft* found = draft.FindNamed(name.substr(0, dot), used->scope)) {
                target = found;
                name.erase(0, dot + 1);
            }
        // Keeps the scope of the user even on a part inside the view, so that a reference in the
        // value is looked up among the user's names.
        target->attributes.push_back({std::move(name), std::move(value), context.scope, &element});
    }
}

// Replaces each {name} by the parameter or else by the theme's value of that name. With a = 1,
// "{a}/2" becomes "1/2". An inserted value isn't searched for braces again, and an unknown name is
// reported and leaves nothing in its place.
std::string ViewExpander::Substitute(std::string_view text, const ViewElement& element, const Parameters* parameters) {
    std::string result;
    while (!text.empty()) {
        const size_t open = text.find('{');
        const size_t close = open == std::string_view::npos ? open : text.find('}', open);
        // A brace that isn't closed is no error: the rest of the text is taken over as it stands.
        if (close == std::string_view::npos)
            break;
        result += text.substr(0, open);
        const std::string_view name = text.substr(open + 1, close - open - 1);
        const std::string* value = nullptr;
        if (parameters)
            if (const auto found = parameters->find(name); found != parameters->end())
                value = &found->second;
        if (!value)
            value = m_theme.FindValue(name);
        if (value)
            result += *value;
        else
            Report(element, "there is no value {" + std::string(name) + "}");
        text.remove_prefix(close + 1);
    }
    return result += text;
}

}  // namespace wendlow
