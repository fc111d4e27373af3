/*
 * Fills a list of cells from the names in settingOptions and carries out the taps on them.
 * Populate turns an offered name into a SettingOptionCellData with its text, sprites, starting
 * state and callbacks; the cell displays that and reports a tap to OnOptionButtonClick. From there
 * the OPTIONS table leads from the name to a getter and a setter of PlayerPrefsManager, so the
 * cell itself knows nothing of the stored settings. Restoring transactions sits in the same list
 * but has no stored flag, and is handled before the table is asked.
 */
#include "ui/navigation/SettingsDialog.h"

#include <algorithm>

#include "backend/PlayFabManager.h"
#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "platform/Platform.h"
#include "shop/store/IAPManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(SettingOptionCell)
WENDLOW_REGISTER(SettingOptionCellLayout)
WENDLOW_REGISTER(SettingsDialog)
WENDLOW_METHOD(SettingOptionCell, OnToggleButtonClick)
WENDLOW_METHOD(SettingOptionCell, OnInfoButtonClick)
WENDLOW_METHOD(SettingsDialog, OnPrivacyButtonClick)
WENDLOW_METHOD(SettingsDialog, OnLowPowerModeInfo)

namespace {

// A setting is kept by what it switches off, or by what it switches on.
struct Option {
    std::string_view name;
    bool (PlayerPrefsManager::*get)() const;
    void (PlayerPrefsManager::*set)(bool);
    // The value of the stored flag at which the switch shows as on.
    bool isOnWhenSet;
};

// RESTORE_TRANSACTIONS has no line here, so code that may meet it has to deal with it before
// calling FindOption.
constexpr Option OPTIONS[] = {
    {SettingsDialog::MUSIC, &PlayerPrefsManager::GetMuteMusic, &PlayerPrefsManager::SetMuteMusic, false},
    {SettingsDialog::SOUND_EFFECTS, &PlayerPrefsManager::GetMuteEffects, &PlayerPrefsManager::SetMuteEffects, false},
    {SettingsDialog::LOW_POWER_MODE, &PlayerPrefsManager::GetLowPowerMode, &PlayerPrefsManager::SetLowPowerMode, true},
    {SettingsDialog::TOUCH_FEEDBACK, &PlayerPrefsManager::GetTouchFeedback, &PlayerPrefsManager::SetTouchFeedback,
     true},
    {SettingsDialog::NOTIFICATIONS, &PlayerPrefsManager::GetDisableAllNotifications,
     &PlayerPrefsManager::SetDisableAllNotifications, false},
};

// Returns a pointer into OPTIONS, which stays valid for the whole run, or null after a warning.
// Callers must test for null before they use the member pointers.
const Option* FindOption(std::string_view name) {
    const auto found = std::ranges::find(OPTIONS, name, &Option::name);
    if (found != std::end(OPTIONS))
        return found;
    Log::Warning(name.empty() ? "Failed to toggle player option; optionName is not set"
                              : "Failed to toggle player option; optionName is not supported");
    return nullptr;
}

}  // namespace

void SettingOptionCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetText(descriptionText, data->localizedDescription);
    // The info button depends on there being something to call: Populate of the dialog sets that
    // callback for low power mode alone.
    SetActive(infoButton, data->onInfoButtonClick != nullptr);
    if (data->optionIconOn)
        SetSprite(optionIconOn, data->optionIconOn);
    if (data->optionIconOff)
        SetSprite(optionIconOff, data->optionIconOff);
    Refresh();
}

// Shows at most one icon and at most one switch. With optionOn true it is the on icon, provided
// the data brought a sprite for it; an entry that is no toggle shows neither switch.
void SettingOptionCell::Refresh() {
    const bool isOn = data->optionOn;
    SetActive(optionIconOn, isOn && data->optionIconOn);
    SetActive(optionIconOff, !isOn && data->optionIconOff);
    SetActive(switchOn, data->isToggle && isOn);
    SetActive(switchOff, data->isToggle && !isOn);
}

void SettingOptionCell::OnToggleButtonClick() {
    // Holds on to the option for the whole method. If the callback fills the cell anew, data
    // points elsewhere, and the flip below must still reach the option that was tapped.
    const std::shared_ptr<CellData> option = data;
    if (option->onOptionButtonClick)
        option->onOptionButtonClick(option->name);
    // The cell flips its own copy and does not read the setting back, so it relies on the callback
    // having flipped the stored one. With music muted, optionOn is false; the tap stores mute as
    // false, and optionOn becomes true.
    if (option->isToggle)
        option->optionOn = !option->optionOn;
    Refresh();
}

void SettingOptionCell::OnInfoButtonClick() {
    if (data && data->onInfoButtonClick)
        data->onInfoButtonClick();
}

void SettingsDialog::Populate(std::string_view, std::string_view) {
    const LocalizationManager& texts = LocalizationManager::instance();
    const SpriteManager& sprites = SpriteManager::instance();
    const GameMode mode = GameManager::instance().gameMode;
    SetTitleText(texts.GetPrefixedText("DialogTitle_", "SettingsDialog"));
    SetText(playfabIdLabel, GetAccountText());

    DataList options;
    for (const std::string& name : settingOptions) {
        // Empty names are dropped here, before GetOptionState would log a warning about them.
        if (name.empty() || !IsOffered(name))
            continue;
        auto option = std::make_shared<SettingOptionCellData>();
        option->name = name;
        option->localizedDescription = texts.GetPrefixedText("SettingOption_", name);
        option->optionIconOn = sprites.LoadPrefixedSprite("SettingOptionOn_", name, false, mode);
        option->optionIconOff = sprites.LoadPrefixedSprite("SettingOptionOff_", name, false, mode);
        option->isToggle = std::ranges::count(nonToggleOptions, name) == 0;
        // An entry that is no toggle counts as on, which makes Refresh pick its on icon. The short
        // circuit also keeps its name away from the table.
        option->optionOn = !option->isToggle || GetOptionState(name);
        // The callbacks hold a bare pointer to this dialog, so they must not be called once it is
        // gone.
        option->onOptionButtonClick = [this](const std::string& optionName) { OnOptionButtonClick(optionName); };
        if (name == LOW_POWER_MODE)
            option->onInfoButtonClick = [this] { OnLowPowerModeInfo(); };
        options.push_back(std::move(option));
    }
    PopulateCells(options);

    // The address is kept, so that OnPrivacyButtonClick opens the same one that decided whether
    // the button is shown.
    m_privacyUrl = HalvestaManager::instance().GetPrivacyUrl();
    SetActive(privacyButton, !m_privacyUrl.empty());
    SetText(privateButtonText, texts.GetPrefixedText("SettingOption_", "Privacy"));
}

// Any name but that of the notifications passes. The default settingOptions do not contain them,
// so the test matters once the list does.
bool SettingsDialog::IsOffered(std::string_view optionName) {
    return optionName != NOTIFICATIONS || Platform::Current().notifications.AreSupported();
}

std::string SettingsDialog::GetAccountText() const {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (!PlayFabManager::instance().IsClientLoggedIn())
        return texts.GetPrefixedText("SettingsDialog_", "PlayFabId_NotLoggedIn");
    TextReplacements replacements;
    replacements["id"] = PlayFabManager::instance().playFabId;
    return replacements["id"].empty() ? texts.GetPrefixedText("SettingsDialog_", "PlayFabId_IsEmpty")
                                      : texts.GetText("PlayfabId", replacements);
}

// Answers in terms of the switch, not of the stored flag. A name that is not in the table gives
// false.
bool SettingsDialog::GetOptionState(std::string_view optionName) const {
    if (optionName == RESTORE_TRANSACTIONS)
        return true;
    const Option* option = FindOption(optionName);
    // Music is on when its mute flag is false: false == false gives true. Low power mode is on
    // when its flag is true: true == true gives true.
    return option && (PlayerPrefsManager::instance().*option->get)() == option->isOnWhenSet;
}

// The setting applies itself, music and effects included.
void SettingsDialog::OnOptionButtonClick(std::string_view optionName) {
    // This must come before FindOption, which would log the name as unsupported and do nothing
    // more.
    if (optionName == RESTORE_TRANSACTIONS) {
        OnRestoreTransactionsButtonClick();
        return;
    }
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    // The raw flag is inverted, so isOnWhenSet plays no part: whichever way a setting is stored,
    // its switch changes sides.
    if (const Option* option = FindOption(optionName))
        (settings.*option->set)(!(settings.*option->get)());
}

void SettingsDialog::OnRestoreTransactionsButtonClick() {
    // The callback captures nothing of the dialog, so the answer may arrive after the dialog has
    // closed. One key picks both the title and the message.
    IAPManager::instance().RestoreTransactions([](bool restored) {
        const LocalizationManager& texts = LocalizationManager::instance();
        const std::string_view key = restored ? "RestoreTransactions" : "RestoreTransactionsFailed";
        DialogHelper::DisplayAlertDialog(texts.GetPrefixedText("AlertTitle_", key),
                                         texts.GetPrefixedText("AlertMessage_", key), {}, true);
    });
}

void SettingsDialog::OnPrivacyButtonClick() {
    if (!m_privacyUrl.empty())
        Platform::Current().device.OpenAddress(m_privacyUrl);
}

void SettingsDialog::OnLowPowerModeInfo() {
    DialogHelper::DisplayAlertDialog("SettingsDialog_LowPowerMode");
}

}  // namespace wendlow
