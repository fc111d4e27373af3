#pragma once

#include "engine/base/Vector.h"

namespace wendlow {

class SceneObject;

// Where an object stands: a rectangle held by anchors in its parent's rectangle. With both anchors on one point the
// object keeps its own size; with anchors apart it stretches with its parent and `size` is what it is larger than the
// space between them. All positions are in reference units, y upwards.
class RectTransform {
public:
    explicit RectTransform(SceneObject& object) : m_object(object) {}
    RectTransform(const RectTransform&) = delete;
    SceneObject& GetObject() const { return m_object; }
    RectTransform& operator=(const RectTransform&) = delete;

    Vec2 GetAnchorMin() const { return m_anchorMin; }
    Vec2 GetAnchorMax() const { return m_anchorMax; }
    Vec2 GetPivot() const { return m_pivot; }
    Vec2 GetAnchoredPosition() const { return m_position; }  // of the pivot, from the anchors
    Vec2 GetSizeDelta() const { return m_sizeDelta; }
    Vec2 GetScale() const { return m_scale; }
    float GetRotation() const { return m_rotation; }  // degrees, counter-clockwise

    void SetAnchors(Vec2 minimum, Vec2 maximum);
    void SetPivot(Vec2 pivot);
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 size);
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale(Vec2{scale, scale}); }
    void SetRotation(float degrees);
    // A factor on the scale for passing effects, like a button that sinks: the scale itself stays free for its owner.
    void SetEffectScale(float factor);
    void CopyPlacement(const RectTransform& other);
    // Fills the parent, less the margins.
    void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

    Vec2 GetSize() const;                          // worked out from anchors and parent
    void SetSize(Vec2 size);                       // whatever the anchors are
    Vec2 GetOwnSize() const { return m_ownSize; }  // as it was given, whatever a layout made of it; below 0: never
    void SetOwnSize(int axis, float size);         // along a single axis (0 or 1)
    // For layouts: where the object stands along an axis (0 or 1), from the parent's left or upper edge.
    void Arrange(int axis, float start, float size);
    // For layouts: a new size along an axis, which doesn't count as one that was given.
    void Fit(int axis, float size);
    Rect GetLocalRect() const;      // around the pivot
    Vec2 GetLocalPosition() const;  // of the pivot, from the parent's pivot
    void SetLocalPosition(Vec2 position);
    const Matrix& GetWorldMatrix() const;  // from local (pivot at the origin) to world
    Vec2 GetWorldPosition() const;
    void SetWorldPosition(Vec2 position);
    Rect GetWorldBounds() const;  // the upright rectangle around the corners
    Vec2 WorldToLocal(Vec2 world) const { return GetWorldMatrix().Inverse().Apply(world); }
    Vec2 LocalToWorld(Vec2 local) const { return GetWorldMatrix().Apply(local); }
    bool ContainsWorldPoint(Vec2 world) const;

private:
    friend class SceneObject;

    void OnParentChanged();
    RectTransform* GetParent() const;
    Matrix GetLocalMatrix() const;
    void Change(bool resized);
    void NoteResize();
    void KeepOwnSize(Vec2 previous);

    SceneObject& m_object;
    Vec2 m_anchorMin{0.5f, 0.5f};
    Vec2 m_anchorMax{0.5f, 0.5f};
    Vec2 m_pivot{0.5f, 0.5f};
    Vec2 m_position;
    Vec2 m_sizeDelta{100, 100};
    Vec2 m_ownSize{-1, -1};
    Vec2 m_scale{1, 1};
    float m_effectScale = 1;
    float m_rotation = 0;
    mutable Matrix m_world;
    mutable Vec2 m_size;
    bool m_arranged = false;
    mutable bool m_worldKnown = false;
    mutable bool m_sizeKnown = false;
};

}  // namespace wendlow
