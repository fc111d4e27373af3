#include "engine/views/ViewLibrary.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/reflection/Type.h"
#include "engine/scene/Scene.h"
#include "engine/views/ViewBuilder.h"

namespace wendlow {

namespace {

constexpr std::string_view THEME = "theme";

struct View {
    std::string file;
    std::string text;  // of a view that isn't read from a file
    std::unique_ptr<ViewElement> root;
    bool isRead = false;
    SceneObject* object = nullptr;  // the template
    std::vector<ViewProblem> fileProblems;
    std::vector<ViewProblem> problems;
    std::vector<ViewProblem> unfilled;
    bool isComplete = false;
    std::vector<std::string> templates;  // other views that its fields lead to
};

struct Library {
    std::map<std::string, std::unique_ptr<View>, std::less<>> views;
    // Templates point into their elements no more once they are built, but a view may be replaced while one that uses
    // it is being built.
    std::vector<std::unique_ptr<View>> replaced;
    Theme theme;
    std::vector<std::unique_ptr<ViewElement>> themeElements;
    std::unique_ptr<Scene> scene = Scene::CreateForTemplates();
    SceneObject* holder = nullptr;
    std::set<std::string> logged;
};

// Stays to the end of the program, whatever order things go in then.
Library& Get() {
    static Library* const library = new Library();
    return *library;
}

void LogProblems(const std::vector<ViewProblem>& problems) {
    for (const ViewProblem& problem : problems) {
        const std::string line = problem.file + ":" + std::to_string(problem.line) + ": " + problem.message;
        if (Get().logged.insert(line).second)
            Log::Error(line);
    }
}

std::string ReadText(const std::string& file, std::vector<ViewProblem>& problems) {
    auto text = ReadFileBytes(file);
    if (!text)
        problems.push_back({file, 0, "can't be read"});
    return std::move(text).value_or("");
}

void AddTheme(std::string_view xml, const std::string& file) {
    std::vector<ViewProblem> problems;
    if (auto root = ParseViewFile(xml, file, problems)) {
        Get().theme.Add(*root, problems);
        Get().themeElements.push_back(std::move(root));
    }
    LogProblems(problems);
}

// Templates are built anew: those from before may use views that have just come.
void ForgetTemplates() {
    for (auto& [name, view] : Get().views)
        view->object = nullptr;
}

void AddView(std::string_view name, std::string file, std::string text) {
    auto view = std::make_unique<View>();
    view->file = std::move(file);
    view->text = std::move(text);
    std::unique_ptr<View>& place = Get().views[std::string(name)];
    if (place)
        Get().replaced.push_back(std::move(place));
    place = std::move(view);
}

View* FindView(std::string_view name) {
    const auto found = Get().views.find(name);
    return found == Get().views.end() ? nullptr : found->second.get();
}

const ViewElement* ReadView(std::string_view name) {
    View* view = FindView(name);
    if (!view)
        return nullptr;
    if (!view->isRead) {
        view->isRead = true;
        const std::string text = view->text.empty() ? ReadText(view->file, view->fileProblems) : view->text;
        if (view->fileProblems.empty())
            view->root = ParseViewFile(text, view->file, view->fileProblems);
        if (!view->root) {
            view->root = std::make_unique<ViewElement>();
            view->root->name = name;
            view->root->isBroken = true;
            view->root->file = std::make_shared<const std::string>(view->file);
        }
    }
    return view->root.get();
}

void BuildTemplate(std::string_view name, View& view) {
    Library& library = Get();
    if (!library.holder) {
        library.holder = &library.scene->CreateRoot("templates");
        library.holder->SetActive(false);
    }
    const ViewElement& root = *ReadView(name);
    view.problems = view.fileProblems;
    view.unfilled.clear();
    view.templates.clear();
    ViewExpander expander(library.theme, ReadView, view.problems);
    const auto draft = expander.ExpandView(name, root);
    const auto findTemplate = [&view](std::string_view other) {
        view.templates.emplace_back(other);
        return ViewLibrary::FindTemplate(other);
    };
    ViewBuilder builder(findTemplate, view.problems, view.unfilled);
    view.object = &builder.Build(*draft, *library.holder);
    if (draft->name.empty())
        view.object->SetName(name);
    builder.Connect();
    view.isComplete = view.fileProblems.empty() && builder.IsComplete();
    LogProblems(view.problems);
}

// Views may lead back to each other.
bool IsComplete(const View& view, std::set<const View*>& seen) {
    return !seen.insert(&view).second ||
           (view.isComplete && std::ranges::all_of(view.templates, [&seen](const std::string& name) {
                const View* other = FindView(name);
                return !other || IsComplete(*other, seen);
            }));
}

// Copies objects with their described fields. References among the copied ones lead to the copies.
class Copier {
public:
    SceneObject& CopyTree(const SceneObject& from, SceneObject* parent) {
        SceneObject& copy = CopyObject(from, parent);
        for (const auto& [field, owner, original] : m_references)
            CopyReference(*field, *owner, *original, from);
        return copy;
    }

private:
    struct Reference {
        const Field* field;
        Component* owner;
        const Component* original;
    };

    SceneObject& CopyObject(const SceneObject& from, SceneObject* parent) {
        SceneObject& copy = SceneObject::Create(from.GetName(), parent);
        copy.SetActive(from.IsActiveSelf());
        if (&from.GetScene() == Get().scene.get())
            copy.SetSource(&from);
        copy.GetRect().CopyPlacement(from.GetRect());
        m_copies[&from] = &copy;
        for (const auto& component : from.GetComponents())
            CopyComponent(*component, copy);
        for (const auto& child : from.GetChildren())
            CopyObject(*child, &copy);
        return copy;
    }

    void CopyComponent(const Component& from, SceneObject& object) {
        const Type& type = Type::Of(from);
        std::unique_ptr<Component> copy = type.Create<Component>();
        if (!copy) {
            Log::Error("Cannot copy a component of " + object.GetName() + "; " + std::string(type.GetName()) +
                       " is not registered.");
            return;
        }
        for (const Field& field : type.GetFields()) {
            if (field.IsReference() || field.IsReferenceList())
                m_references.push_back({&field, copy.get(), &from});
            else
                field.Copy(*copy, from);
        }
        m_copies[&from] = copy.get();
        object.AddComponent(std::move(copy));
    }

    void CopyReference(const Field& field, Component& owner, const Component& original, const SceneObject& top) const {
        const auto copy = [&](const ValueType& type, const void* reference) {
            if (Object* target = Find(type.GetObject(reference), top))
                field.SetReference(owner, target);
        };
        const ValueType& type = field.GetValueType();
        if (field.IsReference())
            copy(type, field.In(original));
        else
            type.ForEach(field.In(original),
                         [&](const void*, const void* element) { copy(*type.GetElement(), element); });
    }

    // What lies outside stays, unless it is only the template of what surrounds the original.
    Object* Find(Object* target, const SceneObject& top) const {
        if (!target)
            return nullptr;
        if (const auto copied = m_copies.find(target); copied != m_copies.end())
            return copied->second;
        const Component* component = dynamic_cast<const Component*>(target);
        const SceneObject* object = component ? &component->GetObject() : dynamic_cast<const SceneObject*>(target);
        const bool around = object && &object->GetScene() == Get().scene.get() && ViewRoot(*object) == ViewRoot(top);
        return around ? nullptr : target;
    }

    static const SceneObject* ViewRoot(const SceneObject& object) {
        const SceneObject* root = &object;
        while (root->GetParent() && root->GetParent() != Get().holder)
            root = root->GetParent();
        return root;
    }

    std::unordered_map<const Object*, Object*> m_copies;
    std::vector<Reference> m_references;
};

}  // namespace

void ViewLibrary::AddFolder(const std::string& folder) {
    namespace fs = std::filesystem;
    std::error_code error;
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
        if (entry.path().extension() == ".xml")
            files.push_back(entry.path());
    if (error)
        Log::Error("Cannot read the views in " + folder + ": " + error.message());
    std::sort(files.begin(), files.end());
    std::vector<ViewProblem> problems;
    std::set<std::string> names;
    for (const fs::path& file : files) {
        const std::string name = file.stem().string();
        if (!names.insert(name).second)
            problems.push_back({file.string(), 0, "another view of this folder has the same name"});
        if (name == THEME)
            AddTheme(ReadText(file.string(), problems), file.string());
        else
            AddView(name, file.string(), {});
    }
    LogProblems(problems);
    ForgetTemplates();
}

void ViewLibrary::AddSource(std::string_view name, std::string_view xml, std::string_view file) {
    const std::string place(file.empty() ? name : file);
    if (name == THEME)
        AddTheme(xml, place);
    else
        AddView(name, place, std::string(xml));
    ForgetTemplates();
}

void ViewLibrary::Clear() {
    Library& library = Get();
    for (auto& [name, view] : library.views)
        library.replaced.push_back(std::move(view));
    library.views.clear();
    library.theme = {};
    library.logged.clear();
}

bool ViewLibrary::Has(std::string_view name) {
    return FindView(name) != nullptr;
}

std::vector<std::string> ViewLibrary::GetNames() {
    std::vector<std::string> names;
    for (const auto& [name, view] : Get().views)
        names.push_back(name);
    return names;
}

SceneObject* ViewLibrary::FindTemplate(std::string_view name) {
    View* view = FindView(name);
    if (!view)
        return nullptr;
    if (!view->object)
        BuildTemplate(name, *view);
    return view->object;
}

SceneObject& ViewLibrary::Copy(const SceneObject& original, SceneObject* parent) {
    const SceneObject& from = original.GetSource() ? *original.GetSource() : original;
    const Scene::Construction construction;
    SceneObject& copy = Copier().CopyTree(from, parent);
    copy.SetName(original.GetName());
    copy.SetActive(original.IsActiveSelf());
    return copy;
}

SceneObject* ViewLibrary::Create(std::string_view name, SceneObject* parent) {
    const SceneObject* view = FindTemplate(name);
    if (!view)
        Log::Warning("There is no view \"" + std::string(name) + "\".");
    return view ? &Copy(*view, parent) : nullptr;
}

bool ViewLibrary::IsComplete(const SceneObject& view) {
    std::set<const View*> seen;
    return std::ranges::all_of(Get().views, [&](const auto& entry) {
        return entry.second->object != &view || wendlow::IsComplete(*entry.second, seen);
    });
}

std::vector<ViewProblem> ViewLibrary::Check(std::string_view name) {
    if (!FindTemplate(name))
        return {{std::string(name), 0, "there is no such view"}};
    const View& view = *FindView(name);
    std::vector<ViewProblem> problems = view.problems;
    problems.insert(problems.end(), view.unfilled.begin(), view.unfilled.end());
    return problems;
}

}  // namespace wendlow
