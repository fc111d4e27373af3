#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class AmountVisualizationBehaviour;
class Animator;
class BaseInvestmentLocator;
class DroneLocator;
class IReward;
class IconAndAmountBehaviour;
class InvestmentAutomationButtonContainer;
class InvestmentConfig;
class InvestmentProductionFillerContainer;
class PrestigePreviewInvestmentConfig;
class Shine;
class WorkerLocator;
class WorkerQuestDisplay;
enum class WorkerQuestState;

// What the boards under a workshop's carrier do.
enum class PlatformState { Idle, ReturnToStart, GoToStorage };
WENDLOW_DESCRIBE_ENUM(PlatformState, Idle, ReturnToStart, GoToStorage)

// The building of an investment with all that stands around it; an empty plot until it is bought. It shows what the
// investment manager says, and hands taps to its place on the board.
class InvestmentScenery : public BaseViewBehaviour {
public:
    using Rewards = std::vector<std::shared_ptr<IReward>>;

    // The names of parts that code looks for.
    static constexpr std::string_view BUILDING_IMAGE = "BuildingImage";
    static constexpr std::string_view DRONE_LOCATOR_CONTAINER = "DroneLocators";
    static constexpr std::string_view DRONE_LOCATOR_PREFIX = "DroneLocator";
    static constexpr int DRONE_LOCATOR_MAX = 2;
    static constexpr std::string_view WORKER_LOCATOR_CONTAINER = "WorkerLocators";
    static constexpr std::string_view WORKER_LOCATOR_PREFIX = "WorkerLocator";
    static constexpr int WORKER_LOCATOR_MAX = 2;
    static constexpr std::string_view STORAGE_CONTAINER = "StorageContainer";
    static constexpr std::string_view STORAGE_ICON_AND_AMOUNT = "StorageResourceIconAndAmount";
    static constexpr std::string_view EMPTY_PLOT_INVESTMENT_ICON = "ProductionFillerIcon";
    static constexpr std::string_view WORKER_QUEST_DISPLAY = "WorkerQuestDisplay";
    static constexpr float UNLOCK_ANIMATION_DELAY_TIME = 2;

    Event<> SceneryClickedDelegates;  // taps on the building or its ring
    OptionalRef<Image> buildingImage;
    Ref<SceneObject> droneLocatorContainer;
    std::vector<Ref<DroneLocator>> droneLocators;
    Ref<SceneObject> workerLocatorContainer;
    std::vector<Ref<WorkerLocator>> workerLocators;
    Ref<SceneObject> storageContainer;
    Ref<IconAndAmountBehaviour> storageIconAndAmount;
    Ref<BaseInvestmentLocator> investmentLocator;
    Ref<InvestmentConfig> investmentConfig;
    OptionalRef<SceneObject> resourceFlyingEffect;  // goods that fly to a drone or from it
    OptionalRef<SceneObject> locatorForVFX;
    OptionalRef<InvestmentProductionFillerContainer> productionFillerContainer;
    OptionalRef<InvestmentAutomationButtonContainer> automationFeatureButtonContainer;

    void Populate(BaseInvestmentLocator* investmentLocator, bool flipScenery);
    void Refresh();      // each frame
    void RefreshInfo();  // the text of the production
    void RefreshStorage();
    void ResetStorage();  // at once, without rolling
    void ForceFinishStorageTweening();
    void RefreshResourceFlyingEffect();
    void RefreshPlotDisplay();
    void PlayPlatformAnimation(PlatformState state);
    void FlipHorizontal();
    bool IsFlipped() const;

    // A drone starts at 0 and unloads at 1. Null past the end.
    DroneLocator* GetDroneLocator(int slotIndex) const;
    WorkerLocator* GetWorkerLocator(int slotIndex) const;

    // The quest of a worker, which takes him away, and the boost that follows. Times are those of the server.
    void RefreshWorkerQuestDisplay(WorkerQuestState state);
    void HideWorkerQuestDisplay();
    void StartWorkerQuest(int64_t startTime, int64_t endTime);
    void StartBoostQuest(int64_t startTime, int64_t endTime);
    void ShowWorker(bool force);  // without force nothing happens while a quest runs
    void UnshowWorker();

    virtual void OnSceneryClick();
    void OnRadialClick();

    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(InvestmentScenery, (BaseViewBehaviour),
                     (newInvestmentPFX, resourceFlyingEffect, locatorForVFX, amountVisualizer,
                      productionFillerContainer, automationFeatureButtonContainer, seasonalDressing, emptyPlot,
                      emptyPlotName, emptyPlotIconContainer, platformAnimator))

    virtual void OnPopulate() {}

private:
    bool IsOwn(std::string_view investmentName) const;
    int GetLevel() const;
    void FindParts();
    void LoadPictures();
    void RefreshShine();
    bool AwaitsTap() const;
    void Trigger();
    void RestoreAfterUnlock();
    void OnInvestmentPurchased(const std::string& investmentName, const Rewards& rewards, bool rankedUp, bool unlocked);
    Routine InvestmentUnlockAnimation(Rewards rewards);
    Routine OnExistingInvestmentUpgraded(Rewards rewards);
    void OnAutomationChanged(const std::string& investmentName, bool unlocked);
    void OnWorkerLevelUp(const std::string& workerName, int level);
    void SetWorkerShown(bool shown);
    WorkerQuestDisplay* GetWorkerQuestDisplay();

    OptionalRef<Animator> newInvestmentPFX;
    OptionalRef<AmountVisualizationBehaviour> amountVisualizer;
    OptionalRef<SceneObject> seasonalDressing;
    OptionalRef<Image> emptyPlot;
    std::string emptyPlotName = "EmptyPlot";  // of its pictures
    OptionalRef<SceneObject> emptyPlotIconContainer;
    OptionalRef<Animator> platformAnimator;

    Ref<Shine> m_buildingShine;
    float m_originBuildingShineLightIntensity = 0;
    const Sprite* m_storageSpriteEmpty = nullptr;
    const Sprite* m_storageSpriteFull = nullptr;
    std::string m_targetVisualizationInvestmentName;  // whose capacity a full storage has
    bool m_isUnlocking = false;
    bool m_showsAutomationAfterUnlock = false;
    Ref<WorkerQuestDisplay> m_workerQuestDisplay;  // made when it is first needed
    bool m_isInQuest = false;                      // its worker is away
};

}  // namespace wendlow
