#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseScreen.h"

namespace wendlow {

class AbilitiesUpgradePage;
class CraftingPage;

// The workbench of a live event: its crafting tokens become points on the leaderboard, upgrades, or keys for boxes of
// prizes. Each has a tab, which shows what the player holds of its token.
class EventCraftScreen : public BaseScreen {
public:
    static constexpr float ACTIVE_TAB_HEIGHT = 120;
    static constexpr float INACTIVE_TAB_HEIGHT = 100;

    Routine Populate() override;
    void OnLeaderboardTabClick();
    void OnUpgradeTabClick();
    void OnMysteryBoxTabClick();
    void UpdateFreeGachaMarker();

    // Where lessons point
    SceneObject* MysteryBoxTabSceneObject() const;
    bool IsMysteryBoxPageActive() const;
    Button* GetLeaderboardTradingButton() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(EventCraftScreen, (BaseScreen),
                     (banner, tokenImage, tokensTextCount, tokensText, leaderboardTab, upgradeTab, mysteryBoxTab,
                      leaderboardTabIcon, upgradeTabIcon, mysteryBoxTabIcon, leaderboardTabCounter, upgradeTabCounter,
                      mysteryBoxTabCounter, inactiveTabSprite, activeTabSprite, leaderboardPage, upgradePage,
                      mysteryBoxPage, freeGachaMarker))

    struct Tab {
        std::string_view resource;
        Image* tab;
        Image* icon;
        Label* counter;
        CraftingPage* page;
    };

    std::array<Tab, 3> GetTabs() const;
    void ShowPage(const CraftingPage* page);
    void UpdateResourcesValues();
    void OnResourceAmountModified(std::string_view resourceName);
    void RefreshTrades();

    Ref<Image> banner;
    Ref<Image> tokenImage;
    Ref<Label> tokensTextCount;
    Ref<Label> tokensText;
    Ref<Image> leaderboardTab;
    Ref<Image> upgradeTab;
    Ref<Image> mysteryBoxTab;
    Ref<Image> leaderboardTabIcon;
    Ref<Image> upgradeTabIcon;
    Ref<Image> mysteryBoxTabIcon;
    Ref<Label> leaderboardTabCounter;
    Ref<Label> upgradeTabCounter;
    Ref<Label> mysteryBoxTabCounter;
    std::string inactiveTabSprite;
    std::string activeTabSprite;
    Ref<CraftingPage> leaderboardPage;
    Ref<AbilitiesUpgradePage> upgradePage;
    Ref<CraftingPage> mysteryBoxPage;
    Ref<SceneObject> freeGachaMarker;

    Connections m_changes;  // while it is seen
};

}  // namespace wendlow
