#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// What a micro-event counts and pays. Its lists are files of their own.
class MicroeventTemplateConfig : public Object {
public:
    std::string name;                   // also of its folder, its texts and its banner
    std::string characterTemplateName;  // of its figure on the board; empty for none
    std::string iconName;               // of its points
    std::string trackers;
    std::string milestones;
    std::string tiers;  // prizes for positions on its leaderboard

    WENDLOW_DESCRIBE(MicroeventTemplateConfig, (), (name, characterTemplateName, iconName, trackers, milestones, tiers))
};

}  // namespace wendlow
