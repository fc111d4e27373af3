#include "ui/widgets/NotificationDotUtil.h"

#include "content/assets/AssetManager.h"
#include "engine/base/Log.h"

namespace wendlow {

SceneObject* NotificationDotUtil::FindDot(const SceneObject* parent, std::string_view name) {
    if (!parent)
        Log::Warning("Cannot find dot; parent is null");
    return parent ? parent->FindChild(name) : nullptr;
}

bool NotificationDotUtil::HasVisibleNotificationDot(const SceneObject* parent, std::string_view name) {
    const SceneObject* dot = FindDot(parent, name);
    return dot && dot->IsActiveSelf();
}

SceneObject* NotificationDotUtil::SetNotificationDotVisibility(SceneObject* parent, bool visible,
                                                               std::string_view name) {
    if (!parent) {
        Log::Warning("Cannot set notification dot visibility; parent is null");
        return nullptr;
    }
    SceneObject* dot = FindDot(parent, name);
    if (visible == (dot != nullptr))
        return dot;
    if (visible) {
        dot = AssetManager::instance().InstantiateAsset("gui/" + std::string(name), {});
        if (!dot) {
            Log::Error("Could not instantiate " + std::string(name) + " red dot.");
            return nullptr;
        }
        dot->SetParent(parent, false);
        dot->SetActive(true);
    } else {
        dot->DestroyNow();
        dot = nullptr;
    }
    RefreshDotPositions(*parent);
    return dot;
}

void NotificationDotUtil::RefreshDotPositions(const SceneObject& parent) {
    constexpr float DISTANCE = 60;
    float place = 0;
    for (const std::string_view name : {RED_DOT, YELLOW_DOT, GREEN_DOT}) {
        SceneObject* dot = parent.FindChild(name);
        if (!dot || !dot->IsActiveSelf())
            continue;
        dot->GetRect().SetAnchoredPosition({place, dot->GetRect().GetAnchoredPosition().y});
        place -= DISTANCE;
    }
}

}  // namespace wendlow
