#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "backend/CloudScriptParserHelper.h"
#include "engine/base/Object.h"
#include "platform/Outcome.h"

namespace wendlow {

// One backend call with its inputs, run once through its attempts by PlayFabManager. It ends `completed` in every case,
// with `error` still set when the last attempt failed.
class BasePlayFabRequest : public Object {
public:
    bool completed = false;
    ServiceError error;
    int attempts = 0;

    void SetupRequestAttempt() {
        ++attempts;
        error = {};
    }
    void OnError(const ServiceError& failure) { error = failure; }
    virtual void OnComplete() { completed = true; }
};

// A call of a named server function.
class IPlayFabCloudScriptRequest : public BasePlayFabRequest {
public:
    virtual std::string_view GetFunctionName() const = 0;
    // Null for none. Every attempt sends the same.
    virtual const CloudScriptData* GetFunctionParams() = 0;
    // Must end with OnComplete. No data when the function gave back no object.
    virtual void OnResult(const CloudScriptData* data) = 0;
};

// T is what the answer is parsed into; the callback hears of it, or of nothing when the answer can't be parsed.
template <class T>
class BasePlayFabCloudScriptRequest : public IPlayFabCloudScriptRequest {
public:
    std::function<void(const T*)> successCallback;

    const CloudScriptData* GetFunctionParams() final {
        if (completed)
            return nullptr;
        if (!m_functionParams)
            m_functionParams = MakeFunctionParams();
        return &*m_functionParams;
    }
    void OnResult(const CloudScriptData* data) final {
        const std::optional<T> result = data ? Parse(*data) : std::nullopt;
        if (const auto callback = std::exchange(successCallback, nullptr))
            callback(result ? &*result : nullptr);
        OnComplete();
    }
    void OnComplete() final {
        successCallback = nullptr;
        m_functionParams.reset();
        completed = true;
    }

protected:
    virtual CloudScriptData MakeFunctionParams() const = 0;
    virtual std::optional<T> Parse(const CloudScriptData& data) const = 0;

private:
    std::optional<CloudScriptData> m_functionParams;
};

// A call of a client operation that takes a T1 and answers with a T2, handed to the callback as a T3.
template <class T1, class T2, class T3>
class BasePlayFabAPIRequest : public BasePlayFabRequest {
public:
    std::function<void(const T3&)> successCallback;

    const T1* GetFunctionParams() {
        if (completed)
            return nullptr;
        if (!m_functionParams)
            m_functionParams = MakeFunctionParams();
        return &*m_functionParams;
    }
    void OnResult(const T2& answer) {
        if (const auto callback = std::exchange(successCallback, nullptr))
            callback(Convert(answer));
        OnComplete();
    }
    void OnComplete() final {
        successCallback = nullptr;
        m_functionParams.reset();
        completed = true;
    }

protected:
    virtual T1 MakeFunctionParams() const = 0;
    virtual T3 Convert(const T2& answer) const = 0;

private:
    std::optional<T1> m_functionParams;
};

}  // namespace wendlow
