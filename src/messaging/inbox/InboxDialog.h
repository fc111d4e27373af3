#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "messaging/inbox/InboxItemModel.h"
#include "messaging/inbox/InboxManager.h"
#include "ui/lists/BaseCellLayoutDialog.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// A letter: what is in it, where it comes from, and the button that takes it.
class InboxCell : public BaseCell<InboxItemModel> {
public:
    void Populate(std::shared_ptr<InboxItemModel> item) override;
    void OnClaimClick();

private:
    WENDLOW_DESCRIBE(InboxCell, (Cell), (iconImage, nameText, descriptionText))

    OptionalRef<Image> iconImage;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
};

class InboxCellLayout : public BaseCellLayout<InboxCell, InboxItemModel> {
public:
    using BaseCellLayout::GetCell;
    InboxCell* GetCell(const InboxItemModel* item) const;  // the one that shows it, or null

private:
    WENDLOW_DESCRIBE(InboxCellLayout, (CellLayout), ())
};

// Everything that waits to be taken. Follows the inbox while it is open.
class InboxDialog : public BaseCellLayoutDialog<InboxCellLayout> {
public:
    void Populate();
    void Refresh();
    void UpdateOnCellCount();
    void ClaimAll();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(InboxDialog, (CellLayoutDialog), (emptyText, claimAll))

    void OnInboxItemAdded(const InboxManager::Item& item, InboxType inboxType);
    void OnInboxItemGone(const InboxManager::Item& item, InboxType inboxType);

    Ref<SceneObject> emptyText;
    Ref<Button> claimAll;
};

// On the button that leads to the inbox, with the number of letters.
class InboxButtonNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(InboxButtonNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;
    std::string GetDotText() const override;
};

}  // namespace wendlow
