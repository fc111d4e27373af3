#pragma once

#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <span>

namespace wendlow {

// Unpacks an OGG file that lies in memory.
class VorbisReader {
public:
    // Null or the reason why it can't be played. The bytes must outlive the reader.
    const char* Open(std::span<const uint8_t> file);
    VorbisReader() = default;
    VorbisReader(const VorbisReader&) = delete;
    VorbisReader& operator=(const VorbisReader&) = delete;
    ~VorbisReader();

    int GetRate() const { return m_rate; }
    int GetChannels() const { return m_channels; }
    int64_t GetFrames() const { return m_frames; }

    // As many frames as there are, up to `frames`. Damaged places are left out.
    int Read(int16_t* samples, int frames);
    void Seek(int64_t frame);

private:
    static size_t ReadBytes(void* target, size_t size, size_t count, void* reader);
    static int SeekBytes(void* reader, ogg_int64_t offset, int origin);
    static long TellBytes(void* reader);

    std::span<const uint8_t> m_file;
    size_t m_offset = 0;
    OggVorbis_File m_vorbis{};
    bool m_open = false;
    int m_rate = 0;
    int m_channels = 0;
    int64_t m_frames = 0;
};

}  // namespace wendlow
