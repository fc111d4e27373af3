/*
 * Draws cells that pair an icon with an amount, a name or a cost. Each Populate first stores the
 * data through BaseCell and then fills the widgets, which may be absent from a view and are tested
 * before use. Resource cells differ in that they take no amount from their data: they read it from
 * ResourceManager, on filling and whenever an event reports a change of their resource.
 * ResourceCostCell can show a localized text in place of its cost.
 */
#include "ui/lists/IconAndAmountCell.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "ui/shell/TooltipPanel.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/IconAndAmountBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(IconAndAmountCell)
WENDLOW_REGISTER(IconAndAmountCellLayout)
WENDLOW_REGISTER(IconizedListCell)
WENDLOW_REGISTER(IconizedListCellLayout)
WENDLOW_REGISTER(ResourceCell)
WENDLOW_METHOD(ResourceCell, OnClick)
WENDLOW_REGISTER(ResourceCellLayout)
WENDLOW_REGISTER(ResourceCostCell)

namespace {

// Without a sprite the icon's object is switched off and the old sprite stays in it, unseen. With
// one, the sprite is set before the object is shown.
void ShowIcon(IconAndAmountBehaviour* widget, const Sprite* sprite) {
    if (!widget || !widget->GetIcon())
        return;
    if (sprite)
        widget->SetIconSprite(sprite);
    widget->GetIcon()->GetObject().SetActive(sprite != nullptr);
}

}  // namespace

void IconAndAmountCell::Populate(std::shared_ptr<IconAndAmountCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    // Null data leaves the view as it was last drawn.
    if (!data)
        return;
    ShowIcon(iconAndAmount, data->icon);
    if (iconAndAmount) {
        // Set before the amount, so that the widget already has them when RefreshAmount brings the
        // new value.
        iconAndAmount->SetTweenAmount(data->tweenAmount);
        iconAndAmount->SetTweenIcon(data->tweenIcon);
        iconAndAmount->SetAmountColors(data->amountIncrementColor, data->amountDecrementColor);
    }
    RefreshAmount(data->amount);
}

void IconAndAmountCell::RefreshAmount(double amount) {
    // Remembered even if the view has no widget to show it.
    m_displayedAmount = amount;
    if (iconAndAmount)
        iconAndAmount->RefreshAmount(amount);
}

void IconAndAmountCell::SetOriginalLabelColor(Color color) {
    if (iconAndAmount)
        iconAndAmount->SetOriginalLabelColor(color);
}

// Handles every part for missing values too, since a refilled cell would otherwise keep showing
// the icon or description of its earlier data. Null data hides both and clears the name.
void IconizedListCell::Populate(std::shared_ptr<IconizedListCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    const Sprite* icon = data ? data->icon : nullptr;
    if (icon)
        SetSprite(iconImage, icon);
    SetActive(iconImage, icon != nullptr);
    SetText(nameText.Get(), data ? std::string_view(data->name) : std::string_view());
    const bool isDescribed = data && !data->description.empty();
    if (isDescribed)
        SetText(descriptionText, data->description);
    SetActive(descriptionText, isDescribed);
}

void ResourceCell::OnCreated() {
    // Subscribing here and not in Populate keeps refills from adding further subscriptions. The
    // handler compares with the name the cell has when the event comes.
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe(
        [this](const std::string& name, double value) { OnResourceAmountModified(name, value); });
}

const std::string& ResourceCell::GetResourceName() const {
    // The method returns a reference, so the empty name needs an object that outlives the call.
    static const std::string s_none;
    return data ? data->resourceName : s_none;
}

void ResourceCell::Populate(std::shared_ptr<ResourceCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    if (data)
        ShowIcon(iconAndAmount, SpriteManager::instance().GetResourceIcon(data->resourceName));
    Refresh();
}

void ResourceCell::Refresh() {
    if (data && iconAndAmount)
        iconAndAmount->RefreshAmount(ResourceManager::instance().GetResourceAmount(data->resourceName),
                                     data->refreshAmountDelay);
}

void ResourceCell::OnResourceAmountModified(const std::string& resourceName, double) {
    // The value sent along is ignored; Refresh asks ResourceManager for the amount, so both ways
    // of drawing use the same source.
    if (resourceName == GetResourceName())
        Refresh();
}

const SceneObject* ResourceCell::GetDooberTarget() const {
    return iconAndAmount && iconAndAmount->GetIcon() ? &iconAndAmount->GetIcon()->GetObject() : nullptr;
}

void ResourceCell::ShowInfo(const std::string& resourceName, SceneObject& place) {
    const ResourceManager& resources = ResourceManager::instance();
    std::string text = LocalizationManager::instance().GetResourceDescription(resourceName);
    text = StringUtil::AppendWithNewLines(text, resources.LocalizeResourceGeneration(resourceName), 2);
    text = StringUtil::AppendWithNewLines(text, resources.LocalizeAppliedResourceEffects(resourceName), 2);
    // A resource with no description, generation or effects to tell of gets no tooltip.
    if (!text.empty())
        ViewManager::instance().ShowTooltip(&place, text, TooltipAlignment::Bottom);
}

void ResourceCell::OnClick() {
    if (data && data->clickListener)
        data->clickListener(*this);
}

// Builds one data object per name, in the given order, each with its own copy of the listener,
// then hands them to the overload that takes a DataList. An empty listener is allowed, as OnClick
// tests it.
void ResourceCellLayout::PopulateCells(const std::vector<std::string>& resourceNames,
                                       const std::function<void(ResourceCell&)>& clickListener) {
    DataList cellDatas;
    for (const std::string& name : resourceNames) {
        cellDatas.push_back(std::make_shared<ResourceCellData>());
        cellDatas.back()->resourceName = name;
        cellDatas.back()->clickListener = clickListener;
    }
    PopulateCells(cellDatas);
}

std::string ResourceCostCellData::GetId() const {
    // Without a cost the id is empty, so the list neither registers the cell by id nor refuses a
    // second one like it.
    return cost ? cost->GetId() : std::string();
}

void ResourceCostCell::Populate(std::shared_ptr<ResourceCostCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    Refresh();
}

void ResourceCostCell::Refresh() {
    if (!data || !data->cost || !iconAndAmount)
        return;
    // An override key hides the icon and puts its text where the amount would be.
    const bool isReplaced = !m_overrideCostKey.empty();
    ShowIcon(iconAndAmount, isReplaced ? nullptr : data->cost->GetIcon());
    iconAndAmount->SetLabelText(isReplaced ? LocalizationManager::instance().GetText(m_overrideCostKey)
                                           : data->cost->LocalizeAmount(1));
}

void ResourceCostCell::SetOverrideKey(std::string_view key) {
    // Populate doesn't reset the key, so it also holds for data the cell gets later; an empty key
    // brings the cost back. It may be set before the first filling: Refresh then does nothing, and
    // Populate applies it.
    m_overrideCostKey = key;
    Refresh();
}

}  // namespace wendlow
