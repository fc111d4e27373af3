#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/OrderedMap.h"

namespace wendlow {

// Nothing stands for null.
using AnalyticsValue = std::variant<std::monostate, std::string, int64_t, double, bool>;
using AnalyticsData = OrderedMap<std::string, AnalyticsValue>;

// A record: the table that it belongs to, and its columns.
class AnalyticsEvent {
public:
    explicit AnalyticsEvent(std::string_view table, AnalyticsData columns = {})
        : tableName(table), data(std::move(columns)) {}
    virtual ~AnalyticsEvent() = default;

    std::string tableName;
    AnalyticsData data;

    // Writes the record's fields into its columns.
    virtual void PackData() {}
    // A column that is there already keeps its value.
    void AddData(std::string_view key, AnalyticsValue value);
};

}  // namespace wendlow
