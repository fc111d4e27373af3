#pragma once

#include "rewards/IReward.h"
#include "tutorial/NarratorConfirmDialog.h"

namespace wendlow {

class PurchasableShopItemConfig;
class RewardCellLayout;

// A narrator hands over what has just been granted, and may offer to buy the same once more.
class RewardsNarratorDialog : public NarratorConfirmDialog {
public:
    using NarratorConfirmDialog::Populate;
    void Populate(std::shared_ptr<NarratorConfirmDialog::Options> newOptions, const Rewards& rewards,
                  std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem);
    void OnAcceptButtonClick() override;
    void OnCancelButtonClick() override;

private:
    WENDLOW_DESCRIBE(RewardsNarratorDialog, (NarratorConfirmDialog), (rewardCellLayout))

    void OfferAgain(Options& newOptions, std::shared_ptr<PurchasableShopItemConfig> item);
    void TrackRebuy(std::string_view result) const;

    OptionalRef<RewardCellLayout> rewardCellLayout;

    std::shared_ptr<PurchasableShopItemConfig> m_rebuyShopItem;
    std::string m_discountTier;
};

}  // namespace wendlow
