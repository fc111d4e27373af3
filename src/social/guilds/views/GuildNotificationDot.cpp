#include "social/guilds/views/GuildNotificationDot.h"

#include "engine/reflection/Register.h"
#include "social/guilds/GuildManager.h"

namespace wendlow {

WENDLOW_REGISTER(GuildInquiries)
WENDLOW_REGISTER(GuildNotificationDot)

size_t GuildNotificationDot::Count(GuildInquiries inquiries) {
    const GuildManager& guilds = GuildManager::instance();
    if (!guilds.BelongsToGuild())
        return inquiries == GuildInquiries::Applications ? 0 : guilds.playerInvites.size();
    return inquiries == GuildInquiries::Invitations || !guilds.IsAdminOfGuild()
               ? 0
               : guilds.GetGuildServerModel()->applications.size();
}

Routine GuildNotificationDot::ShouldShowRedDot() {
    shouldShowRedDotResult = Count(inquiries) > 0;
    return {};
}

}  // namespace wendlow
