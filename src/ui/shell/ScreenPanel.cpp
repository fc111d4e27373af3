#include "ui/shell/ScreenPanel.h"

#include "content/names/TemplateManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/views/ViewLibrary.h"
#include "ui/shell/BaseScreen.h"

namespace wendlow {

WENDLOW_REGISTER(ScreenPanel)

void ScreenPanel::OnCreated() {
    if (!screenContainer)
        Log::Error(std::string(ClassName(*this)) + " has an empty screenContainer!");
}

BaseScreen* ScreenPanel::AddScreen(std::string_view screenClass) {
    const std::string name(screenClass);
    const SceneObject* screenTemplate = TemplateManager::instance().GetTemplate(name, {}, true);
    if (!screenTemplate) {
        Log::Warning("Cannot add screen; there is no screen template for " + name);
        return nullptr;
    }
    if (!ViewLibrary::IsComplete(*screenTemplate)) {
        Log::Error("The view of " + name + " is damaged.");
        return nullptr;
    }
    const BaseScreen* screen = screenTemplate->GetComponent<BaseScreen>();
    if (!screen || ClassName(*screen) != screenClass) {
        Log::Warning("Cannot add screen; screenComponent is null: " + name);
        return nullptr;
    }
    return ViewLibrary::Copy(*screen, screenContainer);
}

}  // namespace wendlow
