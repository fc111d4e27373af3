#pragma once

#include "engine/ui/OptionalRef.h"
#include "leaderboards/LeaderboardModel.h"
#include "rewards/IReward.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class ProgressionLeaderboardTierConfig;
class PublicPlayerProfileModel;
class RewardCountCellLayout;
class RollingCellLayout;
enum class CosmeticType;

// The first three places have medals; they and all others have plates.
class LeaderboardPictures {
public:
    static constexpr int MEDALS = 3;

    static const Sprite* GetMedal(int position);  // null without one
    static const Sprite* GetPlate(int position);
    // Of a prize, counted from 1: those below the medals share one.
    static const Sprite* GetPlaque(int prize);
};

struct LeaderboardEntryCellOptions : ICellData {
    std::shared_ptr<const LeaderboardEntryModel> leaderboardEntry;  // null: the gap between the leaders and the player
    double score = 0;                                               // as the player counts it
    const Sprite* scoreIcon = nullptr;
    const Sprite* otherLeague = nullptr;  // the icon of the player's own, where his place doesn't count

    std::string GetId() const override { return leaderboardEntry ? leaderboardEntry->playFabId : std::string(); }
    // The player's own row, with or without a place. `knownPlace` counts where the board hasn't been read.
    static std::shared_ptr<LeaderboardEntryCellOptions> MakeOwn(const std::string& leaderboardName, double score,
                                                                const Sprite* scoreIcon, int knownPlace = 0);
};

// A player on a leaderboard. Players who wear a plate and a plaque stand on their own plate, with the plaque in place
// of a medal.
class ProgressionLeaderboardEntryCell : public BaseCell<LeaderboardEntryCellOptions> {
public:
    using Options = LeaderboardEntryCellOptions;

    void OnCreated() override;
    void Populate(std::shared_ptr<Options> options) override;
    void Refresh() override;
    void OnPlaqueClick();
    void OnNamePlateClick();
    void OnInviteToGuildButtonClicked();
    void OnHalvSignInfoButtonClicked();  // what signing in is good for

    // Shows what these players wear, as soon as it is known.
    static void LoadProfiles(RollingCellLayout& rows, const CellDatas& cellDatas);

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardEntryCell, (Cell),
                     (rowPanel, spacer, namePlateImage, plaqueIconImage, plaqueImage, plaquePositionText, positionText,
                      nameText, highlightColor, inviteButton, halvSignInfoButton, plaqueButton, namePlateButton,
                      scoreIcon, scoreText, glowingFrame))

    bool IsOwn() const;
    int GetPosition() const;                             // on this board
    const PublicPlayerProfileModel* GetProfile() const;  // null until it is known
    void ShowDress(CosmeticType cosmeticType) const;

    Ref<SceneObject> rowPanel;
    OptionalRef<SceneObject> spacer;
    Ref<Image> namePlateImage;
    Ref<Image> plaqueIconImage;
    Ref<Image> plaqueImage;
    Ref<Label> plaquePositionText;
    Ref<Label> positionText;
    Ref<Label> nameText;
    Color highlightColor;                    // of the player's own name
    Ref<Button> inviteButton;                // for the head of a guild
    OptionalRef<Button> halvSignInfoButton;  // for a guest
    Ref<Button> plaqueButton;
    Ref<Button> namePlateButton;
    Ref<Image> scoreIcon;
    Ref<Label> scoreText;
    OptionalRef<SceneObject> glowingFrame;
    Color m_nameColor;
};

struct ProgressionLeaderboardTierCellData : ICellData {
    const ProgressionLeaderboardTierConfig& tier;
    const std::string sender;  // of letters with prizes
    const bool isOwn;          // the player stands there

    ProgressionLeaderboardTierCellData(const ProgressionLeaderboardTierConfig& shownTier, std::string senderName,
                                       bool isPlayersTier)
        : tier(shownTier), sender(std::move(senderName)), isOwn(isPlayersTier) {}
    std::string GetId() const override { return {}; }
};

// What a stretch of places wins. A tap shows what is in the crate.
class ProgressionLeaderboardTierCell : public BaseCell<ProgressionLeaderboardTierCellData> {
public:
    using CellData = ProgressionLeaderboardTierCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardTierCell, (Cell),
                     (background, rewardIcon, otherRewards, extraRewardIcon, extraRewardText, label, description,
                      ownFrame))

    void ShowOtherRewards();

    Ref<Image> background;
    Ref<Image> rewardIcon;
    Ref<RewardCountCellLayout> otherRewards;
    Ref<Image> extraRewardIcon;
    Ref<Label> extraRewardText;
    Ref<Label> label;
    Ref<Label> description;
    OptionalRef<SceneObject> ownFrame;
};

class ProgressionLeaderboardTierCellLayout
    : public BaseCellLayout<ProgressionLeaderboardTierCell, ProgressionLeaderboardTierCellData> {
    WENDLOW_DESCRIBE(ProgressionLeaderboardTierCellLayout, (CellLayout), ())
};

}  // namespace wendlow
