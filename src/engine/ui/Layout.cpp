/*
 * Measures and arranges objects inside one another, one axis at a time. MarkChanged notes an
 * object and its parent; Update takes the notes, climbs from each to the topmost object that
 * depends on it, clears the kept results on the way and rebuilds downwards from there. Wishes come
 * up through Layout::Measure and the Measure of each group, and sizes go down through Arrange and
 * Place. Groups keep their measurements for each axis, so a change that isn't noted by MarkChanged
 * may go unseen.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <charconv>

#include "engine/reflection/Register.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"

namespace wendlow {

WENDLOW_REGISTER(LayoutElement)
WENDLOW_REGISTER(SizeFitter)
WENDLOW_REGISTER(Alignment)
WENDLOW_REGISTER(LayoutGroup)
WENDLOW_REGISTER(LinearLayout)
WENDLOW_REGISTER(Row)
WENDLOW_REGISTER(Column)
WENDLOW_REGISTER(Grid)
WENDLOW_REGISTER(Box)

namespace {

constexpr size_t Index(Axis axis) {
    return static_cast<size_t>(axis);
}
constexpr float Along(Vec2 vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

struct Parts {
    LayoutElement* element = nullptr;
    LayoutGroup* group = nullptr;
    SizeFitter* fitter = nullptr;
};

// Inactive components are passed over, so a disabled element or group counts as absent. If several
// active ones share a role, the last one wins.
Parts FindParts(const SceneObject& object) {
    Parts parts;
    for (const auto& component : object.GetComponents()) {
        if (!component->IsActive())
            continue;
        if (component->GetRole() == ComponentRole::LayoutElement)
            parts.element = static_cast<LayoutElement*>(component.get());
        else if (component->GetRole() == ComponentRole::LayoutGroup)
            parts.group = static_cast<LayoutGroup*>(component.get());
        else if (component->GetRole() == ComponentRole::SizeFitter)
            parts.fitter = static_cast<SizeFitter*>(component.get());
    }
    return parts;
}

// Anchors that lie apart on an axis tie the object's size to that of its parent.
bool IsStretched(const SceneObject& object, Axis axis) {
    const RectTransform& rect = object.GetRect();
    return Along(rect.GetAnchorMin(), axis) != Along(rect.GetAnchorMax(), axis);
}

LayoutSize Larger(const LayoutSize& a, const LayoutSize& b) {
    return {std::max(a.minimum, b.minimum), std::max(a.preferred, b.preferred), std::max(a.flexible, b.flexible)};
}

// A group alone decides for its object. Otherwise the largest wish among the graphics counts, and
// children are looked at only where a fitter stands on the object.
LayoutSize MeasureContent(const SceneObject& object, const Parts& parts, Axis axis) {
    if (parts.group)
        return parts.group->MeasureContent(axis);
    LayoutSize size;
    for (const auto& component : object.GetComponents())
        if (component->GetRole() == ComponentRole::Graphic && component->IsActive())
            size = Larger(size, static_cast<Graphic*>(component.get())->MeasureContent(axis));
    if (!parts.fitter)
        return size;
    // A frame around children that fill it.
    for (const auto& child : object.GetChildren())
        if (child->IsActiveInHierarchy() && IsStretched(*child, axis)) {
            const Parts childParts = FindParts(*child);
            if (childParts.element && childParts.element->IsIgnored())
                continue;
            LayoutSize inner = Layout::Measure(*child, axis);
            // The size delta of a stretched child is its difference from the parent: with -20, a
            // child that wants 100 makes the frame want 120.
            const float margin = -Along(child->GetRect().GetSizeDelta(), axis);
            inner.minimum += margin;
            inner.preferred += margin;
            size = Larger(size, inner);
        }
    return size;
}

// Negative values in the element mean that it has no say, so the measured value stays.
void ApplyElement(LayoutSize& size, const LayoutElement* element, Axis axis) {
    if (element) {
        if (element->GetPreferred(axis) >= 0)
            size.preferred = element->GetPreferred(axis);
        if (element->GetMinimum(axis) >= 0)
            size.minimum = element->GetMinimum(axis);
        if (element->GetFlexible(axis) >= 0)
            size.flexible = element->GetFlexible(axis);
    }
    // Last, since either number may just have been replaced; what follows relies on preferred not
    // being below minimum.
    size.preferred = std::max(size.preferred, size.minimum);
}

bool HasOwnSize(const SceneObject& object, Axis axis) {
    const LayoutElement* element = FindParts(object).element;
    // Zero counts as a size of its own; only negative numbers stand for none.
    return Along(object.GetRect().GetOwnSize(), axis) >= 0 || (element && element->GetPreferred(axis) >= 0);
}

int Depth(const SceneObject* object) {
    int depth = 0;
    for (; object; object = object->GetParent())
        ++depth;
    return depth;
}

}  // namespace

LayoutSize Layout::Measure(const SceneObject& object, Axis axis) {
    const Parts parts = FindParts(object);
    const float own = Along(object.GetRect().GetOwnSize(), axis);
    // An own size spares the look at the content. The element is applied afterwards and so can
    // still overrule it.
    LayoutSize size = own >= 0 ? LayoutSize{own, own, 0} : MeasureContent(object, parts, axis);
    ApplyElement(size, parts.element, axis);
    return size;
}

// The parent is noted as well because Update skips objects that don't arrange. A changed label in
// a row takes effect through the note on the row.
void Layout::MarkChanged(SceneObject& object) {
    object.NoteLayout();
    if (SceneObject* parent = object.GetParent())
        parent->NoteLayout();
}

// One go over what was noted. Widths come first, for the height of a text depends on its width.
class LayoutPass {
public:
    // The topmost object of the unbroken chain of arranging ones; all of them have to look at their children again.
    static SceneObject& InvalidateUpwards(SceneObject& object) {
        SceneObject* top = &object;
        for (SceneObject* at = &object; at && at->IsArranging(); at = at->GetParent()) {
            top = at;
            // Both kept results must go, at every group on the way up: Arrange stops at a group
            // that is still marked as arranged with the same size, and would not reach the change
            // below it.
            if (LayoutGroup* group = FindParts(*at).group)
                group->m_isMeasured = group->m_isArranged = {};
        }
        return *top;
    }

    static void Rebuild(SceneObject& top) {
        for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
            // Nothing above the top gives it a size, so its own fitter has to act before the
            // children are arranged in it.
            Fit(top, axis);
            Arrange(top, axis);
        }
    }

    static void Fit(SceneObject& object, Axis axis) {
        const Parts parts = FindParts(object);
        if (!parts.fitter || !parts.fitter->Fits(axis))
            return;
        // Asks for the content directly and not through Layout::Measure, where an own size would
        // hide what the fitter is to follow.
        LayoutSize size = MeasureContent(object, parts, axis);
        ApplyElement(size, parts.element, axis);
        // The limit has the last word, even over a minimum: a width of 420 with a maxWidth of 300
        // becomes 300. Zero or less means no limit.
        const float limit = axis == Axis::Horizontal ? parts.fitter->maxWidth : parts.fitter->maxHeight;
        object.GetRect().Fit(static_cast<int>(axis), limit > 0 ? std::min(limit, size.preferred) : size.preferred);
    }

private:
    static void Arrange(SceneObject& object, Axis axis) {
        const Parts parts = FindParts(object);
        if (parts.group) {
            LayoutGroup& group = *parts.group;
            const float size = Along(object.GetRect().GetSize(), axis);
            float& arranged = axis == Axis::Horizontal ? group.m_arrangedSize.x : group.m_arrangedSize.y;
            // Ends the whole branch: with the same size and no change noted below, the children
            // would come out the same.
            if (group.m_isArranged[Index(axis)] && arranged == size)
                return;
            // Measuring may have been answered from what was kept, so the list of children is
            // gathered anew.
            group.CollectChildren();
            group.Arrange(axis);
            group.m_isArranged[Index(axis)] = true;
            arranged = size;
            // New widths may wrap texts and grids differently, so heights measured before are
            // stale. Going the other way round would arrange heights by old widths.
            if (axis == Axis::Horizontal)
                group.m_isMeasured[Index(Axis::Vertical)] = group.m_isArranged[Index(Axis::Vertical)] = false;
        }
        for (const auto& child : object.GetChildren()) {
            if (!child->IsArranging() || !child->IsActiveInHierarchy())
                continue;
            // A group has already sized its children through Place. Those it passes over, and
            // those of an object without a group, have to fit themselves.
            if (!parts.group || IsIgnored(*child))
                Fit(*child, axis);
            Arrange(*child, axis);
        }
    }

    static bool IsIgnored(const SceneObject& object) {
        const LayoutElement* element = FindParts(object).element;
        return element && element->IsIgnored();
    }
};

void Layout::Update() {
    // Enough for frames within frames; what still moves then would never come to rest.
    constexpr int ROUNDS = 8;
    // Static only to keep their storage between calls; both are filled anew in each round.
    static std::vector<Ref<SceneObject>> changes;
    static std::vector<std::pair<int, SceneObject*>> tops;
    for (int round = 0; round < ROUNDS; ++round) {
        // A rebuild may itself note changes, which the next round takes up. Those noted in the
        // last round are left for a later call.
        Scene::Current().TakeLayoutChanges(changes);
        if (changes.empty())
            return;
        tops.clear();
        for (const auto& object : changes)
            if (object && object->IsActiveInHierarchy() && object->IsArranging()) {
                // Every chain is cleared before the first rebuild, so that no rebuild meets a kept
                // result that another change has made stale.
                SceneObject& top = LayoutPass::InvalidateUpwards(*object);
                tops.emplace_back(Depth(&top), &top);
            }
        // Outer tops go first, as they may set the size of what lies within. Sorting also brings
        // equal tops together, which unique needs to drop the duplicates.
        std::sort(tops.begin(), tops.end());
        tops.erase(std::unique(tops.begin(), tops.end()), tops.end());
        for (const auto& [depth, top] : tops)
            LayoutPass::Rebuild(*top);
    }
}

// An equal value notes nothing, so setting it again costs no new pass.
void LayoutElement::Set(float& field, float value) {
    if (field == value)
        return;
    field = value;
    Layout::MarkChanged(GetObject());
}

void LayoutElement::SetIgnored(bool ignored) {
    ignoreLayout = ignored;
    Layout::MarkChanged(GetObject());
}

void LayoutElement::OnEnabled() {
    Layout::MarkChanged(GetObject());
}

void LayoutElement::OnDisabled() {
    Layout::MarkChanged(GetObject());
}

void SizeFitter::SetFit(bool width, bool height) {
    fitWidth = width;
    fitHeight = height;
    Layout::MarkChanged(GetObject());
}

void SizeFitter::OnEnabled() {
    // Paired with RemoveArranger in OnDisabled, which must be kept so that the object doesn't go
    // on counting as an arranging one.
    GetObject().AddArranger();
    Layout::MarkChanged(GetObject());
}

void SizeFitter::OnDisabled() {
    Layout::MarkChanged(GetObject());
    GetObject().RemoveArranger();
}

// Reads numbers parted by spaces. One number goes to all four sides, and "8 4" gives 8, 4, 8, 4.
// No numbers mean no setting, while three, more than four or anything unreadable give nullopt.
std::optional<Padding> Padding::Parse(std::string_view text) {
    std::vector<float> numbers;
    const char* at = text.data();
    const char* const end = at + text.size();
    while (at != end) {
        if (*at == ' ') {
            ++at;
            continue;
        }
        // Writes straight into the new last element. from_chars skips no spaces itself, which is
        // why the loop does; a tab or a leading plus ends in an error.
        const auto [next, error] = std::from_chars(at, end, numbers.emplace_back());
        if (error != std::errc())
            return std::nullopt;
        at = next;
    }
    switch (numbers.size()) {
        case 0:
            return Padding();
        case 1:
            return Padding{numbers[0], numbers[0], numbers[0], numbers[0]};
        case 2:
            return Padding{numbers[0], numbers[1], numbers[0], numbers[1]};
        case 4:
            return Padding{numbers[0], numbers[1], numbers[2], numbers[3]};
        default:
            return std::nullopt;
    }
}

void LayoutGroup::OnCreated() {
    // Text that can't be read counts as the default padding. It is parsed only here.
    m_padding = Padding::Parse(padding).value_or(Padding());
}

void LayoutGroup::Changed() {
    Layout::MarkChanged(GetObject());
}

void LayoutGroup::SetSpacing(float value) {
    spacing = value;
    Changed();
}

void LayoutGroup::OnEnabled() {
    GetObject().AddArranger();
    Changed();
}

void LayoutGroup::OnDisabled() {
    Changed();
    GetObject().RemoveArranger();
}

LayoutSize LayoutGroup::MeasureContent(Axis axis) {
    if (!m_isMeasured[Index(axis)]) {
        // Measure works on m_children, so they have to be gathered first.
        CollectChildren();
        m_measured[Index(axis)] = Measure(axis);
        m_isMeasured[Index(axis)] = true;
    }
    return m_measured[Index(axis)];
}

// Holds plain pointers, so the list is good only for the measuring or arranging that follows at
// once. Destroyed children may still be in the object's list and are left out.
void LayoutGroup::CollectChildren() {
    m_children.clear();
    for (const auto& child : GetObject().GetChildren()) {
        if (!child->IsActiveSelf() || child->IsDestroyed())
            continue;
        const LayoutElement* element = FindParts(*child).element;
        if (!element || !element->IsIgnored())
            m_children.push_back(child.get());
    }
    if (reverse)
        std::reverse(m_children.begin(), m_children.end());
}

void LayoutGroup::Place(SceneObject& child, Axis axis, float start, float size) {
    child.GetRect().Arrange(static_cast<int>(axis), start, size);
}

float LayoutGroup::GetInnerSize(Axis axis) const {
    // Padding wider than the rectangle leaves 0, not a negative size.
    return std::max(0.f, Along(GetRect().GetSize(), axis) - m_padding.Along(axis));
}

// Gives the part of the free space that goes before the content: 0, 0.5 or 1. The alignments count
// row by row in threes, so number 5 is column 2 and row 1, which gives 1 across and 0.5 down.
float LayoutGroup::GetAlignmentShare(Axis axis) const {
    const int place = static_cast<int>(alignment);
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

LayoutSize LinearLayout::MeasureChild(SceneObject& child, Axis axis) const {
    LayoutSize size;
    if (Controls(axis)) {
        size = Layout::Measure(child, axis);
    } else {
        // A child that the layout doesn't control keeps its size, but its own fitter has to set
        // that first. Measuring can therefore already resize the child.
        LayoutPass::Fit(child, axis);
        const float own = Along(child.GetRect().GetSize(), axis);
        // Minimum equals preferred, so such a child takes no part in shrinking.
        size = {own, own, 0};
    }
    if (Expands(axis))
        size.flexible = std::max(size.flexible, 1.f);
    return size;
}

// Sums the children along the direction and takes the largest across it. Three children of 100
// with a spacing of 10 and 20 of padding want 300 + 20 + 20 = 340.
LayoutSize LinearLayout::Measure(Axis axis) {
    const float padding = GetPadding().Along(axis);
    LayoutSize total;
    for (SceneObject* child : GetGroupChildren()) {
        const LayoutSize size = MeasureChild(*child, axis);
        if (axis != m_direction) {
            total = Larger(total, size);
            continue;
        }
        total.minimum += size.minimum;
        total.preferred += size.preferred;
        total.flexible += size.flexible;
    }
    // Without the check for no children, the unsigned size less 1 would wrap to a huge number.
    const size_t gaps = axis == m_direction && !GetGroupChildren().empty() ? GetGroupChildren().size() - 1 : 0;
    const float around = padding + spacing * static_cast<float>(gaps);
    return {total.minimum + around, total.preferred + around, total.flexible};
}

void LinearLayout::Arrange(Axis axis) {
    if (axis == m_direction)
        ArrangeAlong(axis);
    else
        ArrangeAcross(axis);
}

void LinearLayout::ArrangeAlong(Axis axis) {
    const auto& children = GetGroupChildren();
    if (children.empty())
        return;
    // Shared by all calls, so nothing in the two loops below may start another ArrangeAlong.
    // Groups inside are arranged afterwards, by LayoutPass.
    static std::vector<LayoutSize> sizes;
    sizes.clear();
    LayoutSize total;
    for (SceneObject* child : children) {
        const LayoutSize& size = sizes.emplace_back(MeasureChild(*child, axis));
        total.minimum += size.minimum;
        total.preferred += size.preferred;
        total.flexible += size.flexible;
    }
    const float space = GetInnerSize(axis) - spacing * static_cast<float>(children.size() - 1);
    const float left = space - total.preferred;
    const float shrinkable = total.preferred - total.minimum;
    // How far each child goes from its preferred size to its minimum. With 250 of space, 300
    // preferred and 200 minimum, 50 are lacking of 100 that can go, so each child gives up half.
    // At 1 they stand at their minimum, and what is still too long runs out past the end.
    const float shrink = left < 0 && shrinkable > 0 ? std::min(1.f, -left / shrinkable) : 0;
    const float share = GetAlignmentShare(axis);
    // Alignment matters only if neither growing nor shrinking has used up the difference. Children
    // that can't shrink and are 40 too long begin 20 before the padding when centred.
    float start =
        GetPadding().Before(axis) + (total.flexible > 0 && left > 0 ? 0 : left * share * (shrink > 0 ? 0 : 1));
    for (size_t i = 0; i < children.size(); ++i) {
        const LayoutSize& size = sizes[i];
        float length = std::lerp(size.preferred, size.minimum, shrink);
        // Shared out by weight: of 60 left, children with flexible 1 and 2 get 20 and 40.
        if (left > 0 && total.flexible > 0)
            length += left * size.flexible / total.flexible;
        if (Controls(axis)) {
            Place(*children[i], axis, start, length);
        } else {
            // Keeps its size and is aligned within its slot, which is longer than the child if it
            // got a share of the free space.
            const float own = Along(children[i]->GetRect().GetSize(), axis);
            Place(*children[i], axis, start + (length - own) * share, own);
        }
        start += length + spacing;
    }
}

void LinearLayout::ArrangeAcross(Axis axis) {
    const float space = GetInnerSize(axis);
    const float share = GetAlignmentShare(axis);
    for (SceneObject* child : GetGroupChildren()) {
        const LayoutSize size = MeasureChild(*child, axis);
        // A child fills the line unless its size is its own matter, by the rectangle or by an
        // element; a flexible one fills it even then.
        const bool fills = Controls(axis) && (size.flexible > 0 || !HasOwnSize(*child, axis));
        // A minimum above the space is kept, and the child then juts out according to the
        // alignment.
        const float length = fills ? std::max(space, size.minimum) : size.preferred;
        Place(*child, axis, GetPadding().Before(axis) + (space - length) * share, length);
    }
}

void Grid::SetCellSize(Vec2 size) {
    cellSize = size;
    Changed();
}

void Grid::SetColumns(int count) {
    columns = count;
    Changed();
}

int Grid::CountColumns() const {
    if (columns > 0)
        return columns;
    // The last column has no gap after it, so one is added to the space: 320 with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3 columns.
    const float space = GetInnerSize(Axis::Horizontal) + GetCellSpacing().x;
    // The small addition keeps a rounding error from losing a column that just fits. The result is
    // at least 1, as Arrange divides by it.
    return std::max(1, static_cast<int>(space / std::max(1.f, cellSize.x + GetCellSpacing().x) + 0.001f));
}

LayoutSize Grid::Measure(Axis axis) {
    const int count = static_cast<int>(GetGroupChildren().size());
    // With a free number of columns the grid would like one single row. For the height it counts
    // the columns that fit the present width, so the width has to be arranged before.
    const int across = axis == Axis::Horizontal && columns <= 0 ? count : CountColumns();
    const int cells = axis == Axis::Horizontal ? std::min(across, count) : (count + across - 1) / std::max(1, across);
    const float gap = Along(GetCellSpacing(), axis);
    // The max is for an empty grid, where taking off the last gap would go below zero.
    const float length =
        GetPadding().Along(axis) + std::max(0.f, static_cast<float>(cells) * (Along(cellSize, axis) + gap) - gap);
    // A minimum of 0 lets a grid with free columns be narrowed, and it then breaks into more rows.
    return {axis == Axis::Horizontal && columns <= 0 ? 0 : length, length, 0};
}

void Grid::Arrange(Axis axis) {
    const auto& children = GetGroupChildren();
    const size_t across = static_cast<size_t>(CountColumns());
    const size_t rows = (children.size() + across - 1) / across;
    const size_t cells = axis == Axis::Horizontal ? std::min(across, children.size()) : rows;
    const float length = Along(cellSize, axis), gap = Along(GetCellSpacing(), axis);
    const float used = std::max(0.f, static_cast<float>(cells) * (length + gap) - gap);
    const float first = GetPadding().Before(axis) + (GetInnerSize(axis) - used) * GetAlignmentShare(axis);
    // The number of children in complete rows: 7 children in 3 columns give 6, so only the seventh
    // can be shifted.
    const size_t fullRows = children.size() / across * across;
    // What the last row lacks: one child in 3 columns leaves 2 cells, or 220 with cells of 100 and
    // gaps of 10, and centred it moves by 110. The number means something only across and for an
    // incomplete row, and it is used only there.
    const float lacking = static_cast<float>(cells - children.size() % across) * (length + gap);
    const float lastRowShift = alignLastRow && axis == Axis::Horizontal ? lacking * GetAlignmentShare(axis) : 0;
    for (size_t i = 0; i < children.size(); ++i) {
        const size_t place = axis == Axis::Horizontal ? i % across : i / across;
        Place(*children[i], axis,
              first + static_cast<float>(place) * (length + gap) + (i < fullRows ? 0 : lastRowShift), length);
    }
}

// The children lie over one another, so the largest wish on each side counts instead of a sum.
LayoutSize Box::Measure(Axis axis) {
    LayoutSize size;
    for (SceneObject* child : GetGroupChildren())
        size = Larger(size, Layout::Measure(*child, axis));
    const float around = GetPadding().Along(axis);
    return {size.minimum + around, size.preferred + around, size.flexible};
}

// Gives each child the whole inner area, whatever it asked for.
void Box::Arrange(Axis axis) {
    for (SceneObject* child : GetGroupChildren())
        Place(*child, axis, GetPadding().Before(axis), GetInnerSize(axis));
}

}  // namespace wendlow
