#include "ui/shell/TooltipPanel.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/views/ViewLibrary.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TooltipPanel)

void TooltipPanel::ShowTooltip(SceneObject* target, std::string_view tooltip, TooltipAlignment alignment) {
    if (!target) {
        Log::Warning("Cannot show the tooltip; target is null.");
        return;
    }
    SetActive(true);
    if (!CreateWindow())
        return;
    m_tooltipWindow->Reset();
    m_tooltipWindow->SetTooltipText(tooltip);
    Layout::Update();  // the bubble takes its size from the text

    const Vec2 targetSize = target->GetRect().GetSize();
    const Vec2 size = m_tooltipWindow->GetRect().GetSize();
    const Vec2 distance = (targetSize + size) / 2 + Vec2{PADDING, PADDING};
    const Vec2 middle = ConvertPoint(*target, target->GetRect().GetLocalRect().Center(), GetObject());
    Vec2 position = middle;
    if (alignment == TooltipAlignment::Left || alignment == TooltipAlignment::Right)
        position.x += alignment == TooltipAlignment::Left ? -distance.x : distance.x;
    if (alignment == TooltipAlignment::Top || alignment == TooltipAlignment::Bottom)
        position.y += alignment == TooltipAlignment::Top ? distance.y : -distance.y;
    if (ViewManager::instance().canvasType() == CanvasType::Portrait)
        position.x = 0;
    position = KeepInside(position, size);
    m_tooltipWindow->GetRect().SetLocalPosition(position);
    const float reach = size.x / 2 - TIP_MARGIN;
    m_tooltipWindow->PointAt(std::clamp(middle.x - position.x, -reach, reach), alignment == TooltipAlignment::Bottom);
    m_tooltipWindow->Show();
    m_isHiding = false;
    m_shownFrame = Clock::Current().GetFrame();
}

bool TooltipPanel::CreateWindow() {
    if (!m_tooltipWindow && tooltipWindowTemplate)
        m_tooltipWindow = ViewLibrary::Copy(*tooltipWindowTemplate, &GetObject());
    if (!m_tooltipWindow)
        Log::Warning(std::string(ClassName(*this)) + " has no tooltipWindowTemplate.");
    return static_cast<bool>(m_tooltipWindow);
}

Vec2 TooltipPanel::KeepInside(Vec2 position, Vec2 size) const {
    const Rect panel = GetRect().GetLocalRect();
    const auto keep = [](float centre, float length, float begin, float end) {
        const float first = centre - length / 2;
        if (first < begin)
            return centre + begin - first + PADDING;
        if (first + length > end)
            return centre - (first + length - end) - PADDING;
        return centre;
    };
    return {keep(position.x, size.x, panel.x, panel.Right()), keep(position.y, size.y, panel.y, panel.Top())};
}

void TooltipPanel::HideTooltip() {
    if (!m_tooltipWindow)
        return;
    m_isHiding = true;
    m_tooltipWindow->Hide([this] { SetActive(false); });
}

// Any new press ends the tooltip, except the one that has brought it.
void TooltipPanel::OnTick(float) {
    if (m_isHiding || Clock::Current().GetFrame() == m_shownFrame)
        return;
    const std::vector<Touch>& touches = Input::Current().GetTouches();
    if (std::ranges::any_of(touches, [](const Touch& touch) { return touch.phase == TouchPhase::Began; }))
        HideTooltip();
}

}  // namespace wendlow
