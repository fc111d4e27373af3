#pragma once

#include <memory>
#include <string>
#include <vector>

namespace wendlow {

class SessionConfig;
class UserModel;

// The player's states in live events, for the session that saves them. What events there are only events/ knows.
class IEventUsers {
public:
    static inline IEventUsers* current = nullptr;  // given by events/ as the program starts

    virtual ~IEventUsers() = default;
    // Of the event being played. Null, empty and null in the main game.
    virtual UserModel* GetPlayed() = 0;
    virtual std::string GetPlayedKey() = 0;  // under which it is saved
    virtual const SessionConfig* GetPlayedConfig() = 0;
    // Of the event that can be played, or else of the last one; null when there is none.
    virtual UserModel* GetPlayable() = 0;
    // For the debug tools, in development mode alone.
    virtual void ReplacePlayed(std::unique_ptr<UserModel> user) = 0;
    // Of states that the next save removes.
    virtual std::vector<std::string> TakeObsoleteKeys() = 0;
};

}  // namespace wendlow
