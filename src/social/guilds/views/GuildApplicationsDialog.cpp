#include "social/guilds/views/GuildApplicationsDialog.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildPlayerEntryCell.h"
#include "social/guilds/views/GuildRequirementsDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(GuildApplicationsDialog)
WENDLOW_METHOD(GuildApplicationsDialog, OnAcceptPlayerApplicationClick)
WENDLOW_METHOD(GuildApplicationsDialog, OnRejectPlayerApplicationClick)
WENDLOW_METHOD(GuildApplicationsDialog, OnRequirementsClick)

void GuildApplicationsDialog::OnCreated() {
    GuildProfileDialog::OnCreated();
    connections += GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([this](bool) { OnGuildModelUpdate(); });
}

GuildApplicationModels GuildApplicationsDialog::GetGuildApplications() {
    const GuildManager& guilds = GuildManager::instance();
    return guilds.IsAdminOfGuild() ? guilds.GetGuildServerModel()->applications : GuildApplicationModels();
}

const GuildApplicationModel* GuildApplicationsDialog::GetSelectedApplication() const {
    for (const std::shared_ptr<GuildApplicationModel>& application : GetGuildApplications())
        if (application->playerPlayfabId == m_selectedPlayerId)
            return application.get();
    return nullptr;
}

void GuildApplicationsDialog::Populate() {
    RefreshApplicationsList();
    if (!HasUnknownPlayer())
        return;
    std::vector<std::string> applicants;
    for (const std::shared_ptr<GuildApplicationModel>& application : GetGuildApplications())
        applicants.push_back(application->playerPlayfabId);
    ProfileManager::instance().GetPlayerProfilesAsync(
        std::move(applicants), [page = Ref<GuildApplicationsDialog>(this)](const ProfileManager::Profiles& profiles) {
            if (!page)
                return;
            page->m_profiles = profiles;
            page->RefreshApplicationsList();
        });
}

bool GuildApplicationsDialog::HasUnknownPlayer() const {
    return std::ranges::any_of(GetGuildApplications(), [this](const auto& application) {
        return !m_profiles.contains(application->playerPlayfabId);
    });
}

// Somebody whose profile is still on its way, or can't be had, is listed by id.
void GuildApplicationsDialog::RefreshApplicationsList() {
    GuildPlayerEntryCellLayout::DataList rows;
    for (const std::shared_ptr<GuildApplicationModel>& application : GetGuildApplications()) {
        const auto* known = m_profiles.Find(application->playerPlayfabId);
        std::shared_ptr<PublicPlayerProfileModel> profile = known ? *known : nullptr;
        if (!profile) {
            profile = std::make_shared<PublicPlayerProfileModel>();
            profile->playerId = application->playerPlayfabId;
        }
        auto row = std::make_shared<GuildPlayerEntryCellOptions>();
        row->guildMemberModel = std::make_shared<GuildMemberModel>(std::move(profile));
        row->cellClickedCallback = [this](GuildPlayerEntryCell& cell) { SelectPlayer(cell.GetId()); };
        rows.push_back(std::move(row));
    }
    SetActive(noApplicationsText, rows.empty());
    SetActive(decisionPanel, !rows.empty());
    players->PopulateCells(std::move(rows));
    SelectPlayer(GetSelectedApplication() ? std::string(m_selectedPlayerId) : std::string());
}

void GuildApplicationsDialog::SelectPlayer(const std::string& playerId) {
    m_selectedPlayerId = playerId;
    players->SelectPlayer(playerId);
    SetInteractable(acceptPlayerButton, !playerId.empty());
    SetInteractable(rejectPlayerButton, !playerId.empty());
}

void GuildApplicationsDialog::Decide(std::string_view key, void (GuildApplicationsDialog::*confirmed)()) {
    const GuildMemberModel* applicant = nullptr;
    for (const auto& row : players->GetPlayers())
        if (row->selected)
            applicant = row->guildMemberModel.get();
    if (!applicant)
        return;
    m_decidedPlayerId = m_selectedPlayerId;
    m_decidedPlayerName = applicant->GetShownName();
    DialogHelper::DisplayGuildConfirmDialog(key,
                                            [page = Ref<GuildApplicationsDialog>(this), confirmed] {
                                                if (page)
                                                    (page->*confirmed)();
                                            },
                                            {{"name", m_decidedPlayerName}});
}

void GuildApplicationsDialog::OnAcceptPlayerApplicationClick() {
    Decide("GuildApplicationsDialog_AcceptPlayerApplication",
           &GuildApplicationsDialog::OnAcceptPlayerApplicationConfirm);
}

void GuildApplicationsDialog::OnRejectPlayerApplicationClick() {
    Decide("GuildApplicationsDialog_RejectPlayerApplication",
           &GuildApplicationsDialog::OnRejectPlayerApplicationConfirm);
}

// While the question was open, the application may have been taken back, or somebody else may lead the guild now.
void GuildApplicationsDialog::OnAcceptPlayerApplicationConfirm() {
    const GuildApplicationModel* application = GetSelectedApplication();
    if (!application)
        return Finish("GuildApplicationsDialog_AcceptPlayerApplication_Failure");
    GuildManager::instance().QueueAcceptGuildApplicationRequest(*application);
    WaitFor("ACCEPT", GuildOperation::AcceptGuildApplication);
}

void GuildApplicationsDialog::OnRejectPlayerApplicationConfirm() {
    const GuildApplicationModel* application = GetSelectedApplication();
    if (!application)
        return Finish("GuildApplicationsDialog_RejectPlayerApplication_Failure");
    GuildManager::instance().QueueCancelGuildApplicationRequest(*application);
    WaitFor("REJECT", GuildOperation::CancelGuildApplication);
}

void GuildApplicationsDialog::OnRequirementsClick() {
    const GuildServerModel* guild = GuildManager::instance().GetGuildServerModel().get();
    if (IsWaiting() || !guild)
        return;
    auto options = std::make_shared<GuildRequirementsDialog::Options>();
    options->messageText = LocalizationManager::instance().GetText("GuildRequirementsDialog_Message");
    options->cancelButtonVisible = true;
    options->minLevel = std::max(GuildManager::instance().GetMinimumPlayerLevelRequired(), guild->minPlayerLevel);
    options->minTier = guild->minLeaderboardTier;
    options->dialogClosedCallback = [page = Ref<GuildApplicationsDialog>(this)](const auto& chosen) {
        if (page)
            page->SaveProfile([&chosen](GuildServerModel& own) {
                own.minPlayerLevel = chosen.minLevel;
                own.minLeaderboardTier = chosen.minTier;
            });
    };
    ViewManager::instance().OpenDialog<GuildRequirementsDialog>(false, std::move(options));
}

// What the backend did is judged by the guild as it is afterwards.
void GuildApplicationsDialog::OnGuildModelUpdate() {
    GuildManager& guilds = GuildManager::instance();
    const bool isAccept = HasAnswerFor("ACCEPT");
    if (isAccept || HasAnswerFor("REJECT")) {
        guilds.QueueGetCurrentPlayerGuildRequest();
        return WaitFor(isAccept ? "POST-ACCEPT-UPDATE" : "POST-REJECT-UPDATE", GuildOperation::GetCurrentPlayerGuild);
    }
    if (HasAnswerFor("POST-ACCEPT-UPDATE")) {
        const GuildServerModel* guild = guilds.GetGuildServerModel().get();
        Finish(guild && guild->GetGuildMemberModel(m_decidedPlayerId)
                   ? "GuildApplicationsDialog_GuildRequestAccept_Success"
                   : "GuildApplicationsDialog_GuildRequestAccept_Failure",
               {{"name", m_decidedPlayerName}});
    } else if (HasAnswerFor("POST-REJECT-UPDATE")) {
        const bool isStillThere = std::ranges::any_of(GetGuildApplications(), [this](const auto& application) {
            return application->playerPlayfabId == m_decidedPlayerId;
        });
        Finish(isStillThere ? "GuildApplicationsDialog_GuildRequestReject_Failure"
                            : "GuildApplicationsDialog_GuildRequestReject_Success",
               {{"name", m_decidedPlayerName}});
    }
    Populate();
}

}  // namespace wendlow
