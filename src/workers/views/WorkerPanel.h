#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class BaseProgressBarBehaviour;
class WorkerConfig;

// The card of one worker or one skin; follows his cards, his level and what he wears. View files show as much of it as
// they have elements for.
class WorkerPanel : public BaseBehaviour {
public:
    // The worker, or the skin that he wears.
    Ref<WorkerConfig> workerConfig;

    // A production multiplier: 1.5
    static std::string FormatMultiplier(double multiplier);
    // The same as 1.5x.
    static std::string FormatBonus(double multiplier) { return FormatMultiplier(multiplier) + "x"; }

    // Without a worker the one that is shown is drawn again.
    void Populate(WorkerConfig* newWorkerConfig, bool useSkinIfAvailable, bool showLevelUpArrow);
    void Unpopulate() { workerConfig = nullptr; }
    void Refresh();
    void RefreshProgressBar(bool tweenValue);
    void RefreshLevelUpIcon();
    // Shows another number of cards than the player has.
    void SetOverrideProgressBarValue(int value, bool tweenValue);
    void RestoreProgressBarValue(bool tweenValue) { SetOverrideProgressBarValue(NO_OVERRIDE, tweenValue); }
    void UseBaseWorkerForDisplayedLevel(bool useBase);
    void ShowSkinsIcon(bool show);
    void SetNewImageVisible(bool visible) { SetActive(newImage, visible); }
    void ShowAmountText(std::string_view text);
    void DisplayOverlay(bool display);
    // A shadow over the whole card; 1 is black.
    void Darken(float strength);
    bool HasNameText() const { return static_cast<bool>(nameText); }
    // Texts outside of the card, written along with it. Null for none.
    void SetBonusTexts(Label* currentBaseBonus, Label* nextBonus);
    void SetVisualEffectsActive(bool active) { SetActive(levelUpIcon, active); }
    void SetLevelStarPulseVisible(bool visible) { SetActive(levelStarPulse, visible); }
    // Behind the level: that of workers, or that of skins.
    const Sprite* GetStar() const;
    // Views that go on showing what they were filled with leave the changes of skins.
    void RegisterForWorkerSkinUpdates();
    void UnregisterForWorkerSkinUpdates() { m_skinConnection = {}; }

    void OnCreated() override;

private:
    static constexpr int NO_OVERRIDE = -1;

    WENDLOW_DESCRIBE(WorkerPanel, (BaseBehaviour),
                     (rarityBackgroundImage, rarityColorImage, rarityText, iconImage, nameText, levelText,
                      investmentIcon, resourceIcons, eventIcon, skinsIconSprite, skinsBadge, skinsNumberText, levelStar,
                      levelStarBaseWorker, levelStarWorkerSkin, levelStarPulse, currentTotalBonusText, bonusOverlay,
                      amountPanel, amountText, progressBar, progressBarText, progressBarTextUnfilledColor,
                      progressBarTextFilledColor, progressBarTextMaxColor, newImage, levelUpIcon, fade, commonPfx,
                      commonLight, rarePfx, rareLight, epicPfx, epicLight, legendaryPfx, legendaryLight))

    void PopulateRarity();
    void PopulateInvestment();
    const Sprite* GetEventIcon() const;
    void PopulateCornerIcon();
    void PopulateSkinsIcon();
    void RefreshBonuses(int level);
    void OnWorkerSkinChanged(std::string_view workerName, std::string_view skinName);
    // The worker of a skin; the worker himself otherwise.
    const WorkerConfig& GetBaseWorker() const;
    // Whose level the card shows.
    const WorkerConfig& GetWorkerWithLevel() const;

    OptionalRef<Image> rarityBackgroundImage;
    OptionalRef<Image> rarityColorImage;
    OptionalRef<Label> rarityText;
    OptionalRef<Image> iconImage;
    OptionalRef<Label> nameText;
    OptionalRef<Label> levelText;
    OptionalRef<Image> investmentIcon;
    std::vector<OptionalRef<Image>> resourceIcons;  // of what his workshop makes
    OptionalRef<Image> eventIcon;
    std::string skinsIconSprite = "Icon_Outfits";
    OptionalRef<SceneObject> skinsBadge;
    OptionalRef<Label> skinsNumberText;
    OptionalRef<Image> levelStar;
    std::string levelStarBaseWorker = "Icon_Star";
    std::string levelStarWorkerSkin = "Icon_OutfitStar";
    OptionalRef<SceneObject> levelStarPulse;  // while his workshop can't run by itself
    OptionalRef<Label> currentTotalBonusText;
    OptionalRef<Image> bonusOverlay;  // over that number, before his first level
    OptionalRef<SceneObject> amountPanel;
    OptionalRef<Label> amountText;
    OptionalRef<BaseProgressBarBehaviour> progressBar;
    OptionalRef<Label> progressBarText;
    Color progressBarTextUnfilledColor;
    Color progressBarTextFilledColor;
    Color progressBarTextMaxColor;
    OptionalRef<Image> newImage;
    OptionalRef<SceneObject> levelUpIcon;
    OptionalRef<Image> fade;  // over the whole card of a worker that the player has never had

    // What glitters on the card of each rarity, and the light that it flashes up in.
    OptionalRef<SceneObject> commonPfx;
    OptionalRef<Image> commonLight;
    OptionalRef<SceneObject> rarePfx;
    OptionalRef<Image> rareLight;
    OptionalRef<SceneObject> epicPfx;
    OptionalRef<Image> epicLight;
    OptionalRef<SceneObject> legendaryPfx;
    OptionalRef<Image> legendaryLight;

    Ref<Label> m_currentBonusText;
    Ref<Label> m_nextBonusText;
    Color m_lockedColor{0, 0, 0, 255};
    int m_overrideProgressBarValue = NO_OVERRIDE;
    bool m_useBaseWorkerForDisplayedLevel = false;
    bool m_displaySkinsIcon = true;
    bool m_showLevelUpArrow = true;
    Connection m_skinConnection;
    Tween m_levelUpTween;
};

}  // namespace wendlow
