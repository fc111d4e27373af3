#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/state/BaseModel.h"
#include "rewards/IReward.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class SceneObject;

// Where an item came from and how it is handled. Others pass through.
struct InboxTag {
    static constexpr std::string_view ADMIN_GRANT = "AdminGrant";
    static constexpr std::string_view GRANT_TO_EVENT = "GrantToEvent";
    static constexpr std::string_view CHALLENGE_REWARD = "ChallengeReward";
    static constexpr std::string_view EVENT_REWARD = "EventReward";
    static constexpr std::string_view UNCLAIMED_DAILY_REWARDS = "UnclaimedDailyRewards";
    static constexpr std::string_view TRADE_DONATION = "TradeDonation";
    static constexpr std::string_view GACHA_BOX = "GachaBox";
    static constexpr std::string_view COSMETIC = "Cosmetic";
};

// Something that waits in the inbox to be claimed. Times of the server.
class InboxItemModel : public BaseModel, public ICellData {
public:
    std::shared_ptr<IReward> reward;
    std::vector<std::string> tags;
    std::string customName;         // a key of the inbox, any other text key, or the text itself
    std::string customDescription;  // the same
    std::string template_;          // of the chest that shows its rewards
    int64_t awardTimestamp = 0;
    int64_t claimTimestamp = 0;  // 0: not yet claimed
    int unclaimedFreeRewardsCount = 0;
    int unclaimedPremiumRewardsCount = 0;

    static std::string LocalizeCustomName(const std::string& name);
    static std::string LocalizeCustomDescription(const std::string& description);

    std::string GetId() const override { return {}; }
    bool HasTag(std::string_view tag) const;
    bool IsClaimed() const { return claimTimestamp > 0; }
    std::string SummarizeTags() const;
    std::string LocalizeName() const;
    std::string LocalizeDescription() const;
    SceneObject* GetTemplate() const;

    WENDLOW_DESCRIBE(InboxItemModel, (BaseModel),
                     (reward, tags, customName, customDescription, template_, awardTimestamp, claimTimestamp,
                      unclaimedFreeRewardsCount, unclaimedPremiumRewardsCount))

private:
    std::string_view GetTextKind() const;
};

using InboxItemModels = std::vector<std::shared_ptr<InboxItemModel>>;

// The inbox that the backend keeps.
class InboxModel : public BaseModel {
public:
    InboxItemModels inboxItems;

    std::string Serialize() const;
    static std::unique_ptr<InboxModel> Deserialize(std::string_view text);  // null for a broken one
    std::unique_ptr<InboxModel> Clone() const { return Deserialize(Serialize()); }

    WENDLOW_DESCRIBE(InboxModel, (BaseModel), (inboxItems))
};

}  // namespace wendlow
