/*
 * Converts between text, raw memory of a given width, and Number. Whole numbers travel as a sign
 * and a 64-bit magnitude, so no digits are lost in a double; the rest travel in `real` alone.
 * Storing clamps to the range of the target instead of wrapping around. The size and sign that a
 * caller passes choose the type the memory is accessed as, so they must match what is really
 * there.
 */
#include "engine/reflection/Number.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace wendlow {

namespace {

// Calls `action` with a null pointer to the whole-number type of that size.
template <class Action>
void WithIntType(size_t size, bool isSigned, const Action& action) {
    // Sizes other than 1, 2 and 4 count as eight bytes.
    switch (size) {
        case 1:
            return isSigned ? action(static_cast<int8_t*>(nullptr)) : action(static_cast<uint8_t*>(nullptr));
        case 2:
            return isSigned ? action(static_cast<int16_t*>(nullptr)) : action(static_cast<uint16_t*>(nullptr));
        case 4:
            return isSigned ? action(static_cast<int32_t*>(nullptr)) : action(static_cast<uint32_t*>(nullptr));
        default:
            return isSigned ? action(static_cast<int64_t*>(nullptr)) : action(static_cast<uint64_t*>(nullptr));
    }
}

template <class T>
T Nearest(const Number& number) {
    using Limits = std::numeric_limits<T>;
    if (number.whole) {
        if (!number.negative)
            return static_cast<T>(std::min(number.magnitude, static_cast<uint64_t>(Limits::max())));
        // The distance from zero down to the lowest value: 128 for int8_t, 0 for unsigned types.
        // So -300 becomes -128 in an int8_t and 0 in a uint8_t.
        const uint64_t lowest = uint64_t(0) - static_cast<uint64_t>(Limits::min());
        return static_cast<T>(uint64_t(0) - std::min(number.magnitude, lowest));
    }
    const double rounded = std::nearbyint(number.real);
    // As a double, the largest int64_t rounds up to 2^63, which doesn't fit. With > instead of >=
    // it would reach the cast, whose result is then undefined.
    if (rounded >= static_cast<double>(Limits::max()))
        return Limits::max();
    return rounded <= static_cast<double>(Limits::min()) ? Limits::min() : static_cast<T>(rounded);
}

template <class T>
T Finite(T value) {
    constexpr T MAX = std::numeric_limits<T>::max();
    return std::isnan(value) ? T(0) : std::clamp(value, -MAX, MAX);
}

template <class T>
void Append(std::string& text, T value) {
    std::array<char, 32> buffer;
    text.append(buffer.data(), std::to_chars(buffer.data(), buffer.data() + buffer.size(), value).ptr);
}

// The reader of the standard library says "out of range" without saying on which side.
double ParseOutOfRange(std::string_view text) {
    // strtod needs a terminator, which a string_view may lack. "1e999" gives infinity, which
    // Finite turns into the largest double; "1e-999" gives zero.
    return Finite(std::strtod(std::string(text).c_str(), nullptr));
}

}  // namespace

Number Number::Of(int64_t value) {
    const auto bits = static_cast<uint64_t>(value);
    // Negated as unsigned, since the lowest int64_t has no positive counterpart.
    return {static_cast<double>(value), value < 0 ? uint64_t(0) - bits : bits, value < 0, true};
}

std::optional<Number> Number::Parse(std::string_view text) {
    // from_chars accepts no leading plus.
    if (text.starts_with('+'))
        text.remove_prefix(1);
    Number number;
    number.negative = text.starts_with('-');
    const char* const begin = text.data();
    const char* const end = begin + text.size();
    const char* const digits = begin + number.negative;
    // Keeps out "inf" and "nan".
    if (digits == end || !((*digits >= '0' && *digits <= '9') || *digits == '.'))
        return std::nullopt;

    const auto whole = std::from_chars(digits, end, number.magnitude);
    // "12.5" stops at the point, and anything above 2^64 - 1 overflows; both are read as a double
    // below. What `magnitude` holds then doesn't count, because `whole` stays false.
    if (whole.ptr == end && whole.ec == std::errc()) {
        number.whole = true;
        number.real = static_cast<double>(number.magnitude) * (number.negative ? -1 : 1);
        return number;
    }
    const auto real = std::from_chars(begin, end, number.real);
    if (real.ptr != end || real.ec == std::errc::invalid_argument)
        return std::nullopt;
    if (real.ec == std::errc::result_out_of_range)
        number.real = ParseOutOfRange(text);
    return number;
}

void Number::StoreInt(void* value, size_t size, bool isSigned) const {
    WithIntType(size, isSigned, [&]<class T>(T*) { *static_cast<T*>(value) = Nearest<T>(*this); });
}

void Number::StoreFloat(void* value, size_t size) const {
    // Clamped first, because casting a double beyond the range of float is undefined.
    if (size == sizeof(float))
        *static_cast<float*>(value) = static_cast<float>(
            std::clamp<double>(real, -std::numeric_limits<float>::max(), std::numeric_limits<float>::max()));
    else
        *static_cast<double*>(value) = real;
}

int64_t Number::ToInt64() const {
    return Nearest<int64_t>(*this);
}

Number Number::LoadInt(const void* value, size_t size, bool isSigned) {
    Number number;
    WithIntType(size, isSigned, [&]<class T>(T*) {
        const T loaded = *static_cast<const T*>(value);
        number = Of(static_cast<int64_t>(loaded));
        // Of takes a signed value, so the largest uint64_t would come out as -1; unsigned values
        // set the magnitude directly.
        if (!isSigned)
            number = {static_cast<double>(loaded), static_cast<uint64_t>(loaded), false, true};
    });
    return number;
}

void AppendInt(std::string& text, const void* value, size_t size, bool isSigned) {
    WithIntType(size, isSigned, [&]<class T>(T*) { Append(text, *static_cast<const T*>(value)); });
}

void AppendFloat(std::string& text, const void* value, size_t size) {
    if (size == sizeof(float))
        Append(text, Finite(*static_cast<const float*>(value)));
    else
        Append(text, Finite(*static_cast<const double*>(value)));
}

}  // namespace wendlow
