#include "economy/worldmap/WorldMapArea.h"

#include "content/names/TemplateManager.h"
#include "economy/worldmap/WorldMapMarker.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(WorldMapArea)
WENDLOW_REGISTER(WorldMapZone)
WENDLOW_REGISTER(WorldMapDistrict)
WENDLOW_METHOD(WorldMapArea, OnClick)

void WorldMapArea::Populate(MapAreaDelegate onClick) {
    m_onClickCallback = std::move(onClick);
    SetActive(controls, m_onClickCallback != nullptr);
}

void WorldMapArea::SetControlsEnabled(bool enabled) {
    SetInteractable(controls, enabled);
}

void WorldMapArea::OnClick() {
    if (m_onClickCallback)
        m_onClickCallback(*this);
}

void WorldMapArea::SetLocked(bool locked) {
    for (const Ref<Image>& image : images)
        SetColor(image, locked ? colorLocked : colorUnlocked);
}

void WorldMapDistrict::Populate(MapAreaDelegate onClick) {
    WorldMapArea::Populate(std::move(onClick));
    SetLocked(true);
}

// The place of the lock is only drawn for whoever designs the map; the lock itself stands on it.
void WorldMapDistrict::SetLocked(bool locked) {
    WorldMapArea::SetLocked(locked);
    if (locked && !m_lockMarker && lockLocationRect) {
        const SceneObject* lock = TemplateManager::instance().AddChildTemplate(lockLocationRect, "MapLockIcon");
        m_lockMarker = lock ? lock->GetComponent<MapLockMarker>() : nullptr;
    }
    SetActive(m_lockMarker, locked);
    if (!locked)
        ShowUnlocked();
    if (auto* place = lockLocationRect ? lockLocationRect->GetComponent<Image>() : nullptr)
        place->SetEnabled(false);
}

void WorldMapDistrict::AnimateUnlock() {
    for (const Ref<Image>& image : images)
        if (image)
            Tween::Fade(image->GetObject(), 0, IMAGE_FADE_TIME);
    if (m_lockMarker)
        m_lockMarker->AnimateUnlock();
    StartRoutine(ShowUnlockedLater());
}

Routine WorldMapDistrict::ShowUnlockedLater() {
    co_await WaitSeconds(onUnlockDelayTime);
    ShowUnlocked();
}

void WorldMapDistrict::ShowUnlocked() {
    for (const Ref<SceneObject>& object : onUnlockObjects)
        SetActive(object, true);
}

void WorldMapDistrict::SetAsActiveDistrict(bool active) {
    for (const Ref<Image>& image : borderImagesActive)
        SetActive(image, active);
    for (const Ref<Image>& image : borderImagesInactive)
        SetActive(image, !active);
}

}  // namespace wendlow
