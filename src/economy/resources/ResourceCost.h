/*
 * Declares a price in one named resource. The base amount stays as it was configured while scaling
 * keeps its result in a separate field, and GetAmount picks between the two for the checks,
 * deductions and texts.
 */
#pragma once

#include <limits>

#include "economy/resources/ICost.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class ResourceCost : public BaseCost, public ICellData {
public:
    // Lies far below real prices, so that 0 stays free for costs that are meant to be free.
    static constexpr double NOT_SET = std::numeric_limits<double>::lowest();

    std::string resourceName;
    double amount = NOT_SET;

    ResourceCost() = default;
    ResourceCost(std::string_view name, double price) : resourceName(name), amount(price) {}

    // Scaled, if it has been scaled.
    double GetAmount() const { return m_scaledAmount != 0 ? m_scaledAmount : amount; }
    float GetAmountScale() const { return m_amountScale; }
    std::string GetId() const override;

    void ScaleAmount(float scale) override;
    void ScaleAmount(int scale) override;
    bool Check(int deductionCount) const override;
    int GetPurchasableCount() const override;
    const Sprite* GetIcon() const override;
    std::string LocalizeName() const override;
    std::string LocalizeAmount(int deductionCount) const override;
    std::string LocalizeIcon() const override;

    // The scaling fields aren't listed, so the description covers the configured price alone.
    WENDLOW_DESCRIBE(ResourceCost, (BaseCost), (resourceName, amount))

protected:
    bool IsValid(bool suppressDebugLog) const override;
    void DeductInternal(int deductionCount) override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int deductionCount) const override;

private:
    // Total for several payments, built on the scaled amount if there is one.
    double GetTotal(int deductionCount) const;

    float m_amountScale = 1;
    // Kept apart from amount so that a new scale starts from the base again.
    double m_scaledAmount = 0;  // 0: not scaled
};

}  // namespace wendlow
