#include "engine/audio/AudioPlayer.h"

#include <fmt/format.h>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLibrary.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_REGISTER(AudioPlayer)

void AudioPlayer::OnCreated() {
    if (clip.empty())
        return;
    m_clip = AudioLibrary::Find(clip);
    if (!m_clip)
        Log::Error(fmt::format("There is no sound \"{}\".", clip));
}

void AudioPlayer::OnEnabled() {
    if (playOnEnable)
        Play();
}

void AudioPlayer::OnDisabled() {
    Stop();
}

void AudioPlayer::SetClip(AudioClip* value) {
    Stop();
    m_clip = value;
}

void AudioPlayer::SetGroup(AudioGroup* value) {
    group = value;
    if (m_voice.IsValid() && IsPlaying())
        StartVoice();
}

void AudioPlayer::SetVolume(float value) {
    volume = std::clamp(value, 0.f, 1.f);
    RefreshVoice();
}

void AudioPlayer::SetPitch(float value) {
    KeepTime();
    pitch = std::max(value, LOWEST_PITCH);
    RefreshVoice();
}

void AudioPlayer::SetLooping(bool value) {
    KeepTime();
    loop = value;
    RefreshVoice();
}

void AudioPlayer::SetMuted(bool value) {
    mute = value;
    RefreshVoice();
}

void AudioPlayer::Play() {
    if (m_playing)
        Stop();
    if (!m_clip || !IsSwitchedOn() || !GetObject().IsActiveInHierarchy())
        return;
    if (m_time >= GetDuration())
        m_time = 0;
    m_since = Clock::Current().GetRealTime();
    m_playing = GetDuration() > 0;
    if (m_playing)
        StartVoice();
}

void AudioPlayer::Stop() {
    if (IsPlaying())  // one that has just ended still fades out in the loudspeaker
        StopVoice();
    m_playing = false;
    m_time = 0;
}

bool AudioPlayer::IsPlaying() const {
    return m_playing && (loop || GetTime() < GetDuration());
}

double AudioPlayer::GetTime() const {
    if (!m_playing)
        return m_time;
    const double time = m_time + (Clock::Current().GetRealTime() - m_since) * pitch;
    return loop ? std::fmod(time, GetDuration()) : std::min(time, GetDuration());
}

void AudioPlayer::SetTime(double seconds) {
    const bool playing = IsPlaying();
    m_time = std::clamp(seconds, 0.0, GetDuration());
    m_since = Clock::Current().GetRealTime();
    if (playing)
        StartVoice();
}

double AudioPlayer::GetDuration() const {
    return m_clip ? m_clip->GetDuration() : 0;
}

// Before something changes how the time goes on.
void AudioPlayer::KeepTime() {
    m_time = GetTime();
    m_playing = m_playing && (loop || m_time < GetDuration());
    m_since = Clock::Current().GetRealTime();
}

void AudioPlayer::StartVoice() {
    StopVoice();
    if (VoiceMixer* voices = VoiceMixer::Current())
        m_voice = voices->Start(*m_clip, GetTime(), GetSettings(), group ? group->GetGain() : nullptr);
}

void AudioPlayer::StopVoice() {
    if (VoiceMixer* voices = VoiceMixer::Current())
        voices->Stop(m_voice);
    m_voice = {};
}

void AudioPlayer::RefreshVoice() {
    if (VoiceMixer* voices = VoiceMixer::Current())
        voices->Change(m_voice, GetSettings());
}

VoiceMixer::Settings AudioPlayer::GetSettings() const {
    return {mute ? 0 : volume, pitch, loop};
}

}  // namespace wendlow
