#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace wendlow {

// A sound file. Short ones, which play often, are unpacked when they are loaded; the others while they play.
class AudioClip {
public:
    AudioClip(std::string name, std::string file) : m_name(std::move(name)), m_file(std::move(file)) {}
    AudioClip(const AudioClip&) = delete;
    AudioClip& operator=(const AudioClip&) = delete;

    const std::string& GetName() const { return m_name; }
    // Only the first call does something. A file that can't be read is logged and plays as silence.
    void Load();
    double GetDuration();  // in seconds; 0 for silence
    bool IsStreamed() const { return !m_packed.empty(); }

private:
    friend class VoiceMixer;

    static constexpr double LONGEST_UNPACKED = 1.5;  // seconds

    const char* Read();

    std::string m_name;
    std::string m_file;
    bool m_loaded = false;
    int m_rate = 0;
    int m_channels = 0;
    int64_t m_frames = 0;
    std::vector<int16_t> m_samples;  // and the first frame once more, which follows the last in a loop
    std::vector<uint8_t> m_packed;
};

}  // namespace wendlow
