#include "events/views/MicroeventPrizes.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "events/MicroeventManager.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventPrizeContainer)
WENDLOW_REGISTER(MicroeventPrizes)

void MicroeventPrizeContainer::Populate(const MicroeventPrizeInfo& prize) {
    SetText(titleText, prize.titleText);
    SetText(rewardText, prize.rewardText);
    SetSprite(chestImage, prize.chestImage);
    if (prize.extraRewardIcon)
        SetSprite(extraRewardIcon, prize.extraRewardIcon);
    SetText(extraRewardText, prize.extraRewardText);
    SetActive(extraRewardIcon, prize.extraRewardIcon != nullptr);
    SetActive(checkImage, false);
}

void MicroeventPrizeContainer::ActiveCheck() {
    SetActive(checkImage, true);
}

void MicroeventPrizes::OnStarted() {
    if (MicroeventManager::instance().IsMicroeventActive())
        Populate(MicroeventManager::instance().GetPrizeList(), NO_POSITION);
}

void MicroeventPrizes::Populate(const std::vector<MicroeventPrizeInfo>& prizes, int position) {
    prizeContainer->DestroyChildrenNow();
    for (const MicroeventPrizeInfo& prize : prizes) {
        auto* container = ViewLibrary::Copy(*prizeTemplate, prizeContainer).GetComponent<MicroeventPrizeContainer>();
        container->Populate(prize);
        if (!prize.Holds(position))
            continue;
        container->ActiveCheck();
        StartRoutine(ScrollTo(&container->GetObject()));
    }
}

Routine MicroeventPrizes::ScrollTo(Ref<SceneObject> prize) {
    co_await EndOfFrame();  // by then it has its place
    if (prize)
        scrollView->Center(*prize);
}

}  // namespace wendlow
