#pragma once

#include "engine/reflection/Describe.h"

namespace wendlow {

enum class WorkerRarity { None, Common, Rare, Epic, Legendary };
WENDLOW_DESCRIBE_ENUM(WorkerRarity, None, Common, Rare, Epic, Legendary)

enum class WorkerType { None, Base, Skin, All };
WENDLOW_DESCRIBE_ENUM(WorkerType, None, Base, Skin, All)

enum class WorkerGender { None, Female, Male };
WENDLOW_DESCRIBE_ENUM(WorkerGender, None, Female, Male)

// Where a skin is to be had.
enum class WorkerSkinSource { LiveEvent, Festival, Crates, Prestige };
WENDLOW_DESCRIBE_ENUM(WorkerSkinSource, LiveEvent, Festival, Crates, Prestige)

}  // namespace wendlow
