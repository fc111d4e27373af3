#pragma once

#include <boost/preprocessor/seq/for_each.hpp>
#include <boost/preprocessor/stringize.hpp>
#include <boost/preprocessor/variadic/to_seq.hpp>

// In a class: names its described bases and, in the order in which they are written, its fields, private ones too.
//     WENDLOW_DESCRIBE(ResourcesConfig, (BaseConfig), (startAmount, resources))
// Its .cpp file then says WENDLOW_REGISTER(ResourcesConfig), see Register.h. Only there the description is compiled:
// what stands here are templates, so that the many files which include the class don't pay for it.
// A field whose name is a word of C++ is written with an underscore behind it: `template_` is known as "template".
#define WENDLOW_DESCRIBE(Class, Bases, Fields)                                       \
    friend class ::wendlow::TypeBuilder;                                             \
    using DescribedClass = Class;                                                    \
    using DescribedBases = ::wendlow::DescribedTypes<WENDLOW_UNPACK Bases>;          \
    template <class DescribingVisitor>                                               \
    static void DescribeFields([[maybe_unused]] const DescribingVisitor& describe) { \
        WENDLOW_UNPACK_EACH(WENDLOW_DESCRIBE_FIELD, Class, WENDLOW_UNPACK Fields)    \
    }

// After an enumeration, in its namespace; inside a class WENDLOW_DESCRIBE_NESTED_ENUM.
//     WENDLOW_DESCRIBE_ENUM(DeviceQuality, Low, Medium, High, VeryHigh)
#define WENDLOW_DESCRIBE_ENUM(Enum, ...)                                 \
    template <class DescribingVisitor>                                   \
    void DescribeEnumerators(const DescribingVisitor& describe, Enum*) { \
        WENDLOW_EACH(WENDLOW_DESCRIBE_ENUMERATOR, Enum, __VA_ARGS__)     \
    }
#define WENDLOW_DESCRIBE_NESTED_ENUM(Enum, ...)                                 \
    template <class DescribingVisitor>                                          \
    friend void DescribeEnumerators(const DescribingVisitor& describe, Enum*) { \
        WENDLOW_EACH(WENDLOW_DESCRIBE_ENUMERATOR, Enum, __VA_ARGS__)            \
    }

#define WENDLOW_UNPACK(...) __VA_ARGS__
#define WENDLOW_EACH(Macro, Owner, ...) \
    __VA_OPT__(BOOST_PP_SEQ_FOR_EACH(Macro, Owner, BOOST_PP_VARIADIC_TO_SEQ(__VA_ARGS__)))
#define WENDLOW_UNPACK_EACH(...) WENDLOW_EACH(__VA_ARGS__)
#define WENDLOW_DESCRIBE_FIELD(_, Class, field) describe(BOOST_PP_STRINGIZE(field), &Class::field);
#define WENDLOW_DESCRIBE_ENUMERATOR(_, Enum, value) describe(BOOST_PP_STRINGIZE(value), Enum::value);

namespace wendlow {

class TypeBuilder;

template <class...>
struct DescribedTypes {};

}  // namespace wendlow
