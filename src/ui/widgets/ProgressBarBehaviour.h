#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class ShineAnimationHelper;
class Slider;

// How far something has come, between a minimum and a maximum. The value can glide to a new one. The text is the
// formatter's, or a percentage, or "value/maximum". Full bars have a colour of their own, and shine.
class BaseProgressBarBehaviour : public Component {
public:
    using TextFormatter = std::function<std::string(const BaseProgressBarBehaviour&)>;
    Event<BaseProgressBarBehaviour&> OnTweenListeners;  // after each step of gliding

    double GetCurrentValue() const { return m_currentValue; }
    void SetCurrentValue(double value);  // at once
    double GetMinValue() const { return m_minValue; }
    void SetMinValue(double value);
    double GetMaxValue() const { return m_maxValue; }
    void SetMaxValue(double value);
    double GetTweenValue() const { return m_tweenValue; }
    void SetTweenValue(double value);  // glides there

    void SetIconSprite(const Sprite* sprite);
    void SetFillColor(Color color);
    void SetBarColors(Color filling, Color filled);
    void SetSmoothTime(float seconds) { smoothTime = seconds; }
    void SetTextFormatter(TextFormatter formatter);
    bool GetWholeNumbers() const { return wholeNumbers; }
    void SetWholeNumbers(bool value) { wholeNumbers = value; }
    bool GetClampToMaxValue() const { return clampToMaxValue; }
    bool GetPercentProgress() const { return percentProgress; }
    void SetPercentProgress(bool value) { percentProgress = value; }

    void Refresh();
    void RefreshText();
    virtual void ShowProgress(bool show) = 0;

    void OnTick(float deltaTime) override;

protected:
    WENDLOW_DESCRIBE(BaseProgressBarBehaviour, (Component),
                     (icon, fill, label, smoothTime, clampToMaxValue, wholeNumbers, percentProgress, minValueText,
                      maxValueText, fillingBarColor, filledBarColor, shineAnimationHelper))

    virtual void RefreshSlider() = 0;
    // One step of gliding, never past the target.
    virtual void UpdateCurrentValue(double damped);
    virtual std::string FormatDefaultText() const;
    // The share of the way, 0 to 1; 0 where there is no way.
    double GetProgress(double from, double value) const;
    bool GoesUp() const { return m_currentValue < m_tweenValue; }

    OptionalRef<Image> icon;
    OptionalRef<Image> fill;
    OptionalRef<Label> label;
    float smoothTime = 0.5f;
    bool clampToMaxValue = true;
    bool wholeNumbers = true;
    bool percentProgress = false;
    OptionalRef<Label> minValueText;
    OptionalRef<Label> maxValueText;
    Color fillingBarColor{0, 0, 0, 0};
    Color filledBarColor{0, 0, 0, 0};
    OptionalRef<ShineAnimationHelper> shineAnimationHelper;

    double m_currentValue = 0;
    double m_tweenValue = NO_TARGET;

private:
    static constexpr double NO_TARGET = std::numeric_limits<double>::lowest();

    void Glide(float deltaTime);
    void RefreshProgressBarColor();
    double Clamp(double value) const;

    double m_minValue = 0;
    double m_maxValue = 0;
    float m_dampVelocity = 0;
    TextFormatter m_textFormatter;
};

// Straight. A marker may stand where the filling ends; it moves inside its parent, as a slider's handle.
class ProgressBarBehaviour : public BaseProgressBarBehaviour {
public:
    void ShowProgress(bool show) override;
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(ProgressBarBehaviour, (BaseProgressBarBehaviour), (slider, smoothTween, marker))
    void RefreshSlider() override;
    void UpdateCurrentValue(double damped) override;

    Ref<Slider> slider;
    bool smoothTween = true;  // off: whole numbers jump from one to the next
    OptionalRef<SceneObject> marker;
};

// A ring, or any picture that fills around its middle.
class RadialProgressBarBehaviour : public BaseProgressBarBehaviour {
public:
    void ShowProgress(bool show) override;
    void ChangeFillDirection(bool clockwise);
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(RadialProgressBarBehaviour, (BaseProgressBarBehaviour), (background, slider))
    void RefreshSlider() override;

    OptionalRef<Image> background;
    Ref<Image> slider;
};

// Moves a pattern along, and begins anew after `maxOffset`.
class ProgressFillAnimator : public Component {
public:
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ProgressFillAnimator, (Component), (maxOffset, speed, target))

    float maxOffset = 0;
    float speed = 70;  // units a second
    OptionalRef<SceneObject> target;
    float m_offset = 0;
};

}  // namespace wendlow
