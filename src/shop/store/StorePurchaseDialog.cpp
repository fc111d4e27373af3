#include "shop/store/StorePurchaseDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/IShopItemConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/store/IAPManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(StorePurchaseDialog)

void StorePurchaseDialog::Open(const StoreProduct& product, Answer answer) {
    auto* dialog = ViewManager::instance().StackDialog<StorePurchaseDialog>(false);
    if (!dialog)
        return answer(false);
    dialog->m_answer = std::move(answer);
    dialog->Fill(product);
}

void StorePurchaseDialog::Fill(const StoreProduct& product) {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto newOptions = std::make_shared<Options>();
    newOptions->messageText = texts.GetText("StorePurchaseDialog_Message");
    newOptions->acceptButtonText = texts.GetText("StorePurchaseDialog_Buy");
    newOptions->cancelButtonVisible = true;
    Populate(std::move(newOptions));

    const ShopItem item = IAPManager::instance().GetPendingItem();
    const Sprite* icon = item ? ShopItemUIHelper::GetIcon(item.get()) : nullptr;
    SetText(productText, item ? item->LocalizeName() : product.definition.id);
    SetActive(productIcon, icon != nullptr);
    if (icon)
        SetSprite(productIcon, icon);
    SetText(priceText, StringUtil::FormatPrice(product.isoCurrencyCode, product.localizedPrice));
}

void StorePurchaseDialog::OnAcceptButtonClick() {
    m_accepted = m_accepted || !IsClosing();
    ConfirmDialog::OnAcceptButtonClick();
}

void StorePurchaseDialog::Reply() {
    if (const Answer answer = std::exchange(m_answer, nullptr))
        answer(m_accepted);
}

void StorePurchaseDialog::OnClosed() {
    ConfirmDialog::OnClosed();
    Reply();
}

void StorePurchaseDialog::OnDestroyed() {
    ConfirmDialog::OnDestroyed();
    Reply();
}

}  // namespace wendlow
