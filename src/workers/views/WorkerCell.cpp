#include "workers/views/WorkerCell.h"

#include "economy/investments/InvestmentManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerCell)
WENDLOW_REGISTER(WorkerCellLayout)
WENDLOW_METHOD(WorkerCell, OnClick)

void WorkerCell::Populate(std::shared_ptr<WorkerConfig> workerConfig, bool useSkinIfAvailable) {
    BaseCell::Populate(std::move(workerConfig));
    if (workerPanel)
        workerPanel->Populate(data.get(), useSkinIfAvailable, true);
}

void WorkerCell::Refresh() {
    if (workerPanel)
        workerPanel->Refresh();
}

void WorkerCell::OnClick() {
    const WorkerManager& workers = WorkerManager::instance();
    if (!data || !workers.CanCardsBeOpened())
        return;
    if (workerCellClickedDelegates.HasListeners()) {
        workerCellClickedDelegates.Raise(*this);
        return;
    }
    if (data->rarity == WorkerRarity::Common && workers.GetWorkerCards(data->name) == 0)
        DialogHelper::DisplayGetMoreCardsDialog();
    else
        DialogHelper::DisplayWorkerInfoDialog(data.get(), true);
    if (workerPanel)
        workerPanel->SetNewImageVisible(false);
}

void WorkerCell::Selected(bool selected) {
    isSelected = selected;
    SetActive(isSelectedBorder, selected);
}

const WorkerConfig* WorkerCell::GetShownConfig() const {
    return workerPanel ? workerPanel->workerConfig.Get() : nullptr;
}

bool WorkerCell::ComesBefore(const Cell& other) const {
    const auto* cell = dynamic_cast<const WorkerCell*>(&other);
    return !cell || WorkerCellLayout::DefaultSortComparer()(*this, *cell);
}

// --- Orders ---

namespace {

using Comparer = WorkerCellLayout::DefaultSortComparer;

template <class T>
int Order(const T& a, const T& b) {
    return a < b ? -1 : b < a ? 1 : 0;
}

// By what `get` knows of the two; who is missing comes last.
template <class Get>
int CompareBy(const WorkerConfig* a, const WorkerConfig* b, const Get& get) {
    return a && b ? Order(get(*a), get(*b)) : Order(!a, !b);
}

int CountCards(const WorkerConfig& worker) {
    return WorkerManager::instance().GetCumulativeWorkerCards(worker.name);
}

// The first difference decides.
int CompareInTurn(const WorkerConfig* a, const WorkerConfig* b,
                  std::initializer_list<int (*)(const WorkerConfig*, const WorkerConfig*)> orders) {
    for (const auto compare : orders)
        if (const int order = compare(a, b))
            return order;
    return 0;
}

}  // namespace

int Comparer::CompareCumulativeCards(const WorkerConfig* a, const WorkerConfig* b) {
    return CompareBy(a, b, [](const WorkerConfig& worker) { return -CountCards(worker); });
}

int Comparer::CompareUnlocked(const WorkerConfig* a, const WorkerConfig* b) {
    return CompareBy(a, b, [](const WorkerConfig& worker) { return CountCards(worker) == 0; });
}

int Comparer::CompareInvestments(const WorkerConfig* a, const WorkerConfig* b) {
    return CompareBy(a, b, [](const WorkerConfig& worker) {
        const std::string investment = WorkerManager::instance().GetAssignedInvestmentName(worker.name);
        const int position = InvestmentManager::instance().GetBoardPositionForInvestment(investment);
        return std::tuple(position < 0, position, position < 0 ? investment : std::string());
    });
}

int Comparer::CompareRarities(const WorkerConfig* a, const WorkerConfig* b) {
    return CompareBy(a, b, [](const WorkerConfig& worker) { return worker.rarity; });
}

int Comparer::CompareWorkerNames(const WorkerConfig* a, const WorkerConfig* b) {
    return CompareBy(a, b, [](const WorkerConfig& worker) { return std::string_view(worker.name); });
}

int Comparer::Compare(const WorkerConfig* a, const WorkerConfig* b) const {
    return CompareInTurn(a, b, {CompareCumulativeCards, CompareWorkerNames});
}

int WorkerCellLayout::SortByRarityComparer::Compare(const WorkerConfig* a, const WorkerConfig* b) const {
    return CompareInTurn(a, b, {CompareUnlocked, CompareRarities, CompareWorkerNames});
}

int WorkerCellLayout::SortByInvestmentComparer::Compare(const WorkerConfig* a, const WorkerConfig* b) const {
    return CompareInTurn(a, b, {CompareUnlocked, CompareInvestments, CompareRarities, CompareWorkerNames});
}

WorkerCellLayout::DataList WorkerCellLayout::Share(const std::vector<WorkerConfig*>& workers) {
    DataList shared;
    for (WorkerConfig* worker : workers)
        shared.emplace_back(std::shared_ptr<void>(), worker);
    return shared;
}

}  // namespace wendlow
