#include "social/profiles/ProfileManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/GuildRecords.h"
#include "backend/PlayFabManager.h"
#include "collection/CosmeticManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "engine/reflection/Register.h"
#include "social/profiles/ProfileConfig.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_SINGLETON(ProfileManager)
WENDLOW_REGISTER(PlayerProfileFieldGroup)
WENDLOW_REGISTER(ProfileConfig)

namespace {

using MutableFields = PublicPlayerProfileModel::MutableFields;
using Counter = int PublicPlayerProfileModel::*;

// Null for a rarity that profiles don't count.
Counter GetWorkerCounter(WorkerRarity rarity) {
    switch (rarity) {
        case WorkerRarity::Common:
            return &PublicPlayerProfileModel::commonWorkersUnlockedCount;
        case WorkerRarity::Rare:
            return &PublicPlayerProfileModel::rareWorkersUnlockedCount;
        case WorkerRarity::Epic:
            return &PublicPlayerProfileModel::epicWorkersUnlockedCount;
        case WorkerRarity::Legendary:
            return &PublicPlayerProfileModel::legendaryWorkersUnlockedCount;
        default:
            return nullptr;
    }
}

Counter GetCosmeticCounter(CosmeticType cosmeticType) {
    switch (cosmeticType) {
        case CosmeticType::NamePlate:
            return &PublicPlayerProfileModel::nameplatesUnlockedCount;
        case CosmeticType::Plaque:
            return &PublicPlayerProfileModel::plaquesUnlockedCount;
        default:
            return nullptr;
    }
}

bool IsMainGame(GameMode gameMode) {
    return (gameMode == GameMode::None ? GameManager::instance().gameMode : gameMode) == GameMode::Default;
}

// Wherever the player is.
std::vector<WorkerConfig*> GetVillageWorkers(WorkerType type) {
    const auto* workers = ConfigManager::instance().GetConfig<WorkersConfig>("config");
    return workers ? workers->ReadWorkers(type) : std::vector<WorkerConfig*>();
}

size_t CountVillageWorkers(WorkerRarity rarity) {
    return static_cast<size_t>(std::ranges::count(GetVillageWorkers(WorkerType::Base), rarity, &WorkerConfig::rarity));
}

// How many there are to collect; nothing for what isn't collected.
std::optional<size_t> GetTotal(std::string_view fieldName) {
    const CosmeticManager& cosmetics = CosmeticManager::instance();
    if (fieldName == MutableFields::COMMON_WORKERS_UNLOCKED_COUNT)
        return CountVillageWorkers(WorkerRarity::Common);
    if (fieldName == MutableFields::RARE_WORKERS_UNLOCKED_COUNT)
        return CountVillageWorkers(WorkerRarity::Rare);
    if (fieldName == MutableFields::EPIC_WORKERS_UNLOCKED_COUNT)
        return CountVillageWorkers(WorkerRarity::Epic);
    if (fieldName == MutableFields::LEGENDARY_WORKERS_UNLOCKED_COUNT)
        return CountVillageWorkers(WorkerRarity::Legendary);
    if (fieldName == MutableFields::SKINS_UNLOCKED_COUNT)
        return GetVillageWorkers(WorkerType::Skin).size();
    if (fieldName == MutableFields::NAMEPLATES_UNLOCKED_COUNT)
        return static_cast<size_t>(cosmetics.GetConfigCount(CosmeticType::NamePlate));
    if (fieldName == MutableFields::PLAQUES_UNLOCKED_COUNT)
        return static_cast<size_t>(cosmetics.GetConfigCount(CosmeticType::Plaque));
    return std::nullopt;
}

}  // namespace

Routine ProfileManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<ProfileConfig>("config");
    co_await NextFrame();
}

Routine ProfileManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    TakeUpLostRequests();
    if (PlayerProfileModel* profile = GetPlayerProfile())
        profile->playerId = PlayFabManager::instance().playFabId;
    if (!std::exchange(m_perSessionProfileUpdateCompleted, true))
        PerSessionPublicProfileUpdate();
    co_await NextFrame();
}

Routine ProfileManager::Reset(bool initialize) {
    co_await ContinueReset(initialize);
}

void ProfileManager::OnTick(float deltaTime) {
    m_profileUpdateCooldownRemaining = std::max(m_profileUpdateCooldownRemaining - deltaTime, 0.0F);
    if (!m_pendingFields.empty() && m_profileUpdateCooldownRemaining <= 0)
        SendPendingFields();
}

PlayerProfileModel* ProfileManager::GetPlayerProfile() const {
    UserModel* user = UserManager::instance().GetDefaultGameModeUser();
    return user ? &user->playerProfile : nullptr;
}

// Telling the server

void ProfileManager::UpdatePublicPlayerProfile(bool updateImmediately,
                                               std::span<const std::string_view> fieldsToUpdate) {
    m_pendingFields.insert(fieldsToUpdate.begin(), fieldsToUpdate.end());
    PlayerProfileModel* profile = GetPlayerProfile();
    if (profile && !SessionManager::fcmToken.empty() && profile->fcmToken != SessionManager::fcmToken) {
        profile->fcmToken = SessionManager::fcmToken;
        m_pendingFields.emplace(MutableFields::FMC_TOKEN);
    }
    if (updateImmediately)
        m_profileUpdateCooldownRemaining = 0;
}

void ProfileManager::PerSessionPublicProfileUpdate() {
    UpdatePublicPlayerProfile(true, MutableFields::ALL);
}

// A reset of the backend ends calls without an answer.
void ProfileManager::TakeUpLostRequests() {
    const PlayFabManager& backend = PlayFabManager::instance();
    if (!backend.IsFunctionPending("updatePlayerProfile"))
        m_pendingFields.merge(std::exchange(m_fieldsOnTheWay, {}));
    if (!backend.IsFunctionPending("getPlayersProfiles"))
        m_profilesRequests.clear();
}

// Sends one update at a time: fields that change meanwhile go with the next.
void ProfileManager::SendPendingFields() {
    PlayFabManager& backend = PlayFabManager::instance();
    const PlayerProfileModel* profile = GetPlayerProfile();
    if (!initialized || !profile || !m_fieldsOnTheWay.empty() || !backend.IsClientLoggedIn())
        return;
    m_profileUpdateCooldownRemaining = config ? config->profileUpdateCooldown : FALLBACK_PROFILE_UPDATE_COOLDOWN;
    m_fieldsOnTheWay = std::exchange(m_pendingFields, {});
    CloudScriptData data = profile->GetMutablePublicData();
    for (const std::string_view field : MutableFields::ALL)
        if (!m_fieldsOnTheWay.contains(field))
            data.erase(field);
    const auto onEnd = [self = Ref<ProfileManager>(this)](const Outcome<UpdatePlayerProfileResponse>& outcome) {
        if (self)
            self->OnUpdatePlayerProfileEnd(outcome);
    };
    backend.StartRoutine(backend.UpdatePlayerProfile(data, onEnd));
}

void ProfileManager::OnUpdatePlayerProfileEnd(const Outcome<UpdatePlayerProfileResponse>& outcome) {
    FieldNames fields = std::exchange(m_fieldsOnTheWay, {});
    if (!outcome || !outcome->updated) {
        m_pendingFields.merge(fields);
        m_profileUpdateCooldownRemaining = std::max(m_profileUpdateCooldownRemaining, RETRY_PERIOD);
        return;
    }
    if (outcome->updatedProfile)
        publicPlayerProfileUpdated.Raise(*outcome->updatedProfile);
}

// Others

void ProfileManager::GetPlayerProfilesAsync(std::vector<std::string> playFabIds,
                                            std::function<void(const Profiles&)> successCallback) {
    if (playFabIds.empty())
        return;
    m_profilesRequests.push_back({std::move(playFabIds), std::move(successCallback)});
    if (m_profilesRequests.size() == 1)
        SendNextProfilesRequest();
}

void ProfileManager::SendNextProfilesRequest() {
    PlayFabManager& backend = PlayFabManager::instance();
    const auto onEnd = [self = Ref<ProfileManager>(this)](const Outcome<Profiles>& outcome) {
        if (self)
            self->OnGetPlayerProfilesEnd(outcome);
    };
    backend.StartRoutine(backend.GetPlayerProfiles(m_profilesRequests.front().playFabIds, onEnd));
}

void ProfileManager::OnGetPlayerProfilesEnd(const Outcome<Profiles>& outcome) {
    const ProfilesRequest request = std::move(m_profilesRequests.front());
    m_profilesRequests.erase(m_profilesRequests.begin());
    if (outcome) {
        for (const auto& [id, profile] : *outcome)
            cachedPlayerProfileModels[id] = profile;
        if (request.successCallback)
            request.successCallback(*outcome);
    }
    if (!m_profilesRequests.empty())
        SendNextProfilesRequest();
}

std::string ProfileManager::GetFormattedPlayerProfileValue(const PublicPlayerProfileModel& profile,
                                                           std::string_view fieldName) {
    if (fieldName == MutableFields::LAST_LOGIN_TIMESTAMP) {
        const int64_t secondsAway = Now() - profile.lastLoginTimestamp;
        return std::to_string(std::max<int64_t>(secondsAway, 0) / TimeUtil::SECONDS_PER_DAY);
    }
    const Field* field = Type::Of<PublicPlayerProfileModel>().FindField(fieldName);
    if (!field)
        return {};
    const std::string value = field->GetText(profile);
    const std::optional<size_t> total = GetTotal(fieldName);
    return total ? fmt::format("{}/{}", value, *total) : value;
}

// The player's own

const GuildModel* ProfileManager::GetGuild() const {
    const PlayerProfileModel* profile = GetPlayerProfile();
    return profile && profile->guild ? &*profile->guild : nullptr;
}

void ProfileManager::UpdateGuild(const GuildModel* guild) {
    if (PlayerProfileModel* profile = GetPlayerProfile())
        profile->guild = guild ? std::optional(*guild) : std::nullopt;
}

template <class T, class V>
void ProfileManager::SetField(T PublicPlayerProfileModel::*field, V value) {
    if (PlayerProfileModel* profile = GetPlayerProfile())
        profile->*field = std::move(value);
}

void ProfileManager::SetProfileLastLoginTime(int64_t timestamp) {
    SetField(&PublicPlayerProfileModel::lastLoginTimestamp, timestamp);
    UpdatePublicPlayerProfile(false, MutableFields::LAST_LOGIN_TIMESTAMP);
}

void ProfileManager::SetAutodeclineGuildInvites(bool autoDeclineGuildInvites) {
    SetField(&PublicPlayerProfileModel::autoDeclineGuildInvites, autoDeclineGuildInvites);
    UpdatePublicPlayerProfile(false, MutableFields::AUTO_DECLINE_GUILD_INVITES);
    SessionManager::instance().SaveUser();
}

bool ProfileManager::DeclinesGuildInvites() const {
    const PlayerProfileModel* profile = GetPlayerProfile();
    return profile && profile->autoDeclineGuildInvites;
}

void ProfileManager::SetSoftWallLeaderboardName(std::string_view name) {
    SetField(&PublicPlayerProfileModel::softwallLeaderboard, std::string(name));
    UpdatePublicPlayerProfile(true, MutableFields::SOFT_WALL_LEADERBOARD);
}

void ProfileManager::SetProfilePrestigeLevel(int level) {
    if (PlayerProfileModel* profile = GetPlayerProfile())
        profile->playerLevel = std::max<double>(profile->playerLevel, level);
    UpdatePublicPlayerProfile(true, MutableFields::PLAYER_LEVEL);
}

void ProfileManager::SetProfileLeaderboardTier(int tier) {
    SetField(&PublicPlayerProfileModel::leaderboardTier, tier);
}

void ProfileManager::SetCareerDonationsCount(int count) {
    SetField(&PublicPlayerProfileModel::careerDonationsCount, count);
}

void ProfileManager::SetMonthlyDonationsCount(int count) {
    SetField(&PublicPlayerProfileModel::monthlyDonationsCount, count);
}

void ProfileManager::SetCareerRequestsCreatedCount(int count) {
    SetField(&PublicPlayerProfileModel::careerRequestsCreatedCount, count);
}

void ProfileManager::SetWorkerUnlockedCount(WorkerRarity rarity, int count, GameMode gameMode) {
    if (const Counter counter = GetWorkerCounter(rarity); counter && IsMainGame(gameMode))
        SetField(counter, count);
}

void ProfileManager::IncrementWorkerUnlockedCount(WorkerRarity rarity, int delta, GameMode gameMode) {
    const PlayerProfileModel* profile = GetPlayerProfile();
    if (const Counter counter = GetWorkerCounter(rarity); profile && counter)
        SetWorkerUnlockedCount(rarity, profile->*counter + delta, gameMode);
}

void ProfileManager::SetWorkerSkinUnlockedCount(int count) {
    if (IsMainGame(GameMode::None))
        SetField(&PublicPlayerProfileModel::skinsUnlockedCount, count);
}

void ProfileManager::IncrementWorkerSkinUnlockedCount(int delta) {
    if (const PlayerProfileModel* profile = GetPlayerProfile())
        SetWorkerSkinUnlockedCount(profile->skinsUnlockedCount + delta);
}

void ProfileManager::SetCosmeticUnlockedCount(CosmeticType cosmeticType, int count) {
    if (const Counter counter = GetCosmeticCounter(cosmeticType))
        SetField(counter, count);
}

void ProfileManager::IncrementCosmeticUnlockedCount(CosmeticType cosmeticType, int delta) {
    const PlayerProfileModel* profile = GetPlayerProfile();
    if (const Counter counter = GetCosmeticCounter(cosmeticType); profile && counter)
        SetCosmeticUnlockedCount(cosmeticType, profile->*counter + delta);
}

int ProfileManager::GetOwnedCosmeticsCount() const {
    const PlayerProfileModel* profile = GetPlayerProfile();
    return profile ? static_cast<int>(profile->ownedCosmetics.size()) : 0;
}

}  // namespace wendlow
