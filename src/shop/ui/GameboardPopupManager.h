#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/Event.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "shop/IShopItemConfig.h"

namespace wendlow {

class GameboardBanner;
class GameboardTopPanel;
class SubscriptionConfig;

enum class BannerType { Unknown, ShopItem, Offerwall };

class GameboardPopupItemConfig : public Object {
public:
    Prerequisites prereqs;
    std::string name;  // of the shop item
    std::string backgroundExpandedSprite;
    std::string backgroundCollapsedSprite;
    std::string titleBarType;  // empty: that of the category

    WENDLOW_DESCRIBE(GameboardPopupItemConfig, (),
                     (prereqs, name, backgroundExpandedSprite, backgroundCollapsedSprite, titleBarType))
};

class GameboardPopupCategoryConfig : public Object {
public:
    Prerequisites prereqs;
    std::string shopCategory;
    std::vector<std::shared_ptr<GameboardPopupItemConfig>> items;  // if any, only these are advertised
    std::string backgroundExpandedSprite;
    std::string backgroundCollapsedSprite;
    std::string titleBarType;  // see GameboardBanner

    WENDLOW_DESCRIBE(GameboardPopupCategoryConfig, (),
                     (prereqs, shopCategory, items, backgroundExpandedSprite, backgroundCollapsedSprite, titleBarType))
};

class GameboardPopupConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<GameboardPopupCategoryConfig>> popupCategories;

    WENDLOW_DESCRIBE(GameboardPopupConfig, (), (prereqs, popupCategories))
};

// What one banner advertises. The item's own configuration wins over that of the category.
struct BannerInfo {
    BannerType type = BannerType::Unknown;
    const GameboardPopupCategoryConfig* categoryConfig = nullptr;
    const GameboardPopupItemConfig* itemConfig = nullptr;  // may be null
    ShopItem shopItem;
};

// Advertises the shop on the board, one offer at a time. Offers belong to four groups; one cycle shows one of each, and
// then there is a long pause.
class GameboardPopupManager : public BaseManager<GameboardPopupManager> {
public:
    enum class BannerGroup { None, Bundles, Subscriptions, EventPass, Other, Max };

    // Seconds of the game's time.
    static constexpr double EXPANDED_BANNER_CHANGING_TIMEOUT = 180;
    static constexpr double COLLAPSED_BANNER_CHANGING_TIMEOUT = 3600;
    static constexpr double TIMEOUT_BETWEEN_BANNERS_CYCLES = 3600;
    static constexpr double START_TIMEOUT_FIRST_BANNERS_CYCLE = 30;
    static constexpr int BANNERS_CYCLES_MAX_COUNT = 3;
    static constexpr float UPDATE_INTERVAL = 1;

    Routine Initialize();
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void OnCreated() override;
    void OnTick(float deltaTime) override;

    // The panel on which the banners show. Another one than before begins the cycles anew.
    void SetGameboardTopPanel(GameboardTopPanel* panel);
    void RestartBannersCycles();
    void RemoveActiveBanner();
    bool CanShowOfferWall() const;
    void OnOfferWallBannerClick();
    const BannerInfo* GetCurrentBannerInfo() const;  // null without a banner

    static BannerGroup GetBannerGroupByCategory(std::string_view shopCategory);

private:
    static constexpr double NEVER = -1;

    bool CanShowBanners() const;
    bool IsOfferOver() const;
    void ChangeBanner();
    void ChangeBannerAfter(double seconds);
    void EndCycle();
    bool GenerateBanner(BannerInfo& info);
    void AddCandidates(const GameboardPopupCategoryConfig& category, std::vector<BannerInfo>& candidates) const;

    void OnBannerClicked();
    void OnBannerExpired();
    void OpenOffer(const ShopItem& item) const;
    void OnPurchaseComplete(const ShopItem& item);
    void OnSubscriptionModified();

    const GameboardPopupConfig* m_config = nullptr;
    Ref<GameboardTopPanel> m_gameboardTopPanel;
    Ref<GameboardBanner> m_banner;
    IntervalTimer m_updateInterval{UPDATE_INTERVAL, true};
    double m_timeToSwitchBanner = NEVER;
    int m_processedCycles = 0;
    BannerGroup m_activeGroup = BannerGroup::None;
    Connections m_bannerConnections;
};

}  // namespace wendlow
