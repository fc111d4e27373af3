#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/views/Theme.h"
#include "engine/views/ViewFile.h"

namespace wendlow {

class Type;

// An object of a view with all used views, parameters, styles and slots worked in; the next step builds it.
struct ViewDraft {
    // Names count only within the file in which they are written. Each use of a view file is a scope of its own.
    using Scope = int;

    struct Part {
        const Type* type;
        Scope scope;
    };
    struct Attribute {
        std::string name;
        std::string value;
        Scope scope;
        const ViewElement* source;
    };

    std::string name;
    std::vector<Scope> nameScopes;
    std::vector<Part> parts;
    std::vector<Attribute> attributes;  // a later one wins
    std::vector<std::unique_ptr<ViewDraft>> children;
    const ViewElement* source = nullptr;
    bool isTemplate = false;
    bool isStandIn = false;

    bool IsNamed(std::string_view wanted, Scope scope) const;
    ViewDraft* FindNamed(std::string_view wanted, Scope scope);
};

// Turns the elements of a file into drafts.
class ViewExpander {
public:
    using FindView = std::function<const ViewElement*(std::string_view name)>;

    ViewExpander(const Theme& theme, FindView findView, std::vector<ViewProblem>& problems)
        : m_theme(theme), m_findView(std::move(findView)), m_problems(problems) {}

    std::unique_ptr<ViewDraft> ExpandView(std::string_view name, const ViewElement& root);

private:
    using Parameters = std::map<std::string, std::string, std::less<>>;
    struct Context {
        std::string_view view;
        ViewDraft::Scope scope;
        const ViewElement* root;  // of the file
        Parameters parameters = {};
        const ViewElement* user = nullptr;  // whose children go into the slots
        const Context* userContext = nullptr;
        Parameters given = {};  // attributes of the user, for views that the root is made of
        mutable std::set<std::string, std::less<>> taken = {};  // those that were parameters
        mutable bool slotFilled = false;
    };

    std::unique_ptr<ViewDraft> Expand(const ViewElement& element, const Context& context, bool isRoot);
    std::unique_ptr<ViewDraft> ExpandClass(const ViewElement& element, const Context& context);
    std::unique_ptr<ViewDraft> ExpandUse(const ViewElement& element, const ViewElement& view, std::string_view name,
                                         const Context& context, ViewDraft::Scope scope);
    void ExpandChildren(const ViewElement& element, const Context& context, ViewDraft& draft);
    void FillSlot(const ViewElement& slot, const Context& context, ViewDraft& draft);
    void AddAttributes(const ViewElement& element, const Context& context, ViewDraft& draft, const Context* used);
    void AddStyles(std::string_view names, const ViewElement& element, ViewDraft& draft, ViewDraft::Scope scope);
    std::string Substitute(std::string_view text, const ViewElement& element, const Parameters* parameters);
    void Report(const ViewElement& element, std::string message);

    const Theme& m_theme;
    FindView m_findView;
    std::vector<ViewProblem>& m_problems;
    std::vector<std::string> m_open;  // views that are being expanded
    ViewDraft::Scope m_lastScope = 0;
};

}  // namespace wendlow
