#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class Sprite;

namespace DialogHelper {

// What is in the box of the crafting workshop.
void DisplayMysteryBoxInsidesDialog();

// Stand-in: crafting isn't built yet. Both hide the current dialog. The origin is the view that opens them, for
// analytics.
inline void DisplayCraftingDialog(std::string_view /* origin */) {}
inline void DisplayEventCraftingDialog(std::string_view /* origin */, const Sprite* /* adPullIcon */,
                                       const std::string& /* adPullText */) {}

}  // namespace DialogHelper

}  // namespace wendlow
