#pragma once

#include <memory>
#include <string>

#include "ui/lists/ICellData.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// What lists know of their cells. Cells derive from BaseCell<T>, and name this class as their described base.
class Cell : public BaseBehaviour {
public:
    virtual void PopulateWith(const std::shared_ptr<ICellData>& cellData) = 0;
    // Draws the data again that the cell has.
    virtual void Refresh() {}
    virtual const ICellData* GetData() const = 0;
    // That of its data; empty without any.
    std::string GetId() const;

private:
    WENDLOW_DESCRIBE(Cell, (BaseBehaviour), ())
};

// For cells that know their own order in a list.
class IComparableCell {
public:
    virtual ~IComparableCell() = default;
    virtual bool ComesBefore(const Cell& other) const = 0;
};

// Shows one object in a list:
//     class LanguageCell : public BaseCell<LanguageCellData> {
//         void Populate(std::shared_ptr<LanguageCellData> cellData) override;
//         WENDLOW_DESCRIBE(LanguageCell, (Cell), (languageText))
//     };
template <class T>
class BaseCell : public Cell {
public:
    // What the cell was last filled with; null before.
    std::shared_ptr<T> data;

    // Cells call this first and then fill their view.
    virtual void Populate(std::shared_ptr<T> cellData) { data = std::move(cellData); }

    void PopulateWith(const std::shared_ptr<ICellData>& cellData) final {
        Populate(std::dynamic_pointer_cast<T>(cellData));
    }
    const ICellData* GetData() const final { return data.get(); }
};

}  // namespace wendlow
