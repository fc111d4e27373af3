/*
 * Compares dotted versions as numbers from left to right, taking one part off both texts in each
 * round until two parts differ or the requirement runs out.
 */
#include "core/utilities/VersionUtil.h"

#include <fmt/format.h>

#include <charconv>
#include <cstdint>
#include <optional>

#include "engine/base/Log.h"

namespace wendlow {

namespace {

// Takes the part before the next dot away from the version; 0 when nothing is left.
std::optional<int64_t> TakePart(std::string_view& version) {
    if (version.empty())
        return 0;
    const std::string_view part = version.substr(0, version.find('.'));
    version.remove_prefix(std::min(part.size() + 1, version.size()));
    int64_t number = 0;
    const auto [end, error] = std::from_chars(part.begin(), part.end(), number);
    // The whole part must be a number that fits: "3b" gives nullopt, and so does an empty part
    // before a dot.
    return error == std::errc() && end == part.end() ? std::optional(number) : std::nullopt;
}

}  // namespace

bool VersionUtil::MeetsOrExceedsVersion(std::string_view requiredVersion, std::string_view actualVersion) {
    if (actualVersion.empty())
        return true;
    for (std::string_view required = requiredVersion, actual = actualVersion; !required.empty();) {
        const auto requiredPart = TakePart(required);
        // A shorter actual version counts as if filled up with zeros: 1.2 meets 1.2.0 but not
        // 1.2.1.
        const auto actualPart = TakePart(actual);
        if (!requiredPart || !actualPart) {
            Log::Error(fmt::format("Cannot compare the versions \"{}\" and \"{}\".", requiredVersion, actualVersion));
            return true;
        }
        // The first difference decides: 1.9.2 doesn't meet 1.10, because 9 is less than 10.
        if (*requiredPart != *actualPart)
            return *actualPart > *requiredPart;
    }
    return true;
}

}  // namespace wendlow
