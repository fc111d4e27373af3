#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: no template table yet, so no name has a template.
class TemplateManager : public BaseManager<TemplateManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    SceneObject* GetTemplate(std::string_view) const { return nullptr; }
};

}  // namespace wendlow
