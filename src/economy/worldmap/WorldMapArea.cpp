#include "economy/worldmap/WorldMapArea.h"

#include <algorithm>

#include "content/names/TemplateManager.h"
#include "economy/worldmap/WorldMapMarker.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(WorldMapArea)
WENDLOW_REGISTER(WorldMapZone)
WENDLOW_REGISTER(WorldMapDistrict)
WENDLOW_METHOD(WorldMapArea, OnClick)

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
        for (const auto& object : onUnlockObjects)
            SetActive(object, true);
    if (auto* place = lockLocationRect ? lockLocationRect->GetComponent<Image>() : nullptr)
        place->SetEnabled(false);
}

void WorldMapDistrict::AnimateUnlock() {
    for (const Ref<Image>& image : images)
        if (image && image->GetAlpha() > 0)
            StartRoutine(FadeImageAlpha(image, true));
    if (m_lockMarker)
        m_lockMarker->AnimateUnlock();
    StartRoutine(SetOnUnlockObjectsActive());
}

void WorldMapDistrict::SetAsActiveDistrict(bool active) {
    for (const auto& image : borderImagesActive)
        SetActive(image, active);
    for (const auto& image : borderImagesInactive)
        SetActive(image, !active);
}

Routine WorldMapDistrict::FadeImageAlpha(Ref<Image> image, bool fadeOut) {
    const float full = static_cast<float>(colorLocked.a) / 255;
    const double start = Clock::Current().GetGameTime();
    float share = 0;
    while (image && share < 1) {
        share = std::min(static_cast<float>(Clock::Current().GetGameTime() - start) / IMAGE_FADE_TIME, 1.f);
        image->SetAlpha(full * (fadeOut ? 1 - share : share));
        co_await NextFrame();
    }
}

Routine WorldMapDistrict::SetOnUnlockObjectsActive() {
    co_await WaitSeconds(onUnlockDelayTime);
    for (const auto& object : onUnlockObjects)
        SetActive(object, true);
}

}  // namespace wendlow
