#include "social/trade/TradeModel.h"

#include <algorithm>

#include "backend/CloudScriptParserHelper.h"
#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/time/TimeManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(TradeRequestModel)
WENDLOW_REGISTER(TradeModel::Donation)
WENDLOW_REGISTER(TradeModel::DonationReceipt)
WENDLOW_REGISTER(TradeModel)

namespace {

constexpr int MOST_CARDS = 1000;  // that anybody can wish for

// The public form of a request.
class TradeRequestRecord : public Object {
public:
    std::string requesterId;
    std::string requestId;
    std::string serializedTradable;
    std::string originEventScheduleName;
    int quantityRequested = 0;
    int quantityReceived = 0;
    int quantityRedeemed = 0;
    int64_t expireTime = 0;
    int64_t cancelTime = 0;

    WENDLOW_DESCRIBE(TradeRequestRecord, (),
                     (requesterId, requestId, serializedTradable, originEventScheduleName, quantityRequested,
                      quantityReceived, quantityRedeemed, expireTime, cancelTime))
};

// Names no class but this one, so no other is ever made of what somebody wrote.
std::shared_ptr<WorkerCardReward> ParseTradable(std::string_view text) {
    JsonLosses losses(JsonLosses::Unit::Value);
    try {
        const std::unique_ptr<Object> reward = ReadJsonObject(Type::Of<WorkerCardReward>(), text, &losses);
        const auto* cards = dynamic_cast<const WorkerCardReward*>(reward.get());
        if (cards && cards->count == 1 && !cards->workerName.empty())
            return std::make_shared<WorkerCardReward>(cards->workerName, 1);
    } catch (const JsonError&) {
    }
    return nullptr;
}

}  // namespace

WENDLOW_REGISTER(TradeRequestRecord)

std::shared_ptr<TradeRequestModel> TradeRequestModel::Parse(const JsonText& json) {
    TradeRequestRecord record;
    JsonLosses losses(JsonLosses::Unit::Value);
    try {
        ReadJson(record, json.text, &losses);
    } catch (const JsonError&) {
        return nullptr;
    }
    auto request = std::make_shared<TradeRequestModel>();
    request->tradable = ParseTradable(record.serializedTradable);
    if (record.requesterId.empty() || record.requestId.empty() || !request->tradable)
        return nullptr;
    const auto bound = [](int quantity) { return std::clamp(quantity, 0, MOST_CARDS); };
    request->requesterId = std::move(record.requesterId);
    request->requestId = std::move(record.requestId);
    request->originEventScheduleName = std::move(record.originEventScheduleName);
    request->quantityRequested = bound(record.quantityRequested);
    request->quantityReceived = bound(record.quantityReceived);
    request->quantityRedeemed = bound(record.quantityRedeemed);
    request->expireTime = record.expireTime;
    request->cancelTime = record.cancelTime;
    return request;
}

JsonText TradeRequestModel::ToServerJson() const {
    TradeRequestRecord record;
    record.requesterId = requesterId;
    record.requestId = requestId;
    if (const auto* reward = dynamic_cast<const Object*>(tradable.get()))
        record.serializedTradable = JsonUtil::SerializeAndPackObject(*reward, true);
    record.originEventScheduleName = originEventScheduleName;
    record.quantityRequested = quantityRequested;
    record.quantityReceived = quantityReceived;
    record.quantityRedeemed = quantityRedeemed;
    record.expireTime = expireTime;
    record.cancelTime = cancelTime;
    return {JsonUtil::SerializeObject(record)};
}

bool TradeRequestModel::IsActive() const {
    return cancelTime <= 0 && quantityReceived < quantityRequested && Now() < expireTime;
}

bool TradeRequestModel::IsLocalPlayerRequest() const {
    return !requesterId.empty() && requesterId == PlayFabManager::instance().playFabId;
}

const ITradableReward* TradeRequestModel::GetTradable() const {
    return dynamic_cast<const ITradableReward*>(tradable.get());
}

std::string TradeRequestModel::LocalizeType(std::string_view prefix) const {
    if (!tradable)
        return {};
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string key = std::string(prefix) + (IsOfEvent() ? "Event_" : "") + "WorkerCardReward";
    return texts.GetText(texts.HasText(key) ? key : std::string(prefix) + "WorkerCardReward");
}

const Sprite* TradeRequestModel::GetEventSprite() const {
    const UserEventTemplateConfig* event =
        IsOfEvent() ? UserEventManager::instance().GetEventTemplate(originEventScheduleName) : nullptr;
    return event ? event->GetIcon() : nullptr;
}

const Sprite* TradeRequestModel::GetInvestmentSprite() const {
    const auto* cards = dynamic_cast<const WorkerCardReward*>(tradable.get());
    const std::string investment = cards ? WorkerManager::instance().GetAssignedInvestmentNameInSchedule(
                                               cards->workerName, originEventScheduleName)
                                         : std::string();
    return investment.empty()
               ? nullptr
               : SpriteManager::instance().LoadPrefixedSprite("InvestmentIcon_", investment, true, GameMode::None);
}

}  // namespace wendlow
