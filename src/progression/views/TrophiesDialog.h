#pragma once

#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class TrophiesPanel;

class TrophiesDialog : public BaseDialog {
public:
    void Populate(const std::string& newTrophyType);

private:
    WENDLOW_DESCRIBE(TrophiesDialog, (BaseDialog), (trophiesPanel))

    OptionalRef<TrophiesPanel> trophiesPanel;
    std::string trophyType;
};

}  // namespace wendlow
