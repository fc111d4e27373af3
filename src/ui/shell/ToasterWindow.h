#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/ui/OptionalRef.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/shell/ToasterOptions.h"

namespace wendlow {

class CanvasGroup;

class ToasterConfig : public Object {
public:
    Prerequisites prereqs;  // no toasts while one of them fails
    float displayTime = 0;
    float cooldownTime = 0;
    std::vector<std::string> screenBlackList;  // classes; "MainScreen" is the board

    bool IsEnabled() const;
    bool IsScreenInBlackList(std::string_view screenName) const;

    WENDLOW_DESCRIBE(ToasterConfig, (), (prereqs, displayTime, cooldownTime, screenBlackList))
};

// A small banner that drops in from the upper edge, stays for a while and slides back.
class ToasterWindow : public BaseBehaviour {
public:
    using Options = ToasterOptions;
    enum class ToasterState { None, Ready, TweeningIn, Displaying, TweeningOut, Cooldown };

    static constexpr float WINDOW_HIDE_TWEEN_Y = 300;
    static constexpr std::string_view MAIN_SCREEN_NAME = "MainScreen";

    Event<> readyEvent;  // after a toast, when the next one may come
    ToasterState state = ToasterState::None;

    void ShowToaster(std::optional<Options> newOptions);
    void InstantHide();
    void OnClick() { InstantHide(); }
    bool CanShowToaster() const;
    bool CanActiveScreenDisplayToaster() const;
    bool IsToasterEnabled() const;
    float GetDisplayTime() const;
    float GetCooldownTime() const;
    float GetShowYTarget() const;

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ToasterWindow, (BaseBehaviour),
                     (canvasGroup, titleText, descriptionText, icon, tweenInTime, tweenOutTime))

    const ToasterConfig* GetConfig() const;
    void ResetWindow();
    void SetTouchable(bool value);
    void TweenIn();
    void TweenOut();
    void OnCooldownComplete();

    Ref<CanvasGroup> canvasGroup;
    OptionalRef<Label> titleText;
    OptionalRef<Label> descriptionText;
    OptionalRef<Image> icon;
    float tweenInTime = 0.5f;
    float tweenOutTime = 0.5f;

    mutable const ToasterConfig* m_config = nullptr;
    mutable bool m_configRead = false;
    std::optional<Options> m_options;
    float m_displayTimer = 0;
    Tween m_tween;
};

}  // namespace wendlow
