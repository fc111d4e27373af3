#include "tutorial/BaseTutorial.h"

#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

WENDLOW_REGISTER(TutorialConfig)
WENDLOW_REGISTER(TutorialsConfig)
WENDLOW_REGISTER(BaseTutorial)

const std::string& TutorialConfig::GetFlag() const {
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

static std::string GetPresentFlag(const TutorialConfig& tutorial) {
    return tutorial.GetFlag() + "_present";
}

bool BaseTutorial::HasTakenPresent() const {
    return UserManager::instance().GetFlag(GetPresentFlag(*m_config), m_config->saveGameMode);
}

bool BaseTutorial::TakePresent() const {
    return !HasTakenPresent() &&
           UserManager::instance().SetFlag(GetPresentFlag(*m_config), true, m_config->saveGameMode);
}

}  // namespace wendlow
