/*
 * Rewards that pay out in worker cards, from a known number for a known worker to a draw of both.
 * WorkerCardReward is the plain case and holds just a name and a count. The kinds left to chance
 * build on RandomWorkerCardReward, which offers them the range check, the draw, the grant and a
 * record of the cards last granted. One of them fixes the worker and draws the number; the two
 * that extend WorkerOfRarityReward know only a rarity beforehand. IWorkerCardReward lets a caller
 * read name, rarity and amounts from each kind alike.
 */
#pragma once

#include "rewards/BaseReward.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

class WorkerConfig;

// A reward of worker cards. The named worker is none where chance chooses it.
class IWorkerCardReward {
public:
    virtual ~IWorkerCardReward() = default;
    virtual std::string GetWorkerName() const = 0;
    virtual WorkerRarity GetWorkerRarity() const = 0;
    // For one application.
    virtual int MinAmount() const = 0;
    // Equal to MinAmount where the number is fixed, so comparing the two tells a fixed amount from
    // a range.
    virtual int MaxAmount() const = 0;
};

// Cards of one worker. Also what the other kinds leave behind as their outcome, and the only one that can be donated.
class WorkerCardReward : public BaseReward,
                         public ICombinableReward,
                         public ILimitedReward,
                         public IGachaBoxReward,
                         public IWorkerCardReward,
                         public ITradableReward {
public:
    std::string workerName;
    int count = 0;
    bool displayAmountForSingleCard = true;
    GameMode gameMode = GameMode::None;  // whose picture is shown

    // Has to be spelled out, since the constructor below removes the implicit one. It leaves a
    // reward with no name and no cards, which IsEmptyReward reports as empty.
    WorkerCardReward() = default;
    // The name is copied into the string, so the view need not outlive the call. The number is
    // taken as it is, zero and negative ones included.
    WorkerCardReward(std::string_view name, int cards) : workerName(name), count(cards) {}

    WorkerType GetWorkerType() const;

    int CompareTo(const IReward* other) const override;  // common ones first
    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    RewardRarity GetRarity() const override;
    bool IsNew() const override;
    // The amount of a single application: a reward of 5 cards that is applied 3 times still
    // answers 5 here.
    int GetAmount() const override { return count; }
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    std::string LocalizeType() const override;
    std::string LocalizeInfo() const override;
    std::string LocalizeRarity() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    void DisplayMessage() const override {}

    std::string GetCombinableKey() const override;
    // Both rewards are const here, so a merge has to come back as the returned object and not as a
    // change to either of them.
    std::shared_ptr<IReward> TryCombine(const IReward& reward) const override;

    // Cards that the worker can use, those spent on levels included. One card below the limit is within it, however
    // many the reward gives.
    int GetLimit() const override;
    int GetCurrentCount() const override;
    bool IsWithinLimit(int applicationCount) const override;

    std::string GetIdentifier() const override;

    std::string GetWorkerName() const override { return workerName; }
    WorkerRarity GetWorkerRarity() const override;
    int MinAmount() const override { return count; }
    int MaxAmount() const override { return count; }

    // Negative counts are empty too, not just 0.
    bool IsEmptyReward() const override { return count < 1; }
    int GetOwnedRewardAmount(std::string_view originEventScheduleName) const override;
    bool CanDeduct(int quantity, std::string_view originEventScheduleName) const override;
    bool Deduct(int quantity, std::string_view originEventScheduleName) override;
    void UndoDeduction(int quantity, std::string_view originEventScheduleName) const;
    bool ShouldEnforceScheduleCheck() const override { return true; }
    bool IsRestricted() const override;
    std::shared_ptr<IReward> GetDonorReward() const override;
    std::string LocalizeForDonation(int applicationCount) const override;

    // Fields are listed by hand: one added to the class stays out of the description until it is
    // named here as well.
    WENDLOW_DESCRIBE(WorkerCardReward, (BaseReward, ILimitedReward),
                     (workerName, count, displayAmountForSingleCard, gameMode))
};

// Cards whose worker or number is drawn when the reward is applied.
class RandomWorkerCardReward : public BaseIndeterminateReward, public ICombinableReward, public IWorkerCardReward {
public:
    // Stays 0 until something has been granted.
    int GetCardsGranted() const { return m_cardsGranted; }  // by the last application

protected:
    void Grant(const std::string& workerName, int cards, int cardsShown);
    // False, with a warning, for a range that holds less than two numbers.
    bool CheckRange(int min, int max) const;
    // The range is handed in because this class has no fields for one; the derived kinds that use
    // a range hold their own min and max.
    static int DrawCards(int min, int max, int applicationCount);
    static std::string LocalizeRange(const std::string& locAmountKey, int min, int max, int applicationCount);

private:
    // Private, so derived kinds can read it through GetCardsGranted but must leave the writing to
    // this class.
    int m_cardsGranted = 0;
};

// The worker is settled and only the number is open. The two amounts are the bare ends of the
// range: with min 5 and max 10 they answer 5 and 10, however often the reward is going to be
// applied.
class WorkerCardRangeReward : public RandomWorkerCardReward {
public:
    std::string workerName;
    // Both ends have to be set: the default range from 0 to 0 can't hold the two numbers that
    // CheckRange asks for.
    int min = 0;
    int max = 0;
    std::string locAmountKey = "RewardMinAmount";
    GameMode gameMode = GameMode::None;

    int CompareTo(const IReward* other) const override;
    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    void DisplayMessage() const override {}

    std::string GetCombinableKey() const override;
    std::shared_ptr<IReward> TryCombine(const IReward& reward) const override;
    std::string GetWorkerName() const override { return workerName; }
    WorkerRarity GetWorkerRarity() const override;
    int MinAmount() const override { return min; }
    int MaxAmount() const override { return max; }

    // The base named here is BaseIndeterminateReward, as RandomWorkerCardReward, which stands
    // between the two, has no description of its own.
    WENDLOW_DESCRIBE(WorkerCardRangeReward, (BaseIndeterminateReward), (workerName, min, max, locAmountKey, gameMode))
};

// What the kinds that draw a worker of a rarity share.
class WorkerOfRarityReward : public RandomWorkerCardReward {
public:
    WorkerRarity rarity = WorkerRarity::None;
    WorkerType type = WorkerType::Base;

    int CompareTo(const IReward* other) const override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    RewardRarity GetRarity() const override;
    std::string LocalizeName() const override;
    std::string LocalizeRarity() const override;
    std::string GetCombinableKey() const override;
    // Stays empty even after WorkerRarityCardReward has chosen its worker, as that class doesn't
    // override it. Code that looks up a worker by this name must allow for an empty one.
    std::string GetWorkerName() const override { return {}; }
    // Known before any draw, as it is the condition for the draw and not its result.
    WorkerRarity GetWorkerRarity() const override { return rarity; }

    WENDLOW_DESCRIBE(WorkerOfRarityReward, (BaseIndeterminateReward), (rarity, type))

protected:
    // Null, with a warning, when there is no such worker.
    WorkerConfig* DrawWorker(std::string_view failure) const;
};

// The worker is open but the number is fixed, so GetAmount, MinAmount and MaxAmount all answer
// with count. The worker can be settled ahead of the application, which lets a caller show who is
// coming before the cards are granted.
class WorkerRarityCardReward : public WorkerOfRarityReward, public IGachaBoxReward {
public:
    int count = 0;
    std::string amountDisplayPrefix;

    void CalculateWorker();
    // Chosen now, if it hasn't been; the next application grants this one.
    WorkerConfig* GetWorker();

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    SceneObject* GetTemplate() const override;
    int GetAmount() const override { return count; }
    std::string LocalizeAmount(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    std::shared_ptr<IReward> TryCombine(const IReward& reward) const override;
    std::string GetIdentifier() const override;
    int MinAmount() const override { return count; }
    int MaxAmount() const override { return count; }

    // Rarity and type come in through the description of WorkerOfRarityReward, so they aren't
    // repeated here.
    WENDLOW_DESCRIBE(WorkerRarityCardReward, (WorkerOfRarityReward), (count, amountDisplayPrefix))

private:
    // The choice that waits for the next application. It is left out of the description above, so
    // it belongs to this object's current state and not to the reward's settings.
    Ref<WorkerConfig> m_worker;
};

// Leaves both worker and number to chance. Its range fields are its own and not shared with
// WorkerCardRangeReward, so a change to how ranges are held has to be made in both classes.
class WorkerRarityRangeCardReward : public WorkerOfRarityReward {
public:
    int min = 0;
    int max = 0;
    std::string locAmountKey = "RewardMinAmount";

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    std::string LocalizeAmount(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    std::shared_ptr<IReward> TryCombine(const IReward& reward) const override;
    int MinAmount() const override { return min; }
    int MaxAmount() const override { return max; }

    WENDLOW_DESCRIBE(WorkerRarityRangeCardReward, (WorkerOfRarityReward), (min, max, locAmountKey))
};

}  // namespace wendlow
