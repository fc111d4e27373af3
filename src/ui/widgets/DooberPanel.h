#pragma once

#include <string>

#include "engine/scene/RectTransform.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/shell/DooberConfig.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

// Lets icons burst out of where something was earned and fly to the part of the HUD that counts it. Only for the eye:
// the amounts have been credited before.
class DooberPanel : public BaseBehaviour {
public:
    static constexpr int MAX_DOOBERS = 10;
    static inline Event<const std::string&> dooberAnimationStartedEvent;
    static inline Event<const std::string&> dooberAnimationEndedEvent;  // once a request, after its last flight
    static inline Event<SceneObject&> dooberFlyoverAnimationEndedEvent;

    void AddDoobers(const DooberConfig& config);
    const SceneObject* FindDooberTarget(std::string_view dooberName) const;

private:
    WENDLOW_DESCRIBE(DooberPanel, (BaseBehaviour), (dooberTemplate))

    Routine SpawnDoobers(DooberConfig config, Vec2 origin, Ref<const SceneObject> target);
    Doober* Spawn(const DooberConfig& config, Vec2 origin);
    void Fly(Doober& doober, Vec2 origin, Vec2 target, float delay);
    // In the panel's own coordinates.
    Vec2 GetPositionRelative(const RectTransform& rectangle) const;

    Ref<Doober> dooberTemplate;
};

}  // namespace wendlow
