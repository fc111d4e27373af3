#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "ui/lists/BaseCellLayout.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

struct SettingOptionCellData : ICellData {
    std::string name;  // the id, too
    std::string localizedDescription;
    bool optionOn = false;
    const Sprite* optionIconOff = nullptr;  // null: that of the view
    const Sprite* optionIconOn = nullptr;
    std::function<void(const std::string& name)> onOptionButtonClick;
    std::function<void()> onInfoButtonClick;  // none: nothing needs to be explained
    bool isToggle = false;

    std::string GetId() const override { return name; }
};

// One setting, or a button among them.
class SettingOptionCell : public BaseCell<SettingOptionCellData> {
public:
    using CellData = SettingOptionCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;
    void OnToggleButtonClick();
    void OnInfoButtonClick();

private:
    WENDLOW_DESCRIBE(SettingOptionCell, (Cell),
                     (optionButton, optionIconOn, optionIconOff, descriptionText, infoButton, switchOn, switchOff))

    Ref<Button> optionButton;
    Ref<Image> optionIconOn;
    Ref<Image> optionIconOff;
    Ref<Label> descriptionText;
    OptionalRef<SceneObject> infoButton;
    OptionalRef<SceneObject> switchOn;  // shown beside the settings that are either on or off
    OptionalRef<SceneObject> switchOff;
};

class SettingOptionCellLayout : public BaseCellLayout<SettingOptionCell, SettingOptionCellData> {
    WENDLOW_DESCRIBE(SettingOptionCellLayout, (CellLayout), ())
};

// What the player can set on this device. A new setting is a name here, its text, its two icons, and a line in
// SettingsDialog.cpp.
class SettingsDialog : public BaseCellLayoutDialog<SettingOptionCellLayout> {
public:
    static constexpr std::string_view MUSIC = "Music";
    static constexpr std::string_view SOUND_EFFECTS = "SoundEffects";
    static constexpr std::string_view LOW_POWER_MODE = "LowPowerMode";
    static constexpr std::string_view TOUCH_FEEDBACK = "TouchFeedback";
    static constexpr std::string_view NOTIFICATIONS = "Notifications";
    static constexpr std::string_view RESTORE_TRANSACTIONS = "RestoreTransactions";

    void Populate(std::string_view origin, std::string_view content = {});
    bool GetOptionState(std::string_view optionName) const;
    void OnOptionButtonClick(std::string_view optionName);
    void OnRestoreTransactionsButtonClick();
    void OnPrivacyButtonClick();
    void OnLowPowerModeInfo();

private:
    WENDLOW_DESCRIBE(SettingsDialog, (CellLayoutDialog),
                     (settingOptions, nonToggleOptions, playfabIdLabel, privacyButton, privateButtonText))

    std::string GetAccountText() const;
    static bool IsOffered(std::string_view optionName);

    std::vector<std::string> settingOptions{"Music", "SoundEffects", "LowPowerMode", "TouchFeedback"};
    std::vector<std::string> nonToggleOptions{"RestoreTransactions"};
    OptionalRef<Label> playfabIdLabel;
    OptionalRef<Button> privacyButton;
    OptionalRef<Label> privateButtonText;
    std::string m_privacyUrl;
};

}  // namespace wendlow
