/*
 * Shows a narrator's messages one at a time in a speech bubble. `Populate` fills the panel and the
 * texts, grows the bubble and opens it to taps once it has grown. `OnClick` reports the message as
 * read, then either goes on to the next queued one through `ShowNext`, which calls `Populate`
 * again, or runs the close callback and closes. The side on which the bubble stands is kept from
 * one message to the next.
 */
#include "tutorial/NarratorDialog.h"

#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/time/TimeScaleManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tutorial/NarratorPanel.h"
#include "tutorial/NarratorSound.h"
#include "tutorial/NarratorTutorial.h"

namespace wendlow {

WENDLOW_REGISTER(NarratorDialog)
WENDLOW_METHOD(NarratorDialog, OnClick)

namespace {

constexpr std::string_view PAUSE = "Pause";

void Mirror(RectTransform& rect) {
    rect.SetScale(Vec2{-rect.GetScale().x, rect.GetScale().y});
}

}  // namespace

void NarratorDialog::Populate(Options newOptions) {
    m_options = std::move(newOptions);
    if (narratorPanel)
        narratorPanel->ShowNarrator(m_options.narratorOptions);
    // `Flip` toggles, so the option means a change of side from the message before, not a fixed
    // side.
    if (m_options.flipNarrator)
        Flip();
    SetText(messageText, m_options.message);
    SetText(continueText, "");
    if (m_options.pauseGame && !TimeScaleManager::instance().HasTimeScale(PAUSE))
        TimeScaleManager::instance().TryAddTimeScale(PAUSE, 0);
    m_growth.Cancel();
    if (m_options.tween) {
        GrowBubble(0);
        // Runs in real time: with `pauseGame` the time scale is 0, and a tween in game time
        // wouldn't get to `WaitForTap`, so taps would stay blocked.
        m_growth = Tween::Value(GetObject(), 0, 1, DISPLAY_MESSAGE_DELAY, [this](float scale) { GrowBubble(scale); })
                       .SetEase(Ease::OutExponential)
                       .SetRealTime()
                       .OnComplete([this] { WaitForTap(); });
    } else {
        WaitForTap();
    }
    // Only the first message gets its voice here; for later ones `ShowNext` plays it, and only
    // when the speaker changes.
    if (!m_hasAppeared && narratorPanel)
        PlayNarratorSound(*this, narratorPanel->options()->narratorName, true);
    m_hasAppeared = true;
}

// The whole bubble is mirrored, and within it what has to be read.
void NarratorDialog::Flip() {
    m_alignRight = !m_alignRight;
    if (narratorPanel) {
        Mirror(narratorPanel->GetRect());
        if (narratorPanel->nameContainer())
            Mirror(narratorPanel->nameContainer()->GetRect());
    }
    if (messageText)
        Mirror(messageText->GetRect());
    if (continueText)
        Mirror(continueText->GetRect());
}

// The sign of x holds the side: at scale 0.5 a bubble aligned right gets (-0.5, 0.5), any other
// (0.5, 0.5).
void NarratorDialog::GrowBubble(float scale) {
    if (messageBackground)
        messageBackground->GetRect().SetScale(Vec2{m_alignRight ? -scale : scale, scale});
}

void NarratorDialog::WaitForTap() {
    SetText(continueText, LocalizationManager::instance().GetText("TapToContinue"));
    m_allowClick = true;
}

void NarratorDialog::Queue(std::string message, std::optional<NarratorOptions> narratorOptions) {
    m_messageQueue.push_back({std::move(message), std::move(narratorOptions)});
}

void NarratorDialog::OnClick() {
    // Ignores taps while the bubble grows, and a second tap once closing has begun.
    if (!m_allowClick || IsClosing())
        return;
    if (m_options.tutorial)
        m_options.tutorial->CompleteCurrentStep();
    AudioManager::instance().PlayEffect("UI_Next");
    if (!m_messageQueue.empty())
        return ShowNext();
    // Reached only by a tap on the last message; a dialog that is closed in another way doesn't
    // run the callback.
    if (m_options.onCloseCallback)
        m_options.onCloseCallback();
    Close();
}

void NarratorDialog::ShowNext() {
    m_allowClick = false;
    Message next = std::move(m_messageQueue.front());
    m_messageQueue.pop_front();
    // The copy carries the pause, the tween, the tutorial and the callback over to the next
    // message. The names are compared before the new options replace the old: Quillet after Dorvan
    // flips, Dorvan in another mood doesn't.
    Options following = m_options;
    following.flipNarrator = m_options.narratorOptions && next.narratorOptions &&
                             m_options.narratorOptions->narratorName != next.narratorOptions->narratorName;
    following.message = std::move(next.text);
    following.narratorOptions = std::move(next.narratorOptions);
    if (following.flipNarrator)
        PlayNarratorSound(*this, following.narratorOptions->narratorName, true);
    Populate(std::move(following));
}

void NarratorDialog::OnUnstacked() {
    BaseDialog::OnUnstacked();
    if (narratorPanel && narratorPanel->narrator())
        narratorPanel->PlayNarrator();
}

// Closed dialogs are destroyed in game time, so the pause has to end before.
void NarratorDialog::OnClosed() {
    EndPause();
    BaseDialog::OnClosed();
}

void NarratorDialog::EndPause() {
    if (TimeScaleManager::exists() && TimeScaleManager::instance().HasTimeScale(PAUSE))
        TimeScaleManager::instance().TryRemoveTimeScale(PAUSE);
}

void NarratorDialog::OnDestroyed() {
    // The tween's callbacks hold `this`, so it has to stop before the dialog is gone.
    m_growth.Cancel();
    EndPause();
    BaseDialog::OnDestroyed();
}

}  // namespace wendlow
