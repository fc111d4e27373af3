/*
 * Lists the guilds that have invited the player, and toggles whether invitations are declined
 * automatically. Invitations carry a guild id, while a row needs a full profile, so profiles are
 * requested from GuildManager and cached by guild id. Populate draws the rows that are already
 * known and then asks for the rest; the answer fills the cache and draws the rows again. A click
 * on a row is handed to the hub.
 */
#include "social/guilds/views/GuildInvitesDialog.h"

#include <algorithm>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildListEntryCell.h"
#include "social/guilds/views/GuildPaginationDialog.h"
#include "social/profiles/ProfileManager.h"
#include "ui/lists/RollingCellLayout.h"

namespace wendlow {

WENDLOW_REGISTER(GuildInvitesDialog)
WENDLOW_METHOD(GuildInvitesDialog, OnAutoDeclineInvitesButtonClick)

void GuildInvitesDialog::OnCreated() {
    GuildRequestDialog::OnCreated();
    connections += GuildManager::onGetGuildsProfilesModelsSuccessEvent.Subscribe(
        [this](const GuildManager::GuildProfiles& profiles) {
            for (const std::shared_ptr<PublicGuildProfileModel>& profile : profiles)
                if (profile && !profile->entityId.empty())
                    m_profilesByGuildId[profile->entityId] = profile;
            // The event also brings profiles that someone else asked for. Those are cached as
            // well, but the request state is cleared just when this page is waiting.
            if (IsWaitingFor("GET PROFILES"))
                ClearRequestState();
            // This redraws the rows without calling Populate, which would ask again as long as one
            // guild stays without a profile, so that each answer would start another request.
            RefreshInvitesEntries();
        });
    connections += GuildManager::onGetPlayerMembershipOpportunitiesSuccessEvent.Subscribe([this] { Populate(); });
}

void GuildInvitesDialog::Populate() {
    PopulateAutoDeclineButton();
    RefreshInvitesEntries();
    if (!HasUnknownGuild())
        return;
    std::vector<GuildModel> invitingGuilds;
    // The request names all inviting guilds, not just the unknown ones: with A cached and B new,
    // A's row is already visible and both are fetched.
    for (const std::shared_ptr<GuildInvitationModel>& invite : GuildManager::instance().playerInvites)
        invitingGuilds.push_back(invite->GetGuild());
    GuildManager::instance().QueueGetGuildsProfilesRequest(std::move(invitingGuilds));
    WaitFor("GET PROFILES", GuildOperation::GetGuildsProfiles);
}

bool GuildInvitesDialog::HasUnknownGuild() const {
    return std::ranges::any_of(GuildManager::instance().playerInvites, [this](const auto& invite) {
        // An invitation without a guild id doesn't count as unknown, because the cache takes no
        // empty ids and the guild would stay missing forever.
        return !invite->guildId.empty() && !m_profilesByGuildId.contains(invite->guildId);
    });
}

void GuildInvitesDialog::RefreshInvitesEntries() {
    const GuildInvitationModels& invites = GuildManager::instance().playerInvites;
    // This depends on the invitations, not on the rows, so the text stays hidden while profiles
    // are still being fetched.
    SetActive(noInvitesText, invites.empty());
    CellDatas rows;
    for (const std::shared_ptr<GuildInvitationModel>& invite : invites) {
        const auto* profile = m_profilesByGuildId.Find(invite->guildId);
        if (!profile)
            continue;  // still on its way, or the guild is gone
        auto row = std::make_shared<GuildListEntryCellOptions>();
        row->publicGuildProfileModel = *profile;
        row->cellClickedCallback = [this](const std::shared_ptr<PublicGuildProfileModel>& chosen) {
            // The hub is looked up at the click, so this page has to sit beneath a
            // GuildPaginationDialog.
            GetObject().GetComponentInParent<GuildPaginationDialog>()->ViewGuild(chosen);
        };
        rows.push_back(std::move(row));
    }
    guilds->PopulateCells(std::move(rows));
}

void GuildInvitesDialog::PopulateAutoDeclineButton() {
    SetActive(autoDeclineInvitesTrueButtonImage, ProfileManager::instance().DeclinesGuildInvites());
}

void GuildInvitesDialog::OnAutoDeclineInvitesButtonClick() {
    if (!ProfileManager::instance().GetPlayerProfile())
        return;
    const bool declines = ProfileManager::instance().DeclinesGuildInvites();
    DialogHelper::DisplayGuildConfirmDialog(
        declines ? "GuildInvitesDialog_AllowInvites" : "GuildInvitesDialog_AutoDeclineInvites",
        [page = Ref<GuildInvitesDialog>(this), declines] {
            // The captured value is the one the question was worded for: if it was true, the
            // player was asked to allow invitations, and false is stored. The setting is saved
            // even if the page has gone in the meantime; the Ref guards just the redraw.
            Track(declines ? "AutoDecline_Deactivated" : "AutoDecline_Activated");
            ProfileManager::instance().SetAutodeclineGuildInvites(!declines);
            if (page)
                page->PopulateAutoDeclineButton();
        });
}

}  // namespace wendlow
