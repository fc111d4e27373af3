#pragma once

#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// How a named sound is played.
class AudioClipConfig : public Object {
public:
    std::string name;
    std::string clip;        // the sound file
    float volume = 0;        // 0 to 1
    float pitchOffset = 0;   // added to the normal pitch of 1
    float pitchRange = 0;    // up to this much is added or taken away by chance at each play
    float minimumDelay = 0;  // seconds of game time; sooner after the last one no other is played

    WENDLOW_DESCRIBE(AudioClipConfig, (), (name, clip, volume, pitchOffset, pitchRange, minimumDelay))
};

class AudioConfig : public Object {
public:
    std::vector<AudioClipConfig> clips;

    WENDLOW_DESCRIBE(AudioConfig, (), (clips))
};

}  // namespace wendlow
