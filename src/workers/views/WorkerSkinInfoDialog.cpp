#include "workers/views/WorkerSkinInfoDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerCell.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerSkinInfoDialog)

void WorkerSkinInfoDialog::Populate(WorkerSkinConfig* skinConfig) {
    if (!skinConfig)
        return Log::Error("WorkerSkinInfoDialog could not populate, skinConfig is null.");
    WorkerInfoDialog::Populate(skinConfig);
    SetTitleText(skinConfig->LocalizeSkinName());
    const WorkerManager& workers = WorkerManager::instance();
    SetText(baseSkinBonusText, fmt::format("{}x", workers.GetInvestmentProductionMultiplier(skinConfig->rarity, 1)));
    SetText(maxSkinBonusText,
            fmt::format("{}x", workers.GetMaxInvestmentProductionMultiplierforWorker(skinConfig->name)));
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string& event = skinConfig->skinEventName.empty()
                                   ? texts.GetText("WorkerSkinInfoDialog_Event")
                                   : texts.GetPrefixedText("EventName_", skinConfig->skinEventName);
    SetText(infoText,
            texts.GetText(SKIN_INFO_TEXT_KEY, {{"eventName", event}, {"skinName", skinConfig->LocalizeSkinName()}}));
}

}  // namespace wendlow
