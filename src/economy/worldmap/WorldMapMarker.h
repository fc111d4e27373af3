#pragma once

#include <functional>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Animator;
class Shine;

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

// A district, which several villages share: still locked, the player's, or behind him.
class DistrictMapMarker : public WorldMapMarker {
public:
    static constexpr float SCALE_TWEEN_TIME = 0.33f;

    using WorldMapMarker::Populate;
    void Populate(int district);  // counted from the foot of the mountain
    void OnClick() override;
    void SetAsActiveMarker(bool active);
    void SetAsPreviousMarker();
    // When the player arrives.
    void AnimateMarker();

private:
    WENDLOW_DESCRIBE(DistrictMapMarker, (WorldMapMarker),
                     (animator, iconImage, shadowImage, lockImage, completeIconImage, iconFX, colorActiveBackground,
                      colorActiveIcon, colorLocked, colorUnlocked, arrowContainer, inactiveScale))

    void SetScale(float scale);

    Ref<Animator> animator;
    Ref<Image> iconImage;
    Ref<Image> shadowImage;
    Ref<Image> lockImage;
    Ref<Image> completeIconImage;
    Ref<Shine> iconFX;
    Color colorActiveBackground;
    Color colorActiveIcon;
    Color colorLocked;
    Color colorUnlocked;
    Ref<SceneObject> arrowContainer;
    float inactiveScale = 1;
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
