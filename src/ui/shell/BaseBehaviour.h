#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Button;
class Control;
class Image;
class InputField;
class Label;
class ScrollView;
class Toggle;
enum class ImageMaterial : uint8_t;
struct Sprite;

// The base of nearly every view. Its setters stand a reference that the view file left empty, or whose object is gone:
// then they change nothing and log a warning, unless it is suppressed. An `OptionalRef` may be missing without one.
class BaseBehaviour : public Component {
public:
    // What a view's own text keys begin with: its class and an underscore.
    virtual std::string GetLocalizationPrefix() const;
    virtual void SetActive(bool value);

    void SetActive(Component* component, bool value, bool suppressDebugLog = false) const;
    void SetActive(SceneObject* object, bool value, bool suppressDebugLog = false) const;
    using Component::SetEnabled;
    void SetEnabled(Component* behaviour, bool enabled, bool suppressDebugLog = false) const;
    void SetBehaviourEnable(Component* component, bool value, bool suppressDebugLog = false) const;
    void SetInteractable(Control* selectable, bool interactable, bool suppressDebugLog = false) const;
    // Every control on and below the object, inactive ones too.
    void SetInteractable(SceneObject* parent, bool interactable, bool suppressDebugLog = false) const;
    void SetVertical(ScrollView* scrollRect, bool scrollable, bool suppressDebugLog = false) const;
    void SetScrollSensitivity(ScrollView* scrollRect, float sensitivity, bool suppressDebugLog = false) const;
    void SetSprite(Image* image, const Sprite* sprite, bool suppressDebugLog = false) const;
    void SetColor(Image* image, Color color, bool suppressDebugLog = false) const;
    void SetNormalizedAlpha(Image* image, float normalizedAlpha, bool suppressDebugLog = false) const;
    void SetMaterial(Image* image, ImageMaterial material, bool suppressDebugLog = false) const;
    void SetText(Label* label, std::string_view text, bool suppressDebugLog = false) const;
    void SetText(InputField* inputField, std::string_view text, bool suppressDebugLog = false) const;
    void SetColor(Label* label, Color color, bool suppressDebugLog = false) const;
    void SetNormalizedAlpha(Label* label, float normalizedAlpha, bool suppressDebugLog = false) const;
    void AddButtonListener(Button* button, std::function<void()> call, bool suppressDebugLog = false) const;
    void RemoveAllButtonListeners(Button* button, bool suppressDebugLog = false) const;
    void AddToggleListener(Toggle* toggle, std::function<void(bool)> call, bool suppressDebugLog = false) const;
    void RemoveAllToggleListeners(Toggle* toggle, bool suppressDebugLog = false) const;

    template <class T>
    void SetActive(const OptionalRef<T>& part, bool value) const {
        SetActive(part.Get(), value, true);
    }
    template <class T>
    void SetEnabled(const OptionalRef<T>& part, bool enabled) const {
        SetEnabled(part.Get(), enabled, true);
    }
    template <class T>
    void SetBehaviourEnable(const OptionalRef<T>& part, bool value) const {
        SetBehaviourEnable(part.Get(), value, true);
    }
    template <class T>
    void SetInteractable(const OptionalRef<T>& part, bool interactable) const {
        SetInteractable(part.Get(), interactable, true);
    }
    template <class T>
    void SetSprite(const OptionalRef<T>& part, const Sprite* sprite) const {
        SetSprite(part.Get(), sprite, true);
    }
    template <class T>
    void SetColor(const OptionalRef<T>& part, Color color) const {
        SetColor(part.Get(), color, true);
    }
    template <class T>
    void SetNormalizedAlpha(const OptionalRef<T>& part, float normalizedAlpha) const {
        SetNormalizedAlpha(part.Get(), normalizedAlpha, true);
    }
    template <class T>
    void SetMaterial(const OptionalRef<T>& part, ImageMaterial material) const {
        SetMaterial(part.Get(), material, true);
    }
    template <class T>
    void SetText(const OptionalRef<T>& part, std::string_view text) const {
        SetText(part.Get(), text, true);
    }
    template <class T>
    void AddButtonListener(const OptionalRef<T>& part, std::function<void()> call) const {
        AddButtonListener(part.Get(), std::move(call), true);
    }
    template <class T>
    void RemoveAllButtonListeners(const OptionalRef<T>& part) const {
        RemoveAllButtonListeners(part.Get(), true);
    }
    template <class T>
    void AddToggleListener(const OptionalRef<T>& part, std::function<void(bool)> call) const {
        AddToggleListener(part.Get(), std::move(call), true);
    }
    template <class T>
    void RemoveAllToggleListeners(const OptionalRef<T>& part) const {
        RemoveAllToggleListeners(part.Get(), true);
    }

private:
    WENDLOW_DESCRIBE(BaseBehaviour, (Component), ())
};

}  // namespace wendlow
