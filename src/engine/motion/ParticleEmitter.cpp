/*
 * Emits particles from the object's rectangle, moves them and draws them as pictures or plain
 * squares. OnCreated reads the texts and reserves the room; Begin starts the clock and the chance
 * sequence; OnTick then moves what is in the air and emits what the rate and the bursts owe.
 * Stopping ends only the emission, so particles live on until their age is up. Play, Stop and
 * Clear reach the emitters below as well.
 */
#include "engine/motion/ParticleEmitter.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_REGISTER(ParticleEmitter)

namespace {

// Far above what any picture needs.
constexpr float MOST_PARTICLES = 10'000;
constexpr float RADIANS = std::numbers::pi_v<float> / 180;

void ReadCurve(const SceneObject& object, const std::string& text, Curve& curve) {
    std::string problem;
    // An empty or broken text leaves the curve as it was.
    if (!text.empty() && !Curve::Parse(text, curve, problem))
        Log::Error("The particles of \"" + object.GetName() + "\": " + problem);
}

Color Mix(Color a, Color b, float share) {
    const auto mix = [share](uint8_t x, uint8_t y) {
        // The difference is taken as int and may be negative: from 200 to 100 at half the share
        // gives 150. The 0.5 rounds to the nearest.
        return static_cast<uint8_t>(static_cast<float>(x) + static_cast<float>(y - x) * share + 0.5f);
    };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

}  // namespace

void ParticleEmitter::OnCreated() {
    std::istringstream names(sprite);
    for (std::string name; names >> name;)
        m_sprites.push_back(SpriteAtlas::Get(name));
    ReadCurve(GetObject(), sizeOverLife, m_size);
    ReadCurve(GetObject(), alphaOverLife, m_alpha);
    // As many as can be in the air at once, so that playing allocates nothing.
    const float rounds = loop && duration > 0 ? std::ceil(life.y / duration) + 1 : 1;
    // With a rate of 10, a life of 2, a burst of 5 and a looping duration of 1, three bursts can
    // overlap: 20 + 15 + 1 = 36.
    const float count = std::ceil(rate * life.y) + static_cast<float>(burst) * rounds + 1;
    m_particles.reserve(static_cast<size_t>(std::clamp(count, 1.f, MOST_PARTICLES)));
}

void ParticleEmitter::OnEnabled() {
    Graphic::OnEnabled();
    if (playOnEnable)  // those below are enabled by themselves, after this one
        Begin();
}

void ParticleEmitter::OnDisabled() {
    Graphic::OnDisabled();
    m_playing = false;
    m_particles.clear();
}

// Acts on this emitter first and skips it in the list, so that none is handled twice.
template <class Action>
void ParticleEmitter::ForAll(Action action) {
    action(*this);
    for (ParticleEmitter* emitter : GetObject().GetComponentsInChildren<ParticleEmitter>())
        if (emitter != this)
            action(*emitter);
}

void ParticleEmitter::Play() {
    ForAll([](ParticleEmitter& emitter) { emitter.Begin(); });
}

void ParticleEmitter::Begin() {
    // An emitter that plays already goes on undisturbed.
    if (std::exchange(m_playing, true))
        return;
    m_elapsed = 0;
    m_owed = 0;
    // Set at each beginning, so a fixed seed repeats its sequence; 0 asks for a random one.
    m_chance = seed != 0 ? seed : static_cast<uint32_t>(Random::Next());
    Emit(burst);
}

void ParticleEmitter::Stop() {
    ForAll([](ParticleEmitter& emitter) { emitter.m_playing = false; });
}

void ParticleEmitter::Clear() {
    ForAll([](ParticleEmitter& emitter) { emitter.m_particles.clear(); });
}

// From 0 to 1. Its own source, so that a seed always gives the same picture.
float ParticleEmitter::Chance() {
    m_chance = m_chance * 747796405 + 2891336453;
    // The state alone is a linear congruential sequence, whose low bits repeat early; this mixes
    // the high bits into them.
    const uint32_t mixed = ((m_chance >> ((m_chance >> 28) + 4)) ^ m_chance) * 277803737;
    // 24 bits fit a float exactly, so the result stays below 1. Emit relies on that for its
    // picture index.
    return static_cast<float>((mixed >> 22 ^ mixed) >> 8) / 0x1p24f;
}

void ParticleEmitter::Emit(int count) {
    const Rect area = GetRect().GetLocalRect();
    // Stops at the reserved capacity; what doesn't fit is dropped and not made up for later. The
    // order of the Chance calls below decides what a seed looks like, so moving or adding one
    // changes the picture.
    for (int i = 0; i < count && m_particles.size() < m_particles.capacity(); ++i) {
        Particle& particle = m_particles.emplace_back();
        // In degrees, with the spread centred: direction 90 and spread 40 give 70 to 110.
        const float heading = (direction + spread * (Chance() - 0.5f)) * RADIANS;
        particle.position = {area.x + area.width * Chance(), area.y + area.height * Chance()};
        particle.velocity = Vec2{std::cos(heading), std::sin(heading)} * Between(speed);
        particle.age = 0;
        // Draw divides by the life, so it must not be 0.
        particle.life = std::max(Between(life), 0.001f);
        particle.size = Between(size);
        particle.angle = Between(angle);
        particle.spin = Between(spin);
        particle.color = secondColor.a == 0 ? color : Mix(color, secondColor, Chance());
        particle.picture = static_cast<uint32_t>(Chance() * static_cast<float>(m_sprites.size()));
        // Kept in world space, so the particle doesn't follow the object. Draw leaves out the
        // object's matrix in the same case; the two belong together.
        if (staysBehind)
            particle.position = GetRect().LocalToWorld(particle.position);
    }
}

void ParticleEmitter::OnTick(float deltaTime) {
    if (!IsAlive())
        return;
    const float seconds = realTime ? Clock::Current().GetUnscaledDeltaTime() : deltaTime;
    // Before the emission, so that new particles are first drawn at age 0, and also when stopped,
    // so that the remaining ones finish.
    Move(seconds);
    if (!m_playing)
        return;
    m_elapsed += seconds;
    m_owed += rate * seconds;
    // Only whole particles are emitted and the fraction is carried over: a rate of 10 at 60 ticks
    // a second gives one about every sixth tick.
    const float whole = std::floor(m_owed);
    m_owed -= whole;
    Emit(static_cast<int>(whole));
    if (m_elapsed < duration)
        return;
    m_playing = loop;
    m_elapsed = 0;
    if (loop)
        Emit(burst);
}

void ParticleEmitter::Move(float seconds) {
    // Exponential, so that the drag of two half steps equals that of a whole one.
    const float kept = std::exp(-drag * seconds);
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.velocity = (particle.velocity + acceleration * seconds) * kept;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    // Leaves only particles younger than their life, so the share in Draw stays below 1.
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleEmitter::Draw(DrawList& list, const Matrix& world, const Rect&) {
    ImageStyle style;
    style.additive = additive;
    for (const Particle& particle : m_particles) {
        const float share = particle.age / particle.life;
        const Sprite* picture = m_sprites.empty() ? nullptr : m_sprites[particle.picture];
        const float height = particle.size * m_size.Evaluate(share);
        // The size is the height, and the width follows the picture: 10 high with a picture of 64
        // by 32 is 20 wide. Without a picture it is a square.
        const float width = picture && picture->size.y > 0 ? height * picture->size.x / picture->size.y : height;
        const float sine = std::sin(particle.angle * RADIANS), cosine = std::cos(particle.angle * RADIANS);
        // Turns about the particle's middle, which is why the rectangle below is centred on 0.
        const Matrix place{cosine, sine, -sine, cosine, particle.position.x, particle.position.y};
        style.tint = particle.color.WithAlpha(static_cast<float>(particle.color.a) / 255 * m_alpha.Evaluate(share));
        const Rect rect{-width / 2, -height / 2, width, height};
        const Matrix frame = staysBehind ? place : world * place;
        if (picture)
            list.Image(frame, rect, picture, style);
        else
            list.Solid(frame, rect, style.tint);
    }
}

}  // namespace wendlow
