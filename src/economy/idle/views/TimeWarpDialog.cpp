#include "economy/idle/views/TimeWarpDialog.h"

#include "economy/idle/views/TimeWarpCompleteNarratorDialog.h"
#include "economy/resources/ICost.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/ui/PriceCells.h"
#include "shop/ui/ShopWidgets.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TimeWarpDialog)

void TimeWarpDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    if (auto* options = dynamic_cast<Options*>(newOptions.get()))
        ShowItem(*options);
    ConfirmDialog::Populate(std::move(newOptions));
}

void TimeWarpDialog::ShowItem(Options& options) {
    options.acceptButtonVisible = true;
    m_timeWarpShopItemConfig = std::dynamic_pointer_cast<TimeWarpShopItemConfig>(
        ShopManager::instance().GetShopItemConfig(options.timeWarpShopItemName));
    if (!m_timeWarpShopItemConfig)
        return;
    IShopItemConfig* item = m_timeWarpShopItemConfig.get();
    SetSprite(itemIcon, ShopItemUIHelper::GetIcon(item));
    if (templateContainer) {
        templateContainer->SetShopItemTemplate(ShopItemUIHelper::GetShopItemTemplate(item));
        templateContainer->SetLabelText(ShopItemUIHelper::GetTitle(item));
    }
    ShowReward();
    if (const std::string warning = ShopItemUIHelper::GetWarning(item); !warning.empty())
        options.messageText = warning;
    const std::shared_ptr<ICost> cost = item->GetCost();
    if (!cost)
        return;
    SetText(costText, cost->LocalizeAmount(1));
    ShowPrice(options, cost.get());
}

void TimeWarpDialog::ShowReward() {
    SetText(rewardText, ShopItemUIHelper::GetInfo(m_timeWarpShopItemConfig.get()));
}

// A boost may end while the player thinks it over.
void TimeWarpDialog::OnTick(float deltaTime) {
    ConfirmDialog::OnTick(deltaTime);
    if (m_updateInterval.Passes(deltaTime))
        ShowReward();
}

void TimeWarpDialog::OnAcceptButtonClick() {
    if (IsClosing())
        return;
    ShopManager::instance().PurchaseNoConfirmation(
        m_timeWarpShopItemConfig, ClassName(*this),
        [dialog = Ref<TimeWarpDialog>(this)](const ShopItem&, const std::optional<Rewards>& grantedRewards) {
            if (dialog && grantedRewards)
                dialog->OnPurchaseSuccess(*grantedRewards);
        });
}

void TimeWarpDialog::OnPurchaseSuccess(const Rewards& grantedRewards) {
    Close();
    TimeWarpCompleteNarratorDialog::Open(m_timeWarpShopItemConfig, grantedRewards);
}

}  // namespace wendlow
