#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// One way in which some of the players get the game. docs/adding.md tells what ours show.
class ExperimentVariantConfig : public Object {
public:
    std::string name;
    float percent = 0;  // its share beside those of the other variants; 0 or less: nobody is drawn for it
    bool isDefault = false;
    OrderedMap<std::string, std::string> replacementAssetPaths;  // by the name of the asset's file

    // Empty when the asset stays.
    std::string GetReplacementAssetPath(std::string_view assetFileName) const;

    WENDLOW_DESCRIBE(ExperimentVariantConfig, (), (name, percent, isDefault, replacementAssetPaths))
};

class ExperimentConfig : public Object {
public:
    std::string name;
    std::vector<std::shared_ptr<ExperimentVariantConfig>> variants;
    Prerequisites prereqs;  // of the players who take part

    // Empty, with a warning, when no variant is the default.
    std::string GetDefaultVariantName() const;
    std::vector<std::string> GetVariantNames() const;
    const ExperimentVariantConfig* GetVariantConfig(std::string_view variantName) const;

    WENDLOW_DESCRIBE(ExperimentConfig, (), (name, variants, prereqs))
};

class ExperimentsConfig : public Object {
public:
    std::vector<std::shared_ptr<ExperimentConfig>> experiments;

    WENDLOW_DESCRIBE(ExperimentsConfig, (), (experiments))
};

}  // namespace wendlow
