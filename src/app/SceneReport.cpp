/*
 * Finds objects of the current scene by path and describes the scene in plain lines, either the
 * texts in view or the tree of active objects with their components. Each request walks down from
 * the scene's roots, parents before children, and keeps nothing for the next one.
 */
#include "app/SceneReport.h"

#include <algorithm>

#include "engine/reflection/Type.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Label.h"

namespace wendlow {

namespace {

// Line breaks would end the driver's line.
std::string Flatten(std::string_view text) {
    std::string line(text);
    std::replace(line.begin(), line.end(), '\n', ' ');
    return line;
}

// Depth first, in drawing order, so the object that a player would read first comes first.
SceneObject* FindBelow(const std::vector<std::unique_ptr<SceneObject>>& objects, std::string_view path, bool active) {
    // Names in a path may skip levels: "Shop/Buy" first finds a "Shop", then looks for "Buy" at
    // any depth below it. Without a slash the whole path is the name.
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& object : objects) {
        if (active && !object->IsActiveInHierarchy())
            continue;
        if (object->GetName() == name) {
            if (slash == path.npos)
                return object.get();
            if (SceneObject* found = FindBelow(object->GetChildren(), path.substr(slash + 1), active))
                return found;
        }
        // Also reached when a matching object lacks the rest of the path, so a later or deeper
        // object of the same name still gets its chance.
        if (SceneObject* found = FindBelow(object->GetChildren(), path, active))
            return found;
    }
    return nullptr;
}

bool IsShown(const SceneObject& object) {
    const Canvas* canvas = Canvas::Of(object);
    if (!canvas || !canvas->IsActive())
        return false;
    // One fully transparent group anywhere above hides the object, whatever its own alpha.
    for (const SceneObject* above = &object; above; above = above->GetParent())
        if (const auto* group = above->GetComponent<CanvasGroup>(); group && group->GetAlpha() <= 0)
            return false;
    const Rect bounds = object.GetRect().GetWorldBounds();
    const Vec2 corner = WorldToScreen(object, bounds.Position());
    const Vec2 opposite = WorldToScreen(object, {bounds.Right(), bounds.Top()});
    const Vec2 size = Display::GetSize();
    // Overlapping the screen in part is enough, touching its edge is not: at a width of 540, a
    // left edge at 540 is out.
    return corner.x < size.x && corner.y < size.y && opposite.x > 0 && opposite.y > 0;
}

// Wider than its box, or higher by more than what lies between two lines.
bool IsTooLong(Label& label) {
    const TextLayout& layout = label.GetLayout();
    // With a font size of 40 and a box 100 high, a text 120 high still fits and one of 121 does
    // not.
    return layout.Size().x > layout.Box().x + 1 || layout.Size().y > layout.Box().y + layout.FontSize() / 2;
}

void AddTexts(const SceneObject& object, std::string& lines) {
    if (!object.IsActiveInHierarchy())
        return;
    auto* label = object.GetComponent<Label>();
    if (label && label->IsActive() && !label->GetText().empty() && label->GetAlpha() > 0 && IsShown(object))
        lines += (lines.empty() ? "" : "\n") + object.GetPath() + ": " + Flatten(label->GetText()) +
                 (IsTooLong(*label) ? " (too long)" : "");
    // Children are visited even if this object is out of view, for they may lie elsewhere.
    for (const auto& child : object.GetChildren())
        AddTexts(*child, lines);
}

void AddTree(const SceneObject& object, size_t depth, std::string& lines) {
    if (!object.IsActiveInHierarchy())
        return;
    lines += (lines.empty() ? "" : "\n") + std::string(2 * depth, ' ') + object.GetName();
    std::string components;
    for (const auto& component : object.GetComponents())
        components += (components.empty() ? "" : ", ") + std::string(ClassName(*component));
    if (!components.empty())
        lines += " (" + components + ")";
    for (const auto& child : object.GetChildren())
        AddTree(*child, depth + 1, lines);
}

}  // namespace

SceneObject* SceneReport::Find(std::string_view path) {
    const auto& roots = Scene::Current().GetRoots();
    // An active object wins over an inactive one that comes earlier; inactive ones are only the
    // fallback.
    SceneObject* found = FindBelow(roots, path, true);
    return found ? found : FindBelow(roots, path, false);
}

std::string SceneReport::Texts() {
    std::string lines;
    for (const auto& root : Scene::Current().GetRoots())
        AddTexts(*root, lines);
    return lines;
}

std::string SceneReport::Tree(const SceneObject* top) {
    std::string lines;
    // An inactive top gives an empty text.
    if (top)
        AddTree(*top, 0, lines);
    else
        for (const auto& root : Scene::Current().GetRoots())
            AddTree(*root, 0, lines);
    return lines;
}

}  // namespace wendlow
