#pragma once

#include <vector>

#include "rewards/BaseReward.h"

namespace wendlow {

// Makes one investment better for good. Each application adds to what crafting has added to its traits.
class InvestmentTraitReward : public BaseReward {
public:
    std::string investmentName;
    int multiplier = 0;

    virtual std::vector<std::string> GetTraitName() const = 0;  // empty without an investment
    virtual double GetCurrentTraitValue() const = 0;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;

    WENDLOW_DESCRIBE(InvestmentTraitReward, (BaseReward), (investmentName, multiplier))
};

class InvestmentCapacityTraitReward : public InvestmentTraitReward {
public:
    std::vector<std::string> GetTraitName() const override;
    double GetCurrentTraitValue() const override;

    WENDLOW_DESCRIBE(InvestmentCapacityTraitReward, (InvestmentTraitReward), ())
};

class InvestmentDroneCountTraitReward : public InvestmentTraitReward {
public:
    std::vector<std::string> GetTraitName() const override;
    double GetCurrentTraitValue() const override;

    WENDLOW_DESCRIBE(InvestmentDroneCountTraitReward, (InvestmentTraitReward), ())
};

class InvestmentDroneMoveTimeTraitReward : public InvestmentTraitReward {
public:
    std::vector<std::string> GetTraitName() const override;
    double GetCurrentTraitValue() const override;

    WENDLOW_DESCRIBE(InvestmentDroneMoveTimeTraitReward, (InvestmentTraitReward), ())
};

// Capacity and speed together.
class InvestmentProductionTraitReward : public InvestmentTraitReward {
public:
    std::vector<std::string> GetTraitName() const override;
    double GetCurrentTraitValue() const override;

    WENDLOW_DESCRIBE(InvestmentProductionTraitReward, (InvestmentTraitReward), ())
};

class InvestmentSpeedTraitReward : public InvestmentTraitReward {
public:
    std::vector<std::string> GetTraitName() const override;
    double GetCurrentTraitValue() const override;

    WENDLOW_DESCRIBE(InvestmentSpeedTraitReward, (InvestmentTraitReward), ())
};

}  // namespace wendlow
