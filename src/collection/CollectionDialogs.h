#pragma once

#include <string_view>

namespace wendlow {

class EventCraftingDialog;
class GachaBoxConfig;
class MysteryBoxDialog;

namespace DialogHelper {

// What the thing does, for how long, and where it comes from; nothing where there is no text about it.
void DisplayItemInfoDialog(std::string_view itemName);

MysteryBoxDialog* DisplayMysteryBoxDialog(GachaBoxConfig* box);
// Shows what the box holds while it is full.
void DisplayMysteryBoxInsidesDialog(const GachaBoxConfig* box);

// The workbench of the live event: a screen, or the older dialog if an experiment has brought that back. The origin is
// the view that opens it, for analytics.
void DisplayCraftingDialog(std::string_view origin);
EventCraftingDialog* DisplayEventCraftingDialog(std::string_view origin);

}  // namespace DialogHelper

}  // namespace wendlow
