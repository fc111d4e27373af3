#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class UserEventScheduleConfig;

// The backend ranks players by one number. A score packs its parts into it and takes it apart again; the first part is
// what the player has earned. The packed form is what all players' games share.
class BaseLeaderboardScore : public Object {
public:
    std::vector<double> decryptedValues;  // the parts
    double encryptedValue = 0;            // packed

    virtual void Encrypt();
    virtual void Decrypt();
    // 0 for a part that isn't there.
    double GetDecryptedValue(size_t index) const { return index < decryptedValues.size() ? decryptedValues[index] : 0; }

    WENDLOW_DESCRIBE(BaseLeaderboardScore, (), ())
};

// What is counted is the score.
class EventResourceLeaderboardScore : public BaseLeaderboardScore {
    WENDLOW_DESCRIBE(EventResourceLeaderboardScore, (BaseLeaderboardScore), ())
};

// Of equal scores the one that was reached earlier ranks higher. The second part is when that was, in seconds.
class ProgressionLeaderboardScore : public BaseLeaderboardScore {
public:
    static constexpr double PRIMARY_SCORE_BUFF = 10000000;

    void Encrypt() override;
    void Decrypt() override;

protected:
    virtual bool IsInitialized() const { return true; }
    // Grows smaller with time.
    virtual int64_t CalculateSecondaryScore() const = 0;
    virtual double ConvertSecondaryScoreToCompletionTime(double secondaryScore) const = 0;

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardScore, (BaseLeaderboardScore), ())
};

class EventProgressionLeaderboardScore : public ProgressionLeaderboardScore {
public:
    static constexpr int64_t TIME_BUFFER = 2592000;  // 30 days

    const UserEventScheduleConfig* scheduleConfig = nullptr;  // times count from its start

protected:
    bool IsInitialized() const override { return scheduleConfig != nullptr; }
    int64_t CalculateSecondaryScore() const override;
    double ConvertSecondaryScoreToCompletionTime(double secondaryScore) const override {
        return static_cast<double>(TIME_BUFFER) - secondaryScore;
    }

private:
    WENDLOW_DESCRIBE(EventProgressionLeaderboardScore, (ProgressionLeaderboardScore), ())
};

// From END_TIME on the second part is 0 for everyone, and the backend ranks by when a score was written.
class SoftWallProgressionLeaderboardScore : public ProgressionLeaderboardScore {
public:
    static constexpr int64_t START_TIME = 1546300800;
    static constexpr int64_t END_TIME = 1735714800;
    static constexpr int64_t SECONDARY_SCORE_SECONDS_PER_POINT = 60;

protected:
    int64_t CalculateSecondaryScore() const override;
    double ConvertSecondaryScoreToCompletionTime(double secondaryScore) const override {
        return static_cast<double>(END_TIME - START_TIME) - SECONDARY_SCORE_SECONDS_PER_POINT * secondaryScore;
    }

private:
    WENDLOW_DESCRIBE(SoftWallProgressionLeaderboardScore, (ProgressionLeaderboardScore), ())
};

}  // namespace wendlow
