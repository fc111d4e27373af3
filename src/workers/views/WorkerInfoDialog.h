#pragma once

#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Image;
class WorkerCell;
class WorkerCellLayout;
class WorkerConfig;
class WorkerLocator;
class WorkerPanel;

// All about one worker: his card, what he does for production now and after his next level, and the button for that
// level, which also sells what is missing for it. One who wears a skin is shown, and levelled up, as that skin. Who has
// skins can change.
class WorkerInfoDialog : public BaseDialog {
public:
    static constexpr int SKINS_PRESTIGE_LEVEL = 6;  // from here on

    void Populate(WorkerConfig* newWorkerConfig);
    void Refresh();
    void OnWorkerSkinCellClicked(WorkerCell& cell);
    void OnLevelUpClick();
    void OnShopButtonClick();

    void OnClosed() override;
    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(WorkerInfoDialog, (BaseDialog),
                     (workerPanel, workerLocator, descriptionText, resourceCostText, levelUpButton, levelUpButtonText,
                      levelUpButtonResourceImage, missingCardsFace, shopButton, workerLevelUpPfx, infoText,
                      baseWorkerCurrentBonusText, baseWorkerNextBonusArrow, baseWorkerNextBonusText, totalBonus,
                      totalWorkerCurrentBonusText, totalWorkerNextBonusArrow, totalWorkerNextBonusText, skinsPanel,
                      workerCellLayout, noSkinsText))

    Ref<Label> infoText;
    Ref<WorkerConfig> workerConfig;      // the worker or the skin that he wears
    Ref<WorkerConfig> baseWorkerConfig;  // the worker

private:
    void PopulateSkins();
    void RefreshBonuses(bool canLevel);
    void OfferWhatIsMissing();
    void RefreshLevelUp();
    void ShowAdvice(std::string_view key, const std::string& placeholder = {}, const std::string& value = {});
    void CelebrateLevelUp();

    Ref<WorkerPanel> workerPanel;
    OptionalRef<WorkerLocator> workerLocator;
    OptionalRef<Label> descriptionText;
    Ref<Label> resourceCostText;
    Ref<Button> levelUpButton;
    Ref<Label> levelUpButtonText;
    OptionalRef<Image> levelUpButtonResourceImage;
    OptionalRef<SceneObject> missingCardsFace;  // of the button, while portraits are missing
    OptionalRef<Button> shopButton;
    OptionalRef<SceneObject> workerLevelUpPfx;
    Ref<Label> baseWorkerCurrentBonusText;
    Ref<SceneObject> baseWorkerNextBonusArrow;
    Ref<Label> baseWorkerNextBonusText;
    OptionalRef<SceneObject> totalBonus;  // the row of the three below, for who has skins that add to his own bonus
    Ref<Label> totalWorkerCurrentBonusText;
    Ref<SceneObject> totalWorkerNextBonusArrow;
    Ref<Label> totalWorkerNextBonusText;
    OptionalRef<SceneObject> skinsPanel;
    OptionalRef<WorkerCellLayout> workerCellLayout;
    OptionalRef<Label> noSkinsText;

    bool m_canLevel = false;
};

}  // namespace wendlow
