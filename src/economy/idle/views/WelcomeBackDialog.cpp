#include "economy/idle/views/WelcomeBackDialog.h"

#include <algorithm>

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/logging/LogManager.h"
#include "core/time/TimeUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceCost.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/SubscriptionManager.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(WelcomeBackDialog)
WENDLOW_METHOD(WelcomeBackDialog, OnFirstProductionMultiplierButtonClick)
WENDLOW_METHOD(WelcomeBackDialog, OnSecondProductionMultiplierButtonClick)
WENDLOW_METHOD(WelcomeBackDialog, OnContinueButtonClick)

namespace {

constexpr Color INCREMENT_COLOR{0, 255, 0, 255};

template <class T>
const T* FindOpenOffer(std::string_view name) {
    AdHocRewardManager& offers = AdHocRewardManager::instance();
    const T* offer = offers.IsOfferActive(name) ? dynamic_cast<const T*>(offers.GetOffer(name)) : nullptr;
    if (offer)
        offers.StartOfferTimeReward(name);
    return offer;
}

// Whoever subscribes needn't watch.
bool SkipsVideos() {
    return SubscriptionManager::instance().IsSubscriptionInGroupActive("VIP");
}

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
    RefreshOffers();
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

void WelcomeBackDialog::RefreshOffers() {
    m_videoOffer = FindOpenOffer<AdHocVideoOfferConfig>(VIDEO_OFFER);
    m_exchangeOffer = FindOpenOffer<AdHocExchangeOfferConfig>(EXCHANGE_OFFER);
    SetActive(firstProductionMultiplierButton, m_videoOffer != nullptr, true);
    SetActive(secondProductionMultiplierButton, m_exchangeOffer != nullptr, true);
    SetActive(continueButton, !m_videoOffer && !m_exchangeOffer, true);
    RefreshVideoButton();
    if (!m_exchangeOffer)
        return;
    m_price = std::make_shared<ResourceCost>(
        m_exchangeOffer->resource,
        AdHocRewardManager::instance().GetInterpolatedExchangeAmount(EXCHANGE_OFFER, m_options->offlineTime));
    SetSprite(secondProductionMultiplierButtonIcon, m_price->GetIcon(), true);
    SetText(secondProductionMultiplierButtonText, m_price->LocalizeAmount(1), true);
}

void WelcomeBackDialog::RefreshVideoButton() {
    if (!m_videoOffer)
        return;
    SetSprite(firstProductionMultiplierButtonIcon,
              SpriteManager::instance().LoadPrefixedSprite("ButtonIcon_", SkipsVideos() ? "SkipAd" : "WatchAd"), true);
    SetText(firstProductionMultiplierButtonText, LocalizationManager::instance().GetText("WatchAd"), true);
    SetInteractable(
        firstProductionMultiplierButton,
        SkipsVideos() || RewardVideoManager::instance().CanDisplayRewardVideo(m_videoOffer->rewardVideoName), true);
}

// Videos come and go while the dialog is open.
void WelcomeBackDialog::OnTick(float deltaTime) {
    m_updateIntervalCounter += deltaTime;
    if (m_updateIntervalCounter < UPDATE_INTERVAL)
        return;
    m_updateIntervalCounter = 0;
    RefreshVideoButton();
}

void WelcomeBackDialog::TrackClick(std::string_view element) {
    TrackNavEvent(AnalyticsHelper::NAV_ACTION_CLICKED, element);
    LogManager::instance().AddBreadcrumb(std::string(ClassName(*this)) + ":On" + std::string(element) + "Click");
}

void WelcomeBackDialog::OnFirstProductionMultiplierButtonClick() {
    if (IsClosing() || !m_videoOffer)
        return;
    TrackClick("FirstProductionMultiplierButton");
    const int multiplier = m_videoOffer->bonusMultiplier;
    if (SkipsVideos()) {
        RewardVideoManager::instance().GrantVideoRewards(m_videoOffer->rewardVideoName);
        return Multiply(multiplier, nullptr);
    }
    // The player may have closed the dialog before the answer comes; what he has watched counts nevertheless.
    const auto onWatched = [dialog = Ref<WelcomeBackDialog>(this), options = m_options, multiplier] {
        if (dialog)
            dialog->Multiply(multiplier, nullptr);
        else if (options->multiplyCallback)
            options->multiplyCallback(multiplier, nullptr);
    };
    AdHocRewardManager::instance().TryWatchAdHocVideoForReward(*m_videoOffer, onWatched,
                                                               [](const std::string& error) { Log::Info(error); });
}

void WelcomeBackDialog::OnSecondProductionMultiplierButtonClick() {
    if (IsClosing() || !m_exchangeOffer)
        return;
    TrackClick("SecondProductionMultiplierButton");
    ConfirmExchange();
}

void WelcomeBackDialog::ConfirmExchange() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const int multiplier = m_exchangeOffer->bonusMultiplier;
    const double points = m_options->resourcesEarned.Get("Points");
    auto confirmation = std::make_shared<ConfirmDialog::Options>();
    confirmation->titleText = texts.GetText("ConfirmTitle_WelcomeBackDialog");
    confirmation->messageText =
        texts.GetText("ConfirmMessage_WelcomeBackDialog", {{"amount", StringUtil::Abbreviate(points)},
                                                           {"bonus", StringUtil::Abbreviate(points * multiplier)},
                                                           {"cost", m_price->Localize(1)}});
    confirmation->cancelButtonVisible = confirmation->closeButtonVisible = true;
    confirmation->acceptButtonCallback = [dialog = Ref<WelcomeBackDialog>(this), price = m_price, multiplier] {
        if (!price->Check(1))
            DialogHelper::DisplayAlertDialog("NotEnoughtResources");
        else if (dialog)
            dialog->Multiply(multiplier, price.get());
    };
    DialogHelper::DisplayConfirmDialog(std::move(confirmation), true);
}

// Only once: both offers end with it.
void WelcomeBackDialog::Multiply(int multiplier, ICost* cost) {
    if (!m_options->multiplyCallback || !m_options->multiplyCallback(multiplier, cost))
        return;
    AdHocRewardManager::instance().DismissAdHocReward(VIDEO_OFFER);
    AdHocRewardManager::instance().DismissAdHocReward(EXCHANGE_OFFER);
    Refresh(true, multiplier);
}

void WelcomeBackDialog::OnContinueButtonClick() {
    if (IsClosing())
        return;
    TrackClick("ContinueButton");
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
