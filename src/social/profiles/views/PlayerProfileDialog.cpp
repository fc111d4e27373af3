#include "social/profiles/views/PlayerProfileDialog.h"

#include <fmt/format.h>

#include "backend/PlayFabManager.h"
#include "collection/CosmeticDialogs.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/GuildModels.h"
#include "social/guilds/views/GuildPlayerEntryCell.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/DisplayNameHelper.h"
#include "social/profiles/ProfileManager.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(PlayerProfileFieldCell)
WENDLOW_REGISTER(PlayerProfileFieldCellLayout)
WENDLOW_REGISTER(PlayerProfileFieldGroupCell)
WENDLOW_REGISTER(PlayerProfileFieldGroupCellLayout)
WENDLOW_REGISTER(PlayerProfileDialog)

namespace {

constexpr std::string_view PROFILE_REQUEST = "PROFILE";

// "Today" has a text of its own, other days share one; most values say enough by themselves.
std::string LocalizeValue(const PlayerProfileFieldCellData& field) {
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string key = "PlayerProfileFieldValue_" + field.fieldName;
    const std::string ownKey = key + "_" + field.fieldValue;
    if (texts.HasText(ownKey))
        return texts.GetText(ownKey);
    return texts.HasText(key) ? texts.GetText(key, {{"value", field.fieldValue}}) : field.fieldValue;
}

// As the game knows it, which the server may learn later; the role is the guild's.
std::shared_ptr<GuildMemberModel> MakeLocalMember() {
    const PlayFabManager& backend = PlayFabManager::instance();
    const PlayerProfileModel* own = ProfileManager::instance().GetPlayerProfile();
    auto profile = own ? std::make_shared<PlayerProfileModel>(*own) : std::make_shared<PlayerProfileModel>();
    profile->playerId = backend.playFabId;
    profile->halvName =
        DisplayNameHelper::GetLeaderboardDisplayName(backend.accountInfo.displayName, backend.playFabId);
    const auto& guild = GuildManager::instance().playerGuildServerModel;
    return std::make_shared<GuildMemberModel>(std::move(profile),
                                              guild ? guild->GetPlayerGuildRole(backend.playFabId) : std::string());
}

// Waits for the player's return from the wardrobe. Who goes elsewhere from there, or into another game mode, has left
// the profile for good.
void ReopenLater(const PlayerProfileDialogOptions& options) {
    static Connections s_return;
    s_return.Clear();
    s_return += ViewManager::screenLoadedEvent.Subscribe([](const BaseScreen& screen) {
        if (ClassName(screen) != "CosmeticsScreen")
            s_return.Clear();
    });
    s_return += ViewManager::activeScreenUnloadedEvent.Subscribe([options] {
        const Connections last = std::exchange(s_return, {});
        if (!GameManager::IsReady())
            return;
        if (options.loadGuildDialogOnCosmeticsScreenClosed)
            GuildManager::instance().OpenGuildDialog();
        DialogHelper::DisplayPlayerProfileDialog(options, false);
    });
}

}  // namespace

// --- What is known of the player ---

void PlayerProfileFieldCell::Populate(std::shared_ptr<PlayerProfileFieldCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetText(fieldNameText, LocalizationManager::instance().GetPrefixedText("PlayerProfileFieldName_", data->fieldName));
    SetText(fieldValueText, LocalizeValue(*data));
}

void PlayerProfileFieldGroupCell::Populate(std::shared_ptr<PlayerProfileFieldGroupCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    if (const Sprite* header =
            SpriteManager::instance().LoadPrefixedSprite("ProfileStatGroupTitleBackground_", EnumName(data->group)))
        SetSprite(groupHeaderImage, header);
    SetText(groupNameText,
            LocalizationManager::instance().GetPrefixedText("PlayerProfileFieldGroupName_", EnumName(data->group)));
    fieldCellLayout->PopulateCells(data->cellDatas);
}

void PlayerProfileDialog::ShowFields() {
    OrderedMap<std::string, std::shared_ptr<PlayerProfileFieldGroupCellData>> groups;
    if (const ProfileConfig* config = ProfileManager::instance().config) {
        const CloudScriptData known = m_profile->GetMutablePublicData();
        for (const auto& [fieldName, group] : config->profileFieldGroupMap) {
            if (group == PlayerProfileFieldGroup::None || !known.contains(fieldName))
                continue;
            auto& groupData = groups[std::string(EnumName(group))];
            if (!groupData)
                groupData = std::make_shared<PlayerProfileFieldGroupCellData>();
            groupData->group = group;
            auto field = std::make_shared<PlayerProfileFieldCellData>();
            field->fieldName = fieldName;
            field->fieldValue = ProfileManager::GetFormattedPlayerProfileValue(*m_profile, fieldName);
            groupData->cellDatas.push_back(std::move(field));
        }
    }
    PlayerProfileFieldGroupCellLayout::DataList cells;
    for (const auto& [name, groupData] : groups)
        cells.push_back(groupData);
    groupCellLayout->PopulateCells(cells);
}

// --- Who the player is ---

void PlayerProfileDialog::Populate(const Options& options) {
    m_options = options;
    connections += playerEntryCell->cosmeticClickedEvent.Subscribe(
        [this](CosmeticType cosmeticType) { OnPlayerEntryCellClicked(cosmeticType); });
    if (options.useLocalPlayer)
        ShowMember(MakeLocalMember());
    else if (options.guildMemberModel && options.guildMemberModel->profile)
        ShowMember(options.guildMemberModel);
    else if (!options.playerId.empty())
        RequestProfile();
    else
        Close();
}

void PlayerProfileDialog::RequestProfile() {
    SetTitleText(m_options.playerName);
    SetActive(contentPanel, false);
    SetRequestState(PROFILE_REQUEST);
    ProfileManager::instance().GetPlayerProfilesAsync(
        {m_options.playerId}, [self = Ref<PlayerProfileDialog>(this)](const ProfileManager::Profiles& profiles) {
            if (!self || self->IsClosing())
                return;
            self->ClearRequestState();
            const Profile* profile = profiles.Find(self->m_options.playerId);
            if (profile && *profile)
                self->ShowMember(std::make_shared<GuildMemberModel>(*profile));
            else
                self->ShowStatus("PlayerProfileDialog_Unknown");
        });
}

void PlayerProfileDialog::OnRequestTimeout(const std::string&) {
    ClearRequestState();
    ShowStatus("PlayerProfileDialog_NoAnswer");
}

void PlayerProfileDialog::ShowStatus(std::string_view key) {
    SetActive(contentPanel, false);
    SetActive(statusText, true);
    SetText(statusText, LocalizationManager::instance().GetText(key, {{"name", m_options.playerName}}));
}

void PlayerProfileDialog::ShowMember(std::shared_ptr<GuildMemberModel> member) {
    m_profile = member->profile;
    SetTitleText(member->displayName());
    SetActive(statusText, false);
    SetActive(contentPanel, true);
    auto row = std::make_shared<GuildPlayerEntryCell::Options>();
    row->guildMemberModel = std::move(member);
    playerEntryCell->Populate(std::move(row));
    ShowGuild();
    ShowFields();
}

void PlayerProfileDialog::ShowGuild() {
    const std::optional<GuildModel>& guild = m_profile->guild;
    const bool hasGuild = guild && !guild->guildId.empty();
    SetText(guildNameText,
            hasGuild ? guild->guildName : LocalizationManager::instance().GetText("PlayerProfileDialog_NoGuild"));
    SetActive(countryPanel, false);
    if (!hasGuild)
        return;
    connections += GuildManager::onGetGuildProfileModelSuccessEvent.Subscribe(
        [this, id = guild->guildId](const std::shared_ptr<PublicGuildProfileModel>& answer) {
            if (answer && answer->entityId == id)
                ShowCountry(*answer);
        });
    GuildManager::instance().QueueGetGuildProfileRequest(*guild);
}

void PlayerProfileDialog::ShowCountry(const PublicGuildProfileModel& guild) {
    const CountryModel* country = CountryManager::instance().GetCountryModelForId(guild.country);
    SetActive(countryPanel, country != nullptr);
    if (!country)
        return;
    SetSprite(countryFlagImage, country->GetFlagSprite());
    SetText(countryNameText, country->GetDisplayName());
}

void PlayerProfileDialog::OnPlayerEntryCellClicked(CosmeticType cosmeticType) {
    const TieredCosmeticConfig* cosmetic = nullptr;
    int tier = 0;
    if (!m_profile || !m_profile->TryGetConfigAndTierForActiveCosmeticOfType(cosmeticType, cosmetic, tier))
        return;
    ReopenLater(m_options);
    DialogHelper::LoadCosmeticsScreen(cosmetic, tier);
    ViewManager::instance().CloseAllDialogs();
}

// --- What is told of it ---

void PlayerProfileDialog::OnOpened() {
    BaseDialog::OnOpened();
    m_openedTimestamp = Now();
}

void PlayerProfileDialog::OnBackgroundPanelClick() {
    TrackNavEvent("clicked", "close_button");
    BaseDialog::OnBackgroundPanelClick();
}

void PlayerProfileDialog::TrackNavEvent(std::string_view action, std::string_view subNavElementName,
                                        std::string_view content) {
    std::string details = fmt::format("{}isViewingSelf:{}", content, m_options.useLocalPlayer ? "True" : "False");
    if (action == "clicked" && subNavElementName == "close_button" && m_openedTimestamp > 0)
        details += fmt::format(",secondsSpent:{}", Now() - m_openedTimestamp);
    BaseDialog::TrackNavEvent(action, subNavElementName, details);
}

}  // namespace wendlow
