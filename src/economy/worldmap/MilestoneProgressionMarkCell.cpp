#include "economy/worldmap/MilestoneProgressionMarkCell.h"

#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(MilestoneProgressionMarkCell)
WENDLOW_REGISTER(MilestoneProgressionMarkCellLayout)

void MilestoneProgressionMarkCell::OnCreated() {
    if (auto* element = GetComponent<LayoutElement>())
        element->SetIgnored(true);
    else
        Log::Warning(
            "Cannot override anchored positions; MilestoneProgressionMarkCell does not have a LayoutElement "
            "component");
}

void MilestoneProgressionMarkCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    if (!data)
        return;
    m_index = data->index;
    GetRect().SetAnchoredPosition(data->anchoredPosition);
    GetRect().SetSizeDelta(data->sizeDelta);
    if (data->reachedIcon)
        SetSprite(reachedIcon, data->reachedIcon);
    if (data->pendingIcon)
        SetSprite(pendingIcon, data->pendingIcon);
    Refresh();
}

void MilestoneProgressionMarkCell::Refresh() {
    const bool isReached = m_index < PrestigeManager::instance().GetQuestsCompleted();
    SetActive(reachedIcon, isReached);
    SetActive(pendingIcon, !isReached);
}

MilestoneProgressionMarkCellLayout::DataList MilestoneProgressionMarkCellLayout::MakeMarks(int count) {
    DataList marks;
    for (int i = 0; i < count; ++i) {
        marks.push_back(std::make_shared<MilestoneProgressionMarkCellData>());
        marks.back()->index = i;
    }
    return marks;
}

void MilestoneProgressionMarkCellLayout::PopulateCells(const DataList& cellDatas, bool sort) {
    Layout::Update();  // or a new view doesn't know its size yet
    const float offset = GetMarksOffset(static_cast<int>(cellDatas.size()));
    const float height = GetRect().GetSize().y;
    for (size_t i = 0; i < cellDatas.size(); ++i)
        if (cellDatas[i]) {
            cellDatas[i]->anchoredPosition = {offset * static_cast<float>(i), 0};
            cellDatas[i]->sizeDelta = {offset, height};
        }
    BaseCellLayout::PopulateCells(cellDatas, sort);
}

float MilestoneProgressionMarkCellLayout::GetMarksOffset(int numberOfSegments) const {
    return numberOfSegments < 1 ? 0 : GetRect().GetSize().x / static_cast<float>(numberOfSegments);
}

}  // namespace wendlow
