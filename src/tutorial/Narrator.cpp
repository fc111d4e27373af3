/*
 * Defines the ready-made pairs of narrator name and mood, and passes a mood on to the figure's
 * animator as a trigger. The pairs are plain data: a panel takes one, loads the figure by its name
 * and hands the state to `PlayState`. A figure without an animator is accepted both when playing
 * and when resetting, but only playing logs a warning about it.
 */
#include "tutorial/Narrator.h"

#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(NarratorOptions)
WENDLOW_REGISTER(Narrator)

const NarratorOptions CommonNarrator::ASCENSION_DORVAN_ANGRY{"ascension_Dorvan", "Angry"};
const NarratorOptions CommonNarrator::ASCENSION_DORVAN_HAPPY{"ascension_Dorvan", "Happy"};
const NarratorOptions CommonNarrator::ASCENSION_DORVAN_NEUTRAL{"ascension_Dorvan", "Neutral"};
const NarratorOptions CommonNarrator::ASCENSION_DORVAN_SAD{"ascension_Dorvan", "Sad"};
// Counts as another narrator than QUILLET_NEUTRAL, since the panel compares whole names: going
// from one to the other loads a new figure.
const NarratorOptions CommonNarrator::ASCENSION_QUILLET_NEUTRAL{"ascension_Quillet", "Neutral"};
const NarratorOptions CommonNarrator::DEFAULT_ANGRY{"Brasko", "Angry"};
const NarratorOptions CommonNarrator::DEFAULT_HAPPY{"Brasko", "Happy"};
// `NarratorPanel::ShowNarrator` falls back on this one when it gets no options.
const NarratorOptions CommonNarrator::DEFAULT_NEUTRAL{"Brasko", "Neutral"};
const NarratorOptions CommonNarrator::DEFAULT_SAD{"Brasko", "Sad"};
const NarratorOptions CommonNarrator::QUILLET_NEUTRAL{"Quillet", "Neutral"};
const NarratorOptions CommonNarrator::YARRICK_ANGRY{"Yarrick", "Angry"};
const NarratorOptions CommonNarrator::YARRICK_HAPPY{"Yarrick", "Happy"};
const NarratorOptions CommonNarrator::YARRICK_NEUTRAL{"Yarrick", "Neutral"};
const NarratorOptions CommonNarrator::YARRICK_SAD{"Yarrick", "Sad"};
const NarratorOptions CommonNarrator::BRASKO_ANGRY{"Brasko", "Angry"};
const NarratorOptions CommonNarrator::BRASKO_HAPPY{"Brasko", "Happy"};
const NarratorOptions CommonNarrator::BRASKO_NEUTRAL{"Brasko", "Neutral"};
const NarratorOptions CommonNarrator::BRASKO_SAD{"Brasko", "Sad"};
const NarratorOptions CommonNarrator::DORVAN_ANGRY{"Dorvan", "Angry"};
const NarratorOptions CommonNarrator::DORVAN_HAPPY{"Dorvan", "Happy"};
const NarratorOptions CommonNarrator::DORVAN_NEUTRAL{"Dorvan", "Neutral"};
const NarratorOptions CommonNarrator::DORVAN_SAD{"Dorvan", "Sad"};
const NarratorOptions CommonNarrator::OLVENT_ANGRY{"Olvent", "Angry"};
const NarratorOptions CommonNarrator::OLVENT_HAPPY{"Olvent", "Happy"};
const NarratorOptions CommonNarrator::OLVENT_NEUTRAL{"Olvent", "Neutral"};
const NarratorOptions CommonNarrator::OLVENT_SAD{"Olvent", "Sad"};
const NarratorOptions CommonNarrator::GURNIE_NEUTRAL{"Gurnie", "Neutral"};
const NarratorOptions CommonNarrator::HOBBET_NEUTRAL{"Hobbet", "Neutral"};
const NarratorOptions CommonNarrator::KEEPWELL_NEUTRAL{"Keepwell", "Neutral"};

// The state is used as the trigger's name just as it comes, so it has to match a trigger of the
// figure's animator.
void Narrator::PlayState(std::string_view narratorState) {
    if (animator)
        animator->SetTrigger(narratorState);
    else
        Log::Warning("Cannot play narrator; missing Animator.");
}

// `NarratorPanel` calls this right before it gives the figure back to the asset pool.
void Narrator::Reset() {
    if (animator)
        animator->Reset();
}

}  // namespace wendlow
