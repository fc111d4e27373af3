/*
 * Gives tutorials their default start and end: a routine that only waits a frame, and a finish
 * that is handed over to the manager.
 */
#include "tutorial/BaseTutorial.h"

#include "engine/reflection/Register.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

WENDLOW_REGISTER(TutorialConfig)
WENDLOW_REGISTER(TutorialsConfig)
WENDLOW_REGISTER(BaseTutorial)

const std::string& TutorialConfig::GetFlag() const {
    // Built on the first call and kept, so a later change of `name` doesn't reach the flag.
    if (m_flag.empty())
        m_flag = std::string(TutorialManager::FLAG_PREFIX) + name;
    return m_flag;
}

Routine BaseTutorial::Initialize() {
    co_await NextFrame();
}

void BaseTutorial::OnFinished(bool track) {
    TutorialManager::instance().FinishTutorial(this, track);
}

}  // namespace wendlow
