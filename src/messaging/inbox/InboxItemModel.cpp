#include "messaging/inbox/InboxItemModel.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/TemplateManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(InboxItemModel)
WENDLOW_REGISTER(InboxModel)

namespace {

constexpr std::string_view NAME_PREFIX = "InboxItemName_";
constexpr std::string_view DESCRIPTION_PREFIX = "InboxItemDescription_";

std::string LocalizeCustom(std::string_view prefix, const std::string& custom) {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (custom.empty())
        return {};
    if (texts.HasPrefixedText(prefix, custom))
        return texts.GetPrefixedText(prefix, custom);
    return texts.HasText(custom) ? texts.GetText(custom) : custom;
}

}  // namespace

bool InboxItemModel::HasTag(std::string_view tag) const {
    return !tag.empty() && std::ranges::find(tags, tag) != tags.end();
}

std::string InboxItemModel::SummarizeTags() const {
    return fmt::format("{}", fmt::join(tags, ", "));
}

std::string_view InboxItemModel::GetTextKind() const {
    if (HasTag(InboxTag::ADMIN_GRANT))
        return "Admin";
    for (const std::string_view tag : {InboxTag::CHALLENGE_REWARD, InboxTag::EVENT_REWARD,
                                       InboxTag::UNCLAIMED_DAILY_REWARDS, InboxTag::TRADE_DONATION})
        if (HasTag(tag))
            return tag;
    return "Generic";
}

std::string InboxItemModel::LocalizeCustomName(const std::string& name) {
    return LocalizeCustom(NAME_PREFIX, name);
}

std::string InboxItemModel::LocalizeCustomDescription(const std::string& description) {
    return LocalizeCustom(DESCRIPTION_PREFIX, description);
}

std::string InboxItemModel::LocalizeName() const {
    return customName.empty() ? LocalizationManager::instance().GetPrefixedText(NAME_PREFIX, GetTextKind())
                              : LocalizeCustomName(customName);
}

std::string InboxItemModel::LocalizeDescription() const {
    if (!customDescription.empty())
        return LocalizeCustomDescription(customDescription);
    const auto* tradable = dynamic_cast<const ITradableReward*>(reward.get());
    const std::string rewards = tradable ? tradable->LocalizeForDonation(1) : reward ? reward->Localize(1) : "";
    const bool isForEvent = HasTag(InboxTag::ADMIN_GRANT) && HasTag(InboxTag::GRANT_TO_EVENT);
    return LocalizationManager::instance().GetPrefixedText(
        DESCRIPTION_PREFIX, isForEvent ? "AdminUserEvent" : GetTextKind(),
        {{"rewards", rewards},
         {"unclaimedFreeRewardsCount", std::to_string(unclaimedFreeRewardsCount)},
         {"unclaimedPremiumRewardsCount", std::to_string(unclaimedPremiumRewardsCount)}});
}

SceneObject* InboxItemModel::GetTemplate() const {
    SceneObject* own = template_.empty() ? nullptr : TemplateManager::instance().GetTemplate(template_, {}, true);
    return own || !reward ? own : reward->GetTemplate();
}

std::string InboxModel::Serialize() const {
    return JsonUtil::SerializeObject(*this);
}

std::unique_ptr<InboxModel> InboxModel::Deserialize(std::string_view text) {
    if (text.empty())
        return nullptr;
    try {
        auto inbox = std::make_unique<InboxModel>();
        JsonLosses losses(JsonLosses::Unit::Value);
        ReadJson(*inbox, text, &losses);
        JsonUtil::LogLosses("the inbox", losses);
        return inbox;
    } catch (const JsonError& error) {
        Log::Error(fmt::format("The inbox can't be read: {}", error.what()));
        return nullptr;
    }
}

}  // namespace wendlow
