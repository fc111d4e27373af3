#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

class AdHocOfferConfig;
class Animator;
class Button;

// A token that drifts over the board with an offer, and can be tapped. They come from a pool.
class InteractableDoober : public Doober {
public:
    static inline Event<InteractableDoober&> dooberClicked;

    Ref<Button> button;
    const AdHocOfferConfig* offerConfig = nullptr;  // given when it is sent off

    const std::string& GetDooberName() const { return m_dooberName; }
    void SetDooberName(std::string_view name) { m_dooberName = name; }
    void OnClick();
    void FadeDooberTo(float to, float duration, float delay);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(InteractableDoober, (Doober), (button, clickPFX, sortingLayerName))

    void OnFlyoverEnded(SceneObject& doober);
    void DrawOnLayer(std::string_view layer) const;

    OptionalRef<SceneObject> clickPFX;  // shown on a tap
    std::string sortingLayerName;       // while no screen covers the board

    std::string m_dooberName;
    Ref<Animator> m_animator;  // known once it was tapped
    Connections m_connections;
};

}  // namespace wendlow
