#include "core/utilities/ConvertUtil.h"

#include <fmt/format.h>

#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "engine/reflection/Number.h"

namespace wendlow {

int32_t ConvertUtil::ToInt32(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n";
    const size_t first = text.find_first_not_of(BLANKS);
    if (first == std::string_view::npos)
        return 0;
    const auto number = Number::Parse(text.substr(first, text.find_last_not_of(BLANKS) - first + 1));
    const int64_t value = number && number->whole ? number->ToInt64() : 0;
    return static_cast<int32_t>(value) == value ? static_cast<int32_t>(value) : 0;
}

int32_t ConvertUtil::ToInt32(double value, bool suppressDebugLog) {
    using Limits = std::numeric_limits<int32_t>;
    const double rounded = std::nearbyint(value);
    if (rounded >= Limits::min() && rounded <= Limits::max())
        return static_cast<int32_t>(rounded);
    const int32_t result = value > 0 ? Limits::max() : Limits::min();
    if (!suppressDebugLog)
        Log::Warning(fmt::format("Double value ({}) exceeds Int32 range; returning ({}) instead.", value, result));
    return result;
}

}  // namespace wendlow
