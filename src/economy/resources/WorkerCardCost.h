/*
 * Declares a price in worker cards. The configured count stays untouched while scaling stores its
 * result beside it, and GetAmount chooses between them for checks, deductions and texts.
 */
#pragma once

#include "economy/resources/ICost.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

// Paid with the cards of one worker.
class WorkerCardCost : public BaseCost, public ICellData {
public:
    std::string workerName;
    // Defaults to free, so a cost with just a worker name is valid.
    int amount = 0;

    WorkerCardCost() = default;
    WorkerCardCost(std::string_view name, int cards) : workerName(name), amount(cards) {}

    // Scaled, if it has been scaled.
    int GetAmount() const { return m_scaledAmount != 0 ? m_scaledAmount : amount; }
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

    // Describes the configured price alone; scaling state isn't part of it.
    WENDLOW_DESCRIBE(WorkerCardCost, (BaseCost), (workerName, amount))

protected:
    bool IsValid(bool suppressDebugLog) const override;
    void DeductInternal(int deductionCount) override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int deductionCount) const override;

private:
    // Widened before the multiplication: 2,000,000,000 cards paid twice make 4,000,000,000, too
    // many for an int.
    int64_t GetTotal(int deductionCount) const { return int64_t(GetAmount()) * PaymentCount(deductionCount); }

    // Remembers the factor for callers; the total is taken from the scaled amount, not from this.
    float m_amountScale = 1;
    int m_scaledAmount = 0;  // 0: not scaled
};

}  // namespace wendlow
