#pragma once

namespace wendlow {

class TieredCosmeticConfig;

struct CosmeticDialogOptions {
    const TieredCosmeticConfig* tieredCosmeticConfig = nullptr;
    int tier = 0;
    bool showCosmeticsScreenButton = false;  // in the info dialog
};

namespace DialogHelper {

// One tier: what it is, how it is earned, and the button that puts it on.
void DisplayCosmeticInfoDialog(const CosmeticDialogOptions& options, bool hideCurrentDialog);
// Tells of a tier just earned.
void DisplayCosmeticUnlockDialog(const CosmeticDialogOptions& options, bool hideCurrentDialog);
// The wardrobe, scrolled to the tier when there is one.
void LoadCosmeticsScreen(const TieredCosmeticConfig* cosmetic = nullptr, int tier = 0);

}  // namespace DialogHelper

}  // namespace wendlow
