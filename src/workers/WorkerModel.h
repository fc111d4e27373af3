#pragma once

#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// What the player has of one worker, or of one skin. Owned from level 1 on.
class WorkerModel : public BaseModel {
public:
    int level = 1;
    int cards = 0;           // not yet spent on levels
    std::string activeSkin;  // the skin that the worker wears

    WENDLOW_DESCRIBE(WorkerModel, (BaseModel), (level, cards, activeSkin))
};

using WorkerModels = OrderedMap<std::string, WorkerModel>;

}  // namespace wendlow
