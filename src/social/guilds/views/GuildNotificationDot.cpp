/*
 * Works out the number on a guild notification dot and, for the dot that covers everything, keeps
 * the data behind it fresh. Counting reads what GuildManager holds at that moment; requests are
 * merely queued, so their answers show up in a later count.
 */
#include "social/guilds/views/GuildNotificationDot.h"

#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "social/guilds/GuildManager.h"
#include "social/profiles/ProfileManager.h"
#include "ui/widgets/NotificationDotUtil.h"

namespace wendlow {

WENDLOW_REGISTER(GuildInquiries)
WENDLOW_REGISTER(GuildNotificationDot)

size_t GuildNotificationDot::Count(GuildInquiries inquiries) {
    const GuildManager& guilds = GuildManager::instance();
    // An unseen change of guild adds one: a guest with 2 invitations and such a change gets 2 + 0
    // + 1 = 3.
    if (inquiries == GuildInquiries::Any)
        return Count(GuildInquiries::Invitations) + Count(GuildInquiries::Applications) + guilds.IsGuildUnseen();
    if (!guilds.BelongsToGuild())
        return inquiries == GuildInquiries::Applications || ProfileManager::instance().DeclinesGuildInvites()
                   ? 0
                   : guilds.playerInvites.size();
    return inquiries == GuildInquiries::Invitations || !guilds.IsAdminOfGuild()
               ? 0
               : guilds.GetGuildServerModel()->applications.size();
}

std::string GuildNotificationDot::GetDotText() const {
    return NotificationDotUtil::FormatCount(Count(inquiries));
}

// Applications and invitations arrive while the player is busy elsewhere, so the backend is asked now and then.
void GuildNotificationDot::AskNowAndThen() {
    const int64_t now = Now();
    // Asked at 1000, it asks again from 1300 on.
    if (m_askedAt > 0 && now < m_askedAt + UPDATE_INTERVAL)
        return;
    if (std::exchange(m_askedAt, now) == 0)
        return;  // the manager has just asked
    GuildManager::instance().QueueGetCurrentPlayerGuildRequest();
    GuildManager::instance().QueueGetPlayerMembershipOpportunitiesRequest();
}

Routine GuildNotificationDot::ShouldShowRedDot() {
    // Dots for a single kind leave the asking to this one, so several dots don't multiply the
    // requests.
    if (inquiries == GuildInquiries::Any)
        AskNowAndThen();
    shouldShowRedDotResult = Count(inquiries) > 0;
    return {};
}

}  // namespace wendlow
