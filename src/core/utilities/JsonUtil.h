#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/reflection/Json.h"
#include "engine/reflection/Type.h"

namespace wendlow {

// The game's JSON: configuration, saves, payloads. Objects are described classes; other values (a list, a map of
// numbers) are written and read the same way where ValueTypes.h is included.
class JsonUtil {
public:
    static constexpr std::string_view ASSEMBLY_SUFFIX = ", Wendlow";

    // Null for an empty text, and after an error, which is logged.
    template <class T>
    static std::unique_ptr<T> DeserializeObject(std::string_view text) {
        if constexpr (std::is_base_of_v<Object, T>) {
            return std::unique_ptr<T>(static_cast<T*>(DeserializeObject(&Type::Of<T>(), text).release()));
        } else {
            auto value = std::make_unique<T>();
            return DeserializeValue(ValueType::Of<T>(), value.get(), text) ? std::move(value) : nullptr;
        }
    }
    static std::unique_ptr<Object> DeserializeObject(const Type* type, std::string_view text);

    // Says in one message what a reading left out of `what`, if anything.
    static void LogLosses(std::string_view what, const JsonLosses& losses);

    // On one line, unless indented. `includeTypeName` puts a "$type" on everything.
    static std::string SerializeObject(const Object& object, bool indented = false, bool includeTypeName = false);
    template <class T>
    requires(!std::is_base_of_v<Object, T>) static std::string
        SerializeObject(const T& value, bool indented = false, bool includeTypeName = false) {
        return WriteJson(ValueType::Of<T>(), &value, GetStyle(indented, includeTypeName));
    }
    static std::string SerializeObjectIndented(const Object& object, bool includeTypeName = false) {
        return SerializeObject(object, true, includeTypeName);
    }
    // For people: indented by tabs, with bare class names and each innermost object on one line.
    static std::string SerializeAndPackObject(const Object& object, bool includeTypeName = false);

    // A copy that shares nothing with the object.
    template <class T>
    static std::unique_ptr<T> Clone(const T& object) {
        return std::unique_ptr<T>(dynamic_cast<T*>(CloneObject(object).release()));
    }

private:
    static JsonStyle GetStyle(bool indented, bool includeTypeName);
    static bool DeserializeValue(const ValueType& type, void* value, std::string_view text);
    static std::unique_ptr<Object> CloneObject(const Object& object);
};

}  // namespace wendlow
