/*
 * Shows one handbook page at a time, with its title, picture, hint, description and number.
 * Buttons and swipes both lead to ShowPage, which stores the page's name; the manager finds the
 * neighbours from that name and wraps around at the ends.
 */
#include "messaging/help/GameHelpDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "messaging/help/GameHelpManager.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/PressEventTrigger.h"

namespace wendlow {

WENDLOW_REGISTER(GameHelpDialog)
WENDLOW_METHOD(GameHelpDialog, OnPrevPage)
WENDLOW_METHOD(GameHelpDialog, OnNextPage)

void GameHelpDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += page->onSwipe.Subscribe([this](const SwipeEventData& swipe) { Turn(swipe.direction); });
}

void GameHelpDialog::Populate(std::string_view name, bool disablePagination) {
    // Turn reads this panel's state, so hiding it switches off swiping as well as the buttons.
    SetActive(pagePanel, !disablePagination);
    ShowPage(name.empty() ? GameHelpManager::instance().GetFirstPage() : std::string(name));
}

void GameHelpDialog::Turn(SwipeDirection swipe) {
    if (!pagePanel->IsActiveSelf())
        return;
    // As with paper, a swipe to the left brings the next page; other directions than left and
    // right do nothing.
    if (swipe == SwipeDirection::Left)
        OnNextPage();
    else if (swipe == SwipeDirection::Right)
        OnPrevPage();
}

void GameHelpDialog::OnPrevPage() {
    ShowPage(GameHelpManager::instance().GetPrevPage(m_page));
}

void GameHelpDialog::OnNextPage() {
    ShowPage(GameHelpManager::instance().GetNextPage(m_page));
}

void GameHelpDialog::ShowPage(std::string name) {
    m_page = std::move(name);
    const LocalizationManager& texts = LocalizationManager::instance();
    const GameHelpManager& help = GameHelpManager::instance();
    SetTitleText(texts.GetPrefixedText("GameHelpTitle_", m_page));
    SetSprite(helpImage, SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("GameHelpIcon_", m_page));
    SetText(hintLabel, texts.GetPrefixedText("GameHelpHint_", m_page));
    SetText(descLabel, texts.GetPrefixedText("GameHelpDesc_", m_page));
    // A scroll still in motion from the previous page would carry the new text away from the top,
    // which is position 1.
    descScrollView->StopMovement();
    descScrollView->SetVerticalPosition(1);
    // The third of 8 pages reads "3 / 8"; a name that is not in the list reads "0 / 8".
    SetText(pageLabel, fmt::format("{} / {}", help.GetPageIndex(m_page, true), help.GetMaxPages()));
}

namespace DialogHelper {

GameHelpDialog* DisplayGameHelpDialog(std::string_view page, bool disablePagination) {
    return ViewManager::instance().OpenDialog<GameHelpDialog>(true, page, disablePagination);
}

}  // namespace DialogHelper

}  // namespace wendlow
