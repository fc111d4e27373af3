#include "content/localization/LocalizeText.h"

#include "content/localization/LocalizationManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(LocalizeText)

void LocalizeText::SetKey(std::string key) {
    localizationKey = std::move(key);
    OnStarted();
}

// The first picture in which the label is seen may come before the start.
void LocalizeText::OnCreated() {
    if (!localizationKey.empty() && LocalizationManager::exists() && LocalizationManager::instance().initialized)
        OnStarted();
}

void LocalizeText::OnStarted() {
    if (textfield && !localizationKey.empty())
        textfield->SetText(LocalizationManager::instance().GetText(localizationKey));
    else
        Log::Warning("Could not localize textfield");
}

}  // namespace wendlow
