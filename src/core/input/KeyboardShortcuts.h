#pragma once

#include "core/managers/Singleton.h"

namespace wendlow {

// Stand-in: no shortcuts yet.
class KeyboardShortcuts : public Singleton<KeyboardShortcuts> {};

}  // namespace wendlow
