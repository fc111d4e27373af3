/*
 * Defines the interface of a cost and a base class for concrete ones. BaseCost makes TryDeduct,
 * Localize and Clone final and lets subclasses supply the steps behind them. Its defaults stand
 * for a cost that can't be paid and has no name or icon. Scaling has no default, so a concrete
 * cost must implement both overloads.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

struct Sprite;

// A price. Wherever a count is asked, a count below 2 means one payment.
class ICost {
public:
    virtual ~ICost() = default;
    virtual void ScaleAmount(float scale) = 0;
    virtual void ScaleAmount(int scale) = 0;
    // Whether the player can pay the price that many times.
    virtual bool Check(int deductionCount) const = 0;
    virtual bool TryDeduct(int deductionCount, bool skipCheck = false) = 0;
    virtual int GetPurchasableCount() const = 0;
    virtual const Sprite* GetIcon() const = 0;
    virtual std::string LocalizeName() const = 0;
    virtual std::string LocalizeAmount(int deductionCount) const = 0;
    virtual std::string Localize(int deductionCount) const = 0;
    virtual std::string LocalizeIcon() const = 0;
    // Unscaled.
    virtual std::shared_ptr<ICost> Clone() const = 0;

    WENDLOW_DESCRIBE(ICost, (), ())
};

class BaseCost : public Object, public ICost {
public:
    // When empty, the default GetLocalizationKey() falls back to the class name.
    std::string localizationKey;

    // Until this is overridden, TryDeduct fails unless its check is skipped.
    bool Check(int) const override { return false; }
    // Final, so that subclasses keep the order of check and payment; they override DeductInternal
    // instead.
    bool TryDeduct(int deductionCount, bool skipCheck = false) final;
    int GetPurchasableCount() const override { return 0; }
    const Sprite* GetIcon() const override { return nullptr; }
    std::string LocalizeName() const override { return {}; }
    std::string LocalizeAmount(int) const override { return {}; }
    std::string Localize(int deductionCount) const final;
    std::string LocalizeIcon() const override { return {}; }
    std::shared_ptr<ICost> Clone() const final;

    WENDLOW_DESCRIBE(BaseCost, (ICost), (localizationKey))

protected:
    // Counts of -3, 0 and 1 give 1, and 4 gives 4.
    static int PaymentCount(int deductionCount) { return deductionCount < 2 ? 1 : deductionCount; }

    virtual bool IsValid(bool) const { return false; }
    // Runs after the check has passed or been skipped, so an override can't count on Check having
    // been called.
    virtual void DeductInternal(int) {}
    virtual std::string GetLocalizationKey() const;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements(int) const { return {}; }
    void WarnFieldNotSet(std::string_view field) const;
};

}  // namespace wendlow
