#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/reflection/Type.h"
#include "shop/IShopItemConfig.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class IAPBundleCostCell;
class IconAndLabelBehaviour;
class IconizedListCellLayout;
class PackRewardsShopItemConfig;
class ResourceCostCell;
class RewardCellLayout;
class ShopPackRollRewardUIContainer;
class TemplateAndLabelBehaviour;
class WorkerCell;

// Asks before something is bought, and offers it again afterwards if it can be bought again.
class PurchaseStartConfirmDialog : public ConfirmDialog {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    struct Options : ConfirmDialog::Options {
        ShopItem shopItemConfig;
        std::string repurchaseQuestion;  // empty before a purchase
    };

    // The dialog that suits the item, and what it shows. A repurchase is offered after a purchase.
    static const Type& ChooseDialog(const IShopItemConfig& item);
    static std::shared_ptr<Options> CreateOptions(const ShopItem& item, std::function<void()> onPurchaseStartConfirmed,
                                                  bool repurchase);

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    // Asked again and again, because what some items give changes meanwhile, such as a time warp.
    void RefreshMessageText();
    void OnTick(float deltaTime) override;

protected:
    WENDLOW_DESCRIBE(PurchaseStartConfirmDialog, (ConfirmDialog),
                     (costPanel, resourceCostCellTemplate, iAPBundleCostCellTemplate, iconAndLabelBehaviour,
                      templateAndLabelBehaviour, message, confirmInfoLayout, repurchaseText))

    // Shown in place of the icon; null for the icon.
    virtual const SceneObject* GetShopItemTemplate() const;
    const ShopItem& GetShopItem() const { return m_shopItemConfig; }

    OptionalRef<SceneObject> costPanel;
    OptionalRef<ResourceCostCell> resourceCostCellTemplate;
    OptionalRef<IAPBundleCostCell> iAPBundleCostCellTemplate;
    OptionalRef<IconAndLabelBehaviour> iconAndLabelBehaviour;
    OptionalRef<TemplateAndLabelBehaviour> templateAndLabelBehaviour;
    OptionalRef<Label> message;
    OptionalRef<IconizedListCellLayout> confirmInfoLayout;
    OptionalRef<Label> repurchaseText;

private:
    void PopulatePicture();
    void PopulateInfos();

    ShopItem m_shopItemConfig;
    bool m_isAnother = false;  // one is bought already
    IntervalTimer m_updateInterval{UPDATE_INTERVAL};
};

// Shows the worker whose cards are bought.
class SmartWorkerPurchaseStartConfirmDialog : public PurchaseStartConfirmDialog {
    WENDLOW_DESCRIBE(SmartWorkerPurchaseStartConfirmDialog, (PurchaseStartConfirmDialog), (workerCellTemplate))
    const SceneObject* GetShopItemTemplate() const override;

    OptionalRef<WorkerCell> workerCellTemplate;
};

// Lists what a worker still lacks for the next level.
class RewardBundlePurchaseConfirmDialog : public PurchaseStartConfirmDialog {
public:
    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;

private:
    WENDLOW_DESCRIBE(RewardBundlePurchaseConfirmDialog, (PurchaseStartConfirmDialog), (rewardCellLayout))
    OptionalRef<RewardCellLayout> rewardCellLayout;
};

// Shows a crate and what it is sure to hold.
class LootCratePurchaseStartDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        std::shared_ptr<PackRewardsShopItemConfig> shopItemConfig;
    };
    static std::shared_ptr<Options> CreateOptions(const std::shared_ptr<PackRewardsShopItemConfig>& pack,
                                                  std::function<void()> onPurchaseStartConfirmed, bool hideButtons);

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    SceneObject* GetTutorialPointerTarget() const { return tutorialPointerTarget; }
    const std::string& GetItemName() const { return m_itemName; }

private:
    WENDLOW_DESCRIBE(LootCratePurchaseStartDialog, (ConfirmDialog),
                     (shopItemIcon, chestPfxContainer, featureRewardContainer, featurePackRollRewardTemplate,
                      resourcesRewardCellLayout, workersRewardCellLayout, costPanel, resourceCostCellTemplate,
                      tutorialPointerTarget))

    void PopulateChest(PackRewardsShopItemConfig& pack);
    void PopulateFeaturedReward(PackRewardsShopItemConfig& pack);
    void PopulateRewards(const OptionalRef<RewardCellLayout>& layout, const Rewards& rewards) const;

    OptionalRef<Image> shopItemIcon;
    OptionalRef<SceneObject> chestPfxContainer;
    OptionalRef<SceneObject> featureRewardContainer;
    OptionalRef<ShopPackRollRewardUIContainer> featurePackRollRewardTemplate;
    OptionalRef<RewardCellLayout> resourcesRewardCellLayout;
    OptionalRef<RewardCellLayout> workersRewardCellLayout;
    OptionalRef<SceneObject> costPanel;
    OptionalRef<ResourceCostCell> resourceCostCellTemplate;
    OptionalRef<SceneObject> tutorialPointerTarget;
    std::string m_itemName;
};

// Lists what a purchase has brought.
class PurchaseCompletedConfirmDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        ShopItem shopItemConfig;
        Rewards rewards;
    };
    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;

private:
    WENDLOW_DESCRIBE(PurchaseCompletedConfirmDialog, (ConfirmDialog), (rewardCellLayout))
    OptionalRef<RewardCellLayout> rewardCellLayout;
};

}  // namespace wendlow
