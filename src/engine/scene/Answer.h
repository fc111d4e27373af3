#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/scene/Routine.h"

namespace wendlow {

// What a routine asks of somebody who answers through a callback, and waits for:
//
//     const Answer<bool> saved;
//     SaveUserImmediately(saved.Callback(), true);
//     if (!co_await saved)
//         co_return;
//
// It may come before anybody waits, or when the asker is gone. The value lives as long as the Answer does.
template <class T>
class Answer {
public:
    std::function<void(T)> Callback() const {
        return [value = m_value](T answer) { *value = std::move(answer); };
    }
    bool HasCome() const { return m_value->has_value(); }

    struct Wait : RoutineWait {
        std::optional<T>* value;
        T& await_resume() const noexcept { return **value; }
    };
    Wait operator co_await() const {
        return {WaitUntil([value = m_value] { return value->has_value(); }), m_value.get()};
    }

private:
    std::shared_ptr<std::optional<T>> m_value = std::make_shared<std::optional<T>>();
};

}  // namespace wendlow
