/*
 * Keeps the ring over a building in step with its investment, through a regular refresh on one
 * side and events on the other. Populate stores the config and sets the ring up; Refresh then asks
 * the helper for direction, maximum and value and hands them to the ring. Events from the
 * investment manager drive the state animation, the multiplier bubble and the info text, and some
 * of them just raise a flag that the next Refresh consumes. The container at the end holds a copy
 * made from a template and replaces it when it is populated again.
 */
#include "board/widgets/InvestmentProductionUI.h"

#include <algorithm>

#include "board/widgets/InvestmentProductionUIHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/views/ViewLibrary.h"
#include "ui/widgets/ProgressBarBehaviour.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerPanel.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentProductionUI)
WENDLOW_REGISTER(InvestmentProductionFillerContainer)
WENDLOW_METHOD(InvestmentProductionUI, OnClick)

using Helper = InvestmentProductionUIHelper;

void InvestmentProductionUI::OnCreated() {
    // The events carry the name of whichever investment changed, so the handlers filter with
    // IsOwn. A purchase of another one still refreshes the ring, but bubble, animation and text
    // react to the own investment alone.
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& name, auto&, bool rankedUp, bool) {
            if (rankedUp && IsOwn(name)) {
                // A rank with a multiplier of 1 or less updates the animation but shows no bubble.
                const double multiplier = InvestmentManager::instance().GetCurrentRankMultiplier(name);
                if (multiplier > 1)
                    ShowMultiplierInfo(multiplier);
                AnimateCollectionState();
            }
            Refresh();
            if (IsOwn(name))
                UpdateInfoText();
        });
    // State changes are noted here and applied by the next Refresh, so several changes between two
    // refreshes cost one update of animation and text.
    connections += InvestmentManager::investmentStateModifiedEvent.Subscribe([this](const std::string& name) {
        if (IsOwn(name))
            m_updateAnimationStateOnRefresh = true;
    });
    // Unlocking and locking share this handler, since the helper works out the animation state
    // anew from whether automation is unlocked.
    const auto onAutomationChanged = [this](const std::string& name) {
        if (IsOwn(name))
            AnimateCollectionState();
    };
    connections += InvestmentManager::investmentAutomationUnlockedEvent.Subscribe(onAutomationChanged);
    connections += InvestmentManager::investmentAutomationLockedEvent.Subscribe(onAutomationChanged);
    connections += InvestmentManager::onInvestmentAccelerateProductionByTimePeriod.Subscribe(
        [this](const std::string& name) { m_overflow = IsOwn(name); });
}

bool InvestmentProductionUI::IsOwn(std::string_view investmentName) const {
    // Without a config nothing matches, so an event that comes before Populate is taken for
    // another investment's.
    return m_investmentConfig && m_investmentConfig->name == investmentName;
}

void InvestmentProductionUI::Populate(InvestmentConfig* investmentConfig, std::function<void()> onClick,
                                      bool flipScenery) {
    m_onClick = std::move(onClick);
    // The config has to be in place before PopulateRing, which reads its name and type without a
    // check.
    m_investmentConfig = investmentConfig;
    if (m_investmentConfig)
        PopulateRing();
    else
        Log::Warning("Cannot set radialProgressBar; config is not set");
    // The flip multiplies the present scale by -1, so a second call with flipScenery on the same
    // object would turn it back. The container makes a new copy for each Populate.
    if (flipScenery)
        FlipHorizontal();
    Refresh();
    UpdateInfoText();
}

void InvestmentProductionUI::PopulateRing() {
    if (!radialProgressBar)
        return;
    RadialProgressBarBehaviour& ring = *radialProgressBar;
    ring.SetIconSprite(SpriteManager::instance().LoadPrefixedSprite("InvestmentIcon_", m_investmentConfig->name));
    ring.SetBarColors(fillColor, filledColor);
    ring.SetMinValue(0);
    ring.SetMaxValue(1);
    ring.SetCurrentValue(-1);
    // An unlisted type keeps the smooth time that the ring already has.
    switch (m_investmentConfig->type) {
        case InvestmentType::Generator:
            ring.SetSmoothTime(generatorFillSmoothTime);
            break;
        case InvestmentType::Collector:
            ring.SetSmoothTime(collectorFillSmoothTime);
            break;
        case InvestmentType::Seller:
            ring.SetSmoothTime(sellerFillSmoothTime);
            break;
        default:
            break;
    }
    AnimateCollectionState();
}

// The bubble points to the other side then; its text stays readable.
void InvestmentProductionUI::FlipHorizontal() {
    const auto mirror = [](SceneObject* object) {
        if (object)
            object->GetRect().SetScale(object->GetRect().GetScale() * Vec2{-1, 1});
    };
    mirror(capacityMultiplierContainer);
    if (capacityMultiplerText)
        mirror(&capacityMultiplerText->GetObject());
}

void InvestmentProductionUI::Refresh() {
    if (!m_investmentConfig)
        return;
    if (radialProgressBar) {
        const bool isVisible = Helper::CanDisplayRadialProgress(m_investmentConfig);
        GetObject().SetActive(isVisible);
        if (isVisible) {
            UpdateFiller();
            UpdateReadyToCollectPfx();
        } else {
            // A hidden ring goes back to its minimum, so that it does not reappear with progress
            // from before it was hidden.
            radialProgressBar->SetCurrentValue(radialProgressBar->GetMinValue());
        }
    }
    // The flag is read and cleared in one step, also when the ring is hidden or absent.
    if (std::exchange(m_updateAnimationStateOnRefresh, false)) {
        AnimateCollectionState();
        UpdateInfoText();
    }
}

// Full, empty or after a jump of time, the ring is there at once; on the way it glides.
void InvestmentProductionUI::UpdateFiller() {
    RadialProgressBarBehaviour& ring = *radialProgressBar;
    ring.ChangeFillDirection(Helper::IsFillClockWise(m_investmentConfig));
    // The maximum is asked for anew on each refresh, because for a carrier it depends on its state
    // and its current run. The value is worked out from the same maximum, so the two share a
    // scale: a generator with 8 seconds in all and 2 left gives 6 of 8 and glides there.
    const float maxValue = Helper::GetRadialProgressBarMaxValue(m_investmentConfig);
    ring.SetMaxValue(maxValue);
    const double value = Helper::GetRadialProgressBarUpdateValue(m_investmentConfig, maxValue, ring.GetMinValue());
    if (!m_overflow && value > 0 && value < maxValue)
        ring.SetTweenValue(value);
    else
        ring.SetCurrentValue(value);
    // The jump counts for one update; later values glide again.
    m_overflow = false;
}

void InvestmentProductionUI::UpdateReadyToCollectPfx() {
    if (!readyToCollectPfx)
        return;
    const InvestmentManager& investments = InvestmentManager::instance();
    const std::string& name = m_investmentConfig->name;
    // The type is tested first, so a carrier is not asked for a generator state. A suspended
    // automation counts as manual here, unlike in the helper's animation state, which looks at the
    // unlock alone.
    readyToCollectPfx->SetActive(m_investmentConfig->type == InvestmentType::Generator &&
                                 investments.GetInvestmentGeneratorState(name) == InvestmentGeneratorState::Ready &&
                                 !investments.IsAutomationUnlockedAndNotSuspended(name));
}

void InvestmentProductionUI::AnimateCollectionState() {
    if (productionFillerStateAnimator)
        productionFillerStateAnimator->SetInt("State", Helper::GetAnimationStateForRadialProgress(m_investmentConfig));
}

void InvestmentProductionUI::UpdateInfoText() {
    if (allowUpdateInfoText)
        SetText(progressInfoText, Helper::GetInfoText(m_investmentConfig));
}

void InvestmentProductionUI::ShowMultiplierInfo(double multiplier) {
    if (!capacityMultiplerAnimator)
        return;
    if (!capacityMultiplerText || !m_investmentConfig) {
        SetActive(capacityMultiplierContainer, false);
    } else if (multiplier > 1) {
        capacityMultiplerText->SetText(LocalizationManager::instance().GetText(
            "InvestmentMultiplierAmount", {{"amount", WorkerPanel::FormatMultiplier(multiplier)}}));
        capacityMultiplerText->GetObject().SetActive(true);
        if (capacityMultiplierBackgroundRect) {
            // The new text has to be set before it is measured. The background grows with it but
            // keeps a least width: with the defaults of 220 and 60, a text of 80 needs 200 and
            // gets 220, while one of 150 gets 270.
            const float textWidth = capacityMultiplerText->MeasureContent(Axis::Horizontal).preferred;
            RectTransform& background = capacityMultiplierBackgroundRect->GetRect();
            background.SetSize(
                {std::max(minimumMultiplierBackgroundWidth, textWidth + 2 * minimumMultiplierTextPadding),
                 background.GetSize().y});
        }
    }
    capacityMultiplerAnimator->SetTrigger("Reveal");
}

// Runs over several frames: it forces the working state, shows the multiplier and keeps the
// upgrade info up for INFO_TIME. The worker config is not read after the wait.
Routine InvestmentProductionUI::ShowWorkerUpgradeInfo(const WorkerConfig* workerConfig) {
    constexpr float INFO_TIME = 1.5f;
    if (workerConfig && productionFillerStateAnimator) {
        productionFillerStateAnimator->SetInt("State", Helper::WORKING);
        ShowMultiplierInfo(
            WorkerManager::instance().GetCurrentTotalInvestmentProductionMultiplierForWorker(workerConfig->name));
        SetActive(workerUpgradeInfoAnimator, true);
        co_await WaitSeconds(INFO_TIME);
        SetActive(workerUpgradeInfoAnimator, false);
        // The state may have changed during the wait, so it is worked out again and not put back
        // from a saved number.
        AnimateCollectionState();
    }
    // Without a worker or an animator the routine still waits for a frame.
    co_await NextFrame();
}

void InvestmentProductionUI::OnClick() {
    // Calling an empty std::function would throw, so a ring without a callback ignores the tap.
    if (m_onClick)
        m_onClick();
}

const SceneObject* InvestmentProductionUI::GetRadialProgressBar() const {
    return radialProgressBar ? &radialProgressBar->GetObject() : nullptr;
}

void InvestmentProductionFillerContainer::Populate(InvestmentConfig* investmentConfig, std::function<void()> onClick,
                                                   bool flipScenery) {
    GetObject().DestroyChildrenNow();
    // The old copy goes with the other children, so the pointer is cleared before the early
    // return; otherwise Refresh would reach a destroyed object. A null config thus empties the
    // container.
    productionUIInstance = nullptr;
    if (!investmentConfig || !productionUITemplate)
        return;
    productionUIInstance = ViewLibrary::Copy(*productionUITemplate, &GetObject());
    productionUIInstance->Populate(investmentConfig, std::move(onClick), flipScenery);
}

void InvestmentProductionFillerContainer::Refresh() {
    if (productionUIInstance)
        productionUIInstance->Refresh();
}

void InvestmentProductionFillerContainer::RefreshInfoText() {
    if (productionUIInstance)
        productionUIInstance->UpdateInfoText();
}

}  // namespace wendlow
