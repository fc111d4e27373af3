#include "workers/views/WorkerSkinInfoDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/MicroeventManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/EventDialogs.h"
#include "events/views/UserEventDialogs.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerCell.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerSkinInfoDialog)
WENDLOW_METHOD(WorkerSkinInfoDialog, OnGoToEventButtonClicked)

namespace {

struct Occasion {
    std::string name;
    const Sprite* banner = nullptr;
    bool isOpen = false;
};

Occasion GetOccasion(const WorkerSkinConfig& skin) {
    const LocalizationManager& texts = LocalizationManager::instance();
    const UserEventManager& events = UserEventManager::instance();
    if (skin.source == WorkerSkinSource::Festival)
        return {texts.GetPrefixedText("Title_", skin.skinEventName),
                SpriteManager::instance().LoadSprite(skin.skinEventName + "Banner"),
                MicroeventManager::instance().GetMicroeventName() == skin.skinEventName};
    if (skin.source != WorkerSkinSource::LiveEvent)
        return {};
    const UserEventTemplateConfig* event = events.GetTemplateConfig(skin.skinEventName);
    return {event ? event->LocalizeName() : texts.GetText("WorkerSkinInfoDialog_Event"),
            event ? event->GetBanner() : nullptr, events.HasEligibleEvent()};
}

}  // namespace

void WorkerSkinInfoDialog::Populate(WorkerSkinConfig* skinConfig) {
    if (!skinConfig)
        return Log::Error("WorkerSkinInfoDialog could not populate, skinConfig is null.");
    WorkerInfoDialog::Populate(skinConfig);
    SetTitleText(skinConfig->LocalizeSkinName());
    const WorkerManager& workers = WorkerManager::instance();
    SetText(baseSkinBonusText, fmt::format("{}x", workers.GetInvestmentProductionMultiplier(skinConfig->rarity, 1)));
    SetText(maxSkinBonusText,
            fmt::format("{}x", workers.GetMaxInvestmentProductionMultiplierforWorker(skinConfig->name)));
}

void WorkerSkinInfoDialog::ShowWayToUnowned() {
    const auto* skin = dynamic_cast<const WorkerSkinConfig*>(workerConfig.Get());
    if (!skin)
        return;
    const Occasion occasion = GetOccasion(*skin);
    const std::string key = skin->source == WorkerSkinSource::LiveEvent
                                ? std::string(SKIN_INFO_TEXT_KEY)
                                : fmt::format("WorkerSkinInfoDialog_{}", EnumName(skin->source));
    SetText(infoText, LocalizationManager::instance().GetText(
                          key, {{"eventName", occasion.name}, {"skinName", skin->LocalizeSkinName()}}));
    SetActive(bannerImage, occasion.banner != nullptr);
    if (occasion.banner)
        SetSprite(bannerImage, occasion.banner);
    SetActive(goToEventButton, occasion.isOpen);
    SetActive(shopButton, skin->source == WorkerSkinSource::Crates && CanLinkToShop());
}

void WorkerSkinInfoDialog::OnGoToEventButtonClicked() {
    const auto* skin = dynamic_cast<const WorkerSkinConfig*>(workerConfig.Get());
    if (skin && skin->source == WorkerSkinSource::Festival)
        DialogHelper::DisplayMicroevent(true);
    else
        DialogHelper::DisplayUserEventInfoDialog(true);
}

}  // namespace wendlow
