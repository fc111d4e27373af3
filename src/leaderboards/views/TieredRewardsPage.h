#pragma once

#include "engine/base/Event.h"
#include "leaderboards/ProgressionLeaderboardConfig.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class ScrollView;
class Toggle;

// Leagues are called after birds, the lowest has number 0.
class Leagues {
public:
    static std::string LocalizeName(int tierIndex);
    static const Sprite* GetIcon(int tierIndex);  // null below 0
};

struct TieredLeaderboardTierCellData : ICellData {
    int tierIndex = 0;
    int rangeMax = 0;  // the last place, or the last percent
    bool rangeMaxIsPercentage = false;
    const ProgressionLeaderboardTierConfigs* subTiers = nullptr;
    bool isOwn = false;    // the player's league
    int ownPosition = -1;  // the player's place in it

    std::string GetId() const override { return std::to_string(tierIndex); }
    std::string LocalizeRange() const;
};

// A league. Its header opens what the places in it win.
class TieredLeaderboardTierCell : public BaseCell<TieredLeaderboardTierCellData> {
public:
    using CellData = TieredLeaderboardTierCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void OnHeaderToggleValueChanged(bool isOn);
    void SetOpen(bool isOpen);

private:
    WENDLOW_DESCRIBE(TieredLeaderboardTierCell, (Cell),
                     (tierIcon, label, description, headerToggle, subTierCellLayout, playerIndicatorObject))

    Ref<Image> tierIcon;
    Ref<Label> label;
    Ref<Label> description;
    Ref<Toggle> headerToggle;
    Ref<ProgressionLeaderboardTierCellLayout> subTierCellLayout;
    Ref<SceneObject> playerIndicatorObject;
};

class TieredLeaderboardTierCellLayout
    : public BaseCellLayout<TieredLeaderboardTierCell, TieredLeaderboardTierCellData> {
    WENDLOW_DESCRIBE(TieredLeaderboardTierCellLayout, (CellLayout), ())
};

// All leagues with their prizes, and in which one the player is.
class TieredRewardsPage : public BaseDialogPage {
public:
    Event<int> cachedTierIndexUpdated;  // the player's league; -1 when it isn't known

    void Populate(const std::string& newLeaderboardName, const ProgressionLeaderboardConfig* newConfig);
    void QueueGetPlayerTierDataRequest();
    std::vector<SceneObject*> GetMovingParts() const override;
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(TieredRewardsPage, (BaseDialogPage), (tierDataText, scrollRect, cellLayout))

    void OnGetPlayerTierDataSuccess();

    Ref<Label> tierDataText;
    Ref<ScrollView> scrollRect;
    Ref<TieredLeaderboardTierCellLayout> cellLayout;
    std::string m_leaderboardName;
    const ProgressionLeaderboardConfig* m_config = nullptr;
};

}  // namespace wendlow
