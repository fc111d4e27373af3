#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IReward;
class InboxItemModel;
class InboxModel;
class RectTransform;

enum class InboxType { None, Admin, Default, UserEvent };
WENDLOW_DESCRIBE_ENUM(InboxType, None, Admin, Default, UserEvent)

// Rewards that the player has, but hasn't taken yet. The backend fills one inbox, features fill that of the main game
// and that of the live event. What was claimed there leaves its inbox; the backend's items are marked instead.
class InboxManager : public BaseManager<InboxManager> {
public:
    using Item = std::shared_ptr<InboxItemModel>;
    using Items = std::vector<Item>;
    using ItemEvent = Event<const Item&, InboxType>;

    static constexpr std::string_view ADMIN_INBOX_KEY = "adminInbox";
    static constexpr double PRUNE_DELAY = 5;         // seconds after the start
    static constexpr int PRUNE_AGE = 7 * 24 * 3600;  // older items are claimed for the player
    static inline const std::vector<InboxType> defaultInboxTypes{InboxType::Admin, InboxType::Default};
    static inline const std::vector<InboxType> userEventInboxTypes{InboxType::Admin, InboxType::Default,
                                                                   InboxType::UserEvent};

    static inline ItemEvent inboxItemAddedEvent;
    static inline ItemEvent inboxItemClaimedEvent;
    static inline Event<> inboxOpen;

    bool isAdminInboxDirty = false;

    InboxManager();
    ~InboxManager() override;
    void OnCreated() override;
    Routine Initialize();
    std::string SerializeAdminInbox() const;  // empty when there is none

    // --- What there is. The inboxes in use are those of the game mode. ---

    static const std::vector<InboxType>& GetInboxTypes();
    Items* GetInbox(InboxType inboxType) const;  // null when there is none
    InboxType GetInboxType(const Item& inboxItem) const;
    Items GetUnclaimedInboxItems() const;
    OrderedMap<InboxType, Items> GetUnclaimedInboxItemsByType() const;  // only inboxes that have some
    // Those that are of use where the player is.
    Items GetInboxItemsToShow() const;
    // Whether the player should look into it.
    bool HasUnclaimedInboxItems() const { return !GetInboxItemsToShow().empty(); }

    // --- Items come and go ---

    // New items go to the top or to the end.
    void AddInboxItem(Item inboxItem, InboxType inboxType, const RectTransform* dooberOriginTransform, bool addToTop);
    // For a tap of the player: asks first where that matters, and shows what was in it.
    void ClaimInboxItem(const Item& inboxItem, const std::function<void()>& onClaimed = {});
    // Whether it has been claimed.
    bool ClaimInboxItemInternal(const Item& inboxItem, bool displayMessage, bool automatic);
    void DisplayInboxRewardFlow(const Item& inboxItem);
    void ClaimAndDisplayAllInboxItems();
    void OnInboxOpen() { inboxOpen.Raise(); }

private:
    void LoadAdminInbox();
    Routine PruneInbox();
    void Prune();
    void ConfirmTimeWarp(const Item& inboxItem, const std::function<void()>& onConfirmed) const;

    std::unique_ptr<InboxModel> m_adminInbox;  // null until the backend has sent one
};

}  // namespace wendlow
