#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class GuildModel;
class PlayerProfileModel;
class ProfileConfig;
class PublicPlayerProfileModel;
enum class CosmeticType;
enum class WorkerRarity;
struct UpdatePlayerProfileResponse;
template <class T>
class Outcome;

// The player's public profile, and those of others. Features write into the player's own; what changed is told to the
// server from time to time, until it has confirmed it.
class ProfileManager : public BaseManager<ProfileManager> {
public:
    using Profiles = OrderedMap<std::string, std::shared_ptr<PublicPlayerProfileModel>>;  // by player

    static constexpr float FALLBACK_PROFILE_UPDATE_COOLDOWN = 60;

    // With the server's copy of the player's own profile.
    static inline Event<const PublicPlayerProfileModel&> publicPlayerProfileUpdated;

    const ProfileConfig* config = nullptr;
    Profiles cachedPlayerProfileModels;  // others, as they were last seen

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnTick(float deltaTime) override;

    // Of the main game, wherever the player is. Null without a player state.
    PlayerProfileModel* GetPlayerProfile() const;
    // Tells the server these `MutableFields`: now, or together with the next.
    void UpdatePublicPlayerProfile(bool updateImmediately, std::span<const std::string_view> fieldsToUpdate);
    void UpdatePublicPlayerProfile(bool updateImmediately, std::string_view fieldToUpdate) {
        UpdatePublicPlayerProfile(updateImmediately, std::span(&fieldToUpdate, 1));
    }
    void PerSessionPublicProfileUpdate();
    // Whether the server has yet to confirm a change.
    bool IsUpdatePending() const { return !m_pendingFields.empty() || !m_fieldsOnTheWay.empty(); }

    // The callback gets those that there are; it isn't called after a failure.
    void GetPlayerProfilesAsync(std::vector<std::string> playFabIds,
                                std::function<void(const Profiles&)> successCallback);

    // Null when the player is in none.
    const GuildModel* GetGuild() const;
    void UpdateGuild(const GuildModel* guild);

    // A field of a profile as players read it.
    static std::string GetFormattedPlayerProfileValue(const PublicPlayerProfileModel& profile,
                                                      std::string_view fieldName);

    void SetProfileLastLoginTime(int64_t timestamp);
    void SetAutodeclineGuildInvites(bool autoDeclineGuildInvites);
    bool DeclinesGuildInvites() const;
    void SetSoftWallLeaderboardName(std::string_view name);
    void SetProfilePrestigeLevel(int level);  // never lowers it
    void SetProfileLeaderboardTier(int tier);
    void SetCareerDonationsCount(int count);
    void SetMonthlyDonationsCount(int count);
    void SetCareerRequestsCreatedCount(int count);
    // Only workers of the main game count.
    void SetWorkerUnlockedCount(WorkerRarity rarity, int count, GameMode gameMode = GameMode::None);
    void IncrementWorkerUnlockedCount(WorkerRarity rarity, int delta, GameMode gameMode = GameMode::None);
    void SetWorkerSkinUnlockedCount(int count);
    void IncrementWorkerSkinUnlockedCount(int delta);
    void SetCosmeticUnlockedCount(CosmeticType cosmeticType, int count);
    void IncrementCosmeticUnlockedCount(CosmeticType cosmeticType, int delta);
    int GetOwnedCosmeticsCount() const;

private:
    using FieldNames = std::set<std::string, std::less<>>;
    struct ProfilesRequest {
        std::vector<std::string> playFabIds;
        std::function<void(const Profiles&)> successCallback;
    };

    static constexpr float RETRY_PERIOD = 10;  // seconds at least, after a failure

    template <class T, class V>
    void SetField(T PublicPlayerProfileModel::*field, V value);
    void TakeUpLostRequests();
    void SendPendingFields();
    void OnUpdatePlayerProfileEnd(const Outcome<UpdatePlayerProfileResponse>& outcome);
    void SendNextProfilesRequest();
    void OnGetPlayerProfilesEnd(const Outcome<Profiles>& outcome);

    FieldNames m_pendingFields;   // changed, and not told yet
    FieldNames m_fieldsOnTheWay;  // told, and not confirmed yet
    float m_profileUpdateCooldownRemaining = 0;
    bool m_perSessionProfileUpdateCompleted = false;
    std::vector<ProfilesRequest> m_profilesRequests;  // the first is under way
};

}  // namespace wendlow
