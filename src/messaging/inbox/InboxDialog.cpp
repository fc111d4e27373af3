/*
 * Lists the inbox items that can be shown and lets the player claim them singly or all at once.
 * Claims go to InboxManager, and the dialog changes when the manager's added and claimed events
 * come back, adding or removing one cell instead of building the list anew. The empty text and the
 * claim-all button follow the cell count after each such change. The notification dot reads the
 * same manager on its own.
 */
#include "messaging/inbox/InboxDialog.h"

#include <algorithm>

#include "content/localization/LocalizeText.h"
#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(InboxCell)
WENDLOW_REGISTER(InboxCellLayout)
WENDLOW_REGISTER(InboxDialog)
WENDLOW_REGISTER(InboxButtonNotificationDot)
WENDLOW_METHOD(InboxCell, OnClaimClick)
WENDLOW_METHOD(InboxDialog, ClaimAll)

// --- A letter

void InboxCell::Populate(std::shared_ptr<InboxItemModel> item) {
    BaseCell::Populate(std::move(item));
    // The argument has been moved from, so the rest reads data, which may be null.
    if (!data)
        return;
    const Sprite* icon = data->reward ? data->reward->GetIcon() : nullptr;
    // The placeholder for a missing sprite counts as no icon, so the image is hidden rather than
    // filled with it.
    const bool hasIcon = icon && icon != SpriteManager::instance().missingSprite;
    SetActive(iconImage, hasIcon);
    if (hasIcon)
        SetSprite(iconImage, icon);
    SetText(nameText, data->LocalizeName());
    SetText(descriptionText, data->LocalizeDescription());
}

void InboxCell::OnClaimClick() {
    InboxManager::instance().ClaimInboxItem(data);
}

InboxCell* InboxCellLayout::GetCell(const InboxItemModel* item) const {
    // Compares addresses, so it finds the cell of this very item, not of an equal one.
    for (InboxCell* cell : GetCells())
        if (cell && cell->data.get() == item)
            return cell;
    return nullptr;
}

// --- All of them

void InboxDialog::OnCreated() {
    CellLayoutDialog::OnCreated();
    connections += InboxManager::inboxItemAddedEvent.Subscribe(
        [this](const InboxManager::Item& item, InboxType type) { OnInboxItemAdded(item, type); });
    connections += InboxManager::inboxItemClaimedEvent.Subscribe(
        [this](const InboxManager::Item& item, InboxType type) { OnInboxItemGone(item, type); });
}

void InboxDialog::Populate() {
    SetDefaultTitleText();
    const bool isEvent = GameManager::instance().gameMode == GameMode::UserEvent;
    // The key is replaced just in the event mode; otherwise the text keeps the one it has.
    if (auto* text = emptyText->GetComponentInChildren<LocalizeText>(true); text && isEvent)
        text->SetKey("InboxDialog_EmptyInEvent");
    Refresh();
}

void InboxDialog::Refresh() {
    PopulateCells(InboxManager::instance().GetInboxItemsToShow());
    UpdateOnCellCount();
}

void InboxDialog::UpdateOnCellCount() {
    const bool isEmpty = GetCellCount() < 1;
    SetActive(emptyText, isEmpty);
    SetActive(claimAll, !isEmpty);
}

void InboxDialog::ClaimAll() {
    InboxManager::instance().ClaimAndDisplayAllInboxItems();
}

void InboxDialog::OnInboxItemAdded(const InboxManager::Item& item, InboxType) {
    // An added item need not be among those to show; without this check it would get a cell that
    // Refresh would not give it.
    if (std::ranges::count(InboxManager::instance().GetInboxItemsToShow(), item) == 0)
        return;
    AddCell(item);
    UpdateOnCellCount();
}

void InboxDialog::OnInboxItemGone(const InboxManager::Item& item, InboxType) {
    // An item without a cell is no error: nothing is removed.
    if (InboxCell* cell = GetCellLayout()->GetCell(item.get()))
        RemoveCell(cell);
    UpdateOnCellCount();
}

// --- The dot

Routine InboxButtonNotificationDot::ShouldShowRedDot() {
    const InboxManager& inbox = InboxManager::instance();
    // Until the manager is initialized the dot stays off, and the items are not asked for.
    shouldShowRedDotResult = inbox.initialized && inbox.HasUnclaimedInboxItems();
    return {};
}

std::string InboxButtonNotificationDot::GetDotText() const {
    // Counts the items to show, the same list that fills the dialog.
    return std::to_string(InboxManager::instance().GetInboxItemsToShow().size());
}

}  // namespace wendlow
