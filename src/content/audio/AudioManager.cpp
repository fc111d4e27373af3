/*
 * Plays sound effects by name and music by track. Initialize pairs each described sound with its
 * clip and applies the mute settings before it reports the manager as initialized. Effects borrow
 * a player from a limited set, and OnTick takes back those that have finished. Each music track
 * has a player of its own; StartMusic stops the active track before the next one starts, and a
 * fade-out leads to the following fade-in through the tween's completion callback.
 */
#include "content/audio/AudioManager.h"

#include <fmt/format.h>

#include "content/audio/AudioConfig.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLibrary.h"
#include "engine/audio/AudioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_SINGLETON(AudioManager)
WENDLOW_REGISTER(MusicName)
WENDLOW_REGISTER(AudioClipConfig)
WENDLOW_REGISTER(AudioConfig)
WENDLOW_REGISTER(AudioManager)

namespace {

// MuteMusic walks this list, so a track missing here would not have its player muted.
constexpr MusicName MUSIC[] = {MusicName::GameboardDefault,   MusicName::GameboardSpring,
                               MusicName::GameboardAutumn,    MusicName::GameboardWinter,
                               MusicName::GameboardFrostmere, MusicName::GameboardReedwater};

}  // namespace

Routine AudioManager::Initialize() {
    m_soundsByName.clear();
    const auto* config = ConfigManager::instance().GetConfig<AudioConfig>("config");
    // Without a config the routine ends early and `initialized` is not set here.
    if (!config) {
        Log::Error("Unable to load resources config.");
        co_return;
    }
    co_await LoadSounds(config->clips);
    ApplySettings();
    m_activeSources.reserve(MAX_SOURCES);
    m_freeSources.reserve(MAX_SOURCES);
    initialized = true;
    co_await NextFrame();
}

Routine AudioManager::LoadSounds(const std::vector<AudioClipConfig>& configs) {
    const Clock& clock = Clock::Current();
    double lastYield = clock.GetRealTimeNow();
    for (const AudioClipConfig& config : configs) {
        AudioClip* clip = AudioLibrary::Find(config.clip);
        if (!clip)
            Log::Warning(fmt::format("Unable to load audio clip resource \"{}\".", config.clip));
        // The first description of a name wins. The entry keeps the config's address, so the
        // loaded config has to outlive m_soundsByName. A sound without a clip is entered too,
        // which lets PlayEffect tell it from an unknown name.
        if (!m_soundsByName.try_emplace(config.name, Sound{&config, clip}).second)
            Log::Warning(fmt::format("The audio config describes {} twice.", config.name));
        // Spreads the loading over frames: after more than yieldPeriod seconds of work the rest
        // waits for the next frame. The clock is read again afterwards so that the wait itself
        // doesn't count.
        if (clock.GetRealTimeNow() - lastYield > yieldPeriod) {
            co_await NextFrame();
            lastYield = clock.GetRealTimeNow();
        }
    }
}

void AudioManager::ApplySettings() {
    // The environment can only switch sound off.
    const JsonNode environment = EnvironmentManager::instance().GetConfigValue("audio");
    auto& settings = PlayerPrefsManager::instance();
    // The environment's wish is written into the player's settings first, because the values
    // applied below are read back from there.
    if (environment["muteMusic"].AsBool())
        settings.SetMuteMusic(true);
    if (environment["muteEffects"].AsBool())
        settings.SetMuteEffects(true);
    MuteMusic(settings.GetMuteMusic());
    MuteEffects(settings.GetMuteEffects());
}

void AudioManager::PlayEffect(std::string_view name, bool loop, bool suppressWarning) {
    const auto refuse = [&](std::string_view reason) {
        if (!suppressWarning)
            Log::Warning(fmt::format("{} {}", name, reason));
    };
    Sound* sound = m_soundsByName.Find(name);
    if (!sound)
        return refuse("does not have an audio config.");
    const AudioClipConfig& config = *sound->config;
    const double now = Clock::Current().GetGameTime();
    // With a minimumDelay of 0.5 and a last play at 10.0, a call at 10.3 is refused and one at
    // 10.5 goes through. The first play always passes, as lastPlayTime starts at minus infinity.
    if (config.minimumDelay > 0 && now - sound->lastPlayTime < config.minimumDelay)
        return refuse("cannot be played, not enough time has passed since last playing this sound.");
    if (!sound->clip)
        return refuse("has not been added.");
    AudioPlayer* source = GetAudioSource();
    // A sound dropped here leaves lastPlayTime alone, so it doesn't hold up the next try.
    if (!source)
        return;
    // Players are reused, so everything the last sound may have set is set anew.
    source->SetGroup(effectsMixerGroup);
    source->SetClip(sound->clip);
    source->SetVolume(config.volume);
    source->SetLooping(loop);
    // An offset of 0.1 with a range of 0.05 gives a pitch between 1.05 and 1.15.
    source->SetPitch(1 + config.pitchOffset +
                     (config.pitchRange > 0 ? Random::Range(-config.pitchRange, config.pitchRange) : 0));
    source->Play();
    sound->lastPlayTime = now;
}

void AudioManager::StopEffect(std::string_view name) {
    const Sound* sound = m_soundsByName.Find(name);
    // A null clip must not get through, since StopSources takes null to mean all effects.
    if (sound && sound->clip)
        StopSources(sound->clip);
}

void AudioManager::StopCurrentEffects() {
    StopSources(nullptr);
}

// Compares clips, not names, so two names sharing a clip stop together. The players stay in
// m_activeSources until they are released, which OnTick does.
void AudioManager::StopSources(const AudioClip* clip) {
    for (AudioPlayer* source : m_activeSources)
        if (!clip || source->GetClip() == clip)
            source->Stop();
}

void AudioManager::MuteEffects(bool mute) {
    if (mixer)
        mixer->SetVolume(MIXER_PARAM_EFFECTS_VOLUME, mute ? VOLUME_MUTE : VOLUME_UNMUTE);
}

void AudioManager::PlayMusic(MusicName name, bool fade, float time) {
    if (fade) {
        // `time` counts only if nothing had to fade out; after a fade-out the new track starts at
        // 0.
        if (!TryFadeOutActiveMusic(name))
            FadeInMusic(name, time);
        return;
    }
    StartMusic(name, time, 1);
}

AudioPlayer* AudioManager::StartMusic(MusicName name, float time, float volume) {
    // Withdraws a track still waiting for a fade-out, so that its callback won't start it over
    // this one.
    m_nextMusicName = MusicName::None;
    StopActiveMusic();
    AudioPlayer* source = GetMusicSource(name);
    // The active track has stopped by now, so asking for None without a fade simply ends it.
    if (!source)
        return nullptr;
    m_activeMusicName = name;
    // If this player was still fading out, that fade would go on lowering the volume and finally
    // stop it.
    m_fades[source].Cancel();
    source->Stop();
    source->SetVolume(volume);
    source->SetTime(time);
    source->Play();
    return source;
}

bool AudioManager::TryFadeOutActiveMusic(MusicName next) {
    AudioPlayer* source = GetMusicSource(m_activeMusicName);
    if (!source)
        return false;
    // From here on no track counts as active, although the old one can still be heard until its
    // fade ends.
    m_activeMusicName = MusicName::None;
    m_nextMusicName = next;
    FadeMusic(*source, 0, [this, source, next] {
        source->Stop();
        if (m_nextMusicName == next)  // else somebody has asked for another one meanwhile
            FadeInMusic(next, 0);
    });
    return true;
}

void AudioManager::FadeInMusic(MusicName name, float time) {
    // Starts silent, so that the fade has the whole way up to go.
    if (AudioPlayer* source = StartMusic(name, time, 0))
        FadeMusic(*source, 1);
}

void AudioManager::FadeMusic(AudioPlayer& source, float to, std::function<void()> complete) {
    // One tween for each player: the old one is cancelled first, else both would set the volume.
    // The new one starts at the present volume, so turning round halfway makes no jump.
    Tween& fade = m_fades[&source];
    fade.Cancel();
    fade = Tween::Value(GetObject(), source.GetVolume(), to, MUSIC_FADE_DURATION,
                        [&source](float volume) { source.SetVolume(volume); })
               .SetRealTime()
               .OnComplete(std::move(complete));
}

void AudioManager::StopActiveMusic() {
    AudioPlayer* source = GetMusicSource(m_activeMusicName);
    if (!source)
        return;
    m_activeMusicName = MusicName::None;
    source->Stop();
}

void AudioManager::MuteMusic(bool mute) {
    if (mixer)
        mixer->SetVolume(MIXER_PARAM_MUSIC_VOLUME, mute ? VOLUME_MUTE : VOLUME_UNMUTE);
    // The players are muted as well, which works without a mixer too.
    for (const MusicName name : MUSIC)
        if (AudioPlayer* source = GetMusicSource(name))
            source->SetMuted(mute);
}

AudioPlayer* AudioManager::GetMusicSource(MusicName name) const {
    switch (name) {
        case MusicName::None:
            return nullptr;
        case MusicName::GameboardDefault:
            return gameboardDefaultMusicSource;
        case MusicName::GameboardSpring:
            return gameboardSpringMusicSource;
        case MusicName::GameboardAutumn:
            return gameboardAutumnMusicSource;
        case MusicName::GameboardWinter:
            return gameboardWinterMusicSource;
        case MusicName::GameboardFrostmere:
            return gameboardFrostmereMusicSource;
        case MusicName::GameboardReedwater:
            return gameboardReedwaterMusicSource;
    }
    // Reached only by a value outside the enum, such as a number cast to it.
    Log::Warning(fmt::format("MusicName.{} is not supported!", static_cast<int>(name)));
    return nullptr;
}

// Takes a freed player first, adds a new one while fewer than MAX_SOURCES are active, and gives
// null otherwise.
AudioPlayer* AudioManager::GetAudioSource() {
    AudioPlayer* source = nullptr;
    if (!m_freeSources.empty()) {
        source = m_freeSources.front();
        m_freeSources.erase(m_freeSources.begin());
        source->SetEnabled(true);
    } else if (m_activeSources.size() < MAX_SOURCES) {
        source = &GetObject().AddComponent<AudioPlayer>();
    } else {
        return nullptr;
    }
    m_activeSources.push_back(source);
    return source;
}

void AudioManager::ReleaseAudioSource(AudioPlayer& source) {
    // A player that isn't active is ignored, so releasing it twice can't put it into the free list
    // twice.
    if (std::erase(m_activeSources, &source) == 0)
        return;
    source.SetEnabled(false);
    m_freeSources.push_back(&source);
}

void AudioManager::OnTick(float) {
    // Runs backwards because a release erases the entry at `i`, which moves only the entries after
    // it.
    for (size_t i = m_activeSources.size(); i-- > 0;)
        if (!m_activeSources[i]->IsPlaying())
            ReleaseAudioSource(*m_activeSources[i]);
}

}  // namespace wendlow
