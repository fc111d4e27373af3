#pragma once

#include "engine/base/Object.h"

namespace wendlow {

// A described reference that a view file may leave empty without being told of it.
template <class T>
class OptionalRef : public Ref<T> {
public:
    using Ref<T>::Ref;
};

namespace detail {

// What reflection knows of it: a reference, marked.
struct OptionalMark {
    virtual ~OptionalMark() = default;
};
template <class T>
struct ValueTypeFor;
template <class T>
struct ValueTypeFor<OptionalRef<T>> : ValueTypeFor<Ref<T>>, OptionalMark {};

}  // namespace detail

}  // namespace wendlow
