#include "engine/audio/AudioMixer.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(AudioGroup)
WENDLOW_REGISTER(AudioMixer)

void AudioGroup::SetDecibels(float value) {
    decibels = value;
    *m_shared = value <= SILENCE ? 0.f : std::pow(10.f, value / 20);
}

bool AudioMixer::SetVolume(std::string_view parameter, float decibels) {
    AudioGroup* group = FindGroup(parameter);
    if (group)
        group->SetDecibels(decibels);
    else
        Log::Warning(fmt::format("The audio mixer has no parameter \"{}\".", parameter));
    return group;
}

float AudioMixer::GetVolume(std::string_view parameter) const {
    const AudioGroup* group = FindGroup(parameter);
    return group ? group->GetDecibels() : AudioGroup::SILENCE;
}

AudioGroup* AudioMixer::FindGroup(std::string_view parameter) const {
    for (AudioGroup* group : GetObject().GetComponentsInChildren<AudioGroup>(true))
        if (group->volumeParameter == parameter)
            return group;
    return nullptr;
}

}  // namespace wendlow
