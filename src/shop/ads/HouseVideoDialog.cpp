#include "shop/ads/HouseVideoDialog.h"

#include <algorithm>
#include <cmath>

#include "core/session/SessionManager.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(HouseVideoDialog)

// A player who leaves at the last picture may not come back to it: what he has earned is saved with the rest.
void HouseVideoDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += SessionManager::leavingEvent.Subscribe([this] {
        if (m_ended)
            Close(true);
    });
}

HouseVideoDialog* HouseVideoDialog::Open(std::function<void()> onRewarded, std::function<void()> onClosed) {
    auto* dialog = ViewManager::instance().StackDialog<HouseVideoDialog>(false);
    if (!dialog)
        return nullptr;
    dialog->m_onRewarded = std::move(onRewarded);
    dialog->m_onClosed = std::move(onClosed);
    dialog->ShowSlide(0);
    return dialog;
}

void HouseVideoDialog::ShowSlide(size_t index) {
    constexpr float FADE_TIME = 0.5f;
    m_slide = index;
    if (index >= slides.size() || !slides[index])
        return;
    SceneObject& slide = *slides[index];
    slide.SetActive(true);
    if (index > 0)
        Tween::Fade(slide, 1, FADE_TIME);  // over the one before
}

void HouseVideoDialog::OnTick(float deltaTime) {
    if (m_ended || slides.empty())
        return;
    m_time += deltaTime;
    const float length = slideTime * static_cast<float>(slides.size());
    if (progressBar)
        progressBar->SetValue(std::min(m_time / length, 1.0f));
    SetText(countdownText, std::to_string(static_cast<int>(std::ceil(std::max(length - m_time, 0.0f)))));
    if (m_time >= length)
        End();
    else if (const auto slide = static_cast<size_t>(m_time / slideTime); slide > m_slide)
        ShowSlide(slide);
}

void HouseVideoDialog::End() {
    m_ended = true;
    SetActive(countdown, false);
    SetActive(doneButton, true);
    if (m_onRewarded)
        m_onRewarded();
}

void HouseVideoDialog::OnEnterKey() {
    if (m_ended)
        Close();
}

void HouseVideoDialog::ReportClosed() {
    if (const auto onClosed = std::exchange(m_onClosed, nullptr))
        onClosed();
}

void HouseVideoDialog::OnClosed() {
    BaseDialog::OnClosed();
    ReportClosed();
}

void HouseVideoDialog::OnDestroyed() {
    BaseDialog::OnDestroyed();
    ReportClosed();
}

}  // namespace wendlow
