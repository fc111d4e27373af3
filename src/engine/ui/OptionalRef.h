#pragma once

#include "engine/base/Object.h"

namespace wendlow {

// A described reference that a view file may leave empty without being told of it.
template <class T>
class OptionalRef : public Ref<T> {
public:
    using Ref<T>::Ref;
};

}  // namespace wendlow
