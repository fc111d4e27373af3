#include "collection/CosmeticDialogs.h"

namespace wendlow::DialogHelper {

void DisplayCosmeticInfoDialog(const CosmeticDialogOptions&, bool) {}
void DisplayCosmeticUnlockDialog(const CosmeticDialogOptions&, bool) {}
void LoadCosmeticsScreen(const TieredCosmeticConfig*, int) {}

}  // namespace wendlow::DialogHelper
