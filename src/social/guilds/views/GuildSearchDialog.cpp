#include "social/guilds/views/GuildSearchDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildListEntryCell.h"
#include "social/guilds/views/GuildPaginationDialog.h"
#include "ui/lists/RollingCellLayout.h"

namespace wendlow {

WENDLOW_REGISTER(GuildSearchDialog)
WENDLOW_METHOD(GuildSearchDialog, OnFindGuildClicked)

void GuildSearchDialog::OnCreated() {
    GuildRequestDialog::OnCreated();
    guildSearchInputField->onSubmit.Add([this](const std::string&) { OnFindGuildClicked(); });
    connections += GuildManager::onQueryGuildsForApplicationEvent.Subscribe([this](const GuildServerModels& found,
                                                                                   const GuildModel& last) {
        UserManager& user = UserManager::instance();
        user.SetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_NAME_LOCAL_USER_KEY, last.guildName,
                    GameMode::Default);
        user.SetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_ID_LOCAL_USER_KEY, last.guildId, GameMode::Default);
        user.SetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_TYPE_LOCAL_USER_KEY, last.guildType,
                    GameMode::Default);
        Show(found);
    });
    connections += GuildManager::onQueryGuildsByNameEvent.Subscribe(
        [this](const std::string&, const GuildServerModels& found, const GuildModel&) { OnGuildsFound(found); });
}

void GuildSearchDialog::RefreshGuildEntries() {
    const UserManager& user = UserManager::instance();
    GuildModel last;
    last.guildName =
        user.GetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_NAME_LOCAL_USER_KEY, GameMode::Default);
    last.guildId = user.GetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_ID_LOCAL_USER_KEY, GameMode::Default);
    last.guildType =
        user.GetTag(GuildManager::GUILD_SEARCH_LAST_EVALUATED_GUILD_TYPE_LOCAL_USER_KEY, GameMode::Default);
    GuildManager::instance().QueueQueryGuildsForApplicationRequest(last);
    WaitFor("SEARCH_ALL", GuildOperation::QueryGuildsForApplication);
}

void GuildSearchDialog::OnFindGuildClicked() {
    const std::string& name = guildSearchInputField->GetText();
    if (name.empty())
        return RefreshGuildEntries();
    GuildManager::instance().QueueQueryGuildsByNameRequest(name);
    WaitFor("SEARCH_NAME", GuildOperation::QueryGuildsByName);
}

void GuildSearchDialog::OnGuildsFound(const GuildServerModels& found) {
    Track("Guild_Search");
    const bool isAwaited = IsWaitingFor("SEARCH_NAME");
    Show(found);
    if (isAwaited && found.empty()) {
        const std::string& text = LocalizationManager::instance().GetText("no results, refine search");
        DialogHelper::DisplayGuildAlertDialog(text, text);
    } else if (isAwaited) {
        Input::Current().Select(nullptr);  // a phone's keyboard would cover what was found
    }
}

void GuildSearchDialog::Show(const GuildServerModels& found) {
    CellDatas rows;
    for (const std::shared_ptr<GuildServerModel>& guild : found) {
        auto row = std::make_shared<GuildListEntryCellOptions>();
        row->publicGuildProfileModel = guild;
        row->cellClickedCallback = [this](const std::shared_ptr<PublicGuildProfileModel>& chosen) {
            GetObject().GetComponentInParent<GuildPaginationDialog>()->ViewGuild(chosen);
        };
        rows.push_back(std::move(row));
    }
    SetActive(emptyText, rows.empty());
    guilds->PopulateCells(std::move(rows));
    ClearRequestState();
}

}  // namespace wendlow
