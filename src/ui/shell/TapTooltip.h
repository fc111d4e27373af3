#pragma once

#include <string>
#include <utility>

#include "engine/input/PointerHandlers.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Says in a bubble what something is that looks as if it could be tapped.
class TapTooltip : public BaseBehaviour, public IPointerClickHandler {
public:
    void OnPointerClick(PointerEvent& event) override;
    // In place of the text with the key.
    void SetText(std::string text) { m_text = std::move(text); }

private:
    WENDLOW_DESCRIBE(TapTooltip, (BaseBehaviour), (localizationKey))

    std::string localizationKey;
    std::string m_text;
};

}  // namespace wendlow
