#pragma once

#include "social/guilds/views/GuildRequestDialog.h"
#include "social/profiles/ProfileManager.h"

namespace wendlow {

class GuildPlayerEntryCellLayout;

// Where an administrator decides who may come in.
class GuildApplicationsDialog : public GuildProfileDialog {
public:
    // Empty for somebody who may not decide.
    static GuildApplicationModels GetGuildApplications();

    void Populate();
    void OnAcceptPlayerApplicationClick();
    void OnRejectPlayerApplicationClick();
    void OnRequirementsClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildApplicationsDialog, (GuildProfileDialog),
                     (players, acceptPlayerButton, rejectPlayerButton, decisionPanel, noApplicationsText))

    const GuildApplicationModel* GetSelectedApplication() const;
    bool HasUnknownPlayer() const;
    void RefreshApplicationsList();
    void SelectPlayer(const std::string& playerId);
    void Decide(std::string_view key, void (GuildApplicationsDialog::*confirmed)());
    void OnAcceptPlayerApplicationConfirm();
    void OnRejectPlayerApplicationConfirm();
    void OnGuildModelUpdate();

    Ref<GuildPlayerEntryCellLayout> players;
    Ref<Button> acceptPlayerButton;
    Ref<Button> rejectPlayerButton;
    Ref<SceneObject> decisionPanel;
    Ref<SceneObject> noApplicationsText;
    ProfileManager::Profiles m_profiles;
    std::string m_selectedPlayerId;
    std::string m_decidedPlayerId;  // about whom the backend is asked
    std::string m_decidedPlayerName;
};

}  // namespace wendlow
