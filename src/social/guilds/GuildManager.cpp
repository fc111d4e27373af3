#include "social/guilds/GuildManager.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/state/UserManager.h"
#include "core/utilities/JsonUtil.h"
#include "economy/prestige/PrestigeConfig.h"
#include "engine/app/StateValues.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/ShopItemKinds.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/ProfileManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(GuildManager)

namespace {

// Of the player's guild; 0 without one.
[[maybe_unused]] const bool s_values = StateValues::Add("guild", [](std::string_view name) -> std::optional<double> {
    const GuildManager& guilds = GuildManager::instance();
    if (name == "members")
        return guilds.BelongsToGuild() ? guilds.GetGuildServerModel()->GetNumMembers() : 0;
    return std::nullopt;
});

constexpr std::string_view SEEN_GUILD_TAG = "guildSeen";

bool HasCode(const ServiceError& error, PlayFabErrorCode code) {
    return error.code == static_cast<int>(code);
}

}  // namespace

Routine GuildManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<GuildConfig>("config");
    m_requests.Reset(config);
    if (config)
        config->CompleteUnlockPrereqs();
    co_await NextFrame();
}

Routine GuildManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    const std::string limits = PlayFabManager::instance().titleData.Get("guildServerConfig");
    if (const auto read = JsonUtil::DeserializeObject<GuildValidationConfig>(limits))
        guildValidationConfig = *read;
    QueueGetCurrentPlayerGuildRequest();
    QueueGetPlayerMembershipOpportunitiesRequest();
    co_await NextFrame();
}

Routine GuildManager::Reset(bool initialize) {
    co_await ContinueReset(initialize);
}

void GuildManager::OnTick(float) {
    if (initialized && m_requests.HasWaiting() && PlayFabManager::instance().IsClientLoggedIn() && IsUnlocked())
        m_requests.SendWaiting();
}

bool GuildManager::IsEnabled() const {
    return config && PlayFabManager::instance().IsEnabled() &&
           PrerequisiteHelper::CheckPrerequisites(config->enabledPrereqs);
}

bool GuildManager::IsUnlocked() const {
    return IsEnabled() && PrerequisiteHelper::CheckPrerequisites(config->unlockPrereqs);
}

void GuildManager::OpenGuildDialog() {
    if (IsUnlocked()) {
        DialogHelper::DisplayGuildHub();
        return;
    }
    constexpr std::string_view KEY = "GuildUnlockPrereqs";
    const LocalizationManager& texts = LocalizationManager::instance();
    DialogHelper::DisplayAlertDialog(
        texts.GetPrefixedText("AlertTitle_", KEY),
        texts.GetPrefixedText("AlertMessage_", KEY, config ? config->LocalizeUnlockPrereqs() : TextReplacements()));
}

// The player's guild

std::string GuildManager::GetGuildEntityId() const {
    return playerGuildServerModel ? playerGuildServerModel->entityId : std::string();
}

bool GuildManager::IsAdminOfGuild() const {
    return BelongsToGuild() && playerGuildServerModel->IsPlayerInRole(GetPlayerId(), playerGuildServerModel->adminRole);
}

bool GuildManager::CanPlayerSwitchMembersRole() const {
    return playerGuildServerModel && config &&
           playerGuildServerModel->IsPlayerInRole(GetPlayerId(), config->adminRoleId);
}

std::string GuildManager::GetSeenGuildName() const {
    return UserManager::instance().GetTag(SEEN_GUILD_TAG, GameMode::Default);
}

// False until the backend has answered once: before that no guild is known, and it would look as if the player had lost
// theirs.
bool GuildManager::IsGuildUnseen() const {
    return m_requests.HasAnswered(GuildOperation::GetCurrentPlayerGuild) &&
           GetSeenGuildName() != (BelongsToGuild() ? playerGuildServerModel->name : std::string());
}

void GuildManager::MarkGuildAsSeen() {
    UserManager::instance().SetTag(SEEN_GUILD_TAG, BelongsToGuild() ? playerGuildServerModel->name : std::string(),
                                   GameMode::Default);
}

// The player's public profile names the guild, too.
void GuildManager::SetGuild(std::shared_ptr<GuildServerModel> guild) {
    if (BelongsToGuild() && !guild)
        QueueGetPlayerMembershipOpportunitiesRequest();  // the invitations from before are gone
    playerGuildServerModel = std::move(guild);
    const GuildModel reference = BelongsToGuild() ? playerGuildServerModel->GetGuild() : GuildModel();
    ProfileManager::instance().UpdateGuild(BelongsToGuild() ? &reference : nullptr);
}

// Any guild

bool GuildManager::CanJoinGuildWithoutApplication(const PublicGuildProfileModel* guild) {
    return IsPublicGuild(guild) && PrerequisiteHelper::CheckPrerequisites(guild->GetGuildPrereqs());
}

int GuildManager::GetMaximumPlayerLevelRequired() {
    const auto* prestige = ConfigManager::instance().GetConfig<PrestigeConfig>("config");
    return prestige ? static_cast<int>(prestige->GetPrestigeLevelConfigs().size()) : 0;
}

std::shared_ptr<ActionShopItemConfig> GuildManager::GetCreateGuildShopItem() const {
    return config ? config->createGuildShopItem : nullptr;
}

// Requests that fail

// Some failures are results: a name that is taken, or leaving a guild that is gone already.
void GuildManager::OnFailure(GuildOperation operation, const ServiceError& error) {
    const bool isGone = HasCode(error, PlayFabErrorCode::ProfileDoesNotExist);
    const bool isNameTaken = HasCode(error, PlayFabErrorCode::GroupNameNotAvailable);
    if (operation == GuildOperation::CreateGuild &&
        (isNameTaken || HasCode(error, PlayFabErrorCode::ProfaneDisplayName))) {
        SettleCreationPrice(false);
        onGuildModelCreatedSuccessEvent.Raise(true, isNameTaken, isNameTaken, true);
    } else if (operation == GuildOperation::LeaveCurrentGuild && isGone) {
        OnLeaveCurrentGuildRequestSuccess({.success = true});
    } else if (operation == GuildOperation::GetCurrentPlayerGuild && isGone) {
        OnGetCurrentPlayerGuildRequestSuccess({});
    } else {
        ReportFailure(operation, error);
    }
}

// Where somebody waits for a yes or no.
static void RaiseFailed(GuildOperation operation) {
    switch (operation) {
        case GuildOperation::CreateGuild:
            return GuildManager::onGuildModelCreatedSuccessEvent.Raise(false, false, false, false);
        case GuildOperation::UpdateGuildProfile:
            return GuildManager::onUpdateGuildProfileSuccessEvent.Raise(false);
        case GuildOperation::SendGuildInvite:
            return GuildManager::onSendGuildInviteSuccessEvent.Raise(false, false);
        case GuildOperation::SendGuildApplication:
            return GuildManager::onSendGuildApplicationSuccessEvent.Raise(false);
        case GuildOperation::GetPlayerMembershipOpportunities:
            return GuildManager::onGetPlayerMembershipOpportunitiesSuccessEvent.Raise();
        case GuildOperation::RemoveGuildMember:
            return GuildManager::onRemoveGuildMemberRequestEvent.Raise(false);
        case GuildOperation::GetExternalPlayerGuild:
        case GuildOperation::QueryPlayersForGuildInvite:
        case GuildOperation::QueryPlayersByName:
        case GuildOperation::QueryGuildsForApplication:
        case GuildOperation::QueryGuildsByName:
        case GuildOperation::GetGuildsProfiles:
        case GuildOperation::GetGuildProfile:
        case GuildOperation::Count:
            return;
        case GuildOperation::LeaveCurrentGuild:
        case GuildOperation::GetCurrentPlayerGuild:
        case GuildOperation::AcceptGuildApplication:
        case GuildOperation::AcceptGuildInvitation:
        case GuildOperation::CancelGuildInvitation:
        case GuildOperation::CancelGuildApplication:
        case GuildOperation::JoinPublicGuildWithoutApplication:
        case GuildOperation::SwitchMemberRole:
        case GuildOperation::SwapMemberRole:
            GuildManager::onGuildModelUpdateSuccessEvent.Raise(false);
    }
}

// The reason in words: the backend's own, else what didn't work.
void GuildManager::ReportFailure(GuildOperation operation, const ServiceError& error) {
    // A guild may have been founded or left all the same, and one whose changes were refused is what it was before. An
    // application may be gone.
    constexpr GuildOperation CHANGES[]{GuildOperation::CreateGuild, GuildOperation::UpdateGuildProfile,
                                       GuildOperation::LeaveCurrentGuild, GuildOperation::AcceptGuildApplication,
                                       GuildOperation::CancelGuildApplication};
    if (std::ranges::count(CHANGES, operation) > 0) {
        ++m_guildChanges;
        QueueGetCurrentPlayerGuildRequest();
    }
    const std::string reason = "GuildError_" + error.name;
    const std::string what = "GuildFailure_" + std::string(EnumName(operation));
    const std::string key = TextTable::Exists(reason) ? reason : TextTable::Exists(what) ? what : "GuildFailure";
    requestFailedEvent.Raise(operation, LocalizationManager::instance().GetText(key));
    RaiseFailed(operation);
}

bool GuildManager::ReportUnless(bool success, GuildOperation operation) {
    if (!success)
        ReportFailure(operation);
    return success;
}

// The player's guild, asked for and changed

void GuildManager::QueueUpdateGuildProfileRequest() {
    if (!BelongsToGuild())
        return;
    m_requests.Drop(GuildOperation::UpdateGuildProfile);
    Enqueue(
        GuildOperation::UpdateGuildProfile, {}, &GuildManager::OnUpdateGuildProfileRequestSuccess,
        [guild = playerGuildServerModel->GetGuild(), publicData = playerGuildServerModel->GetPublicProfileData(),
         privateData = playerGuildServerModel->GetPrivateProfileData()](PlayFabManager& backend, const auto& onEnd) {
            return backend.UpdatePlayerGuildProfile(guild, publicData, privateData, onEnd);
        });
}

void GuildManager::OnUpdateGuildProfileRequestSuccess(const bool& success) {
    if (!ReportUnless(success, GuildOperation::UpdateGuildProfile))
        return;
    ++m_guildChanges;
    onUpdateGuildProfileSuccessEvent.Raise(true);
}

void GuildManager::QueueLeaveCurrentGuildRequest() {
    if (!BelongsToGuild())
        return;
    m_guildToLeave = GetGuildEntityId();
    Enqueue(GuildOperation::LeaveCurrentGuild, {}, &GuildManager::OnLeaveCurrentGuildRequestSuccess,
            [](PlayFabManager& backend, const auto& onEnd) { return backend.LeaveCurrentGuild(onEnd); });
}

void GuildManager::OnLeaveCurrentGuildRequestSuccess(const LeaveGuildResponse& response) {
    if (!ReportUnless(response.success, GuildOperation::LeaveCurrentGuild))
        return;
    ++m_guildChanges;
    m_requests.Drop(GuildOperation::LeaveCurrentGuild);  // a second one would leave the next guild
    SetGuild(nullptr);
    onLeaveCurrentGuildRequestSuccessEvent.Raise();
    onGuildModelUpdateSuccessEvent.Raise(true);
}

void GuildManager::QueueGetCurrentPlayerGuildRequest() {
    Enqueue(GuildOperation::GetCurrentPlayerGuild, {}, &GuildManager::OnGetCurrentPlayerGuildRequestSuccess,
            [this](PlayFabManager& backend, const auto& onEnd) {
                m_changesBeforeFetch = m_guildChanges;
                return backend.GetCurrentPlayerGuild(onEnd);
            });
}

void GuildManager::OnGetCurrentPlayerGuildRequestSuccess(const GetGuildServerResponse& response) {
    if (m_changesBeforeFetch != m_guildChanges || IsUnderWay(GuildOperation::UpdateGuildProfile))
        return QueueGetCurrentPlayerGuildRequest();  // it doesn't know yet what the player has done
    const bool hasLeft = BelongsToGuild() && GetGuildEntityId() == m_guildToLeave && !response.HasDataAvailable();
    SetGuild(response.HasDataAvailable() ? std::make_shared<GuildServerModel>(&response) : nullptr);
    if (!IsUnderWay(GuildOperation::LeaveCurrentGuild))
        m_guildToLeave.clear();
    if (hasLeft)
        MarkGuildAsSeen();
    // Being in a guild doesn't prove that the player's own was founded: another one may have let them in. Founders lead
    // their guild.
    if (!IsUnderWay(GuildOperation::CreateGuild))
        SettleCreationPrice(IsAdminOfGuild());
    onGuildModelUpdateSuccessEvent.Raise(playerGuildServerModel != nullptr);
}

}  // namespace wendlow
