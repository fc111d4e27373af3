#include "economy/idle/views/WelcomeBackDialog.h"

#include <algorithm>

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/logging/LogManager.h"
#include "core/time/TimeUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/lists/IconAndAmountCell.h"

namespace wendlow {

WENDLOW_REGISTER(WelcomeBackDialog)
WENDLOW_METHOD(WelcomeBackDialog, OnContinueButtonClick)

namespace {

constexpr Color INCREMENT_COLOR{0, 255, 0, 255};

}  // namespace

void WelcomeBackDialog::Populate(std::shared_ptr<Options> newOptions) {
    m_options = std::move(newOptions);
    if (!m_options)
        return Log::Warning("Options are null.");
    TrackNavEvent(AnalyticsHelper::NAV_ACTION_IMPRESSION);
    isBackgroundClickDisabled = m_options->forceClose;
    SetDefaultTitleText();
    std::string time = TimeUtil::FormatCalendarRemaining(m_options->offlineTime, 0, true);
    time.erase(0, time.find_first_not_of(' '));
    SetText(offlineTimeText, LocalizationManager::instance().GetText("WelcomeBackDiaogOfflineTime", {{"time", time}}),
            true);
    if (m_options->resourcesEarned.empty())
        m_options->resourcesEarned["Points"] = 0;
    const bool hasEarned = PopulateCells();
    SetText(messageText, GetMessage(hasEarned), true);
    if (characterAnimator)
        characterAnimator->SetTrigger(hasEarned ? "Appear_Automated" : "Appear_Unautomated");
    Refresh(false, 1);
    SetCloseButtonActive(m_options->closeButtonVisible);
    if (!m_options->closeButtonVisible && m_options->closeButtonCallback)
        Log::Warning("Close button is invisible, but has a callback registered!");
}

// Whether there is anything in them.
bool WelcomeBackDialog::PopulateCells() {
    if (!earnedResourceCellLayout)
        return false;
    IconAndAmountCellLayout::DataList cells;
    for (const auto& [resource, amount] : m_options->resourcesEarned) {
        if (amount < 0)
            continue;
        auto cell = std::make_shared<IconAndAmountCellData>();
        cell->icon = SpriteManager::instance().GetResourceIcon(resource);
        cell->amount = amount;
        cell->amountIncrementColor = INCREMENT_COLOR;
        cell->tweenAmount = true;
        cells.push_back(std::move(cell));
    }
    earnedResourceCellLayout->PopulateCells(cells);
    return std::ranges::any_of(m_options->resourcesEarned, [](const auto& earned) { return earned.second > 0; });
}

// Without automation nothing happens while the player is away: the message says what to do about it.
std::string WelcomeBackDialog::GetMessage(bool isAutomated) const {
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string prefix = "InfoMessage_" + std::string(ClassName(*this));
    if (isAutomated)
        return texts.GetPrefixedText(prefix, "_Automated");
    const InvestmentManager& investments = InvestmentManager::instance();
    const auto getName = [&](const InvestmentConfig* investment) {
        return investment ? investments.GetLocalizedName(investment->name) : std::string();
    };
    return texts.GetPrefixedText(prefix, "_Manual",
                                 {{"collector", getName(investments.GetActiveCollectorConfig())},
                                  {"seller", getName(investments.GetActiveSellerConfig())}});
}

void WelcomeBackDialog::Refresh(bool displayMultiplierText, int multiplierAmount) {
    SetActive(continueButton, true, true);
    if (earnedResourceCellLayout)
        for (IconAndAmountCell* cell : earnedResourceCellLayout->GetCells())
            cell->RefreshAmount(cell->GetDisplayedAmount() * multiplierAmount);
    const bool showsMultiplier = displayMultiplierText && multiplierAmount > 0;
    if (showsMultiplier)
        SetText(productionMultiplierClaimedText,
                LocalizationManager::instance().GetText("WelcomeBackMultiplier",
                                                        {{"amount", std::to_string(multiplierAmount)}}),
                true);
    SetActive(productionMultiplierClaimedContainer, showsMultiplier, true);
}

void WelcomeBackDialog::OnContinueButtonClick() {
    if (IsClosing())
        return;
    TrackNavEvent(AnalyticsHelper::NAV_ACTION_CLICKED, "ContinueButton");
    LogManager::instance().AddBreadcrumb(std::string(ClassName(*this)) + ":OnContinueButtonClick");
    Close();
}

void WelcomeBackDialog::OnCloseButtonClick() {
    if (IsClosing())
        return;
    BaseDialog::OnCloseButtonClick();
    if (m_options && m_options->closeButtonCallback)
        m_options->closeButtonCallback();
}

}  // namespace wendlow
