#pragma once

#include <optional>
#include <string>

#include "core/utilities/IntervalTimer.h"
#include "engine/base/OrderedMap.h"
#include "engine/ui/OptionalRef.h"
#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class ScrollView;
class TrophyCellLayout;

// All trophies of a type, with how many of their tiers the player has.
class TrophiesPanel : public BaseBehaviour {
public:
    // Without a list: all of the type whose conditions hold.
    void Populate(const std::string& newTrophyType, std::optional<TrophyConfigList> trophyConfigs = std::nullopt);
    void Refresh();
    void RefreshTrophyCount();
    void OnTrophiesUpdated(const std::string& type);
    void OnInfoButtonClick();

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TrophiesPanel, (BaseBehaviour), (infoButton, trophyCountText, scrollRect, trophyCellLayout))

    OptionalRef<Button> infoButton;
    OptionalRef<Label> trophyCountText;
    OptionalRef<ScrollView> scrollRect;
    OptionalRef<TrophyCellLayout> trophyCellLayout;
    std::string trophyType;
    OrderedMap<std::string, std::string> m_trophyCountReplacements;
    IntervalTimer m_countdownTimer{1};
};

}  // namespace wendlow
