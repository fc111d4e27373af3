#include "backend/CrashlyticsManager.h"

#include "backend/publisher/HalvestaManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_SINGLETON(CrashlyticsManager)

bool CrashlyticsManager::CheckInitialized() const {
    return HalvestaManager::firebaseInstance && IsSwitchedOn();
}

void CrashlyticsManager::Log(std::string_view message) {
    if (CheckInitialized())
        HalvestaManager::firebaseInstance->Log(message);
}

void CrashlyticsManager::LogException(std::string_view message) {
    if (CheckInitialized())
        HalvestaManager::firebaseInstance->LogException(message);
}

void CrashlyticsManager::SetKeyValue(std::string_view key, std::string_view value) {
    if (CheckInitialized())
        HalvestaManager::firebaseInstance->SetKey(key, value);
}

void CrashlyticsManager::SetUserIdentifier(std::string_view identifier) {
    if (CheckInitialized())
        HalvestaManager::firebaseInstance->SetUserId(identifier);
}

}  // namespace wendlow
