#pragma once

#include "ui/lists/CellLayoutOwner.h"

namespace wendlow {

// A cell that holds a list itself. T1 is its own data; it describes the field `Ref<T2> cellLayout`.
//     class ShelfCell : public BaseCellLayoutCell<ShelfCell, Shelf, BookCellLayout> {
//     public:
//         BookCellLayout* GetCellLayout() const { return cellLayout; }
template <class Self, class T1, class T2>
class BaseCellLayoutCell : public BaseCell<T1>, public CellLayoutOwner<Self, T2> {};

}  // namespace wendlow
