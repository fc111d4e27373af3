#include "core/utilities/EnumUtil.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/reflection/Number.h"

namespace wendlow {

int64_t EnumUtil::Parse(const Type& type, std::string_view text, bool suppressLog) {
    if (text.empty())
        return 0;
    if (const Enumerator* enumerator = type.FindEnumerator(text))
        return enumerator->value;
    if (const auto number = Number::Parse(text); number && type.FindEnumerator(number->ToInt64()))
        return number->ToInt64();
    if (!suppressLog)
        Log::Warning(fmt::format("Cannot parse; {} is not a member of the {} enum.", text, type.GetName()));
    return 0;
}

}  // namespace wendlow
