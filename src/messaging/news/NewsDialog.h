#pragma once

#include "messaging/news/NewsManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class PagingView;
class Toggle;

// A page: a message with its picture.
class NewsDialogCell : public BaseBehaviour {
public:
    void Populate(const NewsMessageConfig& message);

private:
    WENDLOW_DESCRIBE(NewsDialogCell, (BaseBehaviour), (bannerImage, bodyText))

    Ref<Image> bannerImage;
    Ref<Label> bodyText;
};

// Messages, one a page. Whoever sees a page has seen the message.
class NewsDialog : public BaseDialog {
public:
    void Populate(const NewsMessages& messages);
    void OnContinueButtonClick();
    void OnEnterKey() override { OnContinueButtonClick(); }
    void OnLinkButtonClick();
    void OnPreviousButtonClick();
    void OnNextButtonClick();
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(NewsDialog, (BaseDialog),
                     (pageScroller, pageTemplate, pagePanel, dots, dotTemplate, previousButton, nextButton, linkButton,
                      linkButtonText))

    void OnPageChangeStart();
    void OnPageChangeEnd(int page);

    Ref<PagingView> pageScroller;
    Ref<NewsDialogCell> pageTemplate;
    Ref<SceneObject> pagePanel;
    Ref<SceneObject> dots;
    Ref<Toggle> dotTemplate;
    Ref<Button> previousButton;
    Ref<Button> nextButton;
    Ref<Button> linkButton;
    Ref<Label> linkButtonText;

    NewsMessages m_messages;
    NewsMessage m_currentMessage;
};

}  // namespace wendlow
