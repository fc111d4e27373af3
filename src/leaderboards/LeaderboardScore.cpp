#include "leaderboards/LeaderboardScore.h"

#include <cmath>

#include "core/time/TimeHelper.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"

namespace wendlow {

WENDLOW_REGISTER(BaseLeaderboardScore)
WENDLOW_REGISTER(EventResourceLeaderboardScore)
WENDLOW_REGISTER(ProgressionLeaderboardScore)
WENDLOW_REGISTER(EventProgressionLeaderboardScore)
WENDLOW_REGISTER(SoftWallProgressionLeaderboardScore)

void BaseLeaderboardScore::Encrypt() {
    if (!decryptedValues.empty())
        encryptedValue = decryptedValues[0];
}

void BaseLeaderboardScore::Decrypt() {
    if (encryptedValue > 0)
        decryptedValues = {encryptedValue};
}

void ProgressionLeaderboardScore::Encrypt() {
    if (decryptedValues.empty() || !IsInitialized())
        return;
    const auto secondary = static_cast<double>(CalculateSecondaryScore());
    encryptedValue = std::clamp(secondary, 0.0, PRIMARY_SCORE_BUFF - 1) + decryptedValues[0] * PRIMARY_SCORE_BUFF;
}

void ProgressionLeaderboardScore::Decrypt() {
    if (encryptedValue > 0)
        decryptedValues = {encryptedValue / PRIMARY_SCORE_BUFF,
                           ConvertSecondaryScoreToCompletionTime(std::fmod(encryptedValue, PRIMARY_SCORE_BUFF))};
}

int64_t EventProgressionLeaderboardScore::CalculateSecondaryScore() const {
    return TimeHelper::GetTimeRemainingUntilEvent(scheduleConfig->GetStartTimestamp() + TIME_BUFFER);
}

int64_t SoftWallProgressionLeaderboardScore::CalculateSecondaryScore() const {
    return TimeHelper::GetTimeRemainingUntilEvent(END_TIME) / SECONDARY_SCORE_SECONDS_PER_POINT;
}

}  // namespace wendlow
