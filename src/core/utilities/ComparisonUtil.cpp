#include "core/utilities/ComparisonUtil.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <string>

#include "core/utilities/NumberPrecisionUtil.h"
#include "engine/base/Log.h"

namespace wendlow {

namespace {

enum Code { EQ, NE, GT, GE, LT, LE, UNKNOWN };
constexpr std::string_view CODES[] = {"eq", "ne", "gt", "ge", "lt", "le"};

Code FindCode(std::string_view name) {
    return static_cast<Code>(std::ranges::find(CODES, name) - std::begin(CODES));
}

Code FindComparison(std::string_view name) {
    const Code code = FindCode(name);
    if (name.empty())
        Log::Warning("Comparison type is null or empty.");
    else if (code == UNKNOWN)
        Log::Warning("Unsupported comparison type " + std::string(name));
    return code;
}

template <class T>
bool Compare(T a, T b, bool equal, Code code) {
    switch (code) {
        case EQ:
            return equal;
        case NE:
            return !equal;
        case GT:
            return a > b;
        case GE:
            return a >= b;
        case LT:
            return a < b;
        case LE:
            return a <= b;
        default:
            return false;
    }
}

template <class E>
bool AreSet(E value1, E value2) {
    if (value1 != E() && value2 != E())
        return true;
    Log::Warning(value1 == E() ? "Value 1 is None." : "Value 2 is None.");
    return false;
}

// What each code adds to the target, in the order of the codes.
constexpr std::array<int, 6> VALID = {0, -1, 1, 0, -1, 0};
constexpr std::array<int, 6> INVALID = {-1, 0, 0, -1, 0, 1};

template <class T>
T Shift(T value, std::string_view name, const std::array<int, 6>& steps, std::string_view wanted, T undefined) {
    const Code code = FindCode(name);
    if (code != UNKNOWN)
        return static_cast<T>(value + static_cast<T>(steps[code]));
    const std::string message = "Cannot get " + std::string(wanted) + " value; ";
    Log::Warning(name.empty() ? message + "comparison type is null or empty."
                              : message + "unsupported comparison type " + std::string(name));
    return undefined;
}

}  // namespace

bool ComparisonUtil::Compare(int32_t value1, int32_t value2, std::string_view comparisonType) {
    return wendlow::Compare(value1, value2, value1 == value2, FindComparison(comparisonType));
}

bool ComparisonUtil::Compare(int64_t value1, int64_t value2, std::string_view comparisonType) {
    return wendlow::Compare(value1, value2, value1 == value2, FindComparison(comparisonType));
}

bool ComparisonUtil::Compare(double value1, double value2, std::string_view comparisonType) {
    return wendlow::Compare(value1, value2, NumberPrecisionUtil::EqualsTo(value1, value2),
                            FindComparison(comparisonType));
}

bool ComparisonUtil::Compare(WorkerGender value1, WorkerGender value2, std::string_view comparisonType) {
    if (!AreSet(value1, value2))
        return false;
    const Code code = FindComparison(comparisonType);
    if (code > NE && code < UNKNOWN)
        Log::Warning("Unsupported comparison type " + std::string(comparisonType));
    return code <= NE && wendlow::Compare(value1, value2, value1 == value2, code);
}

bool ComparisonUtil::Compare(WorkerRarity value1, WorkerRarity value2, std::string_view comparisonType) {
    return AreSet(value1, value2) && wendlow::Compare(value1, value2, value1 == value2, FindComparison(comparisonType));
}

int32_t ValidatableUtil::GetValidValue(int32_t value, std::string_view comparisonType) {
    return Shift(value, comparisonType, VALID, "valid", UNDEFINED_INT);
}
double ValidatableUtil::GetValidValue(double value, std::string_view comparisonType) {
    return Shift(value, comparisonType, VALID, "valid", UNDEFINED_DOUBLE);
}
int32_t ValidatableUtil::GetInvalidValue(int32_t value, std::string_view comparisonType) {
    return Shift(value, comparisonType, INVALID, "invalid", UNDEFINED_INT);
}
double ValidatableUtil::GetInvalidValue(double value, std::string_view comparisonType) {
    return Shift(value, comparisonType, INVALID, "invalid", UNDEFINED_DOUBLE);
}

}  // namespace wendlow
