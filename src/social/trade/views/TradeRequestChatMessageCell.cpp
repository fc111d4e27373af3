#include "social/trade/views/TradeRequestChatMessageCell.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/statistics/StatisticName.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "social/guilds/GuildManager.h"
#include "social/trade/TradeManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(TradeRequestChatMessageCell)
WENDLOW_METHOD(TradeRequestChatMessageCell, OnDonateButtonClicked)
WENDLOW_METHOD(TradeRequestChatMessageCell, OnInfoButtonClicked)

namespace {

// Also of a worker who belongs to another place than the one being played.
WorkerRarity FindRarity(const TradeRequestModel& request) {
    const auto* cards = dynamic_cast<const IWorkerCardReward*>(request.tradable.get());
    ConfigManager& configs = ConfigManager::instance();
    const UserEventTemplateConfig* event =
        request.IsOfEvent() ? UserEventManager::instance().GetEventTemplate(request.originEventScheduleName) : nullptr;
    const WorkersConfig* workers = !request.IsOfEvent() ? configs.GetConfig<WorkersConfig>("config")
                                   : event              ? event->GetWorkersConfig()
                                                        : nullptr;
    if (cards && workers)
        for (const WorkerConfig* worker : workers->ReadWorkers(WorkerType::Base))
            if (worker->name == cards->GetWorkerName())
                return worker->rarity;
    return WorkerRarity::Common;
}

}  // namespace

void TradeRequestChatMessageCell::Populate(std::shared_ptr<ChatMessageModel> cellData) {
    BaseChatMessageCell::Populate(std::move(cellData));
    Refresh();
}

void TradeRequestChatMessageCell::Refresh() {
    BaseChatMessageCell::Refresh();
    if (!data || !data->tradeRequest)
        return;
    const TradeRequestModel& request = *data->tradeRequest;
    const TradeManager& trade = TradeManager::instance();
    const SpriteManager& sprites = SpriteManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    SetColor(senderNameText, data->IsOwn() ? ownNameColor : defaultNameColor);
    SetText(tradeRequestSummaryText, texts.GetText("TradeRequestChatMessageCell_SummaryText",
                                                   {{"tradableType", request.LocalizeTradableType()}}));
    SetText(receivedLabelText, texts.GetText("TradeRequestChatMessageCell_ReceivedText",
                                             {{"tradableType", request.LocalizeTradableType()}}));

    const Sprite* event = request.GetEventSprite();
    SetSprite(cellBackgroundImage, sprites.LoadSprite(event ? eventCellBackground : defaultCellBackground));
    SetSprite(titleBackgroundImage, sprites.LoadSprite(event ? eventTitleBackground : defaultTitleBackground));
    SetActive(eventIcon, event != nullptr);
    SetSprite(eventIcon, event);
    const Sprite* investment = request.GetInvestmentSprite();
    SetActive(investmentIcon, investment != nullptr);
    SetSprite(investmentIcon, investment);
    receivedProgressBar->SetMaxValue(request.quantityRequested);
    receivedProgressBar->SetCurrentValue(request.quantityReceived);

    const ITradableReward* tradable = request.GetTradable();
    if (!tradable)
        return;
    SetText(rewardNameText, request.tradable->LocalizeName());
    SetSprite(rewardImage, request.tradable->GetIcon(request.IsOfEvent() ? GameMode::UserEvent : GameMode::Default));
    SetSprite(rarityBackgroundImage, sprites.LoadPrefixedSprite("RarityBackground_", EnumName(FindRarity(request))));
    const int owned = tradable->GetOwnedRewardAmount(request.originEventScheduleName);
    SetText(donateText, texts.GetText("TradeRequestChatMessageCell_DonateText",
                                      {{"shortTradableType", request.LocalizeTradableTypeShort()},
                                       {"ownedRewardAmount", std::to_string(owned)}}));
    const bool isOwn = request.IsLocalPlayerRequest();
    SetActive(donateButton, !isOwn);
    SetActive(donateText, !isOwn);
    SetInteractable(donateButton, !trade.IsDonating() && trade.ValidateDonation(&request, DONATION_QUANTITY) !=
                                                             DonationValidationResult::InsufficientAssets);
}

void TradeRequestChatMessageCell::OnDonateButtonClicked() {
    if (!data || !data->tradeRequest)
        return;
    TradeManager& trade = TradeManager::instance();
    trade.OfferDonation(trade.GetGuildmateTradeRequest(data->tradeRequest->requesterId, data->tradeRequest->requestId),
                        DONATION_QUANTITY);
}

void TradeRequestChatMessageCell::OnInfoButtonClicked() {
    if (!data || !data->tradeRequest)
        return;
    constexpr int64_t HOUR = 3600;
    const int64_t remaining = data->tradeRequest->expireTime - Now();
    const std::shared_ptr<GuildMemberModel> sender = GetSender();
    const int donations = data->IsOwn() ? static_cast<int>(StatisticManager::instance().GetStatisticCareerValue(
                                              StatisticName::TRADE_REQUEST_DONATIONS, GameMode::Default))
                                        : (sender && sender->profile ? sender->profile->careerDonationsCount : 0);
    OpenPopUp(LocalizationManager::instance().GetText(
        "TradeRequestChatMessageCell_InfoText",
        {{"hoursUntilExpiration", std::to_string(std::max<int64_t>((remaining + HOUR - 1) / HOUR, 1))},
         {"donatedAmount", std::to_string(donations)}}));
}

}  // namespace wendlow
