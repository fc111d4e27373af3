/*
 * Declares the page of invitations, which joins the invitations held by GuildManager with guild
 * profiles that it fetches and keeps itself.
 */
#pragma once

#include "social/guilds/views/GuildRequestDialog.h"

namespace wendlow {

class RollingCellLayout;

// The guilds that would like to have the player.
class GuildInvitesDialog : public GuildRequestDialog {
public:
    void Populate();
    void OnAutoDeclineInvitesButtonClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildInvitesDialog, (GuildRequestDialog),
                     (guilds, noInvitesText, autoDeclineInvitesTrueButtonImage))

    void RefreshInvitesEntries();
    void PopulateAutoDeclineButton();
    bool HasUnknownGuild() const;

    Ref<RollingCellLayout> guilds;
    Ref<SceneObject> noInvitesText;
    Ref<SceneObject> autoDeclineInvitesTrueButtonImage;
    // Keyed by the guild's entityId. Entries are added or replaced as answers arrive, so a later
    // Populate can draw known guilds at once.
    OrderedMap<std::string, std::shared_ptr<PublicGuildProfileModel>> m_profilesByGuildId;
};

}  // namespace wendlow
