#include "social/guilds/GuildManager.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/JsonUtil.h"
#include "economy/prestige/PrestigeConfig.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/ProfileManager.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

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

// Set from the payment for a guild until it is known whether there is one.
constexpr std::string_view CREATION_PAID_FLAG = "guildCreationPaid";
constexpr std::string_view SEEN_GUILD_TAG = "guildSeen";

const std::string& GetPlayerId() {
    return PlayFabManager::instance().playFabId;
}

bool HasCode(const ServiceError& error, PlayFabErrorCode code) {
    return error.code == static_cast<int>(code);
}

// Replaces the inquiry of the same player and guild, if there is one.
template <class T>
void Put(std::vector<std::shared_ptr<T>>& inquiries, const T& inquiry) {
    std::erase_if(inquiries, [&](const auto& other) {
        return other->guildId == inquiry.guildId && other->playerPlayfabId == inquiry.playerPlayfabId;
    });
    inquiries.push_back(std::make_shared<T>(inquiry));
}

template <class T>
void RemoveGuild(std::vector<std::shared_ptr<T>>& inquiries, std::string_view guildId) {
    std::erase_if(inquiries, [&](const auto& inquiry) { return inquiry->guildId == guildId; });
}

template <class T>
void RemovePlayer(std::vector<std::shared_ptr<T>>& inquiries, std::string_view playerId) {
    std::erase_if(inquiries, [&](const auto& inquiry) { return inquiry->playerPlayfabId == playerId; });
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

bool GuildManager::HasInvited(std::string_view playerId) const {
    return playerGuildServerModel && std::ranges::any_of(playerGuildServerModel->invites, [&](const auto& invitation) {
               return invitation->playerPlayfabId == playerId;
           });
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
    SessionManager::instance().SaveUser();
}

// The player's public profile names the guild, too.
void GuildManager::SetGuild(std::shared_ptr<GuildServerModel> guild) {
    playerGuildServerModel = std::move(guild);
    const GuildModel reference = BelongsToGuild() ? playerGuildServerModel->GetGuild() : GuildModel();
    ProfileManager::instance().UpdateGuild(BelongsToGuild() ? &reference : nullptr);
}

void GuildManager::RemoveOpportunities(std::string_view guildId) {
    RemoveGuild(playerInvites, guildId);
    RemoveGuild(playerApplications, guildId);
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

// Requests and their failures

template <class T, class Send>
void GuildManager::Enqueue(GuildOperation operation, std::string_view key,
                           void (GuildManager::*onAnswer)(const T& response), Send send) {
    const auto onEnd = [self = Ref<GuildManager>(this), operation, onAnswer](const Outcome<T>& outcome) {
        if (!self)
            return;
        if (!outcome)
            return self->OnFailure(operation, outcome.Error());
        self->m_requests.OnAnswer(operation);
        (self.Get()->*onAnswer)(*outcome);
    };
    m_requests.Add(operation, key,
                   [send = std::move(send), onEnd](PlayFabManager& backend) { return send(backend, onEnd); });
}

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
            return;
        default:
            GuildManager::onGuildModelUpdateSuccessEvent.Raise(false);
    }
}

// The reason in words: the backend's own, else what didn't work.
void GuildManager::ReportFailure(GuildOperation operation, const ServiceError& error) {
    // A guild may have been founded or left all the same, and one whose changes were refused is what it was before.
    if (operation == GuildOperation::CreateGuild || operation == GuildOperation::UpdateGuildProfile ||
        operation == GuildOperation::LeaveCurrentGuild) {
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

// Founding

void GuildManager::QueueCreateGuildRequest(std::string_view guildName, const GuildServerModel* profileData) {
    if (guildName.empty())
        return;
    if (GetCreateGuildShopItem())
        TakeCreationPrice();
    const CloudScriptData publicData = profileData ? profileData->GetPublicProfileData() : CloudScriptData();
    const CloudScriptData privateData = profileData ? profileData->GetPrivateProfileData() : CloudScriptData();
    Enqueue(GuildOperation::CreateGuild, guildName, &GuildManager::OnCreateGuildRequestSuccess,
            [name = std::string(guildName), publicData, privateData](PlayFabManager& backend, const auto& onEnd) {
                return backend.CreateGuild(name, publicData, privateData, onEnd);
            });
}

void GuildManager::OnCreateGuildRequestSuccess(const CreateGuildServerResponse& response) {
    const GetGuildServerResponse& guild = response.getGuildResponse;
    const bool isCreated = response.validName && guild.playFabResponse && guild.gameResponse;
    SettleCreationPrice(isCreated);
    ++m_guildChanges;
    if (isCreated) {
        auto model = std::make_shared<GuildServerModel>(&guild);
        const PlayerProfileModel* profile = ProfileManager::instance().GetPlayerProfile();
        if (profile && !model->GetGuildMemberModel(GetPlayerId()))
            model->AddMembers({std::make_shared<GuildMemberModel>(std::make_shared<PublicPlayerProfileModel>(*profile),
                                                                  model->adminRole)});
        SetGuild(std::move(model));
    }
    onGuildModelCreatedSuccessEvent.Raise(true, false, response.validName, isCreated);
}

// The payment is saved before the backend is asked to found the guild. A second payment while the first request is
// under way is given back.
void GuildManager::TakeCreationPrice() {
    UserManager& users = UserManager::instance();
    if (users.GetFlag(CREATION_PAID_FLAG, GameMode::Default))
        return ShopManager::ReimbursePurchasableShopItem(GetCreateGuildShopItem().get());
    users.SetFlag(CREATION_PAID_FLAG, true, GameMode::Default);
    m_requests.Hold(GuildOperation::CreateGuild, true);
    const auto onEnd = [self = Ref<GuildManager>(this)](bool saved) {
        if (!self)
            return;
        self->m_requests.Hold(GuildOperation::CreateGuild, false);
        if (saved)
            return;
        self->m_requests.Drop(GuildOperation::CreateGuild);
        self->ReportFailure(GuildOperation::CreateGuild);
    };
    SessionManager::instance().SaveUserImmediately(onEnd, true);
}

// Gives the price back, once, when there is no guild for it and none is asked for any more.
void GuildManager::SettleCreationPrice(bool isGuildCreated) {
    if (isGuildCreated)
        m_requests.Drop(GuildOperation::CreateGuild);
    else if (IsQueued(GuildOperation::CreateGuild))
        return;
    UserManager& users = UserManager::instance();
    if (!users.GetFlag(CREATION_PAID_FLAG, GameMode::Default))
        return;
    users.PruneFlag(CREATION_PAID_FLAG, GameMode::Default);
    if (!isGuildCreated) {
        ShopManager::ReimbursePurchasableShopItem(GetCreateGuildShopItem().get());
        TellOfRefund();
    }
    SessionManager::instance().SaveUserImmediately(nullptr, true);
}

// Tells of the refund, unless the player is still in the guild hub, which tells it by itself.
void GuildManager::TellOfRefund() const {
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::shared_ptr<ICost> cost = GetCreateGuildShopItem() ? GetCreateGuildShopItem()->GetCost() : nullptr;
    if (cost && !ViewManager::instance().IsActiveDialog("GuildPaginationDialog"))
        ViewManager::instance().EnqueueToaster({texts.GetText("GuildRefund_Title"),
                                                texts.GetText("GuildRefund_Message", {{"cost", cost->Localize(1)}}),
                                                SpriteManager::instance().LoadSprite("ButtonIcon_Guild")});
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

// Other guilds

void GuildManager::QueueGetExternalPlayerGuildRequest(std::string_view playerId) {
    Enqueue(GuildOperation::GetExternalPlayerGuild, playerId, &GuildManager::OnGetExternalPlayerGuildRequestSuccess,
            [id = std::string(playerId)](PlayFabManager& backend, const auto& onEnd) {
                return backend.GetExternalPlayerGuild(id, onEnd);
            });
}

void GuildManager::OnGetExternalPlayerGuildRequestSuccess(const GetExternalPlayerGuildServerResponse& response) {
    const GetGuildServerResponse& guild = response.getGuildServerResponse;
    onGetExternalPlayerGuildServerModelEvent.Raise(
        response.playerId, guild.HasDataAvailable() ? std::make_shared<PublicGuildProfileModel>(&guild) : nullptr);
}

void GuildManager::QueueGetGuildsProfilesRequest(std::vector<GuildModel> guildModels) {
    if (!guildModels.empty())
        Enqueue(GuildOperation::GetGuildsProfiles, {}, &GuildManager::OnGetGuildsProfilesRequestSuccess,
                [guilds = std::move(guildModels)](PlayFabManager& backend, const auto& onEnd) {
                    return backend.GetGuildsProfiles(guilds, onEnd);
                });
}

void GuildManager::OnGetGuildsProfilesRequestSuccess(const QueryGuildsProfilesResponse& response) {
    onGetGuildsProfilesModelsSuccessEvent.Raise(response.guildProfiles);
}

void GuildManager::QueueGetGuildProfileRequest(const GuildModel& guildModel) {
    if (!guildModel.guildId.empty())
        Enqueue(GuildOperation::GetGuildProfile, guildModel.guildId, &GuildManager::OnGetGuildProfileRequestSuccess,
                [guildModel](PlayFabManager& backend, const auto& onEnd) {
                    return backend.GetGuildFullPublicProfile(guildModel, onEnd);
                });
}

void GuildManager::OnGetGuildProfileRequestSuccess(const GetGuildServerResponse& response) {
    onGetGuildProfileModelSuccessEvent.Raise(
        response.HasDataAvailable() ? std::make_shared<PublicGuildProfileModel>(&response) : nullptr);
}

// Taking players in

void GuildManager::QueueSendGuildInviteRequest(std::string_view playerId, std::string_view defaultRoleOverride) {
    if (playerId.empty() || !BelongsToGuild())
        return;
    Enqueue(
        GuildOperation::SendGuildInvite, playerId, &GuildManager::OnSendGuildInviteRequestSuccess,
        [id = std::string(playerId), guild = playerGuildServerModel->GetGuild(),
         role = defaultRoleOverride.empty() ? GetDefaultRoleId() : std::string(defaultRoleOverride)](
            PlayFabManager& backend, const auto& onEnd) { return backend.SendGuildInvite(id, guild, role, onEnd); });
}

void GuildManager::OnSendGuildInviteRequestSuccess(const SendGuildInvitePlayFabResponse& response) {
    const bool isInvited = response.isAdmin && !response.invitation.playerPlayfabId.empty();
    if (!ReportUnless(isInvited, GuildOperation::SendGuildInvite))
        return;
    if (playerGuildServerModel)
        Put(playerGuildServerModel->invites, response.invitation);
    onSendGuildInviteSuccessEvent.Raise(playerGuildServerModel != nullptr, true);
}

void GuildManager::QueueAcceptGuildApplicationRequest(const GuildApplicationModel& application) {
    if (application.playerPlayfabId.empty() || application.guildId.empty())
        return;
    Enqueue(GuildOperation::AcceptGuildApplication, application.playerPlayfabId,
            &GuildManager::OnAcceptGuildApplicationRequestSuccess,
            [application](PlayFabManager& backend, const auto& onEnd) {
                return backend.AcceptGuildApplication(application.playerPlayfabId, application.GetGuild(), onEnd);
            });
}

void GuildManager::OnAcceptGuildApplicationRequestSuccess(const GuildMemberModel& acceptedMember) {
    const std::string playerId = acceptedMember.playFabId();
    if (!ReportUnless(!playerId.empty() && playerGuildServerModel, GuildOperation::AcceptGuildApplication))
        return;
    const auto* known = ProfileManager::instance().cachedPlayerProfileModels.Find(playerId);
    playerGuildServerModel->AddMembers({std::make_shared<GuildMemberModel>(known ? *known : acceptedMember.profile,
                                                                           playerGuildServerModel->defaultRole)});
    RemovePlayer(playerGuildServerModel->invites, playerId);
    RemovePlayer(playerGuildServerModel->applications, playerId);
    onGuildModelUpdateSuccessEvent.Raise(true);
}

// Getting in

void GuildManager::QueueSendGuildApplicationRequest(const PublicGuildProfileModel& guild) {
    Enqueue(GuildOperation::SendGuildApplication, guild.entityId, &GuildManager::OnSendGuildApplicationRequestSuccess,
            [guildModel = guild.GetGuild()](PlayFabManager& backend, const auto& onEnd) {
                return backend.SendGuildApplication(guildModel, onEnd);
            });
}

void GuildManager::OnSendGuildApplicationRequestSuccess(const SendGuildApplicationPlayFabResponse& response) {
    if (!ReportUnless(response.success, GuildOperation::SendGuildApplication))
        return;
    Put(playerApplications, response.application);
    onSendGuildApplicationSuccessEvent.Raise(true);
}

void GuildManager::QueueAcceptGuildInvitationRequest(const GuildModel& guild) {
    if (!guild.guildId.empty() && !guild.guildType.empty())
        Enqueue(
            GuildOperation::AcceptGuildInvitation, guild.guildId, &GuildManager::OnAcceptGuildInvitationSuccess,
            [guild](PlayFabManager& backend, const auto& onEnd) { return backend.AcceptGuildInvite(guild, onEnd); });
}

void GuildManager::OnAcceptGuildInvitationSuccess(const AcceptGuildInvitationResponse& response) {
    if (!ReportUnless(response.success, GuildOperation::AcceptGuildInvitation))
        return;
    ++m_guildChanges;
    RemoveOpportunities(response.guildId);
    onGuildModelUpdateSuccessEvent.Raise(true);
}

void GuildManager::QueueJoinPublicGuildWithoutApplicationRequest(const PublicGuildProfileModel& guild) {
    if (CanJoinGuildWithoutApplication(&guild))
        Enqueue(GuildOperation::JoinPublicGuildWithoutApplication, guild.entityId,
                &GuildManager::OnJoinPublicGuildWithoutApplicationSuccess,
                [guildModel = guild.GetGuild()](PlayFabManager& backend, const auto& onEnd) {
                    return backend.JoinPublicGuild(guildModel, onEnd);
                });
}

void GuildManager::OnJoinPublicGuildWithoutApplicationSuccess(const AcceptGuildInvitationResponse& response) {
    if (!ReportUnless(response.canJoin, GuildOperation::JoinPublicGuildWithoutApplication))
        return;
    ++m_guildChanges;
    RemoveOpportunities(response.guildId);
    onGuildModelUpdateSuccessEvent.Raise(true);
}

// Invitations and applications

void GuildManager::QueueGetPlayerMembershipOpportunitiesRequest() {
    Enqueue(GuildOperation::GetPlayerMembershipOpportunities, {},
            &GuildManager::OnGetPlayerMembershipOpportunitiesSuccess,
            [](PlayFabManager& backend, const auto& onEnd) { return backend.GetPlayerMembershipOpportunities(onEnd); });
}

void GuildManager::OnGetPlayerMembershipOpportunitiesSuccess(
    const GetPlayerMembershipOpportunitiesPlayFabResponse& response) {
    playerInvites = GetValues(response.invitations);
    playerApplications = GetValues(response.applications);
    onGetPlayerMembershipOpportunitiesSuccessEvent.Raise();
}

void GuildManager::QueueCancelGuildInvitationRequest(const GuildInvitationModel& invitation) {
    Enqueue(GuildOperation::CancelGuildInvitation, invitation.playerPlayfabId + '/' + invitation.guildId,
            &GuildManager::OnCancelGuildInvitationSuccess, [invitation](PlayFabManager& backend, const auto& onEnd) {
                return backend.CancelGuildInvitation(invitation.playerPlayfabId, invitation.GetGuild(), onEnd);
            });
}

void GuildManager::OnCancelGuildInvitationSuccess(const SendCancelInvitationPlayFabResponse& response) {
    if (response.isInvitedPlayer && response.playerId == GetPlayerId()) {
        RemoveGuild(playerInvites, response.guild.guildId);
        onGetPlayerMembershipOpportunitiesSuccessEvent.Raise();
    } else if (ReportUnless(response.isAdmin && playerGuildServerModel, GuildOperation::CancelGuildInvitation)) {
        RemovePlayer(playerGuildServerModel->invites, response.playerId);
        onGuildModelUpdateSuccessEvent.Raise(true);
    }
}

void GuildManager::QueueCancelGuildApplicationRequest(const GuildApplicationModel& application) {
    Enqueue(GuildOperation::CancelGuildApplication, application.playerPlayfabId + '/' + application.guildId,
            &GuildManager::OnCancelGuildApplicationSuccess, [application](PlayFabManager& backend, const auto& onEnd) {
                return backend.CancelGuildApplication(application.playerPlayfabId, application.GetGuild(), onEnd);
            });
}

void GuildManager::OnCancelGuildApplicationSuccess(const SendCancelApplicationPlayFabResponse& response) {
    if (response.isApplyingPlayer && response.playerId == GetPlayerId()) {
        RemoveGuild(playerApplications, response.guild.guildId);
        onGetPlayerMembershipOpportunitiesSuccessEvent.Raise();
    } else if (ReportUnless(response.isAdmin && playerGuildServerModel, GuildOperation::CancelGuildApplication)) {
        RemovePlayer(playerGuildServerModel->applications, response.playerId);
        onGuildModelUpdateSuccessEvent.Raise(true);
    }
}

// Searches

void GuildManager::QueueQueryPlayersForGuildInviteRequest(std::string_view lastEvaluatedPlayerName,
                                                          std::string_view lastEvaluatedPlayerId) {
    Enqueue(GuildOperation::QueryPlayersForGuildInvite, {}, &GuildManager::OnQueryPlayersForGuildInviteSuccess,
            [lastName = std::string(lastEvaluatedPlayerName), lastId = std::string(lastEvaluatedPlayerId),
             limit = GetMaxQueryPlayers(),
             halvLogInOnly = config && config->onlyHalvLoginUsers](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryPlayersForGuildInvite(lastName, lastId, limit, halvLogInOnly, onEnd);
            });
}

void GuildManager::OnQueryPlayersForGuildInviteSuccess(const QueryPlayersForGuildInviteResponse& response) {
    onQueryPlayersForGuildInviteEvent.Raise(response.playerProfiles, response.lastEvaluatedPlayerName,
                                            response.lastEvaluatedPlayerId);
}

void GuildManager::QueueQueryPlayersByNameRequest(std::string_view name, std::string_view lastEvaluatedPlayerName,
                                                  std::string_view lastEvaluatedPlayerId) {
    Enqueue(GuildOperation::QueryPlayersByName, name, &GuildManager::OnQueryPlayersByNameSuccess,
            [search = std::string(name), lastName = std::string(lastEvaluatedPlayerName),
             lastId = std::string(lastEvaluatedPlayerId),
             limit = GetMaxQueryPlayers()](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryPlayersByName(search, lastName, lastId, limit, onEnd);
            });
}

void GuildManager::OnQueryPlayersByNameSuccess(const QueryPlayersForGuildInviteResponse& response) {
    onQueryPlayersByNameEvent.Raise(response.name, response.playerProfiles, response.lastEvaluatedPlayerName,
                                    response.lastEvaluatedPlayerId);
}

void GuildManager::QueueQueryGuildsForApplicationRequest(const GuildModel& lastEvaluatedGuild) {
    Enqueue(GuildOperation::QueryGuildsForApplication, {}, &GuildManager::OnQueryGuildsForApplicationSuccess,
            [lastEvaluatedGuild, limit = GetMaxQueryGuilds()](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryGuildsForApplication(lastEvaluatedGuild, limit, onEnd);
            });
}

void GuildManager::OnQueryGuildsForApplicationSuccess(const QueryGuildsForApplicationResponse& response) {
    onQueryGuildsForApplicationEvent.Raise(response.guildProfiles, response.lastEvaluatedGuild);
}

void GuildManager::QueueQueryGuildsByNameRequest(std::string_view name, const GuildModel& lastEvaluatedGuild) {
    Enqueue(GuildOperation::QueryGuildsByName, name, &GuildManager::OnQueryGuildsByNameSuccess,
            [search = std::string(name), lastEvaluatedGuild, limit = GetMaxQueryGuilds()](PlayFabManager& backend,
                                                                                          const auto& onEnd) {
                return backend.QueryGuildsByName(search, lastEvaluatedGuild, limit, onEnd);
            });
}

void GuildManager::OnQueryGuildsByNameSuccess(const QueryGuildsForApplicationResponse& response) {
    onQueryGuildsByNameEvent.Raise(response.name, response.guildProfiles, response.lastEvaluatedGuild);
}

// Members

void GuildManager::QueueRemoveGuildMemberRequest(std::string_view playerId) {
    if (!playerId.empty() && BelongsToGuild())
        Enqueue(GuildOperation::RemoveGuildMember, playerId, &GuildManager::OnRemoveGuildMemberRequestSuccess,
                [id = std::string(playerId), guild = playerGuildServerModel->GetGuild()](PlayFabManager& backend,
                                                                                         const auto& onEnd) {
                    return backend.SendRemoveGuildMember(id, guild, onEnd);
                });
}

void GuildManager::OnRemoveGuildMemberRequestSuccess(const std::string& playerId) {
    if (!ReportUnless(!playerId.empty(), GuildOperation::RemoveGuildMember))
        return;
    if (playerGuildServerModel)
        playerGuildServerModel->RemoveMember(playerId);
    onRemoveGuildMemberRequestEvent.Raise(true);
}

void GuildManager::QueueSwitchMemberRoleRequest(const GuildMemberModels& membersToSwitch, std::string_view newRole) {
    if (newRole.empty() || !CanPlayerSwitchMembersRole())
        return;
    GuildMemberModels members;
    for (const auto& member : membersToSwitch)
        if (member && !member->roleId.empty() && !member->entityId().empty() && !member->entityType().empty())
            members.push_back(member);
    const auto isOfOtherRole = [&](const auto& member) { return member->roleId != members.front()->roleId; };
    if (members.empty() || std::ranges::any_of(members, isOfOtherRole)) {
        Log::Warning(
            members.empty()
                ? "Failed to queue SwitchMemberRoleRequest; guildMembersRole is not set"
                : "Failed to queue SwitchMemberRoleRequest; cannot switch roles for members on different roles");
        return;
    }
    Enqueue(GuildOperation::SwitchMemberRole, {}, &GuildManager::OnSwitchGuildMemberRoleSuccess,
            [guild = playerGuildServerModel->GetGuild(), members, oldRole = members.front()->roleId,
             role = std::string(newRole)](PlayFabManager& backend, const auto& onEnd) {
                return backend.SwitchGuildMemberRole(guild, members, oldRole, role, onEnd);
            });
}

void GuildManager::OnSwitchGuildMemberRoleSuccess(const SwapGuildMemberRolesResponse& response) {
    TakeNewRoles(response, GuildOperation::SwitchMemberRole);
}

void GuildManager::QueueSwapMemberRoleRequest(std::string_view playerId) {
    if (playerId.empty() || !BelongsToGuild())
        return;
    Enqueue(
        GuildOperation::SwapMemberRole, playerId, &GuildManager::OnSwapGuildMemberRolesSuccess,
        [id = std::string(playerId), guild = playerGuildServerModel->GetGuild(),
         otherRole = playerGuildServerModel->GetPlayerGuildRole(playerId),
         role = playerGuildServerModel->GetPlayerGuildRole(GetPlayerId())](PlayFabManager& backend, const auto& onEnd) {
            return backend.SwapAdminRoleWithMember(guild, role, id, otherRole, onEnd);
        });
}

void GuildManager::OnSwapGuildMemberRolesSuccess(const SwapGuildMemberRolesResponse& response) {
    TakeNewRoles(response, GuildOperation::SwapMemberRole);
}

void GuildManager::TakeNewRoles(const SwapGuildMemberRolesResponse& response, GuildOperation operation) {
    if (!ReportUnless(response.success && playerGuildServerModel, operation))
        return;
    for (const SwapGuildMemberRoleResponse& swap : response.swappedPlayers)
        playerGuildServerModel->ChangePlayerRole(swap.playerId, swap.newRoleId);
    onGuildModelUpdateSuccessEvent.Raise(true);
}

}  // namespace wendlow
