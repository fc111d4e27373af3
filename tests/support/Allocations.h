#pragma once

#include <cstddef>

// The sanitizer's own header does not come with this compiler.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*allocated)(const volatile void*, size_t),
                                                         void (*freed)(const volatile void*));

namespace wendlow {

// Counts the memory that the program asks for while it exists.
class Allocations {
public:
    Allocations() {
        [[maybe_unused]] static const int s_installed = __sanitizer_install_malloc_and_free_hooks(
            [](const volatile void*, size_t) { ++s_count; }, [](const volatile void*) {});
        m_start = s_count;
    }
    size_t Count() const { return s_count - m_start; }

private:
    static inline size_t s_count = 0;
    size_t m_start;
};

}  // namespace wendlow
