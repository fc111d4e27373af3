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

// A station on the way up: behind the player, where he is, or still ahead.
class DistrictMapMarker : public WorldMapMarker {
public:
    static constexpr float SCALE_TWEEN_TIME = 0.33f;

    int zone() const { return m_zone; }
    int district() const { return m_district; }

    using WorldMapMarker::Populate;
    void Populate(int zone, int district);
    void SetIconSprite(const Sprite* sprite);
    void OnClick() override;
    void Hide();
    void Show();
    void SetAsActiveMarker(bool active);
    void SetAsPreviousMarker();
    void AnimateMarker();
    void SetScale(float scale, bool atOnce);

private:
    WENDLOW_DESCRIBE(DistrictMapMarker, (WorldMapMarker),
                     (animator, iconImage, shadowImage, lockImage, completeIconImage, iconFX, colorActiveBackground,
                      colorActiveIcon, colorLocked, colorUnlocked, arrowContainer, inactiveScale))

    void SetTrigger(std::string_view name);
    void SetShining(bool shining);

    OptionalRef<Animator> animator;
    OptionalRef<Image> iconImage;
    OptionalRef<Image> shadowImage;
    OptionalRef<Image> lockImage;
    OptionalRef<Image> completeIconImage;
    OptionalRef<Shine> iconFX;
    Color colorActiveBackground;
    Color colorActiveIcon;
    Color colorLocked;
    Color colorUnlocked;
    OptionalRef<SceneObject> arrowContainer;
    float inactiveScale = 1;

    int m_zone = 0;
    int m_district = 0;
    bool m_isHidden = false;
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
