#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "tutorial/Narrator.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class NarratorPanel;
class NarratorTutorial;

struct NarratorDialogOptions {
    std::string message;
    std::optional<NarratorOptions> narratorOptions;
    bool flipNarrator = false;  // this message stands on the other side
    bool pauseGame = false;     // until the dialog is gone
    bool tween = true;
    Ref<NarratorTutorial> tutorial;  // is told of each message that was read
    std::function<void()> onCloseCallback;
};

// A narrator tells something, one speech bubble after the other; a tap leads on.
class NarratorDialog : public BaseDialog {
public:
    using Options = NarratorDialogOptions;
    static constexpr float DISPLAY_MESSAGE_DELAY = 0.3f;

    void Populate(Options newOptions);
    // What he says next.
    void Queue(std::string message, std::optional<NarratorOptions> narratorOptions);
    void OnClick();
    void OnBackgroundPanelClick() override { OnClick(); }
    void OnUnstacked() override;
    void OnClosed() override;
    bool HeedsBackKey() const override { return false; }

    void OnDestroyed() override;

private:
    WENDLOW_DESCRIBE(NarratorDialog, (BaseDialog), (narratorPanel, messageBackground, messageText, continueText))

    static void EndPause();
    void Flip();
    void GrowBubble(float scale);
    void WaitForTap();
    void ShowNext();

    OptionalRef<NarratorPanel> narratorPanel;
    OptionalRef<SceneObject> messageBackground;
    OptionalRef<Label> messageText;
    OptionalRef<Label> continueText;

    Options m_options;
    struct Message {
        std::string text;
        std::optional<NarratorOptions> narratorOptions;
    };
    std::deque<Message> m_messageQueue;
    Tween m_growth;
    bool m_allowClick = false;
    bool m_alignRight = false;
    bool m_hasAppeared = false;
};

}  // namespace wendlow
