#include "shop/ads/UserConsentMessagingManager.h"

#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "platform/Platform.h"
#include "platform/ads/AdService.h"

namespace wendlow {

WENDLOW_SINGLETON(UserConsentMessagingManager)

namespace {

ConsentService& Consent() {
    return *Platform::Current().consent;
}

// False for an error, which is logged.
bool Check(const ServiceError& error) {
    if (error)
        Log::Error("The player could not be asked for his consent: " + error.message);
    return !error;
}

}  // namespace

void UserConsentMessagingManager::OnCreated() {
    GetObject().KeepAcrossLoads();
}

void UserConsentMessagingManager::CheckUserConsentStatus(Callback finishedCallback) {
    UserConsentMessagingManager& self = instance();
    self.m_completionCallback = std::move(finishedCallback);
    Log::Info("Requesting consent status");
    Consent().Update(&self, [&self](const ServiceError& error) {
        if (!Check(error))
            return self.DelayedPrivacyOptions(false);
        Log::Info("Attempting consent form display");
        Consent().ShowFormIfRequired(
            &self, [&self](const ServiceError& formError) { self.DelayedPrivacyOptions(Check(formError)); });
    });
}

bool UserConsentMessagingManager::HasUserGrantedConsent() {
    return Consent().CanRequestAds();
}

void UserConsentMessagingManager::ResetConsent() {
    Consent().Reset();
    PlayerPrefsHelper::DeleteKey(PRIVACY_OPTIONS_SEEN, true);
}

// The player is asked only once on each device.
bool UserConsentMessagingManager::ShouldShowPrivacyOptions() const {
    return Consent().ArePrivacyOptionsRequired() && PlayerPrefsHelper::GetInt(PRIVACY_OPTIONS_SEEN) == 0;
}

void UserConsentMessagingManager::DelayedPrivacyOptions(bool consentSuccess) {
    StartRoutine(AskForPrivacyOptions(consentSuccess));
}

Routine UserConsentMessagingManager::AskForPrivacyOptions(bool consentSuccess) {
    if (ShouldShowPrivacyOptions()) {
        co_await WaitRealSeconds(1);
        DisplayPrivacyOptions();
    } else {
        Log::Info("Privacy options not required");
        ReportSuccess(consentSuccess);
    }
}

void UserConsentMessagingManager::DisplayPrivacyOptions() {
    Log::Info("Displaying privacy options");
    Consent().ShowPrivacyOptions(this, [this](const ServiceError& error) {
        const bool success = Check(error);
        if (success)
            PlayerPrefsHelper::SetInt(PRIVACY_OPTIONS_SEEN, 1, true);
        ReportSuccess(success);
    });
}

void UserConsentMessagingManager::ReportSuccess(bool success) {
    if (const Callback callback = std::exchange(m_completionCallback, nullptr))
        callback(success);
}

}  // namespace wendlow
