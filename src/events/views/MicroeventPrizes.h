#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

struct MicroeventPrizeInfo;

// What a position on the leaderboard wins.
class MicroeventPrizeContainer : public BaseBehaviour {
public:
    void Populate(const MicroeventPrizeInfo& prize);
    void ActiveCheck();

private:
    WENDLOW_DESCRIBE(MicroeventPrizeContainer, (BaseBehaviour),
                     (titleText, rewardText, chestImage, extraRewardIcon, extraRewardText, checkImage))

    OptionalRef<Label> titleText;
    OptionalRef<Label> rewardText;
    OptionalRef<Image> chestImage;
    OptionalRef<Image> extraRewardIcon;
    OptionalRef<Label> extraRewardText;
    OptionalRef<SceneObject> checkImage;
};

// All prizes; that of the player has a mark.
class MicroeventPrizes : public BaseBehaviour {
public:
    static constexpr int NO_POSITION = 0;

    void OnStarted() override;
    void Populate(const std::vector<MicroeventPrizeInfo>& prizes, int position);

private:
    WENDLOW_DESCRIBE(MicroeventPrizes, (BaseBehaviour), (prizeTemplate, prizeContainer, scrollView))

    Routine ScrollTo(Ref<SceneObject> prize);

    Ref<SceneObject> prizeTemplate;
    Ref<SceneObject> prizeContainer;
    Ref<ScrollView> scrollView;
};

}  // namespace wendlow
