#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "economy/investments/InvestmentType.h"
#include "engine/base/Object.h"

namespace wendlow {

class IPrerequisite;
class InvestmentTemplateConfig;
class InvestmentTypeConfig;
class Trait;
struct InvestmentRankConfig;

// One workshop, collector, seller or decoration. Without a template every number is 0.
class InvestmentConfig : public Object {
public:
    std::string name;
    InvestmentType type = InvestmentType::None;
    std::string droneName;
    std::vector<std::string> workers;
    std::vector<std::shared_ptr<IPrerequisite>> purchasePrereqs;
    bool permanent = false;  // keeps its level when the board is reset

    // The numbers, chosen by the investment's place on the board.
    const InvestmentTemplateConfig* templateConfig = nullptr;

    double GetCost() const;
    double GetCostCoefficient(int level) const;
    int GetRankForLevel(int level) const;  // counted from 1
    // Past the last rank the last one; null below 1.
    const InvestmentRankConfig* GetRankConfig(int rank) const;
    const std::vector<InvestmentRankConfig>& GetRankConfigs() const;
    int GetMaxRank() const;
    int GetRequiredLevelsForRank(int rank) const;
    double GetSpeed() const;
    float GetSpeedCoefficient() const;
    double GetCapacity() const;
    float GetCapacityCoefficient() const;
    int GetDroneCount() const;
    const std::string& GetResource() const;
    bool IsFirstLevelFree() const;

    double GetCurrentSpeed() const;
    double GetWorkersSpeedMultiplier() const;
    int GetCurrentDroneCount() const;

    WENDLOW_DESCRIBE(InvestmentConfig, (), (name, type, droneName, workers, purchasePrereqs, permanent))

    // The live numbers, while the trait manager has them: for those who ask each frame.
    struct Traits {
        Trait* speed = nullptr;
        Trait* capacity = nullptr;
        Trait* cost = nullptr;
        Trait* droneCount = nullptr;
        Trait* droneMoveTime = nullptr;
    };
    Traits traits;
};

class InvestmentsConfig : public Object {
public:
    static constexpr std::string_view CONFIG_PATH = "config/investment_types";

    std::map<InvestmentType, std::string> investmentTypes;  // name of the type's file
    std::vector<InvestmentConfig> investments;
    std::vector<std::shared_ptr<IPrerequisite>> infoDialogPrereqs;

    // Null, with an error, when there is no file.
    const InvestmentTypeConfig* GetInvestmentTypeConfig(InvestmentType type);

    WENDLOW_DESCRIBE(InvestmentsConfig, (), (investmentTypes, investments, infoDialogPrereqs))

private:
    std::map<InvestmentType, const InvestmentTypeConfig*> m_investmentTypeConfigs;
};

}  // namespace wendlow
