/*
 * Shows three switches, each backed by a flag in PlayerPrefsManager, and a line about the player's
 * PlayFab account. The dialog keeps no copy of the flags: a toggle reads the stored one, writes
 * its opposite and calls Refresh, which picks the sprites again from what is stored. The account
 * line and the visibility of the low power block are worked out in OnStarted, so Refresh leaves
 * them alone.
 */
#include "ui/navigation/PlayerPrefsDialog.h"

#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "core/settings/PlayerPrefsManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(PlayerPrefsDialog)
WENDLOW_METHOD(PlayerPrefsDialog, OnMuteBGMToggle)
WENDLOW_METHOD(PlayerPrefsDialog, OnMuteSFXToggle)
WENDLOW_METHOD(PlayerPrefsDialog, OnLowPowerModeToggle)
WENDLOW_METHOD(PlayerPrefsDialog, OnLowPowerModeInfo)

void PlayerPrefsDialog::OnStarted() {
    Refresh();
    const LocalizationManager& texts = LocalizationManager::instance();
    const PlayFabManager& backend = PlayFabManager::instance();
    TextReplacements replacements;
    replacements["id"] = backend.playFabId;
    // The login is tested before the id, so an id that is still in playFabId does not show while
    // nobody is logged in.
    SetText(playFabInfo, !backend.IsClientLoggedIn() ? texts.GetText("PlayFabNotLoggedIn")
                         : backend.playFabId.empty() ? texts.GetText("PlayFabIdIsEmpty")
                                                     : texts.GetText("PlayFabInfo", replacements));
    SetActive(lowPowerModeContainer, !QualitySettingsHelper::IsLowEndDevice());
}

void PlayerPrefsDialog::Refresh() {
    const PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    const auto show = [](const Ref<Image>& icon, const std::string& sprite) {
        // An icon that is not set is skipped, and the other icons still get their sprites.
        if (icon)
            icon->SetSprite(sprite);
    };
    // Music and effects are stored as mute flags, so true picks the off sprite. Low power mode is
    // stored as itself, and true picks the checked one.
    show(bgmIcon, settings.GetMuteMusic() ? bgmOff : mbgmOn);
    show(sfxIcon, settings.GetMuteEffects() ? sfxOff : sfxOn);
    show(lowPowerModeIcon, settings.GetLowPowerMode() ? checkedSprite : uncheckedSprite);
}

void PlayerPrefsDialog::OnMuteBGMToggle() {
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    settings.SetMuteMusic(!settings.GetMuteMusic());
    Refresh();
}

void PlayerPrefsDialog::OnMuteSFXToggle() {
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    settings.SetMuteEffects(!settings.GetMuteEffects());
    Refresh();
}

void PlayerPrefsDialog::OnLowPowerModeToggle() {
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    settings.SetLowPowerMode(!settings.GetLowPowerMode());
    Refresh();
}

void PlayerPrefsDialog::OnLowPowerModeInfo() {
    const LocalizationManager& texts = LocalizationManager::instance();
    DialogHelper::DisplayAlertDialog(texts.GetText("LowPowerMode"), texts.GetText("LowPowerModeInfo"));
}

}  // namespace wendlow
