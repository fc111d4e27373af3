#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace wendlow {

class SceneObject;

// The attributes that say where an object stands.
class Placement {
public:
    enum class Answer { Taken, Invalid, Unknown };
    Answer Set(std::string_view attribute, std::string_view value);

    // Once the object has its components and children. `arranged`: a layout group will place it, which needs nothing
    // but its size. `isRoot`: that may be so for some users of the view.
    void Apply(SceneObject& object, bool arranged, bool isRoot) const;

private:
    bool IsEmpty() const;
    Answer SetSize(int axis, std::string_view value);

    struct Anchor {
        Vec2 minimum{0.5f, 0.5f}, maximum{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    };
    static std::optional<Anchor> FindAnchor(std::string_view name);

    std::optional<Anchor> m_anchor;
    std::optional<Vec2> m_minimum, m_maximum, m_pivot, m_position, m_scale;
    std::optional<float> m_size[2];
    std::optional<float> m_rotation;
    std::optional<std::string> m_margin;
};

}  // namespace wendlow
