#include "rewards/kinds/ResourceReward.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardAmounts.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceReward)

int ResourceReward::CompareTo(const IReward* other) const {
    const auto* resource = dynamic_cast<const ResourceReward*>(other);
    return resource ? (resource->amount > amount) - (resource->amount < amount) : 0;
}

void ResourceReward::Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform, int) {
    if (resourceName.empty())
        return WarnFieldNotSet("resourceName");
    if (amount == NOT_SET)
        return WarnFieldNotSet("amount");
    ResourceManager::instance().ModifyResourceAmount(resourceName, RewardAmounts::Multiply(amount, applicationCount),
                                                     isInAppPurchase, gameMode, dooberOriginTransform);
    if (displayMessage)
        DisplayMessage();
}

const Sprite* ResourceReward::GetIcon(GameMode mode) const {
    return SpriteManager::instance().GetResourceIcon(resourceName, mode == GameMode::None ? gameMode : mode);
}

std::string ResourceReward::LocalizeAmount(int applicationCount) const {
    return "+" + StringUtil::Abbreviate(RewardAmounts::Multiply(amount, applicationCount));
}

std::string ResourceReward::LocalizeName() const {
    return LocalizationManager::instance().GetResourceName(resourceName, gameMode);
}

std::string ResourceReward::LocalizeType() const {
    return LocalizationManager::instance().GetPrefixedText("RewardType_", ClassName(*this));
}

std::string ResourceReward::LocalizeInfo() const {
    return LocalizationManager::instance().GetPrefixedText("RewardInfo_",
                                                           fmt::format("{}_{}", ClassName(*this), resourceName));
}

std::string ResourceReward::GetLocalizationKey() const {
    if (!localizationKey.empty())
        return localizationKey;
    const bool iconized = ResourceManager::instance().HasResourceTag(resourceName, ResourceTag::ICONIZED_NAME);
    return fmt::format("{}{}", ClassName(*this), iconized ? "_Iconized" : "");
}

OrderedMap<std::string, std::string> ResourceReward::GetLocalizationReplacements(int applicationCount) const {
    const LocalizationManager& texts = LocalizationManager::instance();
    return {{"resource", texts.GetResourceName(resourceName, gameMode)},
            {"amount", LocalizeAmount(applicationCount)},
            {"resourceIcon", texts.GetResourceIcon(resourceName, gameMode)}};
}

std::string ResourceReward::Summarize() const {
    std::string name = LocalizationManager::instance().GetResourceName(resourceName);
    constexpr std::string_view TOKEN = "WorkerToken";
    for (size_t found = name.find(TOKEN); found != std::string::npos; found = name.find(TOKEN, found))
        name.erase(found, TOKEN.size());
    return fmt::format("+{} {}", amount, name);
}

std::string ResourceReward::GetCombinableKey() const {
    return fmt::format("{}_{} {}", ClassName(*this), EnumName(gameMode), resourceName);
}

std::shared_ptr<IReward> ResourceReward::TryCombine(const IReward& reward) const {
    const auto* other = dynamic_cast<const ResourceReward*>(&reward);
    if (!other || other->gameMode != gameMode || other->resourceName != resourceName)
        return nullptr;
    auto combined = std::make_shared<ResourceReward>(resourceName, RewardAmounts::Add(amount, other->amount));
    combined->gameMode = gameMode;
    return combined;
}

std::string ResourceReward::GetIdentifier() const {
    return fmt::format("{}_{}_{}", ClassName(*this), resourceName, amount);
}

}  // namespace wendlow
