/*
 * Turns a draft into scene objects in two passes. Build goes through the draft depth first, notes
 * each object as a node and each component as a part, sets plain fields at once and keeps
 * references as wishes. Connect then goes through the parts and fills their reference fields, by
 * wish or by the names of the nodes. Nodes and wishes point into the draft and its source
 * elements, so these must live until Connect is done.
 */
#include "engine/views/ViewBuilder.h"

#include <algorithm>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/OptionalRef.h"
#include "engine/views/Placement.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

namespace {

// Makes FindNamed compare the bare name, whatever scope it was given in.
constexpr int ANY_SCOPE = -1;

std::string Quote(std::string_view text) {
    return "\"" + std::string(text) + "\"";
}

// A list carries the mark on the type of its elements, not on its own.
bool IsOptional(const Field& field) {
    const ValueType* type = &field.GetValueType();
    if (field.IsReferenceList())
        type = type->GetElement();
    return dynamic_cast<const detail::OptionalMark*>(type) != nullptr;
}

const Type* TargetOf(const Field& field) {
    return (field.IsReferenceList() ? *field.GetValueType().GetElement() : field.GetValueType()).GetType();
}

// Whether a field like `canvasGroup` is named after its class.
bool IsNamedAfterClass(const Field& field) {
    const std::string_view name = field.GetName(), type = TargetOf(field)->GetName();
    return name.size() == type.size() && name.substr(1) == type.substr(1) &&
           std::toupper(static_cast<unsigned char>(name[0])) == type[0];
}

}  // namespace

void ViewBuilder::Report(const ViewElement& source, std::string message) {
    m_problems.push_back({*source.file, source.line, std::move(message)});
}

SceneObject& ViewBuilder::Build(const ViewDraft& draft, SceneObject& holder) {
    return BuildObject(draft, holder, holder, true);
}

// Creates the object, then its components, its fields, its children and at last its place. Each
// step relies on those before it.
SceneObject& ViewBuilder::BuildObject(const ViewDraft& draft, SceneObject& parent, SceneObject& holder, bool isRoot) {
    SceneObject& object = SceneObject::Create(draft.name.empty() ? draft.source->name : draft.name, &parent);
    // An index rather than a reference, because m_nodes grows while the children are built.
    const size_t node = m_nodes.size();
    // The end is filled in below, once the children are known. A template is recognised by hanging
    // directly from the holder without being the root.
    m_nodes.push_back({&draft, &object, 0, &parent == &holder && !isRoot});
    for (const ViewDraft::Part& part : draft.parts)
        AddPart(node, *part.type, part.scope);
    if (draft.isStandIn)
        BuildStandIn(draft, object);
    // First all components, so that the fields of each can be set in any order.
    for (const ViewDraft::Attribute& attribute : draft.attributes)
        if (attribute.name == "with")
            for (const std::string& name : SplitWords(attribute.value)) {
                const Type* type = Type::Find(name);
                if (!type || !AddPart(node, *type, attribute.scope))
                    Report(*attribute.source, "there is no component " + Quote(name));
            }
    Placement placement;
    for (const ViewDraft::Attribute& attribute : draft.attributes) {
        if (attribute.name == "with" || draft.isStandIn)
            continue;
        // Placement is asked first, so a name it knows, such as "width", goes to a component's
        // field only if written with the class before a dot.
        const Placement::Answer answer = placement.Set(attribute.name, attribute.value);
        if (answer == Placement::Answer::Unknown)
            SetAttribute(node, attribute);
        else if (answer == Placement::Answer::Invalid)
            Report(*attribute.source, Quote(attribute.value) + " doesn't fit " + Quote(attribute.name));
    }
    // A template moves out to the holder, but its nodes still lie within the range of the node it
    // was written in.
    for (const auto& child : draft.children)
        BuildObject(*child, child->isTemplate ? holder : object, holder, false);
    // For a root with two children, the first of which has one child, the nodes 0 to 3 end at 4,
    // 3, 3 and 4. Searching below a node thus means searching from the node + 1 to its end.
    m_nodes[node].end = m_nodes.size();

    const LayoutElement* element = object.GetComponent<LayoutElement>();
    const bool arranged = parent.GetComponent<LayoutGroup>() && !(element && element->IsIgnored());
    // Comes last because Apply looks at the components, the sprite and the number of children.
    placement.Apply(object, arranged, isRoot || draft.isTemplate);
    return object;
}

void ViewBuilder::BuildStandIn(const ViewDraft& draft, SceneObject& object) {
    // Added directly and not by AddPart, so Connect doesn't look for references of these
    // components.
    Image& image = object.AddComponent<Image>();
    image.SetColor({255, 0, 255, 255});
    image.SetTouchable(false);
    object.GetRect().SetSize({260, 100});
    SceneObject& text = SceneObject::Create("text", &object);
    text.GetRect().Stretch();
    Label& label = text.AddComponent<Label>();
    label.SetText(draft.source->name + "?");
    label.SetAlign(HorizontalAlign::Center);
}

Component* ViewBuilder::AddPart(size_t node, const Type& type, ViewDraft::Scope scope) {
    // Null for a type of which no component can be made; the caller for "with" reports that.
    std::unique_ptr<Component> component = type.Create<Component>();
    if (!component)
        return nullptr;
    Component& added = m_nodes[node].object->AddComponent(std::move(component));
    m_parts.push_back({&added, node, scope});
    return &added;
}

void ViewBuilder::SetAttribute(size_t node, const ViewDraft::Attribute& attribute) {
    if (attribute.name == "active") {
        // Any text but "false" and the empty one switches the object on.
        m_nodes[node].object->SetActive(!attribute.value.empty() && attribute.value != "false");
        return;
    }
    if (SetField(node, attribute.name, attribute))
        return;
    // Components that any element may need come by themselves with their fields.
    for (const Type* type :
         {&Type::Of<LayoutElement>(), &Type::Of<SizeFitter>(), &Type::Of<CanvasGroup>(), &Type::Of<Canvas>()})
        if (type->FindField(attribute.name)) {
            // Happens once for each type on an object: further fields of the component are then
            // found by the SetField above. If several types have the field, the first in the list
            // gets it.
            AddPart(node, *type, attribute.scope);
            SetField(node, attribute.name, attribute);
            return;
        }
    Report(*attribute.source, Quote(m_nodes[node].draft->source->name) + " has no " + Quote(attribute.name));
}

bool ViewBuilder::SetField(size_t node, std::string_view name, const ViewDraft::Attribute& attribute) {
    // "Class.field" restricts the search to components of that class or of one derived from it.
    // Without a dot the first component that has such a field takes the value.
    const size_t dot = name.find('.');
    const Type* owner = dot == std::string_view::npos ? nullptr : Type::Find(name.substr(0, dot));
    if (dot != std::string_view::npos && !owner)
        return false;
    const std::string_view fieldName = owner ? name.substr(dot + 1) : name;
    for (const auto& component : m_nodes[node].object->GetComponents()) {
        const Type& type = Type::Of(*component);
        const Field* field = !owner || type.IsKindOf(*owner) ? type.FindField(fieldName) : nullptr;
        if (!field)
            continue;
        SetValue(*component, *field, attribute);
        return true;
    }
    return false;
}

void ViewBuilder::SetValue(Component& component, const Field& field, const ViewDraft::Attribute& attribute) {
    if (field.IsReference() || field.IsReferenceList()) {
        // The later attribute replaces the earlier wish, as it does with plain fields. So a
        // reference given by the user of a view wins over the one in the view.
        std::erase_if(m_wishes, [&](const Wish& w) { return w.component == &component && w.field == &field; });
        m_wishes.push_back({&component, &field, attribute.value, attribute.scope, attribute.source});
        return;
    }
    bool fits = true;
    if (field.GetKind() == ValueKind::List) {  // "a b, c d": elements between commas
        const ValueType& type = field.GetValueType();
        // Emptied first, so that a later attribute replaces the list instead of adding to it.
        type.Clear(field.In(component));
        std::string_view rest = attribute.value;
        while (!rest.empty()) {
            // For "a b, c d" the comma is at 3: the first element gets "a b", four characters go,
            // and " c d" is left for the second. A comma at the very end adds no empty element.
            const size_t end = std::min(rest.find(','), rest.size());
            type.Add(field.In(component), {},
                     [&](void* element) { fits &= type.GetElement()->SetText(element, rest.substr(0, end)); });
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
    } else {
        // For a field named padding the text must also pass Padding::Parse before it is set.
        fits = (field.GetName() != "padding" || Padding::Parse(attribute.value)) &&
               field.SetText(component, attribute.value);
    }
    // The field has its text by now; an unknown method is reported but doesn't undo that.
    if (field.GetName().ends_with("Method") && !NamedMethods::Exists(attribute.value))
        return Report(*attribute.source, "no component has a method " + Quote(attribute.value));
    if (!fits)
        Report(*attribute.source, Quote(attribute.value) + " doesn't fit " + Quote(attribute.name));
}

void ViewBuilder::Connect() {
    for (const Part& part : m_parts)
        for (const Field& field : Type::Of(*part.component).GetFields())
            if (field.IsReference() || field.IsReferenceList())
                Fill(part, field);
}

Object* ViewBuilder::FindFitting(SceneObject& object, const Field& field) {
    // The object itself goes before its components, and of these the first that fits is taken.
    if (field.AcceptsReference(object))
        return &object;
    for (const auto& component : object.GetComponents())
        if (field.AcceptsReference(*component))
            return component.get();
    return nullptr;
}

// Of the objects with the name and a fitting component, the one with the fewest parents wins, and
// the first of them if several are equally deep. One that has the name but nothing fitting doesn't
// hide others.
Object* ViewBuilder::FindNamed(size_t first, size_t end, std::string_view name, ViewDraft::Scope scope,
                               const Field& field) {
    Object* found = nullptr;
    int foundDepth = 0;
    for (size_t i = first; i < end; ++i) {
        const Node& node = m_nodes[i];
        // Jumps to the last node inside, so that the loop goes on after the template. With the
        // template at 2 and its end at 5, i becomes 4 and then 5. The template itself is still
        // compared.
        if (node.isTemplate)  // what is in it is its own affair
            i = node.end - 1;
        if (scope == ANY_SCOPE ? node.draft->name != name : !node.draft->IsNamed(name, scope))
            continue;
        int depth = 0;
        for (const SceneObject* at = node.object->GetParent(); at; at = at->GetParent())
            ++depth;
        if (found && depth >= foundDepth)
            continue;
        if (Object* fitting = FindFitting(*node.object, field)) {
            found = fitting;
            foundDepth = depth;
        }
    }
    return found;
}

void ViewBuilder::Fill(const Part& part, const Field& field) {
    // A wish settles the field even if it finds nothing; the search by the field's name is then
    // left out.
    for (const Wish& wish : m_wishes)
        if (wish.component == part.component && wish.field == &field)
            return Grant(part, wish);

    const Node& node = m_nodes[part.node];
    const std::string name(field.GetName());
    if (field.IsReferenceList()) {
        // A list `buttons` takes button1, button2 and so on up to the first gap: with button1,
        // button2 and button4 it gets two elements.
        const std::string single = name.ends_with('s') ? name.substr(0, name.size() - 1) : name;
        for (int number = 1;; ++number) {
            Object* found = FindNamed(part.node + 1, node.end, single + std::to_string(number), part.scope, field);
            if (!found)
                break;
            field.SetReference(*part.component, found);
        }
        if (field.GetValueType().GetCount(field.In(*part.component)) > 0 || IsOptional(field))
            return;
    } else {
        Object* found = FindNamed(part.node + 1, node.end, name, part.scope, field);
        // The search by name starts below the part's own object. A field named after its class may
        // also be filled from that object.
        if (!found && IsNamedAfterClass(field))
            found = FindFitting(*node.object, field);
        if (found) {
            field.SetReference(*part.component, found);
            return;
        }
        if (IsOptional(field))
            return;
    }
    // A required reference without any wish ends here: it goes to the list of unfilled ones, not
    // to the problems, and makes the view incomplete.
    m_isComplete = false;
    const ViewElement& source = *node.draft->source;
    m_unfilled.push_back({*source.file, source.line,
                          Quote(source.name) + ": nothing fills " + std::string(ClassName(*part.component)) +
                              "::" + name + " (" + std::string(TargetOf(field)->GetName()) + ")"});
}

void ViewBuilder::Grant(const Part& part, const Wish& wish) {
    // Leaves the field empty on purpose, so even a required one neither gets reported nor makes
    // the view incomplete.
    if (wish.value == "none")
        return;
    const std::vector<std::string> names =
        wish.field->IsReferenceList() ? SplitWords(wish.value) : std::vector{wish.value};
    for (const std::string& name : names) {
        Object* found = FindWished(part, *wish.field, name, wish);
        if (found) {
            wish.field->SetReference(*part.component, found);
            continue;
        }
        // A name that isn't found is reported in any case, but makes the view incomplete only if
        // the field is required.
        m_isComplete &= IsOptional(*wish.field);
        Report(*wish.source, "there is no " + std::string(TargetOf(*wish.field)->GetName()) + " " + Quote(name) +
                                 " for " + Quote(wish.field->GetName()));
    }
}

// Tries "self", then a path with a slash, then the objects below the part, then the whole view,
// and finally the template of another view by that name.
Object* ViewBuilder::FindWished(const Part& part, const Field& field, std::string_view name, const Wish& wish) {
    const Node& own = m_nodes[part.node];
    if (name == "self")
        return FindFitting(*own.object, field);
    if (const size_t slash = name.find('/'); slash != std::string_view::npos) {
        for (const Node& node : m_nodes)
            if (node.draft->IsNamed(name.substr(0, slash), wish.scope)) {
                // The index follows from the address, as the nodes lie one after another. Only the
                // first node with the leading name is tried. What stands between the first and the
                // last slash is ignored: "a/x/b" takes a b at any depth below a.
                const size_t first = static_cast<size_t>(&node - m_nodes.data()) + 1;
                return FindNamed(first, node.end, name.substr(name.rfind('/') + 1), ANY_SCOPE, field);
            }
        return nullptr;
    }
    if (Object* below = FindNamed(part.node + 1, own.end, name, wish.scope, field))
        return below;
    if (Object* anywhere = FindNamed(0, m_nodes.size(), name, wish.scope, field))
        return anywhere;
    SceneObject* view = m_findTemplate(name);
    return view ? FindFitting(*view, field) : nullptr;
}

}  // namespace wendlow
