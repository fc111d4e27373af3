#pragma once

// For .cpp files alone: puts what a header describes into the registry of types.
//     WENDLOW_REGISTER(ResourcesConfig)
// Interfaces, abstract classes and enumerations are registered the same way.

#include <bit>
#include <type_traits>

#include "engine/reflection/Describe.h"
#include "engine/reflection/Type.h"
#include "engine/reflection/ValueTypes.h"

#define WENDLOW_REGISTER_NAME2(number) s_registered##number
#define WENDLOW_REGISTER_NAME(number) WENDLOW_REGISTER_NAME2(number)
#define WENDLOW_REGISTER(T) \
    [[maybe_unused]] static const bool WENDLOW_REGISTER_NAME(__COUNTER__) = ::wendlow::TypeBuilder::Register<T>(#T);
// Texts that name an unknown class where a `Base` is meant get a `Substitute`, a registered class, instead of nothing.
#define WENDLOW_SUBSTITUTE(Base, Substitute)                                \
    [[maybe_unused]] static const bool WENDLOW_REGISTER_NAME(__COUNTER__) = \
        ::wendlow::TypeBuilder::SetSubstitute<Base, Substitute>();

namespace wendlow {

// Fills a Type from its description. Fields are worked out when the type is first used.
class TypeBuilder {
public:
    template <class T>
    static bool Register(std::string_view name) {
        Type& type = Begin(typeid(T), name);
        if constexpr (std::is_enum_v<T>) {
            type.m_build = &BuildEnum<T>;
        } else {
            static_assert(std::is_same_v<typename T::DescribedClass, T>, "describe the class with WENDLOW_DESCRIBE");
            type.m_build = &BuildClass<T>;
            if constexpr (std::is_base_of_v<Object, T>)
                type.m_ownerOffset = BaseOffset<Object, T>();
            if constexpr (std::is_default_constructible_v<T>) {
                type.m_defaults = &Defaults<T>;
                if constexpr (std::is_base_of_v<Object, T>)
                    type.m_create = [] { return std::unique_ptr<Object>(new T()); };
            }
        }
        return true;
    }

    template <class Base, class Substitute>
    static bool SetSubstitute() {
        const_cast<Type&>(Type::Of<Base>()).m_substitute = &Type::Of<Substitute>();
        return true;
    }

private:
    friend class Type;
    explicit TypeBuilder(const Type& type) : m_type(type) {}

    static Type& Begin(const std::type_info& typeInfo, std::string_view name);
    // `offset` is where the base begins, counted from where the fields of the class count from.
    void AddBase(const Type& base, ptrdiff_t offset);
    void AddField(std::string_view name, ptrdiff_t offset, const ValueType& type);
    void AddEnumerator(std::string_view name, int64_t value);

    template <class T>
    static const void* Defaults() {
        static const T* const defaults = new T();
        return defaults;
    }

    template <class E>
    static void BuildEnum(TypeBuilder& builder) {
        DescribeEnumerators(
            [&](std::string_view name, E value) { builder.AddEnumerator(name, static_cast<int64_t>(value)); },
            static_cast<E*>(nullptr));
    }

    template <class T>
    static void BuildClass(TypeBuilder& builder) {
        const ptrdiff_t owner = builder.m_type.m_ownerOffset;
        AddBases<T>(builder, owner, typename T::DescribedBases());
        T::DescribeFields([&](std::string_view name, auto member) { AddMember(builder, name, member, owner); });
    }
    template <class T, class... Bases>
    static void AddBases(TypeBuilder& builder, ptrdiff_t owner, DescribedTypes<Bases...>) {
        (builder.AddBase(Type::Of<Bases>(), BaseOffset<Bases, T>() - owner), ...);
    }
    template <class T, class V>
    static void AddMember(TypeBuilder& builder, std::string_view name, V T::*member, ptrdiff_t owner) {
        builder.AddField(name, std::bit_cast<ptrdiff_t>(member) - owner, ValueType::Of<V>());
    }

    // A pointer to a data member is the member's distance from the start of its class; turned into one of a derived
    // class, it grows by the distance of the base.
    template <class Base, class T>
    static ptrdiff_t BaseOffset() {
        return std::bit_cast<ptrdiff_t>(static_cast<char T::*>(std::bit_cast<char Base::*>(ptrdiff_t(0))));
    }

    const Type& m_type;
};

}  // namespace wendlow
