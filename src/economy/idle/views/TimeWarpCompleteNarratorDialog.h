#pragma once

#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "tutorial/NarratorConfirmDialog.h"

namespace wendlow {

class IconizedListCellLayout;
class TimeWarpShopItemConfig;

// What a stretch of skipped time has brought, and another one for less.
class TimeWarpCompleteNarratorDialog : public NarratorConfirmDialog {
public:
    static constexpr std::string_view TRACKING_ORIGIN = "TimeWarpConfirmationDialog";
    static constexpr std::string_view TRACKING_NAV_ELEMENT_NAME = "RebuyTimeWarpDiscountButton";

    // Shows what a bought time warp has brought.
    static void Open(const std::shared_ptr<TimeWarpShopItemConfig>& shopItemConfig, const Rewards& grantedRewards);

    using NarratorConfirmDialog::Populate;
    // `shopItemConfig` is what was bought; null when nothing was.
    void Populate(int timeWarpDuration, const OrderedMap<std::string, double>& resourcesGained,
                  std::shared_ptr<TimeWarpShopItemConfig> shopItemConfig);
    void OnAcceptButtonClick() override;
    void OnCancelButtonClick() override;
    void OnClosed() override;

private:
    WENDLOW_DESCRIBE(TimeWarpCompleteNarratorDialog, (NarratorConfirmDialog),
                     (iconizedListCellLayout, rebuyTimeWarpText))

    void PopulateResourceCells(const OrderedMap<std::string, double>& resources);
    void TrackRebuy(std::string_view result) const;

    OptionalRef<IconizedListCellLayout> iconizedListCellLayout;
    OptionalRef<Label> rebuyTimeWarpText;
    std::shared_ptr<TimeWarpShopItemConfig> m_shopItemConfig;  // offered again
    std::string m_discountTier;
    bool m_buysAgain = false;
};

}  // namespace wendlow
