#pragma once

#include <cstdint>
#include <limits>
#include <string_view>

namespace wendlow {

enum class WorkerGender;
enum class WorkerRarity;

// The comparisons that configuration names by "eq", "ne", "gt", "ge", "lt" and "le".
class ComparisonUtil {
public:
    static bool Compare(int32_t value1, int32_t value2, std::string_view comparisonType);
    static bool Compare(int64_t value1, int64_t value2, std::string_view comparisonType);
    static bool Compare(double value1, double value2, std::string_view comparisonType);
    // Only "eq" and "ne". None never compares.
    static bool Compare(WorkerGender value1, WorkerGender value2, std::string_view comparisonType);
    static bool Compare(WorkerRarity value1, WorkerRarity value2, std::string_view comparisonType);
};

// Values that pass or fail a comparison with a target, for forcing conditions while testing. An unknown comparison
// gives the undefined value.
class ValidatableUtil {
public:
    static constexpr int32_t UNDEFINED_INT = std::numeric_limits<int32_t>::min();
    static constexpr double UNDEFINED_DOUBLE = std::numeric_limits<double>::lowest();

    static int32_t GetValidValue(int32_t value, std::string_view comparisonType);
    static double GetValidValue(double value, std::string_view comparisonType);
    static int32_t GetInvalidValue(int32_t value, std::string_view comparisonType);
    static double GetInvalidValue(double value, std::string_view comparisonType);
};

}  // namespace wendlow
