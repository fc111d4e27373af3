#include "leaderboards/views/LeaderboardCells.h"

#include <fmt/format.h>

#include <cmath>

#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardConfig.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/loot/PackRewards.h"

namespace wendlow {

WENDLOW_REGISTER(ProgressionLeaderboardEntryCell)
WENDLOW_REGISTER(ProgressionLeaderboardTierCell)
WENDLOW_REGISTER(ProgressionLeaderboardTierCellLayout)

const Sprite* LeaderboardPictures::GetMedal(int position) {
    return position >= 1 && position <= MEDALS
               ? SpriteManager::instance().LoadPrefixedSprite("Leaderboard_Medal_", std::to_string(position))
               : nullptr;
}

const Sprite* LeaderboardPictures::GetPlate(int position) {
    const SpriteManager& sprites = SpriteManager::instance();
    return position >= 1 && position <= MEDALS
               ? sprites.LoadPrefixedSprite("Leaderboard_Plate_", std::to_string(position))
               : sprites.LoadSprite("Leaderboard_Plate");
}

std::shared_ptr<LeaderboardEntryCellOptions> LeaderboardEntryCellOptions::MakeOwn(const std::string& leaderboardName,
                                                                                  double score,
                                                                                  const Sprite* scoreIcon) {
    const PlayFabManager& backend = PlayFabManager::instance();
    const LeaderboardModel* model = LeaderboardManager::instance().GetLeaderboardModel(leaderboardName, false);
    auto row = std::make_shared<LeaderboardEntryCellOptions>();
    row->leaderboardEntry = model && model->currentUserEntry
                                ? model->currentUserEntry
                                : std::make_shared<LeaderboardEntryModel>(
                                      CloudScriptLeaderboardEntry{backend.playFabId, backend.accountInfo.displayName});
    row->score = score;
    row->scoreIcon = scoreIcon;
    return row;
}

void ProgressionLeaderboardEntryCell::Populate(std::shared_ptr<Options> options) {
    BaseCell::Populate(std::move(options));
    const std::string& ownId = PlayFabManager::instance().playFabId;
    const LeaderboardEntryModel* entry = data->leaderboardEntry.get();
    SetActive(rowPanel, entry != nullptr);
    SetActive(spacer, entry == nullptr);
    if (!entry)
        return;
    const bool isCurrentUser = entry->playFabId == ownId;
    const Sprite* medal = LeaderboardPictures::GetMedal(entry->position);
    SetSprite(namePlateImage, LeaderboardPictures::GetPlate(entry->position));
    SetActive(plaqueIconImage, medal != nullptr);
    if (medal)
        SetSprite(plaqueIconImage, medal);
    SetText(positionText, entry->position >= 1 ? StringUtil::FormatInt(entry->position) : "-");
    SetText(nameText, isCurrentUser ? fmt::format("{} ({})", entry->displayName,
                                                  LocalizationManager::instance().GetText("DisplayName_CurrentPlayer"))
                                    : entry->displayName);
    SetSprite(scoreIcon, data->scoreIcon);
    SetText(scoreText, StringUtil::Abbreviate(std::floor(data->score)));
    SetActive(glowingFrame, isCurrentUser);
}

void ProgressionLeaderboardTierCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    const ProgressionLeaderboardTierConfig& tier = *data->tier;
    const PackRewards* pack = tier.GetPack();
    const auto* extra = pack ? dynamic_cast<const ResourceRangeReward*>(pack->extraReward.get()) : nullptr;
    SetSprite(background, LeaderboardPictures::GetPlate(tier.minPosition == tier.maxPosition ? tier.minPosition : 0));
    SetActive(rewardIcon, !tier.rewards.empty());
    if (!tier.rewards.empty())
        SetSprite(rewardIcon, tier.rewards.front()->GetIcon());
    SetActive(extraRewardIcon, extra != nullptr);
    if (extra) {
        SetSprite(extraRewardIcon, extra->GetIcon());
        SetText(extraRewardText, StringUtil::FormatDouble(extra->max));
    }
    SetText(label, tier.LocalizeRange());
    SetText(description, tier.LocalizeReward());
    SetActive(ownFrame, data->isOwn);
}

}  // namespace wendlow
