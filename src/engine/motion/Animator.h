#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimationData.h"
#include "engine/motion/Appearance.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

// Plays an animation on its object and the parts below it. Names that the animation lacks are ignored. Its timed calls
// reach the nearest component, from the object upwards, that has such a method (see NamedMethods). While the
// component is disabled the animation stands still; when its object was inactive, it begins anew.
class Animator : public Component {
public:
    void SetAnimation(std::string_view name);

    void SetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 1); }
    void SetBool(std::string_view name, bool value) { Set(name, ParameterKind::Bool, value ? 1 : 0); }
    void SetInt(std::string_view name, int value) { Set(name, ParameterKind::Int, static_cast<float>(value)); }
    void SetFloat(std::string_view name, float value) { Set(name, ParameterKind::Float, value); }
    bool GetBool(std::string_view name) const { return Get(name, ParameterKind::Bool) != 0; }
    int GetInt(std::string_view name) const { return static_cast<int>(Get(name, ParameterKind::Int)); }
    float GetFloat(std::string_view name) const { return Get(name, ParameterKind::Float); }
    bool HasParameter(std::string_view name, ParameterKind kind) const;

    // From its start, also when it plays already.
    void Play(std::string_view state);
    std::string_view GetState() const;  // empty without an animation
    // The share of the state that has played; each round of a loop adds 1.
    float GetStateFraction() const;
    // The first state and the parameters as they were in the beginning.
    void Reset();

    float GetSpeed() const { return speed; }
    void SetSpeed(float value) { speed = value; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(Animator, (Component), (animation, speed, realTime))

    // One property as the animation found it and as it left it. What others change meanwhile is the new rest.
    struct Channel {
        float rest = 0;
        float written = 0;
        const Sprite* restSprite = nullptr;
        const Sprite* writtenSprite = nullptr;
        bool known = false;
        bool atRest = true;
    };
    struct Part {
        Ref<SceneObject> object;
        Appearance appearance;
    };

    void Set(std::string_view name, ParameterKind kind, float value);
    float Get(std::string_view name, ParameterKind kind) const;
    void Enter(int state);
    void FindParts();
    bool MakeCalls(float until);
    bool Holds(const std::vector<AnimationData::Condition>& conditions, bool needsTrigger) const;
    void UseTriggers(const std::vector<AnimationData::Condition>& conditions);
    void ChooseState();
    void Pose();
    void PoseChannel(size_t index, const AnimationData::Track* track, float time);

    std::string animation;
    float speed = 1;
    bool realTime = false;  // moves on while the game stands still

    const AnimationData* m_data = nullptr;
    std::vector<float> m_parameters;
    std::vector<Part> m_parts;
    std::vector<Channel> m_channels;
    int m_state = -1;
    float m_time = 0;  // within the round
    int m_rounds = 0;  // of a loop that have ended
    size_t m_nextCall = 0;
    uint32_t m_entries = 0;  // counts the states that were entered
    bool m_restart = false;
};

}  // namespace wendlow
