#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "backend/CloudScriptParserHelper.h"
#include "backend/LeaderboardRecords.h"
#include "core/managers/BaseManager.h"
#include "platform/backend/BackendClient.h"

namespace wendlow {

class BasePlayFabRequest;
class GuildMemberModel;
class GuildModel;
class IPlayFabCloudScriptRequest;
class PlayFabConfig;
class PublicPlayerProfileModel;
struct AcceptGuildInvitationResponse;
struct CreateGuildServerResponse;
struct GetExternalPlayerGuildServerResponse;
struct GetGuildServerResponse;
struct GetPlayerMembershipOpportunitiesPlayFabResponse;
struct LeaveGuildResponse;
struct QueryGuildsForApplicationResponse;
struct QueryGuildsProfilesResponse;
struct QueryPlayersForGuildInviteResponse;
struct SendCancelApplicationPlayFabResponse;
struct SendCancelInvitationPlayFabResponse;
struct SendDonationOfferResponse;
struct SendGuildApplicationPlayFabResponse;
struct SendGuildInvitePlayFabResponse;
struct SwapGuildMemberRolesResponse;
struct UpdatePlayerProfileResponse;
template <class T1, class T2, class T3>
class BasePlayFabAPIRequest;

// How the account was reached: not at all, by the device's id, or by the publisher's account.
enum class PlayFabAuthContext { None, CustomId, Halvesta };
WENDLOW_DESCRIBE_ENUM(PlayFabAuthContext, None, CustomId, Halvesta)

// The game's one road to its backend. Every operation is a routine to be run on this manager, and tells its callback
// how it ended. A second call of an operation under way logs an error and sends nothing.
class PlayFabManager : public BaseManager<PlayFabManager> {
public:
    using AuthContext = PlayFabAuthContext;
    using ErrorCallback = std::function<void(const ServiceError&)>;
    template <class T>
    using Callback = BackendClient::Answer<T>;
    using EndCallback = Callback<Done>;

    static constexpr std::string_view PLAYER_FIRST_LOGIN_TIMESTAMP = "playerFirstLoginTimestamp";
    static constexpr std::string_view PLAYER_HAS_SENT_D7_ADJUST_EVENT = "playerHasSentD7AdjustEvent";
    static constexpr size_t UPDATE_USER_DATA_KEY_LIMIT = 10;

    const PlayFabConfig* config = nullptr;
    std::string titleId;
    bool enableInEditor = false;

    AuthContext authContext = AuthContext::None;
    std::string customId;
    std::string playFabId;
    std::string playerEntityKey;
    std::string playerEntityType;
    bool newlyCreated = false;
    bool isExistingAnonUserDetected = false;
    AccountInfo accountInfo;
    // The backend found its stored data damaged at the login, and what it gave may be older than the player knows.
    bool dataRestored = false;

    TitleData titleData;
    int64_t serverTime = 0;  // seconds since 1970; 0 when none has been received
    UserDataRecords userData;
    UserDataRecords userReadOnlyData;
    uint32_t dataVersion = 0;

    bool isHalvestaLoginRequestPending = false;
    bool isCustomLoginRequestPending = false;
    bool isLinkCustomIdRequestPending = false;
    bool isLinkHalvestaRequestPending = false;
    bool isGetTitleDataRequestPending = false;
    bool isGetServerTimeRequestPending = false;
    bool isGetUserDataRequestPending = false;
    bool isUpdateUserDataRequestPending = false;
    bool isUpdateUserTitleDisplayNameRequestPending = false;
    bool isGetLeaderboardRequestPending = false;
    bool isGetLeaderboardAroundPlayerRequestPending = false;
    bool isGetLeaderboardByNameRequestPending = false;
    bool isGetPlayerLeaderboardTierRequestPending = false;
    bool isUpdatePlayerLeaderboardTierRequestPending = false;
    bool isUpdatePlayerStatisticsRequestPending = false;

    Routine PreInitialize();
    Routine Initialize();
    void Reset();
    bool IsEnabled() const { return true; }
    bool IsClientLoggedIn() const;

    int GetMaxAttempts() const;
    float GetRetryAttemptWaitPeriod(int attempt) const;
    bool IsErrorRetryable(const ServiceError& error) const;
    static void LogError(const ServiceError& error, std::string_view apiName, int attempt,
                         const OrderedMap<std::string, std::string>& extraFields = {});

    Routine LoginWithCustomId(std::string id, bool createAccount, EndCallback onEnd = nullptr);
    Routine LoginWithHalvesta(std::string halvestaId, std::string authTicket, bool createAccount,
                              EndCallback onEnd = nullptr);
    Routine LinkCustomId(std::string id, EndCallback onEnd = nullptr);
    Routine LinkHalvesta(std::string halvestaId, std::string authTicket, EndCallback onEnd = nullptr);

    // With title data or user data at hand, from the login for instance, these tell their end at once, and the answer
    // replaces it when it comes.
    Routine GetTitleData(EndCallback onEnd = nullptr);
    Routine GetUserData(EndCallback onEnd = nullptr);
    // For user data that can't be read: replaces it by that of the last backup, and then of the one before. An error
    // when there is none.
    Routine RestoreUserData(EndCallback onEnd = nullptr);
    // At most UPDATE_USER_DATA_KEY_LIMIT keys written and removed together.
    Routine UpdateUserData(std::map<std::string, std::string> data, std::vector<std::string> keysToRemove,
                           EndCallback onEnd = nullptr);
    Routine GetServerTime(EndCallback onEnd = nullptr);
    // The callback gets the name as it was stored.
    Routine UpdateUserTitleDisplayName(std::string name, Callback<std::string> onEnd = nullptr);

    // Boards with a short road are read by server functions. The first two then answer from the first place to some
    // behind the player, however many rows are asked for. The next three send nothing for other boards, and never
    // answer.
    Routine GetLeaderboard(std::string statisticName, int startPosition, int maxResults,
                           Callback<CloudScriptLeaderboard> onEnd);
    Routine GetLeaderboardAroundPlayer(std::string statisticName, int maxResults,
                                       Callback<CloudScriptLeaderboard> onEnd,
                                       bool ignoreUseShortLeaderboardForStatistic = false);
    // At most that many rows; -1 for all.
    Routine GetLeaderboardByName(std::string statisticName, int startPosition, int maxResults,
                                 Callback<CloudScriptLeaderboard> onEnd);
    Routine GetPlayerLeaderboardTier(std::string statisticName, Callback<CloudScriptPlayerLeaderboardTierData> onEnd);
    // The league that the player has earned, for the next time.
    Routine UpdatePlayerLeaderboardTier(std::string statisticName,
                                        Callback<CloudScriptPlayerLeaderboardTierData> onEnd);
    // The same values once more change nothing.
    Routine UpdatePlayerStatistics(std::vector<CloudScriptStatisticUpdate> statisticUpdates, EndCallback onEnd);

    // Players' public profiles, by player; and the fields that changed in the player's own.
    using PlayerProfiles = OrderedMap<std::string, std::shared_ptr<PublicPlayerProfileModel>>;
    Routine GetPlayerProfiles(std::vector<std::string> playFabIds, Callback<PlayerProfiles> onEnd);
    Routine UpdatePlayerProfile(const CloudScriptData& profile, Callback<UpdatePlayerProfileResponse> onEnd);
    // Gives to somebody's request: once for an id, however often it is sent. `onEnd` hears of a refusal too.
    Routine SendDonationOffer(const std::string& requesterId, const std::string& tradeRequestId,
                              const std::string& donationId, int quantity, Callback<SendDonationOfferResponse> onEnd);

    // Guilds. Everybody goes through GuildManager.
    Routine CreateGuild(const std::string& guildName, const CloudScriptData& publicProfile,
                        const CloudScriptData& privateProfile, Callback<CreateGuildServerResponse> onEnd);
    Routine UpdatePlayerGuildProfile(const GuildModel& guild, const CloudScriptData& publicProfile,
                                     const CloudScriptData& privateProfile, Callback<bool> onEnd);
    Routine LeaveCurrentGuild(Callback<LeaveGuildResponse> onEnd);
    Routine GetCurrentPlayerGuild(Callback<GetGuildServerResponse> onEnd);
    Routine GetExternalPlayerGuild(const std::string& playerId, Callback<GetExternalPlayerGuildServerResponse> onEnd);
    Routine GetGuildsProfiles(const std::vector<GuildModel>& guilds, Callback<QueryGuildsProfilesResponse> onEnd);
    Routine GetGuildFullPublicProfile(const GuildModel& guild, Callback<GetGuildServerResponse> onEnd);
    Routine SendGuildInvite(const std::string& playerId, const GuildModel& guild, const std::string& roleId,
                            Callback<SendGuildInvitePlayFabResponse> onEnd);
    // The new member, with nothing but an id; without a profile when the guild didn't take them in.
    Routine AcceptGuildApplication(const std::string& playerId, const GuildModel& guild,
                                   Callback<GuildMemberModel> onEnd);
    Routine SendGuildApplication(const GuildModel& guild, Callback<SendGuildApplicationPlayFabResponse> onEnd);
    Routine AcceptGuildInvite(const GuildModel& guild, Callback<AcceptGuildInvitationResponse> onEnd);
    Routine JoinPublicGuild(const GuildModel& guild, Callback<AcceptGuildInvitationResponse> onEnd);
    Routine GetPlayerMembershipOpportunities(Callback<GetPlayerMembershipOpportunitiesPlayFabResponse> onEnd);
    Routine CancelGuildInvitation(const std::string& playerId, const GuildModel& guild,
                                  Callback<SendCancelInvitationPlayFabResponse> onEnd);
    Routine CancelGuildApplication(const std::string& playerId, const GuildModel& guild,
                                   Callback<SendCancelApplicationPlayFabResponse> onEnd);
    // A page of a search goes on behind the last one that the page before gave; from the start without one.
    Routine QueryPlayersForGuildInvite(const std::string& lastEvaluatedPlayerName,
                                       const std::string& lastEvaluatedPlayerId, int limit, bool halvLogInOnly,
                                       Callback<QueryPlayersForGuildInviteResponse> onEnd);
    Routine QueryPlayersByName(const std::string& name, const std::string& lastEvaluatedPlayerName,
                               const std::string& lastEvaluatedPlayerId, int limit,
                               Callback<QueryPlayersForGuildInviteResponse> onEnd);
    Routine QueryGuildsForApplication(const GuildModel& lastEvaluatedGuild, int limit,
                                      Callback<QueryGuildsForApplicationResponse> onEnd);
    Routine QueryGuildsByName(const std::string& name, const GuildModel& lastEvaluatedGuild, int limit,
                              Callback<QueryGuildsForApplicationResponse> onEnd);
    // The id of the one who is gone; empty when nobody is.
    Routine SendRemoveGuildMember(const std::string& playerId, const GuildModel& guild, Callback<std::string> onEnd);
    Routine SwitchGuildMemberRole(const GuildModel& guild,
                                  const std::vector<std::shared_ptr<GuildMemberModel>>& guildMembersToSwitch,
                                  const std::string& oldRole, const std::string& newRole,
                                  Callback<SwapGuildMemberRolesResponse> onEnd);
    Routine SwapAdminRoleWithMember(const GuildModel& guild, const std::string& currentPlayerRoleId,
                                    const std::string& otherPlayerId, const std::string& otherPlayerRoleId,
                                    Callback<SwapGuildMemberRolesResponse> onEnd);
    // Whether one of the calls above is under way, by the name of its server function.
    bool IsFunctionPending(std::string_view functionName) const;

    // Sent once, whatever becomes of it.
    void WritePlayerEvent(std::string_view eventName, CloudScriptData body = {}, EndCallback onEnd = nullptr);

    // One call of a server function, without a retry. `onResult` gets the object that it gave back, or null; a function
    // that failed adds "error", and "logs" unless the error came from a backend call of its own.
    using ResultCallback = std::function<void(CloudScriptData*)>;
    void ExecuteCloudScript(std::string functionName, const CloudScriptData* parameters, ResultCallback onResult,
                            ErrorCallback onError);

    // Run a request through its attempts. `origin` names the operation in the log.
    Routine SendPlayFabCloudScriptRequest(std::shared_ptr<IPlayFabCloudScriptRequest> request, std::string origin);
    template <class T1, class T2, class T3>
    Routine SendPlayFabAPIRequest(std::shared_ptr<BasePlayFabAPIRequest<T1, T2, T3>> request, std::string origin,
                                  std::function<void(const T1*, Callback<T2>)> operation);

private:
    template <class T>
    struct Operation {
        bool* pending = nullptr;                // true while it is under way
        std::string apiName;                    // in the log; empty for no log
        std::function<void(Callback<T>)> send;  // makes one attempt
        Callback<T> onEnd;
    };
    template <class T>
    Routine RunAttempts(Operation<T> operation);
    template <class T>
    static Callback<T> Then(std::function<void(T&)> onResult, EndCallback onEnd);
    template <class T>
    bool CanSend(bool isPending, std::string_view pendingMessage, const Callback<T>& onEnd) const;
    bool WarnUnlessInitialized() const;

    Routine RunLogin(AuthContext context, std::string id, std::string authTicket, bool createAccount,
                     EndCallback onEnd);
    void OnLoginResult(AuthContext context, LoginAnswer& answer);
    void OnGetServerTimeResult(int64_t time);
    void RecordRetention();

    // A server function through its attempts. What it calls an error is one. The log names errors by `apiName`.
    Routine RunFunction(bool& pending, std::string apiName, std::string functionName, CloudScriptData parameters,
                        Callback<CloudScriptData> onEnd);
    // The same for what is told apart by the function's name alone. T reads its answer's value.
    template <class T>
    Routine CallFunction(std::string_view apiName, std::string_view functionName, CloudScriptData parameters,
                         Callback<T> onEnd);
    Routine ReadPlainLeaderboard(bool& pending, std::string apiName,
                                 std::function<void(Callback<PlayerLeaderboard>)> send,
                                 Callback<CloudScriptLeaderboard> onEnd);
    Routine RunRequest(std::shared_ptr<BasePlayFabRequest> request, std::string origin,
                       std::function<void(EndCallback)> send);
    static void OnFunctionAnswer(const std::string& functionName, const FunctionAnswer& answer,
                                 const ResultCallback& onResult);

    std::map<std::string, bool, std::less<>> m_pendingFunctions;
    // Owns the calls under way, so that none answers after a reset.
    std::unique_ptr<Object> m_session = std::make_unique<Object>();
};

}  // namespace wendlow
