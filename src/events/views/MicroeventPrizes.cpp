#include "events/views/MicroeventPrizes.h"

#include <algorithm>
#include <ranges>

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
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
    const auto won = std::ranges::find_if(prizes, [&](const auto& prize) { return prize.Holds(position); });
    const auto lowest = std::min(won - prizes.begin(), std::ssize(prizes) - 1);
    const auto first = std::max<std::ptrdiff_t>(lowest - (SHOWN - 1), 0);
    for (const MicroeventPrizeInfo& prize : prizes | std::views::drop(first) | std::views::take(SHOWN)) {
        auto* container = ViewLibrary::Copy(*prizeTemplate, prizeContainer).GetComponent<MicroeventPrizeContainer>();
        container->Populate(prize);
        if (prize.Holds(position))
            container->ActiveCheck();
    }
}

}  // namespace wendlow
