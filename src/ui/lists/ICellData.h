#pragma once

#include <string>

namespace wendlow {

// What one cell of a list shows. A list registers its cells by their ids, which are unique in it; an empty id is none.
class ICellData {
public:
    virtual ~ICellData() = default;
    virtual std::string GetId() const = 0;
};

}  // namespace wendlow
