#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "collection/CosmeticHelper.h"
#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"

namespace wendlow {

class PlayerProfileModel;
enum class CosmeticType;
enum class ObjectiveUpdateEvent;

// The wardrobe: name plates and plaques that others see beside the player's name. Each has tiers, and every tier is
// earned by its own objective. Guilds have theirs, which live in the guild's profile.
class CosmeticManager : public BaseManager<CosmeticManager> {
public:
    using Configs = std::vector<const TieredCosmeticConfig*>;

    static inline Event<const TieredCosmeticConfig&, int /* tier */> CosmeticEarned;
    static inline Event<const TieredCosmeticConfig&, int /* tier */> CosmeticActivated;
    static inline Event<> NewCosmeticSeen;

    void OnCreated() override;
    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);

    Configs cosmeticConfigs;  // of players, in the order of the files
    Configs guildCosmeticConfigs;

    const TieredCosmeticConfig* GetPlayerCosmeticConfigByName(std::string_view cosmeticName) const;
    const TieredCosmeticConfig* GetGuildCosmeticConfigByName(std::string_view cosmeticName) const;
    int GetConfigCount(CosmeticType type) const;  // of players

    // Null without a profile.
    const CosmeticModels* GetOwnedPlayerCosmeticModels() const;
    const CosmeticModels* GetActivePlayerCosmeticModels() const;
    CosmeticModel* GetOwnedPlayerCosmeticModelByName(std::string_view cosmeticName) const;
    CosmeticModel* GetActivePlayerCosmeticModelByName(std::string_view cosmeticName) const;
    bool DoesUserOwnPlayerCosmetic(std::string_view cosmeticName, int tier) const;
    bool IsPlayerCosmeticActive(std::string_view cosmeticName, int tier) const;

    // Gives the tier and all below it. What is owned already changes nothing.
    void RedeemCosmetic(const TieredCosmeticConfig* cosmetic, int tier, bool displayUnlockDialog);
    // False, and nobody hears of it, when the player doesn't own the tier.
    bool SetPlayerCosmeticActive(std::string_view cosmeticName, int tier);
    // Changes the maps of the guild's profile; the guild's side sends them to the backend.
    bool SetGuildCosmeticActive(const CosmeticModels* owned, CosmeticModels* active,
                                const TieredCosmeticConfig* cosmetic, int tier);

    void ClearCosmeticNewFlag(std::string_view cosmeticName, int tier);
    bool HasNewCosmetics() const;

    void TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent updateEvent);
    void ValidateEarnedCosmetics();
    void CheatCosmeticProgress(std::string_view cosmeticName, int tier);

    void OnTick(float deltaTime) override;
    // For whoever leaves: a live event's dresses are out of reach once it is over.
    void CheckNow();

private:
    void AddCosmeticConfigs(const std::vector<std::shared_ptr<TieredCosmeticConfig>>& cosmetics);
    int CountOwned(CosmeticType type) const;
    PlayerProfileModel* GetProfile() const;

    CosmeticConfigsByName m_configsByName;
    CosmeticConfigsByName m_guildConfigsByName;
    IntervalTimer m_intervalTimer{3};  // between two looks at the objectives
};

}  // namespace wendlow
