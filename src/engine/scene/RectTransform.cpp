/*
 * Places rectangles in a tree, working out sizes and world matrices when asked and keeping them
 * until they go stale. Setters store a value and call Change, which marks this object and what
 * depends on it below; GetSize and GetWorldMatrix then climb to the parent and fill the gaps.
 * Layouts write through Arrange and Fit, which leave m_ownSize alone, so the size that was given
 * survives what a layout makes of it.
 */
#include "engine/scene/RectTransform.h"

#include <numbers>

#include "engine/scene/SceneObject.h"

namespace wendlow {

RectTransform* RectTransform::GetParent() const {
    SceneObject* parent = m_object.GetParent();
    return parent ? &parent->GetRect() : nullptr;
}

// A new size goes down as a resize to children with anchors apart and as a mere move to the
// others, whose anchor points may have shifted. A resize must not stop at a stale matrix, because
// sizes further down may still be marked as known.
void RectTransform::Change(bool resized) {
    if (resized)
        m_sizeKnown = false;
    // A place that nobody has asked for since it went stale is stale for everything below as well.
    if (!m_worldKnown && !resized)
        return;
    m_worldKnown = false;
    for (const auto& child : m_object.GetChildren()) {
        RectTransform& rect = child->GetRect();
        const bool stretched = resized && rect.m_anchorMin != rect.m_anchorMax;
        rect.Change(stretched);
        if (stretched)
            child->NoteLayout();
    }
}

void RectTransform::NoteResize() {
    m_object.NoteLayout();
    if (SceneObject* parent = m_object.GetParent())
        parent->NoteLayout();
}

// An axis with anchors apart is skipped, as its size delta is not a size. Example: a layout
// widened an object from its own 100 x 50 to 200 x 50, and a caller sets 200 x 80. The width
// equals the previous one, so the own width stays 100, and the own height becomes 80.
void RectTransform::KeepOwnSize(Vec2 previous) {
    // Who changes one length of an arranged object hands back the other one as the layout made it.
    if (m_anchorMin.x == m_anchorMax.x && (!m_arranged || m_sizeDelta.x != previous.x))
        m_ownSize.x = m_sizeDelta.x;
    if (m_anchorMin.y == m_anchorMax.y && (!m_arranged || m_sizeDelta.y != previous.y))
        m_ownSize.y = m_sizeDelta.y;
}

void RectTransform::SetOwnSize(int axis, float size) {
    float Vec2::*const along = axis == 0 ? &Vec2::x : &Vec2::y;
    const bool arranged = m_arranged;
    // Fit marks the object as arranged, which a size given by a caller must not do, so the mark is
    // put back.
    Fit(axis, size);
    m_arranged = arranged;
    m_ownSize.*along = size;
}

void RectTransform::OnParentChanged() {
    Change(true);
}

void RectTransform::SetAnchors(Vec2 minimum, Vec2 maximum) {
    if (minimum == m_anchorMin && maximum == m_anchorMax)
        return;
    m_anchorMin = minimum;
    m_anchorMax = maximum;
    Change(true);
    NoteResize();
}

void RectTransform::SetPivot(Vec2 pivot) {
    if (pivot == m_pivot)
        return;
    m_pivot = pivot;
    Change(false);
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    if (position == m_position)
        return;
    m_position = position;
    Change(false);
}

void RectTransform::SetSizeDelta(Vec2 size) {
    const Vec2 previous = std::exchange(m_sizeDelta, size);
    // Comes before the test for equality: a size that equals the current one still counts as
    // given.
    KeepOwnSize(previous);
    if (size == previous)
        return;
    Change(true);
    NoteResize();
}

void RectTransform::SetScale(Vec2 scale) {
    if (scale == m_scale)
        return;
    m_scale = scale;
    Change(false);
}

void RectTransform::SetRotation(float degrees) {
    if (degrees == m_rotation)
        return;
    m_rotation = degrees;
    Change(false);
}

void RectTransform::SetEffectScale(float factor) {
    if (factor == m_effectScale)
        return;
    m_effectScale = factor;
    Change(false);
}

// The effect scale and the arranged mark are not copied.
void RectTransform::CopyPlacement(const RectTransform& other) {
    m_anchorMin = other.m_anchorMin;
    m_anchorMax = other.m_anchorMax;
    m_pivot = other.m_pivot;
    m_position = other.m_position;
    m_sizeDelta = other.m_sizeDelta;
    m_ownSize = other.m_ownSize;
    m_scale = other.m_scale;
    m_rotation = other.m_rotation;
    Change(true);
    NoteResize();
}

void RectTransform::Arrange(int axis, float start, float size) {
    float Vec2::*const along = axis == 0 ? &Vec2::x : &Vec2::y;
    const float edge = axis == 0 ? 0 : 1;
    // A mirrored object lies on the other side of its pivot.
    const bool fromPivot = (axis == 0) == (m_scale.*along >= 0);
    // Vertically, `start` counts from the upper edge but the pivot from the lower one, hence 1 -
    // pivot. With start 10, size 80, pivot 0.25 and a positive scale, the pivot lies 0.75 * 80 +
    // 10 = 70 below the upper edge, so the position becomes -70.
    const float pivot = (fromPivot ? m_pivot.*along : 1 - m_pivot.*along) * size + start;
    const float position = axis == 0 ? pivot : -pivot;
    m_arranged = true;
    const bool resized = m_anchorMin.*along != edge || m_anchorMax.*along != edge || m_sizeDelta.*along != size;
    if (!resized && m_position.*along == position)
        return;
    m_anchorMin.*along = m_anchorMax.*along = edge;
    m_sizeDelta.*along = size;
    m_position.*along = position;
    Change(resized);
}

void RectTransform::Fit(int axis, float size) {
    float Vec2::*const along = axis == 0 ? &Vec2::x : &Vec2::y;
    // Changes the delta by what the size lacks, whatever the anchors are. In a parent 400 wide
    // with anchors 0 and 1, a delta of -20 makes 380; fitting to 300 gives -20 + 300 - 380 = -100.
    const float delta = m_sizeDelta.*along + size - GetSize().*along;
    m_arranged = true;
    if (delta == m_sizeDelta.*along)
        return;
    m_sizeDelta.*along = delta;
    Change(true);
    if (SceneObject* parent = m_object.GetParent())
        parent->NoteLayout();
}

void RectTransform::Stretch(float left, float bottom, float right, float top) {
    // The anchors come first: once they are apart, SetSizeDelta does not take the negative margins
    // for the object's own size. Margins of 10 left and 30 right with pivot 0.5 give a delta of
    // -40 and a position of -10; in a parent 200 wide that covers 10 to 170.
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-left - right, -bottom - top});
    SetAnchoredPosition({left - (left + right) * m_pivot.x, bottom - (bottom + top) * m_pivot.y});
}

Vec2 RectTransform::GetSize() const {
    if (!m_sizeKnown) {
        const RectTransform* parent = GetParent();
        // Without a parent there is nothing to stretch in, and the delta is the whole size.
        const Vec2 space = parent ? parent->GetSize() * (m_anchorMax - m_anchorMin) : Vec2{};
        m_size = space + m_sizeDelta;
        m_sizeKnown = true;
    }
    return m_size;
}

void RectTransform::SetSize(Vec2 size) {
    const RectTransform* parent = GetParent();
    SetSizeDelta(parent ? size - parent->GetSize() * (m_anchorMax - m_anchorMin) : size);
}

Rect RectTransform::GetLocalRect() const {
    const Vec2 size = GetSize();
    return {-m_pivot.x * size.x, -m_pivot.y * size.y, size.x, size.y};
}

// With anchors apart, the pivot picks the point between them: anchors 0 and 1 with pivot 0.25 give
// a quarter of the parent's extent. The result is measured from the parent's pivot, the origin of
// its local rectangle.
static Vec2 AnchorPoint(const RectTransform& parent, const RectTransform& child) {
    const Rect area = parent.GetLocalRect();
    const Vec2 anchor = child.GetAnchorMin() + (child.GetAnchorMax() - child.GetAnchorMin()) * child.GetPivot();
    return area.Position() + area.Size() * anchor;
}

Vec2 RectTransform::GetLocalPosition() const {
    const RectTransform* parent = GetParent();
    return parent ? AnchorPoint(*parent, *this) + m_position : m_position;
}

void RectTransform::SetLocalPosition(Vec2 position) {
    const RectTransform* parent = GetParent();
    SetAnchoredPosition(parent ? position - AnchorPoint(*parent, *this) : position);
}

// Scales first, then rotates, both around the pivot, and moves last.
Matrix RectTransform::GetLocalMatrix() const {
    const Vec2 position = GetLocalPosition();
    const Vec2 scale = m_scale * m_effectScale;
    if (m_rotation == 0)
        return {scale.x, 0, 0, scale.y, position.x, position.y};
    const float radians = m_rotation * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(radians), sine = std::sin(radians);
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

const Matrix& RectTransform::GetWorldMatrix() const {
    if (!m_worldKnown) {
        const RectTransform* parent = GetParent();
        // Asking the parent makes the matrices of all ancestors known too. Change relies on this
        // when it stops at a stale object.
        m_world = parent ? parent->GetWorldMatrix() * GetLocalMatrix() : GetLocalMatrix();
        m_worldKnown = true;
    }
    return m_world;
}

Vec2 RectTransform::GetWorldPosition() const {
    const Matrix& world = GetWorldMatrix();
    return {world.tx, world.ty};
}

void RectTransform::SetWorldPosition(Vec2 position) {
    const RectTransform* parent = GetParent();
    SetLocalPosition(parent ? parent->WorldToLocal(position) : position);
}

Rect RectTransform::GetWorldBounds() const {
    const Rect local = GetLocalRect();
    const Matrix& world = GetWorldMatrix();
    // All four corners count, since rotation or a negative scale can make any of them the lowest
    // or highest. A 100 x 50 rectangle turned by 90 degrees gets bounds 50 wide and 100 high.
    Vec2 low = world.Apply(local.Position()), high = low;
    for (const Vec2 corner :
         {Vec2{local.Right(), local.y}, Vec2{local.x, local.Top()}, Vec2{local.Right(), local.Top()}}) {
        const Vec2 point = world.Apply(corner);
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool RectTransform::ContainsWorldPoint(Vec2 world) const {
    // Tested in local space, so a turned rectangle does not catch points that lie merely within
    // its upright bounds.
    return GetLocalRect().Contains(WorldToLocal(world));
}

}  // namespace wendlow
