#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <string_view>

#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

// What several players go through: one volume for all of them.
class AudioGroup : public Component {
public:
    std::string volumeParameter;  // the name under which the mixer changes it

    using Gain = std::shared_ptr<const std::atomic<float>>;

    // In decibels: 0 leaves the sounds as they are, SILENCE and below turns them off.
    static constexpr float SILENCE = -80;
    void SetDecibels(float value);
    float GetDecibels() const { return decibels; }
    const Gain& GetGain() const { return m_gain; }  // as a factor; changes while sounds play

    void OnCreated() override { SetDecibels(decibels); }

private:
    WENDLOW_DESCRIBE(AudioGroup, (Component), (volumeParameter, decibels))

    float decibels = 0;
    std::shared_ptr<std::atomic<float>> m_shared = std::make_shared<std::atomic<float>>(1.f);
    Gain m_gain = m_shared;
};

// The groups on the objects below it, and their volumes by name.
//
//     <AudioMixer name="mixer">
//       <AudioGroup name="effects" volumeParameter="EffectsVolume"/>
//     </AudioMixer>
class AudioMixer : public Component {
public:
    // False, with a warning, when no group has the parameter.
    bool SetVolume(std::string_view parameter, float decibels);
    float GetVolume(std::string_view parameter) const;  // SILENCE for an unknown one

private:
    WENDLOW_DESCRIBE(AudioMixer, (Component), ())

    AudioGroup* FindGroup(std::string_view parameter) const;
};

}  // namespace wendlow
