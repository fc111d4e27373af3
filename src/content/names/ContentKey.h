#pragma once

#include <fmt/format.h>

#include <string_view>

namespace wendlow {

// A key put together for one look-up, without a text on the heap.
class ContentKey {
public:
    ContentKey(std::string_view prefix, std::string_view name) {
        m_text.append(prefix);
        m_text.append(name);
    }
    operator std::string_view() const { return {m_text.data(), m_text.size()}; }

private:
    fmt::basic_memory_buffer<char, 120> m_text;
};

}  // namespace wendlow
