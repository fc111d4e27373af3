/*
 * Describes C++ types at run time, so that code holding an untyped address can inspect, fill and
 * clear the value behind it. ValueType::Of picks a ValueTypeFor specialization at compile time;
 * containers ask it for their element and key types in their constructors, so the description of a
 * nested type is built from the inside out on first use. Reading goes through ForEach and writing
 * through Add, which hands the address of one element to a callback. The overrides cast the
 * address straight back, so it must point to a live value of exactly the described type.
 */
#pragma once

// The value types of fields: numbers, texts, described classes and enumerations, and containers of them.

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/reflection/ValueType.h"

namespace wendlow {

namespace detail {

// The order matters for bool, which also counts as an integral type and would otherwise become
// Int. Whatever matches nothing ends as Struct, so a container without its own ValueTypeFor is
// taken for a described class.
template <class T>
constexpr ValueKind PlainKind() {
    if constexpr (std::is_same_v<T, bool>)
        return ValueKind::Bool;
    else if constexpr (std::is_enum_v<T>)
        return ValueKind::Enum;
    else if constexpr (std::is_integral_v<T>)
        return ValueKind::Int;
    else if constexpr (std::is_floating_point_v<T>)
        return ValueKind::Float;
    else if constexpr (std::is_same_v<T, std::string>)
        return ValueKind::String;
    else if constexpr (std::is_same_v<T, Vec2>)
        return ValueKind::Vec2;
    else if constexpr (std::is_same_v<T, Rect>)
        return ValueKind::Rect;
    else if constexpr (std::is_same_v<T, Color>)
        return ValueKind::Color;
    else if constexpr (std::is_same_v<T, DateTime>)
        return ValueKind::Date;
    else if constexpr (std::is_same_v<T, JsonText>)
        return ValueKind::Json;
    else
        return ValueKind::Struct;
}

// A container doesn't keep a new element that could not be filled.
template <class Undo>
void FillOrUndo(const ValueType::Fill& fill, void* element, const Undo& undo) {
    try {
        // An exception from the callback reaches the caller unchanged, after the container has
        // been put back.
        fill(element);
    } catch (...) {
        undo();
        throw;
    }
}

template <class T>
struct ValueTypeFor : ValueType {
    static_assert(!std::is_pointer_v<T> && !std::is_reference_v<T>, "use Ref or std::shared_ptr");
    ValueTypeFor() : ValueType(PlainKind<T>(), sizeof(T)) {
        // The other plain kinds leave m_typeInfo null, as they have no described class or
        // enumeration behind them.
        if constexpr (PlainKind<T>() == ValueKind::Enum || PlainKind<T>() == ValueKind::Struct)
            m_typeInfo = &typeid(T);
        // std::is_signed_v is false for an enumeration itself, so its underlying type is asked:
        // one based on int8_t is signed, one based on uint8_t is not.
        if constexpr (std::is_integral_v<T>)
            m_signed = std::is_signed_v<T>;
        else if constexpr (std::is_enum_v<T>)
            m_signed = std::is_signed_v<std::underlying_type_t<T>>;
    }
};

template <class T>
struct ValueTypeFor<std::shared_ptr<T>> : ValueType {
    using Target = std::remove_const_t<T>;
    ValueTypeFor() : ValueType(ValueKind::Pointer, sizeof(std::shared_ptr<T>)) { m_typeInfo = &typeid(Target); }
    // An empty pointer gives null, since a dynamic_cast of null is null. The const_cast lets a
    // std::shared_ptr<const T> pass through the same interface.
    Object* GetObject(const void* pointer) const override {
        return dynamic_cast<Object*>(const_cast<Target*>(static_cast<const std::shared_ptr<T>*>(pointer)->get()));
    }
    bool Accepts(const Object& object) const override { return dynamic_cast<const Target*>(&object) != nullptr; }
    // A null object gives a null cast, passes the test and clears the pointer. An object of the
    // wrong class is turned away before the assignment, so the old pointer stays.
    bool SetOwned(void* pointer, std::shared_ptr<Object> object) const override {
        auto cast = std::dynamic_pointer_cast<Target>(object);
        if (object && !cast)
            return false;
        *static_cast<std::shared_ptr<T>*>(pointer) = std::move(cast);
        return true;
    }
    // Afterwards both pointers own the same object, unlike after Copy, which is deep.
    void Share(void* to, const void* from) const override {
        *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
    }
};

template <class T>
struct ValueTypeFor<Ref<T>> : ValueType {
    ValueTypeFor() : ValueType(ValueKind::Ref, sizeof(Ref<T>)) { m_typeInfo = &typeid(T); }
    Object* GetObject(const void* reference) const override {
        return dynamic_cast<Object*>(static_cast<const Ref<T>*>(reference)->Get());
    }
    bool Accepts(const Object& object) const override { return dynamic_cast<const T*>(&object) != nullptr; }
    // As in SetOwned, null clears the reference and a wrong class leaves it as it was.
    bool SetReference(void* reference, Object* object) const override {
        T* cast = dynamic_cast<T*>(object);
        if (object && !cast)
            return false;
        *static_cast<Ref<T>*>(reference) = cast;
        return true;
    }
};

template <class T>
struct ValueTypeFor<std::optional<T>> : ValueType {
    using Container = std::optional<T>;
    ValueTypeFor() : ValueType(ValueKind::Optional, sizeof(Container)) { m_element = &ValueType::Of<T>(); }
    size_t GetCount(const void* value) const override { return static_cast<const Container*>(value)->has_value(); }
    void ForEach(const void* value, Visit visit) const override {
        if (const auto& optional = *static_cast<const Container*>(value))
            visit(nullptr, &*optional);
    }
    // A value that is already there is filled in place, not replaced. If filling throws, a new
    // value is removed again, but an old one stays with whatever the callback had changed by then.
    bool Add(void* value, std::string_view, Fill fill) const override {
        auto& optional = *static_cast<Container*>(value);
        const bool isNew = !optional;
        FillOrUndo(fill, isNew ? &optional.emplace() : &*optional, [&] {
            if (isNew)
                optional.reset();
        });
        return true;
    }
    void Clear(void* value) const override { static_cast<Container*>(value)->reset(); }
};

template <class T>
struct ValueTypeFor<std::vector<T>> : ValueType {
    static_assert(!std::is_same_v<T, bool>, "a std::vector<bool> has no addressable elements");
    using Container = std::vector<T>;
    ValueTypeFor() : ValueType(ValueKind::List, sizeof(Container)) { m_element = &ValueType::Of<T>(); }
    size_t GetCount(const void* value) const override { return static_cast<const Container*>(value)->size(); }
    void ForEach(const void* value, Visit visit) const override {
        for (const T& element : *static_cast<const Container*>(value))
            visit(nullptr, &element);
    }
    // The callback gets a default-made element at the end of the list. It must not add to or
    // remove from this list: growth may move the element, and the undo takes off whichever element
    // is last. The address holds no longer than the call, as a later Add may move the elements
    // too.
    bool Add(void* value, std::string_view, Fill fill) const override {
        auto& list = *static_cast<Container*>(value);
        FillOrUndo(fill, &list.emplace_back(), [&list] { list.pop_back(); });
        return true;
    }
    void Clear(void* value) const override { static_cast<Container*>(value)->clear(); }
};

template <class T>
struct ValueTypeFor<std::set<T>> : ValueType {
    using Container = std::set<T>;
    ValueTypeFor() : ValueType(ValueKind::Set, sizeof(Container)) { m_element = &ValueType::Of<T>(); }
    size_t GetCount(const void* value) const override { return static_cast<const Container*>(value)->size(); }
    void ForEach(const void* value, Visit visit) const override {
        for (const T& element : *static_cast<const Container*>(value))
            visit(nullptr, &element);
    }
    // Elements inside a set are const because their order depends on their value, so the element
    // is filled outside and inserted afterwards. A throwing callback therefore leaves the set
    // untouched. A duplicate is dropped but still returns true: adding 3 to {3} keeps the count at
    // 1.
    bool Add(void* value, std::string_view, Fill fill) const override {
        T element{};
        fill(&element);
        static_cast<Container*>(value)->insert(std::move(element));
        return true;
    }
    void Clear(void* value) const override { static_cast<Container*>(value)->clear(); }
};

template <class Container>
struct MapValueType : ValueType {
    using Key = typename Container::key_type;
    MapValueType() : ValueType(ValueKind::Map, sizeof(Container)) {
        m_key = &ValueType::Of<Key>();
        m_element = &ValueType::Of<typename Container::mapped_type>();
    }
    size_t GetCount(const void* value) const override { return static_cast<const Container*>(value)->size(); }
    void ForEach(const void* value, Visit visit) const override {
        for (const auto& [key, element] : *static_cast<const Container*>(value))
            visit(&key, &element);
    }
    // The key is read before the map is touched, so a text that does not fit changes nothing and
    // the callback is not run.
    bool Add(void* value, std::string_view text, Fill fill) const override {
        Key key{};
        if (!m_key->SetText(&key, text))
            return false;
        auto& map = *static_cast<Container*>(value);
        // The count tells a new entry from an old one. With one entry "a", adding "b" raises it
        // from 1 to 2, and a throwing callback has "b" erased; adding "a" again leaves it at 1,
        // and the entry stays.
        const size_t before = map.size();
        FillOrUndo(fill, &map[key], [&] {
            if (map.size() > before)
                map.erase(key);
        });
        return true;
    }
    void Clear(void* value) const override { static_cast<Container*>(value)->clear(); }
};
template <class K, class V>
struct ValueTypeFor<std::map<K, V>> : MapValueType<std::map<K, V>> {};
template <class K, class V>
struct ValueTypeFor<OrderedMap<K, V>> : MapValueType<OrderedMap<K, V>> {};

}  // namespace detail

// One instance for each T, made on the first call and kept, so its address can be stored as
// m_element or m_key. A struct's constructor records just its type_info and does not look into its
// fields, so a class that holds a std::vector of itself does not come back here while it is being
// built.
template <class T>
const ValueType& ValueType::Of() {
    static const detail::ValueTypeFor<T> type;
    return type;
}

}  // namespace wendlow
