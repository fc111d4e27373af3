#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "tutorial/BaseTutorial.h"

namespace wendlow {

class NarratorDialog;

// A narrator tells something, and that is all.
class NarratorTutorial : public BaseTutorial {
public:
    using Replacements = OrderedMap<std::string, std::string>;

    int narratorStepsCompleted = 0;  // messages that were read

    Routine Initialize() override;
    bool IsInescapable() const override { return initialized && IsNarratorSpeaking(); }
    // Says what hasn't been read yet. Without a key the messages are those of the tutorial's name.
    virtual void DisplayNarratorDialog(std::string_view localizationKey = {}, Replacements replacements = {});
    virtual void OnNarratorDialogClose();
    // A message was read.
    virtual void CompleteCurrentStep() { ++narratorStepsCompleted; }
    // Messages that are refused now may be said later.
    virtual bool CanShowNarratorStep(int /* narratorStep */) const { return true; }

protected:
    bool IsNarratorSpeaking() const;
    Routine Teach();  // waits until it is time, then speaks
    // Ends the tutorial with its narrator's dialog, whatever closes that. If it wasn't read to its end, it comes again.
    // A tutorial that has nothing to say stays.
    Routine EndWithNarrator();
    Routine WaitForDelay();
    Routine WaitForDisplayedDialog();
    Routine WaitForDisplayedScreen();

    virtual NarratorOptions GetSpeaker(int step) const;

private:
    WENDLOW_DESCRIBE(NarratorTutorial, (BaseTutorial), ())

    Ref<NarratorDialog> m_narratorDialog;
};

// Says in each live event what there is to say there, by its host: the texts end with the event's name.
class UserEventTutorial : public NarratorTutorial {
public:
    Routine Initialize() override;

protected:
    NarratorOptions GetSpeaker(int step) const override;

private:
    WENDLOW_DESCRIBE(UserEventTutorial, (NarratorTutorial), ())
};

// A scene of the story that the cast lives through on the way up. However it ends, it isn't told again, and the next
// one keeps its distance: the scenes ask for the timer "Story".
class StoryTutorial : public NarratorTutorial {
public:
    void OnFinished(bool track) override;

private:
    WENDLOW_DESCRIBE(StoryTutorial, (NarratorTutorial), ())
};

}  // namespace wendlow
