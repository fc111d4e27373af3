/*
 * Shows granted rewards in a narrator dialog and handles an optional offer to buy the item again.
 * Populate adjusts the options before the base class reads them, then fills the reward cells.
 * Whether m_rebuyShopItem is set decides if accepting or cancelling does more than the base class
 * does.
 */
#include "rewards/views/RewardsNarratorDialog.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "rewards/views/RewardCell.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/ShopManager.h"
#include "shop/ui/ShopDialogs.h"
#include "tutorial/NarratorPanel.h"

namespace wendlow {

WENDLOW_REGISTER(RewardsNarratorDialog)

void RewardsNarratorDialog::Populate(std::shared_ptr<Options> newOptions, const Rewards& rewards,
                                     std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem) {
    // Null options are passed on as they are, and then no offer is made even if an item was given.
    if (newOptions) {
        newOptions->disableBackgroundClick = true;
        if (rebuyShopItem) {
            OfferAgain(*newOptions, std::move(rebuyShopItem));
        } else {
            // With nothing to buy, the cancel button alone remains and plays the part of a green
            // OK button, also for Enter.
            newOptions->acceptButtonVisible = false;
            newOptions->cancelButtonVisible = newOptions->cancelsOnEnter = true;
            newOptions->cancelButtonText = LocalizationManager::instance().GetText("OK");
            newOptions->cancelButtonBackgroundSprite = SpriteManager::instance().LoadSprite("ButtonGreen");
        }
    }
    NarratorConfirmDialog::Populate(std::move(newOptions));
    if (rewardCellLayout)
        rewardCellLayout->PopulateCells(rewards);
}

void RewardsNarratorDialog::OfferAgain(Options& newOptions, std::shared_ptr<PurchasableShopItemConfig> item) {
    m_rebuyShopItem = std::move(item);
    // Kept as text from the moment of the offer, so the later click or dismissal is tracked under
    // the same tier as the impression.
    m_discountTier = "DiscountTier " + std::to_string(m_rebuyShopItem->GetCostTier());
    DialogHelper::OfferAgain(newOptions, *m_rebuyShopItem);
    TrackRebuy(AnalyticsHelper::NAV_ACTION_IMPRESSION);
}

void RewardsNarratorDialog::TrackRebuy(std::string_view result) const {
    AnalyticsHelper::TrackNavActionEvent(ClassName(*this), m_rebuyShopItem->GetName(), m_discountTier, result);
}

void RewardsNarratorDialog::OnAcceptButtonClick() {
    // A second click while the dialog closes must not buy or track again.
    if (IsClosing())
        return;
    NarratorConfirmDialog::OnAcceptButtonClick();
    if (!m_rebuyShopItem)
        return;
    TrackRebuy(AnalyticsHelper::NAV_ACTION_CLICKED);
    ShopManager::instance().PurchaseNoConfirmation(m_rebuyShopItem, ClassName(*this), {});
}

void RewardsNarratorDialog::OnCancelButtonClick() {
    if (IsClosing())
        return;
    NarratorConfirmDialog::OnCancelButtonClick();
    // Without an offer, this button is just the OK button and there is nothing to track or cancel.
    if (!m_rebuyShopItem)
        return;
    TrackRebuy(AnalyticsHelper::NAV_ACTION_DISMISSED);
    ShopManager::CancelRebuy(m_rebuyShopItem.get());
}

}  // namespace wendlow
