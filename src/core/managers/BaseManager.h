#pragma once

#include "core/managers/Singleton.h"

namespace wendlow {

class IManager {
public:
    virtual ~IManager() = default;
    virtual void SetDirty() = 0;
    virtual void SetDontDestroyOnLoad() = 0;
    virtual bool GetDontDestroyOnLoad() const = 0;
};

// The base of all managers. By convention a manager offers some of these public routines, which the start-up, restart
// and mode-switch lists run by name:
//     Routine PreInitialize();          loads the configuration and the tables made of it
//     Routine Initialize();             builds the state from configuration and player state; begins with
//                                       `if (!BeginInitialize()) co_return;`
//     Routine PreReset(bool);           prepares the views for a coming reset
//     Routine Reset(bool initialize);   only where a restart has to clear more than `initialized`; ends with
//                                       `co_await ContinueReset(initialize);`
// A manager that lacks its configuration logs that and returns, so that the lists go on.
template <class T>
class BaseManager : public Singleton<T>, public IManager {
public:
    bool initialized = false;

    void SetDirty() override {}
    void SetDontDestroyOnLoad() override {
        this->GetObject().KeepAcrossLoads();
        m_dontDestroyOnLoad = true;
    }
    bool GetDontDestroyOnLoad() const override { return m_dontDestroyOnLoad; }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }

protected:
    // Marks the manager initialized; false, with a warning, when it already was.
    bool BeginInitialize();
    Routine ContinueReset(bool initialize) {
        initialized = false;
        T& self = static_cast<T&>(*this);
        if constexpr (requires { self.Initialize(); })
            return initialize ? self.Initialize() : PreInitializeAgain(self);
        else
            return {};
    }

private:
    static Routine PreInitializeAgain(T& self) {
        if constexpr (requires { self.PreInitialize(); })
            return self.PreInitialize();
        else
            return {};
    }

    bool m_dontDestroyOnLoad = false;
};

void WarnAlreadyInitialized(const Object& manager);

template <class T>
bool BaseManager<T>::BeginInitialize() {
    if (initialized)
        WarnAlreadyInitialized(*this);
    return !std::exchange(initialized, true);
}

}  // namespace wendlow
