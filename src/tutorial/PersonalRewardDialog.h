#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// The welcome present of the workshop where things are crafted.
class PersonalRewardDialog : public BaseDialog {
public:
    static constexpr std::string_view PERSONAL_REWARD_DESCRIPTION_KEY = "personal_reward_description";

    void Populate();
    Button* GetCollectButton() const { return collectButton; }

private:
    WENDLOW_DESCRIBE(PersonalRewardDialog, (BaseDialog), (collectButton, tokenIcon, messageText))

    Ref<Button> collectButton;
    OptionalRef<Image> tokenIcon;
    OptionalRef<Label> messageText;
};

}  // namespace wendlow
