#pragma once

#include <string>
#include <utility>

#include "core/state/BaseModel.h"

namespace wendlow {

// One line of the player's game logs.
class GameLogModel : public BaseModel {
public:
    int64_t ts = 0;  // of the server
    std::string msg;

    GameLogModel() = default;
    GameLogModel(int64_t time, std::string text) : ts(time), msg(std::move(text)) {}

    WENDLOW_DESCRIBE(GameLogModel, (BaseModel), (ts, msg))
};

}  // namespace wendlow
