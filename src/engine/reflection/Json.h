#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflection/ValueType.h"

namespace wendlow {

class Object;
class Type;

// Says what is wrong and where: "workers.Anna.level (line 3): expected a number".
struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct JsonStyle {
    bool indented = false;
    // What the constructor, too, makes 0, false, null or "" is left out, unless this is set: then null is written too.
    bool showDefaults = false;
    // "$type" on every object, not only where the class differs from the declared one.
    bool allTypeNames = false;
    // Follows the class name in "$type".
    std::string_view typeSuffix;
};

// For reading on past what doesn't fit: an unknown class or enumerator, a text where a number belongs.
struct JsonLosses {
    // What is then left out.
    enum class Unit {
        Value,  // the member or element itself
        // The whole entry around it, so that none is half of what it was meant to be. Entries are the outermost values
        // of maps and the outermost objects that a list points to; null is no object. In other lists the place counts,
        // so they keep theirs.
        Entry,
    };
    explicit JsonLosses(Unit lostUnit, std::string_view classThatMayLack = {})
        : unit(lostUnit), optionalClass(classThatMayLack) {}

    const Unit unit;
    const std::string_view optionalClass;  // null in a list of this class is no loss
    std::vector<std::string> problems;     // one for each loss, with its place
};

// Objects and described values as JSON text. Reading applies what the text holds to the value as it stands: members
// that the text lacks, or gives as null, keep their value, and lists get the read items appended. Unknown keys are
// passed over. Reading throws JsonError; with `losses` only for a text that is no JSON, and where there is nothing
// around the problem that could be left out.
std::string WriteJson(const Object& object, const JsonStyle& style = {});
std::string WriteJson(const ValueType& type, const void* value, const JsonStyle& style = {});
void ReadJson(Object& object, std::string_view text, JsonLosses* losses = nullptr);
void ReadJson(const ValueType& type, void* value, std::string_view text, JsonLosses* losses = nullptr);
// Creates the class that "$type" names, which must be a kind of `declared`, or else `declared` itself.
std::unique_ptr<Object> ReadJsonObject(const Type& declared, std::string_view text, JsonLosses* losses = nullptr);

}  // namespace wendlow
