#include "ui/shell/CanvasPanel.h"

#include "board/GameboardPanel.h"
#include "core/device/SystemInfoHelper.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "ui/shell/DialogPanel.h"
#include "ui/shell/LoadingPanel.h"
#include "ui/shell/ScreenPanel.h"
#include "ui/shell/ToasterPanel.h"
#include "ui/shell/TooltipPanel.h"
#include "ui/widgets/DooberPanel.h"
#include "ui/widgets/TouchInputEffectsManager.h"

namespace wendlow {

WENDLOW_REGISTER(CanvasPanel)
WENDLOW_REGISTER(PointerPanel)

void CanvasPanel::OnCreated() {
    const auto require = [this](bool isSet, std::string_view what) {
        if (!isSet)
            Log::Error(std::string(ClassName(*this)) + " has an empty " + std::string(what) + "!");
    };
    require(gameboardPanel, "gameboardPanel");
    require(screenPanel, "screenPanel");
    require(dialogPanel, "dialogPanel");
}

void CanvasPanel::OnStarted() {
    SetActive(gameboardPanel, true);
    SetActive(screenPanel, false);
    SetActive(dialogPanel, false);
    SetActive(tooltipPanel, false);
}

float CanvasPanel::GetWidth() const {
    return GetRect().GetSize().x;
}

float CanvasPanel::GetHeight() const {
    return GetRect().GetSize().y;
}

Gameboard* CanvasPanel::GetGameboard() const {
    return gameboardPanel ? gameboardPanel->gameboardInstance.Get() : nullptr;
}

void CanvasPanel::TrySetTopBufferActive() {
    SetBuffer(deviceTopBuffer, SystemInfoHelper::CanShowScreenTopBuffer(), SystemInfoHelper::GetTopBuffer(GetHeight()));
}

void CanvasPanel::TrySetBottomBufferActive() {
    SetBuffer(deviceBottomBuffer, SystemInfoHelper::CanShowScreenFooterBuffer(),
              SystemInfoHelper::GetBottomBuffer(GetHeight()));
}

void CanvasPanel::SetBuffer(SceneObject* buffer, bool show, float height) const {
    if (!buffer)
        return;
    buffer->SetActive(show);
    LayoutElement* element = buffer->GetComponent<LayoutElement>();
    if (!show || !element)
        return;
    element->SetMinimum(Axis::Vertical, height);
    element->SetPreferred(Axis::Vertical, height);
}

}  // namespace wendlow
