#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// Numbers of the game's state by kind and name, for the game driver and tests. Each feature adds its own kinds in its
// .cpp file:
//     static const bool s_values = StateValues::Add("resource", [](std::string_view name) { ... });
class StateValues {
public:
    // No value for a name that doesn't exist.
    using Read = std::function<std::optional<double>(std::string_view name)>;

    static bool Add(std::string_view kind, Read read);
    static bool HasKind(std::string_view kind);
    static std::optional<double> Get(std::string_view kind, std::string_view name);
    static std::vector<std::string> GetKinds();
};

}  // namespace wendlow
