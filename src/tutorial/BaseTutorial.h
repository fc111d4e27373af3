#pragma once

#include "tutorial/TutorialConfig.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// A tutorial that runs. The manager gives each an object of its own, its configuration, and starts `Initialize`; what
// the tutorial has begun ends with it.
class BaseTutorial : public BaseBehaviour {
public:
    bool initialized = false;  // it has begun to teach

    void Populate(const TutorialConfig& config) { m_config = &config; }
    const TutorialConfig* config() const { return m_config; }
    virtual Routine Initialize();
    // Ends the tutorial. Only a tracked one isn't taught again.
    virtual void OnFinished(bool track);
    // Whether the player can do nothing else just now.
    virtual bool IsInescapable() const { return initialized; }

private:
    WENDLOW_DESCRIBE(BaseTutorial, (BaseBehaviour), ())

    const TutorialConfig* m_config = nullptr;
};

}  // namespace wendlow
