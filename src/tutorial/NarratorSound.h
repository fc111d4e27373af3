#pragma once

#include <string_view>

namespace wendlow {

class BaseDialog;

// The narrator's voice, as soon as his dialog is the one on top; nothing if it closes before.
void PlayNarratorSound(BaseDialog& dialog, std::string_view narratorName, bool waitsForLoadingPanel);

}  // namespace wendlow
