#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

enum class Axis : uint8_t { Horizontal, Vertical };

struct LayoutSize {
    float minimum = 0;
    float preferred = 0;
    float flexible = 0;  // share of the space that is left over
};

// A component whose content has a size of its own: a text, a picture, a group of children.
struct ILayoutContent {
    virtual ~ILayoutContent() = default;
    virtual LayoutSize MeasureContent(Axis axis) = 0;
};

// Places the children of groups and fits objects to their content, only where something changed. It runs by itself
// before each picture, so that all sizes hold at the frame's end.
class Layout {
public:
    static void Update();  // now, instead of before the next picture
    // For components whose content changes its size. Objects that come, go, or are resized are noticed anyway.
    static void MarkChanged(SceneObject& object);

    // What the object would like to have. In this order: its layout element, a size that was given to it, its content.
    static LayoutSize Measure(const SceneObject& object, Axis axis);
};

// Says what a group shall give its object; a value below 0 leaves the question to the object's size and content.
class LayoutElement : public Component {
public:
    LayoutElement() : Component(ComponentRole::LayoutElement) {}

    float GetMinimum(Axis axis) const { return axis == Axis::Horizontal ? minWidth : minHeight; }
    float GetPreferred(Axis axis) const { return axis == Axis::Horizontal ? preferredWidth : preferredHeight; }
    float GetFlexible(Axis axis) const { return axis == Axis::Horizontal ? flexibleWidth : flexibleHeight; }
    bool IsIgnored() const { return ignoreLayout; }
    void SetMinimum(Axis axis, float value) { Set(axis == Axis::Horizontal ? minWidth : minHeight, value); }
    void SetPreferred(Axis axis, float value) {
        Set(axis == Axis::Horizontal ? preferredWidth : preferredHeight, value);
    }
    void SetIgnored(bool ignored);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(LayoutElement, (Component),
                     (minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
                      ignoreLayout))
    void Set(float& field, float value);

    float minWidth = -1, minHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
    bool ignoreLayout = false;
};

// Gives its object the size of its content.
class SizeFitter : public Component {
public:
    SizeFitter() : Component(ComponentRole::SizeFitter) {}

    bool Fits(Axis axis) const { return axis == Axis::Horizontal ? fitWidth : fitHeight; }
    void SetFit(bool width, bool height);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(SizeFitter, (Component), (fitWidth, fitHeight, maxWidth, maxHeight))
    friend class LayoutPass;

    bool fitWidth = false, fitHeight = false;
    float maxWidth = 0, maxHeight = 0;  // 0: no limit
};

struct Padding {
    float left = 0, top = 0, right = 0, bottom = 0;
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Along(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    bool operator==(const Padding&) const = default;

    // "all", "horizontal vertical" or "left top right bottom".
    static std::optional<Padding> Parse(std::string_view text);
};

enum class Alignment : uint8_t { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
WENDLOW_DESCRIBE_ENUM(Alignment, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// Arranges the active children of its object.
class LayoutGroup : public Component, public ILayoutContent {
public:
    LayoutGroup() : Component(ComponentRole::LayoutGroup) {}

    const Padding& GetPadding() const { return m_padding; }
    float GetSpacing() const { return spacing; }
    void SetSpacing(float value);
    bool IsReversed() const { return reverse; }

    LayoutSize MeasureContent(Axis axis) final;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    WENDLOW_DESCRIBE(LayoutGroup, (Component), (padding, spacing, alignment, reverse))
    friend class LayoutPass;

    virtual LayoutSize Measure(Axis axis) = 0;
    virtual void Arrange(Axis axis) = 0;

    // The active children that take part, in their order of placement.
    const std::vector<SceneObject*>& GetGroupChildren() const { return m_children; }
    void Place(SceneObject& child, Axis axis, float start, float size);  // from the left, or from the top
    float GetInnerSize(Axis axis) const;
    float GetAlignmentShare(Axis axis) const;  // 0 left or top, 1 right or bottom
    void Changed();

    std::string padding;  // see Padding::Parse
    float spacing = 0;
    Alignment alignment = Alignment::TopLeft;
    bool reverse = false;

private:
    void CollectChildren();

    Padding m_padding;
    std::vector<SceneObject*> m_children;
    std::array<LayoutSize, 2> m_measured;
    std::array<bool, 2> m_isMeasured{};
    std::array<bool, 2> m_isArranged{};
    Vec2 m_arrangedSize{-1, -1};
};

// One child after another. Children get the size that they would like, and share what is left over by their flexible
// sizes. Across, those without a size of their own fill the group.
class LinearLayout : public LayoutGroup {
public:
protected:
    WENDLOW_DESCRIBE(LinearLayout, (LayoutGroup), (controlWidth, controlHeight, expandWidth, expandHeight))
    explicit LinearLayout(Axis direction) : m_direction(direction) {}
    LayoutSize Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    LayoutSize MeasureChild(SceneObject& child, Axis axis) const;
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? controlWidth : controlHeight; }
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? expandWidth : expandHeight; }
    void ArrangeAlong(Axis axis);
    void ArrangeAcross(Axis axis);

    bool controlWidth = true, controlHeight = true;  // off: the children keep their own size
    bool expandWidth = false, expandHeight = false;  // every child takes a share of what is left over
    Axis m_direction;
};

class Row : public LinearLayout {
public:
    Row() : LinearLayout(Axis::Horizontal) { alignment = Alignment::Left; }

private:
    WENDLOW_DESCRIBE(Row, (LinearLayout), ())
};

class Column : public LinearLayout {
public:
    Column() : LinearLayout(Axis::Vertical) { alignment = Alignment::Top; }

private:
    WENDLOW_DESCRIBE(Column, (LinearLayout), ())
};

// Cells of one size, row by row.
class Grid : public LayoutGroup {
public:
    Vec2 GetCellSize() const { return cellSize; }
    void SetCellSize(Vec2 size);
    Vec2 GetCellSpacing() const { return {spacing, rowSpacing < 0 ? spacing : rowSpacing}; }
    int GetColumns() const { return columns; }
    void SetColumns(int count);

protected:
    LayoutSize Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    WENDLOW_DESCRIBE(Grid, (LayoutGroup), (cellSize, columns, rowSpacing, alignLastRow))
    int CountColumns() const;

    Vec2 cellSize{100, 100};
    int columns = 0;            // 0: as many as fit
    float rowSpacing = -1;      // below 0: like `spacing`
    bool alignLastRow = false;  // one that isn't full stands where the alignment says, not below the first cells
};

// All children fill it, one above the other; it likes to be as large as the largest.
class Box : public LayoutGroup {
protected:
    LayoutSize Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    WENDLOW_DESCRIBE(Box, (LayoutGroup), ())
};

}  // namespace wendlow
