/*
 * Asks the player about offers that pay for a watched video, and about a trade that needs no
 * video. Populate stores the offer's config and fills the widgets. Accepting a video offer either
 * grants at once or hands over to AdHocRewardManager, and both ways lead to the function that
 * GetSuccessStep has built. That function may run after the dialog has gone, so it carries its own
 * copies and a Ref that it checks before touching the dialog. Offers that are used up or declined
 * are dismissed through AdHocRewardManager, which starts their cooldown.
 */
#include "shop/ads/AdHocOfferDialogs.h"

#include <cmath>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/session/SessionManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ICost.h"
#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "events/ExperimentManager.h"
#include "rewards/RewardHelper.h"
#include "shop/ShopConfig.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/InteractableDoober.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(VideoOfferDialog)
WENDLOW_REGISTER(AdHocSoftCurrencyConfirmDialog)
WENDLOW_REGISTER(AdHocUpgradeCurrencyConfirmDialog)
WENDLOW_REGISTER(AdHocTradeConfirmDialog)
WENDLOW_METHOD(VideoOfferDialog, OnGoVIPButtonClick)

namespace {

EconomyAnalyticsEvent MakeEconomyEvent(std::string_view type, std::string_view context) {
    EconomyAnalyticsEvent economyEvent;
    economyEvent.type = type;
    economyEvent.context = context;
    return economyEvent;
}

}  // namespace

// --- What all videos on offer share

std::shared_ptr<VideoOfferOptions> VideoOfferOptions::Create(std::string title) {
    // The fields that depend on the subscription are left to FillAcceptButton, because Refresh has
    // to fill them again later on the same options.
    auto options = std::make_shared<VideoOfferOptions>();
    options->titleText = std::move(title);
    options->closeButtonVisible = true;
    options->FillAcceptButton();
    return options;
}

// A VIP gets the "SkipAd" icon and text and no VIP button. Others get "WatchAd", and the VIP
// button only if the shop's subscription page can be reached. The values hold for the moment of
// the call, so a change of subscription needs a new call.
void VideoOfferOptions::FillAcceptButton() {
    const bool isVip = SubscriptionManager::IsVip();
    acceptButtonIconSprite =
        SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("ButtonIcon_", isVip ? "SkipAd" : "WatchAd");
    acceptButtonText = Texts().GetText(isVip ? "ConfirmMessage_SkipAd" : "ConfirmMessage_StackableAdCTA");
    showGoVIPButton = !isVip && DeepLinkHelper::CanLinkToShop(ShopCategory::SUBSCRIPTION);
}

void VideoOfferDialog::OnCreated() {
    ConfirmDialog::OnCreated();
    // The event's argument is ignored, since FillAcceptButton asks SubscriptionManager itself.
    connections += SubscriptionManager::subscriptionModifiedEvent.Subscribe([this](const auto&) { Refresh(); });
}

void VideoOfferDialog::Refresh() {
    // The cast gives null when there are no options or they are of another type, so a subscription
    // change then leaves the dialog as it is.
    const auto current = std::dynamic_pointer_cast<Options>(options());
    if (!current)
        return;
    current->FillAcceptButton();
    // Runs just the shared part again, with the same offer. A derived Populate would reset the
    // video's success and add another copy of the balloon.
    VideoOfferDialog::Populate(current, m_offerConfig);
}

void VideoOfferDialog::Populate(std::shared_ptr<Options> newOptions, const IVideoOfferConfig* offerConfig) {
    m_offerConfig = offerConfig;
    // Without an offer the name is empty, and OnTick then leaves the loading panel alone.
    m_rewardVideoName = offerConfig ? offerConfig->GetRewardVideoName() : std::string();
    // Lets the next OnTick decide about the loading panel at once, not after a whole interval.
    m_updateIntervalCounter.MakeDue();
    // Has to come before the call below, which moves the options away.
    SetActive(goVIPButton, newOptions->showGoVIPButton);
    ConfirmDialog::Populate(std::move(newOptions));
}

void VideoOfferDialog::OnTick(float deltaTime) {
    ConfirmDialog::OnTick(deltaTime);
    if (!m_updateIntervalCounter.Passes(deltaTime))
        return;
    // A VIP needs no video, so the panel stays hidden for them even while none is available.
    if (!m_rewardVideoName.empty())
        SetActive(adLoadingPanel, !SubscriptionManager::IsVip() && !AdPlatformManager::IsRewardVideoAvailable());
}

// A VIP is paid at once. Others see the video if it can be displayed. Failing that, the dialog
// closes, and the reward is passed on to the no-ads dialog if the video is allowed at all.
void VideoOfferDialog::OnAcceptButtonClick() {
    if (IsClosing())
        return;
    RewardVideoManager& videos = RewardVideoManager::instance();
    const RewardVideoConfig* video = videos.GetRewardVideoConfig(m_rewardVideoName);
    if (!video)
        return Close(true);
    // The success step is built now, while the dialog surely exists, because the no-ads dialog
    // gets this function after Close. False tells the step that no video was watched. The save
    // comes last so that it covers the video's rewards and whatever the step adds.
    const auto grant = [success = GetSuccessStep(false), video] {
        RewardVideoManager::instance().GrantVideoRewards(video->name);
        success(video->rewards);
        SessionManager::instance().SaveUserImmediately({}, false);
    };
    // The dialog isn't closed here. That is up to the success step: one kind closes, the other
    // stays open to show the result.
    if (SubscriptionManager::IsVip())
        return grant();
    if (videos.CanDisplayRewardVideo(video->name)) {
        // Here the step is built with true, for a watched video. The failure callback may come
        // after the dialog has gone, hence the check of the Ref.
        AdHocRewardManager::instance().TryWatchAdHocVideoForReward(
            m_offerConfig, GetSuccessStep(true), [self = Ref<VideoOfferDialog>(this)](const std::string& error) {
                Log::Info(error);
                if (self)
                    self->Close(true);
            });
        return;
    }
    Close();
    if (videos.IsRewardVideoAllowed(video->name))
        DialogHelper::DisplayNoAdsDialog(grant);
}

void VideoOfferDialog::OnGoVIPButtonClick() {
    if (IsClosing())
        return;
    DeepLinkHelper::LoadShopScreen(ShopCategory::SUBSCRIPTION);
    Close();
}

// --- A balloon's rewards, multiplied

void AdHocSoftCurrencyConfirmDialog::Populate(std::shared_ptr<Options> newOptions, Rewards rewards,
                                              const IVideoOfferConfig* videoOfferConfig, InteractableDoober* doober) {
    // The cancel button is needed in both states: it declines before the video and collects after
    // it.
    newOptions->cancelButtonVisible = true;
    // Goes first because it sets m_offerConfig, which RefreshDialogLayout reads below.
    VideoOfferDialog::Populate(std::move(newOptions), videoOfferConfig);
    m_rewards = std::move(rewards);
    m_videoRewardSuccess = false;
    Rewards repeated;
    // The list is repeated once per multiplier step: a reward of 10 with a multiplier of 3 goes in
    // three times, 30 in total. Without an offer, or with a multiplier of 0, the list stays empty.
    for (int i = 0; videoOfferConfig && i < videoOfferConfig->GetBonusMultiplier(); ++i)
        repeated.insert(repeated.end(), m_rewards.begin(), m_rewards.end());
    m_multipliedRewards = RewardHelper::CombineRewards(repeated, false);
    if (dooberContainer && doober) {
        auto* copy = ViewLibrary::Copy<InteractableDoober>(*doober, dooberContainer);
        copy->GetObject().SetActive(true);  // the balloon itself may have left by now
        copy->GetRect().SetAnchoredPosition({});
        copy->GetRect().SetRotation(0);
        // The copy is just a picture in the dialog, so it must not take taps.
        SetInteractable(copy->button, false, true);
        copy->SetEnabled(false);  // it would go back to its place over the board
        if (auto* canvas = copy->GetComponent<Canvas>())
            canvas->SetOverrideSorting(false);
    }
    // Needs both reward lists and the success flag, so it can't move further up.
    RefreshDialogLayout();
    // The offer's time counts from when the player first sees it. Later calls change nothing once
    // the offer is marked as viewed.
    if (videoOfferConfig)
        AdHocRewardManager::instance().StartOfferTimeReward(videoOfferConfig->GetName());
}

void AdHocSoftCurrencyConfirmDialog::Refresh() {
    // The base fills the dialog from the options again, which brings back the general texts and
    // the VIP button. The layout must follow to put this dialog's own state over them.
    VideoOfferDialog::Refresh();
    RefreshDialogLayout();
}

// Shows one of two states, chosen by m_videoRewardSuccess: the preview with both amounts and an
// accept button, or the multiplied reward with a button to collect.
void AdHocSoftCurrencyConfirmDialog::RefreshDialogLayout() {
    const OrderedMap<std::string, double> amounts = RewardHelper::GetResourceRewardAmounts(m_rewards);
    const OrderedMap<std::string, double> multiplied = RewardHelper::GetResourceRewardAmounts(m_multipliedRewards);
    // One resource is displayed, the first. Others in the list are still granted by the success
    // step.
    const std::string resource = amounts.empty() ? std::string() : amounts.front().first;
    const double amount = amounts.Get(resource);
    const std::string multiplier = m_offerConfig ? std::to_string(m_offerConfig->GetBonusMultiplier()) : std::string();
    const OrderedMap<std::string, std::string> replacements{
        {"bonusAmount", multiplier}, {"resource", resource}, {"resourceName", Texts().GetResourceName(resource)}};
    SetActive(acceptButton, !m_videoRewardSuccess);
    SetActive(multiplierDisplay, m_videoRewardSuccess);
    SetActive(rewardPreviewDisplay, !m_videoRewardSuccess);
    SetActive(rewardDisplay, m_videoRewardSuccess);
    SetText(messageText, Texts().GetText(m_videoRewardSuccess ? "ConfirmMessage_ViewAdHocSoftCurrencyAdMessageConfirm"
                                                              : "ConfirmMessage_ViewAdHocSoftCurrencyAdMessageOffer",
                                         replacements));
    for (const auto& icon : rewardResourceIcons)
        SetSprite(icon, SpriteManager::instance().GetResourceIcon(resource));
    if (!m_videoRewardSuccess) {
        SetText(initialRewardText, StringUtil::Abbreviate(amount));
        SetText(rewardText, StringUtil::Abbreviate(amount));
        SetText(multipliedRewardText, StringUtil::Abbreviate(multiplied.Get(resource)));
        return;
    }
    m_rewardVideoName.clear();  // no film follows
    // Hiding it once is enough, since OnTick skips the panel while the video's name is empty.
    // Refresh fills the name again, but then comes back through here.
    SetActive(adLoadingPanel, false);
    SetActive(goVIPButton, false);
    SetText(cancelButtonText, Texts().GetText("ButtonText_Collect"));
    // Without an offer the text stays empty, so that no lone "x" is shown.
    SetText(multiplierText, multiplier.empty() ? multiplier : multiplier + "x");
    if (multiplied.contains(resource))
        CountUp(amount, multiplied.Get(resource));
}

void AdHocSoftCurrencyConfirmDialog::CountUp(double from, double to) {
    constexpr float TIME = 0.2f;
    // The tween runs from 0 to 1 and the amount is worked out in double, because large amounts
    // would lose digits in a float. From 10 to 30, a share of 0.5 shows 20.
    Tween::Value(GetObject(), 0, 1, TIME, [this, from, to](float share) {
        SetText(rewardText, StringUtil::Abbreviate(std::lerp(from, to, static_cast<double>(share))));
    }).SetRealTime();
}

// The multiplied rewards come on top of the balloon's own and of those of the video.
VideoOfferDialog::Success AdHocSoftCurrencyConfirmDialog::GetSuccessStep(bool) {
    // Everything needed is copied now, so the rewards are paid and reported even if the dialog is
    // destroyed first. The video's own rewards, the ignored parameter, have been granted by the
    // caller.
    return [self = Ref<AdHocSoftCurrencyConfirmDialog>(this), offer = m_offerConfig, rewards = m_rewards,
            multiplied = m_multipliedRewards, onRewarded = onAdHocRewarded](const Rewards&) {
        EconomyAnalyticsEvent economyEvent = MakeEconomyEvent("AdReward", "AdHocSoftCurrencyAd");
        RewardHelper::ApplyRewards(multiplied);
        // Set even while the dialog is closing, so that an OnClosed still to come doesn't report
        // the offer as declined.
        if (self)
            self->m_videoRewardSuccess = true;
        if (onRewarded)
            onRewarded(rewards);
        SessionManager::instance().SaveUser();
        AnalyticsHelper::TrackEvent(economyEvent);
        AdHocRewardManager::instance().DismissAdHocReward(offer->GetName());
        // The dialog stays open and changes to its second state, where the cancel button collects.
        if (self && !self->IsClosing())
            self->RefreshDialogLayout();
    };
}

void AdHocSoftCurrencyConfirmDialog::OnCancelButtonClick() {
    // After the video the same button means "collect". The success step has dismissed the offer by
    // then, and a second dismissal would start the cooldown anew.
    if (!IsClosing() && m_offerConfig && !m_videoRewardSuccess)
        AdHocRewardManager::instance().DismissAdHocReward(m_offerConfig->GetName());
    Close();
}

// The decline is reported here and not in the cancel handler, so that closing in another way
// reports it too. The balloon's own rewards were applied before the dialog opened.
void AdHocSoftCurrencyConfirmDialog::OnClosed() {
    VideoOfferDialog::OnClosed();
    if (!m_videoRewardSuccess && onAdHocRewardedCanceled)
        onAdHocRewardedCanceled(m_rewards);
}

void AdHocSoftCurrencyConfirmDialog::OnTick(float deltaTime) {
    VideoOfferDialog::OnTick(deltaTime);
    // The exchange stands first so that the flag is cleared whatever the variant is. Waiting for
    // the first tick puts the combo's labels over those that Populate has set.
    if (std::exchange(m_firstUpdate, false) &&
        ExperimentManager::instance().GetActiveVariantName(MULTIPLIER_EXPERIMENT_NAME) ==
            MULTIPLIER_VARIANT_NAME_FOR_SHOWN_OFFER)
        ShowCombo();
}

// The buttons say by how much, in the other order.
void AdHocSoftCurrencyConfirmDialog::ShowCombo() {
    constexpr int USUAL = 10;
    SetText(acceptButtonText, "x" + std::to_string(m_offerConfig ? m_offerConfig->GetBonusMultiplier() : USUAL));
    SetText(cancelButtonText, "x1");
    if (buttonGroup)
        for (size_t i = 0; i < buttonGroup->GetChildCount(); ++i)
            buttonGroup->GetChild(buttonGroup->GetChildCount() - 1).SetSiblingIndex(i);
}

// --- A video's reward

void AdHocUpgradeCurrencyConfirmDialog::Populate(std::shared_ptr<Options> newOptions,
                                                 const IVideoOfferConfig* offerConfig) {
    // Checked here because the base reads the options without a check.
    if (!newOptions)
        return Log::Error("Failed to populate AdHocUpgradeCurrencyConfirmDialog, options was null.");
    VideoOfferDialog::Populate(std::move(newOptions), offerConfig);
    // The name is set by the base's Populate just above. If the video or a resource reward in it
    // is missing, the icon stays as it was.
    const RewardVideoConfig* video = RewardVideoManager::instance().GetRewardVideoConfig(m_rewardVideoName);
    const auto resource = video ? RewardHelper::GetReward<IResourceReward>(video->rewards) : nullptr;
    if (resource)
        SetSprite(rewardResourceIcon, SpriteManager::instance().GetResourceIcon(resource->GetResourceName()));
}

VideoOfferDialog::Success AdHocUpgradeCurrencyConfirmDialog::GetSuccessStep(bool isWatched) {
    // A null event marks a reward without a watched video, for which nothing is tracked.
    const auto economyEvent =
        isWatched ? std::make_shared<EconomyAnalyticsEvent>(MakeEconomyEvent("AdReward", "AdHocUpgradeCurrencyAd"))
                  : nullptr;
    return [self = Ref<AdHocUpgradeCurrencyConfirmDialog>(this), offer = m_offerConfig,
            economyEvent](const Rewards& rewards) {
        if (economyEvent)
            AnalyticsHelper::TrackEvent(*economyEvent);
        // Comes before the check of the dialog, so the offer is used up even if the dialog has
        // gone.
        AdHocRewardManager::instance().DismissAdHocReward(offer->GetName());
        if (!self || self->IsClosing())
            return;
        // The doobers start from the dialog's own rectangle, so they are made before it closes.
        ViewManager::instance().AddDoobers(RewardHelper::GetDooberConfigs(rewards, false, &self->GetRect(), 1), 0.25f);
        self->Close(true);
    };
}

void AdHocUpgradeCurrencyConfirmDialog::OnCloseButtonClick() {
    // Closing counts as declining and starts the cooldown, except for a VIP, whose offer stays
    // open. It has to precede the base call, after which IsClosing may be true.
    if (!IsClosing() && m_offerConfig && !SubscriptionManager::IsVip())
        AdHocRewardManager::instance().DismissAdHocReward(m_offerConfig->GetName());
    VideoOfferDialog::OnCloseButtonClick();
}

// --- A trade

void AdHocTradeConfirmDialog::Populate(std::shared_ptr<Options> newOptions, const AdHocTradeOfferConfig* offerConfig) {
    ConfirmDialog::Populate(std::move(newOptions));
    m_offerConfig = offerConfig;
    if (!offerConfig)
        return;
    // An offer can bring its own view for the cost, which then takes the place of the plain icon.
    // With such a view but no cost at present, both stay hidden.
    SceneObject* costTemplate = costTemplateContainer ? offerConfig->GetCostTemplate() : nullptr;
    if (costTemplate) {
        SceneObject& view = ViewLibrary::Copy(*costTemplate, costTemplateContainer);
        offerConfig->FillCostView(view);
        SetInteractable(&view, false, true);
    }
    SetActive(costTemplateContainer, costTemplate && offerConfig->GetCost());  // the player may have nothing to give
    SetActive(costIcon, costTemplate == nullptr);
    SetSprite(costIcon, offerConfig->GetCostIcon());
    // The amounts are for a single trade, matching the count of 1 that Trade deducts and applies.
    SetText(costText, offerConfig->LocalizeCostAmount(1));
    SetSprite(rewardIcon, offerConfig->GetRewardIcon());
    SetText(rewardText, offerConfig->LocalizeRewardAmount(1));
}

void AdHocTradeConfirmDialog::OnAcceptButtonClick() {
    // The check keeps a second tap during closing from trading twice. The offer is dismissed
    // whether or not the cost could be paid.
    if (!IsClosing() && m_offerConfig) {
        Trade();
        Dismiss();
    }
    ConfirmDialog::OnAcceptButtonClick();
}

void AdHocTradeConfirmDialog::OnCloseButtonClick() {
    if (!IsClosing())
        Dismiss();
    ConfirmDialog::OnCloseButtonClick();
}

void AdHocTradeConfirmDialog::Trade() const {
    const std::shared_ptr<ICost> cost = m_offerConfig->GetCost();
    const std::shared_ptr<IReward> reward = m_offerConfig->GetReward();
    EconomyAnalyticsEvent economyEvent = MakeEconomyEvent("TradeCards", "TradeCards");
    // TryDeduct stands last so that nothing is taken when the reward is missing. If it fails, no
    // reward, save or event follows.
    if (!cost || !reward || !cost->TryDeduct(1))
        return;
    reward->Apply(1, true);
    // Saved after both halves of the trade, so the payment and the reward land in the same save.
    SessionManager::instance().SaveUser();
    AnalyticsHelper::TrackEvent(economyEvent);
    if (const auto doobers = RewardHelper::GetDooberConfig(reward.get(), false, nullptr, 1))
        ViewManager::instance().AddDoobers(*doobers);
}

void AdHocTradeConfirmDialog::Dismiss() const {
    if (m_offerConfig)
        AdHocRewardManager::instance().DismissAdHocReward(m_offerConfig->name);
}

}  // namespace wendlow
