#pragma once

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// Moments at which the objectives of cosmetics move on.
enum class ObjectiveUpdateEvent {
    None,
    OnEventDistrictComplete,
    OnAllEventDistrictsComplete,
    OnUpdateLeaderboardStatistics
};
WENDLOW_DESCRIBE_ENUM(ObjectiveUpdateEvent, None, OnEventDistrictComplete, OnAllEventDistrictsComplete,
                      OnUpdateLeaderboardStatistics)

// Progress toward a goal. The progress itself lives in the player's state.
class IObjective {
public:
    virtual ~IObjective() = default;
    virtual double GetRequiredAmount() const = 0;
    virtual double GetCurrentAmount() const = 0;
    virtual std::string_view GetComparisonType() const = 0;
    virtual bool Check() const = 0;
    virtual std::string LocalizeRequiredAmount() const = 0;
    virtual std::string LocalizeCurrentAmount() const = 0;
    virtual std::string LocalizeTitle() const = 0;
    virtual std::string Localize() const = 0;
    virtual std::string GetKey() const = 0;
    virtual void AppendSuffixToKey(std::string_view suffix) = 0;
    virtual void UpdateProgress() = 0;
    virtual void CheatProgress() = 0;  // reaches the goal; for testing

    WENDLOW_DESCRIBE(IObjective, (), ())
};

using Objectives = std::vector<std::shared_ptr<IObjective>>;

class BaseObjective : public Object, public IObjective {
public:
    static constexpr double NOT_SET = std::numeric_limits<double>::lowest();

    std::string localizationKey;          // in place of the computed one
    std::string localizedRequiredAmount;  // shown in place of the number

    double GetRequiredAmount() const override { return 0; }
    double GetCurrentAmount() const override { return 0; }
    std::string_view GetComparisonType() const override { return "ge"; }
    bool Check() const final;
    std::string LocalizeRequiredAmount() const override;
    std::string LocalizeCurrentAmount() const override;
    std::string LocalizeTitle() const override;
    std::string Localize() const final;
    virtual std::string GetLocalizationKey() const;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements() const;
    std::string GetKey() const override;
    void AppendSuffixToKey(std::string_view) override;
    void UpdateProgress() override;
    void CheatProgress() override;

    WENDLOW_DESCRIBE(BaseObjective, (IObjective), (localizationKey, localizedRequiredAmount))

protected:
    // Says which field is missing; the amount is then 0.
    double WarnFieldNotSet(std::string_view field) const;

private:
    void ReportUndefined(std::string_view operation) const;
};

}  // namespace wendlow
