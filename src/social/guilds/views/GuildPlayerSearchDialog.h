#pragma once

#include "social/guilds/views/GuildRequestDialog.h"

namespace wendlow {

class GuildPlayerEntryCellLayout;
class InputField;

// The page on which an administrator looks for players without a guild.
class GuildPlayerSearchDialog : public GuildMembersDialog {
public:
    // The next ones: each look goes on where the last one ended.
    void RefreshPlayerEntries();
    void OnFindPlayerClicked();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildPlayerSearchDialog, (GuildMembersDialog), (players, playerSearchInputField, emptyText))

    void OnPlayersFound(const GuildManager::PlayerProfiles& profiles);
    void Show(const GuildManager::PlayerProfiles& profiles);

    Ref<GuildPlayerEntryCellLayout> players;
    Ref<InputField> playerSearchInputField;
    Ref<Label> emptyText;
};

}  // namespace wendlow
