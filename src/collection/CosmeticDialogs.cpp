#include "collection/CosmeticDialogs.h"

#include "collection/views/CosmeticViews.h"
#include "collection/views/CosmeticsScreen.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void DisplayCosmeticInfoDialog(const CosmeticDialogOptions& options, bool hideCurrentDialog) {
    if (!IsMissing(options.tieredCosmeticConfig, "cosmetic info dialog", "tieredCosmeticConfig is"))
        ViewManager::instance().OpenDialog<CosmeticInfoDialog>(hideCurrentDialog, options);
}

void DisplayCosmeticUnlockDialog(const CosmeticDialogOptions& options, bool hideCurrentDialog) {
    if (!IsMissing(options.tieredCosmeticConfig, "cosmetic unlock dialog", "tieredCosmeticConfig is"))
        ViewManager::instance().OpenDialog<CosmeticUnlockDialog>(hideCurrentDialog, options);
}

void LoadCosmeticsScreen(const TieredCosmeticConfig* cosmetic, int tier) {
    ViewManager::instance().LoadScreen<CosmeticsScreen>([cosmetic, tier](BaseScreen& screen) {
        ViewManager::instance().CloseAllDialogs();
        if (auto* wardrobe = dynamic_cast<CosmeticsScreen*>(&screen); wardrobe && cosmetic)
            wardrobe->ScrollToCosmeticCell(*cosmetic, tier);
    });
}

}  // namespace wendlow::DialogHelper
