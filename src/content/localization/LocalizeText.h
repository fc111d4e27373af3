#pragma once

#include "engine/ui/Label.h"

namespace wendlow {

// Fills a label from one key when it is first shown: <Label with="LocalizeText" localizationKey="Accept"/>
class LocalizeText : public Component {
public:
    void SetKey(std::string key);
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(LocalizeText, (Component), (textfield, localizationKey))

    Ref<Label> textfield;
    std::string localizationKey;
};

}  // namespace wendlow
