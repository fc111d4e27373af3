#pragma once

#include "board/GameboardOptions.h"
#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

class HUDResourcePanel;
class HintsArrowsPanel;

// The upper half of the HUD. Stand-in: the counters, the settings and the map; what the prestige level, its quests and
// the live features show is missing.
class GameboardTopPanel : public BaseBehaviour, public IDooberTarget {
public:
    static inline Event<> onSettingsClicked;

    OptionalRef<SceneObject> questHUDContainer;
    OptionalRef<SceneObject> prestigeInfoContainer;
    Ref<HUDResourcePanel> trackedResourceContainer;
    Ref<HUDResourcePanel> premiumResourceContainer;
    Ref<HUDResourcePanel> secondaryResourceContainer;
    OptionalRef<HintsArrowsPanel> hintsArrowsPanel;

    void Populate(const GameboardOptions& options);
    void OnSettingsClicked();
    const SceneObject* TryGetDooberTarget(std::string_view dooberName) const override;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GameboardTopPanel, (BaseBehaviour),
                     (questHUDContainer, prestigeInfoContainer, trackedResourceContainer, premiumResourceContainer,
                      secondaryResourceContainer, hintsArrowsPanel, settingsButton, mapButton))
    void RefreshPoints();

    Ref<Button> settingsButton;
    OptionalRef<SceneObject> mapButton;
};

}  // namespace wendlow
