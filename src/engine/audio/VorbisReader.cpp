#include "engine/audio/VorbisReader.h"

#include <cstring>

namespace wendlow {

const char* VorbisReader::Open(std::span<const uint8_t> file) {
    if (file.empty())
        return "empty";
    m_file = file;
    const ov_callbacks memory{&ReadBytes, &SeekBytes, nullptr, &TellBytes};
    if (ov_open_callbacks(this, &m_vorbis, nullptr, 0, memory) != 0)
        return "not a sound in OGG Vorbis format";
    m_open = true;
    const vorbis_info* info = ov_info(&m_vorbis, -1);
    m_rate = static_cast<int>(info->rate);
    m_channels = info->channels;
    m_frames = ov_pcm_total(&m_vorbis, -1);
    if (ov_streams(&m_vorbis) != 1 || m_channels > 2)
        return "neither mono nor stereo";
    if (m_rate < 8000 || m_rate > 192000 || m_frames <= 0)
        return "without sound in it";
    return nullptr;
}

VorbisReader::~VorbisReader() {
    if (m_open)
        ov_clear(&m_vorbis);
}

int VorbisReader::Read(int16_t* samples, int frames) {
    const int frameBytes = m_channels * 2;
    char* target = reinterpret_cast<char*>(samples);
    int missing = frames * frameBytes;
    while (missing > 0) {
        int section = 0;
        const long got = ov_read(&m_vorbis, target, missing, 0, 2, 1, &section);
        if (got == OV_HOLE)
            continue;
        if (got <= 0)
            break;
        target += got;
        missing -= static_cast<int>(got);
    }
    return frames - missing / frameBytes;
}

void VorbisReader::Seek(int64_t frame) {
    ov_pcm_seek(&m_vorbis, frame);
}

size_t VorbisReader::ReadBytes(void* target, size_t size, size_t count, void* source) {
    auto& reader = *static_cast<VorbisReader*>(source);
    const size_t bytes = std::min(size * count, reader.m_file.size() - reader.m_offset);
    std::memcpy(target, reader.m_file.data() + reader.m_offset, bytes);
    reader.m_offset += bytes;
    return size ? bytes / size : 0;
}

int VorbisReader::SeekBytes(void* source, ogg_int64_t offset, int origin) {
    auto& reader = *static_cast<VorbisReader*>(source);
    const auto size = static_cast<ogg_int64_t>(reader.m_file.size());
    if (origin == SEEK_CUR)
        offset += static_cast<ogg_int64_t>(reader.m_offset);
    else if (origin == SEEK_END)
        offset += size;
    if (offset < 0 || offset > size)
        return -1;
    reader.m_offset = static_cast<size_t>(offset);
    return 0;
}

long VorbisReader::TellBytes(void* source) {
    return static_cast<long>(static_cast<VorbisReader*>(source)->m_offset);
}

}  // namespace wendlow
