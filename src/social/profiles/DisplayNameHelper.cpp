#include "social/profiles/DisplayNameHelper.h"

#include <algorithm>
#include <cctype>

#include "content/assets/AssetManager.h"
#include "content/assets/TableReader.h"
#include "content/localization/LocalizationManager.h"
#include "core/utilities/ConvertUtil.h"
#include "engine/base/Log.h"
#include "engine/base/PlainText.h"

namespace wendlow {

namespace {

// The letter that begins there, however many bytes it has.
size_t GetLetterEnd(std::string_view text, size_t begin) {
    size_t end = begin + 1;
    while (end < text.size() && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        ++end;
    return end;
}

}  // namespace

std::string DisplayNameHelper::GetLeaderboardDisplayName(std::string_view displayName, std::string_view playFabId) {
    const std::string name = PlainText::Tidy(displayName, MAX_LETTERS);
    return name.empty() ? GetDisplayNameForPlayFabId(playFabId) : GetFirstNameAndLastInitial(name);
}

std::string DisplayNameHelper::GetFirstNameAndLastInitial(std::string_view name) {
    const size_t space = name.find(' ');
    if (space == std::string_view::npos || space + 1 >= name.size())
        return std::string(name);
    const size_t end = GetLetterEnd(name, space + 1);
    return end >= name.size() ? std::string(name) : std::string(name.substr(0, end)) + '.';
}

std::string DisplayNameHelper::GetDisplayNameForPlayFabId(std::string_view playFabId) {
    const std::vector<std::string>& prefixes = GetDisplayNamePrefixes();
    if (prefixes.empty()) {
        Log::Warning("Cannot get display name for PlayFab id; displayNamePrefixes is null or empty.");
        return {};
    }
    std::string digits;
    std::copy_if(playFabId.begin(), playFabId.end(), std::back_inserter(digits),
                 [](unsigned char letter) { return std::isdigit(letter); });
    const auto number = static_cast<size_t>(ConvertUtil::ToInt32(digits.substr(0, DIGITS_TO_READ)));
    const std::string& entry = prefixes[number % prefixes.size()];
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string prefix =
        texts.HasPrefixedText("PlayerName_", entry) ? texts.GetPrefixedText("PlayerName_", entry) : entry;
    if (playFabId.empty())
        return prefix;
    return prefix + " #" +
           std::string(playFabId.substr(playFabId.size() - std::min(playFabId.size(), NUM_PLAYFAB_DIGITS_TO_APPEND)));
}

const std::vector<std::string>& DisplayNameHelper::GetDisplayNamePrefixes() {
    static const std::vector<std::string> s_prefixes = [] {
        std::vector<std::string> prefixes, cells;
        const TextAsset* asset = AssetManager::instance().LoadAsset<TextAsset>("DisplayNamePrefixes", "data");
        if (!asset)
            Log::Warning("Cannot get DisplayNamePrefixes; asset is null.");
        for (TableReader table(asset ? asset->text : std::string_view()); table.ReadRow(cells);)
            if (!cells.empty() && !cells[0].empty())
                prefixes.push_back(cells[0]);
        return prefixes;
    }();
    return s_prefixes;
}

}  // namespace wendlow
