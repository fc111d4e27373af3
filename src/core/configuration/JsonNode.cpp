#include "core/configuration/JsonNode.h"

#include <algorithm>
#include <cctype>
#include <nlohmann/json.hpp>

#include "engine/reflection/Json.h"
#include "engine/reflection/Number.h"

namespace wendlow {

JsonNode JsonNode::Parse(std::string_view text) {
    JsonNode node;
    try {
        node.m_node = std::make_shared<const nlohmann::ordered_json>(nlohmann::ordered_json::parse(text));
    } catch (const nlohmann::json::exception& error) {
        throw JsonError(error.what());
    }
    return node;
}

JsonNode JsonNode::operator[](std::string_view key) const {
    JsonNode member;
    if (!m_node || !m_node->is_object())
        return member;
    const auto found = m_node->find(std::string(key));
    if (found != m_node->end() && !found->is_null())
        member.m_node = std::shared_ptr<const nlohmann::ordered_json>(m_node, &*found);
    return member;
}

std::string JsonNode::AsText() const {
    if (!m_node || m_node->is_structured())
        return {};
    return m_node->is_string() ? m_node->get<std::string>() : m_node->dump();
}

bool JsonNode::AsBool() const {
    std::string text = AsText();
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return !text.empty() && text != "false";
}

double JsonNode::AsDouble() const {
    return Number::Parse(AsText()).value_or(Number()).real;
}

int64_t JsonNode::AsInt() const {
    return Number::Parse(AsText()).value_or(Number()).ToInt64();
}

JsonText JsonNode::AsJson() const {
    return {m_node ? m_node->dump() : "null"};
}

std::vector<JsonNode> JsonNode::GetElements() const {
    std::vector<JsonNode> elements;
    if (m_node && m_node->is_array())
        for (const auto& element : *m_node)
            elements.push_back(JsonNode({m_node, &element}));
    return elements;
}

std::vector<std::pair<std::string, JsonNode>> JsonNode::GetMembers() const {
    std::vector<std::pair<std::string, JsonNode>> members;
    if (m_node && m_node->is_object())
        for (const auto& [key, member] : m_node->items())
            members.emplace_back(key, JsonNode({m_node, &member}));
    return members;
}

}  // namespace wendlow
