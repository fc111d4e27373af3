/*
 * Turns a value and its limits into a filling, a text and a colour. SetCurrentValue redraws at
 * once, while SetTweenValue stores a target that OnTick approaches through Glide. Refresh redraws
 * all three from the stored numbers; the straight and the radial bar plug in their own
 * RefreshSlider, and the straight one its own rounding of the steps. Set the maximum before the
 * value: it starts at 0, and with clampToMaxValue on, values are cut to it.
 */
#include "ui/widgets/ProgressBarBehaviour.h"

#include <fmt/format.h>

#include "core/utilities/Culture.h"
#include "engine/base/Log.h"
#include "engine/motion/Ease.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/AnimationHelpers.h"

namespace wendlow {

WENDLOW_REGISTER(BaseProgressBarBehaviour)
WENDLOW_REGISTER(ProgressBarBehaviour)
WENDLOW_REGISTER(RadialProgressBarBehaviour)
WENDLOW_REGISTER(ProgressFillAnimator)

double BaseProgressBarBehaviour::Clamp(double value) const {
    return clampToMaxValue ? std::clamp(value, 0.0, std::max(m_maxValue, 0.0)) : value;
}

void BaseProgressBarBehaviour::SetCurrentValue(double value) {
    if (value == m_currentValue)
        return;
    // A glide still under way would pull the value on to its old target at the next tick.
    m_tweenValue = NO_TARGET;
    m_currentValue = Clamp(value);
    Refresh();
}

void BaseProgressBarBehaviour::SetMinValue(double value) {
    if (value == m_minValue)
        return;
    m_minValue = value;
    if (minValueText)
        minValueText->SetText(fmt::format("{}", value));
    Refresh();
}

void BaseProgressBarBehaviour::SetMaxValue(double value) {
    if (value == m_maxValue)
        return;
    m_maxValue = value;
    if (maxValueText)
        maxValueText->SetText(fmt::format("{}", value));
    Refresh();
}

void BaseProgressBarBehaviour::SetTweenValue(double value) {
    // One whose target moves each frame keeps its pace.
    if (m_tweenValue == NO_TARGET)
        m_dampVelocity = 0;
    m_tweenValue = Clamp(value);
}

void BaseProgressBarBehaviour::SetIconSprite(const Sprite* sprite) {
    if (icon)
        icon->SetSprite(sprite);
}

void BaseProgressBarBehaviour::SetBarColors(Color filling, Color filled) {
    fillingBarColor = filling;
    filledBarColor = filled;
    RefreshProgressBarColor();
}

void BaseProgressBarBehaviour::SetFillColor(Color color) {
    if (fill)
        fill->SetColor(color);
}

void BaseProgressBarBehaviour::SetTextFormatter(TextFormatter formatter) {
    m_textFormatter = std::move(formatter);
}

void BaseProgressBarBehaviour::OnTick(float deltaTime) {
    // NO_TARGET is the lowest double, so it fails the test for 0 or more. Glide itself drops the
    // target on arrival; the second branch is for a target that already equals the value.
    if (m_tweenValue >= 0 && m_tweenValue != m_currentValue) {
        Glide(deltaTime);
        OnTweenListeners.Raise(*this);
        Refresh();
    } else if (m_tweenValue >= 0) {
        m_tweenValue = NO_TARGET;
        Refresh();
    }
    if (shineAnimationHelper)
        shineAnimationHelper->AllowAnimation(std::nearbyint(m_currentValue) >= std::nearbyint(m_maxValue));
}

void BaseProgressBarBehaviour::Glide(float deltaTime) {
    const double range = m_maxValue - m_minValue;
    // Damping runs in shares of the range, so the arrival limit grows with it: from 0 to 200, a
    // value of 50 and a target of 150 become 0.25 and 0.75, and less than 0.1 away is arrived.
    // Without a range the value jumps.
    if (range > 0) {
        auto target = static_cast<float>((m_tweenValue - m_minValue) / range);
        if (clampToMaxValue)
            target = std::clamp(target, 0.f, 1.f);
        const auto current = static_cast<float>((m_currentValue - m_minValue) / range);
        const float damped = SmoothDamp(current, target, m_dampVelocity, std::max(smoothTime, 0.0001f), deltaTime);
        // Below what can be seen, the end is reached.
        const bool arrived = std::abs(damped - target) < 0.0005f;
        // On arrival the exact target is handed on; a float share turned back might miss it, and
        // the comparison below would fail.
        UpdateCurrentValue(arrived ? m_tweenValue : m_minValue + range * static_cast<double>(damped));
    } else {
        m_currentValue = m_tweenValue;
    }
    if (m_currentValue == m_tweenValue)
        m_tweenValue = NO_TARGET;
    // Comes after the target is dropped: a target of 5 under a minimum of 10 is reached as 5 and
    // then lifted to 10, which would otherwise count as not arrived.
    if (clampToMaxValue && range > 0)
        m_currentValue = std::clamp(m_currentValue, m_minValue, m_maxValue);
}

void BaseProgressBarBehaviour::UpdateCurrentValue(double damped) {
    m_currentValue = GoesUp() ? std::min(damped, m_tweenValue) : std::max(damped, m_tweenValue);
}

// With a maximum of 80, a value of 50 is 0.5 of the way from a minimum of 20, as the straight bar
// counts, but 0.625 from 0, as the radial bar counts.
double BaseProgressBarBehaviour::GetProgress(double from, double value) const {
    return m_maxValue > from ? std::clamp((value - from) / (m_maxValue - from), 0.0, 1.0) : 0;
}

void BaseProgressBarBehaviour::Refresh() {
    RefreshSlider();
    RefreshText();
    RefreshProgressBarColor();
}

void BaseProgressBarBehaviour::RefreshText() {
    if (label)
        label->SetText(m_textFormatter ? m_textFormatter(*this) : FormatDefaultText());
}

std::string BaseProgressBarBehaviour::FormatDefaultText() const {
    if (!percentProgress && wholeNumbers)
        return fmt::format("{}/{}", std::nearbyint(m_currentValue), std::nearbyint(m_maxValue));
    if (!percentProgress)
        return fmt::format("{}/{}", m_currentValue, m_maxValue);
    // The minimum has no part in the text. At or past the maximum, or with a maximum of 0, it
    // reads 100. Whole percentages are cut, not rounded, so 999 of 1000 stays at 99 %.
    const bool isPart = m_maxValue != 0 && std::abs(m_currentValue) < std::abs(m_maxValue);
    const double percent = isPart ? m_currentValue / m_maxValue * 100 : 100;
    if (wholeNumbers)
        return fmt::format("{} %", static_cast<int>(percent));
    std::string text = fmt::format("{:.1f} %", percent);
    text[text.find('.')] = Culture::Current().decimalSeparator;
    return text;
}

void BaseProgressBarBehaviour::RefreshProgressBarColor() {
    // Both colours start with an alpha of 0, which leaves the fill's colour to SetFillColor.
    if (fillingBarColor.a == 0 || filledBarColor.a == 0)
        return;
    const double missing = m_maxValue - m_currentValue;
    // With whole numbers 99.6 of 100 counts as full, since the missing 0.4 rounds to 0.
    const bool isFull = (wholeNumbers ? std::nearbyint(missing) : missing) <= 0;
    SetFillColor(isFull ? filledBarColor : fillingBarColor);
}

void ProgressBarBehaviour::OnCreated() {
    if (!slider)
        return;
    slider->SetInteractable(false);
    slider->SetRange(0, 1);
    slider->SetWholeNumbers(wholeNumbers && !smoothTween);
}

void ProgressBarBehaviour::ShowProgress(bool show) {
    if (label)
        label->GetObject().SetActive(show);
    if (slider)
        slider->GetObject().SetActive(show);
}

void ProgressBarBehaviour::RefreshSlider() {
    if (!slider)
        return;
    slider->SetValue(static_cast<float>(GetProgress(GetMinValue(), m_currentValue)));
    if (marker)
        slider->PlaceAtValue(*marker);
}

void ProgressBarBehaviour::UpdateCurrentValue(double damped) {
    // Rounding away from the start moves the number at once: going up from 3, a damped 3.2 gives
    // 4. The base then cuts what went past the target.
    if (wholeNumbers && !smoothTween)
        damped = GoesUp() ? std::ceil(damped) : std::floor(damped);
    BaseProgressBarBehaviour::UpdateCurrentValue(damped);
}

void RadialProgressBarBehaviour::OnCreated() {
    if (!slider)
        return;
    if (slider->GetFill() == ImageFill::Whole)
        Log::Warning("Cannot initialize slider; Image type must be Radial.");
    else
        slider->SetFillAmount(0);
}

void RadialProgressBarBehaviour::ShowProgress(bool show) {
    if (label)
        label->GetObject().SetActive(show);
    if (slider)
        slider->GetObject().SetActive(show);
}

void RadialProgressBarBehaviour::ChangeFillDirection(bool clockwise) {
    if (slider)
        slider->SetFillReversed(!clockwise);
}

void RadialProgressBarBehaviour::RefreshSlider() {
    if (slider)
        slider->SetFillAmount(static_cast<float>(GetProgress(0, m_currentValue)));
}

void ProgressFillAnimator::OnTick(float deltaTime) {
    m_offset += speed * deltaTime;
    // The rest beyond maxOffset is dropped. The jump back stays unseen where the pattern repeats
    // at that width.
    if (m_offset > maxOffset)
        m_offset = 0;
    (target ? *target : GetObject()).GetRect().SetAnchoredPosition({m_offset, 0});
}

}  // namespace wendlow
