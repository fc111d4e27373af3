#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <limits>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

#include "platform/backend/EmbeddedBackend.h"

// What the server functions read their parameters and write their answers with.
namespace wendlow {

inline constexpr int64_t DAY = 86400;

// Null when there is no such file. A damaged one, or one with a null in it, is named by the error: whoever asks for
// what it holds is refused, and nobody takes it for lost.
inline nlohmann::json ReadFile(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream)
        return nullptr;
    const auto refuseNull = [](int, nlohmann::json::parse_event_t, const nlohmann::json& value) {
        return value.is_null() ? throw std::runtime_error("null isn't expected") : true;
    };
    try {
        return nlohmann::json::parse(stream, refuseNull);
    } catch (const std::exception& error) {
        throw std::runtime_error(file.filename().string() + ": " + error.what());
    }
}

// For what the game reads, too, and complains about: null when it is damaged.
inline nlohmann::json ReadConfig(const std::filesystem::path& file) {
    try {
        return ReadFile(file);
    } catch (const std::exception&) {
        return nullptr;
    }
}

inline std::string Write(const nlohmann::json& json) {
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

// Null, absent and too long are the same: empty.
inline std::string ReadText(const nlohmann::json& object, std::string_view name,
                            size_t longest = std::numeric_limits<size_t>::max()) {
    const auto value = object.find(name);
    return value != object.end() && value->is_string() && value->get_ref<const std::string&>().size() <= longest
               ? value->get<std::string>()
               : "";
}

// From 0 to `most`.
template <class T>
T ReadNumber(const nlohmann::json& object, std::string_view name, T most) {
    const auto value = object.find(name);
    if (value == object.end() || !value->is_number() || !std::isfinite(value->get<double>()))
        return 0;
    return static_cast<T>(std::clamp(value->get<double>(), 0.0, static_cast<double>(most)));
}

// Of what somebody may not do.
[[noreturn]] inline void Refuse(const char* reason) {
    throw ServerRefusal(1089, "NotAuthorized", reason);
}

}  // namespace wendlow
