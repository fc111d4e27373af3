#pragma once

#include <string>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// The older panel of settings: three fixed switches and the account. Only testers still use it.
class PlayerPrefsDialog : public BaseDialog {
public:
    void OnMuteBGMToggle();
    void OnMuteSFXToggle();
    void OnLowPowerModeToggle();
    void OnLowPowerModeInfo();
    void Refresh();

    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(PlayerPrefsDialog, (BaseDialog),
                     (checkedSprite, uncheckedSprite, mbgmOn, bgmOff, sfxOn, sfxOff, bgmIcon, sfxIcon, lowPowerModeIcon,
                      lowPowerModeContainer, playFabInfo))

    std::string checkedSprite, uncheckedSprite;
    std::string mbgmOn, bgmOff;
    std::string sfxOn, sfxOff;
    Ref<Image> bgmIcon;
    Ref<Image> sfxIcon;
    Ref<Image> lowPowerModeIcon;
    Ref<SceneObject> lowPowerModeContainer;
    OptionalRef<Label> playFabInfo;
};

}  // namespace wendlow
