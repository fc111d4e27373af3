/*
 * Plays the states of an AnimationData on the scene objects that its parts name. Enter begins a
 * state: it resets the time, finds the parts and poses them. After that each OnTick moves the time
 * on, makes the timed calls that it has passed, lets ChooseState look for another state, and poses
 * again. m_parameters, m_parts and m_channels run parallel to the lists in m_data, so an index
 * into one fits the other. Calls and behaviours may enter a state in the middle of this work;
 * m_entries is how the running code notices.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Ornaments.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_REGISTER(Animator)

namespace {

using Property = AnimationData::Property;
using Compare = AnimationData::Compare;

// These properties are factors on the rest value, so 1 leaves the object as it is; positions and
// rotation are added to it instead, and there 0 does.
bool Multiplies(Property property) {
    return property == Property::ScaleX || property == Property::ScaleY || property == Property::Alpha;
}

float Read(Property property, const SceneObject& object, const Appearance& appearance) {
    const RectTransform& rect = object.GetRect();
    switch (property) {
        case Property::X:
            return rect.GetAnchoredPosition().x;
        case Property::Y:
            return rect.GetAnchoredPosition().y;
        case Property::Rotation:
            return rect.GetRotation();
        case Property::ScaleX:
            return rect.GetScale().x;
        case Property::ScaleY:
            return rect.GetScale().y;
        case Property::Alpha:
            return appearance.GetAlpha();
        case Property::Visible:
            return object.IsActiveSelf() ? 1 : 0;
        // Pictures are pointers, not numbers; PoseChannel handles them in a branch of its own.
        case Property::Sprite:
            break;
    }
    return 0;
}

void Write(Property property, SceneObject& object, const Appearance& appearance, float value) {
    RectTransform& rect = object.GetRect();
    switch (property) {
        case Property::X:
            return rect.SetAnchoredPosition({value, rect.GetAnchoredPosition().y});
        case Property::Y:
            return rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, value});
        case Property::Rotation:
            return rect.SetRotation(value);
        case Property::ScaleX:
            return rect.SetScale(Vec2{value, rect.GetScale().y});
        case Property::ScaleY:
            return rect.SetScale(Vec2{rect.GetScale().x, value});
        case Property::Alpha:
            return appearance.SetAlpha(value);
        case Property::Visible:
            return object.SetActive(value > 0);
        case Property::Sprite:
            return;
    }
}

}  // namespace

// The old animation's channels go back to rest first, while m_data still describes them. Clearing
// the lists then makes FindParts search anew and forgets the old rest values. An empty name leaves
// the object without an animation.
void Animator::SetAnimation(std::string_view name) {
    for (size_t i = 0; i < m_channels.size(); ++i)
        PoseChannel(i, nullptr, 0);
    animation = name;
    m_data = name.empty() ? nullptr : AnimationData::Find(name);
    m_parts.clear();
    m_channels.clear();
    Reset();
}

void Animator::OnCreated() {
    // The copy keeps the name readable while SetAnimation assigns to `animation`, which the view
    // would otherwise point into.
    SetAnimation(std::string(animation));
}

void Animator::OnEnabled() {
    if (std::exchange(m_restart, false))
        Reset();
}

void Animator::OnDisabled() {
    // Tells the two reasons for being disabled apart: only an object that went inactive asks for a
    // restart, which OnEnabled then carries out once.
    m_restart = !GetObject().IsActiveInHierarchy();
}

// Parts and channels are kept, so the rest values survive a restart; the Pose in Enter returns
// those that the first state doesn't move. The parameters must be filled before Enter, because
// behaviours may read them. Data without states leaves m_state at -1, and OnTick then does
// nothing.
void Animator::Reset() {
    m_parameters.clear();
    m_state = -1;
    if (!m_data)
        return;
    for (const auto& parameter : m_data->parameters)
        m_parameters.push_back(parameter.value);
    if (!m_data->states.empty())
        Enter(0);
}

bool Animator::HasParameter(std::string_view name, ParameterKind kind) const {
    // A parameter of another kind counts as missing, so SetInt on a Float parameter changes
    // nothing.
    const auto* parameter = m_data ? m_data->FindParameter(name) : nullptr;
    return parameter && parameter->kind == kind;
}

void Animator::Set(std::string_view name, ParameterKind kind, float value) {
    if (HasParameter(name, kind))
        m_parameters[static_cast<size_t>(m_data->FindParameter(name) - m_data->parameters.data())] = value;
}

float Animator::Get(std::string_view name, ParameterKind kind) const {
    return HasParameter(name, kind)
               ? m_parameters[static_cast<size_t>(m_data->FindParameter(name) - m_data->parameters.data())]
               : 0;
}

void Animator::Play(std::string_view state) {
    if (const int index = m_data ? m_data->FindState(state) : -1; index >= 0)
        Enter(index);
}

std::string_view Animator::GetState() const {
    return m_state < 0 ? std::string_view() : m_data->states[static_cast<size_t>(m_state)].name;
}

float Animator::GetStateFraction() const {
    if (m_state < 0)
        return 0;
    const float length = m_data->states[static_cast<size_t>(m_state)].length;
    // A state without length counts as fully played. Otherwise, with a length of 2, three ended
    // rounds and a time of 0.5, the answer is 3.25.
    return static_cast<float>(m_rounds) + (length > 0 ? m_time / length : 1);
}

void Animator::Enter(int state) {
    m_state = state;
    m_time = 0;
    m_rounds = 0;
    m_nextCall = 0;
    // Counted before the behaviours run, so that a loop further up the stack sees the change even
    // when the same state begins anew.
    ++m_entries;
    FindParts();
    for (const auto& behaviour : m_data->states[static_cast<size_t>(state)].behaviours)
        behaviour->OnStateEntered(*this);
    // Poses m_state, not the argument: if a behaviour has entered another state, that one is
    // shown.
    Pose();
}

void Animator::FindParts() {
    m_parts.resize(m_data->parts.size());
    m_channels.resize(m_data->channels.size());
    for (size_t i = 0; i < m_parts.size(); ++i) {
        Part& part = m_parts[i];
        // Parts that still exist are kept. Missing or destroyed ones are searched at each state's
        // beginning, so an object created later is picked up then.
        if (part.object)
            continue;
        const std::string& name = m_data->parts[i];
        // An empty name is the animator's own object. Otherwise a direct child goes before one
        // deeper down.
        SceneObject* object = name.empty() ? &GetObject() : GetObject().FindChild(name);
        part.object = object ? object : GetObject().FindDescendant(name);
        if (part.object)
            part.appearance = Appearance(*part.object);
        for (size_t channel = 0; channel < m_channels.size(); ++channel)
            if (m_data->channels[channel].part == i)
                m_channels[channel] = {};
    }
}

void Animator::OnTick(float deltaTime) {
    if (m_state < 0)
        return;
    const AnimationData::State& state = m_data->states[static_cast<size_t>(m_state)];
    const float step = realTime ? Clock::Current().GetUnscaledDeltaTime() : deltaTime;
    // Time never runs backwards, since m_nextCall only moves forward within a round; a negative
    // speed stands still.
    m_time += std::max(step * speed * state.speed, 0.f);
    // A long step may end several rounds: with length 1, a time of 2.5 makes the calls of two
    // whole rounds and leaves 0.5 of the third. Without the check for a length above 0 the loop
    // would not end.
    while (state.loop && state.length > 0 && m_time >= state.length) {
        if (!MakeCalls(state.length))
            return;
        m_time -= state.length;
        m_nextCall = 0;
        ++m_rounds;
    }
    if (!state.loop)
        m_time = std::min(m_time, state.length);
    if (!MakeCalls(m_time))
        return;
    const uint32_t entries = m_entries;
    ChooseState();
    // A state that ChooseState entered has been posed by Enter already. Ornaments skip only the
    // posing; their time and calls go on in every tick.
    if (m_entries == entries && (!state.ornament || Ornaments::MoveNow()))
        Pose();
}

// False when a call has changed the state, or ended this component.
bool Animator::MakeCalls(float until) {
    const AnimationData::State& state = m_data->states[static_cast<size_t>(m_state)];
    const uint32_t entries = m_entries;
    while (m_nextCall < state.calls.size() && state.calls[m_nextCall].time <= until) {
        // Moved on before the call, because a call that enters a state sets m_nextCall to 0 and
        // that must stand.
        const AnimationData::Call& call = state.calls[m_nextCall++];
        NamedMethods::Call(GetObject(), call.method, call.text);
        if (m_entries != entries || !IsActive())
            return false;
    }
    return true;
}

// All conditions must hold. An empty list holds too, unless a trigger is needed, so a transition
// without conditions depends on its time alone.
bool Animator::Holds(const std::vector<AnimationData::Condition>& conditions, bool needsTrigger) const {
    bool triggered = false;
    for (const AnimationData::Condition& condition : conditions) {
        const float value = m_parameters[condition.parameter];
        const bool holds = condition.compare == Compare::Equal       ? value == condition.value
                           : condition.compare == Compare::Different ? value != condition.value
                           : condition.compare == Compare::Less      ? value < condition.value
                                                                     : value > condition.value;
        if (!holds)
            return false;
        triggered |= m_data->parameters[condition.parameter].kind == ParameterKind::Trigger;
    }
    return triggered || !needsTrigger;
}

void Animator::UseTriggers(const std::vector<AnimationData::Condition>& conditions) {
    for (const AnimationData::Condition& condition : conditions)
        if (m_data->parameters[condition.parameter].kind == ParameterKind::Trigger)
            m_parameters[condition.parameter] = 0;
}

void Animator::ChooseState() {
    // Entries go before transitions, and within each the first that holds wins. At most one state
    // is entered per tick, and triggers of the others stay set for a later one.
    for (size_t i = 0; i < m_data->states.size(); ++i) {
        const auto& entry = m_data->states[i].entry;
        // Only a trigger begins the present state anew; other conditions go on holding while it plays.
        if (entry.empty() || !Holds(entry, static_cast<int>(i) == m_state))
            continue;
        // Triggers are used up before Enter, so that one which a behaviour sets there is not lost.
        UseTriggers(entry);
        return Enter(static_cast<int>(i));
    }
    for (const auto& transition : m_data->states[static_cast<size_t>(m_state)].transitions) {
        if (GetStateFraction() < transition.at || !Holds(transition.conditions, false))
            continue;
        UseTriggers(transition.conditions);
        return Enter(transition.state);
    }
}

// Walks channels and tracks side by side in one pass, which needs the tracks sorted by channel. A
// channel without a track gets null and goes back to rest.
void Animator::Pose() {
    const auto& tracks = m_data->states[static_cast<size_t>(m_state)].tracks;
    auto track = tracks.begin();
    for (size_t i = 0; i < m_channels.size(); ++i) {
        while (track != tracks.end() && track->channel < i)
            ++track;
        PoseChannel(i, track != tracks.end() && track->channel == i ? &*track : nullptr, m_time);
    }
}

void Animator::PoseChannel(size_t index, const AnimationData::Track* track, float time) {
    const auto [partIndex, property] = m_data->channels[index];
    const Part& part = m_parts[partIndex];
    Channel& channel = m_channels[index];
    // A channel at rest is left alone, so others can change the property freely. The first pose
    // without a track still goes on, to write the rest value back.
    if (!part.object || (!track && channel.atRest))
        return;
    if (property == Property::Sprite) {
        const Sprite* now = part.appearance.GetSprite();
        // A picture that this animator didn't write comes from someone else and becomes the new
        // rest.
        if (!channel.known || now != channel.writtenSprite)
            channel.restSprite = now;
        const Sprite* next = channel.restSprite;
        if (track) {
            // The curve's value is cut to a whole index and held within the list: 2.9 shows
            // picture 2, and anything beyond the end shows the last. The list must have at least
            // one entry.
            const auto picture = static_cast<size_t>(std::max(track->curve.Evaluate(time), 0.f));
            next = track->sprites[std::min(picture, track->sprites.size() - 1)];
        }
        if (next != now)
            part.appearance.SetSprite(next);
        channel.writtenSprite = next;
    } else {
        const float now = Read(property, *part.object, part.appearance);
        // With a rest of 100 and a track value of 20 the object stands at 120. If others move it
        // to 150 meanwhile, 150 is the new rest and the next pose writes 170.
        if (!channel.known || now != channel.written)
            channel.rest = now;
        float next = channel.rest;
        if (track) {
            const float value = track->curve.Evaluate(time);
            next = property == Property::Visible ? value : Multiplies(property) ? next * value : next + value;
        }
        if (next != now)
            Write(property, *part.object, part.appearance, next);
        // Read back rather than copied from `next`, since the object may hold another value than
        // the one given: a Visible of 0.7 reads as 1 and would look like a foreign change in the
        // next pose.
        channel.written = Read(property, *part.object, part.appearance);
    }
    channel.known = true;
    channel.atRest = !track;
}

}  // namespace wendlow
