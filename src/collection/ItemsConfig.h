#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/GameMode.h"
#include "economy/effects/IEffect.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

enum class ItemType { None, Simple, EventBadge, Crafted, GachaBox };
WENDLOW_DESCRIBE_ENUM(ItemType, None, Simple, EventBadge, Crafted, GachaBox)

// A kind of thing that the player can have, one or several of, and what it does for as long as the player has it.
class ItemConfig : public Object, public ICellData {
public:
    std::string name;
    ItemType type = ItemType::None;
    int limit = 0;             // how many the player can have; 0: any number
    int applicationLimit = 0;  // how many of them do anything; 0: all
    bool alwaysVisible = false;
    bool forceApplyOnly = false;            // does nothing by itself
    GameMode gameMode = GameMode::Default;  // whose player has it
    Prerequisites prereqs;
    Effects effects;

    std::string GetId() const override { return name; }

    WENDLOW_DESCRIBE(ItemConfig, (),
                     (name, type, limit, applicationLimit, alwaysVisible, forceApplyOnly, gameMode, prereqs, effects))
};

class ItemsConfig : public Object {
public:
    std::vector<std::shared_ptr<ItemConfig>> items;

    WENDLOW_DESCRIBE(ItemsConfig, (), (items))
};

}  // namespace wendlow
