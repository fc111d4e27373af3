#pragma once

#include "rewards/BaseReward.h"

namespace wendlow {

// A tier of a dress, with all below it.
class CosmeticReward : public BaseReward {
public:
    std::string cosmeticName;
    int maxOwnedTier = 0;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;

    WENDLOW_DESCRIBE(CosmeticReward, (BaseReward), (cosmeticName, maxOwnedTier))
};

}  // namespace wendlow
