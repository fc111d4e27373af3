#pragma once

#include <optional>
#include <string>
#include <utility>

namespace wendlow {

// Why a service could not answer. Codes belong to the service; 0 means no error.
struct ServiceError {
    int code = 0;
    std::string name;
    std::string message;
    int httpCode = 0;
    std::string httpStatus;
    bool isOrdinary = false;  // a refusal that nobody needs to hear of but the caller

    explicit operator bool() const { return code != 0; }
};

// What a service answers: a value or an error, never both.
template <class T>
class Outcome {
public:
    Outcome() : m_error{1, "NoAnswer", "The service gave no answer."} {}
    Outcome(T value) : m_value(std::move(value)) {}
    Outcome(ServiceError error) : m_error(std::move(error)) {}

    explicit operator bool() const { return m_value.has_value(); }
    T& operator*() { return *m_value; }
    const T& operator*() const { return *m_value; }
    T* operator->() { return &*m_value; }
    const T* operator->() const { return &*m_value; }
    const ServiceError& Error() const { return m_error; }

private:
    std::optional<T> m_value;
    ServiceError m_error;
};

// The value of an answer that only says "done".
struct Done {};

}  // namespace wendlow
