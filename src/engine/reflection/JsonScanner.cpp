#include "engine/reflection/JsonScanner.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "engine/reflection/Json.h"

namespace wendlow {

namespace {

bool IsBlank(char c) {
    return c == ' ' || c == '\n' || c == '\r' || c == '\t';
}

bool IsPlain(char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '+' ||
           c == '.';
}

void AppendUtf8(std::string& text, unsigned code) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | ((code >> shift) & 0x3F)); };
    if (code < 0x80) {
        text += static_cast<char>(code);
    } else if (code < 0x800) {
        text += static_cast<char>(0xC0 | (code >> 6));
        tail(0);
    } else if (code < 0x10000) {
        text += static_cast<char>(0xE0 | (code >> 12));
        tail(6);
        tail(0);
    } else {
        text += static_cast<char>(0xF0 | (code >> 18));
        tail(12);
        tail(6);
        tail(0);
    }
}

}  // namespace

JsonScanner::JsonScanner(std::string_view text) : m_text(text) {
    if (text.starts_with("\xEF\xBB\xBF"))
        m_position = 3;
}

char JsonScanner::Peek() {
    while (m_position < m_text.size() && IsBlank(m_text[m_position]))
        ++m_position;
    return m_position < m_text.size() ? m_text[m_position] : '\0';
}

void JsonScanner::Expect(char expected) {
    if (Peek() != expected)
        Fail(std::string("expected ") + expected);
    ++m_position;
}

void JsonScanner::Begin(char bracket) {
    Expect(bracket);
    if (++m_depth > MAX_DEPTH)
        Fail("nested too deeply");
    m_first = true;
}

bool JsonScanner::Next(char bracket) {
    const bool first = std::exchange(m_first, false);
    if (Peek() == bracket) {
        ++m_position;
        --m_depth;
        return false;
    }
    if (!first)
        Expect(',');
    return true;
}

void JsonScanner::BeginObject() {
    Begin('{');
}

bool JsonScanner::NextKey(std::string_view& key) {
    if (!Next('}'))
        return false;
    std::string buffer;
    key = ReadString(buffer);
    if (key.data() == buffer.data())
        key = m_unescapedKeys.emplace_back(std::move(buffer));
    Expect(':');
    return true;
}

void JsonScanner::BeginArray() {
    Begin('[');
}

bool JsonScanner::NextElement() {
    return Next(']');
}

std::string_view JsonScanner::ReadString(std::string& buffer) {
    Expect('"');
    const size_t begin = m_position;
    const size_t end = std::min(m_text.find_first_of("\"\\", begin), m_text.size());
    m_position = end;
    if (end < m_text.size() && m_text[end] == '"') {
        ++m_position;
        return m_text.substr(begin, end - begin);
    }
    buffer.assign(m_text, begin, end - begin);
    while (m_position < m_text.size()) {
        const char c = m_text[m_position++];
        if (c == '"')
            return buffer;
        if (c == '\\')
            Unescape(buffer);
        else
            buffer += c;
    }
    Fail("a text does not end");
}

void JsonScanner::Unescape(std::string& buffer) {
    constexpr std::string_view ESCAPES = "\"\\/bfnrt";
    constexpr std::string_view MEANINGS = "\"\\/\b\f\n\r\t";
    const char escape = m_position < m_text.size() ? m_text[m_position++] : '\0';
    if (const size_t known = ESCAPES.find(escape); known != std::string_view::npos) {
        buffer += MEANINGS[known];
        return;
    }
    if (escape != 'u')
        Fail("unknown escape in a text");
    unsigned code = ReadHex();
    const bool high = code >= 0xD800 && code < 0xDC00;
    if (high && m_text.substr(m_position).starts_with("\\u")) {
        m_position += 2;
        const unsigned low = ReadHex();
        code = low >= 0xDC00 && low < 0xE000 ? 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00) : 0xFFFD;
    } else if (code >= 0xD800 && code < 0xE000) {
        code = 0xFFFD;
    }
    AppendUtf8(buffer, code);
}

unsigned JsonScanner::ReadHex() {
    unsigned code = 0;
    const std::string_view digits = m_text.substr(m_position, 4);
    if (digits.size() < 4 || std::from_chars(digits.begin(), digits.end(), code, 16).ptr != digits.end())
        Fail("malformed escape in a text");
    m_position += 4;
    return code;
}

std::string_view JsonScanner::ReadPlain() {
    Peek();
    const size_t begin = m_position;
    while (m_position < m_text.size() && IsPlain(m_text[m_position]))
        ++m_position;
    if (m_position == begin)
        Fail(begin < m_text.size() ? "unexpected character" : "the text ends too early");
    const std::string_view word = m_text.substr(begin, m_position - begin);
    if (word.front() >= 'A' && word != "true" && word != "false" && word != "null")
        Fail("unexpected word");
    return word;
}

std::string_view JsonScanner::Skip() {
    const char kind = Peek();
    const size_t begin = m_position;
    std::string buffer;
    if (kind == '{') {
        BeginObject();
        for (std::string_view key; NextKey(key);)
            Skip();
    } else if (kind == '[') {
        BeginArray();
        while (NextElement())
            Skip();
    } else if (kind == '"') {
        ReadString(buffer);
    } else {
        ReadPlain();
    }
    return m_text.substr(begin, m_position - begin);
}

void JsonScanner::ReturnTo(const Mark& mark) {
    m_position = mark.position;
    m_depth = mark.depth;
    m_first = mark.first;
}

size_t JsonScanner::GetLine() const {
    return 1 + static_cast<size_t>(std::ranges::count(m_text.substr(0, m_position), '\n'));
}

void JsonScanner::Fail(std::string_view message) const {
    throw JsonError(std::string(message));
}

}  // namespace wendlow
