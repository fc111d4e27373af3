#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "collection/GachaBoxModel.h"
#include "core/state/GameLogModel.h"
#include "economy/abilities/AbilityModel.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/resources/ResourceGeneratorModel.h"
#include "engine/base/OrderedMap.h"
#include "events/EventPassModel.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "messaging/inbox/InboxItemModel.h"
#include "platform/backend/BackendClient.h"
#include "progression/statistics/StatisticModel.h"
#include "progression/trophies/TrophyModels.h"
#include "shop/SmartShopItemModels.h"
#include "shop/store/PendingSaleModel.h"
#include "shop/store/RealMoneyCacheModel.h"
#include "shop/store/SubscriptionModel.h"
#include "social/guilds/PlayerProfileModel.h"
#include "social/trade/TradeModel.h"
#include "workers/WorkerModel.h"

namespace wendlow {

// All that is kept of one player in one game mode: the main game, or one live event. The names of the fields are the
// keys of the saved text.
class UserModel : public BaseModel {
public:
    OrderedMap<std::string, AbilityModel> abilities;
    OrderedMap<std::string, InvestmentModel> investments;
    OrderedMap<std::string, GachaBoxModel> gachaBoxes;
    OrderedMap<std::string, TrophyModels> trophies;  // by the trophy's type, then by its name
    WorkerModels workers;
    PlayerProfileModel playerProfile;
    OrderedMap<std::string, double> resources;
    OrderedMap<std::string, ResourceGeneratorModel> resourceGenerators;
    StatisticModels statistics;
    OrderedMap<std::string, std::vector<GameLogModel>> gameLogs;  // oldest first
    OrderedMap<std::string, SubscriptionModel> subscriptions;
    InboxItemModels inboxItems;
    OrderedMap<std::string, std::string> experiments;  // the variant of each
    OrderedMap<std::string, int> items;
    OrderedMap<std::string, int> counters;
    OrderedMap<std::string, bool> flags;
    OrderedMap<std::string, int64_t> timers;  // times of the server
    OrderedMap<std::string, std::string> tags;
    std::set<std::string> chatMutedUsers;
    std::vector<RealMoneyCacheModel> realMoneyCacheData;  // newest first
    PrestigeModel prestigeModel;
    DailyRewardModel dailyRewardModel;
    TradeModel tradeModel;
    EventPassModel eventPassModel;
    OrderedMap<std::string, SmartShopItemModels> smartShopItemModels;  // by category, then by name
    std::string pendingPurchaseProductId;                              // of a purchase still in progress
    OrderedMap<std::string, PendingSaleModel> pendingSales;            // by product of the store

    UserModel() = default;
    // Use Clone: a plain copy would share objects with this state.
    UserModel(const UserModel&) = delete;
    std::unique_ptr<UserModel> Clone() const;

    static std::string Serialize(const UserModel& user);
    // What doesn't fit, as a reward of a class that another version knows, is logged and left out. Null for an empty
    // text, and, with a log, for one that is no JSON.
    static std::unique_ptr<UserModel> Deserialize(std::string_view text);
    // From the older form with a record for each field. A record that can't be read is logged and left out. Null when
    // there are no records.
    static std::unique_ptr<UserModel> UnPack(const UserDataRecords& records);

    WENDLOW_DESCRIBE(UserModel, (BaseModel),
                     (abilities, investments, gachaBoxes, trophies, workers, playerProfile, resources,
                      resourceGenerators, statistics, gameLogs, subscriptions, inboxItems, experiments, items, counters,
                      flags, timers, tags, chatMutedUsers, realMoneyCacheData, prestigeModel, dailyRewardModel,
                      tradeModel, eventPassModel, smartShopItemModels, pendingPurchaseProductId, pendingSales))
};

}  // namespace wendlow
