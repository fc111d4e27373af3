#include "economy/abilities/MicroboostManager.h"

#include <algorithm>
#include <limits>

#include "core/configuration/ConfigManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_REGISTER(MicroboostType)
WENDLOW_REGISTER(MicroboostDuration)
WENDLOW_REGISTER(MicroboostTemplateConfig)
WENDLOW_REGISTER(MicroboostConfig)

// Where the player's state keeps the times of a walker's boost.
struct MicroboostManager::Keys {
    std::string_view end;
    std::string_view start;
};

namespace {

constexpr std::string_view SELLER_END = "EndTimeSellerKey";
constexpr std::string_view COLLECTOR_END = "EndTimeCollectortKey";
constexpr std::string_view SELLER_START = "TimeSellerBoostStarted";
constexpr std::string_view COLLECTOR_START = "TimeCollectorBoostStarted";

int Now() {
    return TimeManager::instance().GetServerTime();
}

int GetTimer(std::string_view key) {
    return UserManager::instance().GetTimer(key, GameMode::Default);
}

}  // namespace

Routine MicroboostManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<MicroboostConfig>("config", {}, true);
    return {};
}

Routine MicroboostManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine MicroboostManager::PreReset(bool) {
    return ContinueReset(false);
}

Routine MicroboostManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

bool MicroboostManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

void MicroboostManager::AddBoost(MicroboostType type, MicroboostDuration durationType) {
    if (!IsEnabled())
        return;
    const int duration = GetBoostDuration(durationType);
    if (type != MicroboostType::Collector)
        Extend({SELLER_END, SELLER_START}, duration);
    if (type != MicroboostType::Seller)
        Extend({COLLECTOR_END, COLLECTOR_START}, duration);
    switch (type) {
        case MicroboostType::Collector:
            return onCollectorStart.Raise();
        case MicroboostType::Seller:
            return onSellerStart.Raise();
        case MicroboostType::SellerCollector:
            return onSellerCollectorStart.Raise();
    }
}

void MicroboostManager::Extend(const Keys& keys, int duration) {
    const int64_t end = int64_t(std::max(Now(), GetTimer(keys.end))) + duration;
    UserManager::instance().SetTimer(keys.end, int(std::min<int64_t>(end, std::numeric_limits<int>::max())),
                                     GameMode::Default);
    UserManager::instance().SetTimer(keys.start, Now(), GameMode::Default);
}

int MicroboostManager::GetBoostDuration(MicroboostDuration durationType) const {
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    if (!numbers)
        return 0;
    switch (durationType) {
        case MicroboostDuration::Small:
            return numbers->smallBoostDurationTime;
        case MicroboostDuration::Medium:
            return numbers->mediumBoostDurationTime;
        default:
            return numbers->largeBoostDurationTime;
    }
}

int MicroboostManager::GetCollectorEndTime() const {
    return GetTimer(COLLECTOR_END);
}
int MicroboostManager::GetSellerEndTime() const {
    return GetTimer(SELLER_END);
}
bool MicroboostManager::IsCollectorActive() const {
    return IsEnabled() && Now() < GetCollectorEndTime();
}
bool MicroboostManager::IsSellerActive() const {
    return IsEnabled() && Now() < GetSellerEndTime();
}

int MicroboostManager::GetTimeBoostStarted(MicroboostType type) const {
    return GetTimer(type == MicroboostType::Collector ? COLLECTOR_START : SELLER_START);
}

float MicroboostManager::GetSpeed(bool boosted) const {
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    if (!numbers)
        return 1;
    return boosted ? numbers->boostedSpeed : numbers->defaultSpeed;
}

}  // namespace wendlow
