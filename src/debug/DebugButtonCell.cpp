/*
 * Shows one debug button and runs its callback on a click. Populate looks up text and picture by
 * the button's name and hides the picture when none is found.
 */
#include "debug/DebugButtonCell.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(DebugButtonCell)
WENDLOW_REGISTER(DebugButtonCellLayout)
WENDLOW_METHOD(DebugButtonCell, OnClick)

void DebugButtonCell::Populate(std::shared_ptr<CellData> cellData) {
    // cellData is given away here, so the lines below read the entry through data.
    BaseCell::Populate(std::move(cellData));
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(buttonText, texts.HasPrefixedText("ButtonText_", data->name)
                            ? texts.GetPrefixedText("ButtonText_", data->name)
                            : data->name);
    const Sprite* icon =
        SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("ButtonIcon_", data->name, true);
    SetActive(buttonIcon, icon != nullptr);
    if (icon)
        SetSprite(buttonIcon, icon);
    else
        buttonText->GetObject().GetRect().Stretch();
}

void DebugButtonCell::OnClick() {
    // This share keeps the callback alive while it runs, even if it makes the cell drop or replace
    // its data.
    const std::shared_ptr<CellData> button = data;
    if (button && button->callback)
        button->callback();
}

}  // namespace wendlow
