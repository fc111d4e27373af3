/*
 * Declares the page that shows one guild. The hub uses it in two roles: as a member's standing
 * page, filled with their own guild, and as a side page for a guild picked from a list. In both
 * cases Populate is called right after the page is created and before a side page is scrolled into
 * view.
 */
#pragma once

#include "social/guilds/views/GuildPopUp.h"
#include "social/guilds/views/GuildRequestDialog.h"

namespace wendlow {

class GuildPlayerEntryCellLayout;

// A guild with its people: the player's own, or one that they may enter.
class GuildHomeDialog : public GuildMembersDialog {
public:
    // Takes the public base type because the hub passes either the player's own server model or a
    // profile fetched for another guild.
    void Populate(std::shared_ptr<PublicGuildProfileModel> guild);
    // The hub also calls this by itself when the chat page mutes a player, without a new Populate.
    void PopulatePlayerList();
    // Expects the member's playFabId; the hub brings this page to the front before it scrolls.
    void ScrollToPlayerCell(std::string_view playerId);

    void OnLeaveGuildButtonClick();
    void OnJoinGuildClicked();
    void OnAcceptInviteClicked();
    void OnRejectInviteClicked();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildHomeDialog, (GuildMembersDialog),
                     (publicGuildText, levelRequirementText, tierRequirementText, guildMessageText, memberCountText,
                      flagImage, externalGuildInfoPanel, players, hallImage, leaveGuildButton, joinGuildButton,
                      acceptInviteButton, rejectInviteButton, requirementsColor, missedRequirementsColor))

    // Changes that weren't saved aren't shown.
    void ShowOurGuild(bool updated);
    void PopulateInfo();
    void PopulateButtons();
    GuildPopUpOptions MakePopUpOptions(const std::shared_ptr<GuildMemberModel>& member);
    std::shared_ptr<GuildInvitationModel> FindInvitation() const;
    void OnLeaveGuildConfirm();
    void OnGuildModelUpdate(bool updated);
    void OnEntered(std::string_view key, bool updated);
    void OnGetPlayerMembershipOpportunities();

    Ref<Label> publicGuildText;
    Ref<Label> levelRequirementText;
    Ref<Label> tierRequirementText;
    Ref<Label> guildMessageText;
    Ref<Label> memberCountText;
    Ref<Image> flagImage;
    Ref<SceneObject> externalGuildInfoPanel;
    Ref<GuildPlayerEntryCellLayout> players;
    Ref<SceneObject> hallImage;  // stands where a young guild has room
    Ref<Button> leaveGuildButton;
    Ref<Button> joinGuildButton;
    Ref<Button> acceptInviteButton;
    Ref<Button> rejectInviteButton;
    Color requirementsColor;
    Color missedRequirementsColor;

    std::shared_ptr<PublicGuildProfileModel> m_guild;
    bool m_isOurGuild = false;
};

}  // namespace wendlow
