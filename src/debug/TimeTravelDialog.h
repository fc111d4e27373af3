/*
 * Declares a dialog that lists fixed time steps, where each cell's data carries its duration and
 * the listener that brings a click back to the dialog.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "ui/lists/BaseCellLayout.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

struct TimeTravelCellData : ICellData {
    int64_t duration = 0;  // seconds
    std::function<void(int64_t duration)> clickListener;

    // The duration doubles as the id, so two equal steps could not be told apart.
    std::string GetId() const override { return std::to_string(duration); }
};

class TimeTravelCell : public BaseCell<TimeTravelCellData> {
public:
    using CellData = TimeTravelCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(TimeTravelCell, (Cell), (durationText))

    Ref<Label> durationText;
};

class TimeTravelCellLayout : public BaseCellLayout<TimeTravelCell, TimeTravelCellData> {
    WENDLOW_DESCRIBE(TimeTravelCellLayout, (CellLayout), ())
};

// Moves the game's clock on by one of a few steps.
class TimeTravelDialog : public BaseCellLayoutDialog<TimeTravelCellLayout> {
public:
    // Seconds, from 1800 (half an hour) to 31536000 (365 days). The steps are shown in this order.
    static constexpr int64_t DURATIONS[] = {1800, 3600, 7200, 14400, 28800, 86400, 604800, 2592000, 15552000, 31536000};

    void Populate();
    void OnCellClicked(int64_t duration);

private:
    WENDLOW_DESCRIBE(TimeTravelDialog, (CellLayoutDialog), (headerText))

    Ref<Label> headerText;
};

}  // namespace wendlow
