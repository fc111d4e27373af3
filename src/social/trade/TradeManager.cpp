/*
 * Handles the player's own card requests, from creation through crediting to removal, and the
 * cards given to requests of guild mates. Requests live in the player's profile and go out with
 * its public copy; server copies come back through the subscriptions made in the constructor,
 * which credit cards and drop old requests. Giving turns around `openDonation` in the saved trade
 * state: Donate fills it, SendOpenDonation saves and then sends it, and OnDonationAnswer empties
 * it. OnTick drives the retries and the timed notices. The tick and the profile handlers do
 * nothing until `initialized` is set.
 */
#include "social/trade/TradeManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/GuildRecords.h"
#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/analytics/FeatureAnalyticsEvents.h"
#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "core/utilities/JsonUtil.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Random.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "messaging/inbox/InboxItemModel.h"
#include "messaging/inbox/InboxManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/statistics/StatisticName.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/ProfileManager.h"
#include "social/trade/TradeConfig.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(TradeManager)
WENDLOW_REGISTER(TradeConfig)
WENDLOW_REGISTER(DonationValidationResult)

namespace {

constexpr std::string_view TRADE_REQUESTS = PublicPlayerProfileModel::MutableFields::TRADE_REQUESTS;
// Slack on top of the longest time that the config allows, used for cooldowns and for expiry. With
// a request lifetime of 28800, an expiry more than 115200 seconds ahead is taken as wrong.
constexpr int64_t WRONG_CLOCK = 86400;  // what lies that much too far ahead comes from a clock set right since

// Request ids are made on each player's device from time, card name and a count, so two players
// can come to the same one. The requester's id in front keeps their receipts apart: "A1" and
// "5_x_0" give "A1,5_x_0".
std::string GetReceiptId(std::string_view requesterId, std::string_view requestId) {
    return fmt::format("{},{}", requesterId, requestId);
}

// What is given in a live event counts in the village, whose own day only ends when the player is back there.
void BeginDayInEvent() {
    constexpr std::string_view DAY_END = StatisticManager::DAILY_STATISTICS_RESET_TIMER_KEY;
    // Both conditions matter. In the village this reset isn't needed, and while the village's day
    // still runs its count has to stay. Without the reset, GetNumDonationsMadeToday would go on
    // counting yesterday's donations against today's limit.
    if (GameManager::instance().gameMode == GameMode::UserEvent &&
        UserManager::instance().GetTimer(DAY_END, GameMode::Default) < Now())
        StatisticManager::instance().SetStatisticValue(StatisticType::DAY, StatisticName::TRADE_REQUEST_DONATIONS, {},
                                                       0, GameMode::Default);
}

// Guild mates see how much the player gives.
void ShowDonationsInProfile() {
    // Copies the totals out of the statistics, so it has to run after a change to them, as in
    // TakeDonorReward. The village's values are read even during a live event, because donations
    // are counted there.
    const StatisticManager& statistics = StatisticManager::instance();
    constexpr std::string_view DONATIONS = StatisticName::TRADE_REQUEST_DONATIONS;
    ProfileManager& profile = ProfileManager::instance();
    profile.SetMonthlyDonationsCount(static_cast<int>(statistics.GetStatisticMonthValue(DONATIONS, GameMode::Default)));
    profile.SetCareerDonationsCount(static_cast<int>(statistics.GetStatisticCareerValue(DONATIONS, GameMode::Default)));
}

// Unlike any other of this player, also after a restart.
std::string MakeDonationId() {
    // The time separates donations made in different seconds, the random part those of the same
    // second. At 1700000000 with 255 drawn, the id is "1700000000-000000ff".
    return fmt::format("{}-{:08x}", Now(), Random::Range(0, std::numeric_limits<int>::max()));
}

// The language holds only while `english` lives, so the text has to be built inside the callable.
// A string localized beforehand and merely returned by it would still be in the player's language.
template <class Localize>
std::string LocalizeInEnglish(const Localize& localize) {
    const TextTable::LanguageScope english("English");
    return localize();
}

// Fills in what the trade events have in common. What concerns a single donation, its quantity and
// the donor's reward, is added by TakeDonorReward.
TradeAnalyticsEvent DescribeTrade(std::string_view action, const TradeRequestModel& request) {
    TradeAnalyticsEvent event;
    event.action_type = action;
    event.requesterId = request.requesterId;
    event.requestId = request.requestId;
    event.originEventScheduleName = request.originEventScheduleName;
    if (request.tradable) {
        event.tradableRewardSummary = LocalizeInEnglish([&] { return request.tradable->Localize(1); });
        event.tradableRewardType = "WorkerCardReward";
        event.tradableRewardRarity = EnumName(request.tradable->GetRarity());
    }
    return event;
}

}  // namespace

TradeManager::TradeManager() {
    // Leaving a guild sets a new wait counted from now, in place of whatever was left of the old
    // one. The event can come before the config is loaded, hence the check.
    connections += GuildManager::onLeaveCurrentGuildRequestSuccessEvent.Subscribe([this] {
        if (m_config)
            SetNextAllowedTradeTime(Now() + m_config->extendedTradeRequestCooldownSecs);
    });
    // The guild's data holds a copy of the player's own profile, which may show new cards earlier.
    // It is used for crediting but not for pruning, which waits for the player's public profile.
    connections += GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([this](bool) {
        const auto& guild = GuildManager::instance().GetGuildServerModel();
        const GuildMemberModel* own =
            guild ? guild->GetGuildMemberModel(PlayFabManager::instance().playFabId) : nullptr;
        if (own && own->profile)
            UpdateAcknowledgedQuantities(own->profile->tradeRequestsById);
    });
    connections += StatisticManager::dailyStatisticsResetEvent.Subscribe(&BeginDayInEvent);
    connections += StatisticManager::monthlyStatisticsResetEvent.Subscribe(&ShowDonationsInProfile);
    // Crediting comes first: a finished request whose last cards are noted in this copy can then
    // be removed in the same pass. The other way round it would stay until the next update.
    connections += ProfileManager::publicPlayerProfileUpdated.Subscribe([this](const PublicPlayerProfileModel& own) {
        UpdateAcknowledgedQuantities(own.tradeRequestsById);
        PruneTradeRequests(own.tradeRequestsById);
    });
}

TradeManager::~TradeManager() = default;

Routine TradeManager::Initialize() {
    m_config = ConfigManager::instance().GetConfig<TradeConfig>("config");
    if (!m_config) {
        Log::Error("Failed to load TradeConfig.");
        co_return;
    }
    // Asked once and remembered, while `unlockPrereqs` is checked anew on each call of
    // IsEnabledAndUnlocked. The config stays set when trade is off, which is why that method looks
    // at both.
    m_enabled = PrerequisiteHelper::CheckPrerequisites(m_config->enablePrereqs);
    if (!m_enabled || !BeginInitialize())
        co_return;
    m_startTime = Now();
    // With the flag set, SendOpenDonation skips the save and sends a donation left over from the
    // last session straight away, under its old id.
    m_isDonationSaved = true;  // what is open now was found in the player's state
    // Moving the allowed time to now brings the remaining wait to 0. The manager is looked up when
    // the purchase is made, so the action stored in the config holds no pointer to it.
    if (ActionShopItemConfig* skip = m_config->skipTradeRequestCooldownShopItemConfig.get())
        skip->SetAction([] { TradeManager::instance().SetNextAllowedTradeTime(Now()); });
    // Receipts are pruned just here, once per start, and need the config loaded above.
    PruneDonationReceipts();
    ShowDonationsInProfile();  // a new month may have begun since
    co_await NextFrame();
}

void TradeManager::OnTick(float deltaTime) {
    if (!initialized)
        return;
    // Stands before the interval check because it keeps its own time in `m_nextDonationAttempt`. A
    // donation whose save has just succeeded is thus sent on the next tick instead of waiting for
    // the interval to pass.
    SendOpenDonation();
    if (!m_updateTimer.Passes(deltaTime))
        return;
    // Corrected before the notices, so that the value remembered there for the next comparison is
    // already the right one.
    CorrectCooldown();
    TellCooldownAndExpiry();
    AskForEventCards();
}

bool TradeManager::IsEnabledAndUnlocked() const {
    return m_enabled && m_config && PrerequisiteHelper::CheckPrerequisites(m_config->unlockPrereqs);
}

// The trade state belongs to the village's user, also while a live event is being played. It is
// null when there is no such user, so callers check it.
TradeModel* TradeManager::GetTradeModel() {
    UserModel* user = UserManager::instance().GetDefaultGameModeUser();
    return user ? &user->tradeModel : nullptr;
}

// Compares the schedule name stored when the request was made with the one active now, so a
// village request matches in the village and an event's request in that same event.
bool TradeManager::IsAtHand(const TradeRequestModel& request) {
    return GameManager::IsReady() &&
           request.originEventScheduleName == UserEventManager::instance().GetActivatedScheduleName();
}

// --- The player's wishes

int TradeManager::GetAllowedRequestQuantityForRarity(WorkerRarity rarity) const {
    return m_config ? m_config->workerRequestAmountsByRarity.Get(rarity) : 0;
}

int TradeManager::GetMaxNonExpiredTradeRequests() const {
    return m_config ? m_config->maxNonExpiredTradeRequests : 0;
}

TradeRequestModels* TradeManager::GetTradeRequests() const {
    PlayerProfileModel* profile = ProfileManager::instance().GetPlayerProfile();
    return profile ? &profile->tradeRequestsById : nullptr;
}

std::shared_ptr<TradeRequestModel> TradeManager::GetTradeRequestById(std::string_view requestId) const {
    const TradeRequestModels* requests = GetTradeRequests();
    return requests ? requests->Get(requestId) : nullptr;
}

std::shared_ptr<TradeRequestModel> TradeManager::GetGuildmateTradeRequest(std::string_view guildmatePlayFabId,
                                                                          std::string_view tradeRequestId) const {
    const auto& guild = GuildManager::instance().GetGuildServerModel();
    const GuildMemberModel* member = guild ? guild->GetGuildMemberModel(guildmatePlayFabId) : nullptr;
    return member && member->profile ? member->profile->tradeRequestsById.Get(tradeRequestId) : nullptr;
}

// A cancelled request still counts here until its expiry, since `cancelTime` plays no part. The
// time is taken once, so that the entries are measured against the same moment.
int TradeManager::GetNumNonExpiredTradeRequests() const {
    const TradeRequestModels* requests = GetTradeRequests();
    return !requests ? 0 : static_cast<int>(std::ranges::count_if(*requests, [now = Now()](const auto& entry) {
        return entry.second && entry.second->expireTime > now;
    }));
}

bool TradeManager::IsUnrestrictedTradeDay() const {
    // `c_encoding` numbers the days from 0 for Sunday to 6 for Saturday, so DayOfWeek has to keep
    // that order. A Wednesday gives 3.
    const auto today = static_cast<DayOfWeek>(TimeHelper::GetStudioDayOfWeek().c_encoding());
    return m_config &&
           std::ranges::find(m_config->unrestrictedTradeDays, today) != m_config->unrestrictedTradeDays.end();
}

bool TradeManager::CanAskToday(const ITradableReward& tradable) const {
    return IsUnrestrictedTradeDay() || !tradable.IsRestricted();
}

std::shared_ptr<ActionShopItemConfig> TradeManager::GetSkipTradeRequestCooldownShopItemConfig() const {
    return m_config ? m_config->skipTradeRequestCooldownShopItemConfig : nullptr;
}

// Never negative: an allowed time of 1000 at 1030 gives 0, not -30. Without a player state it is 0
// as well, so 0 alone doesn't prove that a request can be made.
int64_t TradeManager::GetTradeRequestCooldownRemainingSecs() const {
    const TradeModel* trade = GetTradeModel();
    return trade ? std::max<int64_t>(trade->nextAllowedTradeRequestTime - Now(), 0) : 0;
}

// Takes a point in time, not a duration. Each change of the cooldown here goes through this
// method, so it is saved and announced; the event is also raised when the wait is cut short by a
// purchase.
void TradeManager::SetNextAllowedTradeTime(int64_t time) {
    TradeModel* trade = GetTradeModel();
    if (!trade)
        return;
    trade->nextAllowedTradeRequestTime = time;
    SessionManager::instance().SaveUser();
    tradeRequestCooldownSetEvent.Raise();
}

// Unusable input, such as a reward that can't be traded or a quantity of 0, gives null without a
// dialog. The two refusals that a player can run into, the wrong day and a running cooldown, show
// one.
std::shared_ptr<TradeRequestModel> TradeManager::TryCreateTradeRequest(const std::shared_ptr<IReward>& tradableReward,
                                                                       int requestedQuantity) {
    const auto* tradable = dynamic_cast<const ITradableReward*>(tradableReward.get());
    TradeRequestModels* requests = GetTradeRequests();
    if (!m_config || !tradable || requestedQuantity <= 0 || !requests)
        return nullptr;
    if (!CanAskToday(*tradable)) {
        std::string days;
        for (const DayOfWeek day : m_config->unrestrictedTradeDays)
            days = StringUtil::AppendWithCommas(
                days, LocalizationManager::instance().GetPrefixedText("DayOfWeek_", EnumName(day)));
        DialogHelper::DisplayGuildAlertDialog("TradeRestrictedReward", {{"unrestrictedTradeDays", days}});
        return nullptr;
    }
    if (GetTradeRequestCooldownRemainingSecs() >= 1) {
        DialogHelper::DisplayGuildAlertDialog("OnCooldown");
        return nullptr;
    }

    auto request = std::make_shared<TradeRequestModel>();
    request->requesterId = PlayFabManager::instance().playFabId;
    // The count is taken before the new request is added, so two requests within one second still
    // differ. At 1700000000 with two requests present the id ends in "_2". It is also the key for
    // the acknowledged quantities and part of the receipt key.
    request->requestId =
        fmt::format("{}_{}_{}", Now(), RewardHelper::GetWorkerNameFromReward(tradableReward.get()), requests->size());
    request->originEventScheduleName = UserEventManager::instance().GetActivatedScheduleName();
    request->quantityRequested = requestedQuantity;
    request->expireTime = Now() + m_config->tradeRequestLifetimeSecs;
    request->tradable = tradableReward;
    (*requests)[request->requestId] = request;

    StatisticManager& statistics = StatisticManager::instance();
    // Has to come before the profile is updated, which reads the career value back from the
    // statistics.
    statistics.ModifyStatistic(StatisticName::TRADE_REQUESTS_CREATED, 1, GameMode::Default);
    ProfileManager::instance().SetCareerRequestsCreatedCount(
        static_cast<int>(statistics.GetStatisticCareerValue(StatisticName::TRADE_REQUESTS_CREATED, GameMode::Default)));
    // The wait ends together with the request, so normally the next one can be made when this one
    // expires. Cancelling doesn't shorten it.
    SetNextAllowedTradeTime(request->expireTime);
    StartRoutine(PublishTradeRequests());
    AnalyticsHelper::TrackEvent(DescribeTrade(TradeAnalyticsEvent::ACTION_REQUEST_CREATED, *request));
    tradeRequestCreatedEvent.Raise();
    return request;
}

void TradeManager::CancelTradeRequest(std::string_view requestId) {
    const std::shared_ptr<TradeRequestModel> request = GetTradeRequestById(requestId);
    if (!request)
        return;
    // The request is marked and stays in the collection, so cards that were given before the
    // cancellation can still be credited. PruneTradeRequests takes it out later, and no expiry is
    // announced for it.
    request->cancelTime = Now();
    StartRoutine(PublishTradeRequests());
    tradeRequestCancelledEvent.Raise();
}

// The player's state is saved first: cards given for a wish that it doesn't know could never be handed over.
Routine TradeManager::PublishTradeRequests() {
    // Tries until a save succeeds, with a pause of RETRY_SECS after each failure. Each round
    // awaits an answer of its own. The profile is pushed after the loop, so guild mates don't see
    // the request before it is saved.
    for (bool saved = false; !saved;) {
        const Answer<bool> answer;
        SessionManager::instance().SaveUserImmediately(answer.Callback(), false);
        saved = co_await answer;
        if (!saved)
            co_await WaitRealSeconds(RETRY_SECS);
    }
    ProfileManager::instance().UpdatePublicPlayerProfile(true, TRADE_REQUESTS);
}

// Catches a cooldown set while the clock was ahead, which could otherwise block the player for
// very long. If the longer of the two configured times is 86400, a remainder above 172800 is cut
// to 86400; up to that limit it is left alone.
void TradeManager::CorrectCooldown() {
    const int longest = std::max(m_config->tradeRequestLifetimeSecs, m_config->extendedTradeRequestCooldownSecs);
    if (GetTradeRequestCooldownRemainingSecs() > longest + WRONG_CLOCK)
        SetNextAllowedTradeTime(Now() + longest);
}

void TradeManager::TellCooldownAndExpiry() {
    const int64_t cooldown = GetTradeRequestCooldownRemainingSecs();
    // Storing the new value and testing the old one makes this fire once, on the step from
    // positive to 0: 3 then 0 raises the event, 0 then 0 doesn't. The first pass starts from 0, so
    // a wait that ended while the game was closed isn't announced.
    if (std::exchange(m_prevTradeRequestCooldownRemainingSecs, cooldown) > 0 && cooldown < 1)
        tradeRequestCooldownExpiredEvent.Raise();
    const TradeRequestModels* requests = GetTradeRequests();
    if (!requests)
        return;
    bool hasExpired = false;
    // Requests that had expired by the start of the session are left out. The `insert` reports
    // true just the first time for an id, and `|=` evaluates it for each expired request, so
    // several that expire together are noted and share one event.
    for (const auto& [id, request] : *requests)
        if (request && request->cancelTime <= 0 && request->expireTime > m_startTime && request->expireTime <= Now())
            hasExpired |= m_notifiedExpiredRequestIds.insert(id).second;
    if (hasExpired)
        tradeRequestExpiredEvent.Raise();
}

// --- What others gave

// On entering a live event, asks for the cards that were given for it meanwhile.
void TradeManager::AskForEventCards() {
    const std::string event = UserEventManager::instance().GetActivatedScheduleName();
    const TradeRequestModels* requests = GetTradeRequests();
    if (event == m_visitedEvent || !requests || !GameManager::IsReady())
        return;
    // Noted only after the checks above, so an entry made before the game is ready is tried again
    // at the next interval. Leaving the event changes the name too, so coming back to it asks once
    // more.
    m_visitedEvent = event;
    if (!event.empty() && std::ranges::any_of(*requests, [&](const auto& entry) {
            return entry.second && entry.second->originEventScheduleName == event;
        }))
        ProfileManager::instance().UpdatePublicPlayerProfile(true, TRADE_REQUESTS);
}

// Three counts work together: `quantityReceived` is what others gave, `quantityRedeemed` what the
// server has noted as claimed, and the acknowledged quantity what was credited here. With 3
// received and nothing redeemed, this pass claims 3 and credits none. When a copy comes back with
// 3 redeemed, 3 cards are credited and acknowledged becomes 3. If a fourth has arrived by then,
// the same pass claims up to 4.
void TradeManager::UpdateAcknowledgedQuantities(const TradeRequestModels& serverRequests) {
    TradeModel* trade = GetTradeModel();
    if (!trade || !initialized)
        return;
    bool isPushNeeded = false;
    for (const auto& [id, server] : serverRequests) {
        const std::shared_ptr<TradeRequestModel> request = GetTradeRequestById(id);
        // Requests that the player's state doesn't know are passed over, so an id that was pruned
        // can't be credited again from an old server copy. Those of a live event wait until the
        // player is in it.
        if (!server || !request || !request->tradable || (request->IsOfEvent() && !IsAtHand(*request)))
            continue;
        int& acknowledged = trade->lastServerAckedQuantitiesRedeemed[id];
        // Crediting the difference lets the same copy arrive repeatedly. With 3 acknowledged, a
        // second copy saying 3 gives 0 and an older one saying 2 gives -1; neither credits a card
        // nor lowers the note.
        if (const int quantity = server->quantityRedeemed - acknowledged; quantity > 0) {
            acknowledged = server->quantityRedeemed;
            Credit(*request, quantity);
            if (acknowledged >= request->quantityRequested)
                AnalyticsHelper::TrackEvent(DescribeTrade(TradeAnalyticsEvent::ACTION_REQUEST_SATISFIED, *request));
        }
        // Claims the whole number received, not an increment, so repeating a claim changes
        // nothing. The condition holds until the server has noted the claim, so each copy that
        // comes before then leads to another push.
        if (server->quantityReceived > acknowledged) {
            request->quantityReceived = request->quantityRedeemed = server->quantityReceived;
            isPushNeeded = true;
        }
    }
    if (!isPushNeeded)
        return;
    // The flag is false just once per session, so the first claim is pushed immediately and later
    // ones are not.
    StartRoutine(ClaimReceivedCards(!std::exchange(m_hasSentFirstRedeemUpdate, true)));
}

Routine TradeManager::ClaimReceivedCards(bool immediately) {
    co_await NextFrame();  // this may be the answer to the last push, which isn't over yet
    ProfileManager::instance().UpdatePublicPlayerProfile(immediately, TRADE_REQUESTS);
}

// Each card becomes an inbox item of its own: a quantity of 3 adds three items that share the
// request's reward. Cards of a live event go into that event's inbox, so the caller lets them
// through only while the player is there.
void TradeManager::Credit(const TradeRequestModel& request, int quantity) {
    for (int i = 0; i < quantity; ++i) {
        auto item = std::make_shared<InboxItemModel>();
        item->reward = request.tradable;
        item->tags = {std::string(InboxTag::TRADE_DONATION)};
        item->awardTimestamp = Now();
        InboxManager::instance().AddInboxItem(
            std::move(item), request.IsOfEvent() ? InboxType::UserEvent : InboxType::Default, nullptr, true);
    }
}

// An event that the player could still enter is not past, even if it isn't the active one. It has
// to be neither eligible nor active.
bool TradeManager::IsOfPastEvent(const TradeRequestModel& request) {
    const UserEventManager& events = UserEventManager::instance();
    return request.IsOfEvent() && request.originEventScheduleName != events.GetEligibleScheduleName() &&
           request.originEventScheduleName != events.GetActivatedScheduleName();
}

// With an expiry of 1000 and a removal delay of 10, a request is over from 1011 on. The second
// condition ends those dated too far ahead by a wrong clock, which would otherwise stay for as
// long as the clock was off.
bool TradeManager::IsOver(const TradeRequestModel& request) const {
    return request.expireTime + m_config->tradeRequestRemovalDelaySecs < Now() ||
           request.expireTime > Now() + m_config->tradeRequestLifetimeSecs + WRONG_CLOCK;
}

// Removes old wishes once all cards that were given have come, which only the server's own copy tells. Nobody needs
// cards of a live event that has ended.
void TradeManager::PruneTradeRequests(const TradeRequestModels& serverRequests) {
    TradeModel* trade = GetTradeModel();
    TradeRequestModels* requests = GetTradeRequests();
    if (!trade || !requests || !initialized)
        return;
    std::vector<std::string> done;
    for (const auto& [id, request] : *requests) {
        const std::shared_ptr<TradeRequestModel> server = serverRequests.Get(id);
        // A request that the server's copy doesn't hold counts as having received nothing, so it
        // can go as soon as it is over.
        const int given = server ? server->quantityReceived : 0;
        // An old request with 4 cards given and 3 acknowledged stays, since removing it would
        // forfeit the fourth. Empty entries go at once. The ids are gathered first because erasing
        // inside the loop would disturb the iteration.
        if (!request || (IsOver(*request) &&
                         (given <= trade->lastServerAckedQuantitiesRedeemed.Get(id) || IsOfPastEvent(*request))))
            done.push_back(id);
    }
    for (const std::string& id : done) {
        requests->erase(id);
        trade->lastServerAckedQuantitiesRedeemed.erase(id);
    }
}

void TradeManager::PruneDonationReceipts() {
    TradeModel* trade = GetTradeModel();
    if (!trade)
        return;
    std::vector<std::string> done;
    // A receipt is dated by the request copied into it, so one without a copy can't be aged and is
    // dropped. Dropping one sets the player's count for that request back to 0, so
    // `donationReceiptLifetimeSecs` must not be negative, or the limit would be lifted while the
    // request still runs.
    for (const auto& [id, receipt] : trade->donationReceiptsById)
        if (!receipt.tradeRequestModel ||
            receipt.tradeRequestModel->expireTime + m_config->donationReceiptLifetimeSecs <= Now())
            done.push_back(id);
    for (const std::string& id : done)
        trade->donationReceiptsById.erase(id);
}

// --- Giving

bool TradeManager::IsDonating() const {
    const TradeModel* trade = GetTradeModel();
    return trade && trade->openDonation;
}

// Counts donations, not cards: TakeDonorReward adds 1 whatever the quantity. The count per
// request, in contrast, is a sum of cards.
int TradeManager::GetNumDonationsMadeToday() const {
    return static_cast<int>(
        StatisticManager::instance().GetStatisticDayValue(StatisticName::TRADE_REQUEST_DONATIONS, GameMode::Default));
}

int TradeManager::GetNumDonationsMadeForTradeRequest(std::string_view requesterId, std::string_view requestId) const {
    const TradeModel* trade = GetTradeModel();
    const TradeModel::DonationReceipt* receipt =
        trade ? trade->donationReceiptsById.Find(GetReceiptId(requesterId, requestId)) : nullptr;
    return receipt ? receipt->quantity : 0;
}

// The first obstacle found decides the result, and its name picks the text that the player sees,
// so the order of the checks matters. A missing request counts as inactive. The quantity matters
// only for the last check, whether the cards can be deducted.
DonationValidationResult TradeManager::ValidateDonation(const TradeRequestModel* tradeRequestModel,
                                                        int quantity) const {
    using enum DonationValidationResult;
    const ITradableReward* tradable = tradeRequestModel ? tradeRequestModel->GetTradable() : nullptr;
    if (!m_config || !tradable || !tradeRequestModel->IsActive())
        return InactiveTradeRequest;
    if (GetNumDonationsMadeForTradeRequest(tradeRequestModel->requesterId, tradeRequestModel->requestId) >=
        m_config->maxDonationsPerTradeRequest)
        return AtMaxDonationsPerRequest;
    if (GetNumDonationsMadeToday() >= m_config->maxDonationsPerDay)
        return AtMaxDonationsPerDay;
    const std::string& origin = tradeRequestModel->originEventScheduleName;
    if (tradable->ShouldEnforceScheduleCheck() && origin != UserEventManager::instance().GetActivatedScheduleName())
        return IncorrectSchedule;
    return tradable->CanDeduct(quantity, origin) ? SufficientAssets : InsufficientAssets;
}

void TradeManager::OfferDonation(std::shared_ptr<TradeRequestModel> tradeRequestModel, int quantity) {
    const ITradableReward* tradable = tradeRequestModel ? tradeRequestModel->GetTradable() : nullptr;
    if (quantity <= 0 || !tradable || tradable->IsEmptyReward() || tradeRequestModel->requesterId.empty() ||
        tradeRequestModel->requestId.empty())
        return;
    const LocalizationManager& texts = LocalizationManager::instance();
    TextReplacements replacements{{"assetsToOffer", tradable->LocalizeForDonation(quantity)}};
    if (IsDonating()) {
        DialogHelper::DisplayGuildAlertDialog("FailedDonation_OnItsWay", replacements);
        return;
    }
    const DonationValidationResult result = ValidateDonation(tradeRequestModel.get(), quantity);
    if (result != DonationValidationResult::SufficientAssets) {
        const UserEventTemplateConfig* event =
            tradeRequestModel->IsOfEvent()
                ? UserEventManager::instance().GetEventTemplate(tradeRequestModel->originEventScheduleName)
                : nullptr;
        replacements["modeOrEventName"] =
            event ? texts.GetPrefixedText("EventName_", event->name) : texts.GetText("GameMode_Default");
        DialogHelper::DisplayGuildAlertDialog(fmt::format("FailedDonation_{}", EnumName(result)), replacements);
        return;
    }
    // The request is moved into the callback last, after its fields have been used for the texts.
    // The callback thereby keeps it alive while the dialog is open, even if the guild's data is
    // replaced meanwhile.
    DialogHelper::DisplayGuildConfirmDialog(
        "OfferDonation", [this, request = std::move(tradeRequestModel), quantity] { Donate(request, quantity); },
        replacements);
}

void TradeManager::Donate(const std::shared_ptr<TradeRequestModel>& request, int quantity) {
    TradeModel* trade = GetTradeModel();
    auto* tradable = dynamic_cast<ITradableReward*>(request->tradable.get());
    // Checked again because another donation may have been confirmed since the offer. There is
    // room for one open donation, and a second would overwrite it.
    if (!trade || IsDonating())
        return;
    // Prepared now but sent only once the server accepts. It is kept in memory alone, so a
    // donation settled after a restart has none, and OnDonationAnswer allows for that.
    auto economyEvent = std::make_unique<EconomyAnalyticsEvent>();
    economyEvent->type = "DonationSent";
    economyEvent->summary = LocalizeInEnglish(
        [&] { return request->tradable->LocalizeAmount(quantity) + " " + request->tradable->LocalizeName(); });
    economyEvent->context = EnumName(request->tradable->GetRarity());
    // The player may have thought it over for long.
    if (ValidateDonation(request.get(), quantity) != DonationValidationResult::SufficientAssets ||
        !tradable->Deduct(quantity, request->originEventScheduleName))
        return donationSettledEvent.Raise();
    // Reached only when the cards have been deducted. The deduction, the quantity and the open
    // donation then go into the same save, so the saved state doesn't show one without the others.
    m_escrowAnalyticsEvent = std::move(economyEvent);
    trade->escrowedDonationsByRequestId[request->requestId] = quantity;
    TradeModel::Donation& donation = trade->openDonation.emplace();
    donation.donationId = MakeDonationId();
    // A copy of its own, since the guild mate's request can change or vanish from the guild's data
    // before the answer comes, and after a restart this is what the donation is sent from.
    donation.tradeRequestModel = JsonUtil::Clone(*request);
    // Has to be cleared before the call below, or the donation would go to the server unsaved. The
    // attempt time of 0 lets it start without waiting out an earlier retry.
    m_isDonationSaved = false;
    m_nextDonationAttempt = 0;
    SendOpenDonation();
}

// Takes one step per call: first the save, then, on a later tick, the offer to the server. The
// pending check keeps a slow request from being sent twice at once when its answer takes longer
// than RETRY_SECS.
void TradeManager::SendOpenDonation() {
    PlayFabManager& backend = PlayFabManager::instance();
    const double now = Clock::Current().GetRealTime();
    if (!IsDonating() || now < m_nextDonationAttempt || !GameManager::IsReady() || !backend.IsClientLoggedIn() ||
        backend.IsFunctionPending("donateToPlayer"))
        return;
    // Set before either step, so a failed save and an unanswered offer are both tried again after
    // the same pause.
    m_nextDonationAttempt = now + RETRY_SECS;
    const TradeModel& trade = *GetTradeModel();
    const std::string donationId = trade.openDonation->donationId;
    const Ref<TradeManager> self(this);
    if (!m_isDonationSaved) {
        return SessionManager::instance().SaveUserImmediately(
            [self, donationId](bool saved) {
                // The answer can come after the manager is gone or the donation has been replaced.
                // Comparing the ids keeps a late answer from marking another donation as saved.
                if (!saved || !self || !self->IsDonating() || GetTradeModel()->openDonation->donationId != donationId)
                    return;
                self->m_isDonationSaved = true;
                self->m_nextDonationAttempt = 0;
            },
            false);
    }
    const TradeRequestModel& request = *trade.openDonation->tradeRequestModel;
    backend.StartRoutine(backend.SendDonationOffer(
        request.requesterId, request.requestId, donationId, trade.escrowedDonationsByRequestId.Get(request.requestId),
        [self, donationId](const Outcome<SendDonationOfferResponse>& answer) {
            if (self)
                self->OnDonationAnswer(donationId, answer);
        }));
}

// Only an answer settles a donation. After an error the server may have counted it nevertheless, so it is asked again.
void TradeManager::OnDonationAnswer(const std::string& donationId, const Outcome<SendDonationOfferResponse>& answer) {
    TradeModel* trade = GetTradeModel();
    // Returning here leaves the donation open, so SendOpenDonation asks again with the same id. A
    // second answer to a donation already settled stops here too, and so can't reward the player
    // twice.
    if (!answer || !GameManager::IsReady() || !IsDonating() || trade->openDonation->donationId != donationId)
        return;
    const std::shared_ptr<TradeRequestModel> request = trade->openDonation->tradeRequestModel;
    const bool isAtHand = IsAtHand(*request);
    // Away from where the request belongs, a village donation waits for either answer, and a
    // refused one for a running event waits so that the cards can go back there. An accepted one
    // for an event can be settled anywhere, and so can any for an event that is past.
    if (!isAtHand && !IsOfPastEvent(*request) && !(request->IsOfEvent() && answer->donationAccepted))
        return;  // the reward, or the card itself, comes where it belongs
    const int quantity = trade->escrowedDonationsByRequestId.Get(request->requestId);
    // The quantity and the request were taken out above because both are gone after these two
    // lines. Clearing the donation first also means that IsDonating is false when the listeners
    // are told below.
    trade->openDonation.reset();
    trade->escrowedDonationsByRequestId.erase(request->requestId);
    const std::unique_ptr<EconomyAnalyticsEvent> economyEvent = std::move(m_escrowAnalyticsEvent);
    const bool isAccepted = answer->donationAccepted;
    std::shared_ptr<IReward> reward;
    if (isAccepted) {
        if (economyEvent)
            AnalyticsHelper::TrackEvent(*economyEvent);
        reward = TakeDonorReward(*request, quantity);
    } else if (const auto* cards = dynamic_cast<const WorkerCardReward*>(request->tradable.get()); cards && isAtHand) {
        // Cards go back only where they were taken from. A refused donation to a past event is
        // closed without returning them.
        cards->UndoDeduction(quantity, request->originEventScheduleName);
    }
    // Comes after the donation is cleared and the reward or the returned cards are booked, so one
    // save holds them together. If the game ends before it, the stored state still has the open
    // donation and the server is asked again.
    SessionManager::instance().SaveUserImmediately(nullptr, false);
    TellOutcome(*request, quantity, isAccepted, reward.get());
    donationSettledEvent.Raise();
}

// A donation can be accepted without a reward. The message then uses a text of its own and shows
// the icon of the given card.
void TradeManager::TellOutcome(const TradeRequestModel& request, int quantity, bool isAccepted, const IReward* reward) {
    if (!isAccepted) {
        DialogHelper::DisplayGuildAlertDialog(
            "FailedDonation_Refused", {{"assetsToOffer", request.GetTradable()->LocalizeForDonation(quantity)}});
        return;
    }
    AudioManager::instance().PlayEffect("Chat_Present", false, true);
    const LocalizationManager& texts = LocalizationManager::instance();
    ViewManager::instance().EnqueueToaster(
        {texts.GetText("TradeThanks_Title"),
         reward ? texts.GetText("TradeThanks_Message", {{"reward", reward->Localize(1)}})
                : texts.GetText("TradeThanks_MessageWithoutReward"),
         reward ? reward->GetIcon() : request.tradable->GetIcon()});
    if (const auto doobers = RewardHelper::GetDooberConfig(reward, false, nullptr, 1))
        ViewManager::instance().AddDoobers({*doobers}, 0);
}

// Books an accepted donation: reward, statistics, receipt and the guild's shown copy. It doesn't
// save, so the caller has to do so afterwards.
std::shared_ptr<IReward> TradeManager::TakeDonorReward(const TradeRequestModel& request, int quantity) {
    TradeAnalyticsEvent tradeEvent = DescribeTrade(TradeAnalyticsEvent::ACTION_DONATION_ACCEPTED, request);
    tradeEvent.donatedQuantity = quantity;
    const std::shared_ptr<IReward> reward = request.GetTradable() ? request.GetTradable()->GetDonorReward() : nullptr;
    if (reward) {
        EconomyAnalyticsEvent economyEvent;
        economyEvent.type = "DonorReward";
        economyEvent.summary = tradeEvent.donorRewardSummary = LocalizeInEnglish([&] { return reward->Localize(1); });
        tradeEvent.donorRewardType = ClassName(dynamic_cast<const Object&>(*reward));
        reward->Apply(1, true);
        AnalyticsHelper::TrackEvent(economyEvent);
    }

    // One donation is counted however many cards it held, and before the profile is updated from
    // the statistics.
    StatisticManager::instance().ModifyStatistic(StatisticName::TRADE_REQUEST_DONATIONS, 1, GameMode::Default);
    ShowDonationsInProfile();

    TradeModel::DonationReceipt& receipt =
        GetTradeModel()->donationReceiptsById[GetReceiptId(request.requesterId, request.requestId)];
    // Adds up cards over several donations: 2 and then 3 give 5, which ValidateDonation compares
    // with the limit per request. The request is copied just the first time, as
    // PruneDonationReceipts needs its expiry.
    receipt.quantity += quantity;
    if (!receipt.tradeRequestModel)
        receipt.tradeRequestModel = JsonUtil::Clone(request);
    // Raises the count in the guild's local copy, so the gift shows there without waiting for
    // fresh guild data. If the request is no longer in it, there is nothing to update.
    if (const auto shown = GetGuildmateTradeRequest(request.requesterId, request.requestId))
        shown->quantityReceived += quantity;
    AnalyticsHelper::TrackEvent(tradeEvent);
    return reward;
}

}  // namespace wendlow
