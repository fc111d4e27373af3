#include "economy/investments/views/InvestmentInfoDialog.h"

#include <algorithm>

#include "board/GameboardPanel.h"
#include "board/widgets/InvestmentUI.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/investments/views/InvestmentInfoDialogInfoCell.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "events/EventPassManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/trophies/TrophyManager.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerCell.h"
#include "workers/views/WorkerPanel.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentInfoDialog)
WENDLOW_METHOD(InvestmentInfoDialog, OnEventPassAutomateButtonClick)
WENDLOW_METHOD(InvestmentInfoDialog, OnWorkersButtonClick)
WENDLOW_METHOD(InvestmentInfoDialog, OnStatsButtonClick)

namespace {

constexpr int WORKERS_PAGE = 0;
constexpr int STATS_PAGE = 1;
constexpr int NO_PAGE = -1;  // while it turns
constexpr std::string_view INFO_NAMES[] = {"Total",       "Capacity",        "WorkSpeed",
                                           "Multipliers", "ProductionSpeed", "DroneCount"};

InvestmentManager& Investments() {
    return InvestmentManager::instance();
}

// What hurries those who carry.
double GetTailwind(InvestmentType type) {
    const MicroboostManager& boosts = MicroboostManager::instance();
    return type == InvestmentType::Seller      ? boosts.GetSellerSpeed()
           : type == InvestmentType::Collector ? boosts.GetCollectorSpeed()
                                               : 1;
}

// The catalogue keeps it.
std::shared_ptr<WorkerConfig> Share(WorkerConfig* worker) {
    return {std::shared_ptr<void>(), worker};
}

}  // namespace

bool InvestmentInfoDialog::CanDisplay() {
    const InvestmentsConfig* config = Investments().config;
    return config && PrerequisiteHelper::CheckPrerequisites(config->infoDialogPrereqs) &&
           !ViewManager::instance().IsActiveDialog<InvestmentInfoDialog>();
}

void InvestmentInfoDialog::Populate(InvestmentConfig* newInvestmentConfig) {
    m_investmentConfig = newInvestmentConfig;
    investmentName = newInvestmentConfig ? newInvestmentConfig->name : std::string();
    OnPageChangeEnd(WORKERS_PAGE);
    if (GameboardPanel* board = ViewManager::instance().GetGameboardPanel())
        board->ScrollToInvestment(investmentName);
    if (!m_investmentConfig)
        return;
    const SpriteManager& sprites = SpriteManager::instance();
    const std::string name = Investments().GetLocalizedName(investmentName);
    SetTitleText(name);
    SetText(allWorkersText, Texts().GetText("InvestmentInfoDialog_AllWorkersText", {{"investment", name}}));
    SetSprite(investmentIcon, sprites.LoadPrefixedSprite("InvestmentIcon_", investmentName));
    for (const OptionalRef<Image>& icon : resourceIcons)
        SetSprite(icon, sprites.GetResourceIcon(m_investmentConfig->GetResource()));
    SetSprite(automateButtonIcon, sprites.GetResourceIcon(ResourceName::POINTS));
    if (investmentUI)
        investmentUI->Populate(m_investmentConfig, false);
    RefreshInvestmentInfo();
    RefreshWorkerCells();
    RefreshInfoCells();
    RefreshAutomation();
}

void InvestmentInfoDialog::OnCreated() {
    if (pageScroller) {
        connections += pageScroller->onPageChangeStart.Subscribe([this] { OnPageChangeEnd(NO_PAGE); });
        connections += pageScroller->onPageChangeEnd.Subscribe([this](int page) { OnPageChangeEnd(page); });
    }
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe([this](const std::string& name, auto&&...) {
        if (!IsOwn(name))
            return;
        RefreshInvestmentInfo();
        StartRoutine(RefreshInfoCellsNextFrame());
    });
    connections += InvestmentManager::investmentAutomationUnlockedEvent.Subscribe([this](const std::string& name) {
        if (IsOwn(name))
            RefreshInfoCells();
    });
    connections += InvestmentManager::investmentAutomationLockedEvent.Subscribe([this](const std::string& name) {
        if (!IsOwn(name))
            return;
        RefreshWorkerCells();
        RefreshAutomation();
    });
    connections += InvestmentManager::buyAmountChangedEvent.Subscribe([this](int) { RefreshInvestmentInfo(); });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double) {
        if (resource == "Points")
            RefreshAutomation();
    });
    connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string& worker, int) {
        if (!IsOwn(WorkerManager::instance().GetAssignedInvestmentName(worker)))
            return;
        RefreshWorkerCells();
        RefreshAutomation();
        RefreshInfoCells();
    });
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen&) { Close(); });
    connections += TrophyManager::trophyCellCollectClickEvent.Subscribe([this](TrophyCell&) { Close(); });
}

bool InvestmentInfoDialog::IsOwn(std::string_view name) const {
    return m_investmentConfig && name == investmentName;
}

// --- Pages ---

void InvestmentInfoDialog::OnUnstacked() {
    RefreshWorkerCells();
    RefreshInfoCells();
}

void InvestmentInfoDialog::ShowPage(int page) {
    if (pageScroller)
        pageScroller->SetPage(page);
}

void InvestmentInfoDialog::OnPageChangeEnd(int page) {
    SetActive(workersButton, page == STATS_PAGE);
    SetActive(statsButton, page == WORKERS_PAGE);
    SetActive(automateButtonContainer, page == WORKERS_PAGE);
    SetActive(purchaseButtonContainer, page == STATS_PAGE);
}

// --- Level and figures ---

void InvestmentInfoDialog::RefreshInvestmentInfo() {
    if (!m_investmentConfig)
        return;
    const int level = Investments().GetInvestmentLevel(investmentName);
    SetText(investmentLevelText,
            Texts().GetText("InvestmentInfoDialog_InvestmentLevelText", {{"level", StringUtil::FormatInt(level)}}));
    const int nextRank = Investments().GetInvestmentCurrentRank(investmentName) + 1;
    SetText(investmentNextBoostText,
            level < Investments().GetMaxInvestmentLevel(investmentName)
                ? Texts().GetText(
                      "InvestmentInfoDialog_NextBoostText",
                      {{"amount", StringUtil::FormatInt(m_investmentConfig->GetRequiredLevelsForRank(nextRank))}})
                : Texts().GetText("InvestmentInfoDialog_MaxLevelText"));
    SetText(investmentPurchaseButtonText, Texts().GetText(Investments().buyAmount == InvestmentManager::BUY_MAX
                                                              ? "InvestmentInfoDialog_BuyMaxButtonText"
                                                              : "InvestmentInfoDialog_BuyOneButtonText"));
}

void InvestmentInfoDialog::RefreshInfoCells() {
    if (!infoCellLayout || !m_investmentConfig)
        return;
    m_lastClickedInfoCell = nullptr;
    InvestmentInfoDialogInfoCellLayout::DataList cells;
    for (const std::string_view infoName : INFO_NAMES) {
        auto cell = std::make_shared<InvestmentInfoDialogInfoCellData>();
        cell->cellIndex = static_cast<int>(cells.size());
        cell->investmentConfig = m_investmentConfig;
        cell->infoName = infoName;
        cell->infoText = GetInfo(infoName);
        cell->onClick = [this](InvestmentInfoDialogInfoCell& clicked) { OnInfoCellClick(clicked); };
        cells.push_back(std::move(cell));
    }
    infoCellLayout->PopulateCells(cells);
}

// In the frame of a purchase the traits may still tell what they were before it.
Routine InvestmentInfoDialog::RefreshInfoCellsNextFrame() {
    co_await NextFrame();
    RefreshInfoCells();
}

std::string InvestmentInfoDialog::GetInfo(std::string_view infoName) const {
    // A live event's first workshop makes one piece in half a minute.
    const auto abbreviate = [](double value) {
        return value < 10 ? StringUtil::FormatDouble(value) : StringUtil::Abbreviate(value);
    };
    if (infoName == "Total")
        return abbreviate(IdleManager::instance().CalculateInvestmentStoragePerSecond(investmentName));
    if (infoName == "Capacity")
        return abbreviate(Investments().GetInvestmentCurrentCapacity(investmentName));
    if (infoName == "ProductionSpeed")
        return abbreviate(Investments().GetInvestmentProductionTime(investmentName)) + "s";
    if (infoName == "DroneCount")
        return std::to_string(Investments().GetInvestmentDroneCount(investmentName));
    if (infoName == "WorkSpeed")
        return abbreviate(m_investmentConfig->GetCurrentSpeed() * GetTailwind(m_investmentConfig->type));
    return abbreviate(m_investmentConfig->GetCurrentSpeed() /
                      std::max(Investments().GetInvestmentLevel(investmentName), 1));
}

void InvestmentInfoDialog::OnInfoCellClick(InvestmentInfoDialogInfoCell& cell) {
    if (m_lastClickedInfoCell)
        m_lastClickedInfoCell->HideTip();
    if (infoCellContainer)
        cell.ShowTip();
    m_lastClickedInfoCell = &cell;
}

// --- Workers ---

void InvestmentInfoDialog::RefreshWorkerCells() {
    if (!workerCellLayout || !m_investmentConfig || m_investmentConfig->workers.empty())
        return;
    const WorkerManager& workers = WorkerManager::instance();
    const std::vector<std::string> automationWorkers = Investments().GetWorkersForAutomation(investmentName);
    m_automationWorkerName = automationWorkers.empty() ? std::string() : automationWorkers.front();

    WorkerCellLayout::DataList others;
    double bonus = 1;
    for (const std::string& name : m_investmentConfig->workers) {
        WorkerConfig* worker = name.empty() || name == m_automationWorkerName ? nullptr : workers.GetWorkerConfig(name);
        if (!worker)
            continue;
        others.push_back(Share(worker));
        bonus *= workers.GetCurrentTotalInvestmentProductionMultiplierForWorker(name);
    }
    std::ranges::stable_sort(others, {}, [](const auto& worker) { return worker->rarity; });
    workerCellLayout->PopulateCells(others, false);
    for (const WorkerCell* cell : workerCellLayout->GetCells())
        cell->workerPanel->UseBaseWorkerForDisplayedLevel(true);
    SetActive(workerCellLayout, !others.empty());

    const bool isEventPassUsed = EventPassManager::instance().IsInvestmentAutomatedWithEventPass(investmentName);
    SetActive(eventPassAutomation, isEventPassUsed);
    WorkerConfig* automationWorker =
        m_automationWorkerName.empty() ? nullptr : workers.GetWorkerConfig(m_automationWorkerName);
    SetActive(automationWorkerCell, automationWorker && !isEventPassUsed);
    if (automationWorker && !isEventPassUsed) {
        if (automationWorkerCell) {
            automationWorkerCell->Populate(Share(automationWorker), true);
            automationWorkerCell->workerPanel->UseBaseWorkerForDisplayedLevel(true);
        }
        bonus *= workers.GetCurrentTotalInvestmentProductionMultiplierForWorker(m_automationWorkerName);
    }
    SetText(totalBonusText, WorkerPanel::FormatBonus(bonus));
}

// --- Automation ---

void InvestmentInfoDialog::RefreshAutomation() {
    if (!m_investmentConfig)
        return;
    const bool isAutomated = Investments().IsAutomationUnlocked(investmentName);
    SetActive(automateCaption, !isAutomated);
    SetActive(automateButton, !isAutomated);
    SetActive(eventPassAutomateButton, !isAutomated && EventPassManager::instance().IsActive() &&
                                           m_investmentConfig->GetResource() != "CraftingToken");
    if (m_automationWorkerName.empty())
        return;
    RefreshRequirement(isAutomated);
    if (!isAutomated)
        RefreshAutomateButton();
}

void InvestmentInfoDialog::RefreshRequirement(bool isAutomated) {
    const std::string& workerName = Texts().GetPrefixedText("WorkerName_", m_automationWorkerName);
    const int requiredLevel = Investments().GetWorkerLevelForAutomation(m_automationWorkerName);
    const int level = WorkerManager::instance().GetWorkerLevel(m_automationWorkerName);
    if (EventPassManager::instance().IsInvestmentAutomatedWithEventPass(investmentName))
        SetText(automationRequirementText, Texts().GetText("InvestmentInfoDialog_AutomatedText_AutoHelper"));
    else if (isAutomated)
        SetText(automationRequirementText,
                Texts().GetText("InvestmentInfoDialog_AutomatedText", {{"workerName", workerName}}));
    else
        SetText(automationRequirementText,
                Texts().GetPrefixedText("InvestmentInfoDialog_AutomationRequirementText_",
                                        level >= requiredLevel ? "Met" : "Unmet",
                                        {{"workerName", workerName}, {"workerLevel", std::to_string(requiredLevel)}}));
    SetColor(automationRequirementTextFrame,
             isAutomated || Investments().AreWorkerAutomationRequirementMet(investmentName)
                 ? automationRequirementTextFrameColorCanAutomate
                 : automationRequirementTextFrameColorCannotAutomate);
}

// Gray, it still leads on to what is missing.
void InvestmentInfoDialog::RefreshAutomateButton() {
    const double price = Investments().GetAutomationUnlockCost(investmentName);
    const double points = ResourceManager::instance().GetResourceAmount("Points");
    const bool canUnlock = Investments().CanUnlockAutomation(investmentName);
    if (automateButton) {
        if (Image* picture = automateButton->GetComponent<Image>())
            picture->SetSprite(canUnlock ? buttonDefaultSprite : buttonGraySprite);
        automateButton->SetPressedSprite(
            SpriteManager::instance().LoadSprite(canUnlock ? buttonDefaultPressedSprite : buttonGrayPressedSprite));
        automateButton->onClick.Set([this, canUnlock, missing = price - points] {
            if (canUnlock)
                TryAutomate();
            else if (Investments().AreWorkerAutomationRequirementMet(investmentName))
                DialogHelper::DisplayGetMoreCoinsDialog(missing);
            else if (automationWorkerCell)
                automationWorkerCell->OnClick();
        });
    }
    SetText(automateButtonText, price > 0 ? StringUtil::Abbreviate(price) : Texts().GetText("Free"));
    SetColor(automateButtonText,
             points >= price ? automateButtonTextColorCanAutomate : automateButtonTextColorCannotAutomate);
    SetActive(automateButtonIcon, price > 0);
}

void InvestmentInfoDialog::TryAutomate() {
    const std::vector<std::string> workers = Investments().GetWorkersForAutomation(investmentName);
    if (workers.empty() || !WorkerManager::instance().GetWorkerConfig(workers.front()) ||
        !Investments().CanUnlockAutomation(investmentName))
        return;
    Investments().UnlockAutomation(investmentName);
    FinishAutomation();
}

void InvestmentInfoDialog::OnEventPassAutomateButtonClick() {
    EventPassManager& pass = EventPassManager::instance();
    if (pass.GetRemainingAutomations() < 1)
        pass.DisplayAutomationCooldownDialog();
    else if (Investments().SetAutomationUsingEventPass(investmentName, true))
        FinishAutomation();
}

void InvestmentInfoDialog::FinishAutomation() {
    RefreshAutomation();
    RefreshWorkerCells();
    Close();
}

}  // namespace wendlow
