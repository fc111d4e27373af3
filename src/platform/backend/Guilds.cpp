/*
 * Answers the game's calls about guilds: founding, joining, searching, and who leads. Register
 * ties each function name to a handler, and all of them share one Guilds object that is made at
 * the first call. Answer runs the handlers in its table: it lets m_life catch up, parses the
 * parameters, finds the caller, and wraps the result as "value". Handlers read places and guilds
 * from m_register, change local copies and write back through it. What may not be done ends in a
 * refusal, while an expected "no" is an ordinary answer with a flag. Several handlers recognise a
 * call that is repeated after it already succeeded.
 */
#include "platform/backend/Guilds.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "platform/Database.h"
#include "platform/Device.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

namespace {

using Json = nlohmann::json;

// The page size when a search asks for none, and the most profiles that GetGuildsProfiles gives
// back.
constexpr int MOST_LISTED = 50;
constexpr size_t MOST_COSMETICS = 10;

Json MakeKey(std::string_view id, const char* type) {
    return {{"Id", id}, {"Type", type}};
}

// The player's id stands in both places, as the title account and as the master account in the
// lineage.
Json MakePlayerKey(std::string_view playerId) {
    return {{"Key", MakeKey(playerId, GuildRegister::PLAYER_TYPE)},
            {"Lineage", {{"master_player_account", MakeKey(playerId, "master_player_account")}}}};
}

// Turns expiresAt, in seconds since 1970, into a UTC time in ISO form. 90061 is one day and 3661
// seconds, so it becomes 1970-01-02T01:01:01.000Z. The milliseconds are constant, because the
// stored time has none.
Json DescribeInquiry(const GuildInquiry& inquiry) {
    const std::chrono::sys_seconds time{std::chrono::seconds(inquiry.expiresAt)};
    // Rounding down to the day leaves a remainder between 0 and 86399 seconds, which is what
    // hh_mm_ss splits into a time of day.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    Json json{{"Group", MakeKey(inquiry.guildId, GuildRegister::GUILD_TYPE)},
              {"Expires", fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.000Z", int(date.year()),
                                      unsigned(date.month()), unsigned(date.day()), clock.hours().count(),
                                      clock.minutes().count(), clock.seconds().count())}};
    // The two kinds differ in shape: an invitation names the player as "InvitedEntity" and carries
    // the role he will get, an application names him as "Entity" and has no role.
    const bool isInvitation = inquiry.kind == GuildInquiry::Kind::Invitation;
    json[isInvitation ? "InvitedEntity" : "Entity"] = MakePlayerKey(inquiry.playerId);
    if (isInvitation)
        json["RoleId"] = inquiry.role;
    return json;
}

// Starts from an explicit array, so that no inquiries give [] and not null.
Json DescribeInquiries(const std::vector<GuildInquiry>& inquiries) {
    Json list = Json::array();
    for (const GuildInquiry& inquiry : inquiries)
        list.push_back(DescribeInquiry(inquiry));
    return list;
}

// Anything that isn't ADMINS gives ADMINS, even an unknown role. ChangeMemberRole therefore checks
// that the role is one of the two before it relies on this.
std::string_view GetOtherRole(std::string_view role) {
    return role == GuildRegister::ADMINS ? GuildRegister::MEMBERS : GuildRegister::ADMINS;
}

// How much a page of a search may hold.
size_t ReadLimit(const Json& parameters) {
    const int limit = ReadNumber(parameters, "limit", MOST_LISTED);
    // Zero or less falls back to MOST_LISTED, so a page holds at least one entry. ShowPage needs
    // that: when a page is full, it reads the entry shown last, and with a limit of 0 there would
    // be none.
    return static_cast<size_t>(limit > 0 ? limit : MOST_LISTED);
}

// "success" says only that the question was answered. Whether the player is in the guild is in
// canJoin.
Json Joined(bool canJoin) {
    return {{"success", true}, {"game", {{"canJoin", canJoin}}}};
}

}  // namespace

// Members are built in the order in which the class declares them, whatever the order here. The
// register has to come first there, since the other parts are given it, and m_life and m_chat are
// given parts built before them too.
Guilds::Guilds(const std::filesystem::path& content)
    : m_register(content), m_profiles(m_register), m_life(m_register, m_profiles), m_chat(m_register, m_life) {}

void Guilds::Register(EmbeddedBackend& backend, const std::filesystem::path& content) {
    constexpr std::pair<const char*, Function> FUNCTIONS[] = {
        {"createGuild", &Guilds::CreateGuild},
        {"updateGuildProfile", &Guilds::UpdateGuildProfile},
        {"leaveGuild", &Guilds::LeaveGuild},
        {"getCurrentPlayerGuild", &Guilds::GetCurrentPlayerGuild},
        {"getPlayerPublicGuild", &Guilds::GetPlayerPublicGuild},
        {"getGuildPublicProfile", &Guilds::GetGuildPublicProfile},
        {"getGuildsProfiles", &Guilds::GetGuildsProfiles},
        {"sendGuildInvite", &Guilds::SendGuildInvite},
        {"sendGuildApplication", &Guilds::SendGuildApplication},
        {"acceptGuildApplication", &Guilds::AcceptGuildApplication},
        {"acceptGuildInvite", &Guilds::AcceptGuildInvite},
        {"joinGuildWithoutApplication", &Guilds::JoinGuildWithoutApplication},
        {"cancelGuildInvite", &Guilds::CancelGuildInvite},
        {"cancelGuildApplication", &Guilds::CancelGuildApplication},
        {"getPlayerJoinGuildInquiries", &Guilds::GetPlayerJoinGuildInquiries},
        {"searchGuildsToJoin", &Guilds::SearchGuildsToJoin},
        {"searchGuildByName", &Guilds::SearchGuildByName},
        {"searchPlayersForGuild", &Guilds::SearchPlayersForGuild},
        {"searchPlayersByName", &Guilds::SearchPlayersByName},
        {"removeFromGuild", &Guilds::RemoveFromGuild},
        {"swapGuildMemberRoles", &Guilds::SwapGuildMemberRoles},
        {"changeMemberRole", &Guilds::ChangeMemberRole},
    };
    // Every registered function holds a copy of this pointer, and so they all work on the same
    // object. The optional stays empty until the first call, which keeps registering from loading
    // the content. If the constructor throws, it is still empty and the next call tries again.
    const auto guilds = std::make_shared<std::optional<Guilds>>();
    const auto get = [=]() -> const Guilds& {
        if (!*guilds)
            guilds->emplace(content);
        return **guilds;
    };
    // The schema goes along with the first function of the table. std::exchange leaves an empty
    // text behind, so the others add nothing.
    std::string schema = std::string(GuildRegister::SCHEMA) + PlayerProfiles::SCHEMA;
    for (const auto& [name, function] : FUNCTIONS)
        backend.RegisterFunction(
            name, [get, function = function](const ServerCall& call) { return get().Answer(call, function); },
            std::exchange(schema, ""));

    // For functions of the parts, which take the call as it is and return finished text. They
    // don't pass through Answer, so neither its CatchUp nor its parsing and its "value" wrapper
    // apply to them.
    const auto add = [&](const char* name, auto part, auto function) {
        backend.RegisterFunction(name, [=](const ServerCall& call) { return (get().*part.*function)(call); });
    };
    add("updatePlayerProfile", &Guilds::m_profiles, &PlayerProfiles::UpdatePlayerProfile);
    add("getPlayersProfiles", &Guilds::m_profiles, &PlayerProfiles::GetPlayersProfiles);
    add("donateToPlayer", &Guilds::m_profiles, &PlayerProfiles::DonateToPlayer);
    add("receiveChat", &Guilds::m_chat, &GuildChat::Receive);
    add("publishChatMessage", &Guilds::m_chat, &GuildChat::Publish);
    add("leaveChat", &Guilds::m_chat, &GuildChat::Leave);
}

// CatchUp runs before the caller and his guild are looked at, so the handler works with the state
// it leaves behind. Empty parameters count as an empty object, since parsing an empty text would
// throw. A handler that returns null gives {"value": null}.
std::string Guilds::Answer(const ServerCall& call, Function function) const {
    m_life.CatchUp(call);
    const Json parameters = call.parameters.empty() ? Json::object() : Json::parse(call.parameters);
    const Json answer{{"value", (this->*function)(call, parameters, GuildRegister::GetCaller(call))}};
    // Without the replace handler, dump throws on text that isn't valid UTF-8. This way the bad
    // bytes become replacement characters and the rest of the answer arrives.
    return answer.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// Who may

GuildRegister::Guild Guilds::RequireGuild(const ServerCall& call, const std::string& guildId) const {
    // Callers get a guild in any case or don't go on at all, so they need no check of their own.
    // Where having no guild is a normal answer, m_register.Find is used directly.
    if (auto guild = m_register.Find(call, guildId))
        return std::move(*guild);
    throw ServerRefusal(1298, "ProfileDoesNotExist", "There is no such guild.");
}

// The role counts only together with the guild: who leads another guild is refused here like
// anybody else.
void Guilds::RequireLeaderOf(const ServerCall& call, const std::string& caller, const std::string& guildId) const {
    if (!m_register.GetPlace(call, caller).IsAdminOf(guildId))
        Refuse("Only who leads the guild may do this.");
}

GuildRegister::Guild Guilds::RequireLedGuild(const ServerCall& call, const Json& parameters,
                                             const std::string& caller) const {
    // The guild is looked up first, so an unknown id is refused as such and not as a lack of rank.
    Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    RequireLeaderOf(call, caller, guild.id);
    return guild;
}

// What it looks like

void Guilds::TakeProfile(Guild& guild, const Json& publicProfile, const Json& privateProfile) const {
    // Only fields that were sent are replaced, and the others keep their value. That lets the same
    // function fill a new guild and change an existing one. The guild's name isn't taken from
    // here, so an update can't get around the checks in CreateGuild.
    const auto takeText = [&](const char* name, int length) {
        if (publicProfile.contains(name))
            guild.publicProfile[name] = GuildRegister::Clean(ReadText(publicProfile, name), length);
    };
    takeText("introMessage", m_register.GetLimits().introLength);
    takeText("language", 30);
    takeText("country", 10);
    for (const char* name : {"minPlayerLevel", "minLeaderboardTier"})
        if (publicProfile.contains(name))
            guild.publicProfile[name] = ReadNumber(publicProfile, name, 1000);
    // Only a real true opens the guild. A number or a text such as "true" counts as false.
    if (publicProfile.contains("isPublic"))
        guild.publicProfile["isPublic"] = publicProfile["isPublic"] == true;
    if (publicProfile.contains("activeCosmetics")) {
        // The cosmetics are replaced as a whole, not merged, so one that isn't sent is taken off.
        // Entries that aren't objects or have names of 100 bytes and more are skipped. The keys of
        // a parsed object come in sorted order, so of 12 good entries the first 10 by name remain.
        Json worn = Json::object();
        for (const auto& [name, cosmetic] : publicProfile["activeCosmetics"].items())
            if (cosmetic.is_object() && name.size() < 100 && worn.size() < MOST_COSMETICS)
                worn[name] = {{"activeTier", ReadNumber(cosmetic, "activeTier", 100)},
                              {"maxOwnedTier", ReadNumber(cosmetic, "maxOwnedTier", 100)}};
        guild.publicProfile["activeCosmetics"] = std::move(worn);
    }
    if (privateProfile.contains("internalMessage"))
        guild.internalMessage =
            GuildRegister::Clean(ReadText(privateProfile, "internalMessage"), m_register.GetLimits().internalLength);
}

// Starts from a copy of the stored profile and sets the fixed fields last, so they win over stored
// ones with the same key. The number of members is counted anew each time and isn't part of the
// stored profile.
Json Guilds::DescribePublic(const ServerCall& call, const Guild& guild) const {
    Json profile = guild.publicProfile;
    profile["id"] = guild.id;
    profile["type"] = GuildRegister::GUILD_TYPE;
    profile["name"] = guild.name;
    profile["currentCapacity"] = m_register.CountMembers(call, guild);
    profile["maxCapacity"] = m_register.GetLimits().members;
    return profile;
}

// Builds both halves of the answer from one pass over the members: "pf" with keys grouped by role,
// and "game" with the profiles by player id. With toMembers false, the inquiries and the internal
// message are left out.
Json Guilds::Describe(const ServerCall& call, const Guild& guild, bool toMembers) const {
    // Both roles are there from the start, so a role that nobody has still shows up with an empty
    // list.
    Json keys{{GuildRegister::ADMINS, Json::array()}, {GuildRegister::MEMBERS, Json::array()}};
    Json profiles = Json::object();
    for (const GuildRegister::Member& member : m_register.GetMembers(call, guild)) {
        keys[member.role].push_back(MakePlayerKey(member.playerId));
        profiles[member.playerId] = m_profiles.Describe(call, member.playerId);
    }
    Json pf{{"group",
             {{"GroupName", guild.name},
              {"Group", MakeKey(guild.id, GuildRegister::GUILD_TYPE)},
              {"AdminRoleId", GuildRegister::ADMINS},
              {"MemberRoleId", GuildRegister::MEMBERS}}},
            {"members", Json::array()}};
    for (const auto& [role, members] : keys.items())
        pf["members"].push_back({{"RoleId", role}, {"Members", members}});
    Json profile{{"public", DescribePublic(call, guild)}, {"members", std::move(profiles)}};
    // Only the founder's answer and that of GetCurrentPlayerGuild ask for this part. The calls
    // that look at a guild from outside pass false.
    if (toMembers) {
        pf["invites"] = DescribeInquiries(GuildInquiry::GetOfGuild(call, guild.id, Inquiry::Invitation));
        pf["applications"] = DescribeInquiries(GuildInquiry::GetOfGuild(call, guild.id, Inquiry::Application));
        profile["private"] = {{"internalMessage", guild.internalMessage}};
    }
    return {{"pf", std::move(pf)}, {"game", {{"profile", std::move(profile)}}}};
}

// Founding and leaving

Json Guilds::CreateGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const std::string name = ReadText(parameters, "name");
    const int longest = m_register.GetLimits().nameLength;
    Guild guild{.id = Device::NewGuid(),
                .name = GuildRegister::Clean(name, longest + 1),
                .publicProfile = {{"activeCosmetics", Json::object()}},
                .foundedAt = call.now};
    if (guild.name.empty() || GuildRegister::Clean(name, longest) != guild.name)
        return {{"validName", false}};
    if (m_register.IsProfane(guild.name))
        throw ServerRefusal(1234, "ProfaneDisplayName", "A guild can't have this name.");
    // Who is in a guild already can't found another. The exception is a player's guild with
    // exactly this name: then the call is taken for a repeated one, and the existing guild is
    // described again without writing anything or taking the profile sent.
    if (const std::string own = m_register.GetPlace(call, caller).guildId; !own.empty()) {
        const Guild current = RequireGuild(call, own);
        if (current.neighbours || current.name != guild.name)
            Refuse("Who founds a guild has to leave his first.");
        guild = current;  // the answer got lost
    } else {
        TakeProfile(guild, parameters.value("publicProfile", Json::object()),
                    parameters.value("privateProfile", Json::object()));
        if (!m_register.Found(call, guild, caller))
            throw ServerRefusal(1368, "GroupNameNotAvailable", "Another guild has this name.");
    }
    Json answer = Describe(call, guild, true);
    answer["validName"] = true;
    return answer;
}

Json Guilds::UpdateGuildProfile(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    Guild guild = RequireLedGuild(call, parameters, caller);
    // This changes only the local copy. Nothing is stored before Update, and the keys are "public"
    // and "private" here, unlike in CreateGuild.
    TakeProfile(guild, parameters.value("public", Json::object()), parameters.value("private", Json::object()));
    m_register.Update(call, guild);
    return {{"game", {{"success", true}, {"updated", 1}}}};
}

Json Guilds::LeaveGuild(const ServerCall& call, const Json&, const std::string& caller) const {
    // Read before leaving, because the answer tells which role the player had until now, and Leave
    // ends his place in the guild.
    const GuildRegister::Place place = m_register.GetPlace(call, caller);
    const bool isDeleted = m_register.Leave(call, RequireGuild(call, place.guildId), caller);
    return {{"success", true},
            {"pf", {{"isAdmin", place.IsAdminOf(place.guildId)}}},
            {"game", {{"guildDeleted", isDeleted}}}};
}

// Looking at guilds

Json Guilds::GetCurrentPlayerGuild(const ServerCall& call, const Json&, const std::string& caller) const {
    // Having no guild is no error here: the answer is null.
    const auto guild = m_register.Find(call, m_register.GetPlace(call, caller).guildId);
    return guild ? Describe(call, *guild, true) : Json();
}

Json Guilds::GetPlayerPublicGuild(const ServerCall& call, const Json& parameters, const std::string&) const {
    // The same for any player, but with toMembers false, even when the caller belongs to that
    // guild.
    const auto guild = m_register.Find(call, m_register.GetPlace(call, ReadText(parameters, "playerId")).guildId);
    return guild ? Describe(call, *guild, false) : Json();
}

Json Guilds::GetGuildPublicProfile(const ServerCall& call, const Json& parameters, const std::string&) const {
    return Describe(call, RequireGuild(call, ReadText(parameters, "guildId")), false);
}

Json Guilds::GetGuildsProfiles(const ServerCall& call, const Json& parameters, const std::string&) const {
    Json profiles = Json::array();
    // Unknown guilds are left out without a word, so the answer can be shorter than the request
    // and positions don't correspond. Callers have to go by the id in each profile.
    for (const Json& model : parameters.value("guildModels", Json::array()))
        if (const auto guild = m_register.Find(call, ReadText(model, "guildId"));
            guild && profiles.size() < MOST_LISTED)
            profiles.push_back({{"profile", {{"public", DescribePublic(call, *guild)}}}});
    return {{"game", {{"profiles", std::move(profiles)}}}};
}

// Invitations and applications

Json Guilds::SendGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    // Lack of rank is answered with a flag here, not refused as in RequireLedGuild.
    if (!m_register.GetPlace(call, caller).IsAdminOf(guild.id))
        return {{"pf", {{"isAdmin", false}}}};
    const std::string playerId = ReadText(parameters, "playerId");
    // Any role other than ADMINS, even a missing or unknown one, invites an ordinary member.
    const bool leads = ReadText(parameters, "roleId") == GuildRegister::ADMINS;
    Json pf{{"isAdmin", true}};
    // If one of these conditions fails, or Send gives nothing, the answer simply has no "invite".
    // It doesn't tell which one it was.
    if (GuildRegister::Exists(call, playerId) && m_register.GetPlace(call, playerId).guildId.empty() &&
        !PlayerProfiles::DeclinesInvites(call, playerId) && m_register.HasRoom(call, guild))
        if (const auto invite = GuildInquiry::Send(call, Inquiry::Invitation, guild.id, playerId,
                                                   leads ? GuildRegister::ADMINS : GuildRegister::MEMBERS))
            pf["invite"] = DescribeInquiry(*invite);
    return {{"pf", std::move(pf)}};
}

Json Guilds::SendGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    // The player must be in no guild, there must be room, and he must have come as far as the
    // guild asks. Whether the guild is public doesn't matter for applying, only for
    // JoinGuildWithoutApplication.
    if (!m_register.GetPlace(call, caller).guildId.empty() || !m_register.HasRoom(call, guild) ||
        !guild.IsFor(m_profiles.GetStanding(call, caller)))
        return {{"success", false}};
    const auto application = GuildInquiry::Send(call, Inquiry::Application, guild.id, caller, GuildRegister::MEMBERS);
    if (!application)
        return {{"success", false}};
    return {{"success", true}, {"pf", {{"application", DescribeInquiry(*application)}}}};
}

Json Guilds::AcceptGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireLedGuild(call, parameters, caller);
    const std::string playerId = ReadText(parameters, "playerId");
    const std::string place = m_register.GetPlace(call, playerId).guildId;
    // Comes before the search for the application, so that accepting the same player twice
    // succeeds both times, even if the application is gone by then.
    if (place == guild.id)
        return {{"success", true}};
    if (!place.empty() || !GuildInquiry::Find(call, Inquiry::Application, guild.id, playerId))
        throw ServerRefusal(1362, "GroupApplicationNotFound", "The application was taken back.");
    // A full guild is no refusal. Nothing is changed here, so the leader can try again once there
    // is room.
    if (!m_register.HasRoom(call, guild))
        return {{"success", false}};
    m_register.Join(call, guild.id, playerId, GuildRegister::MEMBERS, call.now);
    return {{"success", true}};
}

Json Guilds::AcceptGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    const std::string place = m_register.GetPlace(call, caller).guildId;
    // Who is in this guild already gets canJoin true, which covers a repeated call. Who is in
    // another one gets false and has to leave it first.
    if (!place.empty())
        return Joined(place == guild.id);
    const auto invitation = GuildInquiry::Find(call, Inquiry::Invitation, guild.id, caller);
    if (!invitation)
        throw ServerRefusal(1362, "GroupApplicationNotFound", "The invitation was taken back.");
    if (!m_register.HasRoom(call, guild))
        return Joined(false);
    // The role is the one stored with the invitation, not one from the parameters, so the player
    // can't choose it himself.
    m_register.Join(call, guild.id, caller, invitation->role, call.now);
    return Joined(true);
}

Json Guilds::JoinGuildWithoutApplication(const ServerCall& call, const Json& parameters,
                                         const std::string& caller) const {
    const Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    const std::string place = m_register.GetPlace(call, caller).guildId;
    if (!place.empty())
        return Joined(place == guild.id);
    // A guild that never set isPublic counts as closed. Rank and room are checked as for an
    // application, since here no leader looks at the player.
    if (!guild.publicProfile.value("isPublic", false) || !guild.IsFor(m_profiles.GetStanding(call, caller)) ||
        !m_register.HasRoom(call, guild))
        return Joined(false);
    m_register.Join(call, guild.id, caller, GuildRegister::MEMBERS, call.now);
    return Joined(true);
}

Json Guilds::CancelGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const std::string guildId = ReadText(parameters, "guildId"), playerId = ReadText(parameters, "playerId");
    // Either side may end an invitation: the leader withdraws it, or the invited player declines.
    // For anybody else nothing is removed, and both flags are false. The guild itself isn't looked
    // up, so a player can also get rid of an invitation from a guild that no longer exists.
    const bool isAdmin = m_register.GetPlace(call, caller).IsAdminOf(guildId);
    if (isAdmin || playerId == caller)
        GuildInquiry::Remove(call, Inquiry::Invitation, guildId, playerId);
    return {{"pf", {{"isAdmin", isAdmin}, {"isInvitedPlayer", playerId == caller}}}};
}

Json Guilds::CancelGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const std::string guildId = ReadText(parameters, "guildId"), playerId = ReadText(parameters, "playerId");
    // The counterpart for applications: the leader turns one down, or the applicant takes it back.
    const bool isAdmin = m_register.GetPlace(call, caller).IsAdminOf(guildId);
    if (isAdmin || playerId == caller)
        GuildInquiry::Remove(call, Inquiry::Application, guildId, playerId);
    return {{"pf", {{"isAdmin", isAdmin}, {"isApplyingPlayer", playerId == caller}}}};
}

Json Guilds::GetPlayerJoinGuildInquiries(const ServerCall& call, const Json&, const std::string& caller) const {
    // Both objects list the same inquiries in the same order, once as keys with expiry and once
    // with the guild's name. An inquiry whose guild isn't found is dropped from both, which keeps
    // them in step.
    Json pf{{"Invitations", Json::array()}, {"Applications", Json::array()}};
    Json game{{"success", true}, {"invites", {{"query", Json::array()}}}, {"applications", {{"query", Json::array()}}}};
    for (const Inquiry kind : {Inquiry::Invitation, Inquiry::Application}) {
        const bool isInvitation = kind == Inquiry::Invitation;
        for (const GuildInquiry& inquiry : GuildInquiry::GetOfPlayer(call, caller, kind))
            if (const auto guild = m_register.Find(call, inquiry.guildId)) {
                pf[isInvitation ? "Invitations" : "Applications"].push_back(DescribeInquiry(inquiry));
                game[isInvitation ? "invites" : "applications"]["query"].push_back(
                    {{"id", guild->id}, {"type", GuildRegister::GUILD_TYPE}, {"name", guild->name}});
            }
    }
    return {{"success", true}, {"pf", std::move(pf)}, {"game", std::move(game)}};
}

// Searching: a page at a time, from behind the last one that was seen

std::vector<Guilds::Guild> Guilds::GetAllGuilds(const ServerCall& call) const {
    std::vector<Guild> guilds = m_register.GetFounded(call);
    for (const NeighbourGuilds::Guild& guild : m_register.GetNeighbourGuilds().GetGuilds())
        guilds.push_back(GuildRegister::Describe(guild));
    // Founded guilds and those of neighbours are mixed here, and the order by id is the same at
    // each call. ShowPage depends on that, since it continues behind a guild known only by its id.
    std::ranges::sort(guilds, {}, &Guild::id);
    return guilds;
}

Json Guilds::ShowPage(const ServerCall& call, const Json& parameters, const std::vector<Guild>& guilds) const {
    const size_t limit = ReadLimit(parameters);
    Json page = Json::array();
    Json answer;
    // Finds where the last page ended. With a limit of 2 and guilds A, B, C, the first page shows
    // A and B and names B as the last. The next request finds B and starts at C. An empty id, or a
    // guild that has left the list, starts again at the beginning.
    auto shown = std::ranges::find(guilds, ReadText(parameters, "lastEvaluatedGuildId"), &Guild::id);
    for (auto guild = shown == guilds.end() ? guilds.begin() : shown + 1; guild != guilds.end(); ++guild) {
        // Checked before adding, so a last guild is named only if another one follows. If exactly
        // the limit was left, the field is missing and the search is over. As the limit is at
        // least 1, `shown` points to a listed guild here.
        if (page.size() == limit) {  // there is another page
            answer["lastEvaluatedGuild"] = {
                {"id", shown->id}, {"type", GuildRegister::GUILD_TYPE}, {"name", shown->name}};
            break;
        }
        page.push_back({{"public", DescribePublic(call, *guild)}});
        shown = guild;
    }
    answer["query"] = std::move(page);
    return {{"game", std::move(answer)}};
}

// Lively guilds that speak the player's language come first, and everybody meets others. Those that don't are shown
// where few do.
Json Guilds::SearchGuildsToJoin(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    // A guild with 10 to 25 members counts as lively. ENOUGH is the number of guilds in the
    // player's language from which on the others are left out.
    constexpr int FEWEST = 10, MOST = 25, ENOUGH = 10;
    const GuildRegister::Standing joiner = m_profiles.GetStanding(call, caller);
    const std::string language = ReadText(parameters, "language");
    std::vector<std::pair<std::tuple<bool, bool, uint64_t>, Guild>> found;
    for (Guild& guild : GetAllGuilds(call)) {
        const int members = m_register.CountMembers(call, guild);
        if (!guild.IsFor(joiner) || members >= m_register.GetLimits().members)
            continue;
        // False sorts before true: first the player's language, then lively guilds, then the hash.
        // With 12 members a guild in his language gets (false, false, hash), with 28 it gets
        // (false, true, hash) and comes later. The hash mixes in the caller, so the order differs
        // between players but stays the same from page to page. The tuple has to be finished
        // before the guild is moved away below.
        const std::tuple place{guild.publicProfile.value("language", "") != language,
                               members < FEWEST || members > MOST, Neighbours::HashText(caller + guild.id)};
        found.emplace_back(place, std::move(guild));
    }
    const auto isForeign = [](const auto& entry) { return std::get<0>(entry.first); };
    // With 10 or more guilds in the player's language all others go. With 9 they stay, and the
    // sorting puts them behind.
    if (std::ranges::count(found, false, isForeign) >= ENOUGH)
        std::erase_if(found, isForeign);
    // Sorted by the tuple alone, since guilds themselves have no order.
    std::ranges::sort(found, {}, [](const auto& entry) { return entry.first; });
    std::vector<Guild> guilds;
    for (auto& [place, guild] : found)
        guilds.push_back(std::move(guild));
    return ShowPage(call, parameters, guilds);
}

Json Guilds::SearchGuildByName(const ServerCall& call, const Json& parameters, const std::string&) const {
    const std::string name = GuildRegister::Fold(ReadText(parameters, "name"));
    std::vector<Guild> guilds = GetAllGuilds(call);
    // Both names are folded, so case doesn't matter, and a match anywhere in the name is enough.
    // An empty search text is found in every name and lists all guilds.
    std::erase_if(guilds,
                  [&](const Guild& guild) { return GuildRegister::Fold(guild.name).find(name) == std::string::npos; });
    return ShowPage(call, parameters, guilds);
}

// Without a name: those who have no guild. Neighbours all have an account at the publisher's.
Json Guilds::SearchPlayers(const ServerCall& call, const Json& parameters, const std::string& name,
                           const std::string& caller) const {
    std::vector<std::pair<std::string, std::string>> found;  // ids and names
    const std::string last = ReadText(parameters, "lastEvaluatedPlayerId");
    {
        // Continues behind the last id seen and leaves out the caller. Names aren't compared here,
        // because folding happens in C++ further down. The block ends the query before the loop
        // below turns to the database again.
        auto query = call.database.Select(
            "SELECT playerId, displayName FROM accounts WHERE playerId > ?1 AND playerId <> ?2 AND "
            "(NOT ?3 OR EXISTS (SELECT 1 FROM identities WHERE account = accounts.id AND kind = 1)) "
            "ORDER BY playerId LIMIT 1000",
            last, caller, parameters.value("halvLogInOnly", false));
        while (query.Next())
            found.emplace_back(query.Text(0), query.Text(1));
    }
    const auto add = [&](int number) {
        // Neighbours follow the same rule as the accounts: only ids behind the last one seen are
        // taken, so nobody from an earlier page returns.
        if (std::string id = Neighbours::GetPlayerId(number); id > last)
            found.emplace_back(std::move(id), m_register.GetNeighbours().GetName(number));
    };
    if (name.empty())
        std::ranges::for_each(m_register.GetNeighbourGuilds().GetLoners(), add);
    else
        for (int number = 0; number < Neighbours::COUNT; ++number)
            if (GuildRegister::Fold(m_register.GetNeighbours().GetName(number)).find(name) != std::string::npos)
                add(number);
    // Accounts and neighbours were collected one after the other. Only in a common order by id
    // does "behind the last one" mean the same for both.
    std::ranges::sort(found);
    const size_t limit = ReadLimit(parameters);
    Json page = Json::array();
    Json answer;
    Json shown;
    for (const auto& [id, playerName] : found) {
        // Without a name, the current place decides, since accounts were selected regardless of
        // guild and a loner may have joined one. With a name, this is where accounts are compared;
        // neighbours already passed the same test.
        if (name.empty() ? !m_register.GetPlace(call, id).guildId.empty()
                         : GuildRegister::Fold(playerName).find(name) == std::string::npos)
            continue;
        // Comes after the filter, so a last player is named only when another match really
        // follows. Profiles are built only for those who are on the page.
        if (page.size() == limit) {
            answer["lastEvaluatedPlayer"] = std::move(shown);
            break;
        }
        page.push_back(m_profiles.Describe(call, id));
        shown = {{"id", id}, {"name", playerName}};
    }
    answer["query"] = std::move(page);
    return {{"game", std::move(answer)}};
}

Json Guilds::SearchPlayersForGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    return SearchPlayers(call, parameters, "", caller);
}

Json Guilds::SearchPlayersByName(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    // If nothing is left of the name after folding, this becomes the same search as
    // SearchPlayersForGuild and lists players without a guild.
    return SearchPlayers(call, parameters, GuildRegister::Fold(ReadText(parameters, "name")), caller);
}

// Members and roles

Json Guilds::RemoveFromGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireLedGuild(call, parameters, caller);
    const std::string playerId = ReadText(parameters, "playerId");
    // A leader can't remove himself this way. Leaving goes through LeaveGuild.
    if (playerId == caller)
        return {{"success", false}};
    // Who is no longer in the guild counts as removed, so a repeated call succeeds too. The check
    // also keeps a player who has moved on from being taken out of his new guild.
    if (m_register.GetPlace(call, playerId).guildId == guild.id)
        m_register.Leave(call, guild, playerId);
    return {{"success", true}};
}

Json Guilds::SwapGuildMemberRoles(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const Guild guild = RequireGuild(call, ReadText(parameters, "guildId"));
    const std::string playerId = ReadText(parameters, "playerId");
    const GuildRegister::Place own = m_register.GetPlace(call, caller), other = m_register.GetPlace(call, playerId);
    if (own.guildId != guild.id || other.guildId != guild.id)
        Refuse("Roles are swapped within a guild.");
    const std::string ownRole = ReadText(parameters, "currentRoleId"), otherRole = ReadText(parameters, "playerRoleId");
    // Recognises a swap that has already happened. A leader asks for admins against members;
    // afterwards he is a member and the other one leads, which is just what this compares. It must
    // come before RequireLeaderOf, which would refuse the repeated call because the caller no
    // longer leads.
    const bool isDone = ownRole != otherRole && own.role == otherRole && other.role == ownRole;
    if (!isDone) {
        RequireLeaderOf(call, caller, guild.id);
        // The caller's idea of the roles must match the stored ones. If somebody changed them
        // meanwhile, nothing is swapped.
        if (own.role != ownRole || other.role != otherRole)
            return {{"success", false}};
        // Both places were read before the first change, so own.role still holds the caller's old
        // role when the second one is set.
        GuildRegister::SetRole(call, caller, other.role);
        GuildRegister::SetRole(call, playerId, own.role);
    }
    return {{"success", true},
            {"swap",
             {{{"playerId", caller}, {"oldRoleId", ownRole}, {"newRoleId", otherRole}},
              {{"playerId", playerId}, {"oldRoleId", otherRole}, {"newRoleId", ownRole}}}}};
}

Json Guilds::ChangeMemberRole(const ServerCall& call, const Json& parameters, const std::string& caller) const {
    const std::string guildId = ReadText(parameters.at("Group"), "Id");
    const std::string role = ReadText(parameters, "DestinationRoleId");
    RequireLeaderOf(call, caller, guildId);
    // The request must go from one role to the other: "members" as destination needs "admins" as
    // origin. The destination is checked first, because GetOtherRole has an answer for unknown
    // roles too.
    if ((role != GuildRegister::ADMINS && role != GuildRegister::MEMBERS) ||
        ReadText(parameters, "OriginRoleId") != GetOtherRole(role))
        Refuse("There is no such role.");
    for (const Json& key : parameters.at("Members")) {
        const std::string playerId = ReadText(key, "Id");
        // SetRole isn't told a guild, so membership has to be checked here. Otherwise a leader
        // could change roles in other guilds.
        if (m_register.GetPlace(call, playerId).guildId != guildId)
            Refuse("Only members have a role.");
        GuildRegister::SetRole(call, playerId, role);
    }
    // Asked once all roles are set, because the leader himself may be among those changed. He can
    // step down only if another player still leads.
    if (!m_register.IsLedByPlayer(call, RequireGuild(call, guildId)))
        Refuse("Somebody has to lead.");
    return Json::object();
}

}  // namespace wendlow
