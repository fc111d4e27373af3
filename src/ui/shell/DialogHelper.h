#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace wendlow {

// Stand-in: no dialogs yet.
class DialogHelper {
public:
    static void DisplayAlertDialog(const std::string&, const std::string&, std::function<void()> = {}, bool = false,
                                   bool = false) {}
};

}  // namespace wendlow
