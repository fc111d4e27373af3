/*
 * Builds one cell for each entry of DURATIONS and travels by the one clicked. A click goes from
 * TimeTravelCell::OnClick through the listener in the cell's data to OnCellClicked, which moves
 * the clock at once and closes the dialog.
 */
#include "debug/TimeTravelDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(TimeTravelCell)
WENDLOW_REGISTER(TimeTravelCellLayout)
WENDLOW_REGISTER(TimeTravelDialog)
WENDLOW_METHOD(TimeTravelCell, OnClick)

namespace {

std::string FormatDuration(int64_t seconds) {
    return LocalizationManager::instance().FormatTime(seconds, 0, true, true, false);
}

}  // namespace

void TimeTravelCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetText(durationText, FormatDuration(data->duration));
}

void TimeTravelCell::OnClick() {
    // This copy keeps the step and its listener alive while the listener runs, because the
    // listener closes the dialog and the cell may let go of its data.
    const std::shared_ptr<CellData> step = data;
    if (step && step->clickListener)
        step->clickListener(step->duration);
}

void TimeTravelDialog::Populate() {
    SetText(headerText, "Time Travel: " + FormatDuration(TimeManager::instance().GetTimeTravelDuration()));
    DataList steps;
    for (const int64_t duration : DURATIONS) {
        auto step = std::make_shared<TimeTravelCellData>();
        step->duration = duration;
        step->clickListener = [this](int64_t chosen) { OnCellClicked(chosen); };
        steps.push_back(std::move(step));
    }
    PopulateCells(steps);
}

void TimeTravelDialog::OnCellClicked(int64_t duration) {
    TimeManager::instance().TimeTravel(duration);
    Close();
}

}  // namespace wendlow
