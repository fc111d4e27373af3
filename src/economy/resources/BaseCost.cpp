/*
 * Gives costs their shared behaviour: one fixed course for a payment, a description text, cloning
 * and a warning. TryDeduct and Localize are the fixed frames, and virtual methods supply the
 * check, the taking, the key and the replacements.
 */
#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/JsonUtil.h"
#include "economy/resources/ICost.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ICost)
WENDLOW_REGISTER(BaseCost)

bool BaseCost::TryDeduct(int deductionCount, bool skipCheck) {
    // With skipCheck the caller answers for the check: Check isn't called and the result is true.
    if (!skipCheck && !Check(deductionCount)) {
        Log::Warning("Cannot deduct cost; not enough resources.");
        return false;
    }
    DeductInternal(deductionCount);
    return true;
}

std::string BaseCost::Localize(int deductionCount) const {
    return LocalizationManager::instance().GetPrefixedText("CostDescription_", GetLocalizationKey(),
                                                           GetLocalizationReplacements(deductionCount));
}

std::shared_ptr<ICost> BaseCost::Clone() const {
    return JsonUtil::Clone(*this);
}

std::string BaseCost::GetLocalizationKey() const {
    // Without a key of its own, a cost is described by its class name.
    return localizationKey.empty() ? std::string(ClassName(*this)) : localizationKey;
}

void BaseCost::WarnFieldNotSet(std::string_view field) const {
    Log::Warning(fmt::format("{} is not valid; \"{}\" field is not set.", ClassName(*this), field));
}

}  // namespace wendlow
