#include "workers/quests/WorkerQuestDisplay.h"

#include "core/time/TimeManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerQuestDisplay)
WENDLOW_METHOD(WorkerQuestDisplay, OnClick)

void WorkerQuestDisplay::OnCreated() {
    canvas->SetSortingLayer(LAYER_NAME);
}

void WorkerQuestDisplay::UpdateUI(WorkerQuestState state) {
    m_state = state;
    SetActive(state != WorkerQuestState::deactivated);
    switch (state) {
        case WorkerQuestState::deactivated:
            return ShowSymbol({});
        case WorkerQuestState::readyToStart:
            return ShowSymbol(exclamationSprite);
        case WorkerQuestState::started:
            return ShowRing(greenColor, {});
        case WorkerQuestState::readyToClaim:
            return ShowSymbol(questionMarkSprite);
        case WorkerQuestState::bonusProduction:
            return ShowRing(yellowColor, "x2");
    }
}

void WorkerQuestDisplay::ShowSymbol(const std::string& spriteName) {
    CancelCalls();
    SetActive(cooldownContainer, false);
    SetActive(questImage, !spriteName.empty());
    if (!spriteName.empty())
        SetSprite(questImage, SpriteAtlas::Get(spriteName));
}

void WorkerQuestDisplay::ShowRing(Color color, std::string_view text) {
    SetActive(questImage, false);
    SetActive(cooldownContainer, true);
    SetColor(cooldownImage, color);
    SetText(boostText, text);
    SetActive(awayImage, text.empty());
}

void WorkerQuestDisplay::StartQuest(int64_t startTime, int64_t endTime) {
    m_storedStartingTime = startTime;
    m_timeToEndTheQuest = endTime;
    CancelCalls();
    CallEvery(REFRESH_TIME_RADIAL_PROGRESS, [this] { RefreshRing(); });
    RefreshRing();
}

void WorkerQuestDisplay::RefreshRing() {
    const int64_t duration = m_timeToEndTheQuest - m_storedStartingTime;
    const int64_t elapsed = Now() - m_storedStartingTime;
    cooldownImage->SetFillAmount(duration > 0 ? 1 - static_cast<float>(elapsed) / static_cast<float>(duration) : 0);
}

void WorkerQuestDisplay::OnClick() {
    WorkerQuestManager::instance().ShowWorkerQuestPopUp(m_state);
}

}  // namespace wendlow
