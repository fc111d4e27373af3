#include "core/state/BaseModel.h"

#include "engine/reflection/Json.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseModel)

std::string BaseModel::ToString() const {
    return std::string(ClassName(*this)) + " " + WriteJson(*this, {.indented = true});
}

}  // namespace wendlow
