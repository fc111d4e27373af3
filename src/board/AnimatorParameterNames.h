#pragma once

#include <string_view>

namespace wendlow {

// The names by which code drives the animations of the board, so its art must have them.
struct AnimatorParameterNames {
    static constexpr std::string_view IDLE = "Idle";
    static constexpr std::string_view APPEAR = "Appear";
    static constexpr std::string_view DISAPPEAR = "Disappear";
    static constexpr std::string_view ACTIVATE = "Activate";
    static constexpr std::string_view BOOSTED = "Boosted";
    static constexpr std::string_view AD_ACTIVATED = "AdActivated";
    static constexpr std::string_view STOP_WALK = "StopWalk";
    static constexpr std::string_view WALK_LEFT = "WalkLeft";
    static constexpr std::string_view WALK_RIGHT = "WalkRight";
    static constexpr std::string_view WALK_LEFT_UP = "WalkLeftUp";
    static constexpr std::string_view WALK_RIGHT_UP = "WalkRightUp";
    static constexpr std::string_view WALK_LEFT_DOWN = "WalkLeftDown";
    static constexpr std::string_view WALK_RIGHT_DOWN = "WalkRightDown";

    static constexpr std::string_view LOADED = "Loaded";  // a drone carries goods

    static constexpr std::string_view WALK_DIRECTION = "WalkDirection";  // a whole number:
    static constexpr int STOP_WALK_INDEX = 0;
    static constexpr int WALK_LEFT_UP_INDEX = 1;
    static constexpr int WALK_RIGHT_UP_INDEX = 2;
    static constexpr int WALK_LEFT_DOWN_INDEX = 3;
    static constexpr int WALK_RIGHT_DOWN_INDEX = 4;
};

}  // namespace wendlow
