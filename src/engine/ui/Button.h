#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/Listeners.h"

namespace wendlow {

class Button : public Control, public IPointerClickHandler {
public:
    Listeners<> onClick;

    // What a tap does, when the button can answer.
    void Click();
    void OnPointerClick(PointerEvent& event) override;
    void OnCreated() override;

    // Raised before the button's own listeners, for any button: for sounds and counts.
    static Event<Button&>& AnyClickEvent();
    // A tap on one that is shut off by itself, such as a price that is too high.
    static Event<>& AnyDeniedEvent();
    // The name of the sound that the view file asks for; empty for the usual one.
    const std::string& GetSound() const { return sound; }

protected:
    WENDLOW_DESCRIBE(Button, (Control), (clickMethod, sound))

    std::string clickMethod;  // called on the nearest component above that has it
    std::string sound;
};

}  // namespace wendlow
