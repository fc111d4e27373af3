#include "engine/audio/AudioClip.h"

#include <fmt/format.h>

#include <iterator>

#include "engine/audio/VoiceMixer.h"
#include "engine/audio/VorbisReader.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace wendlow {

void AudioClip::Load() {
    if (m_loaded)
        return;
    m_loaded = true;
    if (const char* reason = Read()) {
        m_frames = 0;
        Log::Error(fmt::format("Sound {}: {}.", m_file, reason));
    }
}

double AudioClip::GetDuration() {
    Load();
    return m_frames > 0 ? static_cast<double>(m_frames) / m_rate : 0;
}

const char* AudioClip::Read() {
    const auto bytes = ReadFileBytes(m_file);
    if (!bytes)
        return "no such file";
    std::vector<uint8_t> packed(bytes->begin(), bytes->end());
    VorbisReader reader;
    if (const char* reason = reader.Open(packed))
        return reason;
    m_rate = reader.GetRate();
    m_channels = reader.GetChannels();
    m_frames = reader.GetFrames();
    if (!VoiceMixer::Current())  // nobody will hear it
        return nullptr;
    if (static_cast<double>(m_frames) > LONGEST_UNPACKED * m_rate) {
        m_packed = std::move(packed);
        return nullptr;
    }
    m_samples.resize((m_frames + 1) * m_channels);
    reader.Read(m_samples.data(), static_cast<int>(m_frames));
    std::copy_n(m_samples.begin(), m_channels, m_samples.end() - m_channels);
    return nullptr;
}

}  // namespace wendlow
