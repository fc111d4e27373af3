#pragma once

#include "events/UserEventResult.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

// After a live event with leagues: from the player's league to the one that they have reached.
class UserEventCompletedTierUpdateDialog : public BaseDialog {
public:
    static constexpr float PREVIOUS_TIER_TIME = 1.2f;  // seconds that it stands there
    static constexpr float SWAP_TIME = 0.35f;

    // `onClosed` however it is closed.
    void Populate(const UserEventResult& result, std::function<void()> onClosed);
    void OnAcceptClick() { Close(); }
    void OnClosed() override;

private:
    WENDLOW_DESCRIBE(UserEventCompletedTierUpdateDialog, (BaseDialog),
                     (tierTrophyContainer, tierIcon, messageText, acceptButton))

    Routine PlayRankup();
    void ShowTier(int tier, std::string_view messageKey);
    std::string_view GetMessageKey() const;

    Ref<SceneObject> tierTrophyContainer;
    Ref<Image> tierIcon;
    Ref<Label> messageText;
    Ref<Button> acceptButton;
    UserEventResult m_result;
    std::function<void()> m_onClosed;
};

}  // namespace wendlow
