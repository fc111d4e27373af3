#pragma once

#include <functional>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Animator;
class MapLockMarker;

// A part of the map's picture that looks different while it is locked.
class WorldMapArea : public BaseBehaviour {
public:
    using MapAreaDelegate = std::function<void(WorldMapArea&)>;

    // Without an answer it takes no taps.
    virtual void Populate(MapAreaDelegate onClick);
    void SetControlsEnabled(bool enabled);
    virtual void OnClick();
    virtual void SetLocked(bool locked);

protected:
    WENDLOW_DESCRIBE(WorldMapArea, (BaseBehaviour), (images, colorLocked, colorUnlocked, controls))

    std::vector<Ref<Image>> images;
    Color colorLocked;
    Color colorUnlocked;
    OptionalRef<SceneObject> controls;

private:
    MapAreaDelegate m_onClickCallback;
};

// One that is larger than a district, such as the mist over all that is ahead.
class WorldMapZone : public WorldMapArea {
    WENDLOW_DESCRIBE(WorldMapZone, (WorldMapArea), ())
};

// One that carries a lock, and opens before the player's eyes. Of its borders one says that the player is there.
class WorldMapDistrict : public WorldMapArea {
public:
    static constexpr float IMAGE_FADE_TIME = 2;

    void Populate(MapAreaDelegate onClick) override;
    void SetLocked(bool locked) override;
    void AnimateUnlock();
    void SetAsActiveDistrict(bool active);

private:
    WENDLOW_DESCRIBE(WorldMapDistrict, (WorldMapArea),
                     (borderImagesActive, borderImagesInactive, lockLocationRect, onUnlockObjects, onUnlockDelayTime))

    Routine ShowUnlockedLater();
    void ShowUnlocked();

    std::vector<Ref<Image>> borderImagesActive;
    std::vector<Ref<Image>> borderImagesInactive;
    OptionalRef<SceneObject> lockLocationRect;
    std::vector<Ref<SceneObject>> onUnlockObjects;  // there as long as it is open
    float onUnlockDelayTime = 4;
    OptionalRef<MapLockMarker> m_lockMarker;
};

}  // namespace wendlow
