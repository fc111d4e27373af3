#pragma once

#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Image;
class ParticleEmitter;
class WorkerCell;
class WorkerCellLayout;
class WorkerConfig;
class WorkerLocator;
class WorkerPanel;

// All about one worker: his card, what he does for production now and after his next level, and the button for that
// level, which also sells what is missing for it. One who wears a skin is shown, and levelled up, as that skin, unless
// it is the worker himself who has to learn. Who has skins can change.
class WorkerInfoDialog : public BaseDialog {
public:
    void Populate(WorkerConfig* newWorkerConfig, bool isAboutSkin = true);
    void Refresh();
    void OnWorkerSkinCellClicked(WorkerCell& cell);
    void OnLevelUpClick();
    void OnShopButtonClick();

    void OnHidden() override;
    void OnEnabled() override;
    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(WorkerInfoDialog, (BaseDialog),
                     (workerPanel, workerLocator, descriptionText, resourceCostText, levelUpButton, levelUpButtonText,
                      levelUpButtonResourceImage, levelUpButtonWorkerSprite, levelUpButtonWorkerSkinSprite,
                      missingCardsButton, shopButton, workerLevelUpPfx, infoText, baseBonusLights, skinBonusLights,
                      totalBonusLights, baseWorkerCurrentBonusText, baseWorkerNextBonusArrow, baseWorkerNextBonusText,
                      skinBonus, skinInfoText, workerSkinCurrentBonusText, workerSkinNextBonusArrow,
                      workerSkinNextBonusText, totalBonus, totalWorkerCurrentBonusText, totalWorkerNextBonusArrow,
                      totalWorkerNextBonusText, skinsPanel, workerCellLayout, noSkinsText))

    // How to get the worker, in place of the way to the next level.
    virtual void ShowWayToUnowned();
    static bool CanLinkToShop();

    Ref<Label> infoText;
    OptionalRef<Button> shopButton;
    Ref<WorkerConfig> workerConfig;      // the worker or the skin that he wears
    Ref<WorkerConfig> baseWorkerConfig;  // the worker

private:
    void PopulateSkins();
    void ChangeClothes(const WorkerConfig& look);
    void RefreshBonuses();
    // With the arrow to what the next level makes of it, once the cards for that are there.
    void ShowBonus(const OptionalRef<Label>& currentText, const OptionalRef<SceneObject>& arrow,
                   const OptionalRef<Label>& nextText, double current, double next) const;
    void PauseOffer();
    void OfferWhatIsMissing();
    void RefreshLevelUp();
    void ShowAdvice(std::string_view key, const std::string& placeholder = {}, const std::string& value = {});
    void CelebrateLevelUp();

    Ref<WorkerPanel> workerPanel;
    OptionalRef<WorkerLocator> workerLocator;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> resourceCostText;
    OptionalRef<Button> levelUpButton;
    OptionalRef<Label> levelUpButtonText;
    OptionalRef<Image> levelUpButtonResourceImage;
    std::string levelUpButtonWorkerSprite = "ButtonGreen";
    std::string levelUpButtonWorkerSkinSprite = "Button_Blue";
    OptionalRef<Button> missingCardsButton;         // in its place while portraits are missing
    OptionalRef<ParticleEmitter> workerLevelUpPfx;  // throws the stars of a worker, or those of a skin
    OptionalRef<Label> baseWorkerCurrentBonusText;
    OptionalRef<SceneObject> baseWorkerNextBonusArrow;
    OptionalRef<Label> baseWorkerNextBonusText;
    OptionalRef<SceneObject> skinBonus;  // the rows of those below, for who has skins that add to his own bonus
    OptionalRef<SceneObject> totalBonus;
    OptionalRef<Label> skinInfoText;
    OptionalRef<Label> workerSkinCurrentBonusText;
    OptionalRef<SceneObject> workerSkinNextBonusArrow;
    OptionalRef<Label> workerSkinNextBonusText;
    OptionalRef<Label> totalWorkerCurrentBonusText;
    OptionalRef<SceneObject> totalWorkerNextBonusArrow;
    OptionalRef<Label> totalWorkerNextBonusText;
    OptionalRef<Image> baseBonusLights;  // behind the number that has just risen
    OptionalRef<Image> skinBonusLights;
    OptionalRef<Image> totalBonusLights;
    OptionalRef<SceneObject> skinsPanel;
    OptionalRef<WorkerCellLayout> workerCellLayout;
    OptionalRef<Label> noSkinsText;

    bool m_canLevel = false;
};

}  // namespace wendlow
