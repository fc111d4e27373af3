#include "progression/prerequisites/PrerequisiteHelper.h"

#include <algorithm>

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(IPrerequisite)

bool PrerequisiteHelper::CheckPrerequisites(const std::vector<std::shared_ptr<IPrerequisite>>& prereqs) {
    return std::ranges::all_of(prereqs,
                               [](const auto& prerequisite) { return !prerequisite || prerequisite->Check(); });
}

}  // namespace wendlow
