#pragma once

#include <optional>

#include "progression/trophies/ITrophyConfig.h"

namespace wendlow {

class BaseTrophyConfig : public Object, public ITrophyConfig {
public:
    std::string name;
    int sortOrder = 0;

    std::string GetId() const override { return GetName(); }
    std::string GetName() const override { return name; }
    // The trophy's own text, or else the title of the tier's objective.
    std::string LocalizeName(int tier, const BaseTrophyModel* trophyModel) const override;
    std::string LocalizeDescription(int tier, const BaseTrophyModel* trophyModel) const override;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements() const { return {}; }
    std::string GetToasterTitle(int, const BaseTrophyModel*) const override { return {}; }
    std::string GetToasterDescription(int, const BaseTrophyModel*) const override { return {}; }
    const Sprite* GetIconSprite(int tier, const BaseTrophyModel* trophyModel) const override;
    int GetSortOrder() const final { return sortOrder; }
    std::shared_ptr<BaseTrophyModel> BuildTrophyModel() const override;
    void OnTrophyModelDelete(const BaseTrophyModel&) override {}
    void OnTrophyModelRename(const BaseTrophyModel&, std::string_view, std::string_view) override {}

    WENDLOW_DESCRIBE(BaseTrophyConfig, (ITrophyConfig), (name, sortOrder))
};

// The rewards of a list that belong to a tier: all of them when there is only one tier, else the tier's own.
class TierRewards {
public:
    const Rewards& Get(const Rewards& rewards, int tier, int maxTier) const;

private:
    mutable OrderedMap<int, Rewards> m_rewardsByTier;
};

// A lasting trophy, with an objective and a reward for each tier. The last ones also serve higher tiers.
class DefaultTrophyConfig : public BaseTrophyConfig {
public:
    bool autoClaim = false;
    bool secret = false;
    Prerequisites prereqs;
    std::optional<Objectives> objectives;  // a trophy without the list is refused; an empty one counts as completed
    Rewards rewards;

    std::string_view GetTrophyType() const override { return TrophyType::TROPHY; }
    bool IsAutoClaim() const override { return autoClaim; }
    bool IsSecret() const override { return secret; }
    const Prerequisites& GetPrerequisites() const override { return prereqs; }
    std::string GetToasterTitle(int tier, const BaseTrophyModel* trophyModel) const override;
    std::string GetToasterDescription(int tier, const BaseTrophyModel* trophyModel) const override;
    int GetMaxTier() const override;
    std::shared_ptr<IObjective> GetObjective(int tier, const BaseTrophyModel* trophyModel) const override;
    const Rewards& GetRewards(int tier) const override;
    bool CheckSanity() const override;

    WENDLOW_DESCRIBE(DefaultTrophyConfig, (BaseTrophyConfig), (autoClaim, secret, prereqs, objectives, rewards))

private:
    TierRewards m_rewardsByTier;
};

class DailyTrophyConfig : public DefaultTrophyConfig {
public:
    std::string_view GetTrophyType() const override { return TrophyType::DAILY; }
    std::string GetToasterTitle(int tier, const BaseTrophyModel* trophyModel) const override;

    WENDLOW_DESCRIBE(DailyTrophyConfig, (DefaultTrophyConfig), ())
};

// A milestone of a live event.
class UserEventTrophyConfig : public DefaultTrophyConfig {
public:
    Rewards eventPassRewards;  // beside the others, for those who have the event pass

    std::string_view GetTrophyType() const override { return TrophyType::USER_EVENT_ACHIEVEMENT; }
    bool IsAutoClaim() const override { return true; }
    std::string GetToasterTitle(int tier, const BaseTrophyModel* trophyModel) const override;
    const Rewards& GetEventPassRewards(int tier) const;

    WENDLOW_DESCRIBE(UserEventTrophyConfig, (DefaultTrophyConfig), (eventPassRewards))

private:
    TierRewards m_eventPassRewardsByTier;
};

// The trophies of a game mode: a list of the files that list them.
class TrophiesConfig : public Object {
public:
    static constexpr std::string_view TROPHY_CONFIGS_FILEPATH = "config/trophies";

    Prerequisites dailyEnabledPrereqs;
    Prerequisites dailyUnlockPrereqs;
    std::vector<std::string> trophyConfigFilenames;

    TrophyConfigList GetTrophyConfigs() const;

    WENDLOW_DESCRIBE(TrophiesConfig, (), (dailyEnabledPrereqs, dailyUnlockPrereqs, trophyConfigFilenames))
};

}  // namespace wendlow
