/*
 * Teaches by letting a narrator speak. `Teach` waits for the delay, the configured dialog and a
 * free view, then `DisplayNarratorDialog` opens a dialog with the first unread step and queues the
 * later ones. The dialog counts read messages through `CompleteCurrentStep`, and its close
 * callback finishes the tutorial as tracked. `EndWithNarrator` deals with a dialog that closes
 * without that callback and finishes untracked. The variants for live events and the story change
 * the texts and speaker, or what happens at the end.
 */
#include "tutorial/NarratorTutorial.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(NarratorTutorial)
WENDLOW_REGISTER(UserEventTutorial)
WENDLOW_REGISTER(StoryTutorial)

namespace {

constexpr double WAIT_INTERVAL = 0.1;

}  // namespace

// Where the configuration names nobody, the host of the live event speaks.
NarratorOptions NarratorTutorial::GetSpeaker(int step) const {
    const std::vector<NarratorOptions>& speakers = config()->narratorOptions;
    // Steps count from 1, and a step past the list takes the last speaker: with two speakers,
    // steps 1, 2 and 3 get entries 0, 1 and 1. The list must not be empty, which
    // `DisplayNarratorDialog` checks before it calls this.
    NarratorOptions speaker =
        speakers[static_cast<size_t>(std::clamp(step - 1, 0, static_cast<int>(speakers.size()) - 1))];
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    if (event && speaker.narratorName.empty())
        speaker.narratorName = event->narratorName;
    return speaker;
}

Routine NarratorTutorial::Initialize() {
    co_await Teach();
    co_await EndWithNarrator();
}

Routine NarratorTutorial::EndWithNarrator() {
    if (!IsNarratorSpeaking())
        co_return;
    co_await WaitUntil([this] { return !IsNarratorSpeaking(); });
    OnFinished(false);
}

Routine NarratorTutorial::Teach() {
    co_await WaitForDelay();
    // This doesn't block the tutorial's own wait below: `IsInescapable` of this class also asks
    // for a speaking narrator, and none speaks yet.
    initialized = true;
    co_await WaitForDisplayedDialog();
    co_await WaitUntil([] {  // two narrators don't speak at once
        const ViewManager& views = ViewManager::instance();
        return views.CanOpenDialog() && !TutorialManager::instance().IsAnyTutorialInescapable() &&
               !views.IsActiveDialog<NarratorDialog>();
    });
    DisplayNarratorDialog();
}

Routine NarratorTutorial::WaitForDelay() {
    if (config() && config()->delay > 0)
        co_await WaitSeconds(config()->delay);
}

Routine NarratorTutorial::WaitForDisplayedDialog() {
    while (config() && !config()->displayedDialogName.empty() &&
           !ViewManager::instance().IsActiveDialog(config()->displayedDialogName))
        co_await WaitSeconds(WAIT_INTERVAL);
}

Routine NarratorTutorial::WaitForDisplayedScreen() {
    while (config() && !config()->displayedDialogName.empty() &&
           !ViewManager::instance().IsActiveScreen(config()->displayedDialogName))
        co_await WaitSeconds(WAIT_INTERVAL);
}

bool NarratorTutorial::IsNarratorSpeaking() const {
    return m_narratorDialog && !m_narratorDialog->IsClosing();
}

void NarratorTutorial::DisplayNarratorDialog(std::string_view localizationKey, Replacements replacements) {
    const TutorialConfig* const tutorial = config();
    // Goes on after what was read: with 2 of 5 steps completed, the dialog opens with step 3 and
    // queues 4 and 5. If step 3 is refused, nothing opens; a refused later step is just left out.
    const int first = narratorStepsCompleted + 1;
    if (!tutorial || first > tutorial->narratorSteps || IsNarratorSpeaking() || !CanShowNarratorStep(first))
        return;
    if (tutorial->narratorOptions.empty())
        return Log::Warning("Cannot display narrator dialog; narrator options are null or empty.");
    // With the key "Intro", step 2 is looked up as "Intro_2" under the prefix "TutorialMessage_".
    const std::string key(localizationKey.empty() ? std::string_view(tutorial->name) : localizationKey);
    const auto getMessage = [&](int step) {
        return LocalizationManager::instance().GetPrefixedText("TutorialMessage_", key + "_" + std::to_string(step),
                                                               replacements);
    };
    NarratorDialogOptions options;
    options.message = getMessage(first);
    options.narratorOptions = GetSpeaker(first);
    options.tutorial = this;
    // Holds a `Ref` because the dialog may outlive the tutorial. The callback runs before the
    // dialog starts to close, so the field has to be cleared first; otherwise
    // `OnNarratorDialogClose` would still find the narrator speaking and couldn't open another
    // dialog.
    options.onCloseCallback = [self = Ref<NarratorTutorial>(this)] {
        if (!self)
            return;
        self->m_narratorDialog = nullptr;
        self->OnNarratorDialogClose();
    };
    m_narratorDialog = DialogHelper::DisplayNarratorDialog(options, !tutorial->stackDialog);
    for (int step = first + 1; m_narratorDialog && step <= tutorial->narratorSteps; ++step)
        if (CanShowNarratorStep(step))
            m_narratorDialog->Queue(getMessage(step), GetSpeaker(step));
}

void NarratorTutorial::OnNarratorDialogClose() {
    OnFinished(true);
}

NarratorOptions UserEventTutorial::GetSpeaker(int step) const {
    NarratorOptions speaker = NarratorTutorial::GetSpeaker(step);
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    // Unlike in the base class, the event's host replaces even a configured name; the mood still
    // comes from the configuration.
    if (event && !event->narratorName.empty())
        speaker.narratorName = event->narratorName;
    return speaker;
}

Routine UserEventTutorial::Initialize() {
    initialized = true;
    const std::string event = UserEventManager::instance().GetActivatedTemplateName();
    if (event.empty() || !config()) {
        // Ending untracked lets the tutorial come again when an event is active.
        OnFinished(false);
        co_return;
    }
    DisplayNarratorDialog(config()->name + "_" + event);
    co_await EndWithNarrator();
}

// The argument is dropped, so the `false` from `EndWithNarrator` becomes `true` as well. The timer
// is set before the manager is told of the end.
void StoryTutorial::OnFinished(bool) {
    UserManager::instance().SetTimer("Story", Now(), GameMode::Default);
    NarratorTutorial::OnFinished(true);
}

}  // namespace wendlow
