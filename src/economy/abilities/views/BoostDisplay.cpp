/*
 * Shows a walker's running boost as an icon with a ring. Start events from MicroboostManager make
 * the container visible, and OnTick then refreshes the ring until the end time hides it again. A
 * press opens the dialog for the same walker.
 */
#include "economy/abilities/views/BoostDisplay.h"

#include <algorithm>

#include "content/names/SpriteManager.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/abilities/views/AbilityDialogs.h"
#include "economy/abilities/views/MicroboostDialog.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(BoostDisplay)
WENDLOW_METHOD(BoostDisplay, OnPressDisplay)

void BoostDisplay::OnCreated() {
    SetActive(container, false);
    if (microboostType == MicroboostType::Seller)
        connections += MicroboostManager::onSellerStart.Subscribe([this] { ActiveContainer(MicroboostType::Seller); });
    if (microboostType == MicroboostType::Collector)
        connections +=
            MicroboostManager::onCollectorStart.Subscribe([this] { ActiveContainer(MicroboostType::Collector); });
    // Subscribed for either walker, since a boost for both raises just this event.
    connections += MicroboostManager::onSellerCollectorStart.Subscribe(
        [this] { ActiveContainer(MicroboostType::SellerCollector); });
}

void BoostDisplay::ActiveContainer(MicroboostType startedType) {
    m_microboostIcon = startedType;
    SetSprite(icon, SpriteManager::instance().LoadSprite(std::string(EnumName(startedType)) + "IconSmall"));
    // Asks for this display's own walker, even when the boost that started was for both.
    const int64_t start = MicroboostManager::instance().GetTimeBoostStarted(microboostType);
    // A start of 0 means that none is stored, so the ring counts from now.
    m_storedActualTime = start > 0 ? start : Now();
    SetActive(container, true);
    // Comes after the container is shown, because Refresh hides it again if the time is already
    // over.
    Refresh();
}

void BoostDisplay::OnTick(float deltaTime) {
    if (!container || !container->IsActiveSelf())
        return;
    if (m_intervalTimer.Passes(deltaTime))
        Refresh();
}

void BoostDisplay::Refresh() {
    m_intervalTimer.Restart();
    const int64_t end = MicroboostDialog::GetEndTime(microboostType), now = Now();
    if (now >= end)
        return SetActive(container, false);
    // With a start of 1000 and an end of 1600, time 1150 gives 1 - 150 / 600 = 0.75. The lower
    // limit of 1 keeps the divisor from being zero.
    if (radialProgressImage)
        radialProgressImage->SetFillAmount(1 - static_cast<float>(now - m_storedActualTime) /
                                                   static_cast<float>(std::max<int64_t>(end - m_storedActualTime, 1)));
}

void BoostDisplay::OnPressDisplay() {
    DialogHelper::DisplayMicroboost({microboostType, m_microboostIcon}, true);
}

}  // namespace wendlow
