#include "ui/shell/BaseDialogFrame.h"

#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

WENDLOW_REGISTER(BaseDialogFrame)
WENDLOW_METHOD(BaseDialogFrame, OnCloseButtonClick)

void BaseDialogFrame::OnCreated() {
    SetSpinnerActive(false);
}

void BaseDialogFrame::OnCloseButtonClick() {
    if (m_contents)
        m_contents->OnCloseButtonClick();
}

void BaseDialogFrame::Populate(BaseDialog* inContents) {
    m_contents = inContents;
    if (contentPanel) {
        for (const auto& child : contentPanel->GetChildren())
            child->Destroy();
        if (inContents) {
            inContents->m_frame = this;
            inContents->GetObject().SetParent(contentPanel, false);
        }
    } else {
        Log::Warning("Contents Panel reference is null.");
    }
    const SpriteManager& sprites = SpriteManager::instance();
    const GameMode mode = GameManager::instance().gameMode;
    SetBackground(sprites.LoadPrefixedSprite("Dialog_", "Background", false, mode));
    SetHeader(sprites.LoadPrefixedSprite("Dialog_", "Header", false, mode));
}

void BaseDialogFrame::SetTitleText(std::string_view title) {
    if (titleText)
        titleText->SetText(StringUtil::ToTitle(title));
    else
        Log::Warning("Cannot set title text; title text property is not set.");
}

void BaseDialogFrame::SetCloseButtonActive(bool active) {
    SetActive(closeButton, active);
}

void BaseDialogFrame::SetSpinnerActive(bool value) {
    SetActive(spinner, value);
}

void BaseDialogFrame::SetBackground(const Sprite* sprite) {
    SetSprite(background, sprite);
}

void BaseDialogFrame::SetHeader(const Sprite* sprite) {
    SetSprite(header, sprite);
}

void BaseDialogFrame::HideContentPanel(bool hide) {
    if (Canvas* canvas = contentPanel ? contentPanel->GetComponent<Canvas>() : nullptr)
        SetEnabled(canvas, !hide);
}

}  // namespace wendlow
