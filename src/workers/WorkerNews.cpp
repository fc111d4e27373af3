#include "workers/WorkerNews.h"

#include <algorithm>
#include <utility>

#include "core/state/UserManager.h"
#include "core/utilities/JsonUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "engine/reflection/ValueTypes.h"
#include "tutorial/TutorialManager.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerDialogs.h"

namespace wendlow {

namespace {

constexpr std::string_view WORKER_SCREEN = "WorkerScreen";
constexpr std::string_view UNSEEN_TAG = "UnseenWorkers";
constexpr std::string_view NEW_ON_SCREEN_FLAG = "HasUnseenNewWorkerOnWorkerScreen";

WorkerManager& Workers() {
    return WorkerManager::instance();
}

void AddOnce(std::vector<std::string>& names, std::string_view name) {
    if (std::ranges::find(names, name) == names.end())
        names.emplace_back(name);
}

// Only workers whose building is on the board can be seen there.
bool IsUpgradeVisible(std::string_view workerName) {
    return InvestmentManager::instance().IsInvestmentUnlocked(Workers().GetAssignedInvestmentName(workerName));
}

// Workers of another game mode wait until the player is back there.
WorkerConfig* TakeFirstOfThisPlace(std::vector<std::string>& names) {
    const auto first =
        std::ranges::find_if(names, [](const auto& name) { return Workers().GetWorkerConfig(name, true); });
    if (first == names.end())
        return nullptr;
    WorkerConfig* const worker = Workers().GetWorkerConfig(*first);
    names.erase(first);
    return worker;
}

bool OfferAutomation(std::string_view workerName) {
    if (Workers().GetWorkerAutomationLevel(workerName) < 1 || TutorialManager::instance().GetActiveFTUE())
        return false;
    const std::string investment = Workers().GetAssignedInvestmentName(workerName);
    return InvestmentManager::instance().CanUnlockAutomation(investment) &&
           DialogHelper::DisplayAutomationDialog(investment, true);
}

}  // namespace

// --- On the workers' screen ---

std::vector<std::string> WorkerNews::GetUnseen() const {
    const std::string text = UserManager::instance().GetTag(UNSEEN_TAG, GameMode::None, "[]");
    const auto names = JsonUtil::DeserializeObject<std::vector<std::string>>(text);
    return names ? *names : std::vector<std::string>();
}

void WorkerNews::AddUnseen(std::string_view workerName) {
    if (workerName.empty())
        return;
    std::vector<std::string> names = GetUnseen();
    AddOnce(names, workerName);
    UserManager::instance().SetTag(UNSEEN_TAG, JsonUtil::SerializeObject(names));
}

void WorkerNews::RemoveUnseen(std::string_view workerName) {
    std::vector<std::string> names = GetUnseen();
    if (std::erase(names, workerName) == 0)
        return;
    UserManager::instance().SetTag(UNSEEN_TAG, JsonUtil::SerializeObject(names));
    if (names.empty())
        UserManager::instance().SetFlag(NEW_ON_SCREEN_FLAG, false);
}

void WorkerNews::ClearUnseen() {
    UserManager::instance().SetTag(UNSEEN_TAG, "[]");
}

bool WorkerNews::HasNewOnScreen() const {
    return UserManager::instance().GetFlag(NEW_ON_SCREEN_FLAG);
}

void WorkerNews::OnUnlocked(std::string_view workerName) {
    AddUnlocked(workerName);
    if (ViewManager::exists() && ViewManager::instance().IsActiveScreen(WORKER_SCREEN))
        return;
    AddUnseen(workerName);
    UserManager::instance().SetFlag(NEW_ON_SCREEN_FLAG, true);
}

void WorkerNews::OnScreenLoaded(std::string_view screenName) {
    if (screenName == WORKER_SCREEN)
        UserManager::instance().SetFlag(NEW_ON_SCREEN_FLAG, false);
}

// --- On the board ---

void WorkerNews::AddUnlocked(std::string_view workerName) {
    AddOnce(m_unlocked, workerName);
    Announce();
}

// What a worker and his skins have learnt is shown at once: it comes to the same building, and to one number.
void WorkerNews::AddUpgraded(std::string_view workerName) {
    AddOnce(m_upgraded, Workers().GetWearerName(workerName));
    Announce();
}

void WorkerNews::Continue() {
    ForgetScreen();
    if (!m_unlocked.empty() || !m_upgraded.empty())
        Announce();
}

void WorkerNews::Announce() {
    m_isAnnounced = true;
    if (ViewManager::exists())
        ViewManager::instance().Announce(Announcement::NewWorker, [this] { return ShowNext(); });
}

void WorkerNews::ShowUpgradesOnBoard() {
    ViewManager& views = ViewManager::instance();
    const std::string screen = views.GetActiveScreenName();
    if (std::ranges::any_of(m_upgraded, &IsUpgradeVisible) && !screen.empty() && views.UnloadActiveScreen())
        m_screenToReturnTo = screen;
}

// Passes over what can't be shown.
bool WorkerNews::ShowNext() {
    // A worker who was taught on a screen, not in the building's dialog, leads back to no place where the player could
    // let them run it. So the automation is offered here.
    const std::string taught = std::exchange(m_shownUpgrade, {});
    bool shown = !m_screenToReturnTo.empty() && OfferAutomation(taught);
    WorkerConfig* worker = nullptr;
    while (!shown && (worker = TakeFirstOfThisPlace(m_unlocked)))
        shown = DialogHelper::DisplayWorkerUnlockDialog(worker, true);
    while (!shown && (worker = TakeFirstOfThisPlace(m_upgraded))) {
        shown = IsUpgradeVisible(worker->name) && DialogHelper::DisplayWorkerUpgradeDialog(worker, true);
        if (shown)
            m_shownUpgrade = worker->name;
    }
    if (shown) {
        Announce();
        return true;
    }
    m_isAnnounced = false;
    if (const std::string screen = std::exchange(m_screenToReturnTo, {}); !screen.empty())
        DeepLinkHelper::ReturnToScreen(screen);
    return false;
}

}  // namespace wendlow
