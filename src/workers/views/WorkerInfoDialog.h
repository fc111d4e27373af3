#pragma once

#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Image;
class WorkerConfig;
class WorkerPanel;

// All about one worker: his card, what he does for production now and after his next level, and the button for that
// level. One who wears a skin is shown, and levelled up, as that skin.
// Stand-in: the list of skins, and the offer of what is missing for a level, are missing.
class WorkerInfoDialog : public BaseDialog {
public:
    void Populate(WorkerConfig* newWorkerConfig);
    void Refresh();
    void OnLevelUpClick();
    void OnShopButtonClick();

    void OnOpened() override;
    void OnUnstacked() override;
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(WorkerInfoDialog, (BaseDialog),
                     (workerPanel, descriptionText, resourceCostText, levelUpButton, levelUpButtonText,
                      levelUpButtonResourceImage, shopButton, workerLevelUpPfx, infoText, baseWorkerCurrentBonusText,
                      baseWorkerNextBonusArrow, baseWorkerNextBonusText, totalWorkerCurrentBonusText,
                      totalWorkerNextBonusArrow, totalWorkerNextBonusText))

    void RefreshBonuses(bool canLevel);
    void RefreshLevelUp();
    void ShowAdvice(std::string_view key, const std::string& placeholder = {}, const std::string& value = {});
    void RecordAsTriggerSource();
    void CelebrateLevelUp();

    Ref<WorkerPanel> workerPanel;
    OptionalRef<Label> descriptionText;
    Ref<Label> resourceCostText;
    Ref<Button> levelUpButton;
    Ref<Label> levelUpButtonText;
    OptionalRef<Image> levelUpButtonResourceImage;
    OptionalRef<Button> shopButton;
    OptionalRef<SceneObject> workerLevelUpPfx;
    Ref<Label> infoText;
    Ref<Label> baseWorkerCurrentBonusText;
    Ref<SceneObject> baseWorkerNextBonusArrow;
    Ref<Label> baseWorkerNextBonusText;
    Ref<Label> totalWorkerCurrentBonusText;
    Ref<SceneObject> totalWorkerNextBonusArrow;
    Ref<Label> totalWorkerNextBonusText;

    Ref<WorkerConfig> workerConfig;      // the worker or the skin that he wears
    Ref<WorkerConfig> baseWorkerConfig;  // the worker
    bool m_canLevel = false;
};

}  // namespace wendlow
