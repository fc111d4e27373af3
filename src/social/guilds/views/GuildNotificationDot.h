#pragma once

#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

enum class GuildInquiries { Any, Invitations, Applications };
WENDLOW_DESCRIBE_ENUM(GuildInquiries, Any, Invitations, Applications)

// Counts the guild's news: invitations to the player, applications to the player's guild, and decisions about the
// player.
class GuildNotificationDot : public BaseNotificationDot {
public:
    static constexpr int64_t UPDATE_INTERVAL = 300;  // seconds until the board's own dot has the backend asked again

    static size_t Count(GuildInquiries inquiries);

private:
    WENDLOW_DESCRIBE(GuildNotificationDot, (BaseNotificationDot), (inquiries))

    float GetRefreshInterval() const override { return 1; }
    Routine ShouldShowRedDot() override;
    std::string GetDotText() const override;

    void AskNowAndThen();

    GuildInquiries inquiries = GuildInquiries::Any;
    int64_t m_askedAt = 0;  // server time
};

}  // namespace wendlow
