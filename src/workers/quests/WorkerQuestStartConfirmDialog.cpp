#include "workers/quests/WorkerQuestStartConfirmDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/store/SubscriptionManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerQuestStartConfirmDialog)
WENDLOW_METHOD(WorkerQuestStartConfirmDialog, OnPressAccept)
WENDLOW_METHOD(WorkerQuestStartConfirmDialog, OnPressRefuse)

void WorkerQuestStartConfirmDialog::Populate(const WorkerQuestStartDialogOptions& options) {
    m_options = options;
    const LocalizationManager& texts = LocalizationManager::instance();
    const WorkerQuestRewardInfo& reward = options.rewardInfo;
    SetTitleText(texts.GetText("WorkerQuest_Start_Title"));
    const auto localizeTime = [&](int64_t seconds) { return texts.FormatTime(seconds, 1, true, false, true); };
    SetText(descriptionText,
            texts.GetText("WorkerQuest_Start_Description", {{"absence", localizeTime(options.absence)},
                                                            {"boost", localizeTime(options.boostDuration)}}));
    SetText(rewardsText, texts.GetText("WorkerQuest_Rewards"));

    const bool paysCoins = reward.productionMultiplier > 0;
    SetActive(coinIcon, paysCoins);
    SetActive(goldIcon, !paysCoins);
    SetText(currencyRewardText, paysCoins
                                    ? texts.GetText("WorkerQuest_Start_CoinsReward",
                                                    {{"Amount", StringUtil::FormatDouble(reward.productionMultiplier)}})
                                    : std::to_string(reward.goldAmount));
    const int cards = reward.cardsAmount + (SubscriptionManager::IsVip() ? reward.plusCardsAmount : 0);
    SetText(cardsRewardText, fmt::format("{}+", cards));

    if (const WorkerConfig* worker = WorkerManager::instance().GetDressed(options.worker))
        SetSprite(workerImage, worker->LoadIcon(GameManager::instance().gameMode));
    SetText(requestText, options.request);
}

void WorkerQuestStartConfirmDialog::Answer(const std::function<void()>& action) {
    if (IsClosing())
        return;
    if (action)
        action();
    Close();
}

}  // namespace wendlow
