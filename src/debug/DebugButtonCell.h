#pragma once

#include <functional>
#include <string>

#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

struct DebugButtonCellData : ICellData {
    std::string name;  // the id, too
    std::function<void()> callback;

    DebugButtonCellData(std::string_view buttonName, std::function<void()> onClick)
        : name(buttonName), callback(std::move(onClick)) {}
    std::string GetId() const override { return name; }
};

// One button of the debug tools: the text "ButtonText_" with its name, or else the name, and the picture "ButtonIcon_".
class DebugButtonCell : public BaseCell<DebugButtonCellData> {
public:
    using CellData = DebugButtonCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(DebugButtonCell, (Cell), (buttonText, buttonIcon))

    Ref<Label> buttonText;
    Ref<Image> buttonIcon;
};

class DebugButtonCellLayout : public BaseCellLayout<DebugButtonCell, DebugButtonCellData> {
    WENDLOW_DESCRIBE(DebugButtonCellLayout, (CellLayout), ())
};

}  // namespace wendlow
