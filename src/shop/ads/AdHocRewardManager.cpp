/*
 * Opens and closes the ad-hoc offers and shows them on the board or as balloons. Whether an offer
 * is active is kept in m_offerCache for the session, while its start times and viewed flag are
 * stored through UserManager. An offer's period counts from its first showing, and a dismissal
 * starts a cooldown. OnTick checks one offer at a time through TryUpdateAdHocRewardState, which
 * then also tries to fill slots and send a balloon. A tapped balloon pays its loot and may lead to
 * the dialog that multiplies it. PreInitialize has to supply the config before Initialize fills
 * the cache.
 */
#include "shop/ads/AdHocRewardManager.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "board/locators/PromotionLocators.h"
#include "content/localization/LocalizationManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "core/utilities/ColorUtil.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/LinearInterpolation.h"
#include "economy/GameModeConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Button.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"
#include "shop/ads/AdHocOfferDialogs.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/ui/InteractableDoober.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/UIFlyUp.h"

namespace wendlow {

WENDLOW_SINGLETON(AdHocRewardManager)

namespace {

bool Contains(std::string_view text, std::string_view fragment) {
    return text.find(fragment) != std::string_view::npos;
}

// The key is the prefix with the offer's name right behind it. Renaming an offer or changing a
// prefix therefore loses track of the player's stored times and flags.
std::string MakeKey(std::string_view prefix, std::string_view name) {
    return std::string(prefix).append(name);
}

// The first slots that exist are filled, up to the limit. Gives the number filled.
template <class Slots, class Offer>
int FillSlots(const Slots& slots, const Offer* offer, int limit) {
    int filled = 0;
    for (const auto& slot : slots) {
        // Missing slots don't count towards the limit: with the slots null, A, B and a limit of 1,
        // A is filled and B is passed over.
        if (!slot || filled >= limit)
            continue;
        slot->Populate(offer);
        ++filled;
    }
    return filled;
}

// The slots stay registered and can be filled again. The caller must also set its count of filled
// slots back to 0, or the next activation will think them taken.
template <class Slots>
void EmptySlots(const Slots& slots) {
    for (const auto& slot : slots)
        if (slot)
            slot->Deactivate();
}

}  // namespace

// --- Life cycle

void AdHocRewardManager::OnCreated() {
    connections += InteractableDoober::dooberClicked.Subscribe(
        [this](InteractableDoober& doober) { OnInteractableDooberClick(doober); });
    // A prestige puts the balloon offer into cooldown, whatever state it was in.
    connections +=
        PrestigeManager::onPrestigeEvent.Subscribe([this] { DismissAdHocReward(AD_HOC_FLYOVER_OFFER_NAME); });
}

Routine AdHocRewardManager::PreInitialize() {
    UpdateGameModeConfig(config, &UserEventTemplateConfig::GetAdHocRewardConfig<>);
    return {};
}

Routine AdHocRewardManager::Initialize() {
    if (!BeginInitialize())
        return {};
    // Everything tied to the former config goes. The queue in particular holds bare pointers into
    // config->offers, which must not outlive those offers.
    m_offerCache.clear();
    m_offerQueue.clear();
    m_numActiveGameboardLocationsForOffer.clear();
    m_adHocAdGameboardLocators.clear();
    m_adHocTradeGameboardLocators.clear();
    if (!config)
        return {};
    for (const auto& offer : config->offers) {
        if (!offer || offer->name.empty())
            continue;
        // The insertion is also the test for duplicates. The first offer of a name keeps its
        // entry, in line with GetOffer, which finds the first one too. New entries get their first
        // check right here, without waiting for OnTick.
        if (!m_offerCache.try_emplace(offer->name, AdHocOfferState::Inactive).second)
            Log::Error("There are two ad-hoc offers named " + offer->name);
        else if (IsEnabled())
            TryUpdateAdHocRewardState(offer->name);
    }
    return {};
}

// Checks one offer a second. After the last one a second passes before the first one's turn.
void AdHocRewardManager::OnTick(float deltaTime) {
    if (!m_updateIntervalCounter.Passes(deltaTime))
        return;
    // IsEnabled also makes sure that there is a config, which the loop below relies on.
    if (!initialized || !GameManager::IsReady() || !IsEnabled())
        return;
    if (m_offerQueue.empty()) {
        // With three offers a round takes four intervals: one to fill the queue and three to
        // check. Unnamed offers are queued too, but as they aren't in the cache, their turn just
        // tries the slots and balloons.
        for (const auto& offer : config->offers)
            if (offer)
                m_offerQueue.push_back(offer.get());
        return;
    }
    const AdHocOfferConfig* offer = m_offerQueue.front();
    m_offerQueue.pop_front();
    TryUpdateAdHocRewardState(offer->name);
}

// --- Offers

bool AdHocRewardManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

const AdHocOfferConfig* AdHocRewardManager::GetOffer(std::string_view name) const {
    if (!config || name.empty())
        return nullptr;
    // Gives the first match in config order. The pointer belongs to the config, so it must not be
    // kept beyond it.
    const auto found =
        std::ranges::find_if(config->offers, [&](const auto& offer) { return offer && offer->name == name; });
    return found == config->offers.end() ? nullptr : found->get();
}

// Offers with ranges choose by the player's progress, and don't need to fulfil their own conditions.
const AdHocOfferConfig* AdHocRewardManager::GetEligibleOfferThatContains(std::string_view fragment) const {
    if (!config)
        return nullptr;
    // The order in the config decides when several names contain the fragment.
    for (const auto& offer : config->offers)
        if (offer && Contains(offer->name, fragment) &&
            (dynamic_cast<const AdHocVideoOfferRangeSetConfig*>(offer.get()) ||
             PrerequisiteHelper::CheckPrerequisites(offer->prereqs)))
            return offer.get();
    return nullptr;
}

int AdHocRewardManager::GetOfferPeriod(std::string_view name) const {
    const AdHocOfferConfig* offer = GetOffer(name);
    return offer ? offer->offerPeriod : 0;
}

int AdHocRewardManager::GetCooldownPeriod(std::string_view name) const {
    const AdHocOfferConfig* offer = GetOffer(name);
    return offer ? offer->GetCooldownPeriod() : 0;
}

int AdHocRewardManager::GetPercentChanceToSuppress(std::string_view name) const {
    const AdHocOfferConfig* offer = GetOffer(name);
    return offer ? offer->percentChanceToSuppress : 0;
}

float AdHocRewardManager::GetFeatureButtonFidgetDelayTime(std::string_view name) const {
    const AdHocOfferConfig* offer = GetOffer(name);
    // For an unknown offer the delay is so long that the button in effect never fidgets.
    return offer ? static_cast<float>(offer->fidgetDelayTime) : std::numeric_limits<float>::max();
}

AdHocOfferState AdHocRewardManager::GetAdHocOfferState(std::string_view name) const {
    return m_offerCache.Get(name, AdHocOfferState::Inactive);
}

// Asks for the offer's own conditions alone. The feature as a whole is checked by IsEnabled.
bool AdHocRewardManager::IsOfferEligible(std::string_view name) const {
    const AdHocOfferConfig* offer = GetOffer(name);
    return offer && PrerequisiteHelper::CheckPrerequisites(offer->prereqs);
}

const IVideoOfferConfig* AdHocRewardManager::GetOpenVideoOffer(std::string_view name) const {
    // Open means active, of a video kind, and with a video that is allowed. Whether a video is
    // ready at this moment is a separate question, which callers put to AdPlatformManager.
    const auto* offer = IsOfferActive(name) ? dynamic_cast<const IVideoOfferConfig*>(GetOffer(name)) : nullptr;
    return offer && RewardVideoManager::instance().IsRewardVideoAllowed(offer->GetRewardVideoName()) ? offer : nullptr;
}

int AdHocRewardManager::GetInterpolatedExchangeAmount(std::string_view name, int x) const {
    // An offer that is inactive or not an exchange gives 0, so callers can't tell it from a curve
    // that yields 0.
    const auto* offer = IsOfferActive(name) ? dynamic_cast<const AdHocExchangeOfferConfig*>(GetOffer(name)) : nullptr;
    if (!offer)
        return 0;
    LinearInterpolation curve;
    curve.points = offer->segments;
    return ConvertUtil::ToInt32(static_cast<double>(curve.InterpolateAndClampMaxX(static_cast<float>(x))));
}

// --- Times

void AdHocRewardManager::SetAdHocTimer(std::string_view name, std::string_view key, int64_t value) {
    // Without a name the key would be the bare prefix, shared by all such calls, so nothing is
    // stored. Reading with an empty name gives 0, which UpdateState takes as "not started".
    if (!name.empty())
        UserManager::instance().SetTimer(MakeKey(key, name), value);
}

int64_t AdHocRewardManager::GetAdHocTimer(std::string_view name, std::string_view key) const {
    return name.empty() ? 0 : UserManager::instance().GetTimer(MakeKey(key, name));
}

void AdHocRewardManager::SetOfferPeriodStartTimestamp(std::string_view name, int64_t time) {
    SetAdHocTimer(name, AD_HOC_REWARD_OFFER_START_TIMESTAMP, time);
}

int64_t AdHocRewardManager::GetOfferPeriodStartTimestamp(std::string_view name) const {
    return GetAdHocTimer(name, AD_HOC_REWARD_OFFER_START_TIMESTAMP);
}

void AdHocRewardManager::SetCooldownPeriodStartTimestamp(std::string_view name, int64_t time) {
    SetAdHocTimer(name, AD_HOC_REWARD_COOLDOWN_START_TIMESTAMP, time);
}

int64_t AdHocRewardManager::GetCooldownPeriodStartTimestamp(std::string_view name) const {
    return GetAdHocTimer(name, AD_HOC_REWARD_COOLDOWN_START_TIMESTAMP);
}

void AdHocRewardManager::SetAdHocVideRewardOfferViewed(std::string_view name, bool value) {
    if (!name.empty())
        UserManager::instance().SetFlag(MakeKey(AD_HOC_REWARD_OFFER_VIEWED, name), value);
}

bool AdHocRewardManager::GetAdHocVideRewardOfferViewed(std::string_view name) const {
    return !name.empty() && UserManager::instance().GetFlag(MakeKey(AD_HOC_REWARD_OFFER_VIEWED, name));
}

int64_t AdHocRewardManager::GetRemainingOfferTime(std::string_view name) const {
    // A start of 1000 and a period of 300 leave 100 at 1200, and -100 at 1400. The result isn't
    // held at 0, so callers have to expect negative times.
    return GetOfferPeriodStartTimestamp(name) + GetOfferPeriod(name) - Now();
}

int64_t AdHocRewardManager::GetRemainingCooldownTime(std::string_view name) const {
    return GetCooldownPeriodStartTimestamp(name) + GetCooldownPeriod(name) - Now();
}

bool AdHocRewardManager::CanOfferPeriodExpire(std::string_view name) const {
    // Below 1 means that no whole unit is left: a start of 1000 with a period of 300 still runs at
    // 1299 and is over at 1300. An offer that was never viewed can't run out, however old its
    // times are.
    return GetAdHocVideRewardOfferViewed(name) && GetRemainingOfferTime(name) < 1;
}

bool AdHocRewardManager::CanCooldownPeriodExpire(std::string_view name) const {
    // If no cooldown was ever recorded, its start is 0 and it counts as long over.
    return GetAdHocVideRewardOfferViewed(name) && GetRemainingCooldownTime(name) < 1;
}

// --- Coming and going

void AdHocRewardManager::StartOfferTimeReward(std::string_view name) {
    // The flag protects the first start time. The dialog and the slots can therefore both call
    // this without prolonging the offer.
    if (GetAdHocVideRewardOfferViewed(name))
        return;
    SetOfferPeriodStartTimestamp(name, Now());
    SetAdHocVideRewardOfferViewed(name, true);
}

// Closes an offer, starts its cooldown from now and clears its place on the board. Each call
// restarts the cooldown, even for an offer that is already inactive. Names that aren't in the
// cache are ignored.
void AdHocRewardManager::DismissAdHocReward(std::string_view name) {
    AdHocOfferState* state = m_offerCache.Find(name);
    if (!state)
        return;
    *state = AdHocOfferState::Inactive;
    SetCooldownPeriodStartTimestamp(name, Now());
    // The ad offers share one set of slots, so any name containing the base name empties them. The
    // trade offer is a single one and is matched exactly.
    if (Contains(name, AD_HOC_AD_OFFER_BASE_NAME)) {
        EmptySlots(m_adHocAdGameboardLocators);
        // The 0 is what allows ActivateAdHocAdGameboardLocations to fill the slots again.
        m_numActiveGameboardLocationsForOffer[AD_HOC_AD_OFFER_BASE_NAME] = 0;
    } else if (name == AD_HOC_TRADE_OFFER_NAME) {
        EmptySlots(m_adHocTradeGameboardLocators);
        m_numActiveGameboardLocationsForOffer[AD_HOC_TRADE_OFFER_NAME] = 0;
    }
    // Raised last, so that listeners find the state, the cooldown and the slots already settled.
    onActiveAdHocRewardStatusChange.Raise(std::string(name));
}

bool AdHocRewardManager::TryActivateOffer(std::string_view name) {
    AdHocOfferState* state = m_offerCache.Find(name);
    if (!state || !IsOfferEligible(name))
        return false;
    // A chance of 30 suppresses the offer on rolls of 70 and above. Suppressing is done as a
    // dismissal, so the next attempt has to wait out a new cooldown.
    if (Random::Range(0, 100) >= 100 - GetPercentChanceToSuppress(name)) {
        DismissAdHocReward(name);
        return false;
    }
    *state = AdHocOfferState::Active;
    return true;
}

bool AdHocRewardManager::TryUpdateAdHocRewardState(std::string_view name) {
    // The slots and balloons are tried even if the state hasn't changed, because a video or a new
    // board may have turned up since the last check. The result is taken before that: a balloon
    // offer that has just opened may be dismissed again by the time this returns.
    const bool hasOpened = m_offerCache.contains(name) && UpdateState(name);
    ActivateAdHocAdGameboardLocations();
    ActivateAdHocTradeGameboardLocations();
    ActivateAdHocFlyoverOffers();
    return hasOpened;
}

// Decides from the stored times whether the offer opens now, and gives true if it does. The order
// matters: first an expired period, then an expired cooldown, and last an offer without a start
// time.
bool AdHocRewardManager::UpdateState(std::string_view name) {
    // RepairStart may correct the time it is given. A corrected time is written back before the
    // reads below, so that they all work with the same values.
    for (const std::string_view start : {AD_HOC_REWARD_OFFER_START_TIMESTAMP, AD_HOC_REWARD_COOLDOWN_START_TIMESTAMP})
        if (int64_t time = GetAdHocTimer(name, start); TimeHelper::RepairStart(time))
            SetAdHocTimer(name, start, time);
    const int64_t offerStart = GetOfferPeriodStartTimestamp(name);
    if (CanOfferPeriodExpire(name)) {
        // Dismissed since the period began, so the cooldown decides. With a start at 1000, a
        // period of 200, a dismissal at 1100 and a cooldown of 300, the offer can open from 1400.
        if (offerStart < GetCooldownPeriodStartTimestamp(name))
            return CanCooldownPeriodExpire(name) && TryActivateOffer(name);
        const int64_t elapsed = Now() - offerStart;
        // The period ran out without a dismissal, for instance while the game was closed. With a
        // start at 1000, a period of 200 and a cooldown of 300, both are over at 1500 and the
        // offer may open. At 1300 it is dismissed instead, and the cooldown runs from then until
        // 1600.
        if (elapsed >= GetOfferPeriod(name) + GetCooldownPeriod(name))
            return TryActivateOffer(name);
        DismissAdHocReward(name);
        return false;
    }
    // The period is still running here. After a restart the cache says Inactive, and this is where
    // a viewed offer with no cooldown pending becomes active again.
    if (CanCooldownPeriodExpire(name))
        return TryActivateOffer(name);
    // A start time at this point means that the offer has had its turn and must wait. Without one
    // it opens, provided its conditions hold, and no roll can suppress it.
    if (offerStart != 0 || !IsOfferEligible(name))
        return false;
    m_offerCache[name] = AdHocOfferState::Active;  // never seen yet
    return true;
}

// --- On the board

// A new board has empty slots.
void AdHocRewardManager::RegisterAdHocAdGameboardLocations(AdSlots slots) {
    m_adHocAdGameboardLocators = std::move(slots);
    m_numActiveGameboardLocationsForOffer[AD_HOC_AD_OFFER_BASE_NAME] = 0;
}

void AdHocRewardManager::RegisterAdHocTradeGameboardLocations(TradeSlots slots) {
    // Filling is left to the next TryUpdateAdHocRewardState, which finds the count at 0.
    m_adHocTradeGameboardLocators = std::move(slots);
    m_numActiveGameboardLocationsForOffer[AD_HOC_TRADE_OFFER_NAME] = 0;
}

void AdHocRewardManager::ActivateAdHocAdGameboardLocations() {
    // A reference into the map, so the assignment below records the count. Anything but 0 blocks a
    // refill until a dismissal or a new board resets it.
    int& filled = m_numActiveGameboardLocationsForOffer[AD_HOC_AD_OFFER_BASE_NAME];
    const AdHocOfferConfig* candidate = GetEligibleOfferThatContains(AD_HOC_AD_OFFER_BASE_NAME);
    // Being eligible isn't enough: the candidate must have been opened by UpdateState as well.
    const IVideoOfferConfig* offer = candidate ? GetOpenVideoOffer(candidate->name) : nullptr;
    if (filled != 0 || m_adHocAdGameboardLocators.empty() || !offer || !AdPlatformManager::IsRewardVideoAvailable())
        return;
    filled = FillSlots(m_adHocAdGameboardLocators, offer, MAX_ACTIVE_AD_OFFER_GAMEBOARD_LOCATIONS);
    // If no slot could be filled, the player hasn't seen the offer and its time doesn't start. The
    // count stays 0, so the next update tries again.
    if (filled > 0)
        StartOfferTimeReward(candidate->name);
    RemoveStaleAdTimers(candidate->name);
}

// Drops the stored times of the other ad offers, recognised by the base name in their keys. The
// current offer's two times are kept, since UpdateState works from them. Viewed flags aren't
// timers and stay.
void AdHocRewardManager::RemoveStaleAdTimers(std::string_view currentOffer) {
    UserModel* user = UserManager::instance().GetUser();
    if (!user)
        return;
    const std::string offerStart = MakeKey(AD_HOC_REWARD_OFFER_START_TIMESTAMP, currentOffer);
    const std::string cooldownStart = MakeKey(AD_HOC_REWARD_COOLDOWN_START_TIMESTAMP, currentOffer);
    for (auto timer = user->timers.begin(); timer != user->timers.end();) {
        const std::string& key = timer->first;
        const bool isStale = Contains(key, AD_HOC_AD_OFFER_BASE_NAME) && key != offerStart && key != cooldownStart;
        // Erasing gives the next timer, so the loop's header must not advance by itself. The key
        // is a reference into the entry and is of no use after this line.
        timer = isStale ? user->timers.erase(timer) : std::next(timer);
    }
}

void AdHocRewardManager::ActivateAdHocTradeGameboardLocations() {
    int& filled = m_numActiveGameboardLocationsForOffer[AD_HOC_TRADE_OFFER_NAME];
    // Null if the offer is missing or isn't a trade. Unlike the ad slots, these don't depend on a
    // video being available.
    const auto* offer = dynamic_cast<const AdHocTradeOfferConfig*>(GetOffer(AD_HOC_TRADE_OFFER_NAME));
    if (filled != 0 || !offer || !IsOfferActive(AD_HOC_TRADE_OFFER_NAME))
        return;
    filled = FillSlots(m_adHocTradeGameboardLocators, offer, MAX_ACTIVE_TRADE_OFFER_GAMEBOARD_LOCATIONS);
    if (filled > 0)
        StartOfferTimeReward(AD_HOC_TRADE_OFFER_NAME);
}

// --- Balloons

void AdHocRewardManager::ActivateAdHocFlyoverOffers() {
    const AdHocOfferConfig* offer = GetOffer(AD_HOC_FLYOVER_OFFER_NAME);
    // One balloon at a time: while another is on screen the offer stays active and waits for a
    // later update.
    if (!offer || !IsOfferActive(offer->name) || !GameManager::IsReady() ||
        ViewManager::instance().GetNumInteractableDoobersOnScreen() > 0)
        return;
    StartOfferTimeReward(offer->name);
    // The size tells whether a bonus video can follow. ApplyLootTableRewards later reads it back
    // from the doober's name, so the two strings have to match.
    const std::string balloon =
        GetOpenVideoOffer(offer->rewardVideoOfferName) ? "AdHoc_LargeBalloon" : "AdHoc_SmallBalloon";
    ViewManager::instance().AddFlyoverDoobers(balloon, 1, [offer, balloon](Doober& doober) {
        // The cast to a reference throws if the doober is of another class, so both balloon names
        // must stand for an InteractableDoober.
        auto& interactable = dynamic_cast<InteractableDoober&>(doober);
        interactable.offerConfig = offer;
        interactable.SetDooberName(balloon);
    });
    // Dismissed at launch, not at the tap, so the next update doesn't send a second balloon. The
    // tap therefore can't ask whether the offer is active, and checks its conditions instead.
    DismissAdHocReward(offer->name);
}

void AdHocRewardManager::OnInteractableDooberClick(InteractableDoober& doober) {
    // Comes first so that a second tap can't pay the loot again.
    if (doober.button)
        doober.button->SetInteractable(false);
    if (doober.offerConfig && !doober.offerConfig->lootTableName.empty()) {
        doober.moveTween = {};  // dialogs no longer hold it up
        doober.FadeDooberTo(0, 0.5f, 0.2f);
        ApplyLootTableRewards(doober);
    }
    onAdHocClicked.Raise();
    // Covers the loot applied above. The bonus, if taken, is saved by its dialog.
    SessionManager::instance().SaveUser();
}

void AdHocRewardManager::ApplyLootTableRewards(InteractableDoober& doober) {
    // The conditions are checked again at the tap, as they may have changed while the balloon was
    // in the air.
    const AdHocOfferConfig* offer = GetOffer(doober.offerConfig->name);
    if (!offer || !IsOfferEligible(offer->name))
        return;
    const std::shared_ptr<IReward> rolled = LootManager::instance().RollForReward(offer->lootTableName, false);
    if (!rolled)
        return;
    // The loot is multiplied by the total prestige level, but at least by 1: level 0 pays once,
    // level 4 four times.
    const int count =
        offer->hasPrestigeCountModifier ? std::max(PrestigeManager::instance().GetTotalPrestigeLevel(), 1) : 1;
    // Paid before any dialog opens, so the player keeps the loot whatever they choose there.
    // GetAppliedRewards has to follow, as it reports what was applied.
    rolled->Apply(count, false, &doober.GetRect());
    const Rewards rewards = RewardHelper::GetAppliedRewards(rolled);
    ViewManager::instance().AddDoobers(RewardHelper::GetDooberConfigs(rewards, false, &doober.GetRect(), count), 0.2f);

    const IVideoOfferConfig* bonus = GetOpenVideoOffer(offer->rewardVideoOfferName);
    // The dialog needs an open bonus offer, a named balloon that isn't the small one, and a video
    // that is ready. On this way nothing is dismissed or raised here, since the dialog and its
    // callbacks see to it.
    if (bonus && !Contains(doober.GetDooberName(), "SmallBalloon") && !doober.GetDooberName().empty() &&
        AdPlatformManager::IsRewardVideoAvailable()) {
        StartRoutine(DisplayAdHocDialog(rewards, bonus, &doober));
        return;
    }
    for (const auto& reward : rewards)  // beside the balloon, which fades
        UIFlyUp::CreateAndAttachBonus(doober.GetObject().GetParent(),
                                      {reward->LocalizeAmount(count), ColorUtil::GAINED, reward->GetIcon(), 0.5f,
                                       doober.GetRect().GetAnchoredPosition()},
                                      "TextFlyUp");
    // Starts the cooldown anew from the tap, in place of the one from the launch.
    DismissAdHocReward(offer->name);
    onAdHocRewardClicked.Raise(rewards);
}

Routine AdHocRewardManager::DisplayAdHocDialog(Rewards rewards, const IVideoOfferConfig* offer,
                                               Ref<InteractableDoober> doober) {
    // The game mode is locked during the wait, so the dialog can't open over another mode than the
    // one the balloon was tapped in. The rewards come by value and the doober as a Ref because the
    // routine outlives its caller.
    GameManager::instance().LockSwitchMode();
    co_await WaitSeconds(1.5);
    GameManager::instance().UnlockSwitchMode();
    auto* dialog = ViewManager::instance().StackDialog<AdHocSoftCurrencyConfirmDialog>(true);
    // The loot has already been paid, so without a dialog it is reported as a plain, unmultiplied
    // reward.
    if (!dialog) {
        onAdHocRewardClicked.Raise(rewards);
        co_return;
    }
    // These two report the outcome to listeners and grant nothing. Both get the balloon's own
    // rewards, and the event tells whether the bonus was added.
    dialog->onAdHocRewarded = [this](const Rewards& granted) { onAdHocRewardWithBonusClicked.Raise(granted); };
    dialog->onAdHocRewardedCanceled = [this](const Rewards& granted) { onAdHocRewardClicked.Raise(granted); };
    // The balloon may have gone during the wait. Populate then leaves its picture out.
    dialog->Populate(VideoOfferOptions::Create(
                         LocalizationManager::instance().GetText("ConfirmMessage_ViewAdHocSoftCurrencyAdTitle")),
                     rewards, offer, doober);
}

// --- Videos

bool AdHocRewardManager::TryWatchAdHocVideoForReward(const IVideoOfferConfig* offer,
                                                     RewardsCallback onVideoRewardGrantSuccess,
                                                     ErrorCallback onVideoRewardGrantFailed) {
    // Without an offer neither callback is called, so the caller has to look at the result.
    if (!offer) {
        Log::Error("Failed to process AdHocRewardManager.TryWatchAdHocVideoForReward; offerConfig is not set");
        return false;
    }
    return RewardVideoManager::instance().TryDisplayRewardVideo(
        offer->GetRewardVideoName(),
        [name = offer->GetName(), onSuccess = std::move(onVideoRewardGrantSuccess),
         onFailure = std::move(onVideoRewardGrantFailed)](const std::string& videoName, bool success) {
            const RewardVideoConfig* video = RewardVideoManager::instance().GetRewardVideoConfig(videoName);
            if (success && onSuccess && video)
                onSuccess(video->rewards);
            else if (!success && onFailure)
                onFailure("Failed to complete the reward video offer: " + name);
        },
        offer->GetPlacementName(), "currency_multiplier");
}

}  // namespace wendlow
