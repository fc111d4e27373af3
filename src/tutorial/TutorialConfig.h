#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/Object.h"
#include "engine/base/Vector.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "tutorial/Narrator.h"

namespace wendlow {

// One tutorial. Its narrator says the texts "TutorialMessage_" + name + "_1" and so on.
class TutorialConfig : public Object {
public:
    std::string name;
    std::string typeName;                          // the class that runs it
    GameMode gameMode = GameMode::Default;         // None: any
    GameMode saveGameMode = GameMode::Default;     // whose player state remembers that it is finished
    Prerequisites prereqs;                         // of its start
    std::string displayedDialogName;               // the narrator waits until this dialog is the active one
    bool stackDialog = false;                      // the narrator stands over the open dialog instead of hiding it
    float delay = 0;                               // seconds before the narrator speaks
    int narratorSteps = 0;                         // how much he says
    std::vector<NarratorOptions> narratorOptions;  // for each message; the last one also serves the rest
    bool navPointerDisabled = false;
    std::string buttonPointerTemplateName = "TutorialPointerBottomRight";
    Vec2 buttonPointerOffset;
    Vec2 buttonPointerScale{1, 1};

    // The player's flag that says that it is finished.
    const std::string& GetFlag() const;

    WENDLOW_DESCRIBE(TutorialConfig, (),
                     (name, typeName, gameMode, saveGameMode, prereqs, displayedDialogName, stackDialog, delay,
                      narratorSteps, narratorOptions, navPointerDisabled, buttonPointerTemplateName,
                      buttonPointerOffset, buttonPointerScale))

private:
    mutable std::string m_flag;
};

// All tutorials of a game mode.
class TutorialsConfig : public Object {
public:
    std::vector<std::shared_ptr<TutorialConfig>> tutorials;
    Prerequisites prereqs;                       // while they fail nothing is taught, and everything counts as learnt
    std::vector<std::string> ftueTrackingSteps;  // what analytics hears of the first-time tutorials, in order
    std::string finalTrackingStep;

    WENDLOW_DESCRIBE(TutorialsConfig, (), (tutorials, prereqs, ftueTrackingSteps, finalTrackingStep))
};

}  // namespace wendlow
