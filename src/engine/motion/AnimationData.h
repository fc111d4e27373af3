#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/StateBehaviour.h"

namespace wendlow {

struct Sprite;

enum class ParameterKind : uint8_t { Float, Int, Bool, Trigger };

// What an animation does, read from its file; docs/animations.md says how that is written. Shared by all who play it.
struct AnimationData {
    enum class Property : uint8_t { X, Y, Rotation, ScaleX, ScaleY, Alpha, Visible, Sprite };
    enum class Compare : uint8_t { Equal, Different, Less, Greater };

    struct Parameter {
        std::string name;
        ParameterKind kind;
        float value;
    };
    struct Condition {
        size_t parameter;
        Compare compare;
        float value;
    };
    struct Transition {
        std::string target;
        int state = -1;
        float at = 0;  // share of the state that must have played
        std::vector<Condition> conditions;
    };
    struct Call {
        float time;
        std::string method;
        std::string text;
    };
    // One property of one part; the same for all states.
    struct Channel {
        size_t part;
        Property property;
        bool operator==(const Channel&) const = default;
    };
    struct Track {
        size_t channel;
        Curve curve;  // for Sprite: the index of the picture
        std::vector<const Sprite*> sprites;
    };
    struct State {
        std::string name;
        float length = 0;
        float speed = 1;
        bool loop = false;
        bool ornament = false;      // moves in the steps of Ornaments
        std::vector<Track> tracks;  // by channel
        std::vector<Call> calls;    // by time
        std::vector<Transition> transitions;
        std::vector<Condition> entry;  // empty: only by name or transition
        std::vector<std::unique_ptr<StateBehaviour>> behaviours;
    };

    std::vector<Parameter> parameters;
    std::vector<std::string> parts;
    std::vector<Channel> channels;
    std::vector<State> states;

    int FindState(std::string_view name) const;  // -1: none
    const Parameter* FindParameter(std::string_view name) const;

    // All animations by name, each in its own file of the added folders. A later folder wins. Files are read when they
    // are first needed.
    static void AddFolder(const std::string& folder);
    // Null, with a log line, when there is none. One that is broken has no states.
    static const AnimationData* Find(std::string_view name);
    static std::vector<std::string> GetNames();
    // `problem` says what is wrong and in which line.
    static std::unique_ptr<AnimationData> Parse(std::string_view xml, std::string& problem);
};

}  // namespace wendlow
