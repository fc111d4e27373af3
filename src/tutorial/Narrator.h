/*
 * Declares who can speak and how the speaker is shown. A `NarratorOptions` carries a name and a
 * mood as plain strings: the name picks the figure, the sound and the sign, and the mood becomes
 * an animation trigger in `Narrator`. Nothing here checks those strings against the constants.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

class Animator;

// Who speaks to the player, and in what mood.
struct NarratorOptions {
    // If this is empty, a tutorial fills in the host of the active live event; the panel loads no
    // figure for a name that stays empty.
    std::string narratorName;
    // Applies when only a name is given. A state that is set to an empty string stays empty, and
    // the panel refuses to play it.
    std::string narratorState = "Neutral";

    WENDLOW_DESCRIBE(NarratorOptions, (), (narratorName, narratorState))
};

// The cast. Each has a view "Narrator_" + name, a sound of the same name and a text "NarratorName_" + name.
struct NarratorName {
    static constexpr std::string_view DORVAN = "Dorvan";
    static constexpr std::string_view QUILLET = "Quillet";
    static constexpr std::string_view BRASKO = "Brasko";
    static constexpr std::string_view YARRICK = "Yarrick";
    static constexpr std::string_view OLVENT = "Olvent";
    static constexpr std::string_view GURNIE = "Gurnie";
    static constexpr std::string_view HOBBET = "Hobbet";
    static constexpr std::string_view KEEPWELL = "Keepwell";
    // Has no ready-made pair in `CommonNarrator`, so its options are put together by whoever needs
    // them.
    static constexpr std::string_view PROSPECTOR = "Prospector";
    // The prefix is part of the name, so the view is "Narrator_ascension_Dorvan".
    static constexpr std::string_view ASCENSION_DORVAN = "ascension_Dorvan";
    static constexpr std::string_view ASCENSION_QUILLET = "ascension_Quillet";
};

// The pairs in Narrator.cpp spell these strings out again and don't follow a change made here.
struct NarratorStateName {
    static constexpr std::string_view ANGRY = "Angry";
    static constexpr std::string_view HAPPY = "Happy";
    static constexpr std::string_view NEUTRAL = "Neutral";
    static constexpr std::string_view SAD = "Sad";
};

struct CommonNarrator {
    static const NarratorOptions ASCENSION_DORVAN_ANGRY, ASCENSION_DORVAN_HAPPY, ASCENSION_DORVAN_NEUTRAL,
        ASCENSION_DORVAN_SAD;
    static const NarratorOptions ASCENSION_QUILLET_NEUTRAL;
    static const NarratorOptions DEFAULT_ANGRY, DEFAULT_HAPPY, DEFAULT_NEUTRAL, DEFAULT_SAD;
    static const NarratorOptions QUILLET_NEUTRAL;
    static const NarratorOptions YARRICK_ANGRY, YARRICK_HAPPY, YARRICK_NEUTRAL, YARRICK_SAD;
    static const NarratorOptions BRASKO_ANGRY, BRASKO_HAPPY, BRASKO_NEUTRAL, BRASKO_SAD;
    static const NarratorOptions DORVAN_ANGRY, DORVAN_HAPPY, DORVAN_NEUTRAL, DORVAN_SAD;
    static const NarratorOptions OLVENT_ANGRY, OLVENT_HAPPY, OLVENT_NEUTRAL, OLVENT_SAD;
    static const NarratorOptions GURNIE_NEUTRAL;
    static const NarratorOptions HOBBET_NEUTRAL;
    static const NarratorOptions KEEPWELL_NEUTRAL;
};

// The figure itself. Its animation has a trigger for each mood.
class Narrator : public Component {
public:
    void PlayState(std::string_view narratorState);
    void Reset();
    Vec2 GetScale() const { return scale; }

private:
    WENDLOW_DESCRIBE(Narrator, (Component), (animator, scale))

    Ref<Animator> animator;
    // The panel sets this on the figure's rect after loading, in place of the scale it had.
    Vec2 scale{1, 1};
};

}  // namespace wendlow
