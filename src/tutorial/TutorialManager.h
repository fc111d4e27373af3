#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

class BaseTutorial;

// Stand-in: the tutorials of a player's first minutes limit how many quests the board shows.
class FTUETutorial {
public:
    int GetQuestCellLimit() const { return 1; }
};

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class TutorialManager : public BaseManager<TutorialManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    bool HasTutorial(std::string_view) const { return false; }
    bool IsIntroductionFTUEFinished() const { return true; }
    const FTUETutorial* GetActiveFTUE() const { return nullptr; }
    BaseTutorial* GetActiveTutorial(std::string_view) const { return nullptr; }
    BaseTutorial* TryTriggerTutorial(std::string_view) { return nullptr; }
    void FinishTutorial(BaseTutorial*, bool /* track */) {}
    bool IsFTUEFinished() const { return true; }
    bool IsAnyTutorialInitialized() const { return false; }
    bool IsTutorialFinished(std::string_view) const { return false; }
    void CompleteTutorialsBeforeLevel(int) {}
    void TryTriggerFTUE() {}
    bool SetTutorialFlag(std::string_view, bool) { return false; }
};

}  // namespace wendlow
