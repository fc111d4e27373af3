#pragma once

#include <cstddef>
#include <deque>
#include <string>
#include <string_view>

namespace wendlow {

// Walks through a JSON text, value by value, without building a tree. Throws JsonError where the text is malformed.
class JsonScanner {
public:
    static constexpr int MAX_DEPTH = 100;

    explicit JsonScanner(std::string_view text);

    // The first character of the next value, which tells its kind; 0 at the end of the text.
    char Peek();
    bool IsAtEnd() { return Peek() == 0; }

    // After BeginObject, NextKey answers false when the object has ended, and else stands before a value. Likewise for
    // arrays. A key stays valid for as long as the text and the scanner do.
    void BeginObject();
    bool NextKey(std::string_view& key);
    void BeginArray();
    bool NextElement();

    // The text itself where nothing in it is escaped, else `buffer`.
    std::string_view ReadString(std::string& buffer);
    // A number, true, false or null as it is written.
    std::string_view ReadPlain();
    // Passes over one value of any kind and gives its text.
    std::string_view Skip();

    // A place to return to, when what was begun there is to be passed over.
    struct Mark {
        size_t position;
        int depth;
        bool first;
    };
    Mark GetMark() const { return {m_position, m_depth, m_first}; }
    void ReturnTo(const Mark& mark);

    size_t GetLine() const;
    [[noreturn]] void Fail(std::string_view message) const;

private:
    void Expect(char expected);
    void Begin(char bracket);
    bool Next(char bracket);
    void Unescape(std::string& buffer);
    unsigned ReadHex();

    std::string_view m_text;
    std::deque<std::string> m_unescapedKeys;
    size_t m_position = 0;
    int m_depth = 0;
    // Right after an opening bracket no comma is due.
    bool m_first = false;
};

}  // namespace wendlow
