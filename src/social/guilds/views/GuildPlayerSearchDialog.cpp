#include "social/guilds/views/GuildPlayerSearchDialog.h"

#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildPlayerEntryCell.h"

namespace wendlow {

WENDLOW_REGISTER(GuildPlayerSearchDialog)
WENDLOW_METHOD(GuildPlayerSearchDialog, OnFindPlayerClicked)

void GuildPlayerSearchDialog::OnCreated() {
    GuildMembersDialog::OnCreated();
    playerSearchInputField->onSubmit.Add([this](const std::string&) { OnFindPlayerClicked(); });
    connections += GuildManager::onQueryPlayersForGuildInviteEvent.Subscribe(
        [this](const GuildManager::PlayerProfiles& profiles, const std::string& lastName, const std::string& lastId) {
            UserManager& user = UserManager::instance();
            user.SetTag(GuildManager::GUILD_PLAYER_SEARCH_LAST_EVALUATED_PLAYER_NAME_LOCAL_USER_KEY, lastName,
                        GameMode::Default);
            user.SetTag(GuildManager::GUILD_PLAYER_SEARCH_LAST_EVALUATED_PLAYER_ID_LOCAL_USER_KEY, lastId,
                        GameMode::Default);
            Show(profiles);
        });
    connections += GuildManager::onQueryPlayersByNameEvent.Subscribe(
        [this](const std::string&, const GuildManager::PlayerProfiles& profiles, const std::string&,
               const std::string&) { OnPlayersFound(profiles); });
}

void GuildPlayerSearchDialog::RefreshPlayerEntries() {
    const UserManager& user = UserManager::instance();
    GuildManager::instance().QueueQueryPlayersForGuildInviteRequest(
        user.GetTag(GuildManager::GUILD_PLAYER_SEARCH_LAST_EVALUATED_PLAYER_NAME_LOCAL_USER_KEY, GameMode::Default),
        user.GetTag(GuildManager::GUILD_PLAYER_SEARCH_LAST_EVALUATED_PLAYER_ID_LOCAL_USER_KEY, GameMode::Default));
    WaitFor("SEARCH_ALL", GuildOperation::QueryPlayersForGuildInvite);
}

void GuildPlayerSearchDialog::OnFindPlayerClicked() {
    const std::string& name = playerSearchInputField->GetText();
    if (name.empty())
        return RefreshPlayerEntries();
    GuildManager::instance().QueueQueryPlayersByNameRequest(name);
    WaitFor("SEARCH_NAME", GuildOperation::QueryPlayersByName);
}

void GuildPlayerSearchDialog::OnPlayersFound(const GuildManager::PlayerProfiles& profiles) {
    const bool isAwaited = IsWaitingFor("SEARCH_NAME");
    if (profiles.empty())
        return isAwaited ? Finish("GuildPlayerSearchDialog_NoSearchResults") : ClearRequestState();
    Show(profiles);
    if (!isAwaited)
        return;
    Input::Current().Select(nullptr);  // a phone's keyboard would cover what was found
    if (static_cast<int>(profiles.size()) >= GuildManager::instance().GetMaxQueryPlayers())
        DialogHelper::DisplayGuildAlertDialog("GuildPlayerSearchDialog_ExcessiveSearchResults");
}

void GuildPlayerSearchDialog::Show(const GuildManager::PlayerProfiles& profiles) {
    Track("Player_Search");
    GuildPlayerEntryCellLayout::DataList rows;
    for (const auto& profile : profiles) {
        if (!profile || (profile->guild && !profile->guild->guildId.empty()))
            continue;
        auto row = std::make_shared<GuildPlayerEntryCellOptions>();
        row->guildMemberModel = std::make_shared<GuildMemberModel>(profile);
        for (const GuildPopUpOption option : {GuildPopUpOption::InvitePlayer, GuildPopUpOption::ViewCosmetic})
            row->popUpOptions.push_back(std::make_shared<GuildPopUpOptionCellData>(option, row->guildMemberModel));
        rows.push_back(std::move(row));
    }
    SetActive(emptyText, rows.empty());
    players->PopulateCells(std::move(rows));
    ClearRequestState();
}

}  // namespace wendlow
