#include "engine/base/Event.h"

#include <algorithm>

namespace wendlow::detail {

std::shared_ptr<Listeners> Listeners::Create() {
    return std::make_shared<Listeners>();
}

void Listeners::Add(std::shared_ptr<Subscription> listener) {
    Prune();
    list.push_back(std::move(listener));
}

bool Listeners::HasConnected() const {
    return std::ranges::any_of(list, [](const auto& listener) { return listener->connected; });
}

void Listeners::Prune() {
    if (raising == 0)
        std::erase_if(list, [](const auto& listener) { return !listener->connected; });
}

}  // namespace wendlow::detail
