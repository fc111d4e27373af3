#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

// In a class: names its described bases and, in the order in which they are written, its fields, private ones too.
//     WENDLOW_DESCRIBE(ResourcesConfig, (BaseConfig), (startAmount, resources))
// Its .cpp file then says WENDLOW_REGISTER(ResourcesConfig), see Register.h.
// A field whose name is a word of C++ is written with an underscore behind it: `template_` is known as "template".
#define WENDLOW_DESCRIBE(Class, Bases, Fields) BOOST_DESCRIBE_CLASS(Class, Bases, Fields, (), ())

// After an enumeration, in its namespace; inside a class WENDLOW_DESCRIBE_NESTED_ENUM.
//     WENDLOW_DESCRIBE_ENUM(DeviceQuality, Low, Medium, High, VeryHigh)
#define WENDLOW_DESCRIBE_ENUM(Enum, ...) BOOST_DESCRIBE_ENUM(Enum, __VA_ARGS__)
#define WENDLOW_DESCRIBE_NESTED_ENUM(Enum, ...) BOOST_DESCRIBE_NESTED_ENUM(Enum, __VA_ARGS__)
