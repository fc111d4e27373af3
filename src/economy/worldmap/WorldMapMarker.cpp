#include "economy/worldmap/WorldMapMarker.h"

#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(WorldMapMarker)
WENDLOW_REGISTER(MapLockMarker)
WENDLOW_METHOD(WorldMapMarker, OnClick)

void WorldMapMarker::OnClick() {
    if (m_onClickCallback)
        m_onClickCallback(*this);
}

void MapLockMarker::AnimateUnlock() {
    if (animator)
        animator->SetTrigger("Disappear");
}

}  // namespace wendlow
