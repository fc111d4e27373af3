/*
 * Decides through which matrix an object is seen and which index its sorting layer has. An
 * object's view comes from its nearest separate canvas, which uses the first camera or scaler
 * found on itself or on a canvas above. The free functions at the end build on that lookup to pass
 * between world, pixels and other objects. Changes to sorting, camera or enabled state invalidate
 * the Stage, while a scaler fits its canvas anew whenever the Display changes.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "engine/ui/Display.h"
#include "engine/ui/Stage.h"

namespace wendlow {

WENDLOW_REGISTER(Canvas)
WENDLOW_REGISTER(ScaleMode)
WENDLOW_REGISTER(CanvasScaler)
WENDLOW_REGISTER(CanvasGroup)
WENDLOW_REGISTER(Camera)

namespace {
std::vector<std::string>& LayerNames() {
    static std::vector<std::string> names;
    return names;
}
}  // namespace

void SortingLayers::Set(std::vector<std::string> names) {
    LayerNames() = std::move(names);
    Stage::Invalidate();
}

int SortingLayers::GetIndex(std::string_view name) {
    if (name.empty())
        return 0;
    auto& names = LayerNames();
    // Indices start at 1 because 0 stands for no layer: with "A" and "B" set, "B" gives 2.
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end())
        return static_cast<int>(found - names.begin()) + 1;
    static std::vector<std::string> unknown;
    if (std::find(unknown.begin(), unknown.end(), name) == unknown.end()) {
        unknown.emplace_back(name);
        Log::Warning("There is no sorting layer \"" + std::string(name) + "\".");
    }
    return 0;
}

void Canvas::SetSortingLayer(std::string_view name) {
    sortingLayer = name;
    Stage::Invalidate();
}

void Canvas::SetSortingOrder(int order) {
    sortingOrder = order;
    Stage::Invalidate();
}

void Canvas::SetOverrideSorting(bool override) {
    overrideSorting = override;
    Stage::Invalidate();
}

void Canvas::SetCamera(Camera* value) {
    camera = value;
    Stage::Invalidate();
}

void Canvas::OnEnabled() {
    Stage::Invalidate();
}

void Canvas::OnDisabled() {
    Stage::Invalidate();
}

// By its role, because each picture asks for it many times.
static Canvas* FindOn(const SceneObject& object) {
    for (const auto& component : object.GetComponents())
        if (component->GetRole() == ComponentRole::Canvas)
            return static_cast<Canvas*>(component.get());
    return nullptr;
}

static const Canvas* FindAbove(const SceneObject* object) {
    for (; object; object = object->GetParent())
        if (const Canvas* canvas = FindOn(*object))
            return canvas;
    return nullptr;
}

bool Canvas::IsSeparate() const {
    // A nested canvas counts only with its own sorting or camera; one with no canvas above it is
    // separate in any case.
    return overrideSorting || camera || !FindAbove(GetObject().GetParent());
}

Canvas* Canvas::Of(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->GetParent())
        if (Canvas* canvas = FindOn(*at); canvas && canvas->IsSeparate())
            return canvas;
    return nullptr;
}

Matrix Canvas::GetView() const {
    // A canvas that only overrides sorting may have neither camera nor scaler, so the search goes
    // on upwards. A scaler's matrix needs no offset, because Apply puts the lower left corner of
    // its canvas at the world's zero.
    for (const Canvas* canvas = this; canvas; canvas = FindAbove(canvas->GetObject().GetParent())) {
        if (canvas->camera)
            return canvas->camera->GetView();
        if (const CanvasScaler* scaler = canvas->GetComponent<CanvasScaler>()) {
            const float scale = scaler->GetScale();
            return {scale, 0, 0, scale, 0, 0};
        }
    }
    return {};
}

Vec2 CanvasScaler::GetArea() const {
    const Canvas* canvas = FindOn(GetObject());
    return canvas && canvas->FillsWindow() ? Display::GetWindow() : Display::GetSize();
}

float CanvasScaler::GetScale() const {
    const Vec2 display = GetArea();
    const float byWidth = display.x / referenceResolution.x;
    const float byHeight = display.y / referenceResolution.y;
    if (mode == ScaleMode::Expand)
        return std::min(byWidth, byHeight);
    // Blends the logarithms, so that halving and doubling weigh the same: scales of 1 and 4 with a
    // match of 0.5 give 2, where a plain mean would give 2.5.
    return std::exp2(std::lerp(std::log2(byWidth), std::log2(byHeight), match));
}

void CanvasScaler::OnCreated() {
    connections += Display::ChangedEvent().Subscribe([this] { Apply(); });
    Apply();
}

// The world of a root canvas begins in the lower left corner of the display.
void CanvasScaler::Apply() {
    RectTransform& rect = GetRect();
    const Vec2 size = GetArea() / GetScale();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSize(size);
    // With a size of 1080 by 2400 and a pivot in the middle, the position is (540, 1200), which
    // leaves the lower left corner at (0, 0).
    rect.SetWorldPosition(size * rect.GetPivot());
}

bool CanvasGroup::IsInteractable() const {
    return interactable && Clock::Current().GetRealTime() >= m_restsUntil;
}

void CanvasGroup::RestFor(double seconds) {
    // A later call replaces the earlier one and can shorten it: 2 s asked for at 10 and 0.5 s at
    // 10.5 end at 11. Real time is used, so the time scale has no effect.
    m_restsUntil = Clock::Current().GetRealTime() + seconds;
}

void CanvasGroup::OnEnabled() {
    Stage::Invalidate();
}

void CanvasGroup::OnDisabled() {
    Stage::Invalidate();
}

Rect Camera::GetViewport() const {
    const Vec2 display = Display::GetSize();
    if (!viewport)
        return {0, 0, display.x, display.y};
    // The viewport object must not be seen through this same camera, since its view would then ask
    // for this viewport again without end.
    const Rect area = viewport->GetRect().GetWorldBounds();
    const Vec2 low = wendlow::WorldToScreen(*viewport, area.Position());
    const Vec2 high = wendlow::WorldToScreen(*viewport, {area.Right(), area.Top()});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Matrix Camera::GetView() const {
    const Rect area = GetViewport();
    const float scale = area.width / GetViewWidth();
    // Places the camera's object in the middle of the viewport. For a viewport of 1080 by 1920 at
    // zero and a view 540 wide, the scale is 2; a camera at (100, 50) gives the offset (340, 860),
    // and its own place lands on (540, 960).
    const Vec2 middle = area.Center() - GetRect().GetWorldPosition() * scale;
    return {scale, 0, 0, scale, middle.x, middle.y};
}

static Matrix ViewOf(const SceneObject& object) {
    const Canvas* canvas = Canvas::Of(object);
    return canvas ? canvas->GetView() : Matrix();
}

Vec2 WorldToScreen(const SceneObject& object, Vec2 world) {
    return ViewOf(object).Apply(world);
}

Vec2 ScreenToWorld(const SceneObject& object, Vec2 point) {
    return ViewOf(object).Inverse().Apply(point);
}

Vec2 ConvertPoint(const SceneObject& from, Vec2 local, const SceneObject& to) {
    // Pixels are the common ground, because the two objects may be on canvases with different
    // views.
    const Vec2 screen = WorldToScreen(from, from.GetRect().LocalToWorld(local));
    return to.GetRect().WorldToLocal(ScreenToWorld(to, screen));
}

}  // namespace wendlow
