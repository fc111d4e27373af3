/*
 * Checks and forces lists of conditions. The four public forcing methods differ only in the two
 * flags they give to ForcePrerequisites, which finds out at run time which entries can be changed.
 * Nested combinations need no special care, as ComplexPrerequisite is itself validatable and comes
 * back here with its own list.
 */
#include "progression/prerequisites/PrerequisiteHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "progression/prerequisites/TimePrerequisites.h"

namespace wendlow {

namespace {

const Object& AsObject(const IPrerequisite& prerequisite) {
    // IPrerequisite does not derive from Object, so this crosses over to another base. An
    // implementation that is no Object makes the cast throw std::bad_cast.
    return dynamic_cast<const Object&>(prerequisite);
}

// Forces the conditions in their order, up to the first success or all of them.
bool ForcePrerequisites(const Prerequisites& prereqs, bool valid, bool all) {
    // True means that at least one entry was changed, not that all entries now comply.
    bool changed = false;
    for (const auto& prerequisite : prereqs) {
        if (!prerequisite)
            continue;
        const std::string_view name = ClassName(AsObject(*prerequisite));
        auto* validatable = dynamic_cast<IValidatable*>(prerequisite.get());
        // An entry that can't be changed doesn't end the search, even when one success is enough.
        if (!validatable) {
            Log::Warning(fmt::format("Cannot {} {}", valid ? "validate" : "invalidate", name));
            continue;
        }
        // False also comes from an entry that is already in the wanted state. With one success
        // wanted, a list of one such entry and then a changeable one goes on to change the second.
        if (!(valid ? validatable->TryValidate() : validatable->TryInvalidate()))
            continue;
        Log::Info(fmt::format("{} {}", valid ? "Validated" : "Invalidated", name));
        changed = true;
        if (!all)
            break;
    }
    return changed;
}

}  // namespace

bool PrerequisiteHelper::CheckPrerequisites(const Prerequisites& prereqs) {
    // Stops at the first failure, so later conditions are not checked and don't log their
    // warnings.
    return std::ranges::all_of(prereqs,
                               [](const auto& prerequisite) { return !prerequisite || prerequisite->Check(); });
}

bool PrerequisiteHelper::CheckPrerequisites(const Prerequisites& prereqs,
                                            std::initializer_list<const Type*> optionalTypes) {
    return std::ranges::all_of(prereqs, [&](const auto& prerequisite) {
        // The class is looked up before the check, so entries of other classes pass without being
        // checked. A ComplexPrerequisite is judged by its own class; its children are not searched
        // for the listed types.
        return !prerequisite ||
               std::ranges::find(optionalTypes, &Type::Of(AsObject(*prerequisite))) == optionalTypes.end() ||
               prerequisite->Check();
    });
}

bool PrerequisiteHelper::TryValidateAllPrerequisites(const Prerequisites& prereqs) {
    return ForcePrerequisites(prereqs, true, true);
}

bool PrerequisiteHelper::TryValidateOnePrerequisite(const Prerequisites& prereqs) {
    return ForcePrerequisites(prereqs, true, false);
}

bool PrerequisiteHelper::TryInvalidateAllPrerequisites(const Prerequisites& prereqs) {
    return ForcePrerequisites(prereqs, false, true);
}

bool PrerequisiteHelper::TryInvalidateOnePrerequisite(const Prerequisites& prereqs) {
    return ForcePrerequisites(prereqs, false, false);
}

}  // namespace wendlow
