#pragma once

#include <string>

#include "progression/trophies/ITrophyConfig.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// The dot of a button behind which something of a type waits to be claimed, or without a type trophies or daily tasks.
class TrophiesButtonNotificationDot : public BaseNotificationDot {
public:
    std::string trophyType{TrophyType::TROPHY};

    static bool HasUnclaimed(std::string_view trophyType);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(TrophiesButtonNotificationDot, (BaseNotificationDot), (trophyType))
    Routine ShouldShowRedDot() override;

    Connection m_dialogClosed;
    Connection m_updated;
};

}  // namespace wendlow
