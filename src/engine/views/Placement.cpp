/*
 * Collects the attributes that concern an object's rectangle and later writes them to it. Set
 * parses one attribute at a time into optional members, so Apply can tell what was given from what
 * needs a default. Apply turns anchors, margin and position into the values of the RectTransform,
 * then settles the size of each axis that isn't stretched, from the given size or the sprite. An
 * object whose size is still open may get a SizeFitter at the end.
 */
#include "engine/views/Placement.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace wendlow {

namespace {

// A text that doesn't fit leaves the target as it was, so an earlier value of the same attribute
// survives.
template <class T>
Placement::Answer Read(std::optional<T>& target, std::string_view text) {
    T value{};
    if (!ValueType::Of<T>().SetText(&value, text))
        return Placement::Answer::Invalid;
    target = value;
    return Placement::Answer::Taken;
}

}  // namespace

std::optional<Placement::Anchor> Placement::FindAnchor(std::string_view name) {
    struct Preset {
        std::string_view name;
        Anchor anchor;
    };
    constexpr float MID = 0.5f;
    // Each entry holds minimum, maximum and pivot, with y growing upward. "fillTop" runs from (0,
    // 1) to (1, 1): stretched along x, fixed to the upper edge along y.
    static constexpr Preset PRESETS[] = {
        {"center", {{MID, MID}, {MID, MID}, {MID, MID}}}, {"top", {{MID, 1}, {MID, 1}, {MID, 1}}},
        {"bottom", {{MID, 0}, {MID, 0}, {MID, 0}}},       {"left", {{0, MID}, {0, MID}, {0, MID}}},
        {"right", {{1, MID}, {1, MID}, {1, MID}}},        {"topLeft", {{0, 1}, {0, 1}, {0, 1}}},
        {"topRight", {{1, 1}, {1, 1}, {1, 1}}},           {"bottomLeft", {{0, 0}, {0, 0}, {0, 0}}},
        {"bottomRight", {{1, 0}, {1, 0}, {1, 0}}},        {"fill", {{0, 0}, {1, 1}, {MID, MID}}},
        {"fillTop", {{0, 1}, {1, 1}, {MID, 1}}},          {"fillBottom", {{0, 0}, {1, 0}, {MID, 0}}},
        {"fillLeft", {{0, 0}, {0, 1}, {0, MID}}},         {"fillRight", {{1, 0}, {1, 1}, {1, MID}}},
        {"fillWidth", {{0, MID}, {1, MID}, {MID, MID}}},  {"fillHeight", {{MID, 0}, {MID, 1}, {MID, MID}}},
    };
    for (const Preset& preset : PRESETS)
        if (preset.name == name)
            return preset.anchor;
    return std::nullopt;
}

Placement::Answer Placement::SetSize(int axis, std::string_view value) {
    return Read(m_size[axis], value);
}

Placement::Answer Placement::Set(std::string_view attribute, std::string_view value) {
    if (attribute == "anchor") {
        const auto anchor = FindAnchor(value);
        if (anchor)
            m_anchor = anchor;
        return anchor ? Answer::Taken : Answer::Invalid;
    }
    if (attribute == "width")
        return SetSize(0, value);
    if (attribute == "height")
        return SetSize(1, value);
    if (attribute == "size") {
        // Parsed as a pair first, so that width and height change together or not at all.
        std::optional<Vec2> size;
        const Answer answer = Read(size, value);
        if (size) {
            m_size[0] = size->x;
            m_size[1] = size->y;
        }
        return answer;
    }
    if (attribute == "margin") {
        m_margin = value;
        return Padding::Parse(value) ? Answer::Taken : Answer::Invalid;
    }
    if (attribute == "scale") {
        // One number counts for both axes: "2" becomes (2, 2). What isn't a single number is tried
        // as a pair.
        std::optional<float> factor;
        if (Read(factor, value) == Answer::Invalid)
            return Read(m_scale, value);
        m_scale = Vec2{*factor, *factor};
        return Answer::Taken;
    }
    if (attribute == "position")
        return Read(m_position, value);
    if (attribute == "pivot")
        return Read(m_pivot, value);
    if (attribute == "anchorMin")
        return Read(m_minimum, value);
    if (attribute == "anchorMax")
        return Read(m_maximum, value);
    if (attribute == "rotation")
        return Read(m_rotation, value);
    return Answer::Unknown;
}

// Margin, pivot, scale and rotation don't count, so an object with nothing but a margin still
// fills its parent, less that margin.
bool Placement::IsEmpty() const {
    return !m_anchor && !m_minimum && !m_maximum && !m_position && !m_size[0] && !m_size[1];
}

void Placement::Apply(SceneObject& object, bool arranged, bool isRoot) const {
    RectTransform& rect = object.GetRect();
    if (m_scale)
        rect.SetScale(*m_scale);
    if (m_rotation)
        rect.SetRotation(*m_rotation);

    // The single attributes go before the preset of "anchor", and that goes before the default:
    // fill for an empty placement outside of a layout group, else the centre.
    Anchor anchor = m_anchor.value_or(IsEmpty() && !arranged ? *FindAnchor("fill") : Anchor());
    anchor.minimum = m_minimum.value_or(anchor.minimum);
    anchor.maximum = m_maximum.value_or(anchor.maximum);
    rect.SetPivot(m_pivot.value_or(anchor.pivot));
    rect.SetAnchors(anchor.minimum, anchor.maximum);

    const Padding margin = m_margin ? Padding::Parse(*m_margin).value_or(Padding()) : Padding();
    const Vec2 pivot = rect.GetPivot();
    // An axis is stretched if its two anchors differ. Its size is then relative to the parent, and
    // the margin takes effect on such an axis alone.
    const bool stretched[] = {anchor.minimum.x != anchor.maximum.x, anchor.minimum.y != anchor.maximum.y};
    Vec2 position = m_position.value_or(Vec2());
    Vec2 size = rect.GetSizeDelta();
    if (stretched[0]) {
        // With left 10, right 30 and a pivot of 0.5 the size becomes -40 and the position moves by
        // 10 - 40 * 0.5 = -10, which leaves 10 free on the left and 30 on the right.
        size.x = -margin.left - margin.right;
        position.x += margin.left - (margin.left + margin.right) * pivot.x;
    }
    if (stretched[1]) {
        size.y = -margin.top - margin.bottom;
        position.y += margin.bottom - (margin.bottom + margin.top) * pivot.y;
    }
    rect.SetAnchoredPosition(position);
    if (stretched[0] || stretched[1])
        rect.SetSizeDelta(size);

    const Image* image = object.GetComponent<Image>();
    // Beside a LayoutGroup the sprite doesn't set the size, as the content may do that.
    const Sprite* picture = image && !object.GetComponent<LayoutGroup>() ? image->GetSprite() : nullptr;
    for (const int axis : {0, 1}) {
        if (stretched[axis])
            continue;
        if (m_size[axis])
            rect.SetOwnSize(axis, *m_size[axis]);
        else if (picture && !arranged)
            rect.Fit(axis, axis == 0 ? picture->size.x : picture->size.y);
    }

    // What has no size of its own takes that of its content.
    if (object.GetComponent<SizeFitter>() || object.GetComponent<ScrollView>())
        return;
    // An axis is open if neither anchors nor a given size nor a sprite determine it.
    const bool open[] = {!stretched[0] && !m_size[0] && !picture, !stretched[1] && !m_size[1] && !picture};
    const bool fits = !arranged && (open[0] || open[1]);
    const bool isFrame = !object.GetComponent<ILayoutContent>() && object.GetChildCount() > 0;
    // An arranged object gets its fitter with both axes off, since the group decides its size. A
    // frame, which has children but no layout content of its own, goes without one if both sizes
    // are given.
    if (fits || (isFrame && (arranged || isRoot) && !(m_size[0] && m_size[1])))
        object.AddComponent<SizeFitter>().SetFit(!arranged && open[0], !arranged && open[1]);
}

}  // namespace wendlow
