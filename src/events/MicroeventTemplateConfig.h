#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// Stand-in: of a micro-event's template, only what its place on the board needs.
class MicroeventTemplateConfig : public Object {
public:
    std::string name;
    std::string characterTemplateName;  // of its figure on the board; empty for none

    WENDLOW_DESCRIBE(MicroeventTemplateConfig, (), (name, characterTemplateName))
};

}  // namespace wendlow
