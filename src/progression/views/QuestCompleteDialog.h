#pragma once

#include <memory>

#include "engine/ui/OptionalRef.h"
#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class TrophyCell;

// A quest that is done, with the chest that waits for it. Only the collect button claims it.
class QuestCompleteDialog : public BaseDialog {
public:
    OptionalRef<SceneObject> tutorialPointerTarget;

    void Populate(std::shared_ptr<ITrophyConfig> trophyConfig, int tier);
    void OnCollectClick();
    void OnOkayClick();
    void OnOpened() override;
    void OnEnterKey() override { OnCollectClick(); }

private:
    WENDLOW_DESCRIBE(QuestCompleteDialog, (BaseDialog),
                     (trophyCell, tutorialPointerTarget, templateHolder, questChestTemplate))

    OptionalRef<TrophyCell> trophyCell;
    OptionalRef<SceneObject> templateHolder;
    OptionalRef<SceneObject> questChestTemplate;
    std::shared_ptr<ITrophyConfig> m_trophyConfig;
    int m_tier = 0;
};

}  // namespace wendlow
