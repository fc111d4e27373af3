#include "social/chat/ChatMessageModel.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "social/guilds/GuildManager.h"
#include "social/profiles/BadWordsDetector.h"
#include "social/profiles/DisplayNameHelper.h"

namespace wendlow {

WENDLOW_REGISTER(ChatMessageModel)

namespace {

constexpr std::string_view NEIGHBOUR_TEXT = "Chat_Neighbour_";
constexpr int64_t MINUTE = 60;

bool IsLetter(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || static_cast<unsigned char>(c) >= 0x80;
}

bool IsBad(std::string_view words) {
    std::string letters(std::ranges::find_if(words, IsLetter), words.end());
    for (char& c : letters)
        if (c != ' ' && !IsLetter(c))
            c = '.';
    bool hasInvalidCharacter = false, hasBadWords = false;
    return !letters.empty() && !BadWordsDetectorHelper::IsApprovedText(letters, hasInvalidCharacter, hasBadWords) &&
           hasBadWords;
}

// That begins with its first letter: nobody minds "skill you".
bool IsBadPhrase(std::string_view words) {
    return IsBad(words) && !IsBad(words.substr(1));
}

size_t FindEndOfWord(std::string_view text, size_t begin) {
    return std::min(text.find(' ', begin), text.size());
}

// Some are bad only together with the next.
std::string StarOutBadWords(std::string_view text) {
    std::string result;
    for (size_t begin = 0; begin < text.size();) {
        size_t end = FindEndOfWord(text, begin);
        const size_t secondEnd = FindEndOfWord(text, std::min(end + 1, text.size()));
        const std::string_view word = text.substr(begin, end - begin);
        if (IsBad(word)) {
            result += "***";
        } else if (end > begin && IsBadPhrase(text.substr(begin, secondEnd - begin))) {
            result += "***";
            end = secondEnd;
        } else {
            result += word;
        }
        result += text.substr(end, 1);
        begin = end + 1;
    }
    return result;
}

}  // namespace

void ChatMessageModel::Set(ChatMessageFlags flag, bool value) {
    const auto bit = static_cast<uint8_t>(flag);
    m_flags = static_cast<uint8_t>(value ? m_flags | bit : m_flags & ~bit);
}

bool ChatMessageModel::IsOwn() const {
    return !Has(ChatMessageFlags::System) && playfabID == PlayFabManager::instance().playFabId;
}

std::string ChatMessageModel::GetMessageID() const {
    return fmt::format("halv[{}]pf[{}]chan[{}]ts[{}]", halvID, playfabID, channelName, timeStamp);
}

std::string ChatMessageModel::GetSenderName() const {
    const auto& guild = GuildManager::instance().GetGuildServerModel();
    const GuildMemberModel* member = guild ? guild->GetGuildMemberModel(playfabID) : nullptr;
    return DisplayNameHelper::GetLeaderboardDisplayName(member && member->profile ? member->profile->halvName : halvID,
                                                        playfabID);
}

const std::string& ChatMessageModel::GetShownText() const {
    if (Has(ChatMessageFlags::System))
        return msg;
    if (m_shownText.empty()) {
        const LocalizationManager& texts = LocalizationManager::instance();
        m_shownText = msg.starts_with(NEIGHBOUR_TEXT) && texts.HasText(msg) ? texts.GetText(msg) : StarOutBadWords(msg);
    }
    return m_shownText;
}

std::string ChatMessageModel::LocalizeAge() const {
    const LocalizationManager& texts = LocalizationManager::instance();
    const int64_t age = TimeManager::instance().GetServerTime(true) - timeStamp;
    return age < MINUTE ? texts.GetText("Chat_JustNow")
                        : texts.GetText("Chat_Ago", {{"time", texts.FormatTime(age, 1, true, true, false)}});
}

}  // namespace wendlow
