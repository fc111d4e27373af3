#include "backend/publisher/PublisherWindow.h"

#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/state/UserManager.h"
#include "engine/base/PlainText.h"
#include "platform/Platform.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

namespace {

constexpr size_t MAX_LETTERS = 24;

std::string GetText(std::string_view key, const TextReplacements& replacements = {}) {
    return LocalizationManager::instance().GetPrefixedText("PublisherWindow_", key, replacements);
}

EmbeddedPublisher& Library() {
    return Platform::Current().publisher;
}

}  // namespace

void PublisherWindow::Open() {
    if (Library().IsGuest())
        AskForName();
    else
        OfferSignOut();
}

void PublisherWindow::AskForName() {
    auto options = std::make_shared<TextInputDialog::Options>();
    options->titleText = GetText("Title");
    options->messageText = GetText("Guest");
    const bool hasGift =
        !UserManager::instance().GetFlag(HalvestaManager::HALV_SIGN_REWARD_APPLIED_KEY, GameMode::Default);
    if (hasGift)
        options->messageText += "\n\n" + GetText("Bonus");
    options->acceptButtonText = GetText("SignIn");
    options->closeButtonVisible = true;
    options->acceptTextInputCallback = [hasGift](const std::string& typed) {
        // A blank at its end must not make another account of it.
        const std::string name = PlainText::Tidy(typed, MAX_LETTERS);
        if (name.empty())
            return;
        Library().SignIn(name);
        DialogHelper::DisplayAlertDialog(
            GetText("Title"), GetText("Welcome", {{"name", name}}) + (hasGift ? "\n\n" + GetText("Gift") : ""));
    };
    DialogHelper::DisplayTextInputDialog(std::move(options));
}

void PublisherWindow::OfferSignOut() {
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = GetText("Title");
    options->messageText = GetText("SignedIn", {{"name", Library().GetUsername()}});
    options->cancelButtonVisible = true;
    options->cancelButtonText = GetText("SignOut");
    options->cancelButtonCallback = [] { Library().SignOut(); };
    DialogHelper::DisplayConfirmDialog(std::move(options));
}

}  // namespace wendlow
