#pragma once

#include <string>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "ui/lists/ICellData.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

struct Sprite;

// One worker of the catalogue.
class WorkerConfig : public Object, public ICellData {
public:
    std::string name;
    WorkerGender gender = WorkerGender::None;
    WorkerRarity rarity = WorkerRarity::None;
    std::vector<std::string> tags;
    std::string id;                      // for analytics
    GameMode gameMode = GameMode::None;  // whose sprites show the worker; views change it

    std::string GetId() const override { return name; }
    std::string GetTemplateName(bool forActiveEvent) const;
    Color GetRarityColor() const;
    virtual std::string LocalizeName() const;
    std::string LocalizeRarity(bool includeColor) const;
    std::string LocalizeDescription() const;
    const Sprite* LoadIcon(GameMode mode) const;
    const Sprite* LoadBackgroundImage(GameMode mode) const;

    WENDLOW_DESCRIBE(WorkerConfig, (), (name, gender, rarity, tags, id, gameMode))
};

// A variant of a worker, collected and levelled like a worker of its own.
class WorkerSkinConfig : public WorkerConfig {
public:
    std::string baseWorkerName;
    WorkerSkinSource source = WorkerSkinSource::LiveEvent;
    std::string skinEventName;  // the live event or the festival that offers the skin

    std::string LocalizeName() const override;  // the base worker's
    std::string LocalizeSkinName() const;

    WENDLOW_DESCRIBE(WorkerSkinConfig, (WorkerConfig), (baseWorkerName, source, skinEventName))
};

// What levels cost and give. Levels count from 1. Outside of the tables costs are 0 and multipliers 1.
class WorkerLevelsConfig : public Object {
public:
    std::vector<int> cardCosts;  // the first is the card that unlocks the worker
    OrderedMap<WorkerRarity, std::vector<double>> resourceCosts;
    OrderedMap<WorkerRarity, std::vector<double>> investmentProductionMultipliers;
    int maxCumulativeCards = 0;

    // Once after loading: adds up the cards and reports tables of unequal length.
    void PreInitialize();

    int GetMaxLevel() const { return static_cast<int>(cardCosts.size()); }
    int GetCardCost(int level) const;
    int GetCumulativeCardsForLevel(int level) const;
    const std::vector<double>* GetResourceCosts(WorkerRarity rarity) const { return resourceCosts.Find(rarity); }
    double GetResourceCost(WorkerRarity rarity, int level) const;
    double GetCumulativeResourceCost(WorkerRarity rarity, int level) const;
    const std::vector<double>* GetInvestmentProductionMultipliers(WorkerRarity rarity) const {
        return investmentProductionMultipliers.Find(rarity);
    }
    double GetInvestmentProductionMultiplier(WorkerRarity rarity, int level) const;

    WENDLOW_DESCRIBE(WorkerLevelsConfig, (), (cardCosts, resourceCosts, investmentProductionMultipliers))
};

// Files are lists in config/workers; one marked true waits for all content bundles.
class WorkersConfig : public Object {
public:
    OrderedMap<std::string, bool> workerFileNames;
    OrderedMap<std::string, bool> workerSkinFileNames;
    OrderedMap<WorkerRarity, Color> rarityColors;
    WorkerLevelsConfig levels;
    float lockedWorkerTintAlpha = 0;

    // The workers of these files, `Base` or `Skin`. The manager knows only those of the place that is played.
    std::vector<WorkerConfig*> ReadWorkers(WorkerType type) const;

    WENDLOW_DESCRIBE(WorkersConfig, (),
                     (workerFileNames, workerSkinFileNames, rarityColors, levels, lockedWorkerTintAlpha))
};

}  // namespace wendlow
