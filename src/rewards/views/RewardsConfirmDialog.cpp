/*
 * Runs a chest show as a chain of routines and callbacks. Populate prepares m_rewards and the
 * chest, then starts OpenChest, which leads to the first RevealReward. After that each accepted
 * press of the next button moves m_currentRewardIndex on: to the next reward, then the summary,
 * then the normal accept. The steps are timed partly by fixed waits and partly by animation
 * events, so the state names and triggers used here must match those in the animations.
 * m_nextButtonEnabled is the gate between the two sides: clicks close it, and the animation opens
 * it again through NextButtonEnable.
 */
#include "rewards/views/RewardsConfirmDialog.h"

#include <algorithm>

#include "content/audio/AudioManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "core/input/InputManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/TraitRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "ui/shell/BaseDialogFrame.h"
#include "ui/widgets/AnimationHelpers.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerPanel.h"

namespace wendlow {

WENDLOW_REGISTER(RewardsConfirmDialog)
WENDLOW_REGISTER(LootRevealBackgroundShakeHelper)
WENDLOW_METHOD(RewardsConfirmDialog, OnNextButtonClick)
WENDLOW_METHOD(RewardsConfirmDialog, OnAcceptAllButtonClick)
WENDLOW_METHOD(RewardsConfirmDialog, NextButtonEnable)
WENDLOW_METHOD(RewardsConfirmDialog, NextButtonDisable)
WENDLOW_METHOD(RewardsConfirmDialog, CreateCardsFan)
WENDLOW_METHOD(RewardsConfirmDialog, DestroyCardsFan)
WENDLOW_METHOD(RewardsConfirmDialog, DecrementRemainingRewardsCount)
WENDLOW_METHOD(RewardsConfirmDialog, ShakeBackground)
WENDLOW_METHOD(LootRevealBackgroundShakeHelper, TriggerShake)

namespace {

constexpr Vec2 CHEST_IN_LIVE_EVENT = {0, 100};
constexpr Vec2 CARD_IN_LIVE_EVENT = {0, -474};  // below the chest, as large as there is room
constexpr float CARD_SCALE_IN_LIVE_EVENT = 0.6f;
constexpr float CARD_WAY_TIME = 0.3f;
constexpr float HURRIED_SPEED = 3;
// Share of an animation after which a tap no longer speeds it up.
constexpr float NEARLY_PLAYED = 0.95f;
// Ten moves of 0.05 seconds each make a shake of half a second.
constexpr int SHAKES = 10;
constexpr float SHAKE_TIME = 0.05f;
constexpr int SHAKE_REACH = 50;

void Shake(SceneObject& object) {
    const Vec2 home = object.GetRect().GetLocalPosition();
    for (int i = 0; i < SHAKES; ++i) {
        const Vec2 offset = i == SHAKES - 1 ? Vec2{0, 0}
                                            : Vec2{static_cast<float>(Random::Range(-SHAKE_REACH, SHAKE_REACH + 1)),
                                                   static_cast<float>(Random::Range(-SHAKE_REACH, SHAKE_REACH + 1))};
        Tween::Move(object, home + offset, SHAKE_TIME, MoveSpace::Local).SetDelay(static_cast<float>(i) * SHAKE_TIME);
    }
}

void StopSounds() {
    AudioManager::instance().StopCurrentEffects();
}

// What makes a workshop better tells how good one more of it would make that. Here it tells how good it is now.
void ShowAsGranted(std::shared_ptr<IReward>& reward) {
    if (const auto* trait = dynamic_cast<const InvestmentTraitReward*>(reward.get())) {
        // The change goes into a clone, because whoever passed the rewards in may hold the same
        // object. The reference parameter then swaps the clone into the list.
        auto granted = JsonUtil::Clone(*trait);
        granted->multiplier = 0;
        reward = std::move(granted);
    }
}

}  // namespace

// --- Filling ---

void RewardsConfirmDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    const auto* rewardOptions = dynamic_cast<const Options*>(newOptions.get());
    // With options of another type the base dialog is already filled, but there is no show and no
    // tap handling.
    if (!rewardOptions)
        return Log::Warning("Cannot set rewards; options is not of type Options");
    m_rewards = RewardHelper::CombineRewards(rewardOptions->rewards, false);
    // Must come before the show, since SetRewardToReveal dereferences each entry.
    std::erase(m_rewards, nullptr);
    std::ranges::for_each(m_rewards, ShowAsGranted);
    // Resources are shown first, and both groups keep their order: card, coins, trait, gems
    // becomes coins, gems, card, trait.
    std::ranges::stable_partition(
        m_rewards, [](const auto& reward) { return dynamic_cast<const ResourceReward*>(reward.get()) != nullptr; });
    if (!rewardOptions->titleText || rewardOptions->titleText->empty())
        SetDefaultTitleText();
    SetActive(messageContainer, !rewardOptions->messageText.empty());
    // Sorting is left on for the summary. The list is passed as const, so the order of the reveal
    // stays as set above.
    rewardCellLayout->PopulateCells(m_rewards);
    for (const RewardCell* cell : rewardCellLayout->GetCells())
        if (auto* button = cell->GetObject().GetComponent<Button>())
            button->SetEnabled(false);  // no dialog opens above this one: a tap there goes on as everywhere
    if (auto* element = summaryList->GetComponent<LayoutElement>())
        element->SetPreferred(Axis::Vertical, rewardCellLayout->GetRowsHeight());
    SetSprite(cardBacking,
              SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("WorkerRarityIcon_", "Backing"));
    PopulateChest(*rewardOptions);
    // OnClick may have left the animator at the hurried speed in an earlier show.
    animator->SetSpeed(1);
    // Stays closed until the animation calls NextButtonEnable.
    m_nextButtonEnabled = false;
    // The handler captures this, so the connection is kept in a member and dropped in OnDisabled.
    m_clickConnection = InputManager::instance().onClick.Subscribe([this] { OnClick(); });
    // Without rewards the chest isn't opened, and both button handlers return early.
    if (!m_rewards.empty())
        StartRoutine(OpenChest());
}

void RewardsConfirmDialog::PopulateChest(const Options& rewardOptions) {
    const SceneObject* chestTemplate = rewardOptions.chestTemplate;
    if (!chestTemplate)
        chestTemplate = TemplateManager::instance().GetTemplate(
            TemplateManager::instance().GetPrefixedTemplateNameForCurrentGameMode("Chest_", "Common"));
    // An animator given in the options wins over the one found in the copied chest below.
    m_chestAnimator = rewardOptions.animator;
    if (!chestTemplate)
        return;
    const std::string& name = chestTemplate->GetName();
    const bool isVillageChest = name == "Chest_Progression" || name == "Chest_Prestige";
    // In a user event the chest moves up and the card goes below it at 0.6 of its size. The two
    // chests named above keep the usual arrangement even there.
    if (GameManager::instance().gameMode == GameMode::UserEvent && !isVillageChest) {
        AudioManager::instance().PlayEffect("RewardsConfirm");
        chestContainer->GetRect().SetAnchoredPosition(CHEST_IN_LIVE_EVENT);
        cardPlace->GetRect().SetAnchoredPosition(CARD_IN_LIVE_EVENT);
        cardPlace->GetRect().SetScale({CARD_SCALE_IN_LIVE_EVENT, CARD_SCALE_IN_LIVE_EVENT});
    }
    SceneObject& chest = ViewLibrary::Copy(*chestTemplate, chestContainer);
    chest.SetAsFirstSibling();  // behind the counter
    chest.SetActive(true);
    if (!m_chestAnimator)
        m_chestAnimator = chest.GetComponentInChildren<Animator>(true);
    // May be null. OpenChest and RevealReward then go on without waiting for the chest's events.
    m_chestEvents = chest.GetComponentInChildren<AnimationEventHandler>(true);
}

void RewardsConfirmDialog::OnDisabled() {
    m_clickConnection = {};
    ConfirmDialog::OnDisabled();
}

// --- The show ---

Routine RewardsConfirmDialog::OpenChest() {
    // Without a chest animator the show doesn't start.
    if (!m_chestAnimator)
        co_return;
    m_currentRewardIndex = 0;
    SetRemainingRewardsCount(static_cast<int>(m_rewards.size()));
    co_await WaitSeconds(0.5);
    animator->Play("OpenChest");
    m_chestAnimator->SetTrigger("Drop");
    if (m_chestEvents) {
        // The chest's event decides when the first reward comes. Without events, a wait of one
        // second stands in for it.
        SetChestCallback([this] { StartRoutine(RevealReward(true)); });
    } else {
        co_await WaitSeconds(1);
        StartRoutine(RevealReward(true));
    }
}

// Only later rewards have a card to clear away first; the quarter of a second gives RemoveReward
// time before the cell is filled anew.
Routine RewardsConfirmDialog::RevealReward(bool isFirstReward) {
    if (!isFirstReward) {
        animator->Play("RemoveReward");
        co_await WaitSeconds(0.25);
    }
    if (m_chestAnimator)
        m_chestAnimator->SetTrigger("Click");
    // Fills the card before ShowCard can bring it out, whether that happens at once or at the
    // chest's event.
    SetRewardToReveal(m_currentRewardIndex);
    if (m_chestEvents)
        SetChestCallback([this] {
            DecrementRemainingRewardsCount();
            ShowCard();
        });
    else
        ShowCard();
    AudioManager::instance().PlayEffect("CardAppear");
    // The bar starts at the value from before the cards, set in SetRewardToReveal, and is released
    // shortly after. m_workerPanel is null for other rewards.
    co_await WaitSeconds(0.1);
    if (m_workerPanel)
        m_workerPanel->RestoreProgressBarValue(true);
}

// Out of the chest, wherever that stands.
void RewardsConfirmDialog::ShowCard() {
    animator->Play("RevealFirstReward");
    card->GetRect().SetWorldPosition(chestContainer->GetRect().GetWorldPosition());
    // OutCubic starts fast and slows down towards the end.
    Tween::Move(*card, {0, 0}, CARD_WAY_TIME).SetEase(Ease::OutCubic);
}

Routine RewardsConfirmDialog::ShowRewardSummary() {
    animator->Play("RemoveReward");
    co_await WaitSeconds(0.25);
    animator->Play("ShowSummary");
    co_await WaitSeconds(1);
}

void RewardsConfirmDialog::SetRewardToReveal(int index) {
    if (index >= static_cast<int>(m_rewards.size()))
        return;
    const std::shared_ptr<IReward>& reward = m_rewards[index];
    rewardCell->Populate(reward);
    const auto* cards = dynamic_cast<const WorkerCardReward*>(reward.get());
    SetActive(workerBonusContainer, cards != nullptr);
    // Reset for other rewards, so that RevealReward doesn't touch the bar of an earlier card.
    m_workerPanel = cards ? rewardCell->GetWorkerPanel() : nullptr;
    // The cards are already in the player's count, so they are taken off again: with 12 cards now
    // and 5 of them from this reward, the bar starts at 7.
    if (m_workerPanel)  // from before these cards; the bar fills up when they are there
        m_workerPanel->SetOverrideProgressBarValue(
            WorkerManager::instance().GetWorkerCards(cards->workerName) - cards->count, false);
    if (rays) {
        Color color = RewardHelper::GetRarityColor(reward->GetRarity());
        // A rarity colour with zero alpha counts as none, and the rays become pale yellow.
        for (Image* ray : rays->GetComponentsInChildren<Image>(true))
            ray->SetColor(color.a ? color : Color{255, 224, 138, 255});
    }
}

// Once: a chest that is hurried may call twice.
void RewardsConfirmDialog::SetChestCallback(std::function<void()> callback) {
    m_onChestEvent = std::move(callback);
    if (m_chestEvents)
        m_chestEvents->SetCallback([this] {
            // The member is emptied before the step runs, not after. The first step starts
            // RevealReward, which sets the next callback, and clearing afterwards could wipe that
            // one out.
            if (const auto step = std::exchange(m_onChestEvent, {}))
                step();
        });
}

void RewardsConfirmDialog::CreateCardsFan() {
    rewardCell->AddWorkerCellsFan();
}

void RewardsConfirmDialog::DestroyCardsFan() {
    rewardCell->ClearWorkerCellsFan();
}

void RewardsConfirmDialog::SetRemainingRewardsCount(int count) {
    // Never below zero, however often the chest or the animation counts down.
    m_remainingRewardsCount = std::max(count, 0);
    SetText(remainingRewardsText, std::to_string(m_remainingRewardsCount));
}

void RewardsConfirmDialog::ShakeBackground() {
    if (backgroundMask)
        Shake(*backgroundMask);
    if (frame())
        Shake(frame()->GetObject());
}

void LootRevealBackgroundShakeHelper::TriggerShake() {
    // Looks up through the parents, which works because PopulateChest puts the chest inside the
    // dialog. Elsewhere nothing happens.
    if (auto* dialog = GetObject().GetComponentInParent<RewardsConfirmDialog>())
        dialog->ShakeBackground();
}

// --- The player ---

void RewardsConfirmDialog::OnNextButtonClick() {
    if (!m_nextButtonEnabled || m_rewards.empty())
        return;
    m_nextButtonEnabled = false;
    const int count = static_cast<int>(m_rewards.size());
    // With three rewards the presses give 1 and 2, which reveal the second and third, then 3,
    // which shows the summary, then 4, which accepts.
    ++m_currentRewardIndex;
    if (m_currentRewardIndex < count)
        StartRoutine(RevealReward(false));
    else if (m_currentRewardIndex == count)
        StartRoutine(ShowRewardSummary());
    else
        OnAcceptButtonClick();
}

void RewardsConfirmDialog::OnAcceptAllButtonClick() {
    if (!m_nextButtonEnabled || m_rewards.empty())
        return;
    m_nextButtonEnabled = false;
    // Set to the count as if all had been revealed, so the next press of the next button accepts.
    m_currentRewardIndex = static_cast<int>(m_rewards.size());
    StartRoutine(ShowRewardSummary());
}

void RewardsConfirmDialog::OnClick() {
    // Skips the chest ahead: a falling one opens at once, and an opening one goes on to Click.
    // This doesn't depend on m_nextButtonEnabled, so taps hurry the show even while the next
    // button is off.
    if (m_chestAnimator && (m_chestAnimator->GetState() == "Drop" || m_chestAnimator->GetState() == "Open")) {
        m_chestAnimator->Play(m_chestAnimator->GetState() == "Drop" ? "Open" : "Click");
        StopSounds();
    }
    const std::string_view step = animator->GetState();
    // Halfway through, a tap triples the speed; at 0.97 the animation is left to finish as it is.
    if ((step == "RevealFirstReward" || step == "RemoveReward") && animator->GetStateFraction() < NEARLY_PLAYED) {
        animator->SetSpeed(HURRIED_SPEED);
        StopSounds();
    }
}

// Enter counts as a tap and as the next button together. The second call does nothing while that
// button is off.
void RewardsConfirmDialog::OnEnterKey() {
    OnClick();
    OnNextButtonClick();
}

}  // namespace wendlow
