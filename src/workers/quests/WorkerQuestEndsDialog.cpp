#include "workers/quests/WorkerQuestEndsDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "shop/ShopConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/store/SubscriptionManager.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/DooberConfig.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/quests/WorkerQuestReward.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerQuestEndsDialog)
WENDLOW_METHOD(WorkerQuestEndsDialog, OnCollectPress)
WENDLOW_METHOD(WorkerQuestEndsDialog, OnGoStorePress)

void WorkerQuestEndsDialog::Populate(const WorkerQuestEndsDialogOptions& options) {
    m_options = options;
    m_isSubscriber = SubscriptionManager::IsVip();
    SetActive(vipContainer, m_isSubscriber);
    SetActive(rewardContainer, !m_isSubscriber);
    const bool canSubscribe =
        !m_isSubscriber && ShopCategoryUIHelper::IsActiveShopCategory(
                               ShopManager::instance().GetShopCategoryConfig(ShopCategory::SUBSCRIPTION).get());
    SetActive(buttonGoStore, canSubscribe);
    SetActive(friendsPresent, canSubscribe);
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(descriptionText, m_isSubscriber ? texts.GetText("WorkerQuest_Ends_Description_VIP")
                             : canSubscribe ? texts.GetText("WorkerQuest_Ends_Description")
                                            : texts.GetText("WorkerQuest_Ends_Description_Plain"));
    if (m_isSubscriber) {
        ShowReward(vipUsercurrencyImage, vipUserCoinsRewardText, vipUserWorkerImage, vipUserWorkerCardsCountText, 1);
    } else {
        ShowReward(currencyImage, coinsRewardText, workerImage, workerCardsCountText, 1);
        ShowReward(currencyVipImage, coinsVipRewardText, workerVipImage, workerCardsVIPCountText, 2);
    }
    if (const WorkerConfig* homecomer = WorkerManager::instance().GetDressed(options.worker))
        SetSprite(homecomerImage, homecomer->LoadIcon(GameManager::instance().gameMode));
    SetText(reportText, options.report);
}

void WorkerQuestEndsDialog::ShowReward(Image* currency, Label* amount, Image* worker, Label* cards, int factor) {
    const WorkerQuestReward& reward = *m_options.workerQuestReward;
    const bool paysCoins = reward.coinsAmount() > 0;
    SetSprite(currency,
              SpriteManager::instance().GetResourceIcon(paysCoins ? ResourceName::POINTS : ResourceName::PREMIUM));
    SetText(amount, StringUtil::Abbreviate((paysCoins ? reward.coinsAmount() : reward.goldAmount()) * factor));
    if (const WorkerConfig* portrayed = reward.workerCardReward()->GetWorker())
        SetSprite(worker, portrayed->LoadIcon(GameManager::instance().gameMode));
    SetText(cards, fmt::format("{}+", reward.workerCardReward()->count * factor));
}

void WorkerQuestEndsDialog::OnCollectPress() {
    if (IsClosing())
        return;
    if (m_options.onClaimedQuest)
        m_options.onClaimedQuest(*m_options.workerQuestReward);
    WorkerAnimator();
}

void WorkerQuestEndsDialog::OnGoStorePress() {
    if (IsClosing())
        return;
    DeepLinkHelper::LoadShopScreen(ShopCategory::SUBSCRIPTION);
    OnCollectPress();
}

void WorkerQuestEndsDialog::WorkerAnimator() {
    const Image& portrait = m_isSubscriber ? *vipUserWorkerImage : *workerImage;
    ViewManager::instance().AddDoobers({"WorkerCards", portrait.GetSprite(),
                                        m_options.workerQuestReward->workerCardReward()->count, false,
                                        &portrait.GetRect()});
    Close();
}

}  // namespace wendlow
