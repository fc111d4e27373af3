#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/economy/EconomyWorld.h"

namespace wendlow {

// A board with plain numbers: a seller, a collector, the generators Mill and Forge, and a Sawmill whose wood goes
// straight to the player. Level L of a generator costs 10 x 1.5 ^ (L - 1).
class SmallEconomy : public testing::Test, protected EconomyWorld {
protected:
    SmallEconomy() : EconomyWorld(true) {
        WriteConfig("ResourcesConfig", R"({"resources": [
            {"name": "Points", "tags": ["TrackSpend"]}, {"name": "Gems", "gameMode": "Default", "tags": ["TrackBought"]},
            {"name": "Wood", "generator": {"bonus": 5, "interval": 100}}]})");
        for (const char* empty : {"TraitsConfig", "AbilitiesConfig", "IdleConfig", "WorkersConfig", "LootsConfig"})
            WriteConfig(empty, "{}");
        WriteConfig("InvestmentsConfig", R"({
            "investmentTypes": {"Generator": "Generators", "Collector": "Collectors", "Seller": "Sellers"},
            "investments": [{"name": "Ship", "type": "Seller"}, {"name": "Cart", "type": "Collector"},
                            {"name": "Mill", "type": "Generator"}, {"name": "Forge", "type": "Generator"},
                            {"name": "Sawmill", "type": "Generator"}]})");
        WriteConfig("investment_types/Generators",
                    R"({"droneMoveTime": 1, "templateFileNames": ["Goods", "Goods", "Timber"]})");
        WriteConfig("investment_types/Collectors", R"({"droneMoveTime": 1, "templateFileNames": ["Carrier"]})");
        WriteConfig("investment_types/Sellers", R"({"droneMoveTime": 1, "templateFileNames": ["Carrier"]})");
        const std::string numbers = R"("cost": 10, "costCoefficient": 1.5, "speed": 1, "speedCoefficient": 1,
            "capacity": 10, "capacityCoefficient": 1, "ranks": [{}, {"requiredLevel": 10, "speedMultiplier": 2,
            "capacityMultiplier": 2}, {"requiredLevel": 2000}])";
        WriteConfig("investment_templates/Goods", "{" + numbers + "}");
        WriteConfig("investment_templates/Timber", R"({"resource": "Wood", )" + numbers + "}");
        WriteConfig("investment_templates/Carrier", R"({"firstLevelFree": true, )" + numbers + "}");
        WriteConfig("PrestigeConfig", R"({"prestigeLevelConfigsFilename": "Levels"})");
        WriteConfig("prestige/Levels", R"([{"name": "One", "investments": [{"name": "Ship"}, {"name": "Cart"},
            {"name": "Mill", "automation": {"unlockCost": 100}}, {"name": "Forge"}, {"name": "Sawmill"}]},
            {"name": "Two", "productionBonus": 2, "districtProductionMultiplier": 1.5,
             "investments": [{"name": "Mill"}]}])");
        SetPlayer(std::make_unique<UserModel>());
    }
};

}  // namespace wendlow
