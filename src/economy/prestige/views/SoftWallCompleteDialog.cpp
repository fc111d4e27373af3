#include "economy/prestige/views/SoftWallCompleteDialog.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <sstream>
#include <vector>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "ui/shell/BaseDialogFrame.h"

namespace wendlow {

WENDLOW_REGISTER(SoftWallCompleteDialog)

namespace {

std::string GetInfoText(std::string_view message, const TextReplacements& replacements = {}) {
    return LocalizationManager::instance().GetPrefixedText("InfoMessage_SoftWallCompleteDialog_", message,
                                                           replacements);
}

}  // namespace

void SoftWallCompleteDialog::Populate(const Options* options) {
    SetDefaultTitleText();
    if (messageText)
        SetText(messageText, GetInfoText("SoftWallEnded"));
    if (options) {
        SetPlaqueInfo(*options);
        SetPlacementInfo(*options);
        SetRewardInfo(*options);
    }
    SetBackgroundStyle();
}

void SoftWallCompleteDialog::SetPlaqueInfo(const Options& options) {
    std::istringstream names(leaderboardTierPlaques);
    const std::vector<std::string> plaques{std::istream_iterator<std::string>(names), {}};
    const bool hasPlaque = !plaques.empty() && options.leaderboardTier >= 1;
    SetActive(leaderboardPlaqueContainer, hasPlaque);
    if (!hasPlaque)
        return;
    const size_t tier = static_cast<size_t>(options.leaderboardTier);
    SetSprite(leaderboardPlaque, SpriteManager::instance().LoadSprite(plaques[std::min(tier, plaques.size()) - 1]));
    SetText(leaderboardPositionText,
            GetInfoText("LeaderboardPosition", {{"number", std::to_string(options.leaderboardPosition)}}));
}

void SoftWallCompleteDialog::SetPlacementInfo(const Options& options) {
    SetActive(placementInfoText, options.leaderboardPosition != 0);
    const auto& leaderboard = ProgressionLeaderboardManager::instance();
    SetText(placementInfoText, options.leaderboardPosition == -1
                                   ? GetInfoText("NoLeaderboardPlacement")
                                   : GetInfoText("LeaderboardPlacement",
                                                 {{"placement", GetLocalizedPlacement(options.leaderboardPosition)},
                                                  {"title", leaderboard.LocalizeTierName(options.leaderboardTier)}}));
}

void SoftWallCompleteDialog::SetRewardInfo(const Options& options) {
    const auto& rewards = options.leaderboardRewards;
    const IReward* reward = rewards.empty() ? nullptr : rewards.front().get();
    SetActive(leaderboardRewardContainer, reward != nullptr);
    SetText(leaderboardRewardText, reward ? GetInfoText("LeaderboardReward", {{"reward", reward->LocalizeName()}})
                                          : GetInfoText("NoLeaderboardReward"));
    if (reward)
        SetSprite(leaderboardRewardIcon, reward->GetIcon());
}

void SoftWallCompleteDialog::SetBackgroundStyle() {
    if (!frame())
        return;
    const SpriteManager& sprites = SpriteManager::instance();
    frame()->SetBackground(sprites.LoadPrefixedSprite("Dialog_", "SoftWallCompleteDialog_Background"));
    frame()->SetHeader(sprites.LoadPrefixedSprite("Dialog_", "SoftWallCompleteDialog_Header"));
}

std::string SoftWallCompleteDialog::GetLocalizedPlacement(int placement) {
    const std::string number = std::to_string(placement);
    return LocalizationManager::instance().GetPrefixedText(
        "Placement_", placement >= 1 && placement <= 3 ? number : "N", {{"number", number}});
}

}  // namespace wendlow
