/*
 * Prices something in the cards of one worker, with WorkerManager holding the card counts.
 * Validation, scaling and the total follow the same path as for other resource costs, but amounts
 * are whole cards. Products are formed in a wider type and converted to int at the end, where a
 * field or a call needs one. DeductInternal doesn't compare with the cards held, so Check has to
 * come first.
 */
#include "economy/resources/WorkerCardCost.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/Amount.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerCardCost)

bool WorkerCardCost::IsValid(bool suppressDebugLog) const {
    // A count of 0 is valid and means free; a negative one is treated as not set.
    const char* missing = workerName.empty() ? "workerName" : amount < 0 ? "amount" : nullptr;
    if (missing && !suppressDebugLog)
        WarnFieldNotSet(missing);
    return !missing;
}

// Built from the base amount, so a scaled cost keeps its id.
std::string WorkerCardCost::GetId() const {
    return fmt::format("{}{}", workerName, amount);
}

void WorkerCardCost::ScaleAmount(float scale) {
    if (!IsValid(false))
        return;
    m_amountScale = scale;
    // Starts from the base amount, so an earlier scale has no influence. The share is turned into
    // whole cards here.
    m_scaledAmount = scale == 1 ? 0 : ConvertUtil::ToInt32(TakeShare(amount, scale));
}

void WorkerCardCost::ScaleAmount(int scale) {
    if (!IsValid(false))
        return;
    m_amountScale = static_cast<float>(scale);
    // Widened before multiplying, since 2,000,000,000 cards times 2 no longer fit an int.
    m_scaledAmount = scale == 1 ? 0 : ConvertUtil::ToInt32(double(amount) * scale);
}

bool WorkerCardCost::Check(int deductionCount) const {
    // An invalid cost fails here before the worker is looked up.
    return IsValid(false) && WorkerManager::instance().GetWorkerCards(workerName) >= GetTotal(deductionCount);
}

void WorkerCardCost::DeductInternal(int deductionCount) {
    if (IsValid(false))
        WorkerManager::instance().ModifyWorkerCards(workerName,
                                                    ConvertUtil::ToInt32(-double(GetTotal(deductionCount))));
}

int WorkerCardCost::GetPurchasableCount() const {
    // Integer division drops the rest: 7 cards at a price of 3 give 2. A free cost gives 0, which
    // also keeps zero out of the division.
    return IsValid(true) && GetAmount() > 0 ? WorkerManager::instance().GetWorkerCards(workerName) / GetAmount() : 0;
}

const Sprite* WorkerCardCost::GetIcon() const {
    // A free cost skips the lookup and has no icon, just like an unknown worker.
    const WorkerConfig* worker = amount > 0 ? WorkerManager::instance().GetWorkerConfig(workerName) : nullptr;
    return worker ? worker->LoadIcon(GameMode::None) : nullptr;
}

std::string WorkerCardCost::LocalizeName() const {
    const WorkerConfig* worker = WorkerManager::instance().GetWorkerConfig(workerName);
    if (!worker)
        return {};
    return worker->LocalizeName() + " " + LocalizationManager::instance().GetResourceName(ResourceName::WORKER_CARD);
}

std::string WorkerCardCost::LocalizeAmount(int deductionCount) const {
    // Invalid costs give an empty text without a warning, so they aren't shown as free.
    if (!IsValid(true))
        return {};
    return amount > 0 ? StringUtil::Abbreviate(double(GetTotal(deductionCount)))
                      : LocalizationManager::instance().GetText("Free");
}

std::string WorkerCardCost::LocalizeIcon() const {
    return "WorkerIcon_" + workerName;
}

OrderedMap<std::string, std::string> WorkerCardCost::GetLocalizationReplacements(int deductionCount) const {
    return {{"resource", LocalizeName()}, {"amount", StringUtil::Abbreviate(double(GetTotal(deductionCount)))}};
}

}  // namespace wendlow
