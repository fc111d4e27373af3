#include "ui/shell/ToasterWindow.h"

#include <algorithm>

#include "content/audio/AudioManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "ui/shell/CanvasPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(ToasterConfig)
WENDLOW_REGISTER(ToasterWindow)
WENDLOW_METHOD(ToasterWindow, OnClick)

namespace {

void ShowText(Label* label, std::string_view text) {
    if (!label)
        return;
    label->GetObject().SetActive(!text.empty());
    label->SetText(text);
}

}  // namespace

bool ToasterConfig::IsEnabled() const {
    return PrerequisiteHelper::CheckPrerequisites(prereqs);
}

bool ToasterConfig::IsScreenInBlackList(std::string_view screenName) const {
    return !screenName.empty() && std::ranges::count(screenBlackList, screenName) > 0;
}

void ToasterWindow::OnCreated() {
    ResetWindow();
    state = ToasterState::Ready;
}

const ToasterConfig* ToasterWindow::GetConfig() const {
    if (!std::exchange(m_configRead, true))
        m_config = ConfigManager::instance().GetConfig<ToasterConfig>("config");
    return m_config;
}

bool ToasterWindow::IsToasterEnabled() const {
    const ToasterConfig* config = GetConfig();
    return config && config->IsEnabled();
}

float ToasterWindow::GetDisplayTime() const {
    const ToasterConfig* config = GetConfig();
    return config ? config->displayTime : 0;
}

float ToasterWindow::GetCooldownTime() const {
    const ToasterConfig* config = GetConfig();
    return config ? config->cooldownTime : 0;
}

float ToasterWindow::GetShowYTarget() const {
    const CanvasPanel* canvas = ViewManager::instance().canvasPanel();
    return canvas && SystemInfoHelper::CanShowScreenTopBuffer() ? -SystemInfoHelper::GetTopBuffer(canvas->GetHeight())
                                                                : 0;
}

bool ToasterWindow::CanShowToaster() const {
    return state == ToasterState::Ready && CanActiveScreenDisplayToaster();
}

bool ToasterWindow::CanActiveScreenDisplayToaster() const {
    if (!IsToasterEnabled())
        return false;
    const std::string screen = ViewManager::instance().GetActiveScreenName();
    return !GetConfig()->IsScreenInBlackList(screen.empty() ? MAIN_SCREEN_NAME : screen);
}

void ToasterWindow::ShowToaster(std::optional<Options> newOptions) {
    m_options = std::move(newOptions);
    if (!m_options || !IsToasterEnabled())
        return;
    if (!CanShowToaster()) {
        if (state == ToasterState::Ready) {
            state = ToasterState::None;
            m_displayTimer = 0;
        }
        ViewManager::instance().EnqueueToaster(*m_options);
        return;
    }
    ShowText(titleText, StringUtil::ToTitle(m_options->title));
    ShowText(descriptionText, m_options->description);
    SetActive(icon, m_options->sprite != nullptr);
    SetSprite(icon, m_options->sprite);
    AudioManager::instance().PlayEffect("UI_Toast", false, true);
    TweenIn();
    SetTouchable(true);
}

void ToasterWindow::TweenIn() {
    ResetWindow();
    state = ToasterState::TweeningIn;
    m_tween = Tween::MoveY(GetObject(), GetShowYTarget(), tweenInTime)
                  .SetEase(Ease::OutBounce)
                  .SetRealTime()
                  .OnComplete([this] {
                      state = ToasterState::Displaying;
                      m_displayTimer = 0;
                  });
}

void ToasterWindow::TweenOut() {
    state = ToasterState::TweeningOut;
    m_tween = Tween::MoveY(GetObject(), WINDOW_HIDE_TWEEN_Y, tweenOutTime)
                  .SetEase(Ease::OutExponential)
                  .SetRealTime()
                  .OnComplete([this] {
                      SetSprite(icon, nullptr);
                      state = ToasterState::Cooldown;
                      m_displayTimer = 0;
                  });
}

void ToasterWindow::OnTick(float deltaTime) {
    if (state != ToasterState::Displaying && state != ToasterState::Cooldown)
        return;
    m_displayTimer += deltaTime;
    if (state == ToasterState::Displaying && m_displayTimer > GetDisplayTime())
        TweenOut();
    else if (state == ToasterState::Cooldown && m_displayTimer > GetCooldownTime())
        OnCooldownComplete();
}

void ToasterWindow::OnCooldownComplete() {
    state = ToasterState::Ready;
    readyEvent.Raise();
}

void ToasterWindow::InstantHide() {
    SetSprite(icon, nullptr);
    ResetWindow();
    OnCooldownComplete();
}

void ToasterWindow::ResetWindow() {
    m_tween.Cancel();
    RectTransform& rect = GetRect();
    rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, WINDOW_HIDE_TWEEN_Y});
    SetTouchable(false);
}

void ToasterWindow::SetTouchable(bool value) {
    if (!canvasGroup)
        return;
    canvasGroup->SetInteractable(value);
    canvasGroup->SetBlocksTouches(value);
}

}  // namespace wendlow
