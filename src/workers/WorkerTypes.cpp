#include "workers/WorkerTypes.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerRarity)
WENDLOW_REGISTER(WorkerType)
WENDLOW_REGISTER(WorkerGender)
WENDLOW_REGISTER(WorkerSkinSource)

}  // namespace wendlow
