#pragma once

#include <string_view>

#include "workers/views/WorkerInfoDialog.h"

namespace wendlow {

class WorkerSkinConfig;

// A skin that the player doesn't have yet, and the live event that gives it.
// Stand-in: no live event gives any yet; the way there and its banner are missing.
class WorkerSkinInfoDialog : public WorkerInfoDialog {
public:
    static constexpr std::string_view SKIN_INFO_TEXT_KEY = "WorkerSkinInfoDialog_PlayEventForThisSkin";

    void Populate(WorkerSkinConfig* skinConfig);

private:
    WENDLOW_DESCRIBE(WorkerSkinInfoDialog, (WorkerInfoDialog), (baseSkinBonusText, maxSkinBonusText))

    OptionalRef<Label> baseSkinBonusText;
    OptionalRef<Label> maxSkinBonusText;
};

}  // namespace wendlow
