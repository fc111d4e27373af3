#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/reflection/Describe.h"
#include "engine/ui/Graphic.h"

namespace wendlow {

struct Sprite;

// Throws out small pictures that fly, turn and fade. They come from all over the rectangle of its object. An effect of
// several emitters has them on objects below the first; playing, stopping and clearing reach them too. Its colour is
// that of new particles.
//
//     <ParticleEmitter width="40" height="40" sprite="Spark" burst="12" life="0.4 0.8" speed="150 300"
//         acceleration="0 -400" size="20 32" alphaOverLife="0.7 1, 1 0"/>
class ParticleEmitter : public Graphic {
public:
    ParticleEmitter() { touchable = false; }

    void Play();                                  // goes on when it plays already
    void Stop();                                  // those in the air fly on
    void Clear();                                 // at once
    bool IsPlaying() const { return m_playing; }  // new ones may still come
    bool IsAlive() const { return m_playing || !m_particles.empty(); }
    float GetDuration() const { return duration; }
    // The same seed gives the same picture each time; 0 gives another one each time. From the next Play on.
    void SetSeed(uint32_t value) { seed = value; }
    // In place of the one that the view file names.
    void SetSprite(const Sprite* picture) { m_sprites.assign(1, picture); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTick(float deltaTime) override;
    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;

private:
    // Pairs are the least and the most of what each particle gets by chance.
    WENDLOW_DESCRIBE(ParticleEmitter, (Graphic),
                     (sprite, duration, loop, playOnEnable, realTime, seed, rate, burst, life, direction, spread, speed,
                      acceleration, drag, size, sizeOverLife, alphaOverLife, angle, spin, secondColor, additive,
                      staysBehind))

    std::string sprite;  // several names: any of them
    float duration = 1;  // how long new ones come
    bool loop = false;
    bool playOnEnable = true;
    bool realTime = false;  // moves on while the game stands still
    uint32_t seed = 0;
    float rate = 0;        // in a second
    int burst = 0;         // at once, at the start of each round
    Vec2 life{0.6f, 1};    // seconds
    float direction = 90;  // degrees, counter-clockwise from the right
    float spread = 360;    // around the direction
    Vec2 speed{100, 200};
    Vec2 acceleration;
    float drag = 0;            // share of the speed lost in a second
    Vec2 size{24, 32};         // height of the picture
    std::string sizeOverLife;  // curves over the life, from 0 to 1
    std::string alphaOverLife;
    Vec2 angle;                           // degrees
    Vec2 spin;                            // degrees in a second
    Color secondColor{255, 255, 255, 0};  // unless transparent, colours lie between the two
    bool additive = false;
    bool staysBehind = false;  // when the object moves, particles stay where they came out

    struct Particle {
        Vec2 position, velocity;
        float age, life, size, angle, spin;
        Color color;
        uint32_t picture;
    };

    template <class Action>
    void ForAll(Action action);
    void Begin();
    void Emit(int count);
    void Move(float seconds);
    float Chance();
    float Between(Vec2 range) { return range.x + (range.y - range.x) * Chance(); }

    std::vector<const Sprite*> m_sprites;
    Curve m_size{1};
    Curve m_alpha{1};
    std::vector<Particle> m_particles;
    bool m_playing = false;
    float m_elapsed = 0;
    float m_owed = 0;  // particles that the rate has not yet given
    uint32_t m_chance = 1;
};

}  // namespace wendlow
