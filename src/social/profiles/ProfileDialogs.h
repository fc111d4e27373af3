#pragma once

#include <memory>
#include <string>

namespace wendlow {

class CountrySelectDialog;
class GuildMemberModel;
class PlayerProfileDialog;
struct CountrySelectDialogOptions;

// Whose profile it is: the player's own, a member's, or that of somebody of whom only the id and the name are known.
struct PlayerProfileDialogOptions {
    bool useLocalPlayer = false;
    std::shared_ptr<GuildMemberModel> guildMemberModel;
    std::string playerId;
    std::string playerName;
    bool loadGuildDialogOnCosmeticsScreenClosed = false;  // after a visit to the wardrobe
};

namespace DialogHelper {

PlayerProfileDialog* DisplayPlayerProfileDialog(const PlayerProfileDialogOptions& options, bool hideCurrentDialog);
PlayerProfileDialog* DisplayOwnProfileDialog();
// Somebody on a leaderboard or in the chat.
PlayerProfileDialog* DisplayPlayerProfileDialog(const std::string& playerId, const std::string& playerName);
CountrySelectDialog* DisplayCountrySelectDialog(const CountrySelectDialogOptions& options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
