/*
 * Prices something in a named resource and takes the payment from the player's balance. The base
 * amount or its scaled form goes through GetTotal, which multiplies it by the payment count, and
 * the same total serves the affordability check, the deduction and the displayed text. Balances
 * are read and changed through ResourceManager. DeductInternal doesn't look at the balance, so
 * Check has to come first.
 */
#include "economy/resources/ResourceCost.h"

#include <fmt/format.h>

#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/Amount.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceCost)

bool ResourceCost::IsValid(bool suppressDebugLog) const {
    // Zero passes as a valid, free price; an unset amount is told apart by its own marker value.
    const char* missing = resourceName.empty() ? "resourceName" : amount == NOT_SET ? "amount" : nullptr;
    if (missing && !suppressDebugLog)
        WarnFieldNotSet(missing);
    return !missing;
}

double ResourceCost::GetTotal(int deductionCount) const {
    return FiniteAmount(GetAmount() * PaymentCount(deductionCount));
}

// Uses the base amount, so scaling a cost leaves its id unchanged.
std::string ResourceCost::GetId() const {
    return fmt::format("{}{}", resourceName, amount);
}

// Scales from the base amount, so calls don't compound: 100 scaled by 2 and then by 3 gives 300,
// not 600. A scale of 1 stores 0, which makes GetAmount fall back to the base.
void ResourceCost::ScaleAmount(float scale) {
    if (!IsValid(false))
        return;
    m_amountScale = scale;
    m_scaledAmount = scale == 1 ? 0 : TakeShare(amount, scale);
}

void ResourceCost::ScaleAmount(int scale) {
    if (!IsValid(false))
        return;
    m_amountScale = static_cast<float>(scale);
    m_scaledAmount = scale == 1 ? 0 : FiniteAmount(amount * scale);
}

bool ResourceCost::Check(int deductionCount) const {
    // Validity comes first because an unset amount is hugely negative and would count as
    // affordable.
    return IsValid(false) && ResourceManager::instance().HasResourceAmount(resourceName, GetTotal(deductionCount));
}

void ResourceCost::DeductInternal(int deductionCount) {
    if (!IsValid(false))
        return;
    if (const double total = GetTotal(deductionCount); total != 0)  // nothing for what is free
        ResourceManager::instance().ModifyResourceAmount(resourceName, -total);
}

int ResourceCost::GetPurchasableCount() const {
    if (!IsValid(true) || GetAmount() <= 0)
        return 0;
    // Rounds down: 250 held at a price of 100 gives 2. The test above keeps a zero price out of
    // the division.
    return ConvertUtil::ToInt32(std::floor(ResourceManager::instance().GetResourceAmount(resourceName) / GetAmount()));
}

const Sprite* ResourceCost::GetIcon() const {
    return amount > 0 ? SpriteManager::instance().GetResourceIcon(resourceName) : nullptr;
}

std::string ResourceCost::LocalizeName() const {
    return LocalizationManager::instance().GetResourceName(resourceName);
}

std::string ResourceCost::LocalizeAmount(int deductionCount) const {
    if (!IsValid(true))
        return {};
    return amount > 0 ? StringUtil::Abbreviate(GetTotal(deductionCount))
                      : LocalizationManager::instance().GetText("Free");
}

std::string ResourceCost::LocalizeIcon() const {
    return LocalizationManager::instance().GetResourceIcon(resourceName);
}

std::string ResourceCost::GetLocalizationKey() const {
    // A key set on the cost itself wins over the choice by tag.
    if (!localizationKey.empty())
        return localizationKey;
    const bool iconized = ResourceManager::instance().HasResourceTag(resourceName, ResourceTag::ICONIZED_NAME);
    return iconized ? "ResourceCost_Iconized" : "ResourceCost";
}

OrderedMap<std::string, std::string> ResourceCost::GetLocalizationReplacements(int deductionCount) const {
    return {{"resource", LocalizeName()}, {"amount", StringUtil::Abbreviate(GetTotal(deductionCount))}};
}

}  // namespace wendlow
