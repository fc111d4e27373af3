#pragma once

#include <string>
#include <vector>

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

    // The origin may be gone by the time that they fly.
    void AddDoobers(DooberConfig config, float delay = 0);

    // Tokens that drift across the board and wait to be tapped, from the template of that name. `prepare` gets each one
    // before it flies.
    void AddFlyoverDoobers(const std::string& dooberName, int amount, std::function<void(Doober&)> prepare);
    void PlayAllInteractableDooberMoveAnimations(bool play);
    int GetNumInteractableDoobersOnScreen() const;
    void DismissAllInteractableDoobers();

    const SceneObject* FindDooberTarget(std::string_view dooberName) const;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(DooberPanel, (BaseBehaviour), (dooberTemplate, flyoverDooberContainer, flyoverStarts, flyoverEnds))

    struct Flight {
        DooberConfig config;
        Ref<const Doober> original;
        Ref<SceneObject> parent;
        Ref<const SceneObject> target;
        Vec2 origin;
        float delay = 0;
        std::function<void(Doober&)> prepare;
    };
    void Start(Flight flight);
    Routine SpawnDoobers(Flight flight);
    static Doober* Spawn(const Flight& flight);
    void Fly(Doober& doober, Vec2 origin, Vec2 target, float delay);
    static void Dismiss(const SceneObject& parent);
    // In the panel's own coordinates.
    Vec2 GetPositionRelative(const RectTransform& rectangle) const;

    Ref<Doober> dooberTemplate;
    OptionalRef<SceneObject> flyoverDooberContainer;
    std::vector<Ref<SceneObject>> flyoverStarts;  // each with the end in the same place
    std::vector<Ref<SceneObject>> flyoverEnds;
};

}  // namespace wendlow
