#pragma once

#include <string>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/VoiceMixer.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class AudioClip;

// Plays one clip at a time. Where it is and whether it plays follow from the clock alone, so a program without a sound
// device, or one whose time a test moves, sees the same as a player with a loudspeaker. Disabling it stops it.
//
//     <AudioPlayer name="music" clip="Waltz" group="musicGroup" loop="true" playOnEnable="true"/>
class AudioPlayer : public Component {
public:
    AudioClip* GetClip() const { return m_clip; }
    // Stops what plays.
    void SetClip(AudioClip* value);
    void SetGroup(AudioGroup* value);
    float GetVolume() const { return volume; }
    void SetVolume(float value);  // 0 to 1
    float GetPitch() const { return pitch; }
    void SetPitch(float value);  // 1: as recorded; twice as high is twice as fast
    void SetLooping(bool value);
    bool IsMuted() const { return mute; }
    void SetMuted(bool value);

    // From the present position. A clip that has ended, or that still plays, begins anew.
    void Play();
    void Stop();  // back to the beginning
    bool IsPlaying() const;
    double GetTime() const;  // in seconds of the clip
    void SetTime(double seconds);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(AudioPlayer, (Component), (clip, group, volume, pitch, loop, mute, playOnEnable))

    std::string clip;
    OptionalRef<AudioGroup> group;
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    bool mute = false;
    bool playOnEnable = false;

    static constexpr float LOWEST_PITCH = 0.05f;

    double GetDuration() const;
    void KeepTime();
    void StartVoice();
    void StopVoice();
    void RefreshVoice();
    VoiceMixer::Settings GetSettings() const;

    AudioClip* m_clip = nullptr;
    VoiceMixer::Voice m_voice;
    bool m_playing = false;
    double m_time = 0;   // of the clip, at m_since
    double m_since = 0;  // of the clock
};

}  // namespace wendlow
