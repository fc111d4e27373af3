#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerPanel.h"

namespace wendlow {

// A worker's card that can be tapped.
class WorkerCell : public BaseCell<WorkerConfig>, public IComparableCell {
public:
    // When somebody listens, a tap does nothing else.
    Event<WorkerCell&> workerCellClickedDelegates;
    Ref<WorkerPanel> workerPanel;
    bool isSelected = false;

    void Populate(std::shared_ptr<WorkerConfig> workerConfig) override { Populate(std::move(workerConfig), true); }
    // With the skin that the worker wears, if he shall.
    void Populate(std::shared_ptr<WorkerConfig> workerConfig, bool useSkinIfAvailable);
    void Refresh() override;
    void OnClick();
    void Selected(bool selected);
    bool ComesBefore(const Cell& other) const override;
    // The worker, or the skin that he wears; null before the cell is filled.
    const WorkerConfig* GetShownConfig() const;

private:
    WENDLOW_DESCRIBE(WorkerCell, (Cell), (workerPanel, isSelectedBorder))

    OptionalRef<Image> isSelectedBorder;
};

class WorkerCellLayout : public PooledCellLayout<WorkerCell, WorkerConfig> {
public:
    // Orders of workers: below 0 when the first one comes first. Nobody comes last.
    class DefaultSortComparer {
    public:
        virtual ~DefaultSortComparer() = default;
        virtual int Compare(const WorkerConfig* a, const WorkerConfig* b) const;  // the most cards first
        bool operator()(const WorkerCell& a, const WorkerCell& b) const {
            return Compare(a.GetShownConfig(), b.GetShownConfig()) < 0;
        }

        static int CompareCumulativeCards(const WorkerConfig* a, const WorkerConfig* b);
        static int CompareUnlocked(const WorkerConfig* a, const WorkerConfig* b);
        static int CompareInvestments(const WorkerConfig* a, const WorkerConfig* b);  // as they stand on the board
        static int CompareRarities(const WorkerConfig* a, const WorkerConfig* b);
        static int CompareWorkerNames(const WorkerConfig* a, const WorkerConfig* b);
    };
    class SortByRarityComparer : public DefaultSortComparer {
    public:
        int Compare(const WorkerConfig* a, const WorkerConfig* b) const override;
    };
    class SortByInvestmentComparer : public DefaultSortComparer {
    public:
        int Compare(const WorkerConfig* a, const WorkerConfig* b) const override;
    };

    // The catalogue keeps its workers; lists only look at them.
    static DataList Share(const std::vector<WorkerConfig*>& workers);

private:
    WENDLOW_DESCRIBE(WorkerCellLayout, (CellLayout), ())
};

}  // namespace wendlow
