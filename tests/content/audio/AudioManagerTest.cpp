#include "content/audio/AudioManager.h"

#include "BuildPaths.h"
#include "content/audio/AudioConfig.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLibrary.h"
#include "engine/audio/AudioPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Json.h"
#include "engine/views/ViewLibrary.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {

namespace {

constexpr const char* CONFIG = R"({"clips": [
    {"name": "Plain", "clip": "UI_Next", "volume": 0.5, "pitchOffset": 0.25},
    {"name": "Varied", "clip": "Coins", "volume": 1, "pitchRange": 0.1},
    {"name": "Rare", "clip": "UI_Tap", "volume": 1, "minimumDelay": 0.5},
    {"name": "Lost", "clip": "NoSuchFile", "volume": 1}]})";

class AudioManagerTest : public PlatformFixture {
protected:
    AudioManagerTest() : PlatformFixture(true) {
        AudioLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/sounds");
        ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/views");
        WriteContent("config/AudioConfig.json", CONFIG);
        WriteContent("data/config/environment.json", "{}");
        ViewLibrary::Create("AudioManager", nullptr);
    }

    AudioManager& Start() {
        EnvironmentManager::instance().Initialize();
        auto& manager = AudioManager::instance();
        manager.StartRoutine(manager.Initialize());
        Steps(10);
        return manager;
    }
    void Steps(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; ++i) {
            Tween::UpdateAll();
            Frames(1, seconds);
        }
    }
    static std::vector<AudioPlayer*> Playing(AudioManager& manager) {
        std::vector<AudioPlayer*> playing;
        for (const auto& component : manager.GetObject().GetComponents())
            if (auto* player = dynamic_cast<AudioPlayer*>(component.get()); player && player->IsPlaying())
                playing.push_back(player);
        return playing;
    }
};

TEST_F(AudioManagerTest, PlaysAsConfigured) {
    AudioManager& manager = Start();
    manager.PlayEffect("Plain");
    manager.PlayEffect("Varied", true);
    const auto playing = Playing(manager);
    ASSERT_EQ(playing.size(), 2u);
    EXPECT_EQ(playing[0]->GetClip()->GetName(), "UI_Next");
    EXPECT_FLOAT_EQ(playing[0]->GetVolume(), 0.5f);
    EXPECT_FLOAT_EQ(playing[0]->GetPitch(), 1.25f);
    EXPECT_NEAR(playing[1]->GetPitch(), 1, 0.1001);
    Steps(30, 0.1);
    EXPECT_EQ(Playing(manager), std::vector{playing[1]});  // the loop goes on
    manager.StopEffect("Varied");
    EXPECT_TRUE(Playing(manager).empty());
}

TEST_F(AudioManagerTest, SaysWhyASoundIsRefused) {
    LogWatch log;
    AudioManager& manager = Start();
    EXPECT_EQ(log.Take(), "Unable to load audio clip resource \"NoSuchFile\".");
    manager.PlayEffect("Unknown");
    EXPECT_EQ(log.Take(), "Unknown does not have an audio config.");
    manager.PlayEffect("Lost");
    EXPECT_EQ(log.Take(), "Lost has not been added.");
    manager.PlayEffect("Rare");
    Steps(1, 0.3);
    manager.PlayEffect("Rare");
    EXPECT_EQ(log.Take(), "Rare cannot be played, not enough time has passed since last playing this sound.");
    Steps(1, 0.25);  // the refused play has not begun the wait anew
    manager.PlayEffect("Rare");
    manager.PlayEffect("Unknown", false, true);
    EXPECT_EQ(log.Take(), "");
}

TEST_F(AudioManagerTest, PlaysTwelveEffectsAtOnceAndReusesTheirPlayers) {
    AudioManager& manager = Start();
    for (int i = 0; i < 13; ++i)
        manager.PlayEffect("Plain");
    EXPECT_EQ(Playing(manager).size(), AudioManager::MAX_SOURCES);
    Steps(10, 0.1);
    EXPECT_TRUE(Playing(manager).empty());
    const size_t components = manager.GetObject().GetComponents().size();
    manager.PlayEffect("Plain");
    EXPECT_EQ(Playing(manager).size(), 1u);
    EXPECT_EQ(manager.GetObject().GetComponents().size(), components);
}

TEST_F(AudioManagerTest, MusicFadesOutBeforeTheNextTrackFadesIn) {
    AudioManager& manager = Start();
    manager.PlayMusic(MusicName::GameboardDefault, true, 5);
    AudioPlayer& first = *manager.GetMusicSource(MusicName::GameboardDefault);
    AudioPlayer& second = *manager.GetMusicSource(MusicName::GameboardSpring);
    EXPECT_NEAR(first.GetTime(), 5, 0.01);
    Steps(30);
    EXPECT_NEAR(first.GetVolume(), 0.5, 0.05);
    Steps(40);
    EXPECT_EQ(first.GetVolume(), 1);

    manager.PlayMusic(MusicName::GameboardSpring, true, 5);
    Steps(30);
    EXPECT_NEAR(first.GetVolume(), 0.5, 0.05);
    EXPECT_FALSE(second.IsPlaying());
    EXPECT_EQ(manager.GetActiveMusicName(), MusicName::None);
    Steps(35);
    EXPECT_FALSE(first.IsPlaying());
    EXPECT_TRUE(second.IsPlaying());
    EXPECT_LT(second.GetTime(), 0.2);
    Steps(65);
    EXPECT_EQ(second.GetVolume(), 1);
}

TEST_F(AudioManagerTest, TheLastWishForMusicHolds) {
    AudioManager& manager = Start();
    manager.PlayMusic(MusicName::GameboardDefault, false);
    manager.PlayMusic(MusicName::GameboardSpring, true);
    Steps(20);
    manager.PlayMusic(MusicName::GameboardWinter, true);
    Steps(200);
    EXPECT_EQ(manager.GetActiveMusicName(), MusicName::GameboardWinter);
    EXPECT_FALSE(manager.GetMusicSource(MusicName::GameboardDefault)->IsPlaying());
    EXPECT_FALSE(manager.GetMusicSource(MusicName::GameboardSpring)->IsPlaying());
}

TEST_F(AudioManagerTest, MutesByMixerAndMusicPlayers) {
    AudioManager& manager = Start();
    const auto& mixer = *manager.GetObject().GetComponentInChildren<AudioMixer>();
    manager.MuteMusic(true);
    EXPECT_EQ(mixer.GetVolume("MusicVolume"), -80);
    EXPECT_TRUE(manager.GetMusicSource(MusicName::GameboardAutumn)->IsMuted());
    EXPECT_EQ(mixer.GetVolume("EffectsVolume"), 0);
    manager.MuteEffects(true);
    manager.MuteMusic(false);
    EXPECT_EQ(mixer.GetVolume("MusicVolume"), 0);
    EXPECT_FALSE(manager.GetMusicSource(MusicName::GameboardAutumn)->IsMuted());
    EXPECT_EQ(mixer.GetVolume("EffectsVolume"), -80);
}

TEST_F(AudioManagerTest, TheEnvironmentCanOnlySwitchSoundOff) {
    WriteContent("data/config/environment.json", R"({"audio": {"muteMusic": true, "muteEffects": false}})");
    auto& settings = PlayerPrefsManager::instance();
    settings.SetMuteEffects(true);
    AudioManager& manager = Start();
    EXPECT_TRUE(settings.GetMuteMusic());
    EXPECT_TRUE(settings.GetMuteEffects());
    EXPECT_TRUE(manager.GetMusicSource(MusicName::GameboardDefault)->IsMuted());
}

// What ships: every sound can be played, and is found by its own name.
TEST(AudioContentTest, EverySoundHasItsFile) {
    AudioLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/sounds");
    std::ifstream file(WENDLOW_SOURCE_DIR "/content/config/AudioConfig.json");
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    const auto config = ReadJsonObject(Type::Of<AudioConfig>(), text);
    const auto& clips = static_cast<const AudioConfig&>(*config).clips;
    EXPECT_GT(clips.size(), 40u);
    for (const AudioClipConfig& each : clips) {
        EXPECT_EQ(each.clip, each.name);
        AudioClip* clip = AudioLibrary::Find(each.clip);
        ASSERT_TRUE(clip) << each.clip;
        EXPECT_GT(clip->GetDuration(), 0) << each.clip;
        EXPECT_GT(each.volume, 0) << each.clip;
    }
}

}  // namespace

}  // namespace wendlow
