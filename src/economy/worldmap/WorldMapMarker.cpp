#include "economy/worldmap/WorldMapMarker.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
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

void DistrictMapMarker::Populate(int zone, int district) {
    m_zone = zone;
    m_district = district;
}

void DistrictMapMarker::SetIconSprite(const Sprite* sprite) {
    SetSprite(iconImage, sprite);
}

void DistrictMapMarker::SetTrigger(std::string_view name) {
    if (animator)
        animator->SetTrigger(name);
}

void DistrictMapMarker::OnClick() {
    WorldMapMarker::OnClick();
    SetTrigger("Fidget");
}

void DistrictMapMarker::Hide() {
    if (!std::exchange(m_isHidden, true))
        SetTrigger("Hide");
}

void DistrictMapMarker::Show() {
    if (std::exchange(m_isHidden, false))
        SetTrigger("Appear");
}

void DistrictMapMarker::AnimateMarker() {
    SetTrigger("Activate");
}

void DistrictMapMarker::SetShining(bool shining) {
    if (iconFX)
        iconFX->SetEnabled(shining);
}

void DistrictMapMarker::SetAsActiveMarker(bool active) {
    SetColor(shadowImage, active ? colorActiveBackground : colorLocked);
    SetColor(iconImage, active ? colorActiveIcon : colorLocked);
    SetActive(arrowContainer, active);
    SetActive(lockImage, !active);
    SetActive(completeIconImage, false);
    SetShining(active);
    SetScale(active ? 1 : inactiveScale, false);
}

void DistrictMapMarker::SetAsPreviousMarker() {
    SetColor(shadowImage, colorUnlocked);
    SetShining(false);
    SetScale(inactiveScale, false);
    SetActive(arrowContainer, false);
    SetActive(completeIconImage, true);
}

void DistrictMapMarker::SetScale(float scale, bool atOnce) {
    if (atOnce)
        GetRect().SetScale(scale);
    else
        Tween::Scale(GetObject(), scale, SCALE_TWEEN_TIME);
}

void MapLockMarker::AnimateUnlock() {
    if (animator)
        animator->SetTrigger("Disappear");
}

}  // namespace wendlow
