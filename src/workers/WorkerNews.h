#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

class WorkerConfig;

// What the player hasn't seen yet of their workers.
class WorkerNews {
public:
    // --- On the workers' screen: marks on those who are new ---

    std::vector<std::string> GetUnseen() const;
    void AddUnseen(std::string_view workerName);
    void RemoveUnseen(std::string_view workerName);
    void ClearUnseen();
    // Whether somebody has come since the screen was last open.
    bool HasNewOnScreen() const;
    // A worker whom the player didn't have before.
    void OnUnlocked(std::string_view workerName);
    void OnScreenLoaded(std::string_view screenName);

    // --- On the board: a dialog for each unlock and upgrade, as soon as the player is free ---

    void AddUnlocked(std::string_view workerName);
    void AddUpgraded(std::string_view workerName);
    // Those that were left over before a restart.
    void Continue();
    // Leaves the screen for as long as there are upgrades to show.
    void ShowUpgradesOnBoard();
    // The player has gone on meanwhile: that screen doesn't open again.
    void ForgetScreen() { m_screenToReturnTo.clear(); }
    // False when all have been shown.
    bool ShowNext();
    bool IsAnnounced() const { return m_isAnnounced; }

private:
    void Announce();

    std::vector<std::string> m_unlocked;
    std::vector<std::string> m_upgraded;
    std::string m_shownUpgrade;  // the last one
    std::string m_screenToReturnTo;
    bool m_isAnnounced = false;
};

}  // namespace wendlow
