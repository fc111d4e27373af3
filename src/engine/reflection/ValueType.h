#pragma once

#include <cstddef>
#include <cstdint>

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/base/FunctionRef.h"

namespace wendlow {

class Object;
class Type;
struct Number;

enum class ValueKind : uint8_t {
    Bool,
    Int,    // any whole number, signed or not
    Float,  // float and double
    String,
    Enum,
    Vec2,
    Rect,
    Color,
    Date,     // DateTime
    Json,     // JsonText: any JSON, kept as it stands
    Struct,   // a described class held by value
    Pointer,  // std::shared_ptr to a described class, whose exact class "$type" names
    Ref,      // Ref<T>: points into the object tree, never in JSON
    Optional,
    List,  // std::vector
    Set,   // std::set
    Map,   // std::map and OrderedMap
};

// Any JSON, for fields whose content only their user understands.
struct JsonText {
    std::string text;
    bool operator==(const JsonText&) const = default;
};

// Seconds since 1970 that are written as a date, such as "2027-02-02T10:37:08Z".
struct DateTime {
    int64_t seconds = 0;

    DateTime& operator=(int64_t newSeconds) {
        seconds = newSeconds;
        return *this;
    }
    operator int64_t() const { return seconds; }
};

// How the values of one C++ type are read, written, compared and copied. Values are passed by address.
class ValueType {
public:
    using Fill = FunctionRef<void(void* element)>;
    using Visit = FunctionRef<void(const void* key, const void* element)>;

    // Needs the templates of Register.h.
    template <class T>
    static const ValueType& Of();

    virtual ~ValueType() = default;
    ValueKind GetKind() const { return m_kind; }
    size_t GetSize() const { return m_size; }
    // What an enumeration, a struct, a pointer or a reference is or points to; null for other kinds.
    const Type* GetType() const;
    // The keys of a map, and the elements of any container.
    const ValueType* GetKey() const { return m_key; }
    const ValueType* GetElement() const { return m_element; }

    // Plain values as text: numbers, "true", dates, names of enumerations, "x y", "x y width height", "#RRGGBB[AA]".
    // False, and nothing changed, when the text does not fit.
    bool SetText(void* value, std::string_view text) const;
    std::string GetText(const void* value) const;
    // For Int, Float and Enum: the nearest value that fits.
    void SetNumber(void* value, const Number& number) const;
    // Deep: what pointers own is compared and copied too.
    bool Equals(const void* a, const void* b) const;
    // For containers: whether the first elements are those of `start`.
    bool StartsWith(const void* container, const void* start) const;
    void Copy(void* to, const void* from) const;

    // Containers: `Add` makes an element (in a map the one at `key`, if it is there) and has it filled; false when the
    // key does not fit.
    virtual size_t GetCount(const void* container) const;
    virtual void ForEach(const void* container, Visit visit) const;
    virtual bool Add(void* container, std::string_view key, Fill fill) const;
    virtual void Clear(void* container) const;

    // Pointers and references.
    virtual Object* GetObject(const void* pointer) const;
    // Whether the object's class fits.
    virtual bool Accepts(const Object& object) const;
    // False when the object's class does not fit. A null object clears the pointer.
    virtual bool SetOwned(void* pointer, std::shared_ptr<Object> object) const;
    virtual bool SetReference(void* reference, Object* object) const;
    virtual void Share(void* to, const void* from) const;

protected:
    ValueType(ValueKind kind, size_t size) : m_kind(kind), m_size(size) {}

    ValueKind m_kind;
    bool m_signed = false;
    size_t m_size;
    const std::type_info* m_typeInfo = nullptr;
    const ValueType* m_key = nullptr;
    const ValueType* m_element = nullptr;

private:
    mutable const Type* m_type = nullptr;
};

}  // namespace wendlow
