#pragma once

#include <cstdint>

#include "engine/audio/VoiceMixer.h"

namespace wendlow {

// The machine's loudspeaker. Without one the program runs on in silence.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    void SetPaused(bool paused);

private:
    void Open();
    static void Fill(void* device, uint8_t* bytes, int size);

    VoiceMixer m_voices;
    uint32_t m_device = 0;
};

}  // namespace wendlow
