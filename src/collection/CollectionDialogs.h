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

// Stand-in: crafting isn't built yet. Both hide the current dialog. The origin is the view that opens them, for
// analytics.
inline void DisplayCraftingDialog(std::string_view /* origin */) {}
inline void DisplayEventCraftingDialog(std::string_view /* origin */, const Sprite* /* adPullIcon */,
                                       const std::string& /* adPullText */) {}

}  // namespace DialogHelper

}  // namespace wendlow
