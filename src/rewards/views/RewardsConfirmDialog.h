#pragma once

#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class AnimationEventHandler;
class Animator;
class IShopItemConfig;
class RewardCell;
class RewardCellLayout;
class ScrollView;
class WorkerPanel;

struct RewardsConfirmDialogOptions : ConfirmDialog::Options {
    std::shared_ptr<IShopItemConfig> shopItemConfig;  // what was bought, if anything
    Rewards rewards;                                  // that the player has already
    const SceneObject* chestTemplate = nullptr;       // null: a plain chest
    Ref<Animator> animator;                           // of the chest, if it isn't the one in the template
};

// Shows what has just been granted: a chest drops in and opens, one reward after the other comes out of it, and in the
// end all of them lie side by side. Taps hurry it on. Only the show is here: however it ends, nothing is lost.
//
// Its animation plays the steps and calls back at their key frames; so does the chest's, through its
// AnimationEventHandler.
class RewardsConfirmDialog : public ConfirmDialog {
public:
    using Options = RewardsConfirmDialogOptions;

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    bool AllowsDialogsAbove() const override { return false; }

    void OnNextButtonClick();
    void OnAcceptAllButtonClick();
    void OnClick();  // any tap
    void OnEnterKey() override;

    // Called by animations.
    void NextButtonEnable() { m_nextButtonEnabled = true; }
    void NextButtonDisable() { m_nextButtonEnabled = false; }
    void CreateCardsFan();
    void DestroyCardsFan();
    void SetRemainingRewardsCount(int count);
    void DecrementRemainingRewardsCount() { SetRemainingRewardsCount(m_remainingRewardsCount - 1); }
    void ShakeBackground();

    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(RewardsConfirmDialog, (ConfirmDialog),
                     (rewardCellLayout, summaryList, chestContainer, cardPlace, card, rewardCell, workerBonusContainer,
                      remainingRewardsText, animator, cardBacking, backgroundMask, rays))

    Routine OpenChest();
    Routine RevealReward(bool isFirstReward);
    Routine ShowRewardSummary();
    void SetRewardToReveal(int index);
    void PopulateChest(const Options& options);
    void SetChestCallback(std::function<void()> callback);
    void ShowCard();

    Ref<RewardCellLayout> rewardCellLayout;
    Ref<ScrollView> summaryList;  // around it, as high as its rows
    Ref<SceneObject> chestContainer;
    Ref<SceneObject> cardPlace;
    Ref<SceneObject> card;  // on its way to that place
    Ref<RewardCell> rewardCell;
    OptionalRef<SceneObject> workerBonusContainer;
    OptionalRef<Label> remainingRewardsText;
    Ref<Animator> animator;
    OptionalRef<Image> cardBacking;
    OptionalRef<SceneObject> backgroundMask;
    OptionalRef<SceneObject> rays;  // behind the card, in the colour of its rarity

    Rewards m_rewards;
    int m_currentRewardIndex = 0;
    int m_remainingRewardsCount = 0;
    Ref<WorkerPanel> m_workerPanel;  // while worker cards are shown
    Ref<Animator> m_chestAnimator;
    Ref<AnimationEventHandler> m_chestEvents;
    std::function<void()> m_onChestEvent;
    bool m_nextButtonEnabled = false;
    Connection m_clickConnection;
};

// On a chest, for its animation: shakes the dialog in which it stands.
class LootRevealBackgroundShakeHelper : public Component {
public:
    void TriggerShake();

private:
    WENDLOW_DESCRIBE(LootRevealBackgroundShakeHelper, (Component), ())
};

}  // namespace wendlow
