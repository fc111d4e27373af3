#pragma once

#include <memory>

namespace wendlow {

class CountrySelectDialog;
class GuildMemberModel;
class PlayerProfileDialog;
struct CountrySelectDialogOptions;

// Whose profile it is: the player's own or a member's.
struct PlayerProfileDialogOptions {
    bool useLocalPlayer = false;
    std::shared_ptr<GuildMemberModel> guildMemberModel;
    bool loadGuildDialogOnCosmeticsScreenClosed = false;  // after a visit to the wardrobe
};

namespace DialogHelper {

PlayerProfileDialog* DisplayPlayerProfileDialog(const PlayerProfileDialogOptions& options, bool hideCurrentDialog);
PlayerProfileDialog* DisplayOwnProfileDialog();
CountrySelectDialog* DisplayCountrySelectDialog(const CountrySelectDialogOptions& options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
