#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"
#include "workers/quests/WorkerQuestState.h"

namespace wendlow {

class Canvas;

// The marker over a building whose worker wants something, is away, has come back, or has left everything in best
// order.
class WorkerQuestDisplay : public BaseBehaviour {
public:
    static constexpr float REFRESH_TIME_RADIAL_PROGRESS = 0.5f;
    static constexpr std::string_view LAYER_NAME = "UI - Gameboard";

    void UpdateUI(WorkerQuestState state);
    // The ring empties from the one time to the other.
    void StartQuest(int64_t startTime, int64_t endTime);
    void OnClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(WorkerQuestDisplay, (BaseBehaviour),
                     (questImage, cooldownContainer, cooldownImage, exclamationSprite, questionMarkSprite, greenColor,
                      yellowColor, canvas, boostText, awayImage))

    void ShowSymbol(const std::string& spriteName);
    void ShowRing(Color color, std::string_view text);
    void RefreshRing();

    Ref<Image> questImage;
    Ref<SceneObject> cooldownContainer;
    Ref<Image> cooldownImage;
    std::string exclamationSprite;   // he asks
    std::string questionMarkSprite;  // what has he brought?
    Color greenColor{0, 255, 0, 255};
    Color yellowColor{255, 255, 0, 255};
    Ref<Canvas> canvas;
    Ref<Label> boostText;
    OptionalRef<Image> awayImage;  // in the ring while there is no text

    WorkerQuestState m_state = WorkerQuestState::deactivated;
    int64_t m_storedStartingTime = 0;
    int64_t m_timeToEndTheQuest = 0;
};

}  // namespace wendlow
