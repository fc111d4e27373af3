#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class IReward;
class WorkerConfig;
class WorkerQuestReward;

struct WorkerQuestEndsDialogOptions {
    std::shared_ptr<WorkerQuestReward> workerQuestReward;
    std::function<void(IReward&)> onClaimedQuest;
    const WorkerConfig* worker = nullptr;  // who comes home
    std::string report;                    // what he tells; may be missing
};

// A worker is back, with a present. Who has no subscription sees what it would have doubled.
class WorkerQuestEndsDialog : public BaseDialog {
public:
    void Populate(const WorkerQuestEndsDialogOptions& options);
    void OnCollectPress();
    void OnGoStorePress();

private:
    WENDLOW_DESCRIBE(WorkerQuestEndsDialog, (BaseDialog),
                     (descriptionText, rewardContainer, friendsPresent, vipContainer, coinsRewardText,
                      coinsVipRewardText, vipUserCoinsRewardText, workerCardsCountText, workerCardsVIPCountText,
                      vipUserWorkerCardsCountText, workerImage, workerVipImage, vipUserWorkerImage, currencyImage,
                      currencyVipImage, vipUsercurrencyImage, buttonGoStore, buttonCollect, homecomerImage, reportText))

    // One present: a currency and portraits.
    void ShowReward(Image* currency, Label* amount, Image* worker, Label* cards, int factor);
    void WorkerAnimator();

    Ref<Label> descriptionText;
    Ref<SceneObject> rewardContainer;
    Ref<SceneObject> friendsPresent;  // what the subscription would have doubled, once there is one to be had
    Ref<SceneObject> vipContainer;
    Ref<Label> coinsRewardText;
    Ref<Label> coinsVipRewardText;
    Ref<Label> vipUserCoinsRewardText;
    Ref<Label> workerCardsCountText;
    Ref<Label> workerCardsVIPCountText;
    Ref<Label> vipUserWorkerCardsCountText;
    Ref<Image> workerImage;
    Ref<Image> workerVipImage;
    Ref<Image> vipUserWorkerImage;
    Ref<Image> currencyImage;
    Ref<Image> currencyVipImage;
    Ref<Image> vipUsercurrencyImage;
    Ref<SceneObject> buttonGoStore;
    Ref<SceneObject> buttonCollect;
    OptionalRef<Image> homecomerImage;
    OptionalRef<Label> reportText;

    WorkerQuestEndsDialogOptions m_options;
    bool m_isSubscriber = false;
};

}  // namespace wendlow
