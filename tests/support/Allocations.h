#pragma once

#include <cstddef>

namespace wendlow {

// Counts the memory that its thread asks for while it exists. Services have threads of their own.
class Allocations {
public:
    Allocations();
    size_t Count() const { return s_count - m_start; }

    static inline thread_local size_t s_count = 0;

private:
    size_t m_start;
};

}  // namespace wendlow
