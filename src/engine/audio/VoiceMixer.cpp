#include "engine/audio/VoiceMixer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/VorbisReader.h"

namespace wendlow {

namespace {

VoiceMixer* s_current = nullptr;

// Many sounds at once get denser, not harsh.
float Soften(float sample) {
    constexpr float KNEE = 0.8f;
    const float size = std::abs(sample);
    return size <= KNEE ? sample : std::copysign(KNEE + (1 - KNEE) * std::tanh((size - KNEE) / (1 - KNEE)), sample);
}

}  // namespace

VoiceMixer::VoiceMixer() : m_previous(std::exchange(s_current, this)) {}

VoiceMixer::~VoiceMixer() {
    s_current = m_previous;
}

VoiceMixer* VoiceMixer::Current() {
    return s_current;
}

VoiceMixer::Voice VoiceMixer::Start(AudioClip& clip, double seconds, const Settings& settings,
                                    std::shared_ptr<const std::atomic<float>> group) {
    clip.Load();
    std::unique_ptr<VorbisReader> stream;
    if (clip.IsStreamed()) {
        stream = std::make_unique<VorbisReader>();
        if (stream->Open(clip.m_packed))
            return {};
        stream->Seek(static_cast<int64_t>(seconds * clip.m_rate));
    } else if (clip.m_samples.empty()) {
        return {};
    }

    const std::lock_guard lock(m_mutex);
    const auto slot = std::find_if(m_slots.begin(), m_slots.end(), [](const Slot& each) { return !each.active; });
    if (slot == m_slots.end())
        return {};
    slot->active = true;
    slot->stopping = false;
    slot->settings = settings;
    slot->group = std::move(group);
    slot->gain = slot->GetTargetGain();
    slot->speed = static_cast<double>(clip.m_rate) / RATE;
    slot->channels = clip.m_channels;
    slot->stream = std::move(stream);
    if (slot->stream) {
        slot->streamed.assign((STREAM_PIECE + 1) * clip.m_channels, 0);
        slot->piece = slot->streamed.data();
        slot->pieceFrames = 0;
        slot->position = 1;  // behind the frame that a piece takes over from the one before
    } else {
        slot->piece = clip.m_samples.data();
        slot->pieceFrames = clip.m_frames;
        slot->position = std::floor(seconds * clip.m_rate);
    }
    Voice voice;
    voice.m_slot = slot - m_slots.begin();
    voice.m_use = slot->use = std::max(1u, slot->use + 1);
    return voice;
}

VoiceMixer::Slot* VoiceMixer::Find(Voice voice) {
    Slot& slot = m_slots[voice.m_slot];
    return voice.IsValid() && slot.active && slot.use == voice.m_use ? &slot : nullptr;
}

void VoiceMixer::Change(Voice voice, const Settings& settings) {
    const std::lock_guard lock(m_mutex);
    if (Slot* slot = Find(voice))
        slot->settings = settings;
}

void VoiceMixer::Stop(Voice voice) {
    const std::lock_guard lock(m_mutex);
    if (Slot* slot = Find(voice))
        slot->stopping = true;
}

void VoiceMixer::Mix(std::span<float> samples) {
    std::fill(samples.begin(), samples.end(), 0.f);
    const std::lock_guard lock(m_mutex);
    for (Slot& slot : m_slots)
        if (slot.active)
            slot.Mix(samples);
    for (float& sample : samples)
        sample = Soften(sample);
}

float VoiceMixer::Slot::GetTargetGain() const {
    return stopping ? 0 : settings.volume * (group ? group->load() : 1.f);
}

void VoiceMixer::Slot::Mix(std::span<float> samples) {
    const float target = GetTargetGain();
    const float gainStep = (target - gain) / static_cast<float>(samples.size() / 2);
    while (!samples.empty()) {
        if (position >= static_cast<double>(pieceFrames) && !NextPiece()) {
            active = false;
            return;
        }
        samples = samples.subspan(channels == 1 ? MixPiece<1>(samples, gainStep) : MixPiece<2>(samples, gainStep));
    }
    gain = target;
    active = !stopping;
}

// To the end of the piece or of the mixture; returns how many samples that were.
template <int CHANNELS>
size_t VoiceMixer::Slot::MixPiece(std::span<float> samples, float gainStep) {
    const double step = speed * settings.pitch;
    size_t done = 0;
    for (; done < samples.size() && position < static_cast<double>(pieceFrames); done += 2, position += step) {
        const auto frame = static_cast<int64_t>(position);
        const auto between = static_cast<float>(position - static_cast<double>(frame));
        const int16_t* here = piece + frame * CHANNELS;
        const auto sample = [&](int channel) {
            return static_cast<float>(here[channel]) +
                   between * static_cast<float>(here[channel + CHANNELS] - here[channel]);
        };
        const float factor = gain / 32768;
        samples[done] += sample(0) * factor;
        samples[done + 1] += sample(CHANNELS - 1) * factor;
        gain += gainStep;
    }
    return done;
}

// False at the end of the sound.
bool VoiceMixer::Slot::NextPiece() {
    position -= static_cast<double>(pieceFrames);
    if (!stream)
        return settings.loop;
    // The frame between this piece and the next belongs to both.
    std::copy_n(streamed.begin() + pieceFrames * channels, channels, streamed.begin());
    pieceFrames = stream->Read(streamed.data() + channels, STREAM_PIECE);
    if (pieceFrames == 0 && settings.loop) {
        stream->Seek(0);
        pieceFrames = stream->Read(streamed.data() + channels, STREAM_PIECE);
    }
    return pieceFrames > 0;
}

}  // namespace wendlow
