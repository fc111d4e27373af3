#pragma once

#include <limits>

#include "rewards/BaseReward.h"

namespace wendlow {

// A fixed amount of a resource.
class ResourceReward : public BaseReward, public ICombinableReward, public IGachaBoxReward, public IResourceReward {
public:
    static constexpr double NOT_SET = std::numeric_limits<double>::lowest();

    std::string resourceName;
    double amount = NOT_SET;
    GameMode gameMode = GameMode::None;  // whose resource it is

    ResourceReward() = default;
    ResourceReward(std::string_view name, double amountGiven) : resourceName(name), amount(amountGiven) {}

    int CompareTo(const IReward* other) const override;  // the larger amount first
    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;

    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    std::string LocalizeType() const override;
    std::string LocalizeInfo() const override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;

    std::string GetCombinableKey() const override;
    std::shared_ptr<IReward> TryCombine(const IReward& reward) const override;
    std::string GetIdentifier() const override;
    std::string GetResourceName() const override { return resourceName; }
    double MinAmount() const override { return amount; }
    double MaxAmount() const override { return amount; }

    WENDLOW_DESCRIBE(ResourceReward, (BaseReward), (resourceName, amount, gameMode))
};

}  // namespace wendlow
