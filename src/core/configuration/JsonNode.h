#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/reflection/ValueType.h"

namespace wendlow {

// A place in a JSON tree, read leniently: every value is taken as its text and converted on use, and what is missing
// reads as empty, zero or false.
class JsonNode {
public:
    JsonNode() = default;
    // Throws JsonError.
    static JsonNode Parse(std::string_view text);

    explicit operator bool() const { return m_node != nullptr; }
    JsonNode operator[](std::string_view key) const;

    std::string AsText() const;
    // Any text but "false", in any letter case, is true.
    bool AsBool() const;
    double AsDouble() const;
    int64_t AsInt() const;
    // The value itself, as JSON.
    JsonText AsJson() const;

    // Nothing for what isn't a list or an object.
    std::vector<JsonNode> GetElements() const;
    std::vector<std::pair<std::string, JsonNode>> GetMembers() const;  // in the order of the text

private:
    explicit JsonNode(std::shared_ptr<const nlohmann::ordered_json> node) : m_node(std::move(node)) {}

    std::shared_ptr<const nlohmann::ordered_json> m_node;  // shares the ownership of its tree
};

}  // namespace wendlow
