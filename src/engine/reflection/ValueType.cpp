/*
 * Reads, writes, compares and copies values through untyped pointers, choosing by kind what the
 * memory holds. Simple kinds are converted to and from text here, with numbers going through
 * Number so that they are clamped to the field's size. Structs and pointed-to objects are handled
 * field by field through their Type, and containers element by element, so Equals and Copy call
 * themselves for nested values. The caller must pass memory that really holds a value of this
 * kind, since nothing checks it.
 */
#include "engine/reflection/ValueType.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstring>
#include <ctime>
#include <initializer_list>
#include <optional>
#include <ranges>
#include <utility>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflection/Number.h"
#include "engine/reflection/Type.h"

namespace wendlow {

namespace {

std::string_view Trim(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n";
    const size_t first = text.find_first_not_of(BLANKS);
    // A blank text has to be caught here, because substr throws when it starts at npos.
    return first == std::string_view::npos ? std::string_view()
                                           : text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

template <size_t N>
std::optional<std::array<float, N>> ParseFloats(std::string_view text) {
    std::array<float, N> numbers;
    for (float& number : numbers) {
        text = Trim(text);
        // The last number has no separator after it; min turns npos into the length of the text.
        const size_t end = std::min(text.find_first_of(" ,"), text.size());
        const auto parsed = Number::Parse(text.substr(0, end));
        if (!parsed)
            return std::nullopt;
        parsed->StoreFloat(&number, sizeof(number));
        text.remove_prefix(end);
        // One comma at most is skipped after each number. "1, 2" gives 1 and 2, while "1,,2" fails
        // because the second number is empty.
        if (text = Trim(text); text.starts_with(','))
            text.remove_prefix(1);
    }
    // Text left over is an error, so "1 2 3" is no Vec2.
    return Trim(text).empty() ? std::optional(numbers) : std::nullopt;
}

constexpr std::pair<std::string_view, Color> NAMED_COLORS[] = {
    {"aqua", {0, 255, 255}},   {"black", {0, 0, 0}},        {"blue", {0, 0, 255}},     {"fuchsia", {255, 0, 255}},
    {"gray", {128, 128, 128}}, {"green", {0, 128, 0}},      {"lime", {0, 255, 0}},     {"maroon", {128, 0, 0}},
    {"navy", {0, 0, 128}},     {"olive", {128, 128, 0}},    {"orange", {255, 165, 0}}, {"purple", {128, 0, 128}},
    {"red", {255, 0, 0}},      {"silver", {192, 192, 192}}, {"teal", {0, 128, 128}},   {"white", {255, 255, 255}},
    {"yellow", {255, 255, 0}}};

// As in HTML: a name, or "#" with one or two hexadecimal digits for each channel.
std::optional<Color> ParseColor(std::string_view text) {
    // The match is exact, so "Red" isn't found.
    const auto named = std::ranges::find(NAMED_COLORS, text, &std::pair<std::string_view, Color>::first);
    if (named != std::end(NAMED_COLORS))
        return named->second;
    if (!text.starts_with('#'))
        return std::nullopt;
    text.remove_prefix(1);
    // Three or four characters mean one digit for each channel, six or eight mean two. Five give a
    // count of 5 and seven don't divide evenly, so both are refused below.
    const size_t digits = text.size() < 6 ? 1 : 2;
    const size_t count = text.size() / digits;
    if (text.size() % digits != 0 || count < 3 || count > 4)
        return std::nullopt;
    // Alpha stays opaque when only three channels are given.
    std::array<uint8_t, 4> channels = {0, 0, 0, 255};
    for (size_t i = 0; i < count; ++i) {
        const char* begin = text.data() + digits * i;
        // Stopping early means that a character was no hexadecimal digit, as in "1g".
        if (std::from_chars(begin, begin + digits, channels[i], 16).ptr != begin + digits)
            return std::nullopt;
        // Repeats the digit: A is 10, and 10 * 17 = 170 = AA. The highest, 15 * 17 = 255, still
        // fits.
        if (digits == 1)
            channels[i] *= 17;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

// Also with fractions of a second, which are dropped, and with an offset; or the seconds alone.
std::optional<DateTime> ParseDate(const std::string& text) {
    // Tried first, so "2024" means 2024 seconds and not a year. Fractions are rounded here, not
    // dropped.
    if (const auto number = Number::Parse(text))
        return DateTime{number->ToInt64()};
    std::tm time{};
    const char* rest = strptime(text.c_str(), "%Y-%m-%dT%H:%M:%S", &time);
    // strptime knows no fractions of a second, so the point and its digits are stepped over by
    // hand.
    if (rest && *rest == '.')
        rest += 1 + std::strspn(rest + 1, "0123456789");
    // The offset is read into a separate, zeroed tm: without one in the text it stays 0, and the
    // time counts as UTC.
    std::tm zone{};
    if (rest && *rest)
        rest = strptime(rest, "%z", &zone);
    // Null means that one of the patterns failed; anything left over means that the text goes on
    // after the date.
    if (!rest || *rest)
        return std::nullopt;
    // timegm takes the fields as UTC, so the offset comes off afterwards: 12:00 at +02:00 is 12:00
    // minus 7200 seconds, or 10:00 UTC.
    return DateTime{timegm(&time) - zone.tm_gmtoff};
}

std::string DateText(const DateTime& date) {
    const time_t seconds = date.seconds;
    std::tm time{};
    gmtime_r(&seconds, &time);
    char text[40];
    // strftime returns the number of characters written, which becomes the length of the string.
    return {text, std::strftime(text, sizeof(text), "%Y-%m-%dT%H:%M:%SZ", &time)};
}

template <class T>
bool Assign(void* value, const std::optional<T>& parsed) {
    // A text that can't be parsed leaves the old value as it was.
    if (parsed)
        *static_cast<T*>(value) = *parsed;
    return parsed.has_value();
}

template <class T>
const T& ValueAs(const void* value) {
    return *static_cast<const T*>(value);
}

template <class T>
bool Same(const void* a, const void* b) {
    return ValueAs<T>(a) == ValueAs<T>(b);
}

template <class T>
void Assign(void* to, const void* from) {
    *static_cast<T*>(to) = ValueAs<T>(from);
}

void AppendFloats(std::string& text, std::initializer_list<float> numbers) {
    for (const float& number : numbers) {
        // A space goes before each number unless the text is still empty, so the caller must start
        // with an empty one.
        if (!text.empty())
            text += ' ';
        AppendFloat(text, &number, sizeof(number));
    }
}

std::string ColorText(Color color) {
    constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string text = "#";
    // Alpha is written even when opaque: red is "#FF0000FF". ParseColor reads these eight digits
    // back as the same color.
    for (const uint8_t channel : {color.r, color.g, color.b, color.a})
        text += {DIGITS[channel >> 4], DIGITS[channel & 15]};
    return text;
}

// Both pointers must already be where the fields of the type count from; see Type::GetOwner.
bool FieldsEqual(const Type& type, const void* a, const void* b) {
    return std::ranges::all_of(
        type.GetFields(), [&](const Field& field) { return field.GetValueType().Equals(field.In(a), field.In(b)); });
}

void CopyFields(const Type& type, void* to, const void* from) {
    for (const Field& field : type.GetFields())
        field.GetValueType().Copy(field.In(to), field.In(from));
}

bool ObjectsEqual(const Object* a, const Object* b) {
    // Two nulls are equal, a null and an object are not, and an object equals itself without a
    // look at its fields.
    if (a == b || !a || !b)
        return a == b;
    const Type& type = Type::Of(*a);
    // The classes must be exactly the same, or the offsets of one type would be applied to an
    // object of another.
    return &type == &Type::Of(*b) && FieldsEqual(type, a, b);
}

// A class that can't be created by name is shared instead of copied.
std::shared_ptr<Object> CopyObject(const Object& object) {
    const Type& type = Type::Of(object);
    std::shared_ptr<Object> copy = type.Create();
    // Only described fields are carried over; the rest keep what the constructor gave them. Null
    // tells the caller that the class can't be created.
    if (copy)
        CopyFields(type, copy.get(), &object);
    return copy;
}

}  // namespace

const Type* ValueType::GetType() const {
    // Looked up at first use and then kept.
    if (!m_type && m_typeInfo)
        m_type = &Type::Of(*m_typeInfo);
    return m_type;
}

bool ValueType::SetText(void* value, std::string_view text) const {
    // Strings are taken before trimming, so their blanks survive.
    if (m_kind == ValueKind::String) {
        static_cast<std::string*>(value)->assign(text);
        return true;
    }
    text = Trim(text);
    switch (m_kind) {
        case ValueKind::Bool:
            if (text != "true" && text != "false")
                return false;
            *static_cast<bool*>(value) = text == "true";
            return true;
        case ValueKind::Enum:
            // Names come first. Otherwise the text is tried as a number, which is how GetText
            // writes a value without a name.
            if (const Enumerator* enumerator = GetType()->FindEnumerator(text)) {
                Number::Of(enumerator->value).StoreInt(value, m_size, m_signed);
                return true;
            }
            [[fallthrough]];
        case ValueKind::Int:
        case ValueKind::Float:
            if (const auto number = Number::Parse(text)) {
                // Out of range is no failure: "300" stores 255 in an unsigned byte, and "2.5"
                // stores 2 in a whole number.
                SetNumber(value, *number);
                return true;
            }
            return false;
        case ValueKind::Vec2:
            if (const auto n = ParseFloats<2>(text))
                return Assign(value, std::optional(Vec2{(*n)[0], (*n)[1]}));
            return false;
        case ValueKind::Rect:
            if (const auto n = ParseFloats<4>(text))
                return Assign(value, std::optional(Rect{(*n)[0], (*n)[1], (*n)[2], (*n)[3]}));
            return false;
        case ValueKind::Color:
            return Assign(value, ParseColor(text));
        case ValueKind::Date:
            return Assign(value, ParseDate(std::string(text)));
        // The other kinds have no form as text here, and their value stays untouched.
        default:
            return false;
    }
}

void ValueType::SetNumber(void* value, const Number& number) const {
    if (m_kind == ValueKind::Float)
        number.StoreFloat(value, m_size);
    else
        number.StoreInt(value, m_size, m_signed);
}

std::string ValueType::GetText(const void* value) const {
    std::string text;
    switch (m_kind) {
        case ValueKind::String:
            return ValueAs<std::string>(value);
        case ValueKind::Bool:
            return ValueAs<bool>(value) ? "true" : "false";
        case ValueKind::Enum: {
            const Number number = Number::LoadInt(value, m_size, m_signed);
            // A value without a name falls through and is written as its number.
            if (const Enumerator* enumerator = GetType()->FindEnumerator(number.ToInt64()))
                return std::string(enumerator->name);
            [[fallthrough]];
        }
        case ValueKind::Int:
            AppendInt(text, value, m_size, m_signed);
            break;
        case ValueKind::Float:
            AppendFloat(text, value, m_size);
            break;
        case ValueKind::Vec2:
            AppendFloats(text, {ValueAs<Vec2>(value).x, ValueAs<Vec2>(value).y});
            break;
        case ValueKind::Rect: {
            const auto& rect = ValueAs<Rect>(value);
            AppendFloats(text, {rect.x, rect.y, rect.width, rect.height});
            break;
        }
        case ValueKind::Color:
            return ColorText(ValueAs<Color>(value));
        case ValueKind::Date:
            return DateText(ValueAs<DateTime>(value));
        default:
            break;
    }
    return text;
}

bool ValueType::Equals(const void* a, const void* b) const {
    switch (m_kind) {
        case ValueKind::Bool:
        case ValueKind::Int:
        case ValueKind::Enum:
        case ValueKind::Date:
            return std::memcmp(a, b, m_size) == 0;
        // Not compared as bytes: 0 and -0 are equal though their bits differ.
        case ValueKind::Float:
            return m_size == sizeof(float) ? Same<float>(a, b) : Same<double>(a, b);
        case ValueKind::String:
            return Same<std::string>(a, b);
        case ValueKind::Vec2:
            return Same<Vec2>(a, b);
        case ValueKind::Rect:
            return Same<Rect>(a, b);
        case ValueKind::Color:
            return Same<Color>(a, b);
        case ValueKind::Json:
            return Same<JsonText>(a, b);
        case ValueKind::Struct:
            // Fields may count from the Object part of the struct rather than from its start, so
            // both addresses are shifted first.
            return FieldsEqual(*GetType(), GetType()->GetOwner(a), GetType()->GetOwner(b));
        // A pointer is equal when the objects have equal contents, a Ref only when both lead to
        // the same object.
        case ValueKind::Pointer:
            return ObjectsEqual(GetObject(a), GetObject(b));
        case ValueKind::Ref:
            return GetObject(a) == GetObject(b);
        default:
            // With equal counts, starting with all of the other's elements means having the same
            // ones.
            return GetCount(a) == GetCount(b) && StartsWith(a, b);
    }
}

bool ValueType::StartsWith(const void* container, const void* start) const {
    if (GetCount(container) < GetCount(start))
        return false;
    // ForEach walks one container at a time, so the expected elements are gathered first. Their
    // addresses are used after that walk has ended and must still be valid then.
    std::vector<std::pair<const void*, const void*>> expected;
    ForEach(start, [&](const void* key, const void* element) { expected.emplace_back(key, element); });
    bool equal = true;
    auto next = expected.begin();
    ForEach(container, [&](const void* key, const void* element) {
        // A walk can't be stopped, so elements past the expected ones are passed over: [1, 2, 3]
        // starts with [1, 2].
        if (next == expected.end())
            return;
        // Without a key type only the elements are compared. Both containers are matched in the
        // order in which ForEach visits them.
        equal = equal && (!m_key || m_key->Equals(next->first, key)) && m_element->Equals(next->second, element);
        ++next;
    });
    return equal;
}

void ValueType::Copy(void* to, const void* from) const {
    // Needed for containers above all: clearing the target would empty the source before it is
    // read.
    if (to == from)
        return;
    switch (m_kind) {
        case ValueKind::Bool:
        case ValueKind::Int:
        case ValueKind::Enum:
        case ValueKind::Float:
        case ValueKind::Vec2:
        case ValueKind::Rect:
        case ValueKind::Color:
        case ValueKind::Date:
            std::memcpy(to, from, m_size);
            return;
        case ValueKind::String:
            return Assign<std::string>(to, from);
        case ValueKind::Json:
            return Assign<JsonText>(to, from);
        case ValueKind::Struct:
            return CopyFields(*GetType(), GetType()->GetOwner(to), GetType()->GetOwner(from));
        case ValueKind::Pointer:
            // The target gets an object of its own. A null source, or a class that can't be
            // created, goes on to Share.
            if (const Object* object = GetObject(from)) {
                if (auto copy = CopyObject(*object)) {
                    SetOwned(to, std::move(copy));
                    return;
                }
            }
            Share(to, from);
            return;
        case ValueKind::Ref:
            // A reference is copied as such; the object it leads to is not duplicated.
            SetReference(to, GetObject(from));
            return;
        default:
            // Add puts elements in beside those already there, so the old ones must go first. It
            // takes keys as text, hence the GetText, and the callback fills each new element in
            // place.
            Clear(to);
            ForEach(from, [&](const void* key, const void* element) {
                Add(to, m_key ? m_key->GetText(key) : std::string(),
                    [&](void* added) { m_element->Copy(added, element); });
            });
    }
}

// From here on come the answers for kinds that hold no elements and no object. A container left
// with these would count as empty, so Equals would find any two the same and Copy would carry
// nothing over.
size_t ValueType::GetCount(const void*) const {
    return 0;
}
void ValueType::ForEach(const void*, Visit) const {}
bool ValueType::Add(void*, std::string_view, Fill) const {
    return false;
}
void ValueType::Clear(void*) const {}
// Null makes Copy go on to Share, and makes two values equal as pointers.
Object* ValueType::GetObject(const void*) const {
    return nullptr;
}
bool ValueType::Accepts(const Object&) const {
    return false;
}
// False here and below tells the caller that nothing was stored.
bool ValueType::SetOwned(void*, std::shared_ptr<Object>) const {
    return false;
}
bool ValueType::SetReference(void*, Object*) const {
    return false;
}
void ValueType::Share(void*, const void*) const {}

}  // namespace wendlow
