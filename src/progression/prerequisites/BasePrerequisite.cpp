/*
 * Gives conditions their description text, the values forced for tests, and the combination of
 * several conditions by "and" or "or". A description is built from a key and replacements that
 * subclasses can override. TryValidate and TryInvalidate ask Check first and call Force only when
 * the result has to turn, so Force can pass the list straight to PrerequisiteHelper.
 */
#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/ComparisonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/ComplexPrerequisite.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_REGISTER(IPrerequisite)
WENDLOW_REGISTER(IValidatable)
WENDLOW_REGISTER(BasePrerequisite)
WENDLOW_REGISTER(ValidatablePrerequisite)
WENDLOW_REGISTER(ComplexPrerequisite)

std::string BasePrerequisite::Localize() const {
    // An empty text counts as not yet looked up, so it is asked for again on the next call.
    if (m_localization.empty())
        m_localization = LocalizationManager::instance().GetPrefixedText(
            "PrerequisiteDescription_", GetLocalizationKey(), GetLocalizationReplacements());
    return m_localization;
}

std::string BasePrerequisite::GetLocalizationKey() const {
    return localizationKey.empty() ? std::string(ClassName(*this)) : localizationKey;
}

bool BasePrerequisite::WarnFieldNotSet(std::string_view field) const {
    // The fixed false lets a Check return this call directly, so a condition with a missing field
    // does not hold.
    Log::Warning(fmt::format("Cannot check {}; \"{}\" field is not set.", ClassName(*this), field));
    return false;
}

std::optional<int> ValidatablePrerequisite::GetForcedValue(int target, std::string_view comparisonType, bool valid) {
    // The undefined value marks a comparison without an answer. It becomes an empty optional, so
    // that callers can't mistake the marker for a value to set.
    const int value = valid ? ValidatableUtil::GetValidValue(target, comparisonType)
                            : ValidatableUtil::GetInvalidValue(target, comparisonType);
    return value == ValidatableUtil::UNDEFINED_INT ? std::nullopt : std::optional(value);
}

std::optional<double> ValidatablePrerequisite::GetForcedValue(double target, std::string_view comparisonType,
                                                              bool valid) {
    const double value = valid ? ValidatableUtil::GetValidValue(target, comparisonType)
                               : ValidatableUtil::GetInvalidValue(target, comparisonType);
    return value == ValidatableUtil::UNDEFINED_DOUBLE ? std::nullopt : std::optional(value);
}

bool ComplexPrerequisite::Check() const {
    if (operatorType.empty())
        return WarnFieldNotSet("operatorType");
    // An empty list fails here, although CheckPrerequisites alone would pass it.
    if (prereqs.empty())
        return WarnFieldNotSet("prereqs");
    if (operatorType == "and")
        return PrerequisiteHelper::CheckPrerequisites(prereqs);
    // If the list has only null entries, "or" finds nothing and fails, while "and" passes.
    if (operatorType == "or")
        return PrerequisiteHelper::GetFirstPrerequisite<IPrerequisite>(prereqs, true) != nullptr;
    Log::Warning(fmt::format("Cannot check prerequisite; unsupported operator type \"{}\"", operatorType));
    return false;
}

bool ComplexPrerequisite::Force(bool valid) {
    // Check is false for an empty list as well, so TryValidate does get this far with one.
    if (prereqs.empty())
        return false;
    // One failing entry breaks an "and", but an "or" fails only when all do. With A and B both
    // holding and changeable, invalidating "and" turns A alone; "or" turns both.
    if (operatorType == "and")
        return valid ? PrerequisiteHelper::TryValidateAllPrerequisites(prereqs)
                     : PrerequisiteHelper::TryInvalidateOnePrerequisite(prereqs);
    if (operatorType == "or")
        return valid ? PrerequisiteHelper::TryValidateOnePrerequisite(prereqs)
                     : PrerequisiteHelper::TryInvalidateAllPrerequisites(prereqs);
    Log::Warning(fmt::format("Unsupported operator type \"{}\"", operatorType));
    return false;
}

}  // namespace wendlow
