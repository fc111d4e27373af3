/*
 * Fills the dialog about a running boost and counts its time down. Populate stores the walker
 * whose time counts and sets texts and picture; OnTick then refreshes the timer, and the dialog
 * closes itself when less than a second is left. The end time is read from MicroboostManager at
 * each refresh, so an extended boost shows its new time.
 */
#include "economy/abilities/views/MicroboostDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/DeepLinkHelper.h"

namespace wendlow {

WENDLOW_REGISTER(MicroboostDialog)
WENDLOW_METHOD(MicroboostDialog, OnPressGoToStore)

namespace {

constexpr std::string_view SHOP_CATEGORY = "Microboost";

// Picks the first size whose duration covers the seconds. With 300 for small and 900 for medium,
// 300 gives Small, 301 gives Medium and 901 gives Large.
MicroboostDuration GetSize(int64_t seconds) {
    const MicroboostManager& boosts = MicroboostManager::instance();
    for (const MicroboostDuration size : {MicroboostDuration::Small, MicroboostDuration::Medium})
        if (seconds <= boosts.GetBoostDuration(size))
            return size;
    return MicroboostDuration::Large;
}

}  // namespace

int64_t MicroboostDialog::GetEndTime(MicroboostType type) {
    const MicroboostManager& boosts = MicroboostManager::instance();
    // SellerCollector gets the collector's end.
    return type == MicroboostType::Seller ? boosts.GetSellerEndTime() : boosts.GetCollectorEndTime();
}

int64_t MicroboostDialog::GetTimeLeft() const {
    return GetEndTime(m_microboostType) - Now();
}

void MicroboostDialog::Populate(const Options& options) {
    const LocalizationManager& texts = LocalizationManager::instance();
    // Must be set before GetTimeLeft is used for the picture below.
    m_microboostType = options.microboostType;
    const std::string kind(EnumName(options.iconToUse));
    SetTitleText(texts.GetText("MicroboostDialog_Title"));
    SetText(timeRemainingText, texts.GetText("MicroboostDialog_TimeRemaining") + ":");
    SetText(microboostTitleText, texts.GetPrefixedText("Title_", kind));
    SetText(descriptionText, texts.GetPrefixedText("Description_", kind));
    // The size in the picture's name comes from the time left, not from the boost that was picked
    // up.
    SetSprite(microboostImage,
              SpriteManager::instance().LoadSprite(kind + "Icon" + std::string(EnumName(GetSize(GetTimeLeft())))));
    SetActive(storeButton, DeepLinkHelper::CanLinkToShop());
    RefreshTimerText();
}

void MicroboostDialog::RefreshTimerText() {
    const int64_t left = GetTimeLeft();
    if (left < 1)
        return Close();
    SetText(timerText, LocalizationManager::instance().FormatTimeLeft(left, 0));
}

void MicroboostDialog::OnTick(float deltaTime) {
    // The check for closing keeps RefreshTimerText from calling Close again while the dialog is on
    // its way out.
    if (m_intervalTimer.Passes(deltaTime) && !IsClosing())
        RefreshTimerText();
}

void MicroboostDialog::OnPressGoToStore() {
    DeepLinkHelper::LoadShopScreen(SHOP_CATEGORY);
    Close();
}

}  // namespace wendlow
