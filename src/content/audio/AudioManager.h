#pragma once

#include <functional>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class AudioClip;
class AudioClipConfig;
class AudioGroup;
class AudioMixer;
class AudioPlayer;

enum class MusicName {
    None,
    GameboardDefault,
    GameboardSpring,
    GameboardAutumn,
    GameboardWinter,
    GameboardFrostmere,
    GameboardReedwater
};
WENDLOW_DESCRIBE_ENUM(MusicName, None, GameboardDefault, GameboardSpring, GameboardAutumn, GameboardWinter,
                      GameboardFrostmere, GameboardReedwater)

// Plays the sound effects, which AudioConfig describes by name, and one music track at a time. The mixer and the music
// players come from the view AudioManager.xml.
class AudioManager : public BaseManager<AudioManager> {
public:
    static constexpr float VOLUME_MUTE = -80;  // decibels
    static constexpr float VOLUME_UNMUTE = 0;
    static constexpr float MUSIC_FADE_DURATION = 1;
    static constexpr size_t MAX_SOURCES = 12;
    static constexpr std::string_view MIXER_PARAM_MUSIC_VOLUME = "MusicVolume";
    static constexpr std::string_view MIXER_PARAM_EFFECTS_VOLUME = "EffectsVolume";

    Routine Initialize();

    // Dropped without a word while all players are busy.
    void PlayEffect(std::string_view name, bool loop = false, bool suppressWarning = false);
    void StopEffect(std::string_view name);
    void StopCurrentEffects();
    void MuteEffects(bool mute);

    // With fade, what plays now fades out first and the new track begins at its start; `time` in seconds else.
    void PlayMusic(MusicName name, bool fade, float time = 0);
    void FadeInMusic(MusicName name, float time);
    // True when a track fades out, after which the next one fades in.
    bool TryFadeOutActiveMusic(MusicName next);
    void StopActiveMusic();
    void MuteMusic(bool mute);
    MusicName GetActiveMusicName() const { return m_activeMusicName; }
    AudioPlayer* GetMusicSource(MusicName name) const;

    // An effect player, until it is released. Null when all are busy.
    AudioPlayer* GetAudioSource();
    void ReleaseAudioSource(AudioPlayer& source);

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(AudioManager, (Component),
                     (mixer, effectsMixerGroup, gameboardDefaultMusicSource, gameboardSpringMusicSource,
                      gameboardAutumnMusicSource, gameboardWinterMusicSource, gameboardFrostmereMusicSource,
                      gameboardReedwaterMusicSource, yieldPeriod))

    Ref<AudioMixer> mixer;
    Ref<AudioGroup> effectsMixerGroup;
    Ref<AudioPlayer> gameboardDefaultMusicSource;
    Ref<AudioPlayer> gameboardSpringMusicSource;
    Ref<AudioPlayer> gameboardAutumnMusicSource;
    Ref<AudioPlayer> gameboardWinterMusicSource;
    Ref<AudioPlayer> gameboardFrostmereMusicSource;
    Ref<AudioPlayer> gameboardReedwaterMusicSource;
    float yieldPeriod = 0.03f;  // seconds; longest stretch of work before a frame is given back

    struct Sound {
        const AudioClipConfig* config = nullptr;
        AudioClip* clip = nullptr;
        double lastPlayTime = -std::numeric_limits<double>::infinity();  // game time
    };

    Routine LoadSounds(const std::vector<AudioClipConfig>& configs);
    void ApplySettings();
    void StopSources(const AudioClip* clip);
    AudioPlayer* StartMusic(MusicName name, float time, float volume);
    void FadeMusic(AudioPlayer& source, float to, std::function<void()> complete = {});

    OrderedMap<std::string, Sound> m_soundsByName;
    std::vector<AudioPlayer*> m_activeSources;
    std::vector<AudioPlayer*> m_freeSources;  // the one released first is taken first
    MusicName m_activeMusicName = MusicName::None;
    MusicName m_nextMusicName = MusicName::None;  // waits for the one before to fade out
    OrderedMap<AudioPlayer*, Tween> m_fades;
};

}  // namespace wendlow
