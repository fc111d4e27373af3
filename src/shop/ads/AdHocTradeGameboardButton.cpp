/*
 * Answers a tap on the trade button by stacking a confirm dialog for the current offer, its title
 * and message filled in from the offer's own texts, and then tells the listeners. Without an offer
 * a tap does nothing.
 */
#include "shop/ads/AdHocTradeGameboardButton.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "shop/ads/AdHocOfferConfigs.h"
#include "shop/ads/AdHocOfferDialogs.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(AdHocTradeGameboardButton)
WENDLOW_METHOD(AdHocTradeGameboardButton, OnClick)

void AdHocTradeGameboardButton::OnClick() {
    if (!m_offerConfig)
        return;
    // StackDialog may give no dialog; the filling is skipped then, but the event below is still
    // raised.
    if (auto* dialog = ViewManager::instance().StackDialog<AdHocTradeConfirmDialog>(true)) {
        const LocalizationManager& texts = LocalizationManager::instance();
        const OrderedMap<std::string, std::string> replacements{
            {"resource1", m_offerConfig->LocalizeCostName()},
            {"resource2", m_offerConfig->LocalizeRewardName()},
            {"cost", m_offerConfig->LocalizeCostDescription(1)},
            {"reward", m_offerConfig->LocalizeRewardDescription(1)}};
        auto options = std::make_shared<ConfirmDialog::Options>();
        options->titleText = texts.GetPrefixedText("ConfirmTitle_", "AdHocTradeConfirmDialog", replacements);
        options->messageText = texts.GetPrefixedText("ConfirmMessage_", "AdHocTradeConfirmDialog", replacements);
        options->closeButtonVisible = true;
        // The options are moved into the dialog, so the local pointer is empty afterwards and must
        // not be used.
        dialog->Populate(std::move(options), m_offerConfig);
    }
    onAdHocTradeButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
