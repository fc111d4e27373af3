#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/Event.h"
#include "platform/Outcome.h"
#include "social/trade/TradeModel.h"

namespace wendlow {

class ActionShopItemConfig;
class EconomyAnalyticsEvent;
class ITradableReward;
class TradeConfig;
enum class WorkerRarity;
struct SendDonationOfferResponse;

// Whether cards can be given, and what keeps them.
enum class DonationValidationResult {
    SufficientAssets,
    AtMaxDonationsPerRequest,
    AtMaxDonationsPerDay,
    InactiveTradeRequest,
    IncorrectSchedule,
    InsufficientAssets,
};
WENDLOW_DESCRIBE_ENUM(DonationValidationResult, SufficientAssets, AtMaxDonationsPerRequest, AtMaxDonationsPerDay,
                      InactiveTradeRequest, IncorrectSchedule, InsufficientAssets)

// Guild members wish for worker cards and give them to each other.
//
// No card is ever lost or doubled, whenever the game ends. To give: the cards leave the player and are noted as on
// their way, that is saved, and only then the server hears of them, again and again until it has said yes or no. It
// knows a donation by its id and counts it once. To receive: the player tells the server how many cards to take of
// those that arrived; once the server has noted it, they come into the inbox, in one save with the note of how many
// there were.
class TradeManager : public BaseManager<TradeManager> {
public:
    static constexpr float UPDATE_INTERVAL_SECS = 5;
    static constexpr double RETRY_SECS = 15;  // real time

    static inline Event<> tradeRequestCreatedEvent;
    static inline Event<> tradeRequestCancelledEvent;
    static inline Event<> tradeRequestExpiredEvent;  // the player's own
    static inline Event<> tradeRequestCooldownSetEvent;
    static inline Event<> tradeRequestCooldownExpiredEvent;
    static inline Event<> donationSettledEvent;  // the server's word on what the player gave has come

    TradeManager();
    ~TradeManager() override;
    Routine Initialize();
    void OnTick(float deltaTime) override;

    const TradeConfig* GetConfig() const { return m_config; }
    bool IsEnabledAndUnlocked() const;

    // --- Wishing ---

    int GetAllowedRequestQuantityForRarity(WorkerRarity rarity) const;  // 0: can't be asked for
    int GetMaxNonExpiredTradeRequests() const;
    int GetNumNonExpiredTradeRequests() const;
    bool IsUnrestrictedTradeDay() const;
    bool CanAskToday(const ITradableReward& tradable) const;  // for the rarest only on some days
    int64_t GetTradeRequestCooldownRemainingSecs() const;
    void SetNextAllowedTradeTime(int64_t time);
    // Ends the waiting time when it is bought.
    std::shared_ptr<ActionShopItemConfig> GetSkipTradeRequestCooldownShopItemConfig() const;
    // Null when it can't be made now; the player has been told why.
    std::shared_ptr<TradeRequestModel> TryCreateTradeRequest(const std::shared_ptr<IReward>& tradableReward,
                                                             int requestedQuantity);
    void CancelTradeRequest(std::string_view requestId);

    // The player's own; null without a player state.
    TradeRequestModels* GetTradeRequests() const;
    std::shared_ptr<TradeRequestModel> GetTradeRequestById(std::string_view requestId) const;
    std::shared_ptr<TradeRequestModel> GetGuildmateTradeRequest(std::string_view guildmatePlayFabId,
                                                                std::string_view tradeRequestId) const;

    // --- Giving ---

    DonationValidationResult ValidateDonation(const TradeRequestModel* tradeRequestModel, int quantity) const;
    // Asks the player, or tells why it isn't possible. How it ended is told by `donationSettledEvent`.
    void OfferDonation(std::shared_ptr<TradeRequestModel> tradeRequestModel, int quantity);
    // Whether cards are on their way; until they have arrived no others can leave.
    bool IsDonating() const;
    int GetNumDonationsMadeToday() const;
    int GetNumDonationsMadeForTradeRequest(std::string_view requesterId, std::string_view requestId) const;

private:
    static TradeModel* GetTradeModel();
    // Of the place where the player is: only there what is earned and returned is of use, and saved.
    static bool IsAtHand(const TradeRequestModel& request);
    static bool IsOfPastEvent(const TradeRequestModel& request);

    Routine PublishTradeRequests();
    static Routine ClaimReceivedCards(bool immediately);
    void CorrectCooldown();
    void TellCooldownAndExpiry();
    void AskForEventCards();
    void UpdateAcknowledgedQuantities(const TradeRequestModels& serverRequests);
    static void Credit(const TradeRequestModel& request, int quantity);
    bool IsOver(const TradeRequestModel& request) const;
    void PruneTradeRequests(const TradeRequestModels& serverRequests);
    void PruneDonationReceipts();

    void Donate(const std::shared_ptr<TradeRequestModel>& request, int quantity);
    void SendOpenDonation();
    void OnDonationAnswer(const std::string& donationId, const Outcome<SendDonationOfferResponse>& answer);
    static void TellOutcome(const TradeRequestModel& request, int quantity, bool isAccepted, const IReward* reward);
    std::shared_ptr<IReward> TakeDonorReward(const TradeRequestModel& request, int quantity);

    TradeConfig* m_config = nullptr;
    bool m_enabled = false;
    int64_t m_startTime = 0;
    IntervalTimer m_updateTimer{UPDATE_INTERVAL_SECS};
    int64_t m_prevTradeRequestCooldownRemainingSecs = 0;
    std::set<std::string> m_notifiedExpiredRequestIds;
    std::string m_visitedEvent;
    bool m_hasSentFirstRedeemUpdate = false;

    bool m_isDonationSaved = false;  // the open one; before that the server hears nothing of it
    double m_nextDonationAttempt = 0;
    std::unique_ptr<EconomyAnalyticsEvent> m_escrowAnalyticsEvent;
};

}  // namespace wendlow
