#include "collection/CollectionDialogs.h"

#include "collection/MysteryBoxBlock.h"
#include "collection/views/EventCraftScreen.h"
#include "collection/views/EventCraftingDialog.h"
#include "content/localization/LocalizationManager.h"
#include "events/views/UserEventDialogs.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void DisplayItemInfoDialog(std::string_view itemName) {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (texts.HasPrefixedText("ItemInfo_", itemName))
        DisplayAlertDialog(texts.GetItemName(itemName), texts.GetPrefixedText("ItemInfo_", itemName));
}

MysteryBoxDialog* DisplayMysteryBoxDialog(GachaBoxConfig* box) {
    if (IsMissing(box, "mystery box dialog", "box is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<MysteryBoxDialog>(true, box);
}

void DisplayMysteryBoxInsidesDialog(const GachaBoxConfig* box) {
    ViewManager::instance().OpenDialog<MysteryBoxInsidesDialog>(true, box);
}

void DisplayCraftingDialog(std::string_view origin) {
    if (!HasNewEventViews()) {
        DisplayEventCraftingDialog(origin);
        return;
    }
    ViewManager::instance().CloseAllDialogs();
    ViewManager::instance().LoadScreen<EventCraftScreen>();
}

EventCraftingDialog* DisplayEventCraftingDialog(std::string_view origin) {
    return ViewManager::instance().OpenDialog<EventCraftingDialog>(true, origin);
}

}  // namespace wendlow::DialogHelper
