#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/ValueType.h"

namespace wendlow {

// A described member of a class.
class Field {
public:
    Field(std::string_view name, ptrdiff_t offset, const ValueType& type)
        : m_name(name), m_offset(offset), m_type(&type) {}

    std::string_view GetName() const { return m_name; }
    ValueKind GetKind() const { return m_type->GetKind(); }
    const ValueType& GetValueType() const { return *m_type; }
    // The address of the value; read or change it through the value type.
    void* In(void* owner) const { return static_cast<char*>(owner) + m_offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + m_offset; }
    void* In(Object& owner) const { return In(static_cast<void*>(&owner)); }
    const void* In(const Object& owner) const { return In(static_cast<const void*>(&owner)); }

    bool SetText(Object& owner, std::string_view text) const { return m_type->SetText(In(owner), text); }
    std::string GetText(const Object& owner) const { return m_type->GetText(In(owner)); }
    void Copy(Object& to, const Object& from) const { m_type->Copy(In(to), In(from)); }
    // Whether the value is the one that the owner's constructor gives.
    bool IsDefault(const Object& owner) const;

    // A Ref<T>, or a list of them.
    bool IsReference() const { return GetKind() == ValueKind::Ref; }
    bool IsReferenceList() const {
        return GetKind() == ValueKind::List && m_type->GetElement()->GetKind() == ValueKind::Ref;
    }
    // Whether the object's class fits this reference (or list).
    bool AcceptsReference(const Object& target) const;
    // Points the reference there, or appends to the list; false when the class does not fit.
    bool SetReference(Object& owner, Object* target) const;

private:
    friend class TypeBuilder;

    std::string_view m_name;
    ptrdiff_t m_offset;
    const ValueType* m_type;
};

struct Enumerator {
    std::string_view name;
    int64_t value;
};

// What is known of a described class or enumeration at run time. Classes are known by their bare names.
class Type {
public:
    template <class T>
    static const Type& Of() {
        static const Type& type = Of(typeid(T));
        return type;
    }
    // The exact class of the object.
    static const Type& Of(const Object& object) { return Of(typeid(object)); }
    static const Type& Of(const std::type_info& typeInfo);
    // Null when no class or enumeration of that name is registered.
    static const Type* Find(std::string_view name);
    static std::vector<const Type*> GetAll();

    std::string_view GetName() const { return m_name; }
    // A class that nobody registered still has its name, and nothing else.
    bool IsRegistered() const { return m_registered; }
    bool IsKindOf(const Type& base) const;
    template <class T>
    bool IsKindOf() const {
        return IsKindOf(Of<T>());
    }

    // Null for what can't be created by name: enumerations, interfaces, classes without a plain constructor.
    bool CanCreate() const { return m_create != nullptr; }
    std::unique_ptr<Object> Create() const;
    // Null when this is no kind of T either.
    template <class T>
    std::unique_ptr<T> Create() const {
        std::unique_ptr<Object> object = Create();
        T* cast = dynamic_cast<T*>(object.get());
        if (cast)
            object.release();
        return std::unique_ptr<T>(cast);
    }

    // What stands in for an unknown class of this kind; null when nothing does.
    const Type* GetSubstitute() const { return m_substitute; }

    // In the order of their description, those of the bases first.
    std::span<const Field> GetFields() const;
    const Field* FindField(std::string_view name) const;

    std::span<const Enumerator> GetEnumerators() const;
    const Enumerator* FindEnumerator(std::string_view name) const;
    const Enumerator* FindEnumerator(int64_t value) const;

    // What the constructor gives, to compare with; null without a plain constructor. Made once.
    const void* GetDefaults() const;
    // Where fields count from: the `Object` part of those that have one, else the value itself.
    void* GetOwner(void* value) const { return static_cast<char*>(value) + m_ownerOffset; }
    const void* GetOwner(const void* value) const { return static_cast<const char*>(value) + m_ownerOffset; }

private:
    friend class TypeBuilder;
    void Complete() const;

    std::string m_name;
    bool m_registered = false;
    ptrdiff_t m_ownerOffset = 0;
    const Type* m_substitute = nullptr;
    std::unique_ptr<Object> (*m_create)() = nullptr;
    const void* (*m_defaults)() = nullptr;
    void (*m_build)(class TypeBuilder&) = nullptr;

    // Filled on first use.
    mutable bool m_complete = false;
    mutable std::vector<const Type*> m_bases;
    mutable std::vector<Field> m_fields;
    mutable std::vector<Enumerator> m_enumerators;
};

inline std::string_view ClassName(const Object& object) {
    return Type::Of(object).GetName();
}

// The name of a registered enumeration's value; empty for a number without a name.
template <class E>
std::string_view EnumName(E value) {
    const Enumerator* enumerator = Type::Of<E>().FindEnumerator(static_cast<int64_t>(value));
    return enumerator ? enumerator->name : std::string_view();
}
template <class E>
std::optional<E> ParseEnum(std::string_view name) {
    const Enumerator* enumerator = Type::Of<E>().FindEnumerator(name);
    return enumerator ? std::optional(static_cast<E>(enumerator->value)) : std::nullopt;
}

}  // namespace wendlow
