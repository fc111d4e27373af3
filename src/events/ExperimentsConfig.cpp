#include "events/ExperimentsConfig.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ExperimentVariantConfig)
WENDLOW_REGISTER(ExperimentConfig)
WENDLOW_REGISTER(ExperimentsConfig)

std::string ExperimentVariantConfig::GetReplacementAssetPath(std::string_view assetFileName) const {
    if (assetFileName.empty())
        Log::Warning("Cannot get replacement asset path; assetFileName is null or empty.");
    return replacementAssetPaths.Get(assetFileName);
}

std::string ExperimentConfig::GetDefaultVariantName() const {
    for (const auto& variant : variants)
        if (variant && variant->isDefault && !variant->name.empty())
            return variant->name;
    Log::Warning("Cannot get default variant name; default variant not found.");
    return {};
}

std::vector<std::string> ExperimentConfig::GetVariantNames() const {
    std::vector<std::string> names;
    for (const auto& variant : variants)
        if (variant && !variant->name.empty())
            names.push_back(variant->name);
    return names;
}

const ExperimentVariantConfig* ExperimentConfig::GetVariantConfig(std::string_view variantName) const {
    for (const auto& variant : variants)
        if (variant && !variant->name.empty() && variant->name == variantName)
            return variant.get();
    return nullptr;
}

}  // namespace wendlow
