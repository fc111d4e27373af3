#include "engine/motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <vector>

#include "engine/motion/Appearance.h"
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"

namespace wendlow {

namespace {

enum class Target : uint8_t { Value, Scale, Move, MoveX, MoveY, Path, Rotation, Color, Alpha };

using Channels = std::array<float, 4>;

constexpr float MOST_PASSES = 1e6f;  // in one frame

Channels ToChannels(Color color) {
    return {float(color.r), float(color.g), float(color.b), float(color.a)};
}

Color ToColor(const Channels& channels) {
    const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.f, 255.f) + 0.5f); };
    return {byte(channels[0]), byte(channels[1]), byte(channels[2]), byte(channels[3])};
}

Vec2 GetPosition(const RectTransform& rect, MoveSpace space) {
    switch (space) {
        case MoveSpace::Anchored:
            return rect.GetAnchoredPosition();
        case MoveSpace::Local:
            return rect.GetLocalPosition();
        case MoveSpace::World:
            break;
    }
    return rect.GetWorldPosition();
}

void SetPosition(RectTransform& rect, MoveSpace space, Vec2 position) {
    switch (space) {
        case MoveSpace::Anchored:
            return rect.SetAnchoredPosition(position);
        case MoveSpace::Local:
            return rect.SetLocalPosition(position);
        case MoveSpace::World:
            return rect.SetWorldPosition(position);
    }
}

Vec2 PointOnCubic(const std::array<Vec2, 4>& path, float t) {
    const float rest = 1 - t;
    return path[0] * (rest * rest * rest) + path[1] * (3 * rest * rest * t) + path[2] * (3 * rest * t * t) +
           path[3] * (t * t * t);
}

struct RunningTween {
    uint32_t use = 0;
    bool running = false;
    bool paused = false;
    bool realTime = false;
    bool backwards = false;
    bool begun = false;
    bool eased = true;  // by `ease`, else by `curve`
    Target target = Target::Value;
    MoveSpace space = MoveSpace::Anchored;
    Ease ease = Ease::Linear;
    TweenLoop loop = TweenLoop::Restart;
    int passes = 1;
    float duration = 0;
    float delay = 0;
    float elapsed = 0;
    Ref<SceneObject> object;
    Appearance appearance;
    Channels from{}, to{};
    std::array<Vec2, 4> path{};
    Curve curve;
    std::function<void(float)> step;
    std::function<void()> complete;

    Channels Read() const;
    void Write(const Channels& value, float share);
    // Says whether it has reached its end.
    bool Advance(float seconds);
    void Show();
};

Channels RunningTween::Read() const {
    const RectTransform& rect = object->GetRect();
    const auto pair = [](Vec2 value) { return Channels{value.x, value.y}; };
    switch (target) {
        case Target::Scale:
            return pair(rect.GetScale());
        case Target::Move:
        case Target::MoveX:
        case Target::MoveY:
            return pair(GetPosition(rect, space));
        case Target::Rotation:
            return {rect.GetRotation()};
        case Target::Color:
            return ToChannels(appearance.GetColor());
        case Target::Alpha:
            return {appearance.GetAlpha()};
        case Target::Value:
        case Target::Path:
            break;
    }
    return from;
}

void RunningTween::Write(const Channels& value, float share) {
    if (target == Target::Value)
        return;
    RectTransform& rect = object->GetRect();
    switch (target) {
        case Target::Scale:
            return rect.SetScale(Vec2{value[0], value[1]});
        case Target::Move:
            return SetPosition(rect, space, {value[0], value[1]});
        case Target::MoveX:
            return SetPosition(rect, space, {value[0], GetPosition(rect, space).y});
        case Target::MoveY:
            return SetPosition(rect, space, {GetPosition(rect, space).x, value[1]});
        case Target::Path:
            return rect.SetWorldPosition(PointOnCubic(path, share));
        case Target::Rotation:
            return rect.SetRotation(value[0]);
        case Target::Color:
            return appearance.SetColor(ToColor(value));
        case Target::Alpha:
            return appearance.SetAlpha(value[0]);
        case Target::Value:
            return;
    }
}

bool RunningTween::Advance(float seconds) {
    const float rest = backwards ? elapsed : duration - elapsed;
    if (seconds < rest) {
        elapsed += backwards ? -seconds : seconds;
        return false;
    }
    // The end of this pass, and of however many more fit into the frame.
    const float beyond = duration > 0 ? std::min((seconds - rest) / duration, MOST_PASSES) : 0;
    const bool endless = passes < 0;
    const int ended = 1 + static_cast<int>(beyond);
    const bool finished = !endless && ended >= passes;
    const int turns = finished ? passes - 1 : ended;
    if (!endless)
        passes -= turns;
    if (loop == TweenLoop::PingPong && turns % 2 != 0)
        backwards = !backwards;
    const float share = finished ? 1 : beyond - std::floor(beyond);
    elapsed = duration * (backwards ? 1 - share : share);
    return finished;
}

void RunningTween::Show() {
    const float time = duration > 0 ? elapsed / duration : backwards ? 0.f : 1.f;
    const float share = eased ? ApplyEase(ease, time) : curve.Evaluate(time * curve.GetDuration());
    Channels value;
    for (size_t i = 0; i < value.size(); ++i)
        value[i] = share == 1 ? to[i] : from[i] + (to[i] - from[i]) * share;
    Write(value, share);
    if (step)
        step(target == Target::Value ? value[0] : share);
}

}  // namespace

// Slots never move and are used again, so that starting a tween allocates nothing. A slot whose tween ended during an
// update is freed after it, for its callbacks may still be running.
class TweenPool {
public:
    TweenPool() {
        m_slots.resize(ROOM);
        m_order.reserve(ROOM);
        for (uint32_t i = ROOM; i-- > 0;)
            m_free.push_back(i);
    }
    static TweenPool& Get() {
        static TweenPool* const pool = new TweenPool;  // outlives whoever still cancels at exit
        return *pool;
    }

    Tween Start(Target target, SceneObject& object, float seconds, Channels to = {}) {
        if (m_free.empty()) {
            m_free.push_back(static_cast<uint32_t>(m_slots.size()));
            m_slots.emplace_back();
        }
        const uint32_t index = m_free.back();
        m_free.pop_back();
        m_order.push_back(index);
        RunningTween& tween = m_slots[index];
        tween.use = ++m_uses;
        tween.running = true;
        tween.target = target;
        tween.object = &object;
        tween.duration = std::max(seconds, 0.f);
        tween.to = to;
        return Tween(index, tween.use);
    }

    RunningTween* Find(const Tween& tween) {
        RunningTween& slot = m_slots[tween.m_slot];
        return slot.running && slot.use == tween.m_use ? &slot : nullptr;
    }

    void CancelAll(const SceneObject& object) {
        for (const uint32_t index : m_order)
            if (m_slots[index].object.Get() == &object)
                m_slots[index].running = false;
        FreeEnded();
    }

    void Update() {
        const float gameStep = Clock::Current().GetDeltaTime(), realStep = Clock::Current().GetUnscaledDeltaTime();
        m_updating = true;
        for (size_t i = 0, count = m_order.size(); i < count; ++i) {
            RunningTween& tween = m_slots[m_order[i]];
            if (!tween.object)
                tween.running = false;
            else if (tween.running && !tween.paused)
                Update(tween, tween.realTime ? realStep : gameStep);
        }
        m_updating = false;
        FreeEnded();
    }

    void FreeEnded() {
        if (m_updating)
            return;
        m_updating = true;  // dropping a callback may cancel other tweens
        size_t kept = 0;
        for (size_t i = 0; i < m_order.size(); ++i) {
            const uint32_t index = m_order[i];
            if (m_slots[index].running) {
                m_order[kept++] = index;
                continue;
            }
            Reset(m_slots[index]);
            m_free.push_back(index);
        }
        m_order.resize(kept);
        m_updating = false;
    }

    size_t GetRunningCount() const {
        return static_cast<size_t>(
            std::count_if(m_order.begin(), m_order.end(), [this](uint32_t index) { return m_slots[index].running; }));
    }

private:
    static constexpr uint32_t ROOM = 550;

    static void Update(RunningTween& tween, float seconds) {
        if (tween.delay > 0) {
            tween.delay -= seconds;
            if (tween.delay > 0)
                return;
            seconds = -tween.delay;
        }
        if (!tween.begun) {
            tween.begun = true;
            if (tween.target == Target::Color || tween.target == Target::Alpha)
                tween.appearance = Appearance(*tween.object);
            tween.from = tween.Read();
        }
        const bool finished = tween.Advance(seconds);
        tween.Show();
        if (!finished || !tween.running)
            return;
        tween.running = false;
        if (tween.complete && tween.object)
            tween.complete();
    }

    // Leaves the curve's memory for the next user.
    static void Reset(RunningTween& tween) {
        Curve curve = std::move(tween.curve);
        tween = RunningTween();
        tween.curve = std::move(curve);
    }

    std::deque<RunningTween> m_slots;
    std::vector<uint32_t> m_free;
    std::vector<uint32_t> m_order;  // in which they were started
    uint32_t m_uses = 0;
    bool m_updating = false;
};

Tween Tween::Value(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> step) {
    const Tween tween = TweenPool::Get().Start(Target::Value, owner, seconds, {to});
    TweenPool::Get().Find(tween)->from = {from};
    return tween.OnStep(std::move(step));
}

Tween Tween::Scale(SceneObject& object, Vec2 to, float seconds) {
    return TweenPool::Get().Start(Target::Scale, object, seconds, {to.x, to.y});
}

Tween Tween::Move(SceneObject& object, Vec2 to, float seconds, MoveSpace space) {
    const Tween tween = TweenPool::Get().Start(Target::Move, object, seconds, {to.x, to.y});
    TweenPool::Get().Find(tween)->space = space;
    return tween;
}

Tween Tween::MoveX(SceneObject& object, float to, float seconds, MoveSpace space) {
    const Tween tween = Move(object, {to, 0}, seconds, space);
    TweenPool::Get().Find(tween)->target = Target::MoveX;
    return tween;
}

Tween Tween::MoveY(SceneObject& object, float to, float seconds, MoveSpace space) {
    const Tween tween = Move(object, {0, to}, seconds, space);
    TweenPool::Get().Find(tween)->target = Target::MoveY;
    return tween;
}

Tween Tween::Follow(SceneObject& object, const std::array<Vec2, 4>& path, float seconds) {
    const Tween tween = TweenPool::Get().Start(Target::Path, object, seconds, {1});
    TweenPool::Get().Find(tween)->path = path;
    return tween;
}

Tween Tween::Rotate(SceneObject& object, float to, float seconds) {
    return TweenPool::Get().Start(Target::Rotation, object, seconds, {to});
}

Tween Tween::Tint(SceneObject& object, Color to, float seconds) {
    return TweenPool::Get().Start(Target::Color, object, seconds, ToChannels(to));
}

Tween Tween::Fade(SceneObject& object, float to, float seconds) {
    return TweenPool::Get().Start(Target::Alpha, object, seconds, {to});
}

Tween Tween::SetEase(Ease ease) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this)) {
        tween->ease = ease;
        tween->eased = true;
    }
    return *this;
}

Tween Tween::SetEase(const Curve& curve) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this)) {
        tween->curve = curve;
        tween->eased = false;
    }
    return *this;
}

Tween Tween::SetDelay(float seconds) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->delay = seconds;
    return *this;
}

Tween Tween::SetLoop(TweenLoop loop, int passes) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this)) {
        tween->loop = loop;
        tween->passes = passes < 0 ? ENDLESS : std::max(passes, 1);
    }
    return *this;
}

Tween Tween::SetRealTime(bool realTime) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->realTime = realTime;
    return *this;
}

Tween Tween::OnStep(std::function<void(float)> step) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->step = std::move(step);
    return *this;
}

Tween Tween::OnComplete(std::function<void()> complete) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->complete = std::move(complete);
    return *this;
}

Tween Tween::SetElapsed(float seconds) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->elapsed = std::clamp(seconds, 0.f, tween->duration);
    return *this;
}

Tween Tween::SetBackwards(bool backwards) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->backwards = backwards;
    return *this;
}

void Tween::SetPaused(bool paused) const {
    if (RunningTween* tween = TweenPool::Get().Find(*this))
        tween->paused = paused;
}

bool Tween::IsRunning() const {
    return TweenPool::Get().Find(*this) != nullptr;
}

void Tween::Cancel() const {
    if (RunningTween* tween = TweenPool::Get().Find(*this)) {
        tween->running = false;
        TweenPool::Get().FreeEnded();
    }
}

void Tween::CancelAll(const SceneObject& object) {
    TweenPool::Get().CancelAll(object);
}

void Tween::UpdateAll() {
    TweenPool::Get().Update();
}

size_t Tween::GetRunningCount() {
    return TweenPool::Get().GetRunningCount();
}

}  // namespace wendlow
