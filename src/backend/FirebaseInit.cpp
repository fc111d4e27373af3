#include "backend/FirebaseInit.h"

#include "backend/CrashlyticsManager.h"
#include "backend/publisher/HalvestaManager.h"
#include "core/session/SessionManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

void FirebaseInit::OnCreated() {
    HalvestaManager::firebaseInstance = nullptr;
    Platform::Current().push.CheckDependencies(this, [this](const Outcome<std::string>& status) {
        OnDependenciesChecked(status ? *status : status.Error().name);
    });
}

void FirebaseInit::OnDependenciesChecked(const std::string& status) {
    if (status != "Available") {
        Log::Error("Could not resolve all Firebase dependencies: " + status);
        return;
    }
    HalvestaManager::firebaseInstance = &Platform::Current().crashReporter;
    CrashlyticsManager::instance().SetKeyValue("sessionId", SessionManager::sessionId());
    connections += Log::MessageEvent().Subscribe([](const std::string& message, LogKind kind) {
        if (kind == LogKind::Exception)
            CrashlyticsManager::instance().LogException(message);
    });
    Log::Info("Firebase is installed");
    StartMessaging();
}

void FirebaseInit::StartMessaging() {
    PushService& push = Platform::Current().push;
    connections += push.tokenEvent.Subscribe([](const std::string& token) { SessionManager::fcmToken = token; });
    connections += push.messageEvent.Subscribe(
        [](const std::string& sender) { Log::Info("Received a new message from: " + sender); });
}

}  // namespace wendlow
