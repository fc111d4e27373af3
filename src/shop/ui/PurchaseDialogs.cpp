#include "shop/ui/PurchaseDialogs.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/views/RewardCell.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/ui/PriceCells.h"
#include "shop/ui/ShopDialogs.h"
#include "shop/ui/ShopWidgets.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/widgets/IconAndLabelBehaviour.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerCell.h"

namespace wendlow {

WENDLOW_REGISTER(PurchaseStartConfirmDialog)
WENDLOW_REGISTER(SmartWorkerPurchaseStartConfirmDialog)
WENDLOW_REGISTER(RewardBundlePurchaseConfirmDialog)
WENDLOW_REGISTER(LootCratePurchaseStartDialog)
WENDLOW_REGISTER(PurchaseCompletedConfirmDialog)

namespace {

// What the dialog was opened with; null, with a warning, when it is something else.
template <class Options>
std::shared_ptr<Options> TakeOptions(const std::shared_ptr<ConfirmDialog::Options>& options, std::string_view purpose) {
    auto found = std::dynamic_pointer_cast<Options>(options);
    if (!found)
        Log::Warning(fmt::format("Cannot {}; options is not set or it is not of type Options", purpose));
    return found;
}

// Closing the dialog ends a row of purchases.
void FillCloseButton(ConfirmDialog::Options& options, const ShopItem& item) {
    options.closeButtonVisible = true;
    options.closeButtonCallback = [item] { ShopManager::CancelRebuy(item.get()); };
}

void FillOffers(RewardCellLayout* layout, const Rewards& rewards) {
    if (layout)
        layout->PopulateOffers(rewards);
}

}  // namespace

// --- Before a purchase ---

const Type& PurchaseStartConfirmDialog::ChooseDialog(const IShopItemConfig& item) {
    if (typeid(item) == typeid(SmartWorkerCardShopItemConfig))
        return Type::Of<SmartWorkerPurchaseStartConfirmDialog>();
    if (dynamic_cast<const WorkerUpgradeBundleShopItemConfig*>(&item))
        return Type::Of<RewardBundlePurchaseConfirmDialog>();
    return Type::Of<PurchaseStartConfirmDialog>();
}

std::shared_ptr<PurchaseStartConfirmDialog::Options> PurchaseStartConfirmDialog::CreateOptions(
    const ShopItem& item, std::function<void()> onPurchaseStartConfirmed, bool repurchase) {
    auto options = std::make_shared<Options>();
    const bool canBeRepurchased = ShopManager::CanBeRepurchased(item.get());
    const std::string_view afterPurchase = canBeRepurchased ? "PurchaseAgain" : "RePurchaseCompleted";
    options->titleText = LocalizationManager::instance().GetPrefixedText(
        "ConfirmTitle_", repurchase ? afterPurchase : ChooseDialog(*item).GetName());
    ShowPrice(*options, ShopItemUIHelper::GetCost(item.get()).get());
    FillCloseButton(*options, item);
    auto* purchasable = dynamic_cast<PurchasableShopItemConfig*>(item.get());
    options->acceptButtonVisible = canBeRepurchased || (purchasable && !purchasable->canRebuy);
    if (repurchase && canBeRepurchased) {
        options->cancelsOnEnter = true;
        options->repurchaseQuestion = purchasable->LocalizeCost();
    }
    options->acceptButtonCallback = std::move(onPurchaseStartConfirmed);
    if (!canBeRepurchased)
        options->acceptButtonCallback = [item, confirm = std::move(options->acceptButtonCallback)] {
            if (confirm)
                confirm();
            ShopManager::CancelRebuy(item.get());
        };
    if (dynamic_cast<const WorkerUpgradeBundleShopItemConfig*>(item.get()))
        options->navElementName = "BuyWorkerRemainingResourcesDialog";
    options->shopItemConfig = item;
    return options;
}

void PurchaseStartConfirmDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    const std::shared_ptr<Options> purchase = TakeOptions<Options>(newOptions, "set rewards");
    if (!purchase)
        return;
    if (purchase->shopItemConfig) {
        m_shopItemConfig = purchase->shopItemConfig;
        SetTitleText(purchase->titleText.value_or(""));
        SetText(message, ShopItemUIHelper::GetTitle(m_shopItemConfig.get()));
        SetText(repurchaseText, purchase->repurchaseQuestion);
        m_isAnother = !purchase->repurchaseQuestion.empty();
        SetActive(repurchaseText, m_isAnother);
        PopulatePicture();
        PopulateInfos();
        RefreshMessageText();
        SetActive(costPanel, purchase->acceptButtonVisible);  // the last one is bought: there is nothing to pay
        ShowPrice(costPanel, resourceCostCellTemplate, iAPBundleCostCellTemplate, *m_shopItemConfig);
    } else {
        Log::Warning("Cannot set rewards to grant; shopItemConfig is not set");
    }
}

const SceneObject* PurchaseStartConfirmDialog::GetShopItemTemplate() const {
    return ShopItemUIHelper::GetShopItemTemplate(m_shopItemConfig.get());
}

void PurchaseStartConfirmDialog::PopulatePicture() {
    const SceneObject* original = GetShopItemTemplate();
    SetActive(iconAndLabelBehaviour, !original);
    SetActive(templateAndLabelBehaviour, original != nullptr);
    if (!original) {
        if (iconAndLabelBehaviour)
            iconAndLabelBehaviour->SetIconSprite(ShopItemUIHelper::GetIcon(m_shopItemConfig.get()));
        return;
    }
    if (!templateAndLabelBehaviour)
        return;
    templateAndLabelBehaviour->SetShopItemTemplate(original);
    const SceneObject* shown = templateAndLabelBehaviour->GetShopItemTemplate();
    auto* workerCell = shown ? shown->GetComponent<WorkerCell>() : nullptr;
    WorkerConfig* worker =
        workerCell ? WorkerManager::instance().GetWorkerConfig(m_shopItemConfig->GetName()) : nullptr;
    if (!worker)
        return;
    workerCell->Populate(WorkerCellLayout::Share({worker}).front(), false);
    if (workerCell->workerPanel) {
        workerCell->workerPanel->UnregisterForWorkerSkinUpdates();
        workerCell->workerPanel->DisplayOverlay(false);
    }
}

void PurchaseStartConfirmDialog::PopulateInfos() {
    const auto* item = dynamic_cast<const BaseShopItemConfig*>(m_shopItemConfig.get());
    if (!confirmInfoLayout || !item)
        return;
    SetActive(confirmInfoLayout, !item->confirmInfos.empty());
    confirmInfoLayout->PopulateCells(ShopItemUIHelper::GetInfoRows(item->confirmInfos));
}

void PurchaseStartConfirmDialog::RefreshMessageText() {
    std::string info = StringUtil::AppendWithNewLines(ShopItemUIHelper::GetInfo(m_shopItemConfig.get()),
                                                      ShopItemUIHelper::GetWarning(m_shopItemConfig.get()));
    if (m_isAnother && !info.empty())
        info = LocalizationManager::instance().GetText("RebuyBrings", {{"info", info}});
    if (iconAndLabelBehaviour)
        iconAndLabelBehaviour->SetLabelText(info);
    if (templateAndLabelBehaviour)
        templateAndLabelBehaviour->SetLabelText(info);
}

void PurchaseStartConfirmDialog::OnTick(float deltaTime) {
    ConfirmDialog::OnTick(deltaTime);
    if (!m_updateInterval.Passes(deltaTime))
        return;
    RefreshMessageText();
}

const SceneObject* SmartWorkerPurchaseStartConfirmDialog::GetShopItemTemplate() const {
    return workerCellTemplate ? &workerCellTemplate->GetObject() : nullptr;
}

void RewardBundlePurchaseConfirmDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    PurchaseStartConfirmDialog::Populate(std::move(newOptions));
    if (!GetShopItem())
        return;
    SetText(message, GetShopItem()->LocalizeDescription());
    FillOffers(rewardCellLayout, GetShopItem()->GetRewards());
}

// --- Before a crate is bought ---

std::shared_ptr<LootCratePurchaseStartDialog::Options> LootCratePurchaseStartDialog::CreateOptions(
    const std::shared_ptr<PackRewardsShopItemConfig>& pack, std::function<void()> onPurchaseStartConfirmed,
    bool hideButtons) {
    auto options = std::make_shared<Options>();
    ShowPrice(*options, ShopItemUIHelper::GetCost(pack.get()).get());
    FillCloseButton(*options, pack);
    options->acceptButtonCallback = std::move(onPurchaseStartConfirmed);
    options->acceptButtonVisible = !hideButtons;
    options->messageText = ShopItemUIHelper::GetWarning(pack.get());
    options->shopItemConfig = pack;
    return options;
}

void LootCratePurchaseStartDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    const std::shared_ptr<Options> purchase = TakeOptions<Options>(newOptions, "set rewards");
    if (!purchase)
        return;
    if (!purchase->shopItemConfig) {
        Log::Warning("Cannot set rewards to grant; shopItemConfig is not set");
        return;
    }
    PackRewardsShopItemConfig& pack = *purchase->shopItemConfig;
    m_itemName = pack.GetName();
    SetTitleText(ShopItemUIHelper::GetTitle(&pack));
    PopulateChest(pack);
    PopulateFeaturedReward(pack);
    PopulateRewards(resourcesRewardCellLayout, ShopItemUIHelper::GetResourcesRewardDatas(&pack));
    PopulateRewards(workersRewardCellLayout, pack.GetGuaranteedRewards());
    ShowPrice(costPanel, resourceCostCellTemplate, nullptr, pack);
}

void LootCratePurchaseStartDialog::PopulateChest(PackRewardsShopItemConfig& pack) {
    const SceneObject* chest = chestPfxContainer ? ShopItemUIHelper::GetShopItemTemplate(&pack) : nullptr;
    if (chest) {
        chestPfxContainer->DestroyChildrenNow();
        ViewLibrary::Copy(*chest, chestPfxContainer);
    } else {
        SetSprite(shopItemIcon, ShopItemUIHelper::GetIcon(&pack));
    }
    SetActive(chestPfxContainer, chest != nullptr);
    SetActive(shopItemIcon, !chest);
}

void LootCratePurchaseStartDialog::PopulateFeaturedReward(PackRewardsShopItemConfig& pack) {
    if (!featureRewardContainer)
        return;
    const PackRollRewardConfig* featured =
        featurePackRollRewardTemplate ? ShopItemUIHelper::GetFeaturePackReward(&pack) : nullptr;
    SetActive(featureRewardContainer, featured != nullptr);
    if (!featured)
        return;
    featureRewardContainer->DestroyChildrenNow();
    ViewLibrary::Copy(*featurePackRollRewardTemplate, featureRewardContainer)->Populate(featured);
}

void LootCratePurchaseStartDialog::PopulateRewards(const OptionalRef<RewardCellLayout>& layout,
                                                   const Rewards& rewards) const {
    SetActive(layout, !rewards.empty());
    if (!rewards.empty())
        FillOffers(layout, rewards);
}

// --- After a purchase ---

void PurchaseCompletedConfirmDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    const std::shared_ptr<Options> purchase = TakeOptions<Options>(newOptions, "set rewards");
    if (!purchase)
        return;
    SetTitleText(purchase->titleText.value_or(""));
    if (rewardCellLayout)
        rewardCellLayout->PopulateCells(purchase->rewards, true);
}

}  // namespace wendlow
