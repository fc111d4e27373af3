#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class PrestigeLevelConfig;

// Asks whether to leave for the next level: what it multiplies, what waits in the chest, and what the player keeps.
class PrestigeConfirmDialog : public ConfirmDialog {
public:
    void Populate(std::shared_ptr<Options> newOptions) override;

    // What the level multiplies; empty when it doesn't.
    static std::string GetBonusText(const PrestigeLevelConfig* levelConfig);
    SceneObject* GetTutorialPointerTarget() const { return tutorialPointerTarget; }

private:
    WENDLOW_DESCRIBE(PrestigeConfirmDialog, (ConfirmDialog),
                     (currentPrestigeLevelEffectBonusText, nextPrestigeLevelEffectBonusText, rewardCrateRarityText,
                      tutorialPointerTarget, youKeepText, lightUnderChest))

    OptionalRef<Label> currentPrestigeLevelEffectBonusText;
    OptionalRef<Label> nextPrestigeLevelEffectBonusText;
    OptionalRef<Label> rewardCrateRarityText;
    OptionalRef<SceneObject> tutorialPointerTarget;
    OptionalRef<Label> youKeepText;
    OptionalRef<SceneObject> lightUnderChest;
};

}  // namespace wendlow
