#pragma once

#include "progression/statistics/QuestActions.h"
#include "progression/trophies/TrophyConfigs.h"

namespace wendlow {

class StatisticObjective;

// A short task of a prestige level: an action, done to a subject, some times. A subject may be drawn by chance when the
// quest is; the model then remembers it. What collecting a quest gives is up to the prestige.
class BaseQuestTrophyConfig : public BaseTrophyConfig {
public:
    static constexpr std::string_view ANY = "Any";
    static constexpr std::string_view RANDOM = "Random";

    int prestigeLevel = 0;
    int difficulty = 0;
    bool useForHigherLevels = false;
    bool recurring = false;  // counts from when it was drawn, and can be drawn again
    std::shared_ptr<IReward> prestigeMilestoneRewardOverride;
    std::shared_ptr<BaseQuestAction> action;
    double value = BaseObjective::NOT_SET;  // asked of the level's first quest
    double growthRate = 0;                  // more for each quest completed in the level

    std::string GetName() const override;
    std::string_view GetTrophyType() const final { return TrophyType::QUEST; }
    bool IsAutoClaim() const final { return false; }
    bool IsSecret() const final { return false; }
    const Prerequisites& GetPrerequisites() const final;
    int GetMaxTier() const final { return 1; }
    std::shared_ptr<IObjective> GetObjective(int tier, const BaseTrophyModel* trophyModel) const final;
    const Rewards& GetRewards(int tier) const final;
    const Sprite* GetIconSprite(int tier, const BaseTrophyModel* trophyModel) const final;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const final;
    bool CheckSanity() const final;
    std::shared_ptr<BaseTrophyModel> BuildTrophyModel() const final;
    void OnTrophyModelDelete(const BaseTrophyModel& trophyModel) final;
    void OnTrophyModelRename(const BaseTrophyModel& trophyModel, std::string_view oldName,
                             std::string_view newName) final;

    int GetDifficulty() const { return difficulty; }
    int GetPrestigeLevel() const { return prestigeLevel; }
    bool IsRecurring() const { return recurring; }
    // Two quests of one category are never in progress at once.
    virtual std::string GetCategory() const;
    virtual std::string GetInstructionsLocalizationLKey() const;
    std::string LocalizeInstructions() const;
    // For analytics: the numbers and the words in the quest's name.
    void GetIdAndDescription(std::string& context, std::string& summary) const;

    WENDLOW_DESCRIBE(BaseQuestTrophyConfig, (BaseTrophyConfig),
                     (prestigeLevel, difficulty, useForHigherLevels, recurring, prestigeMilestoneRewardOverride, action,
                      value, growthRate))

protected:
    virtual std::string_view GetKind() const = 0;  // "Investment", "Resource" or "Worker"
    virtual const std::string& GetConfiguredSubject() const = 0;
    virtual void ReportMissingSubject() const;
    // Null for a model of another kind.
    virtual const std::string* FindSubject(const BaseTrophyModel& trophyModel) const = 0;
    virtual std::shared_ptr<BaseTrophyModel> BuildModel() const = 0;
    virtual std::string LocalizeSubject(std::string_view subject) const = 0;
    virtual const Sprite* FindSubjectIcon(std::string_view subject) const = 0;

    std::string_view GetActionName() const { return action ? action->GetActionName() : std::string_view(); }

private:
    const std::string& GetSubject(const BaseTrophyModel* trophyModel) const;
    std::shared_ptr<StatisticObjective> BuildObjective(const std::string& subject) const;
    // Null when the quest counts in a scope that others share.
    std::shared_ptr<StatisticObjective> FindContextObjective(const BaseTrophyModel& trophyModel) const;

    mutable Prerequisites m_prereqs;
    mutable OrderedMap<std::string, std::shared_ptr<StatisticObjective>> m_objectivesBySubject;
};

class InvestmentQuestTrophyConfig : public BaseQuestTrophyConfig {
public:
    static constexpr std::string_view ANY_INVESTMENT = ANY;
    static constexpr std::string_view RANDOM_INVESTMENT = RANDOM;

    std::string investment;

    WENDLOW_DESCRIBE(InvestmentQuestTrophyConfig, (BaseQuestTrophyConfig), (investment))

protected:
    std::string_view GetKind() const override { return "Investment"; }
    const std::string& GetConfiguredSubject() const override { return investment; }
    const std::string* FindSubject(const BaseTrophyModel& trophyModel) const override;
    std::shared_ptr<BaseTrophyModel> BuildModel() const override;
    std::string LocalizeSubject(std::string_view subject) const override;
    const Sprite* FindSubjectIcon(std::string_view subject) const override;
};

class ResourceQuestTrophyConfig : public BaseQuestTrophyConfig {
public:
    std::string resource;

    std::string GetCategory() const override;
    std::string GetInstructionsLocalizationLKey() const override;

    WENDLOW_DESCRIBE(ResourceQuestTrophyConfig, (BaseQuestTrophyConfig), (resource))

protected:
    std::string_view GetKind() const override { return "Resource"; }
    const std::string& GetConfiguredSubject() const override { return resource; }
    void ReportMissingSubject() const override;
    const std::string* FindSubject(const BaseTrophyModel& trophyModel) const override;
    std::shared_ptr<BaseTrophyModel> BuildModel() const override;
    std::string LocalizeSubject(std::string_view subject) const override;
    const Sprite* FindSubjectIcon(std::string_view subject) const override;
};

class WorkerQuestTrophyConfig : public BaseQuestTrophyConfig {
public:
    static constexpr std::string_view ANY_WORKER = ANY;
    static constexpr std::string_view RANDOM_WORKER = RANDOM;

    std::string worker;

    WENDLOW_DESCRIBE(WorkerQuestTrophyConfig, (BaseQuestTrophyConfig), (worker))

protected:
    std::string_view GetKind() const override { return "Worker"; }
    const std::string& GetConfiguredSubject() const override { return worker; }
    const std::string* FindSubject(const BaseTrophyModel& trophyModel) const override;
    std::shared_ptr<BaseTrophyModel> BuildModel() const override;
    std::string LocalizeSubject(std::string_view subject) const override;
    const Sprite* FindSubjectIcon(std::string_view subject) const override;
};

}  // namespace wendlow
