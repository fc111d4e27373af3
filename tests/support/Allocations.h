#pragma once

#include <cstddef>

namespace wendlow {

// Counts the memory that the program asks for while it exists.
class Allocations {
public:
    Allocations();
    size_t Count() const { return s_count - m_start; }

    static inline size_t s_count = 0;

private:
    size_t m_start;
};

}  // namespace wendlow
