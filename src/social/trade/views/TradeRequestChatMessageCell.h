#pragma once

#include "engine/ui/Button.h"
#include "social/chat/views/ChatMessageCells.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

// A member's wish for a portrait, and the button that gives one.
class TradeRequestChatMessageCell : public BaseChatMessageCell {
public:
    static constexpr int DONATION_QUANTITY = 1;

    void Populate(std::shared_ptr<ChatMessageModel> cellData) override;
    void Refresh() override;
    void OnDonateButtonClicked();
    void OnInfoButtonClicked();

private:
    WENDLOW_DESCRIBE(TradeRequestChatMessageCell, (BaseChatMessageCell),
                     (defaultCellBackground, eventCellBackground, defaultTitleBackground, eventTitleBackground,
                      defaultNameColor, ownNameColor, tradeRequestSummaryText, rewardNameText, donateText,
                      receivedLabelText, cellBackgroundImage, titleBackgroundImage, rarityBackgroundImage, rewardImage,
                      eventIcon, investmentIcon, donateButton, receivedProgressBar))

    std::string defaultCellBackground;  // sprites
    std::string eventCellBackground;
    std::string defaultTitleBackground;
    std::string eventTitleBackground;
    Color defaultNameColor;
    Color ownNameColor;
    Ref<Label> tradeRequestSummaryText;
    Ref<Label> rewardNameText;
    Ref<Label> donateText;  // how many the player has
    Ref<Label> receivedLabelText;
    Ref<Image> cellBackgroundImage;
    Ref<Image> titleBackgroundImage;
    Ref<Image> rarityBackgroundImage;
    Ref<Image> rewardImage;
    Ref<Image> eventIcon;
    Ref<Image> investmentIcon;
    Ref<Button> donateButton;
    Ref<BaseProgressBarBehaviour> receivedProgressBar;
};

}  // namespace wendlow
