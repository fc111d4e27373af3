#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace wendlow {

// A number as a text gives it. Whole numbers keep all their digits; `real` is right for every number.
struct Number {
    double real = 0;
    uint64_t magnitude = 0;
    bool negative = false;
    bool whole = false;

    static Number Of(int64_t value);
    // The whole text must be a decimal number. Beyond the range of double it becomes the largest one.
    static std::optional<Number> Parse(std::string_view text);

    // To the nearest value of a whole-number type of that size (halves to the even one), or of float or double.
    void StoreInt(void* value, size_t size, bool isSigned) const;
    void StoreFloat(void* value, size_t size) const;

    int64_t ToInt64() const;
    static Number LoadInt(const void* value, size_t size, bool isSigned);
};

// The shortest text that reads back as the same number. One that isn't finite is written as the nearest that is.
void AppendInt(std::string& text, const void* value, size_t size, bool isSigned);
void AppendFloat(std::string& text, const void* value, size_t size);

}  // namespace wendlow
