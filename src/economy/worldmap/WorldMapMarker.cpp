#include "economy/worldmap/WorldMapMarker.h"

#include "content/names/SpriteManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Shine.h"

namespace wendlow {

WENDLOW_REGISTER(WorldMapMarker)
WENDLOW_REGISTER(DistrictMapMarker)
WENDLOW_REGISTER(MapLockMarker)
WENDLOW_METHOD(WorldMapMarker, OnClick)

void WorldMapMarker::OnClick() {
    if (m_onClickCallback)
        m_onClickCallback(*this);
}

void DistrictMapMarker::Populate(int district) {
    SetSprite(iconImage, SpriteManager::instance().LoadPrefixedSprite("DistrictIcon_", std::to_string(district)));
}

void DistrictMapMarker::OnClick() {
    WorldMapMarker::OnClick();
    animator->SetTrigger("Fidget");
}

void DistrictMapMarker::AnimateMarker() {
    animator->SetTrigger("Activate");
}

void DistrictMapMarker::SetAsActiveMarker(bool active) {
    SetColor(shadowImage, active ? colorActiveBackground : colorLocked);
    SetColor(iconImage, active ? colorActiveIcon : colorLocked);
    SetActive(arrowContainer, active);
    SetActive(lockImage, !active);
    SetActive(completeIconImage, false);
    SetEnabled(iconFX, active);
    SetScale(active ? 1 : inactiveScale);
}

void DistrictMapMarker::SetAsPreviousMarker() {
    SetAsActiveMarker(false);
    SetColor(shadowImage, colorUnlocked);
    SetColor(iconImage, colorActiveIcon);
    SetActive(lockImage, false);
    SetActive(completeIconImage, true);
}

void DistrictMapMarker::SetScale(float scale) {
    Tween::Scale(GetObject(), scale, SCALE_TWEEN_TIME);
}

void MapLockMarker::AnimateUnlock() {
    if (animator)
        animator->SetTrigger("Disappear");
}

}  // namespace wendlow
