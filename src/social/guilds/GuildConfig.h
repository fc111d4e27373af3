#pragma once

#include <memory>
#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

class ActionShopItemConfig;
class ResourceCost;

// Waits are seconds from the last answer to the next request of the same kind.
class GuildConfig : public Object {
public:
    Prerequisites enabledPrereqs;  // the village knows guilds at all
    Prerequisites unlockPrereqs;   // the player may enter them
    bool onlyHalvLoginUsers = false;
    int unlockOnPlayerLevel = 0;  // the village from which on; 0: any
    int getUpdateGuildProfileWaitPeriod = 3;
    int getCreateGuildWaitPeriod = 3;
    int getLeaveCurrentGuildWaitPeriod = 3;
    int getGetCurrentPlayerGuildWaitPeriod = 3;
    int getGetExternalPlayerGuildWaitPeriod = 3;
    int sendGuildInviteWaitPeriod = 3;
    int acceptGuildApplicationWaitPeriod = 3;
    int sendGuildApplicationWaitPeriod = 3;
    int acceptGuildInvitationWaitPeriod = 3;
    int getPlayerMembershipOpportunitiesWaitPeriod = 3;
    int getCancelGuildInvitationWaitPeriod = 3;
    int getCancelGuildApplicationWaitPeriod = 3;
    int getQueryPlayersForGuildInviteWaitPeriod = 3;
    int getQueryPlayersByNameWaitPeriod = 3;
    int getQueryGuildsForApplicationWaitPeriod = 3;
    int getQueryGuildsByNameWaitPeriod = 3;
    int getRemoveGuildMemberWaitPeriod = 3;
    int getJoinPublicGuildWithoutApplicationWaitPeriod = 3;
    int getSwitchMemberRoleRequestWaitPeriod = 3;
    int getSwapGuildMemberRoleWaitPeriod = 3;
    int getGuildsProfilesRequestWaitPeriod = 3;
    int getGuildProfileRequestWaitPeriod = 3;
    std::shared_ptr<ActionShopItemConfig> createGuildShopItem;  // the price of founding one
    std::string adminRoleId = "admins";
    std::string defaultRoleId = "members";
    int maxQueryPlayers = 50;  // a page of a search
    int maxQueryGuilds = 50;

    // Puts the village and the login into `unlockPrereqs`. Once, after the reading.
    void CompleteUnlockPrereqs();
    // What still keeps guilds closed, one a line, as "prereqs".
    OrderedMap<std::string, std::string> LocalizeUnlockPrereqs() const;

    WENDLOW_DESCRIBE(GuildConfig, (),
                     (enabledPrereqs, unlockPrereqs, onlyHalvLoginUsers, unlockOnPlayerLevel,
                      getUpdateGuildProfileWaitPeriod, getCreateGuildWaitPeriod, getLeaveCurrentGuildWaitPeriod,
                      getGetCurrentPlayerGuildWaitPeriod, getGetExternalPlayerGuildWaitPeriod,
                      sendGuildInviteWaitPeriod, acceptGuildApplicationWaitPeriod, sendGuildApplicationWaitPeriod,
                      acceptGuildInvitationWaitPeriod, getPlayerMembershipOpportunitiesWaitPeriod,
                      getCancelGuildInvitationWaitPeriod, getCancelGuildApplicationWaitPeriod,
                      getQueryPlayersForGuildInviteWaitPeriod, getQueryPlayersByNameWaitPeriod,
                      getQueryGuildsForApplicationWaitPeriod, getQueryGuildsByNameWaitPeriod,
                      getRemoveGuildMemberWaitPeriod, getJoinPublicGuildWithoutApplicationWaitPeriod,
                      getSwitchMemberRoleRequestWaitPeriod, getSwapGuildMemberRoleWaitPeriod,
                      getGuildsProfilesRequestWaitPeriod, getGuildProfileRequestWaitPeriod, createGuildShopItem,
                      adminRoleId, defaultRoleId, maxQueryPlayers, maxQueryGuilds))
};

class GuildNameValidationConfig : public Object {
public:
    int maxChar = 0;

    WENDLOW_DESCRIBE(GuildNameValidationConfig, (), (maxChar))
};

// The backend's own limits, in title data. Texts count in characters.
class GuildValidationConfig : public Object {
public:
    GuildNameValidationConfig nameValidation;
    int internalMessageCap = 0;
    int introMessageCap = 0;

    WENDLOW_DESCRIBE(GuildValidationConfig, (), (nameValidation, internalMessageCap, introMessageCap))
};

}  // namespace wendlow
