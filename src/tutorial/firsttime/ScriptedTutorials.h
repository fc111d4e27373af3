#pragma once

#include "tutorial/firsttime/FTUETutorial.h"

namespace wendlow {

// A new player's first minutes: goods are made, carried and sold. The HUD grows with what they know.
class FTUETutorialIntroduction : public FTUETutorial {
public:
    void OnFinishTutorial(BaseTutorial& tutorial) override;
    void OnDestroyed() override;

protected:
    void ArrangeHUD() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialIntroduction, (FTUETutorial), ())
};

// Buildings learn to work by themselves, those that are being explained first.
class FTUETutorialAutomation : public FTUETutorial {
public:
    void OnFinishTutorial(BaseTutorial& tutorial) override;
    void OnNarratorStepComplete(FTUETutorialStep&, int) override {}  // analytics hear nothing of it
    int GetQuestCellLimit() const override;
    void OnDestroyed() override;

protected:
    void ArrangeHUD() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialAutomation, (FTUETutorial), ())
};

// Where helpers come from.
class FTUETutorialWorker : public FTUETutorial {
public:
    void OnFinishTutorial(BaseTutorial& tutorial) override;
    void OnDestroyed() override;

protected:
    void ArrangeHUD() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialWorker, (FTUETutorial), ())
};

// At the end of the content. What it says about the cycles comes again with each tap on their timer, so it doesn't end.
class FTUETutorialEOC : public FTUETutorial {
public:
    static constexpr std::string_view MAX_PROGRESSION_LEVEL_COUNTER_KEY = "MaxLevel";

    Routine Initialize() override;
    // The information about cycles waits for its tap.
    void ActivateStep(FTUETutorialStep* step) override;
    bool CheckIsFinished() override { return false; }
    int GetQuestCellLimit() const override { return CountDisplayedQuests(); }
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialEOC, (FTUETutorial), ())

    static void OnCycleClicked();
};

class FTUETutorialMap : public FTUETutorial {
public:
    void OnFinishTutorial(BaseTutorial& tutorial) override;
    int GetQuestCellLimit() const override { return CountDisplayedQuests(); }

private:
    WENDLOW_DESCRIBE(FTUETutorialMap, (FTUETutorial), ())
};

// The workbench of live events.
class FTUECraftTutorial : public FTUETutorial {
public:
    int GetQuestCellLimit() const override { return 3; }

private:
    WENDLOW_DESCRIBE(FTUECraftTutorial, (FTUETutorial), ())
};

// What a dress is good for.
class FTUETutorialEventCosmetics : public FTUETutorial {
public:
    int GetQuestCellLimit() const override { return 3; }

private:
    WENDLOW_DESCRIBE(FTUETutorialEventCosmetics, (FTUETutorial), ())
};

// The way home from a live event.
class FTUETutorialEventExit : public FTUETutorial {
public:
    int GetQuestCellLimit() const override { return 3; }

private:
    WENDLOW_DESCRIBE(FTUETutorialEventExit, (FTUETutorial), ())
};

}  // namespace wendlow
