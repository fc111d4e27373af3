#include "tests/support/Allocations.h"

#include <cstdlib>
#include <new>

#ifdef __SANITIZE_ADDRESS__

// The sanitizer's own header does not come with this compiler.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*allocated)(const volatile void*, size_t),
                                                         void (*freed)(const volatile void*));

wendlow::Allocations::Allocations() {
    [[maybe_unused]] static const int s_installed = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++s_count; }, [](const volatile void*) {});
    m_start = s_count;
}

#else

wendlow::Allocations::Allocations() : m_start(s_count) {}

void* operator new(size_t size) {
    ++wendlow::Allocations::s_count;
    if (void* memory = std::malloc(size > 0 ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

#endif
