#include "backend/publisher/HalvestaAnalytics.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "platform/Platform.h"

namespace wendlow {

namespace {

constexpr size_t LONGEST_KEY = 256;

bool IsValidKey(std::string_view key) {
    return !key.empty() && key.size() <= LONGEST_KEY && key.find('.') == std::string_view::npos &&
           !key.starts_with('$');
}

// Reads one character of UTF-8; a broken byte stands for itself.
uint32_t TakeCharacter(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text[0]);
    const size_t size = first < 0xc0 ? 1 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    uint32_t character = size == 1 ? first : first & (0x7fu >> size);
    if (size > text.size()) {
        text.remove_prefix(1);
        return first;
    }
    for (size_t i = 1; i < size; ++i)
        character = character << 6 | (static_cast<unsigned char>(text[i]) & 0x3fu);
    text.remove_prefix(size);
    return character;
}

std::string Quote(std::string_view text) {
    std::string quoted = "\"";
    while (!text.empty()) {
        const uint32_t character = TakeCharacter(text);
        constexpr std::string_view CONTROLS = "\b\t\n\f\r", NAMES = "btnfr";
        const size_t control = character < 32 ? CONTROLS.find(static_cast<char>(character)) : std::string_view::npos;
        if (control != std::string_view::npos)
            (quoted += '\\') += NAMES[control];
        else if (character == '"' || character == '\\')
            (quoted += '\\') += static_cast<char>(character);
        else if (character >= 32 && character <= 127)
            quoted += static_cast<char>(character);
        else if (character > 0xffff)
            quoted += fmt::format("\\u{:04X}\\u{:04X}", 0xd7c0 + (character >> 10), 0xdc00 + (character & 0x3ff));
        else
            quoted += fmt::format("\\u{:04X}", character);
    }
    return quoted + '"';
}

std::string WriteValue(const AnalyticsValue& value) {
    if (const auto* text = std::get_if<std::string>(&value))
        return Quote(*text);
    if (const auto* number = std::get_if<int64_t>(&value))
        return fmt::format("{}", *number);
    if (const auto* number = std::get_if<double>(&value))
        return std::isfinite(*number) ? fmt::format("{}", *number) : " null ";
    if (const auto* flag = std::get_if<bool>(&value))
        return *flag ? "true" : "false";
    return " null ";
}

}  // namespace

std::string HalvestaAnalytics::WriteEventJson(const AnalyticsData& data, bool checkKeys) {
    std::string fields;
    for (const auto& [key, value] : data) {
        if (checkKeys && !IsValidKey(key)) {
            Log::Warning("HalvestaAPI: WARN: Entry has invalid key. Skipping. key: " + key +
                         " val: " + WriteValue(value));
            continue;
        }
        fields += (fields.empty() ? "" : ",") + Quote(key) + " : " + WriteValue(value);
    }
    return "{ " + fields + " }";
}

PublisherLibrary::Value HalvestaAnalytics::Call(std::string_view function,
                                                std::initializer_list<PublisherLibrary::Value> arguments) {
    return Platform::Current().publisher.Call(function, arguments);
}

std::string HalvestaAnalytics::MakeCommonPropsJson() const {
    return WriteEventJson(m_commonPropsCallback ? m_commonPropsCallback() : AnalyticsData());
}

void HalvestaAnalytics::SetCommonPropsCallback(CommonProperties callback) {
    m_commonPropsCallback = std::move(callback);
    UpdateCommonProps();
}

void HalvestaAnalytics::UpdateCommonProps() {
    Call("HalvestaAPIAnalyticsUpdateCommonProps", {MakeCommonPropsJson()});
}

void HalvestaAnalytics::AddEvent(std::string_view collection, const AnalyticsData& event) {
    AddEvent(collection, WriteEventJson(event));
}

void HalvestaAnalytics::AddEvent(std::string_view collection, const std::string& jsonMap) {
    const std::string commonProps = MakeCommonPropsJson();
    Call("HalvestaAPIAnalyticsAddEvent", {std::string(collection), jsonMap, commonProps});
    Call("HalvestaAPIAnalyticsUpdateCommonProps", {commonProps});
}

void HalvestaAnalytics::GameUserUpdate(const AnalyticsData& properties) {
    Call("HalvestaAPIAnalyticsGameUserUpdate", {WriteEventJson(properties, false)});
}

void HalvestaAnalytics::AddFilterType(const std::string& type) {
    Call("HalvestaAPIAnalyticsAddFilterType", {type});
}

void HalvestaAnalytics::SetPushToken(const std::string& token) {
    Call("HalvestaAPIAnalyticsSetPushToken", {token});
}

void HalvestaAnalytics::StartPurchase(const std::string& productId, int quantity, const AnalyticsData& gameFields) {
    if (quantity != 1)
        Log::Warning(
            "HalvestaAPI: WARN: Android doesn't support purchase of more than 1 instance of a productID. "
            "Tracking a single attempt.");
    UpdateCommonProps();
    Call("HalvestaAPIAnalyticsStartPurchase", {productId, int64_t{quantity}, WriteEventJson(gameFields)});
}

void HalvestaAnalytics::FinishPurchase(const std::string& resultCode, const std::string& transactionId,
                                       const AnalyticsData& gameFields, const std::string& dataSignature) {
    UpdateCommonProps();
    Call("HalvestaAPIAnalyticsFinishPurchase", {resultCode, transactionId, WriteEventJson(gameFields), dataSignature});
}

std::string HalvestaAnalytics::GetAutoStringProperty(const std::string& field) const {
    const auto value = Call("HalvestaAPIAnalyticsGetAutoStringProperty", {field});
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : std::string();
}

std::string HalvestaAnalytics::GetResourceAsString(const std::string& resourceId, const std::string& attributeId,
                                                   const std::string& defaultValue) const {
    const auto value = Call("HalvestaAPIAnalyticsGetResourceAsString", {resourceId, attributeId, defaultValue});
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : defaultValue;
}

}  // namespace wendlow
