/*
 * Fills an object from saved records by matching each key to a reflected field. Keys without a
 * field are skipped, and a failure stays with its own record.
 */
#include "core/state/RecordReader.h"

#include <fmt/format.h>

#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Type.h"

namespace wendlow {

void ReadRecords(Object& model, const UserDataRecords& records) {
    const Type& type = Type::Of(model);
    const std::unique_ptr<Object> defaults = type.Create();
    for (const auto& [key, record] : records) {
        const Field* field = type.FindField(key);
        if (!field)
            continue;
        try {
            JsonLosses losses(JsonLosses::Unit::Value);
            ReadJson(field->GetValueType(), field->In(model), record.value, &losses);
            JsonUtil::LogLosses(fmt::format("{}.{}", type.GetName(), key), losses);
        } catch (const JsonError& error) {
            // Reading may have stopped halfway, so the field gets the value of a newly created
            // object, not its earlier one.
            field->Copy(model, *defaults);
            Log::Error(fmt::format("Failed to deserialize {}.{}: {}", type.GetName(), key, error.what()));
        }
    }
}

}  // namespace wendlow
