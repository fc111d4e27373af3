#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "platform/Dispatcher.h"

namespace wendlow {

// Runs frames until the condition holds; false when it never does.
inline bool PumpUntil(Dispatcher& dispatcher, const std::function<bool()>& condition, int seconds = 20) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    while (!condition() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        dispatcher.Pump();
    }
    return condition();
}

}  // namespace wendlow
