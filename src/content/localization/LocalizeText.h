#pragma once

#include "engine/ui/Label.h"

namespace wendlow {

// Fills a label from one key: <Label style="localized" localizationKey="Accept"/>
class LocalizeText : public Component {
public:
    void SetKey(std::string key);
    void OnCreated() override;
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(LocalizeText, (Component), (textfield, localizationKey))

    Ref<Label> textfield;
    std::string localizationKey;
};

}  // namespace wendlow
