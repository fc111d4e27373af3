#include "ui/lists/IconAndLabelCell.h"

#include "content/localization/TextTable.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace wendlow {

WENDLOW_REGISTER(IconAndLabelCell)
WENDLOW_REGISTER(ButtonIconLabelCell)
WENDLOW_METHOD(ButtonIconLabelCell, OnClick)
WENDLOW_REGISTER(TabCell)
WENDLOW_METHOD(TabCell, OnClick)
WENDLOW_REGISTER(IconAndLabelCellLayout)
WENDLOW_REGISTER(TabCellLayout)

void IconAndLabelCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    static const CellData s_nothing;
    const CellData& shown = data ? *data : s_nothing;
    if (data)
        SetColor(background, shown.backgroundColor);
    if (shown.backgroundSprite)
        SetSprite(background, shown.backgroundSprite);
    SetSprite(icon, shown.iconSprite);
    SetText(label.Get(), shown.labelText);
    if (shown.labelColor != Color{0, 0, 0, 0})
        SetColor(label.Get(), shown.labelColor);
    SetText(subLabel, shown.subLabelText);
}

void ButtonIconLabelCell::Populate(std::shared_ptr<IconAndLabelCellData> cellData) {
    IconAndLabelCell::Populate(std::move(cellData));
    const auto* own = dynamic_cast<const CellData*>(data.get());
    m_clickEvent = own ? own->clickEvent : nullptr;
    SetActive(icon, HasIcon());
    SetActive(buttonContainer, m_clickEvent != nullptr);
    SetActive(bottomLabel, own && !own->bottomLabelText.empty());
    if (own)
        SetText(bottomLabelText, own->bottomLabelText);
}

void ButtonIconLabelCell::OnClick() {
    if (m_clickEvent)
        m_clickEvent(*this);
}

void TabCell::Populate(std::shared_ptr<IconAndLabelCellData> cellData) {
    IconAndLabelCell::Populate(std::move(cellData));
    const auto* own = dynamic_cast<const CellData*>(data.get());
    m_panel = own ? own->panel.Get() : nullptr;
    SetActive(icon, HasIcon());
}

void TabCell::SetSelected(bool selected) {
    m_selected = selected;
    SetInteractable(button.Get(), !selected);
    SetActive(shadowImage, !selected);
    SetActive(m_panel, selected);
}

void TabCell::OnClick() {
    clickEvent.Raise(*this);
}

TabCell* TabCellLayout::AddCell(std::shared_ptr<IconAndLabelCellData> cellData) {
    TabCell* tab = BaseCellLayout::AddCell(std::move(cellData));
    if (tab)
        connections += tab->clickEvent.Subscribe([this](TabCell& clicked) { SetTabIndex(GetCellIndexOf(&clicked)); });
    return tab;
}

void TabCellLayout::SetTabIndex(int index) {
    for (int i = 0; i < GetCellCount(); ++i)
        if (TabCell* tab = GetCell(i))
            tab->SetSelected(i == index);
    tabChangedEvent.Raise(index);
}

}  // namespace wendlow
