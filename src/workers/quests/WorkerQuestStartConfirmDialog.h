#pragma once

#include <functional>
#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"
#include "workers/quests/WorkerQuestConfig.h"

namespace wendlow {

class WorkerConfig;

struct WorkerQuestStartDialogOptions {
    std::function<void()> onAcceptQuest;
    std::function<void()> onRefuseQuest;
    WorkerQuestRewardInfo rewardInfo;
    int64_t absence = 0;  // seconds
    int64_t boostDuration = 0;
    const WorkerConfig* worker = nullptr;
    std::string request;  // in his own words; may be missing
};

// A worker asks for leave. Closing the dialog is no answer: he goes on waiting.
class WorkerQuestStartConfirmDialog : public BaseDialog {
public:
    void Populate(const WorkerQuestStartDialogOptions& options);
    void OnPressAccept() { Answer(m_options.onAcceptQuest); }
    void OnPressRefuse() { Answer(m_options.onRefuseQuest); }

private:
    WENDLOW_DESCRIBE(WorkerQuestStartConfirmDialog, (BaseDialog),
                     (descriptionText, rewardsText, currencyRewardText, cardsRewardText, goldIcon, coinIcon,
                      workerImage, requestText))

    void Answer(const std::function<void()>& action);

    Ref<Label> descriptionText;
    Ref<Label> rewardsText;
    Ref<Label> currencyRewardText;
    Ref<Label> cardsRewardText;
    Ref<SceneObject> goldIcon;
    Ref<SceneObject> coinIcon;
    OptionalRef<Image> workerImage;
    OptionalRef<Label> requestText;

    WorkerQuestStartDialogOptions m_options;
};

}  // namespace wendlow
