#include "collection/CollectionDialogs.h"

#include "collection/MysteryBoxBlock.h"
#include "collection/views/EventCraftScreen.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

MysteryBoxDialog* DisplayMysteryBoxDialog(GachaBoxConfig* box) {
    if (IsMissing(box, "mystery box dialog", "box is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<MysteryBoxDialog>(true, box);
}

void DisplayMysteryBoxInsidesDialog(const GachaBoxConfig* box) {
    ViewManager::instance().OpenDialog<MysteryBoxInsidesDialog>(true, box);
}

void LoadEventCraftScreen() {
    ViewManager::instance().LoadScreen<EventCraftScreen>();
}

}  // namespace wendlow::DialogHelper
