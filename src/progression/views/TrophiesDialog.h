#pragma once

#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Toggle;
class TrophiesPanel;

// All trophies of a type. Where there are daily tasks, a tab leads to them.
class TrophiesDialog : public BaseDialog {
public:
    // Without a type: the one of which something waits to be collected.
    void Populate(const std::string& newTrophyType);
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(TrophiesDialog, (BaseDialog), (trophiesPanel, tabs, trophiesTab, dailyTab))

    OptionalRef<TrophiesPanel> trophiesPanel;
    OptionalRef<SceneObject> tabs;
    OptionalRef<Toggle> trophiesTab;
    OptionalRef<Toggle> dailyTab;
    std::string trophyType;
};

}  // namespace wendlow
