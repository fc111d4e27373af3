#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// Values for the placeholders of a text, by name.
using TextReplacements = OrderedMap<std::string, std::string>;

// Stand-in: no text table yet; every text is its key.
class LocalizationManager : public BaseManager<LocalizationManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    std::string GetText(std::string_view key, const TextReplacements& = {}, bool = false) const {
        return "<" + std::string(key) + ">";
    }
    std::string GetPrefixedText(std::string_view prefix, std::string_view key,
                                const TextReplacements& replacements = {}, bool suppressDebugLog = false) const {
        return GetText(std::string(prefix) + std::string(key), replacements, suppressDebugLog);
    }
    bool HasText(std::string_view) const { return false; }
    bool HasPrefixedText(std::string_view, std::string_view) const { return false; }
    std::string GetItemName(std::string_view itemName) const { return GetPrefixedText("ItemName_", itemName); }
    std::string GetResourceName(std::string_view resourceName, GameMode = GameMode::None) const {
        return GetPrefixedText("ResourceName_", resourceName);
    }
    std::string GetResourceIcon(std::string_view resourceName, GameMode = GameMode::None) const {
        return GetPrefixedText("ResourceIcon_", resourceName);
    }
    std::string FormatTime(int seconds, int, bool, bool, bool) const { return std::to_string(seconds) + "s"; }
};

}  // namespace wendlow
