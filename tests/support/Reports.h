#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/Platform.h"

namespace wendlow {

// How many records with all these texts have reached the publisher.
inline int CountReports(std::initializer_list<std::string_view> texts) {
    int count = 0;
    for (const std::string& record : Platform::Current().publisher.GetRecords().Read())
        count +=
            std::ranges::all_of(texts, [&](std::string_view text) { return record.find(text) != std::string::npos; });
    return count;
}

}  // namespace wendlow
