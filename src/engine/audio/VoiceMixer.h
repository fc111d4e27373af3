#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace wendlow {

class AudioClip;
class VorbisReader;

// Adds up all that sounds at the same time. The program controls the voices; the sound device takes the mixture, on a
// thread of its own. Starting the voice of an unpacked clip allocates nothing.
class VoiceMixer {
public:
    static constexpr int RATE = 44100;
    static constexpr size_t VOICES = 24;

    VoiceMixer();
    ~VoiceMixer();
    VoiceMixer(const VoiceMixer&) = delete;
    VoiceMixer& operator=(const VoiceMixer&) = delete;
    static VoiceMixer* Current();  // null: nobody listens

    // A handle to what was started; once that has ended it does nothing.
    class Voice {
    public:
        bool IsValid() const { return m_use != 0; }

    private:
        friend class VoiceMixer;
        size_t m_slot = 0;
        uint32_t m_use = 0;
    };
    struct Settings {
        float volume = 1;
        float pitch = 1;
        bool loop = false;
    };

    // Invalid when too many sound already. The group's gain comes on top, as it is at each moment.
    Voice Start(AudioClip& clip, double seconds, const Settings& settings,
                std::shared_ptr<const std::atomic<float>> group);
    void Change(Voice voice, const Settings& settings);
    void Stop(Voice voice);  // without a click

    // The next frames, left and right in turn.
    void Mix(std::span<float> samples);

private:
    // A voice walks through pieces of its clip: the whole of an unpacked one, a short stretch of a stream.
    struct Slot {
        uint32_t use = 0;
        bool active = false;
        bool stopping = false;
        Settings settings;
        std::shared_ptr<const std::atomic<float>> group;
        float gain = 0;  // at the end of the last mixture

        std::unique_ptr<VorbisReader> stream;
        std::vector<int16_t> streamed;
        const int16_t* piece = nullptr;  // one frame longer than pieceFrames
        int64_t pieceFrames = 0;
        double position = 0;  // frames from the start of the piece
        double speed = 1;     // frames of the clip for one of the mixture, at pitch 1
        int channels = 1;

        float GetTargetGain() const;
        void Mix(std::span<float> samples);
        template <int CHANNELS>
        size_t MixPiece(std::span<float> samples, float gainStep);
        bool NextPiece();
    };

    static constexpr int STREAM_PIECE = 4096;

    Slot* Find(Voice voice);

    VoiceMixer* m_previous;
    std::mutex m_mutex;
    std::array<Slot, VOICES> m_slots;
};

}  // namespace wendlow
