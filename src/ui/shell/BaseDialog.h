#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class AsyncRequestHelper;
class BaseDialogFrame;
class CanvasGroup;

// The base of all dialogs. A dialog is made when it is opened, stands on the stack of DialogPanel, and is destroyed
// soon after it has closed. Features open theirs through DialogHelper.
//
// Its view file usually says style="dialog", which brings the frame, the tweens and the background.
class BaseDialog : public BaseViewBehaviour {
public:
    static constexpr float TWEEN_TIME = 0.15f;
    static inline Event<BaseDialog&> OnDialogClosed;  // any dialog, once it has left the stack
    static inline Event<BaseDialog&> OnDialogHidden;  // any dialog, when another one has taken its place

    SceneObject& root() const override;  // the frame's object if there is a frame
    void ReenableSelectableComponents() override;
    // On top again, after having been seen below another one all the time.
    virtual void OnUnstacked() {}
    // Shown; again after it was hidden.
    virtual void OnOpened();
    virtual void OnHidden();
    virtual void OnClosed();
    virtual void OnCloseButtonClick();
    virtual void OnBackgroundPanelClick();
    // Enter or the space bar: what is plainly meant. Speeches and celebrations go on by it.
    virtual void OnEnterKey();
    virtual void TrackNavEvent(std::string_view action, std::string_view subNavElementName = {},
                               std::string_view content = {});
    virtual void ClearRequestState();
    virtual void OnRequestTimeout(const std::string& requestName);
    virtual void DisplayTimeoutAlertDialog(const std::string& requestName);
    // While one that says no is on top, no other dialog opens.
    virtual bool AllowsDialogsAbove() const { return true; }
    // Whether the back key closes it, and with it all others.
    virtual bool HeedsBackKey() const { return true; }

    void Show(bool isUnstacking, bool isClosingActiveDialog);
    void Hide(bool forceTweenDisabled);
    // From now on the dialog takes no input and isn't the active one; asking again changes nothing, except that
    // `skipTween` ends a tween that runs.
    void Close(bool skipTween = false);
    bool IsClosing() const { return m_closing; }
    bool IsHidden() const { return m_hidden; }
    bool IsLeaving() const { return m_closing || m_hidden || m_hiding; }

    void SetTitleText(std::string_view title);
    void SetDefaultTitleText();
    void SetCloseButtonActive(bool active);
    void SetSpinnerActive(bool value);
    void HideContentPanel(bool hide);
    void DisableSelectableComponents(bool disableCloseButton, bool showSpinner);
    using BaseViewBehaviour::DisableSelectableComponents;
    void SetAnalyticNavElementName(std::string_view navElementName) { m_navElementName = navElementName; }
    // While a request is under way: the spinner in place of the content, until ClearRequestState or a time-out.
    void SetRequestState(std::string_view requestType);
    void OnBackgroundPanelPress();
    BaseDialogFrame* frame() const { return m_frame; }

    void OnDestroyed() override;

protected:
    WENDLOW_DESCRIBE(BaseDialog, (BaseViewBehaviour),
                     (xPositionOffset, yPositionOffset, maxWidth, maxHeight, tweenDisabled, frameTemplate, titleText,
                      closeButton, lowerButtonPanel, isBackgroundClickDisabled, closeOnPress, muteSound,
                      shownWhileLoading, backgroundEnabled, fadeInBackground, backgroundColor))
    friend class BaseDialogFrame;
    friend class DialogPanel;

    float xPositionOffset = 0, yPositionOffset = 0;  // used only with a maxHeight
    float maxWidth = 0, maxHeight = 0;               // 0: no limit
    bool tweenDisabled = true;
    OptionalRef<SceneObject> frameTemplate;
    OptionalRef<Label> titleText;  // title and close button of a dialog without a frame
    OptionalRef<Button> closeButton;
    OptionalRef<SceneObject> lowerButtonPanel;
    bool isBackgroundClickDisabled = false;
    bool closeOnPress = false;
    bool muteSound = false;
    bool shownWhileLoading = false;  // others wait until the views stand
    bool backgroundEnabled = true;
    bool fadeInBackground = false;
    Color backgroundColor{0, 0, 0, 199};

private:
    void GuardPrices();  // once it is shown
    Routine PausePricesUnderFinger();
    void PopIn(float delay);
    void PopOut(void (BaseDialog::*complete)());
    void FinishClosing();
    void StopTween();
    void PlaceBackground() const;

    Ref<BaseDialogFrame> m_frame;
    Ref<AsyncRequestHelper> m_requestHelper;
    std::string m_navElementName;
    Tween m_tween;
    bool m_opening = false;
    bool m_hiding = false;
    bool m_hidden = false;
    bool m_closing = false;
    bool m_closed = false;
};

}  // namespace wendlow
