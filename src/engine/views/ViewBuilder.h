#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflection/Type.h"
#include "engine/views/ViewDraft.h"

namespace wendlow {

class Component;
class SceneObject;

// Makes the template object of a draft: its components, fields and places; then the references among them.
class ViewBuilder {
public:
    using FindTemplate = std::function<SceneObject*(std::string_view name)>;

    // `unfilled` takes the references that nothing fills.
    ViewBuilder(FindTemplate findTemplate, std::vector<ViewProblem>& problems, std::vector<ViewProblem>& unfilled)
        : m_findTemplate(std::move(findTemplate)), m_problems(problems), m_unfilled(unfilled) {}

    SceneObject& Build(const ViewDraft& draft, SceneObject& holder);
    // Afterwards, because a reference may lead back to this very view.
    void Connect();
    // Whether every component has the references that its code relies on.
    bool IsComplete() const { return m_isComplete; }

private:
    struct Node {
        const ViewDraft* draft;
        SceneObject* object;
        size_t end;       // the node after the last one below
        bool isTemplate;  // outside of the view, like all below
    };
    struct Part {
        Component* component;
        size_t node;
        ViewDraft::Scope scope;
    };
    // A reference as an attribute gives it.
    struct Wish {
        Component* component;
        const Field* field;
        std::string value;
        ViewDraft::Scope scope;
        const ViewElement* source;
    };

    SceneObject& BuildObject(const ViewDraft& draft, SceneObject& parent, SceneObject& holder, bool isRoot);
    void BuildStandIn(const ViewDraft& draft, SceneObject& object);
    Component* AddPart(size_t node, const Type& type, ViewDraft::Scope scope);
    void SetAttribute(size_t node, const ViewDraft::Attribute& attribute);
    bool SetField(size_t node, std::string_view name, const ViewDraft::Attribute& attribute);
    void SetValue(Component& component, const Field& field, const ViewDraft::Attribute& attribute);

    void Fill(const Part& part, const Field& field);
    void Grant(const Part& part, const Wish& wish);
    Object* FindWished(const Part& part, const Field& field, std::string_view name, const Wish& wish);
    // The nearest named object in a range of nodes that has what the field takes.
    Object* FindNamed(size_t first, size_t end, std::string_view name, ViewDraft::Scope scope, const Field& field);
    static Object* FindFitting(SceneObject& object, const Field& field);
    void Report(const ViewElement& source, std::string message);

    FindTemplate m_findTemplate;
    std::vector<ViewProblem>& m_problems;
    std::vector<ViewProblem>& m_unfilled;
    std::vector<Node> m_nodes;  // each before those below it
    std::vector<Part> m_parts;
    std::vector<Wish> m_wishes;
    bool m_isComplete = true;
};

}  // namespace wendlow
