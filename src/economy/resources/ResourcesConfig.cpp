/*
 * Registers the resource config types and answers whether a resource's prerequisites hold and
 * whether it carries a tag.
 */
#include "economy/resources/ResourcesConfig.h"

#include <algorithm>

#include "economy/effects/IEffect.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceGeneratorConfig)
WENDLOW_REGISTER(ResourceConfig)
WENDLOW_REGISTER(ResourcesConfig)

bool ResourceConfig::IsActive() const {
    return PrerequisiteHelper::CheckPrerequisites(prereqs);
}

bool ResourceConfig::HasTag(std::string_view tag) const {
    // An empty tag is refused, even if the list contains one.
    return !tag.empty() && std::ranges::count(tags, tag) > 0;
}

}  // namespace wendlow
