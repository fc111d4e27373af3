/*
 * Builds the ordered lists of manager calls that starts, restarts and changes of mode work
 * through. Nothing runs here: an entry only names a manager type, a method, an optional flag for
 * that method and whether the step is timed, and GameManager hands the restart lists to
 * ExecuteManagerActions. The order of the entries is what matters, since features build on the
 * session, the player and their own configuration. Fixed lists are built once, on first use, and
 * shared by reference; the one that depends on an argument is made anew for each call.
 */
#include "core/startup/ManagerSteps.h"

#include "collection/CosmeticManager.h"
#include "collection/CraftingManager.h"
#include "collection/GachaBoxManager.h"
#include "collection/ItemManager.h"
#include "content/assets/AssetManager.h"
#include "content/audio/AudioManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "content/particles/ParticleSystemManager.h"
#include "core/device/PerformanceManager.h"
#include "core/logging/LogManager.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/TraitManager.h"
#include "events/EventPassManager.h"
#include "events/ExperimentManager.h"
#include "events/MicroeventManager.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/help/GameHelpManager.h"
#include "messaging/inbox/InboxManager.h"
#include "messaging/news/GameNewsManager.h"
#include "messaging/news/NewsManager.h"
#include "messaging/notifications/NotificationManager.h"
#include "messaging/ratings/RatingsManager.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/loot/LootManager.h"
#include "shop/ShopManager.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/ads/OfferWallManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/IAPManager.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/GameboardPopupManager.h"
#include "social/chat/ChatManager.h"
#include "social/guilds/GuildManager.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/ProfileManager.h"
#include "social/trade/TradeManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

namespace {

using enum ManagerMethodName;

// Named because a bare true in second place would be the method's argument: Step<T>(Initialize,
// true) passes true to Initialize, while Step<T>(Initialize, std::nullopt, TIMED) passes nothing
// and marks the step as timed.
constexpr bool TIMED = true;

// An absent argument is not the same as false. Reset stands in these lists in three forms: without
// an argument, as for LogManager, with false for the configuration pass and with true for the
// state pass. To mark a step as timed, the argument has to be spelled out first, if need be as
// std::nullopt.
template <class T>
ManagerAction Step(ManagerMethodName method, std::optional<bool> argument = std::nullopt, bool timed = false) {
    // The action keeps a pointer to what Of returns, and the static lists below keep their actions
    // until the program ends, so that object has to live as long.
    return {&ManagerType::Of<T>(), method, argument, timed};
}

}  // namespace

// The texts, names and assets that the loading screen itself needs.
const ManagerActions& ManagerSteps::StartContent() {
    // The first three are complete after this list. The two asset managers only get their
    // PreInitialize here; their Initialize comes in StartGame, after the session and the
    // experiments.
    static const ManagerActions steps{
        Step<LocalizationManager>(Initialize),   Step<SpriteManager>(Initialize),   Step<TemplateManager>(Initialize),
        Step<AssetBundleManager>(PreInitialize), Step<AssetManager>(PreInitialize),
    };
    return steps;
}

// The first steps of a start, before the player is known.
const ManagerActions& ManagerSteps::StartDevice() {
    // Neither of these two appears in another list, so a soft restart or a change of modes leaves
    // them as they are.
    static const ManagerActions steps{
        Step<PerformanceManager>(PreInitialize),
        Step<NotificationManager>(PreInitialize),
    };
    return steps;
}

// Login and player state, configurations of all features, then their states; the views come last.
const ManagerActions& ManagerSteps::StartGame() {
    // Session, experiments, bundles, assets and events each finish both methods before the first
    // feature begins. From UserManager on there are two passes: PreInitialize for the features
    // that have one, down to WorkerQuestManager, then Initialize, again with UserManager first. So
    // TraitManager's Initialize can count on the PreInitialize of every manager in this list, not
    // just its own. Some take part in one pass only: RatingsManager and CountryManager have no
    // Initialize here, ChatManager and InboxManager no PreInitialize. A step moved from one pass
    // to the other loses that guarantee.
    static const ManagerActions steps{
        Step<SessionManager>(PreInitialize),
        Step<SessionManager>(Initialize, std::nullopt, TIMED),
        Step<ExperimentManager>(PreInitialize),
        Step<ExperimentManager>(Initialize, std::nullopt, TIMED),
        Step<AssetBundleManager>(Initialize, std::nullopt, TIMED),
        Step<AssetManager>(Initialize),
        Step<UserEventManager>(PreInitialize),
        Step<UserEventManager>(Initialize),
        Step<UserManager>(PreInitialize),
        Step<GuildManager>(PreInitialize),
        Step<StatisticManager>(PreInitialize),
        Step<LeaderboardManager>(PreInitialize),
        Step<AdPlatformManager>(PreInitialize),
        Step<RewardVideoManager>(PreInitialize),
        Step<OfferWallManager>(PreInitialize),
        Step<AdHocRewardManager>(PreInitialize),
        Step<TraitManager>(PreInitialize),
        Step<ResourceManager>(PreInitialize),
        Step<PrestigeManager>(PreInitialize),
        Step<InvestmentManager>(PreInitialize),
        Step<WorkerManager>(PreInitialize),
        Step<AbilityManager>(PreInitialize),
        Step<TutorialManager>(PreInitialize),
        Step<TrophyManager>(PreInitialize),
        Step<ItemManager>(PreInitialize),
        Step<IAPManager>(PreInitialize),
        Step<SubscriptionManager>(PreInitialize),
        Step<ShopManager>(PreInitialize),
        Step<CraftingManager>(PreInitialize),
        Step<LootManager>(PreInitialize),
        Step<GachaBoxManager>(PreInitialize),
        Step<ProgressionLeaderboardManager>(PreInitialize),
        Step<IdleManager>(PreInitialize),
        Step<RatingsManager>(PreInitialize),
        Step<ProfileManager>(PreInitialize),
        Step<CosmeticManager>(PreInitialize),
        Step<CountryManager>(PreInitialize),
        Step<EventPassManager>(PreInitialize),
        Step<MicroeventManager>(PreInitialize),
        Step<MicroboostManager>(PreInitialize),
        Step<WorkerQuestManager>(PreInitialize),
        Step<UserManager>(Initialize, std::nullopt, TIMED),
        Step<GuildManager>(Initialize),
        Step<StatisticManager>(Initialize),
        Step<LeaderboardManager>(Initialize),
        Step<ChatManager>(Initialize),
        Step<AdPlatformManager>(Initialize),
        Step<RewardVideoManager>(Initialize),
        Step<OfferWallManager>(Initialize),
        Step<AdHocRewardManager>(Initialize),
        Step<TraitManager>(Initialize),
        Step<ResourceManager>(Initialize),
        Step<PrestigeManager>(Initialize),
        Step<InvestmentManager>(Initialize),
        Step<WorkerManager>(Initialize),
        Step<AbilityManager>(Initialize),
        Step<TutorialManager>(Initialize),
        Step<TrophyManager>(Initialize),
        Step<ItemManager>(Initialize),
        Step<IAPManager>(Initialize, std::nullopt, TIMED),
        Step<SubscriptionManager>(Initialize),
        Step<ShopManager>(Initialize),
        Step<CraftingManager>(Initialize),
        Step<LootManager>(Initialize),
        Step<GachaBoxManager>(Initialize),
        Step<ProgressionLeaderboardManager>(Initialize),
        Step<IdleManager>(Initialize),
        Step<GameNewsManager>(Initialize),
        Step<GameHelpManager>(Initialize),
        Step<InboxManager>(Initialize),
        Step<TradeManager>(Initialize),
        Step<NewsManager>(Initialize),
        Step<ParticleSystemManager>(Initialize),
        Step<AudioManager>(Initialize),
        Step<ProfileManager>(Initialize),
        Step<CosmeticManager>(Initialize),
        Step<DailyRewardManager>(Initialize),
        Step<GameboardPopupManager>(Initialize),
        Step<EventPassManager>(Initialize),
        Step<MicroeventManager>(Initialize),
        Step<MicroboostManager>(Initialize),
        Step<WorkerQuestManager>(Initialize),
        Step<ViewManager>(Initialize, std::nullopt, TIMED),
    };
    return steps;
}

// Returned by value, for a static list would keep the flag of the first call: a restart asks for
// the default background with true, the way into an event passes false. The callers hold the
// result in a local of their coroutine, so it lives until the steps are done.
ManagerActions ManagerSteps::HideViews(bool useDefaultBackground) {
    // The flag lands in the argument of PreReset; neither step is timed.
    return {Step<WorkerQuestManager>(PreReset, useDefaultBackground),
            Step<ViewManager>(PreReset, useDefaultBackground)};
}

// Kept apart from SoftRestart because only some soft restarts want a new session. When saving
// fails on the way into an event, SoftRestartSteps runs with false, and the features are rebuilt
// on the session that is there.
const ManagerActions& ManagerSteps::ResetSession() {
    static const ManagerActions steps{Step<SessionManager>(Reset)};
    // SoftRestartSteps copies this list and appends SoftRestart to the copy, so the session is
    // reset before any feature. The shared list itself stays one entry long.
    return steps;
}

// Used by a hard restart that is to update the content, just before the scene is loaded again. A
// hard restart without an update, such as a soft restart asked for before the game is initialized,
// skips it.
const ManagerActions& ManagerSteps::ResetContent() {
    static const ManagerActions steps{Step<AssetBundleManager>(Reset)};
    return steps;
}

// Traits, prestige and investments read their configuration anew; then every feature rebuilds its state.
const ManagerActions& ManagerSteps::SoftRestart() {
    // Three managers stand here twice. TraitManager, for example, gets Reset with false as the
    // very first step and Reset with true only after UserManager and ResetSession's work, so its
    // state is rebuilt from the new configuration and the new player state. The other features get
    // the true pass alone, since the mode stays the same and their configuration with it.
    // ViewManager comes last, when the features it shows have been rebuilt.
    static const ManagerActions steps{
        Step<TraitManager>(Reset, false),
        Step<PrestigeManager>(Reset, false),
        Step<InvestmentManager>(Reset, false),
        Step<LogManager>(Reset),
        Step<UserEventManager>(Reset, true),
        Step<UserManager>(Reset, true),
        Step<GuildManager>(Reset, true),
        Step<MicroeventManager>(Reset, true),
        Step<MicroboostManager>(Reset, true),
        Step<WorkerQuestManager>(Reset, true),
        Step<LeaderboardManager>(Reset, true),
        Step<RewardVideoManager>(Reset, true),
        Step<OfferWallManager>(Reset, true),
        Step<AdHocRewardManager>(Reset, true),
        Step<TraitManager>(Reset, true),
        Step<ResourceManager>(Reset, true),
        Step<PrestigeManager>(Reset, true),
        Step<InvestmentManager>(Reset, true),
        Step<WorkerManager>(Reset, true),
        Step<AbilityManager>(Reset, true),
        Step<TutorialManager>(Reset, true),
        Step<TrophyManager>(Reset, true),
        Step<SubscriptionManager>(Reset, true),
        Step<ItemManager>(Reset, true),
        Step<ShopManager>(Reset, true),
        Step<CraftingManager>(Reset, true),
        Step<LootManager>(Reset, true),
        Step<GachaBoxManager>(Reset, true),
        Step<ProgressionLeaderboardManager>(Reset, true),
        Step<IdleManager>(Reset, true),
        Step<ProfileManager>(Reset, true),
        Step<CosmeticManager>(Reset, true),
        Step<GameboardPopupManager>(Reset, true),
        Step<ViewManager>(Reset, true),
    };
    // GuildManager, MicroeventManager, OfferWallManager and GameboardPopupManager are reset here
    // but not in SwitchMode. A feature moved between the two lists changes what survives a change
    // of modes.
    return steps;
}

// The session again, then what depends on the mode: first the configurations, then the states.
const ManagerActions& ManagerSteps::SwitchMode() {
    // GameManager sets gameMode before it runs this list, so both passes work for the new mode.
    // The false pass from LeaderboardManager to CosmeticManager is complete before UserManager
    // rebuilds the player state, and the true pass follows it. TutorialManager gets its
    // PreInitialize, between the two session steps, in place of a Reset with false. Halfway
    // through, features hold the new configuration with the old state; PostSwitchMode therefore
    // clears initialized meanwhile, which turns a soft restart asked for at that time into a hard
    // one.
    static const ManagerActions steps{
        Step<SessionManager>(PreInitialize),
        Step<TutorialManager>(PreInitialize),
        Step<SessionManager>(Initialize, std::nullopt, TIMED),
        Step<LeaderboardManager>(Reset, false),
        Step<RewardVideoManager>(Reset, false),
        Step<AdHocRewardManager>(Reset, false),
        Step<TraitManager>(Reset, false),
        Step<ResourceManager>(Reset, false),
        Step<PrestigeManager>(Reset, false),
        Step<InvestmentManager>(Reset, false),
        Step<WorkerManager>(Reset, false),
        Step<AbilityManager>(Reset, false),
        Step<TrophyManager>(Reset, false),
        Step<SubscriptionManager>(Reset, false),
        Step<ItemManager>(Reset, false),
        Step<ShopManager>(Reset, false),
        Step<CraftingManager>(Reset, false),
        Step<LootManager>(Reset, false),
        Step<GachaBoxManager>(Reset, false),
        Step<ProgressionLeaderboardManager>(Reset, false),
        Step<ProfileManager>(Reset, false),
        Step<CosmeticManager>(Reset, false),
        Step<LogManager>(Reset),
        Step<UserEventManager>(Reset, true),
        Step<UserManager>(Reset, true),
        Step<LeaderboardManager>(Reset, true),
        Step<RewardVideoManager>(Reset, true),
        Step<AdHocRewardManager>(Reset, true),
        Step<TraitManager>(Reset, true),
        Step<ResourceManager>(Reset, true),
        Step<PrestigeManager>(Reset, true),
        Step<InvestmentManager>(Reset, true),
        Step<WorkerManager>(Reset, true),
        Step<AbilityManager>(Reset, true),
        Step<TutorialManager>(Reset, true),
        Step<TrophyManager>(Reset, true),
        Step<SubscriptionManager>(Reset, true),
        Step<ItemManager>(Reset, true),
        Step<ShopManager>(Reset, true),
        Step<CraftingManager>(Reset, true),
        Step<LootManager>(Reset, true),
        Step<GachaBoxManager>(Reset, true),
        Step<ProgressionLeaderboardManager>(Reset, true),
        Step<IdleManager>(Reset, true),
        Step<ProfileManager>(Reset, true),
        Step<CosmeticManager>(Reset, true),
        Step<MicroboostManager>(Reset, true),
        Step<WorkerQuestManager>(Reset, true),
        Step<ViewManager>(Reset, true),
    };
    // The session's Initialize is the only timed step of this list.
    return steps;
}

}  // namespace wendlow
