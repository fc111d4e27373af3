/*
 * Turns the server's JSON into a public profile and a profile back into what the server takes, and
 * finds which cosmetic of a kind is worn. `Parse` works in two steps: the plain fields are
 * filtered and read through reflection, then the ones with other names or stricter rules are read
 * by hand. `GetMutablePublicData` goes the other way, led by `MutableFields::ALL`. For the
 * player's own profile, `RestoreActiveCosmetics` rebuilds the worn set from the owned one, and the
 * cosmetic lookups then read that set.
 */
#include "social/guilds/PlayerProfileModel.h"

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/PlainText.h"
#include "engine/reflection/Register.h"
#include "social/profiles/DisplayNameHelper.h"

namespace wendlow {

WENDLOW_REGISTER(GuildModel)
WENDLOW_REGISTER(PublicPlayerProfileModel)
WENDLOW_REGISTER(PlayerProfileModel)

namespace {

using MutableFields = PublicPlayerProfileModel::MutableFields;

constexpr double MAX_PLAYER_LEVEL = 999;  // that anybody is believed

// What is read as it stands. The rest is either nobody's business, or read with more care.
bool IsPlainPublicField(std::string_view name) {
    // `leaderboardTier` is named apart because it is not among the `MutableFields`, yet it is
    // read. Of the three left out, trade requests have a parser of their own in `Parse`; the other
    // two are not read from a profile at all.
    return name == "leaderboardTier" ||
           (std::ranges::count(MutableFields::ALL, name) > 0 && name != MutableFields::FMC_TOKEN &&
            name != MutableFields::SOFT_WALL_LEADERBOARD && name != MutableFields::TRADE_REQUESTS);
}

std::string ReadName(const CloudScriptData& members, size_t letters) {
    return PlainText::Tidy(CloudScriptParserHelper::ReadString(members.Find("name")), letters);
}

std::optional<GuildModel> ReadGuild(const JsonText* json) {
    // Anything whose text does not begin with a brace, such as `null` or a string, means no guild.
    // An object with members missing still gives a `GuildModel`.
    if (!json || !json->text.starts_with('{'))
        return std::nullopt;
    const CloudScriptData members = CloudScriptParserHelper::ReadMembers(json);
    GuildModel guild;
    guild.guildId = CloudScriptParserHelper::ReadString(members.Find("id"));
    guild.guildType = CloudScriptParserHelper::ReadString(members.Find("type"));
    guild.guildName = ReadName(members, DisplayNameHelper::MAX_GUILD_LETTERS);
    return guild;
}

}  // namespace

std::shared_ptr<PublicPlayerProfileModel> PublicPlayerProfileModel::Parse(const JsonText& json) {
    const CloudScriptData members = CloudScriptParserHelper::ReadMembers(&json);
    if (members.empty())
        return nullptr;
    auto profile = std::make_shared<PublicPlayerProfileModel>();
    // A new profile starts at level 1. Setting 0 first lets a reply without a level be told from a
    // real level 1.
    profile->playerLevel = 0;
    CloudScriptData plain;
    for (const auto& [name, value] : members)
        if (IsPlainPublicField(name))
            plain[name] = value;
    JsonLosses losses(JsonLosses::Unit::Value);
    ReadJson(*profile, JsonUtil::SerializeObject(plain), &losses);
    // A level of 5000 becomes 999 and one of -3 becomes 0.
    profile->playerLevel = std::clamp(profile->playerLevel, 0.0, MAX_PLAYER_LEVEL);
    // The raw members are walked again because it matters here whether a tier was given at all. A
    // cosmetic with `activeTier` but no `maxOwnedTier` is taken out again, so this has to follow
    // the reading above, which fills the map.
    for (const auto& [name, cosmetic] :
         CloudScriptParserHelper::ReadMembers(members.Find(MutableFields::ACTIVE_COSMETICS))) {
        const CloudScriptData worn = CloudScriptParserHelper::ReadMembers(&cosmetic);
        if (!worn.Find("activeTier") || !worn.Find("maxOwnedTier"))
            profile->activeCosmetics.erase(name);
    }

    // The server calls these `id`, `name` and `guildData`, which are not the names of our fields,
    // so reflection could not have filled them.
    profile->playerId = CloudScriptParserHelper::ReadString(members.Find("id"));
    profile->halvName = ReadName(members, DisplayNameHelper::MAX_LETTERS);
    CloudScriptParserHelper::GetEntityIdAndTypeFromEntityKey(members.Find("entityKey"), profile->entityKey,
                                                             profile->entityType);
    profile->guild = ReadGuild(members.Find("guildData"));
    for (const auto& [id, request] : CloudScriptParserHelper::ReadMembers(members.Find(MutableFields::TRADE_REQUESTS)))
        if (const auto parsed = TradeRequestModel::Parse(request))
            profile->tradeRequestsById[id] = parsed;
    return profile;
}

CloudScriptData PublicPlayerProfileModel::GetMutablePublicData() const {
    CloudScriptData data;
    for (const std::string_view name : MutableFields::ALL) {
        // The result of `FindField` is used unchecked: each name in `ALL` must be that of a
        // described field.
        const Field& field = *Type::Of<PublicPlayerProfileModel>().FindField(name);
        data[name] = {WriteJson(field.GetValueType(), field.In(*this), {.showDefaults = true})};
    }
    CloudScriptData requests;
    for (const auto& [id, request] : tradeRequestsById)
        if (request)
            requests[id] = request->ToServerJson();
    // The loop has already written the trade requests in their reflected form. This replaces them
    // with the server's form, so it must stay after the loop.
    data[MutableFields::TRADE_REQUESTS] = {JsonUtil::SerializeObject(requests)};
    return data;
}

bool PublicPlayerProfileModel::TryGetConfigAndTierForActiveCosmeticOfType(
    CosmeticType cosmeticType, const TieredCosmeticConfig*& tieredCosmeticConfig, int& activeTier) const {
    // Both results are reset first, so that a caller who gets false finds null and 0 in them.
    tieredCosmeticConfig = nullptr;
    activeTier = 0;
    for (const auto& [name, cosmetic] : activeCosmetics) {
        const TieredCosmeticConfig* config =
            cosmetic ? CosmeticManager::instance().GetPlayerCosmeticConfigByName(name) : nullptr;
        if (!config || config->cosmeticType != cosmeticType)
            continue;
        tieredCosmeticConfig = config;
        activeTier = cosmetic->activeTier;
        // With two cosmetics of one kind, at tiers 1 and 3 in that order, the player's own profile
        // stops at tier 1, while a public one goes on and ends with tier 3.
        if (dynamic_cast<const PlayerProfileModel*>(this))
            break;  // of two, which only a damaged state has, others show the last
    }
    return tieredCosmeticConfig != nullptr;
}

const Sprite* PublicPlayerProfileModel::GetSpriteForActiveCosmeticOfType(CosmeticType cosmeticType) const {
    const TieredCosmeticConfig* config = nullptr;
    int tier = 0;
    return TryGetConfigAndTierForActiveCosmeticOfType(cosmeticType, config, tier) ? config->GetSprite(tier) : nullptr;
}

void PlayerProfileModel::RestoreActiveCosmetics() {
    activeCosmetics.clear();
    // A tier of 0 means owned but not worn.
    for (const auto& [name, cosmetic] : ownedCosmetics)
        if (cosmetic && cosmetic->activeTier != 0)
            activeCosmetics[name] = cosmetic;
}

}  // namespace wendlow
