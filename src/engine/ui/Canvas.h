#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Camera;

// The names of the layers in which canvases are drawn, lowest first. Canvases without a layer are below them all.
class SortingLayers {
public:
    static void Set(std::vector<std::string> names);
    // 0 for no name; an unknown one is logged once and counts as no name.
    static int GetIndex(std::string_view name);
};

// Draws the graphics on and below its object. A canvas below another one is a part of it, unless it overrides the
// sorting: then it is drawn by its own layer and order, above masks and siblings. Disabling a canvas hides all in it.
class Canvas : public Component {
public:
    Canvas() : Component(ComponentRole::Canvas) {}
    const std::string& GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(std::string_view name);
    int GetSortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);
    bool OverridesSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool override);
    // Lies behind the game and fills the whole window, also beside the display. It takes no touches.
    bool FillsWindow() const { return fillsWindow; }
    // Shows its objects through a moving camera instead of fixed to the display.
    Camera* GetCamera() const { return camera; }
    void SetCamera(Camera* value);

    // Whether it is drawn for itself.
    bool IsSeparate() const;
    // From the world of its objects to pixels of the display.
    Matrix GetView() const;
    // The canvas by whose view an object is seen: the nearest separate one above it, or itself. Null outside of any.
    static Canvas* Of(const SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(Canvas, (Component), (sortingLayer, sortingOrder, overrideSorting, fillsWindow, camera))

    std::string sortingLayer;
    int sortingOrder = 0;
    bool overrideSorting = false;
    bool fillsWindow = false;
    OptionalRef<Camera> camera;
};

enum class ScaleMode { Match, Expand };
WENDLOW_DESCRIBE_ENUM(ScaleMode, Match, Expand)

// Gives a root canvas its size: the reference resolution scaled to the display.
class CanvasScaler : public Component {
public:
    Vec2 GetReferenceResolution() const { return referenceResolution; }
    ScaleMode GetMode() const { return mode; }
    float GetMatch() const { return match; }
    float GetScale() const;  // display pixels for one unit

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(CanvasScaler, (Component), (referenceResolution, mode, match))
    Vec2 GetArea() const;
    void Apply();

    Vec2 referenceResolution{1080, 1920};
    ScaleMode mode = ScaleMode::Expand;  // the canvas is never smaller than the reference
    float match = 0;                     // of Match. 0: the width is kept, 1: the height
};

// Fades all that is on and below its object, and can shut it off from touches.
class CanvasGroup : public Component {
public:
    CanvasGroup() : Component(ComponentRole::CanvasGroup) {}
    float GetAlpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }
    // Controls inside look as they are, but don't answer.
    bool IsInteractable() const;
    void SetInteractable(bool value) { interactable = value; }
    // Not until so many real seconds have passed.
    void RestFor(double seconds);
    // When off, touches go through to what lies behind.
    bool BlocksTouches() const { return blocksTouches; }
    void SetBlocksTouches(bool value) { blocksTouches = value; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(CanvasGroup, (Component), (alpha, interactable, blocksTouches))

    float alpha = 1;
    bool interactable = true;
    bool blocksTouches = true;
    double m_restsUntil = 0;
};

// Looks at the world of a canvas. The middle of the view shows the place of the camera's object.
class Camera : public Component {
public:
    // How many units of the world the view is wide; 0: as many as the object of its viewport.
    float GetViewWidth() const { return viewWidth > 0 || !viewport ? viewWidth : viewport->GetRect().GetSize().x; }
    void SetViewWidth(float width) { viewWidth = width; }
    // The part of the display that the camera fills, in pixels: that of an object of a screen canvas, or all.
    Rect GetViewport() const;

    Matrix GetView() const;  // from the world to pixels of the display
    Vec2 WorldToScreen(Vec2 world) const { return GetView().Apply(world); }
    Vec2 ScreenToWorld(Vec2 point) const { return GetView().Inverse().Apply(point); }

private:
    WENDLOW_DESCRIBE(Camera, (Component), (viewWidth, viewport))

    float viewWidth = 1080;
    Ref<SceneObject> viewport;
};

// Between the coordinates of objects, whatever canvas they are on, and pixels of the display.
Vec2 WorldToScreen(const SceneObject& object, Vec2 world);
Vec2 ScreenToWorld(const SceneObject& object, Vec2 point);
// A point of one object, from its pivot, as a point of another one.
Vec2 ConvertPoint(const SceneObject& from, Vec2 local, const SceneObject& to);

}  // namespace wendlow
