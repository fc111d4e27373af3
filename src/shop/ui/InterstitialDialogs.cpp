#include "shop/ui/InterstitialDialogs.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/SubscriptionCells.h"

namespace wendlow {

WENDLOW_REGISTER(SmartCategoryInterstitialDialog)
WENDLOW_REGISTER(SubscriptionCategoryInterstitialDialog)

// --- Sales ---

void SmartCategoryInterstitialDialog::OnCreated() {
    ConfirmDialog::OnCreated();
    s_latest = Ref<SmartCategoryInterstitialDialog>(this);
    connections += ShopManager::purchaseCompleteEvent.Subscribe([this](const ShopItem& item) {
        if (m_dialogOptions && item && item == m_dialogOptions->shopItemConfig)
            Close(true);
    });
}

void SmartCategoryInterstitialDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    m_dialogOptions = std::dynamic_pointer_cast<Options>(newOptions);
    if (!m_dialogOptions) {
        Log::Warning("Cannot set rewards; options is not set or it is not of type Options");
        return;
    }
    SetTitleText(m_dialogOptions->titleText.value_or(""));
    if (!m_dialogOptions->shopItemConfig) {
        Log::Warning("Cannot set rewards to grant; shopItemConfig is not set");
        return;
    }
    if (shopItemContainer && saleShopItemTemplate) {
        shopItemContainer->DestroyChildrenNow();
        m_shopItemCell = ViewLibrary::Copy(*saleShopItemTemplate, shopItemContainer);
        SaleShopItemCell::DisplayOptions display;
        display.forceActiveStatus = true;
        display.showExpiredTimer = true;
        display.bannerText = m_dialogOptions->bannerText;
        m_shopItemCell->Populate(m_dialogOptions->shopItemConfig, display);
    }
    SetActive(shopItemContainer, m_shopItemCell != nullptr);
}

bool SmartCategoryInterstitialDialog::IsOffering(const IShopItemConfig& item) {
    return s_latest && !s_latest->IsClosing() && s_latest->m_dialogOptions &&
           s_latest->m_dialogOptions->shopItemConfig.get() == &item;
}

void SmartCategoryInterstitialDialog::OnTick(float deltaTime) {
    ConfirmDialog::OnTick(deltaTime);
    if (!m_shopItemCell)
        return;
    if (!m_updateTimer.Passes(deltaTime))
        return;
    m_shopItemCell->Refresh();
}

void SmartCategoryInterstitialDialog::TrackNavEvent(std::string_view action, std::string_view subNavElementName,
                                                    std::string_view content) {
    std::string itemAndContext;
    if (content.empty() && m_dialogOptions) {
        const ShopItem& item = m_dialogOptions->shopItemConfig;
        itemAndContext = (item ? item->GetName() : "Missing") + ":" + m_dialogOptions->context;
        content = itemAndContext;
    }
    ConfirmDialog::TrackNavEvent(action, subNavElementName, content);
}

// --- Subscriptions ---

void SubscriptionCategoryInterstitialDialog::OnCreated() {
    ConfirmDialog::OnCreated();
    m_subscriptionCategoryConfig = ShopManager::instance().GetShopCategoryConfig(ShopCategory::SUBSCRIPTION);
    // Once the player has a new one, the title that the old one is over would be wrong.
    connections += SubscriptionManager::subscriptionModifiedEvent.Subscribe([this](const SubscriptionConfig& changed) {
        if (SubscriptionManager::instance().IsSubscriptionActive(&changed))
            SetTitleText(
                LocalizationManager::instance().GetPrefixedText("ShopCategoryTitle_", ShopCategory::SUBSCRIPTION));
    });
}

void SubscriptionCategoryInterstitialDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    auto subscriptions = std::dynamic_pointer_cast<Options>(newOptions);
    if (!subscriptions) {
        Log::Error("Failed to populate SubscriptionCategoryInterstitialDialog, options was null or incorrect type.");
        return;
    }
    ConfirmDialog::Populate(std::move(newOptions));
    m_dialogOptions = std::move(subscriptions);
    if (shopItemContainer && subscriptionShopCategoryCellTemplate) {
        shopItemContainer->DestroyChildrenNow();
        m_shopCategoryCell = ViewLibrary::Copy(*subscriptionShopCategoryCellTemplate, shopItemContainer);
        SubscriptionShopCategoryCell::Options offers;
        offers.shopCategoryConfig = m_subscriptionCategoryConfig;
        offers.showTitleBar = false;
        offers.subscriptionGroupFilter = [groups = m_dialogOptions->subscriptionGroupsToShow](std::string_view group) {
            return !group.empty() && (groups.empty() || std::ranges::count(groups, group) > 0);
        };
        m_shopCategoryCell->Populate(offers);
    }
    SetActive(shopItemContainer, m_shopCategoryCell != nullptr);
}

void SubscriptionCategoryInterstitialDialog::OnTick(float deltaTime) {
    ConfirmDialog::OnTick(deltaTime);
    if (!m_shopCategoryCell)
        return;
    if (!m_updateTimer.Passes(deltaTime))
        return;
    m_shopCategoryCell->Refresh();
    if (!ShopCategoryUIHelper::IsActiveShopCategory(m_subscriptionCategoryConfig.get()) ||
        m_shopCategoryCell->CountShownOffers() == 0)
        Close(true);
}

void SubscriptionCategoryInterstitialDialog::TrackNavEvent(std::string_view action, std::string_view subNavElementName,
                                                           std::string_view content) {
    std::string groupsAndContext;
    if (content.empty() && m_dialogOptions) {
        for (const std::string& group : m_dialogOptions->subscriptionGroupsToShow)
            groupsAndContext += (groupsAndContext.empty() ? "" : ",") + group;
        if (groupsAndContext.empty())
            groupsAndContext = "AllSubscriptionGroups";
        groupsAndContext += ":" + m_dialogOptions->context;
        content = groupsAndContext;
    }
    ConfirmDialog::TrackNavEvent(action, subNavElementName, content);
}

}  // namespace wendlow
