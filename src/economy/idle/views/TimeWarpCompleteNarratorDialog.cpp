#include "economy/idle/views/TimeWarpCompleteNarratorDialog.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Label.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/ui/ShopDialogs.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TimeWarpCompleteNarratorDialog)

void TimeWarpCompleteNarratorDialog::Open(const std::shared_ptr<TimeWarpShopItemConfig>& shopItemConfig,
                                          const Rewards& grantedRewards) {
    OrderedMap<std::string, double> gained;
    for (const auto& reward : grantedRewards)
        if (const auto* resource = dynamic_cast<const ResourceReward*>(reward.get()))
            gained[resource->resourceName] += resource->amount;
    ViewManager::instance().OpenDialog<TimeWarpCompleteNarratorDialog>(true, shopItemConfig->period, gained,
                                                                       shopItemConfig);
}

void TimeWarpCompleteNarratorDialog::Populate(int timeWarpDuration,
                                              const OrderedMap<std::string, double>& resourcesGained,
                                              std::shared_ptr<TimeWarpShopItemConfig> shopItemConfig) {
    const LocalizationManager& texts = LocalizationManager::instance();
    m_shopItemConfig = shopItemConfig && shopItemConfig->canRebuy ? std::move(shopItemConfig) : nullptr;
    auto options = std::make_shared<Options>();
    options->messageText = texts.GetText("TimeWarpCompleteDialog_Header",
                                         {{"duration", texts.FormatTime(timeWarpDuration, 2, true, true, false)}});
    options->disableBackgroundClick = true;
    options->narratorOptions = CommonNarrator::DEFAULT_HAPPY;
    if (m_shopItemConfig) {
        m_discountTier = "DiscountTier " + std::to_string(m_shopItemConfig->GetCostTier());
        if (timeWarpDuration != m_shopItemConfig->period)
            Log::Warning("Inconsistent time warp periods for rebuy flow; timeWarpDuration does not match " +
                         std::string(ClassName(*m_shopItemConfig)) + ".period");
        DialogHelper::OfferAgain(*options, *m_shopItemConfig);
        SetText(rebuyTimeWarpText, m_shopItemConfig->LocalizeCost());
        TrackRebuy(AnalyticsHelper::NAV_ACTION_IMPRESSION);
    } else {
        options->acceptButtonVisible = false;
        options->cancelButtonVisible = options->cancelsOnEnter = true;
        options->cancelButtonText = texts.GetText("OK");
        options->cancelButtonBackgroundSprite = SpriteManager::instance().LoadSprite("ButtonGreen");
    }
    Populate(std::move(options));
    PopulateResourceCells(resourcesGained);
    SetActive(rebuyTimeWarpText, m_shopItemConfig != nullptr);
}

void TimeWarpCompleteNarratorDialog::PopulateResourceCells(const OrderedMap<std::string, double>& resources) {
    if (!iconizedListCellLayout)
        return;
    IconizedListCellLayout::DataList cells;
    for (const auto& [resource, amount] : resources) {
        auto cell = std::make_shared<IconizedListCellData>();
        cell->icon = SpriteManager::instance().GetResourceIcon(resource);
        cell->name = StringUtil::Abbreviate(amount);
        cells.push_back(std::move(cell));
    }
    iconizedListCellLayout->PopulateCells(cells);
}

void TimeWarpCompleteNarratorDialog::TrackRebuy(std::string_view result) const {
    AnalyticsHelper::TrackNavActionEvent(TRACKING_ORIGIN, TRACKING_NAV_ELEMENT_NAME, m_discountTier, result);
}

void TimeWarpCompleteNarratorDialog::OnAcceptButtonClick() {
    if (IsClosing())
        return;
    NarratorConfirmDialog::OnAcceptButtonClick();
    if (!m_shopItemConfig)
        return;
    m_buysAgain = true;
    TrackRebuy(AnalyticsHelper::NAV_ACTION_CLICKED);
    ShopManager::instance().PurchaseNoConfirmation(
        m_shopItemConfig, ClassName(*this),
        [item = m_shopItemConfig](const ShopItem&, const std::optional<Rewards>& grantedRewards) {
            if (grantedRewards)
                Open(item, *grantedRewards);
        });
}

void TimeWarpCompleteNarratorDialog::OnCancelButtonClick() {
    if (IsClosing())
        return;
    NarratorConfirmDialog::OnCancelButtonClick();
    if (!m_shopItemConfig)
        return;
    TrackRebuy(AnalyticsHelper::NAV_ACTION_DISMISSED);
}

// However the player leaves, the row of ever cheaper purchases is over.
void TimeWarpCompleteNarratorDialog::OnClosed() {
    NarratorConfirmDialog::OnClosed();
    if (!m_buysAgain)
        ShopManager::CancelRebuy(m_shopItemConfig.get());
}

}  // namespace wendlow
