#include "economy/worldmap/NextDistrictWidget.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(NextDistrictWidget)

}  // namespace wendlow
