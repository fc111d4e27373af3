#pragma once

#include <string_view>

#include "engine/scene/Component.h"

namespace wendlow {

// Finds out at the start whether crash reports and push messages work on this device, and takes in the push token.
class FirebaseInit : public Component {
public:
    // The player's flag that a tutorial sets when it asks for the right to notify.
    static constexpr std::string_view FirebaseAutoInit = "FirebaseAutoInit";

    void OnCreated() override;

private:
    void OnDependenciesChecked(const std::string& status);
    void StartMessaging();
};

}  // namespace wendlow
