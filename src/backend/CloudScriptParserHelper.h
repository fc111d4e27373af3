#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/reflection/ValueType.h"

namespace wendlow {

// What a server function takes and gives back: JSON values by name.
using CloudScriptData = OrderedMap<std::string, JsonText>;

// Readers shared by everything that takes a server function's answer apart.
class CloudScriptParserHelper {
public:
    static constexpr std::string_view ID = "Id";
    static constexpr std::string_view TYPE = "Type";
    static constexpr std::string_view FUNCTION_RESULT_VALUE = "value";

    // Null when there is none.
    static const JsonText* GetCloudScriptFunctionValue(const CloudScriptData* data);
    // Empty texts for what is missing or of another kind.
    static void GetEntityIdAndTypeFromEntityKey(const JsonText* entityKey, std::string& id, std::string& type);

    // The members of a JSON object; nothing when the value is missing or something else.
    static CloudScriptData ReadMembers(const JsonText* value);
    static JsonText ToJson(const std::string& text);
    // A JSON string; empty when the value is missing or something else.
    static std::string ReadString(const JsonText* value);
};

}  // namespace wendlow
