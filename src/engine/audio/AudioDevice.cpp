#include "engine/audio/AudioDevice.h"

#include <SDL2/SDL.h>
#include <fmt/format.h>

#include "engine/base/Log.h"

namespace wendlow {

AudioDevice::AudioDevice() {
    SDL_AudioSpec wanted{};
    wanted.freq = VoiceMixer::RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = &Fill;
    wanted.userdata = this;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (m_device == 0)
        Log::Info(fmt::format("No sound: {}.", SDL_GetError()));
    SetPaused(false);
}

AudioDevice::~AudioDevice() {
    if (m_device != 0)
        SDL_CloseAudioDevice(m_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::SetPaused(bool paused) {
    if (m_device != 0)
        SDL_PauseAudioDevice(m_device, paused);
}

void AudioDevice::Fill(void* device, uint8_t* bytes, int size) {
    static_cast<AudioDevice*>(device)->m_voices.Mix({reinterpret_cast<float*>(bytes), size / sizeof(float)});
}

}  // namespace wendlow
