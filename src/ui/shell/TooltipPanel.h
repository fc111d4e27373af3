#pragma once

#include "ui/shell/TooltipWindow.h"

namespace wendlow {

enum class TooltipAlignment { Top, Bottom, Left, Right, Center };
WENDLOW_DESCRIBE_ENUM(TooltipAlignment, Top, Bottom, Left, Right, Center)

// The one tooltip that all views share, placed beside whatever it explains.
class TooltipPanel : public BaseBehaviour {
public:
    static constexpr float PADDING = 25;     // to the target and to the panel's edges
    static constexpr float TIP_MARGIN = 60;  // from the tip's middle to the bubble's sides

    void ShowTooltip(SceneObject* target, std::string_view tooltip, TooltipAlignment alignment);
    void HideTooltip();

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TooltipPanel, (BaseBehaviour), (tooltipWindowTemplate))

    bool CreateWindow();
    Vec2 KeepInside(Vec2 position, Vec2 size) const;

    Ref<TooltipWindow> tooltipWindowTemplate;
    Ref<TooltipWindow> m_tooltipWindow;
    bool m_isHiding = false;
    uint64_t m_shownFrame = 0;
};

}  // namespace wendlow
