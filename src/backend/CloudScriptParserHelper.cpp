#include "backend/CloudScriptParserHelper.h"

#include "engine/reflection/Json.h"
#include "engine/reflection/ValueTypes.h"

namespace wendlow {

namespace {

template <class T>
T Read(const JsonText* value, char begin) {
    T result;
    if (!value || !value->text.starts_with(begin))
        return result;
    try {
        ReadJson(ValueType::Of<T>(), &result, value->text);
    } catch (const JsonError&) {
        result = {};
    }
    return result;
}

}  // namespace

CloudScriptData CloudScriptParserHelper::ReadMembers(const JsonText* value) {
    return Read<CloudScriptData>(value, '{');
}

std::string CloudScriptParserHelper::ReadString(const JsonText* value) {
    return Read<std::string>(value, '"');
}

JsonText CloudScriptParserHelper::ToJson(const std::string& text) {
    return {WriteJson(ValueType::Of<std::string>(), &text)};
}

const JsonText* CloudScriptParserHelper::GetCloudScriptFunctionValue(const CloudScriptData* data) {
    return data ? data->Find(FUNCTION_RESULT_VALUE) : nullptr;
}

void CloudScriptParserHelper::GetEntityIdAndTypeFromEntityKey(const JsonText* entityKey, std::string& id,
                                                              std::string& type) {
    const CloudScriptData members = ReadMembers(entityKey);
    id = ReadString(members.Find(ID));
    type = ReadString(members.Find(TYPE));
}

}  // namespace wendlow
