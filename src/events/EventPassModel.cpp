#include "events/EventPassModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(EventPassAutomationModel)
WENDLOW_REGISTER(EventPassModel)

}  // namespace wendlow
