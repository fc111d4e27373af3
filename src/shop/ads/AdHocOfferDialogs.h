#pragma once

#include "core/utilities/IntervalTimer.h"
#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"

// What the offers on the board and the balloons ask the player.

namespace wendlow {

class AdHocTradeOfferConfig;
class IVideoOfferConfig;
class InteractableDoober;

struct VideoOfferOptions : ConfirmDialog::Options {
    bool showGoVIPButton = false;

    // With a close button, and an accept button that says whether the player has to watch.
    static std::shared_ptr<VideoOfferOptions> Create(std::string title);
    void FillAcceptButton();
};

// Offers something for watching a video. VIPs get it at once, and so does everybody while there is no video.
class VideoOfferDialog : public ConfirmDialog {
public:
    using Options = VideoOfferOptions;
    static constexpr float UPDATE_INTERVAL = 1;

    void OnCreated() override;
    void Populate(std::shared_ptr<Options> newOptions, const IVideoOfferConfig* offerConfig);
    // After the player has subscribed, or a subscription has ended.
    virtual void Refresh();
    void OnAcceptButtonClick() override;
    void OnGoVIPButtonClick();
    void OnTick(float deltaTime) override;

protected:
    WENDLOW_DESCRIBE(VideoOfferDialog, (ConfirmDialog), (goVIPButton, goVIPButtonText, adLoadingPanel))
    using ConfirmDialog::Populate;

    // Called with what the player has earned, the video's rewards included; all of it is granted by then. The dialog
    // may be long gone when it runs. `isWatched`: for a video, not for a subscription or for want of one.
    using Success = std::function<void(const Rewards&)>;
    virtual Success GetSuccessStep(bool isWatched) = 0;

    OptionalRef<Button> goVIPButton;
    OptionalRef<Label> goVIPButtonText;
    OptionalRef<SceneObject> adLoadingPanel;  // while there is no video

    const IVideoOfferConfig* m_offerConfig = nullptr;
    std::string m_rewardVideoName;
    IntervalTimer m_updateIntervalCounter{UPDATE_INTERVAL};
};

// After a tapped balloon has given something: the same several times over.
class AdHocSoftCurrencyConfirmDialog : public VideoOfferDialog {
public:
    using RewardsCallback = std::function<void(const Rewards&)>;
    static constexpr std::string_view MULTIPLIER_EXPERIMENT_NAME = "AdBonusCombo";
    static constexpr std::string_view MULTIPLIER_VARIANT_NAME_FOR_SHOWN_OFFER = "VariantB";

    // Called with the balloon's own rewards: when the player has multiplied them, and when they stay as they are.
    RewardsCallback onAdHocRewarded;
    RewardsCallback onAdHocRewardedCanceled;

    using ConfirmDialog::Populate;
    void Populate(std::shared_ptr<Options> newOptions, Rewards rewards, const IVideoOfferConfig* videoOfferConfig,
                  InteractableDoober* doober);
    void Refresh() override;
    void OnCancelButtonClick() override;
    void OnClosed() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(AdHocSoftCurrencyConfirmDialog, (VideoOfferDialog),
                     (initialRewardText, multipliedRewardText, rewardText, rewardResourceIcons, multiplierDisplay,
                      multiplierText, rewardPreviewDisplay, rewardDisplay, dooberContainer, buttonGroup))

    Success GetSuccessStep(bool isWatched) override;
    void RefreshDialogLayout();
    void CountUp(double from, double to);
    void ShowCombo();

    OptionalRef<Label> initialRewardText;
    OptionalRef<Label> multipliedRewardText;
    OptionalRef<Label> rewardText;
    std::vector<Ref<Image>> rewardResourceIcons;
    OptionalRef<Image> multiplierDisplay;
    OptionalRef<Label> multiplierText;
    OptionalRef<SceneObject> rewardPreviewDisplay;  // before the video
    OptionalRef<SceneObject> rewardDisplay;         // after it
    OptionalRef<SceneObject> dooberContainer;       // for a copy of the balloon
    OptionalRef<SceneObject> buttonGroup;

    Rewards m_rewards;
    Rewards m_multipliedRewards;
    bool m_videoRewardSuccess = false;
    bool m_firstUpdate = true;
};

// Behind the board's figure that offers a video's reward.
class AdHocUpgradeCurrencyConfirmDialog : public VideoOfferDialog {
public:
    using ConfirmDialog::Populate;
    void Populate(std::shared_ptr<Options> newOptions, const IVideoOfferConfig* offerConfig);
    void SetRewardText(std::string_view text) { SetText(rewardText, text); }
    void OnCloseButtonClick() override;

private:
    WENDLOW_DESCRIBE(AdHocUpgradeCurrencyConfirmDialog, (VideoOfferDialog), (rewardText, rewardResourceIcon))

    Success GetSuccessStep(bool isWatched) override;

    OptionalRef<Label> rewardText;
    OptionalRef<Image> rewardResourceIcon;
};

// Behind the board's figure that trades.
class AdHocTradeConfirmDialog : public ConfirmDialog {
public:
    void Populate(std::shared_ptr<Options> newOptions, const AdHocTradeOfferConfig* offerConfig);
    void OnAcceptButtonClick() override;
    void OnCloseButtonClick() override;

private:
    WENDLOW_DESCRIBE(AdHocTradeConfirmDialog, (ConfirmDialog),
                     (costIcon, costTemplateContainer, costText, rewardIcon, rewardText))
    using ConfirmDialog::Populate;

    void Trade() const;
    void Dismiss() const;

    OptionalRef<Image> costIcon;
    OptionalRef<SceneObject> costTemplateContainer;
    OptionalRef<Label> costText;
    OptionalRef<Image> rewardIcon;
    OptionalRef<Label> rewardText;

    const AdHocTradeOfferConfig* m_offerConfig = nullptr;
};

}  // namespace wendlow
