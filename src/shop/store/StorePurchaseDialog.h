#pragma once

#include "platform/store/StoreClient.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// The purchase sheet of a store that has none of its own. That is the store for trying out, and it says so.
class StorePurchaseDialog : public ConfirmDialog {
public:
    using Answer = std::function<void(bool accepted)>;

    // Always answers: no, when the dialog can't open or is closed by any road but the purchase.
    static void Open(const StoreProduct& product, Answer answer);

    void OnAcceptButtonClick() override;
    void OnClosed() override;
    void OnDestroyed() override;

private:
    WENDLOW_DESCRIBE(StorePurchaseDialog, (ConfirmDialog), (productText, productIcon, priceText))

    void Fill(const StoreProduct& product);
    void Reply();

    Ref<Label> productText;
    Ref<Image> productIcon;
    Ref<Label> priceText;

    Answer m_answer;
    bool m_accepted = false;
};

}  // namespace wendlow
