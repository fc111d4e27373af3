#pragma once

#include <string_view>

namespace wendlow {

class SceneObject;

// The coloured dots on buttons: makes, finds and removes them below a parent, and keeps them in one row.
class NotificationDotUtil {
public:
    static constexpr std::string_view RED_DOT = "RedDot";
    static constexpr std::string_view YELLOW_DOT = "YellowDot";
    static constexpr std::string_view GREEN_DOT = "GreenDot";

    static SceneObject* FindDot(const SceneObject* parent, std::string_view name);
    static bool HasVisibleNotificationDot(const SceneObject* parent, std::string_view name);
    // The dot while it is shown, else null.
    static SceneObject* SetNotificationDotVisibility(SceneObject* parent, bool visible, std::string_view name);
    static void RefreshDotPositions(const SceneObject& parent);
};

}  // namespace wendlow
