#include "workers/WorkerModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerModel)

}  // namespace wendlow
