#include "board/views/InvestmentScenery.h"

#include "board/locators/BaseInvestmentLocator.h"
#include "board/locators/LocatorUtil.h"
#include "board/locators/WorkerLocator.h"
#include "board/views/AmountVisualization.h"
#include "board/widgets/AutomationFeatureButton.h"
#include "board/widgets/InvestmentAutomationButtonContainer.h"
#include "board/widgets/InvestmentProductionUI.h"
#include "board/widgets/InvestmentProductionUIHelper.h"
#include "content/assets/AssetManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "content/particles/ParticleSystemManager.h"
#include "core/session/SessionManager.h"
#include "core/utilities/ConvertUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Shine.h"
#include "engine/views/ViewLibrary.h"
#include "events/EventPassManager.h"
#include "rewards/RewardHelper.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/IconAndAmountBehaviour.h"
#include "workers/WorkerManager.h"
#include "workers/quests/WorkerQuestDisplay.h"

namespace wendlow {

WENDLOW_REGISTER(PlatformState)
WENDLOW_REGISTER(InvestmentScenery)

namespace {

constexpr int STORAGE_SORTING_ORDER = 61;
constexpr float DOOBER_INTERVAL = 0.25f;

void Mirror(Component* view) {
    if (view)
        view->GetRect().SetScale(view->GetRect().GetScale() * Vec2{-1, 1});
}

void Mirror(SceneObject* object) {
    if (object)
        object->GetRect().SetScale(object->GetRect().GetScale() * Vec2{-1, 1});
}

}  // namespace

// --- The parts ---

void InvestmentScenery::OnCreated() {
    FindParts();
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& name, const Rewards& rewards, bool rankedUp, bool unlocked) {
            OnInvestmentPurchased(name, rewards, rankedUp, unlocked);
        });
    connections += InvestmentManager::investmentStorageModifiedEvent.Subscribe([this](const std::string& name, double) {
        if (IsOwn(name))
            RefreshStorage();
    });
    connections += InvestmentManager::investmentAutomationUnlockedEvent.Subscribe(
        [this](const std::string& name) { OnAutomationChanged(name, true); });
    connections += InvestmentManager::investmentAutomationLockedEvent.Subscribe(
        [this](const std::string& name) { OnAutomationChanged(name, false); });
    connections += InvestmentManager::investmentStateModifiedEvent.Subscribe([this](const std::string& name) {
        if (IsOwn(name))
            RefreshShine();
    });
    connections += WorkerManager::workerLevelUpEvent.Subscribe(
        [this](const std::string& workerName, int level) { OnWorkerLevelUp(workerName, level); });
}

void InvestmentScenery::FindParts() {
    const SceneObject& view = GetObject();
    if (SceneObject* building = view.FindChild(BUILDING_IMAGE)) {
        buildingImage = building->GetComponent<Image>();
        auto* button = building->GetComponent<Button>();
        if (!button)
            button = &building->AddComponent<Button>();
        buildingImage->SetTouchable(true);
        button->onClick.Set([this] { OnSceneryClick(); });
        m_buildingShine = building->GetComponent<Shine>();
        if (m_buildingShine) {
            m_originBuildingShineLightIntensity = m_buildingShine->GetIntensity();
            m_buildingShine->SetIntensity(0);
        }
    }
    droneLocatorContainer = view.FindChild(DRONE_LOCATOR_CONTAINER);
    if (droneLocatorContainer)
        droneLocators =
            LocatorUtil::FindLocators<DroneLocator>(*droneLocatorContainer, DRONE_LOCATOR_PREFIX, DRONE_LOCATOR_MAX);
    workerLocatorContainer = view.FindChild(WORKER_LOCATOR_CONTAINER);
    if (workerLocatorContainer)
        workerLocators = LocatorUtil::FindLocators<WorkerLocator>(*workerLocatorContainer, WORKER_LOCATOR_PREFIX,
                                                                  WORKER_LOCATOR_MAX);
    storageContainer = view.FindChild(STORAGE_CONTAINER);
    if (const SceneObject* label = storageContainer ? storageContainer->FindChild(STORAGE_ICON_AND_AMOUNT) : nullptr)
        storageIconAndAmount = label->GetComponent<IconAndAmountBehaviour>();
    if (storageIconAndAmount)
        InvestmentProductionUIHelper::SetToPlayer(&storageIconAndAmount->GetObject(), STORAGE_SORTING_ORDER,
                                                  BaseInvestmentLocator::GAMEBOARD_CANVAS_LAYER_NAME);
}

bool InvestmentScenery::IsOwn(std::string_view investmentName) const {
    return investmentConfig && investmentConfig->name == investmentName;
}

int InvestmentScenery::GetLevel() const {
    return investmentConfig ? InvestmentManager::instance().GetInvestmentLevel(investmentConfig->name) : 0;
}

DroneLocator* InvestmentScenery::GetDroneLocator(int slotIndex) const {
    const auto index = static_cast<size_t>(slotIndex);
    return index < droneLocators.size() ? droneLocators[index].Get() : nullptr;
}

WorkerLocator* InvestmentScenery::GetWorkerLocator(int slotIndex) const {
    const auto index = static_cast<size_t>(slotIndex);
    return index < workerLocators.size() ? workerLocators[index].Get() : nullptr;
}

// --- For a place on the board ---

void InvestmentScenery::Populate(BaseInvestmentLocator* newLocator, bool flipScenery) {
    investmentLocator = newLocator;
    if (newLocator)
        investmentConfig = newLocator->investmentConfig;
    if (flipScenery != IsFlipped())
        FlipHorizontal();
    RestoreAfterUnlock();
    if (investmentConfig) {
        const bool makesNothing = investmentConfig->type == InvestmentType::Decorative;
        if (productionFillerContainer)
            productionFillerContainer->Populate(
                makesNothing ? nullptr : investmentConfig.Get(), [this] { OnRadialClick(); }, flipScenery);
        // What the porter brings is heaped up for the next load of an airship.
        const InvestmentConfig* seller = InvestmentManager::instance().GetActiveSellerConfig();
        m_targetVisualizationInvestmentName =
            investmentConfig->type == InvestmentType::Collector && seller ? seller->name : investmentConfig->name;
    }
    if (automationFeatureButtonContainer)
        automationFeatureButtonContainer->Populate(investmentConfig);
    LoadPictures();
    RefreshShine();
    if (amountVisualizer)
        amountVisualizer->Populate();
    if (resourceFlyingEffect)
        Tween::CancelAll(*resourceFlyingEffect);
    Refresh();
    RefreshInfo();
    ResetStorage();
    RefreshStorage();
    RefreshResourceFlyingEffect();
    RefreshPlotDisplay();
    OnPopulate();
}

bool InvestmentScenery::IsFlipped() const {
    return GetRect().GetScale().x < 0;
}

// The parts with texts and icons are mirrored back.
void InvestmentScenery::FlipHorizontal() {
    Mirror(this);
    Mirror(productionFillerContainer.Get());
    Mirror(storageIconAndAmount.Get());
    Mirror(emptyPlotIconContainer.Get());
    Mirror(m_workerQuestDisplay.Get());
}

void InvestmentScenery::LoadPictures() {
    if (!investmentConfig)
        return;
    const SpriteManager& sprites = SpriteManager::instance();
    const std::string& name = investmentConfig->name;
    if (storageIconAndAmount) {
        storageIconAndAmount->SetTweenAmount(true);
        m_storageSpriteFull = sprites.LoadPrefixedSprite("InvestmentIcon_" + name + "_Storage_", "Full");
        m_storageSpriteEmpty = sprites.LoadPrefixedSprite("InvestmentIcon_" + name + "_Storage_", "Empty");
        storageIconAndAmount->SetIconSprite(m_storageSpriteEmpty);
    }
    if (PrestigeManager::instance().GetCurrentSeasonName().empty())
        return;
    const std::string seasonPart = PrestigeManager::instance().GetSeasonSuffix();
    if (emptyPlot)
        emptyPlot->SetSprite(sprites.LoadPrefixedSpriteForCurrentGameMode(emptyPlotName, seasonPart));
    const std::string assetName = name + seasonPart + "_Investment";
    const Sprite* building = AssetManager::instance().LoadAsset<Sprite>(assetName);
    if (building && buildingImage)
        buildingImage->SetSprite(building);
    else
        Log::Warning("Unable to load investment building image:" + assetName);
}

// --- What it shows ---

void InvestmentScenery::Refresh() {
    if (productionFillerContainer)
        productionFillerContainer->Refresh();
}

void InvestmentScenery::RefreshInfo() {
    if (productionFillerContainer)
        productionFillerContainer->RefreshInfoText();
}

// A manual investment gleams while it waits for a tap.
void InvestmentScenery::RefreshShine() {
    if (m_buildingShine)
        m_buildingShine->SetIntensity(AwaitsTap() ? m_originBuildingShineLightIntensity : 0);
}

bool InvestmentScenery::AwaitsTap() const {
    return investmentConfig && GetLevel() > 0 &&
           InvestmentProductionUIHelper::GetAnimationStateForRadialProgress(investmentConfig) ==
               InvestmentProductionUIHelper::AWAITS_TAP;
}

void InvestmentScenery::RefreshStorage() {
    if (!investmentConfig || !storageContainer)
        return;
    const bool isBuilt = GetLevel() >= 1;
    storageContainer->SetActive(isBuilt);
    if (!isBuilt)
        return;
    const InvestmentManager& investments = InvestmentManager::instance();
    const double storage = investments.GetInvestmentStorage(investmentConfig->name);
    if (storageIconAndAmount) {
        storageIconAndAmount->RefreshAmount(storage);
        storageIconAndAmount->SetIconSprite(storage > 0 ? m_storageSpriteFull : m_storageSpriteEmpty);
    }
    if (amountVisualizer)
        if (const double capacity = investments.GetInvestmentCurrentCapacity(m_targetVisualizationInvestmentName))
            amountVisualizer->RefreshPercentage(ConvertUtil::ToSingle(storage / capacity));
}

void InvestmentScenery::ResetStorage() {
    if (!investmentConfig || !storageIconAndAmount)
        return;
    storageIconAndAmount->SetTweenAmount(false);
    storageIconAndAmount->RefreshAmount(InvestmentManager::instance().GetInvestmentStorage(investmentConfig->name));
    storageIconAndAmount->SetTweenAmount(true);
}

void InvestmentScenery::ForceFinishStorageTweening() {
    if (storageIconAndAmount)
        storageIconAndAmount->ForceFinishTweening();
}

void InvestmentScenery::RefreshResourceFlyingEffect() {
    if (!resourceFlyingEffect)
        return;
    resourceFlyingEffect->SetActive(false);
    resourceFlyingEffect->GetRect().SetLocalPosition({});
}

void InvestmentScenery::RefreshPlotDisplay() {
    if (!investmentConfig)
        return;
    const bool isBuilt = GetLevel() >= 1;
    SetActive(seasonalDressing, isBuilt);
    if (emptyPlot) {
        emptyPlot->GetObject().SetActive(!isBuilt);
        SetActive(buildingImage, isBuilt);
    }
    if (!emptyPlotIconContainer)
        return;
    emptyPlotIconContainer->SetActive(!isBuilt);
    if (const SceneObject* icon = emptyPlotIconContainer->FindDescendant(EMPTY_PLOT_INVESTMENT_ICON))
        SetSprite(icon->GetComponent<Image>(),
                  SpriteManager::instance().LoadPrefixedSprite("InvestmentIcon_", investmentConfig->name));
}

// As fast as the carrier walks.
void InvestmentScenery::PlayPlatformAnimation(PlatformState state) {
    const float moveTime =
        investmentConfig ? InvestmentManager::instance().GetDroneMoveTime(investmentConfig->name) : 0;
    if (!platformAnimator || moveTime <= 0)
        return;
    platformAnimator->SetSpeed(1 / moveTime);
    platformAnimator->Play(EnumName(state));
}

// --- Taps ---

void InvestmentScenery::OnSceneryClick() {
    Trigger();
}

void InvestmentScenery::OnRadialClick() {
    Trigger();
}

void InvestmentScenery::Trigger() {
    if (AwaitsTap())
        SessionManager::instance().SaveUser();
    if (investmentLocator)
        investmentLocator->TryTriggerDrones();
    SceneryClickedDelegates.Raise();
}

// --- Purchases ---

void InvestmentScenery::OnInvestmentPurchased(const std::string& name, const Rewards& rewards, bool, bool unlocked) {
    if (!IsOwn(name) || !GetObject().IsActiveInHierarchy())
        return;
    if (unlocked)
        ResetStorage();
    StartRoutine(unlocked && newInvestmentPFX ? InvestmentUnlockAnimation(rewards)
                                              : OnExistingInvestmentUpgraded(rewards));
}

// Dust and sparks hide the plot; when they settle, the building stands there.
Routine InvestmentScenery::InvestmentUnlockAnimation(Rewards rewards) {
    constexpr float SETTLING_TIME = 0.2f;
    m_isUnlocking = true;
    SetActive(emptyPlotIconContainer, false);
    SetActive(productionFillerContainer, false);
    m_showsAutomationAfterUnlock =
        automationFeatureButtonContainer && automationFeatureButtonContainer->GetObject().IsActiveSelf();
    SetActive(automationFeatureButtonContainer, false);
    newInvestmentPFX->GetObject().SetActive(true);
    newInvestmentPFX->Play("Active");
    co_await WaitSeconds(UNLOCK_ANIMATION_DELAY_TIME);
    SetActive(productionFillerContainer, true);
    SetActive(automationFeatureButtonContainer, m_showsAutomationAfterUnlock);
    StartRoutine(OnExistingInvestmentUpgraded(rewards));
    ParticleSystemManager::instance().Play("SmokePuff", &GetObject());
    co_await WaitSeconds(SETTLING_TIME);
    RestoreAfterUnlock();
}

// Also called for a view that went back to its pool in the middle of the unlocking.
void InvestmentScenery::RestoreAfterUnlock() {
    if (newInvestmentPFX) {
        newInvestmentPFX->Play("Idle");
        newInvestmentPFX->GetObject().SetActive(false);
    }
    if (!std::exchange(m_isUnlocking, false))
        return;
    SetActive(productionFillerContainer, true);
    SetActive(automationFeatureButtonContainer, m_showsAutomationAfterUnlock);
}

Routine InvestmentScenery::OnExistingInvestmentUpgraded(Rewards rewards) {
    co_await NextFrame();
    Refresh();
    RefreshInfo();
    RefreshStorage();
    RefreshPlotDisplay();
    if (!rewards.empty() && productionFillerContainer && productionFillerContainer->productionUIInstance)
        if (const SceneObject* ring = productionFillerContainer->productionUIInstance->GetRadialProgressBar())
            ViewManager::instance().AddDoobers(RewardHelper::GetDooberConfigs(rewards, false, &ring->GetRect(), 1),
                                               DOOBER_INTERVAL);
    RefreshShine();
}

// --- Workers ---

void InvestmentScenery::OnAutomationChanged(const std::string& name, bool unlocked) {
    if (!IsOwn(name))
        return;
    if (investmentLocator && !investmentConfig->workers.empty()) {
        investmentLocator->RemoveEventPassAutomation();
        if (EventPassManager::instance().IsInvestmentAutomatedWithEventPass(name))
            investmentLocator->AddEventPassAutomation();
        else if (unlocked)
            investmentLocator->TryAddWorkers();
        RefreshInfo();
    }
    RefreshShine();
}

// The place itself brings the new figure. The dialog of an upgrade shows the new amount; a new worker may come without.
void InvestmentScenery::OnWorkerLevelUp(const std::string& workerName, int level) {
    if (!IsOwn(WorkerManager::instance().GetAssignedInvestmentName(workerName)))
        return;
    if (investmentLocator && GetLevel() > 0 && level > 1)
        investmentLocator->AllowProductionInfoTextUpdate(false);
    RefreshInfo();
}

WorkerQuestDisplay* InvestmentScenery::GetWorkerQuestDisplay() {
    const WorkerLocator* place = GetWorkerLocator(0);
    const SceneObject* original = m_workerQuestDisplay || !place
                                      ? nullptr
                                      : TemplateManager::instance().GetTemplate(WORKER_QUEST_DISPLAY, {}, true);
    if (original) {
        SceneObject& marker = ViewLibrary::Copy(*original, &GetObject());
        marker.GetRect().SetWorldPosition(place->GetRect().GetWorldPosition());
        if (IsFlipped())
            Mirror(&marker);
        m_workerQuestDisplay = marker.GetComponent<WorkerQuestDisplay>();
    }
    return m_workerQuestDisplay;
}

void InvestmentScenery::RefreshWorkerQuestDisplay(WorkerQuestState state) {
    m_isInQuest = state == WorkerQuestState::started;
    if (WorkerQuestDisplay* marker = GetWorkerQuestDisplay())
        marker->UpdateUI(state);
}

void InvestmentScenery::HideWorkerQuestDisplay() {
    if (m_workerQuestDisplay)
        RefreshWorkerQuestDisplay(WorkerQuestState::deactivated);
}

void InvestmentScenery::StartWorkerQuest(int64_t startTime, int64_t endTime) {
    StartBoostQuest(startTime, endTime);
    UnshowWorker();
}

void InvestmentScenery::StartBoostQuest(int64_t startTime, int64_t endTime) {
    if (WorkerQuestDisplay* marker = GetWorkerQuestDisplay())
        marker->StartQuest(startTime, endTime);
}

void InvestmentScenery::ShowWorker(bool force) {
    if (m_isInQuest && !force)
        return;
    SetWorkerShown(true);
}

void InvestmentScenery::UnshowWorker() {
    SetWorkerShown(false);
}

void InvestmentScenery::SetWorkerShown(bool shown) {
    SetActive(GetWorkerLocator(0), shown, true);
    if (!investmentLocator)
        return;
    for (const auto* container : investmentLocator->GetAutomationButtonContainers())
        if (container && container->automationButtonInstance)
            container->automationButtonInstance->Refresh();
}

}  // namespace wendlow
