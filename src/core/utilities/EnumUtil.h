#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/reflection/Type.h"

namespace wendlow {

// Described enumerations as lists, and read from texts that may be wrong.
class EnumUtil {
public:
    // Ordered by value.
    template <class E>
    static std::vector<E> GetValues() {
        std::vector<E> values;
        for (const Enumerator& enumerator : Type::Of<E>().GetEnumerators())
            values.push_back(static_cast<E>(enumerator.value));
        std::sort(values.begin(), values.end());
        return values;
    }

    // The member of that name or number. Otherwise the default value, with a warning unless the text is empty.
    template <class E>
    static E Parse(std::string_view text, bool suppressLog = false) {
        return static_cast<E>(Parse(Type::Of<E>(), text, suppressLog));
    }

private:
    static int64_t Parse(const Type& type, std::string_view text, bool suppressLog);
};

}  // namespace wendlow
