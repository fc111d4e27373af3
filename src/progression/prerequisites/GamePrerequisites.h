#pragma once

#include "core/GameMode.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Conditions on where and how the game runs, and on features that are on.

// Switches off whatever it stands before.
class DisabledPrerequisite : public BasePrerequisite {
public:
    bool disabled = true;

    bool Check() const override { return !disabled; }

    WENDLOW_DESCRIBE(DisabledPrerequisite, (BasePrerequisite), (disabled))
};

class GameModePrerequisite : public BasePrerequisite {
public:
    GameMode gameMode = GameMode::None;

    bool Check() const override;

    WENDLOW_DESCRIBE(GameModePrerequisite, (BasePrerequisite), (gameMode))
};

class PlatformPrerequisite : public BasePrerequisite {
public:
    std::optional<std::vector<std::string>> platforms;  // as SystemInfoHelper names them

    bool Check() const override;

    WENDLOW_DESCRIBE(PlatformPrerequisite, (BasePrerequisite), (platforms))
};

class DevelopmentModePrerequisite : public BasePrerequisite {
public:
    bool developmentMode = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(DevelopmentModePrerequisite, (BasePrerequisite), (developmentMode))
};

// Whether the player has signed in with the publisher.
class HalvLoginPrerequisite : public BasePrerequisite {
public:
    bool halvUser = true;

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(HalvLoginPrerequisite, (BasePrerequisite), (halvUser))
};

class AssetBundlesLoadedPrerequisite : public BasePrerequisite {
public:
    bool loaded = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(AssetBundlesLoadedPrerequisite, (BasePrerequisite), (loaded))
};

// Whether there are boosts to pick up at all.
class IsMicroboostActive : public BasePrerequisite {
public:
    bool Check() const override;

    WENDLOW_DESCRIBE(IsMicroboostActive, (BasePrerequisite), ())
};

class IsMicroeventActive : public BasePrerequisite {
public:
    bool Check() const override;

    WENDLOW_DESCRIBE(IsMicroeventActive, (BasePrerequisite), ())
};

// Whether the second daily reward is open.
class DailyRewardBoostActivePrerequisite : public BasePrerequisite {
public:
    bool value = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(DailyRewardBoostActivePrerequisite, (BasePrerequisite), (value))
};

}  // namespace wendlow
