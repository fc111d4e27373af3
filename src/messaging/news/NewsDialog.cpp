#include "messaging/news/NewsDialog.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/logging/LogManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/views/ViewLibrary.h"
#include "messaging/inbox/InboxDialog.h"
#include "messaging/news/NewsDialogs.h"
#include "platform/Platform.h"
#include "shop/ShopManager.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(NewsDialog)
WENDLOW_REGISTER(NewsDialogCell)
WENDLOW_METHOD(NewsDialog, OnContinueButtonClick)
WENDLOW_METHOD(NewsDialog, OnLinkButtonClick)
WENDLOW_METHOD(NewsDialog, OnPreviousButtonClick)
WENDLOW_METHOD(NewsDialog, OnNextButtonClick)

namespace {

constexpr std::string_view ORIGIN = "NewsDialog";

std::string GetTextOr(const std::string& key, const char* fallbackKey) {
    return LocalizationManager::instance().GetText(key.empty() ? fallbackKey : key);
}

void FollowLink(const NewsMessageConfig& message) {
    const std::string& target = message.deepLinkTarget;
    if (target == "Inbox")
        ViewManager::instance().OpenDialog<InboxDialog>(true);
    else if (ShopManager::instance().GetShopCategoryConfig(target))
        DeepLinkHelper::LoadShopScreen(target);
    else if (!target.empty())
        DeepLinkHelper::LoadScreenByName(target);
    else if (!message.externalLinkURL.empty())
        Platform::Current().device.OpenAddress(message.externalLinkURL);
    else
        Log::Warning("No link found for news message " + message.messageID);
}

}  // namespace

// --- A message ---

void NewsDialogCell::Populate(const NewsMessageConfig& message) {
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(bodyText,
            texts.HasText(message.messageBodyKey) ? texts.GetText(message.messageBodyKey) : message.messageBodyKey);
    const SpriteManager& sprites = SpriteManager::instance();
    const Sprite* banner = sprites.LoadSprite(message.bannerAssetName);
    SetActive(bannerImage, banner && banner != sprites.missingSprite);
    SetSprite(bannerImage, banner);
}

// --- All of them ---

void NewsDialog::OnCreated() {
    BaseDialog::OnCreated();
    pageScroller->onPageChangeStart.Add([this] { OnPageChangeStart(); });
    pageScroller->onPageChangeEnd.Add([this](int page) { OnPageChangeEnd(page); });
}

void NewsDialog::Populate(const NewsMessages& messages) {
    m_messages = messages;
    for (const NewsMessage& message : m_messages) {
        NewsDialogCell* page = ViewLibrary::Copy(*pageTemplate, pageScroller->GetContent());
        page->Populate(*message);
        pageScroller->AddPage(page->GetObject());
        pageScroller->AddBullet(*ViewLibrary::Copy(*dotTemplate, dots));
    }
    SetActive(pagePanel, m_messages.size() > 1);
    OnPageChangeEnd(0);
}

void NewsDialog::OnPageChangeStart() {
    SetTitleText({});
    SetActive(linkButton, false);
}

void NewsDialog::OnPageChangeEnd(int page) {
    if (page < 0 || page >= static_cast<int>(m_messages.size()))
        return;
    m_currentMessage = m_messages[static_cast<size_t>(page)];
    SetTitleText(GetTextOr(m_currentMessage->messageTitleKey, "News"));
    SetActive(linkButton, m_currentMessage->HasLink());
    SetText(linkButtonText, GetTextOr(m_currentMessage->linkButtonTextKey, "NewsLinkButton"));
    SetInteractable(previousButton, page > 0);
    SetInteractable(nextButton, page + 1 < static_cast<int>(m_messages.size()));
    NewsManager::instance().SetUserHasSeenMessage(m_currentMessage);
    AnalyticsHelper::TrackNavActionEvent(ORIGIN, {}, {}, "impression", m_currentMessage->messageID);
}

void NewsDialog::OnPreviousButtonClick() {
    pageScroller->SetPage(pageScroller->GetPage() - 1);
}

void NewsDialog::OnNextButtonClick() {
    pageScroller->SetPage(pageScroller->GetPage() + 1);
}

void NewsDialog::OnContinueButtonClick() {
    LogManager::instance().AddBreadcrumb("NewsDialog:OnContinueButtonClick");
    Close();
}

void NewsDialog::OnLinkButtonClick() {
    const NewsMessage message = m_currentMessage;
    if (!message)
        return;
    LogManager::instance().AddBreadcrumb("NewsDialog:OnLinkButtonClick");
    AnalyticsHelper::TrackNavActionEvent(ORIGIN, "LinkButton", {}, "clicked", message->messageID);
    Close();
    FollowLink(*message);
}

namespace DialogHelper {

NewsDialog* DisplayNewsDialog(const NewsMessages& messages, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<NewsDialog>(hideCurrentDialog, messages);
}

}  // namespace DialogHelper

}  // namespace wendlow
