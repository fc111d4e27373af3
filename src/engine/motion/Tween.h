#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "engine/base/Vector.h"
#include "engine/motion/Ease.h"

namespace wendlow {

class Curve;
class SceneObject;

enum class TweenLoop : uint8_t { Restart, PingPong };
enum class MoveSpace : uint8_t { Anchored, Local, World };

// A running change of a value or of an object over time, and a handle to it. Handles are cheap to copy, and one whose
// tween has ended or was never started does nothing.
//
//     Tween::Scale(GetObject(), 1.2f, 0.3f).SetEase(Ease::OutBack).SetDelay(0.1f).OnComplete([this] { Show(); });
//
// A tween starts from what the object shows when its delay is over. It moves once per frame, on game time unless it is
// told otherwise, also while its object is inactive, and ends quietly when the object is destroyed.
class Tween {
public:
    static constexpr int ENDLESS = -1;

    Tween() = default;

    // `step` gets the value. The tween ends with its owner.
    static Tween Value(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> step);
    static Tween Scale(SceneObject& object, Vec2 to, float seconds);
    static Tween Scale(SceneObject& object, float to, float seconds) { return Scale(object, Vec2{to, to}, seconds); }
    static Tween Move(SceneObject& object, Vec2 to, float seconds, MoveSpace space = MoveSpace::Anchored);
    static Tween MoveX(SceneObject& object, float to, float seconds, MoveSpace space = MoveSpace::Anchored);
    static Tween MoveY(SceneObject& object, float to, float seconds, MoveSpace space = MoveSpace::Anchored);
    // Along a cubic curve in the world: start, two control points, end.
    static Tween Follow(SceneObject& object, const std::array<Vec2, 4>& path, float seconds);
    // In degrees, not shortened: from 0 to 360 is a full turn.
    static Tween Rotate(SceneObject& object, float to, float seconds);
    // The colour of what the object itself draws.
    static Tween Tint(SceneObject& object, Color to, float seconds);
    // The opacity of its group when it has one, else of what it draws itself, else of all below it.
    static Tween Fade(SceneObject& object, float to, float seconds);

    Tween SetEase(Ease ease) const;
    // Over the curve's whole duration, whatever that is; its values are shares of the way.
    Tween SetEase(const Curve& curve) const;
    Tween SetDelay(float seconds) const;
    // A pass is one way: there and back are two.
    Tween SetLoop(TweenLoop loop, int passes = ENDLESS) const;
    // Not slowed or stopped by the time scale.
    Tween SetRealTime(bool realTime = true) const;
    // Called after each step, with the value or, when an object changes, the share of the way.
    Tween OnStep(std::function<void(float)> step) const;
    // Called at the end, but not when the tween is cancelled.
    Tween OnComplete(std::function<void()> complete) const;

    void Pause() const { SetPaused(true); }
    void Resume() const { SetPaused(false); }
    // Where it is in the present pass, and which way it goes: tweens with the same values move in step.
    Tween SetElapsed(float seconds) const;
    Tween SetBackwards(bool backwards) const;

    bool IsRunning() const;  // also while it waits or is paused
    void Cancel() const;
    static void CancelAll(const SceneObject& object);

    // Once per frame, before the scene's update.
    static void UpdateAll();
    static size_t GetRunningCount();

private:
    friend class TweenPool;
    Tween(uint32_t slot, uint32_t use) : m_slot(slot), m_use(use) {}
    void SetPaused(bool paused) const;

    uint32_t m_slot = 0;
    uint32_t m_use = 0;  // slots are used again; 0 is never
};

}  // namespace wendlow
