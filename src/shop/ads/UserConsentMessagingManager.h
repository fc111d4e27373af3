#pragma once

#include <functional>
#include <string_view>

#include "core/managers/Singleton.h"

namespace wendlow {

// Asks players what ads may know of them, where the consent service says that they must be asked.
class UserConsentMessagingManager : public Singleton<UserConsentMessagingManager> {
public:
    using Callback = std::function<void(bool success)>;
    static constexpr std::string_view PRIVACY_OPTIONS_SEEN = "privacyOptionsSeenKey";

    // The callback may be empty. One that still waits is replaced and never called.
    static void CheckUserConsentStatus(Callback finishedCallback);
    static bool HasUserGrantedConsent();
    // Everything will be asked again.
    static void ResetConsent();

    bool ShouldShowPrivacyOptions() const;
    void DisplayPrivacyOptions();
    void DelayedPrivacyOptions(bool consentSuccess);

    void OnCreated() override;

private:
    Routine AskForPrivacyOptions(bool consentSuccess);
    void ReportSuccess(bool success);

    Callback m_completionCallback;
};

}  // namespace wendlow
