#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace wendlow {

// Something wrong in a view file.
struct ViewProblem {
    std::string file;
    int line = 0;
    std::string message;
};

// All view templates by name; see docs/views.md for how their files are written.
//
// A template is a complete object with its components and filled fields, but it is outside of the scene and none of its
// code ever runs. Copies of it live. Remember templates freely: they stay for as long as the program runs, also after a
// later source has brought a newer one of the same name.
class ViewLibrary {
public:
    // Adds every view file of a folder and of those below it, and its theme.xml. Files are read when they are first
    // needed. A later source wins over an earlier one.
    static void AddFolder(const std::string& folder);
    // A single view, or with the name "theme" more styles; for tests and content that isn't a file.
    static void AddSource(std::string_view name, std::string_view xml, std::string_view file = "");
    static void Clear();  // for tests

    static bool Has(std::string_view name);
    static std::vector<std::string> GetNames();
    // Null when there is no such view. A broken one is a visible stand-in.
    static SceneObject* FindTemplate(std::string_view name);

    // A living copy, at the end of the parent's children. Its creation hooks have run when this returns. Of a template,
    // or of any object that came out of a view file: then it is made anew as the file has it, without what happened to
    // the original since, except whether it is active.
    static SceneObject& Copy(const SceneObject& original, SceneObject* parent);
    template <class T>
    static T* Copy(const T& original, SceneObject* parent);
    // By the view's name; null, with a log line, when there is none.
    static SceneObject* Create(std::string_view name, SceneObject* parent);
    template <class T>
    static T* Create(std::string_view name, SceneObject* parent);

    // Whether code may rely on the references in a template and in those that it leads to. A dialog without some of
    // them would crash the game.
    static bool IsComplete(const SceneObject& view);
    // What is wrong with a view, references that nothing fills included.
    static std::vector<ViewProblem> Check(std::string_view name);
};

template <class T>
T* ViewLibrary::Copy(const T& original, SceneObject* parent) {
    return Copy(original.GetObject(), parent).template GetComponent<T>();
}
template <class T>
T* ViewLibrary::Create(std::string_view name, SceneObject* parent) {
    SceneObject* object = Create(name, parent);
    return object ? object->template GetComponent<T>() : nullptr;
}

}  // namespace wendlow
