/*
 * Turns described objects and other values into JSON text and back, leaving the reading and
 * writing itself to the reflection layer. A JsonError ends here, in a log entry and a null or
 * false result. The packed form depends on its order of steps: write with indentation, turn the
 * indentation into tabs, then join the lines of innermost objects. Copies are made field by field
 * and don't pass through text.
 */
#include "core/utilities/JsonUtil.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <span>

#include "engine/base/Log.h"

namespace wendlow {

namespace {

void LogFailure(std::string_view type, const JsonError& error) {
    Log::Error(fmt::format("Failed to deserialize {}! {}", type, error.what()));
}

// Puts every object that holds no other object or list onto one line. Inside texts, line feeds and tabs are escaped,
// so only the layout changes.
std::string PackObjects(std::string_view text) {
    std::string packed;
    while (true) {
        // The second search starts just behind the brace. If it meets a '}', nothing is nested and
        // the stretch goes onto one line; otherwise the stretch is copied as it is, and the next
        // round starts at the bracket found.
        const size_t begin = text.find('{');
        const size_t end = text.find_first_of("{}[]", begin + 1);
        if (begin == std::string_view::npos || end == std::string_view::npos)
            return packed.append(text);
        packed.append(text.substr(0, begin));
        const bool innermost = text[end] == '}';
        for (const char c : text.substr(begin, end - begin)) {
            // Tabs vanish here, but spaces don't, so the indentation must already consist of tabs
            // or it would stay as gaps within the line.
            if (!innermost || (c != '\n' && c != '\t'))
                packed += c;
            else if (c == '\n')
                packed += ' ';
        }
        text.remove_prefix(end);
    }
}

std::string IndentByTabs(std::string_view text) {
    std::string tabbed;
    while (!text.empty()) {
        const size_t indentation = std::min(text.find_first_not_of(' '), text.size());
        // Two spaces make one tab, so a line that starts with four gets two.
        tabbed.append(indentation / 2, '\t');
        // The last line may lack a line feed; the min then puts the end at the end of the text.
        const size_t end = std::min(text.find('\n', indentation), text.size() - 1) + 1;
        tabbed.append(text.substr(indentation, end - indentation));
        text.remove_prefix(end);
    }
    return tabbed;
}

}  // namespace

JsonStyle JsonUtil::GetStyle(bool indented, bool includeTypeName) {
    return {.indented = indented, .allTypeNames = includeTypeName, .typeSuffix = ASSEMBLY_SUFFIX};
}

std::unique_ptr<Object> JsonUtil::DeserializeObject(const Type* type, std::string_view text) {
    if (!type)
        Log::Warning("Cannot deserialize; type is null.");
    if (!type || text.empty())
        return nullptr;
    try {
        return ReadJsonObject(*type, text);
    } catch (const JsonError& error) {
        LogFailure(type->GetName(), error);
        return nullptr;
    }
}

bool JsonUtil::DeserializeValue(const ValueType& type, void* value, std::string_view text) {
    if (text.empty())
        return false;
    try {
        ReadJson(type, value, text);
        return true;
    } catch (const JsonError& error) {
        LogFailure(type.GetType() ? type.GetType()->GetName() : "value", error);
        return false;
    }
}

void JsonUtil::LogLosses(std::string_view what, const JsonLosses& losses) {
    constexpr size_t MAX_NAMED = 10;
    const size_t count = losses.problems.size();
    if (count == 0)
        return;
    // Of 12 problems, ten are named and "; and 2 more" follows.
    const std::span named = std::span(losses.problems).first(std::min(count, MAX_NAMED));
    Log::Error(fmt::format("Left out of {}: {}{}", what, fmt::join(named, "; "),
                           count > MAX_NAMED ? fmt::format("; and {} more", count - MAX_NAMED) : ""));
}

std::string JsonUtil::SerializeObject(const Object& object, bool indented, bool includeTypeName) {
    return WriteJson(object, GetStyle(indented, includeTypeName));
}

std::string JsonUtil::SerializeAndPackObject(const Object& object, bool includeTypeName) {
    // GetStyle isn't used here because it would add the assembly suffix to the type names.
    return PackObjects(IndentByTabs(WriteJson(object, {.indented = true, .allTypeNames = includeTypeName})));
}

std::unique_ptr<Object> JsonUtil::CloneObject(const Object& object) {
    const Type& type = Type::Of(object);
    std::unique_ptr<Object> copy = type.Create();
    // Create may give null, which is then the result. Only the fields that the type lists are
    // taken over.
    if (copy)
        for (const Field& field : type.GetFields())
            field.Copy(*copy, object);
    return copy;
}

}  // namespace wendlow
