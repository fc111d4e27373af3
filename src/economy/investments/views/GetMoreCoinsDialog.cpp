#include "economy/investments/views/GetMoreCoinsDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/PlainText.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/DeepLinkHelper.h"

namespace wendlow {

WENDLOW_REGISTER(GetMoreCoinsDialog)
WENDLOW_METHOD(GetMoreCoinsDialog, ClickedEarnCoins)
WENDLOW_METHOD(GetMoreCoinsDialog, ClickedShopNow)

void GetMoreCoinsDialog::Populate(double requiredCoins) {
    SetDefaultTitleText();
    std::string text = LocalizationManager::instance().GetText("earn_more_coins");
    PlainText::ReplaceAll(text, "{0}", StringUtil::Abbreviate(requiredCoins));
    SetText(title, text);
    SetActive(shopButton, DeepLinkHelper::CanLinkToShop());
}

void GetMoreCoinsDialog::ClickedEarnCoins() {
    Close();
}

void GetMoreCoinsDialog::ClickedShopNow() {
    const std::string category = PrestigeManager::instance().GetTrackedResourceShopCategoryName();
    DeepLinkHelper::LoadShopScreen(DeepLinkHelper::CanLinkToShop(category) ? category : std::string());
    Close();
}

}  // namespace wendlow
