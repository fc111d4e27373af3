#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

namespace wendlow {

// Stand-in: no dialogs yet.
class DialogHelper {
public:
    static void DisplayAlertDialog(const std::string&, const std::string&, std::function<void()> = {}, bool = false,
                                   bool = false) {}
    // The texts "AlertTitle_" and "AlertMessage_" + key; the background doesn't close it.
    static void DisplayAlertDialog(std::string_view, const OrderedMap<std::string, std::string>&,
                                   std::function<void()> = {}) {}
};

}  // namespace wendlow
