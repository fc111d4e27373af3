/*
 * Checks sound without a loudspeaker. With no VoiceMixer around, a player follows the scene's
 * clock; the other tests create a VoiceMixer first, let the player find it, and measure the
 * samples it mixes. Every call of Loudest or Mix moves the mixture on, so the order of the calls
 * is the order in time. Further tests cover broken files, memory use and the seam of a loop.
 */
#include "engine/audio/AudioPlayer.h"

#include <filesystem>
#include <fstream>

#include "BuildPaths.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLibrary.h"
#include "tests/support/Allocations.h"
#include "tests/support/LogWatch.h"
#include "tests/support/SceneFixture.h"

namespace wendlow {

namespace {

const std::string SOUNDS = WENDLOW_SOURCE_DIR "/content/sounds/";

// Loudest sample of the next stretch of the mixture.
float Loudest(VoiceMixer& voices, double seconds) {
    // Two samples, left and right, for each step of RATE: a tenth of a second takes RATE / 10 * 2
    // of them.
    std::vector<float> samples(static_cast<size_t>(seconds * VoiceMixer::RATE) * 2);
    voices.Mix(samples);
    float loudest = 0;
    for (const float sample : samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

class AudioPlayerTest : public SceneFixture {
protected:
    AudioClip effect{"UI_Next", SOUNDS + "UI_Next.ogg"};
    AudioClip music{"GameboardWinter", SOUNDS + "GameboardWinter.ogg"};

    AudioPlayer& Create(AudioClip& clip) {
        auto& player = SceneObject::Create("Player").AddComponent<AudioPlayer>();
        player.SetClip(&clip);
        return player;
    }
};

}  // namespace

TEST_F(AudioPlayerTest, WithoutADeviceThePlayerFollowsTheClock) {
    AudioPlayer& player = Create(effect);
    const double length = effect.GetDuration();
    player.Play();
    Frames(1, length - 0.05);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(player.GetTime(), length - 0.05, 1e-6);
    Frames(1, 0.1);
    EXPECT_FALSE(player.IsPlaying());

    player.SetPitch(2);
    player.Play();
    Frames(1, length * 0.45);
    EXPECT_TRUE(player.IsPlaying());
    player.SetPitch(0.5f);  // the last tenth takes a fifth of the length
    // At double pitch 0.45 of the length has played 0.9 of the clip. Half pitch adds 0.075 here,
    // which makes 0.975, and 0.05 in the next frame, which goes past the end.
    Frames(1, length * 0.15);
    EXPECT_TRUE(player.IsPlaying());
    Frames(1, length * 0.1);
    EXPECT_FALSE(player.IsPlaying());

    player.SetPitch(1);
    player.SetLooping(true);
    player.Play();
    // Three whole rounds and a half, so the time must read half the length and not 3.5.
    Frames(1, length * 3.5);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(player.GetTime(), length / 2, 1e-6);
    player.SetEnabled(false);
    EXPECT_FALSE(player.IsPlaying());
    // A disabled player doesn't start, even when asked to.
    player.Play();
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(AudioPlayerTest, ABrokenFileIsNamedOnceAndPlaysAsSilence) {
    const std::string folder = testing::TempDir() + "sounds/";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "Garbage.ogg") << "this is no sound";
    std::ofstream(folder + "Empty.ogg");
    std::filesystem::copy_file(SOUNDS + "UI_Next.ogg", folder + "Cut.ogg",
                               std::filesystem::copy_options::overwrite_existing);
    // Leaves a genuine beginning whose rest is missing, unlike the garbage and the empty file.
    std::filesystem::resize_file(folder + "Cut.ogg", 1500);

    VoiceMixer voices;
    for (const char* file : {"Garbage.ogg", "Empty.ogg", "Cut.ogg", "Missing.ogg"}) {
        AudioClip clip(file, folder + file);
        AudioPlayer& player = Create(clip);
        LogWatch log;
        player.Play();
        // The second attempt must fail without a second message.
        player.Play();
        EXPECT_FALSE(player.IsPlaying());
        ASSERT_EQ(log.messages.size(), 1u) << file;
        EXPECT_NE(log.messages[0].find(folder + file), std::string::npos);
        // The clip ends with this pass of the loop while the player's object stays in the scene,
        // so it must let go of it first.
        player.SetClip(nullptr);
    }
    EXPECT_EQ(Loudest(voices, 0.1), 0);
}

TEST_F(AudioPlayerTest, DamageInsideAFileDoesNoHarm) {
    std::ifstream original(SOUNDS + "UI_Next.ogg", std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(original), {}};
    const std::string file = testing::TempDir() + "Damaged.ogg";
    VoiceMixer voices;
    for (size_t place = 0; place < bytes.size(); place += 311) {
        std::string damaged = bytes;
        // XOR with 0x55 flips four bits, so the byte changes whatever it was. Each round damages a
        // single place of a fresh copy.
        damaged[place] = static_cast<char>(damaged[place] ^ 0x55);
        std::ofstream(file, std::ios::binary) << damaged;
        AudioClip clip("Damaged", file);
        // Whether the clip still plays is left open; the test only asks that starting, mixing and
        // stopping get through.
        const VoiceMixer::Voice voice = voices.Start(clip, 0, {}, nullptr);
        Loudest(voices, 0.1);
        voices.Stop(voice);
        Loudest(voices, 0.01);
    }
}

TEST_F(AudioPlayerTest, MuteAndGroupReachTheLoudspeakerWithoutClicks) {
    VoiceMixer voices;
    auto& mixer = SceneObject::Create("Mixer").AddComponent<AudioMixer>();
    auto& group = SceneObject::Create("Effects", &mixer.GetObject()).AddComponent<AudioGroup>();
    group.volumeParameter = "EffectsVolume";
    AudioPlayer& player = Create(music);
    player.SetGroup(&group);
    player.Play();
    const float full = Loudest(voices, 0.5);
    // Makes sure that there is something to hear, or the silence below would prove nothing.
    EXPECT_GT(full, 0.05f);

    const auto silent = [&] {
        // The first 0.02 seconds must still sound, since a sudden cut would click; after them
        // every sample must be exactly 0. The fade therefore has to end within this stretch.
        EXPECT_GT(Loudest(voices, 0.02), 0);
        return Loudest(voices, 0.2) == 0;
    };
    player.SetMuted(true);
    EXPECT_TRUE(silent());
    player.SetMuted(false);
    EXPECT_GT(Loudest(voices, 0.5), 0.05f);
    EXPECT_TRUE(mixer.SetVolume("EffectsVolume", -80));
    EXPECT_TRUE(silent());
    // Silence doesn't stop the music: it plays on unheard.
    EXPECT_TRUE(player.IsPlaying());

    LogWatch log;
    EXPECT_FALSE(mixer.SetVolume("Unknown", 0));
    EXPECT_EQ(log.messages.size(), 1u);
}

TEST_F(AudioPlayerTest, PlayingAnEffectAllocatesNothing) {
    VoiceMixer voices;
    AudioPlayer& player = Create(effect);
    // Loading allocates, so it has to happen before the count begins.
    effect.Load();
    std::array<float, 2048> samples;
    const Allocations allocations;
    for (int i = 0; i < 100; ++i) {
        // Pitches from 1 to 1.99 make each start a different one.
        player.SetPitch(1 + 0.01f * static_cast<float>(i));
        player.Play();
        voices.Mix(samples);
    }
    EXPECT_EQ(allocations.Count(), 0u);
}

// Its tail runs on into its head, so the seam must be as smooth as any other place.
TEST_F(AudioPlayerTest, MusicLoopsWithoutASeam) {
    VoiceMixer voices;
    AudioPlayer& player = Create(music);
    player.SetLooping(true);
    player.SetTime(music.GetDuration() - 0.5);
    player.Play();
    std::vector<float> samples(VoiceMixer::RATE * 2);
    voices.Mix(samples);
    const auto roughest = [&](size_t from, size_t to) {
        float most = 0;
        // Compares each left sample with its neighbours: an even slope like 0.1, 0.2, 0.3 gives 0,
        // a jump like 0.1, 0.2, 0.9 gives 0.6. It reads two steps ahead, so `to` may be at most
        // RATE - 2.
        for (size_t i = from * 2; i < to * 2; i += 2)
            most = std::max(most, std::abs(samples[i] - 2 * samples[i + 2] + samples[i + 4]));
        return most;
    };
    // The music started half a second before its end, so the seam lies in the middle of the mixed
    // second.
    const size_t seam = VoiceMixer::RATE / 2;
    EXPECT_LE(roughest(seam - 5, seam + 5), roughest(0, seam - 5));
    // Rules out that the seam is smooth only because nothing follows it.
    EXPECT_GT(roughest(seam + 5, VoiceMixer::RATE - 2), 0);
}

}  // namespace wendlow
