#include "collection/CollectionDialogs.h"

#include "collection/MysteryBoxBlock.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void DisplayMysteryBoxInsidesDialog() {
    ViewManager::instance().OpenDialog<MysteryBoxInsidesDialog>(true);
}

}  // namespace wendlow::DialogHelper
