#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class GachaBoxConfig;
class MysteryBoxDialog;
struct Sprite;

namespace DialogHelper {

MysteryBoxDialog* DisplayMysteryBoxDialog(GachaBoxConfig* box);
// What is in it while it is full.
void DisplayMysteryBoxInsidesDialog(const GachaBoxConfig* box);

// The workbench of the live event.
void LoadEventCraftScreen();
// Stand-in: the older views of crafting, which an experiment can bring back, are missing. The workbench opens in their
// place. The origin is the view that opens them, for analytics.
inline void DisplayCraftingDialog(std::string_view /* origin */) {
    LoadEventCraftScreen();
}
inline void DisplayEventCraftingDialog(std::string_view /* origin */, const Sprite* /* adPullIcon */,
                                       const std::string& /* adPullText */) {
    LoadEventCraftScreen();
}

}  // namespace DialogHelper

}  // namespace wendlow
