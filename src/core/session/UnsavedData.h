#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace wendlow {

class UserModel;

// What the backend doesn't have yet of the player's state. The device keeps it, and the account's next login takes it
// up, unless a newer state was saved since, perhaps by another device.
class UnsavedData {
public:
    // By the keys of the backend, as they are sent to it.
    using Texts = std::map<std::string, std::string>;

    // The timer of a state that tells which run of the game has saved it.
    static constexpr std::string_view SAVED_BY = "savedBy";
    static int64_t GetRunId();

    void Keep(const Texts& texts);
    // Puts what was kept among the records that the backend gave, if it is newer.
    void Recover();
    // The state that the game goes on with; null for none.
    void OnLoaded(const UserModel* user);
    void OnSaved(int64_t savedAt);

    // What was kept beside the player's state, as of a live event. The next save sends it to the backend.
    const Texts& GetRecoveredTexts() const { return m_recoveredTexts; }

private:
    void Forget();

    bool m_isKept = false;
    int64_t m_followedSave = 0;  // when the newest state of the backend that the game knows of was saved
    Texts m_recoveredTexts;
};

}  // namespace wendlow
