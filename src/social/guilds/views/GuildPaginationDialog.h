#pragma once

#include <vector>

#include "core/utilities/IntervalTimer.h"
#include "social/guilds/views/GuildRequestDialog.h"
#include "social/trade/views/WorkerRequestDialog.h"

namespace wendlow {

class PagingView;

// The guild hub: all about guilds in one dialog. Its pages stand side by side; which ones there are depends on whether
// the player has a guild, and whether they lead it. What leads aside, such as a look at another guild, is a page more
// at the end, with a way back.
class GuildPaginationDialog : public GuildRequestDialog {
public:
    static constexpr float REFRESH_INTERVAL = 1;

    // Anew, for the player's guild and office as they are now.
    void Populate();
    // Fetches the player's guild first, with its members.
    void ViewGuild(const std::shared_ptr<PublicGuildProfileModel>& guild);
    void ViewPlayerProfile(const std::shared_ptr<GuildMemberModel>& member);
    void OnGuildInvitesButtonClicked();
    void OnCreateGuildButtonClicked();
    void OnBackButtonClick();
    void OnRefreshAllButtonClick();

    void OnCreated() override;
    void OnStarted() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(GuildPaginationDialog, (GuildRequestDialog),
                     (contentPageScroller, upperButtonPanel, tabs, selectedTabSprite, normalTabSprite, bulletPanel,
                      backButton, refreshAllButton, pageTemplates))

    struct Page {
        Ref<BaseDialog> dialog;
        Ref<SceneObject> object;
        std::string title;
        int tab = -1;
    };
    // What the pages were made for.
    struct Membership {
        std::string guildId;
        bool isAdmin = false;
        bool operator==(const Membership&) const = default;
    };
    static Membership GetMembership();

    template <class T>
    T* AddPage(std::string title, int tab = -1);
    template <class T>
    T* FindPage() const;
    template <class T>
    T* OpenSidePage(std::string title);
    void AddPagesForMember();
    void AddPagesForGuest();
    void ShowPage(const BaseDialog* page, bool animate = true);
    const BaseDialog* GetPageBehind() const;
    int GetStartPage() const;
    void OnPageShown();
    void CloseSidePage();
    void RefreshHead();
    static bool IsPageWaiting(const Page& page);
    void OpenWorkerRequestDialog();
    void OnGuildProfile(const std::shared_ptr<PublicGuildProfileModel>& guild);
    void OnRefreshed(GuildOperation operation);
    void TellOfChange();

    Ref<PagingView> contentPageScroller;
    Ref<SceneObject> upperButtonPanel;
    std::vector<Ref<Button>> tabs;
    std::string selectedTabSprite;
    std::string normalTabSprite;
    Ref<SceneObject> bulletPanel;
    Ref<Button> backButton;
    Ref<Button> refreshAllButton;
    std::vector<Ref<BaseDialog>> pageTemplates;

    std::vector<Page> m_pages;
    Membership m_membership;
    int m_sidePage = -1;     // -1: none is open
    int m_pageToReturn = 0;  // from there
    std::shared_ptr<PublicGuildProfileModel> m_viewedGuild;
    // What the player has filled in on side pages stays as long as the hub is open.
    std::shared_ptr<GuildServerModel> m_newGuild;
    WorkerRequestDialog::SortType m_wishOrder = WorkerRequestDialog::SortType::Investment;
    IntervalTimer m_timer{REFRESH_INTERVAL};
};

}  // namespace wendlow
