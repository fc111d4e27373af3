/*
 * Reads key frames from text and works out the value between them. Parse takes the wrap word off
 * the end, splits the rest at commas and hands the keys to the constructor, which sorts them.
 * Evaluate relies on that order for its binary search.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace wendlow {

namespace {

// Takes the next word off the front of the text.
std::string_view TakeWord(std::string_view& text) {
    // Without another word both positions become the text's size, so the word and the remaining
    // text are empty.
    const size_t start = std::min(text.find_first_not_of(" \t\r\n"), text.size());
    const size_t end = std::min(text.find_first_of(" \t\r\n", start), text.size());
    const std::string_view word = text.substr(start, end - start);
    text.remove_prefix(end);
    return word;
}

bool ParseNumber(std::string_view word, float& number) {
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word must be a finite number: "1.5x" and "inf" are refused.
    return error == std::errc() && end == word.data() + word.size() && std::isfinite(number);
}

bool ParseKey(std::string_view text, CurveKey& key) {
    const std::string_view time = TakeWord(text), value = TakeWord(text), ease = TakeWord(text);
    // A lone number is the value of a key at time 0. An empty piece, as after a trailing comma,
    // fails here.
    if (value.empty())
        return ParseNumber(time, key.value);
    return ParseNumber(time, key.time) && ParseNumber(value, key.value) &&
           (ease.empty() || ParseEase(ease, key.ease)) && TakeWord(text).empty();
}

// Spaces at the end are removed even when the ending isn't there.
bool TakeEnding(std::string_view& text, std::string_view ending) {
    const size_t last = text.find_last_not_of(" \t\r\n");
    text = text.substr(0, last == text.npos ? 0 : last + 1);
    if (!text.ends_with(ending))
        return false;
    text.remove_suffix(ending.size());
    return true;
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys, Wrap wrap) : m_keys(std::move(keys)), m_wrap(wrap) {
    // Stable, so that keys of equal time keep their written order and make a jump: "0 1, 1 2, 1 5"
    // rises toward 2 and is 5 from time 1 on.
    std::stable_sort(m_keys.begin(), m_keys.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
}

bool Curve::Parse(std::string_view text, Curve& curve, std::string& error, Ease usual) {
    const Wrap wrap = TakeEnding(text, "pingpong") ? Wrap::PingPong
                      : TakeEnding(text, "loop")   ? Wrap::Loop
                                                   : Wrap::Clamp;
    std::vector<CurveKey> keys;
    for (bool more = true; more;) {
        const size_t comma = text.find(',');
        const std::string_view part = text.substr(0, comma);
        CurveKey key{0, 0, usual};
        if (!ParseKey(part, key)) {
            error = "\"" + std::string(part) + "\" is no key frame: expected a time, a value and perhaps an ease";
            return false;
        }
        keys.push_back(key);
        more = comma != text.npos;
        if (more)
            text.remove_prefix(comma + 1);
    }
    curve = Curve(std::move(keys), wrap);
    return true;
}

float Curve::Evaluate(float time) const {
    if (m_keys.empty())
        return 0;
    const float start = m_keys.front().time, length = m_keys.back().time - start;
    // Folds the time into the span of the keys. With PingPong over 0 to 2, time 2.5 is 1.25
    // rounds: the odd round runs backwards, a share of 0.75, so time 1.5. Rounding down makes this
    // work for times before the first key too.
    if (m_wrap != Wrap::Clamp && length > 0) {
        const float rounds = (time - start) / length;
        const float whole = std::floor(rounds);
        const bool backwards = m_wrap == Wrap::PingPong && std::fmod(whole, 2.f) != 0;
        const float share = rounds - whole;
        time = start + (backwards ? 1 - share : share) * length;
    }
    // The first key strictly later than the time; the one before it is then not later, so the
    // division below is never by zero.
    const auto next = std::upper_bound(m_keys.begin(), m_keys.end(), time,
                                       [](float wanted, const CurveKey& key) { return wanted < key.time; });
    if (next == m_keys.begin())
        return next->value;
    const CurveKey& from = *std::prev(next);
    if (next == m_keys.end())
        return from.value;
    const float share = (time - from.time) / (next->time - from.time);
    return from.value + (next->value - from.value) * ApplyEase(next->ease, share);
}

}  // namespace wendlow
