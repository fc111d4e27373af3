#pragma once

#include "board/GameboardOptions.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class GameboardTopPanel;

// Holds the upper half of the HUD. Tutorials clear it around what they show.
class TopHUDPanel : public BaseBehaviour {
public:
    OptionalRef<GameboardTopPanel> topPanelInstance;

    void Populate(const GameboardOptions& options);
    void Reload(const GameboardOptions& options);
    void HideHUD();

    void SetQuestHUDHidden(bool hidden);
    void SetTrackedResourceContainerHidden(bool hidden);
    void SetSecondaryResourceContainerHidden(bool hidden);
    void SetPremiumResourceContainer(bool hidden);
    void SetPrestigeLevelContainerHidden(bool hidden);

private:
    WENDLOW_DESCRIBE(TopHUDPanel, (BaseBehaviour), (topPanelTemplate))

    Ref<GameboardTopPanel> topPanelTemplate;
};

}  // namespace wendlow
