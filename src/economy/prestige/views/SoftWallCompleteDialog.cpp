/*
 * Fills the dialog that ends a soft wall with a message, a leaderboard plaque, a placement line
 * and one reward. Populate sets title and message, then passes the options to three methods, which
 * show or hide their own parts by tier, position and rewards. The background style comes last and
 * doesn't depend on the options.
 */
#include "economy/prestige/views/SoftWallCompleteDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "ui/shell/BaseDialogFrame.h"

namespace wendlow {

WENDLOW_REGISTER(SoftWallCompleteDialog)

namespace {

// The message is the end of a key: "SoftWallEnded" is looked up with the prefix
// "InfoMessage_SoftWallCompleteDialog_".
std::string GetInfoText(std::string_view message, const TextReplacements& replacements = {}) {
    return LocalizationManager::instance().GetPrefixedText("InfoMessage_SoftWallCompleteDialog_", message,
                                                           replacements);
}

}  // namespace

void SoftWallCompleteDialog::Populate(const Options* options) {
    SetDefaultTitleText();
    if (messageText)
        SetText(messageText, GetInfoText("SoftWallEnded"));
    // Null is allowed: title, message and background are still set, and the leaderboard parts are
    // left untouched.
    if (options) {
        SetPlaqueInfo(*options);
        SetPlacementInfo(*options);
        SetRewardInfo(*options);
    }
    SetBackgroundStyle();
}

void SoftWallCompleteDialog::SetPlaqueInfo(const Options& options) {
    SetActive(leaderboardPlaqueContainer, options.leaderboardTier >= 1);
    // Tiers count from 1, so no plaque picture is asked for at 0 or below.
    if (options.leaderboardTier < 1)
        return;
    SetSprite(leaderboardPlaque, LeaderboardPictures::GetPlaque(options.leaderboardTier));
    SetText(leaderboardPositionText,
            GetInfoText("LeaderboardPosition", {{"number", StringUtil::FormatInt(options.leaderboardPosition)}}));
}

void SoftWallCompleteDialog::SetPlacementInfo(const Options& options) {
    // Position 0 hides the line, -1 says that there is no placement, and 12 gives the placement
    // together with the tier's name. At 0 the text is still written, though its label is inactive.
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
    // Just the first reward is shown, even when the list holds more. An empty list and a null
    // first entry both count as no reward, which hides the container and selects the other text.
    const IReward* reward = rewards.empty() ? nullptr : rewards.front().get();
    SetActive(leaderboardRewardContainer, reward != nullptr);
    SetText(leaderboardRewardText, reward ? GetInfoText("LeaderboardReward", {{"reward", reward->LocalizeName()}})
                                          : GetInfoText("NoLeaderboardReward"));
    if (reward)
        SetSprite(leaderboardRewardIcon, reward->GetIcon());
}

void SoftWallCompleteDialog::SetBackgroundStyle() {
    // The dialog may have no frame, and then there is nothing to style.
    if (!frame())
        return;
    const SpriteManager& sprites = SpriteManager::instance();
    frame()->SetBackground(sprites.LoadPrefixedSprite("Dialog_", "SoftWallCompleteDialog_Background"));
    frame()->SetHeader(sprites.LoadPrefixedSprite("Dialog_", "SoftWallCompleteDialog_Header"));
}

std::string SoftWallCompleteDialog::GetLocalizedPlacement(int placement) {
    // Places 1 to 3 have texts of their own, such as "Placement_2"; the rest share "Placement_N",
    // so 12 appears there through the number replacement.
    return LocalizationManager::instance().GetPrefixedText(
        "Placement_", placement >= 1 && placement <= 3 ? std::to_string(placement) : "N",
        {{"number", StringUtil::FormatInt(placement)}});
}

}  // namespace wendlow
