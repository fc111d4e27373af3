#include "social/guilds/GuildConfig.h"

#include "engine/reflection/Register.h"
#include "progression/prerequisites/GamePrerequisites.h"
#include "progression/prerequisites/ProgressPrerequisites.h"
#include "shop/ShopItemKinds.h"

namespace wendlow {

WENDLOW_REGISTER(GuildConfig)
WENDLOW_REGISTER(GuildNameValidationConfig)
WENDLOW_REGISTER(GuildValidationConfig)

namespace {

template <class T>
T& FindOrAdd(Prerequisites& prereqs) {
    for (const auto& prereq : prereqs)
        if (auto* found = dynamic_cast<T*>(prereq.get()))
            return *found;
    auto added = std::make_shared<T>();
    prereqs.push_back(added);
    return *added;
}

}  // namespace

void GuildConfig::CompleteUnlockPrereqs() {
    if (unlockOnPlayerLevel > 0) {
        auto& village = FindOrAdd<PrestigeLevelPrerequisite>(unlockPrereqs);
        village.prestigeLevel = unlockOnPlayerLevel;
        village.comparisonType = "ge";
        village.gameMode = GameMode::Default;
    }
    if (onlyHalvLoginUsers)
        FindOrAdd<HalvLoginPrerequisite>(unlockPrereqs).halvUser = true;
}

OrderedMap<std::string, std::string> GuildConfig::LocalizeUnlockPrereqs() const {
    std::string texts;
    for (const auto& prereq : unlockPrereqs)
        if (const std::string text = prereq ? prereq->Localize() : std::string(); !text.empty())
            texts += (texts.empty() ? "" : "\n") + text;
    return {{"prereqs", texts}};
}

}  // namespace wendlow
