#pragma once

#include <functional>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Animator;

// A point of the map: of its path, the player's, or one that answers a tap.
class WorldMapMarker : public BaseBehaviour {
public:
    using MapMarkerDelegate = std::function<void(WorldMapMarker&)>;

    OptionalRef<Image> image;

    virtual void Populate(MapMarkerDelegate onClick) { m_onClickCallback = std::move(onClick); }
    virtual void OnClick();

private:
    WENDLOW_DESCRIBE(WorldMapMarker, (BaseBehaviour), (image))

    MapMarkerDelegate m_onClickCallback;
};

// The lock on a part of the map.
class MapLockMarker : public WorldMapMarker {
public:
    void AnimateUnlock();

private:
    WENDLOW_DESCRIBE(MapLockMarker, (WorldMapMarker), (animator))

    OptionalRef<Animator> animator;
};

}  // namespace wendlow
