/*
 * Builds and steers a row of pages in one scroller, where a page's place in m_pages is also its
 * page number. Populate chooses the pages from a snapshot of the player's membership, and OnTick
 * has them built anew once that snapshot no longer holds. At most one side page is added at the
 * end; leaving it closes it. Requests go through GuildManager, whose events return to handlers
 * that first check what the hub is waiting for. RefreshHead brings title, icon, buttons and tabs
 * in line with the page in front.
 */
#include "social/guilds/views/GuildPaginationDialog.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "social/chat/ChatManager.h"
#include "social/chat/views/ChatDialog.h"
#include "social/guilds/views/CreateGuildDialog.h"
#include "social/guilds/views/GuildApplicationsDialog.h"
#include "social/guilds/views/GuildCosmeticsDialog.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildHomeDialog.h"
#include "social/guilds/views/GuildInvitesDialog.h"
#include "social/guilds/views/GuildPlayerSearchDialog.h"
#include "social/guilds/views/GuildPopUp.h"
#include "social/guilds/views/GuildSearchDialog.h"
#include "social/profiles/ProfileDialogs.h"
#include "social/trade/TradeManager.h"
#include "ui/shell/DialogHelper.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

WENDLOW_REGISTER(GuildPaginationDialog)
WENDLOW_METHOD(GuildPaginationDialog, OnGuildInvitesButtonClicked)
WENDLOW_METHOD(GuildPaginationDialog, OnCreateGuildButtonClicked)
WENDLOW_METHOD(GuildPaginationDialog, OnBackButtonClick)
WENDLOW_METHOD(GuildPaginationDialog, OnRefreshAllButtonClick)

namespace {

template <class T>
std::string GetPageTitle(const TextReplacements& replacements = {}) {
    // The text is looked up by the type's reflected name, so renaming a page class also affects
    // its title.
    return LocalizationManager::instance().GetPrefixedText("DialogTitle_", Type::Of<T>().GetName(), replacements);
}

}  // namespace

void GuildPaginationDialog::OnCreated() {
    GuildRequestDialog::OnCreated();
    // The page is looked up at the click instead of being captured, because Populate replaces the
    // contents of m_pages.
    for (size_t i = 0; i < tabs.size(); ++i)
        tabs[i]->onClick.Add([this, i] { ShowPage(m_pages[i].dialog); });
    contentPageScroller->onPageChangeEnd.Add([this](int) { OnPageShown(); });
    connections += GuildManager::onGetGuildProfileModelSuccessEvent.Subscribe(
        [this](const std::shared_ptr<PublicGuildProfileModel>& guild) { OnGuildProfile(guild); });
    connections += GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([this](bool) {
        TellOfChange();
        OnRefreshed(GuildOperation::GetCurrentPlayerGuild);
    });
    connections +=
        GuildManager::onGuildModelCreatedSuccessEvent.Subscribe([this](bool, bool, bool, bool) { TellOfChange(); });
    connections += GuildManager::onGetPlayerMembershipOpportunitiesSuccessEvent.Subscribe(
        [this] { OnRefreshed(GuildOperation::GetPlayerMembershipOpportunities); });
    // A page that has nothing to show closes itself; the hub goes with it.
    connections += OnDialogClosed.Subscribe([this](BaseDialog& dialog) {
        if (&dialog != this && dialog.GetObject().IsDescendantOf(GetObject()))
            Close();
    });
}

// What the manager knows is shown at once; meanwhile it asks for what is new.
void GuildPaginationDialog::OnStarted() {
    GuildRequestDialog::OnStarted();
    GuildManager::instance().QueueGetCurrentPlayerGuildRequest();
    GuildManager::instance().QueueGetPlayerMembershipOpportunitiesRequest();
}

GuildPaginationDialog::Membership GuildPaginationDialog::GetMembership() {
    const GuildManager& guilds = GuildManager::instance();
    return {guilds.GetGuildEntityId(), guilds.IsAdminOfGuild()};
}

void GuildPaginationDialog::Populate() {
    // The old pages go first, and with them everything that refers to them: the side page's index
    // and the viewed guild.
    contentPageScroller->GetContent()->DestroyChildrenNow();
    m_pages.clear();
    m_sidePage = -1;
    m_viewedGuild = nullptr;
    // The snapshot is taken before any page is added, since AddPagesForMember and GetStartPage
    // read it.
    m_membership = GetMembership();
    if (m_membership.guildId.empty())
        AddPagesForGuest();
    else
        AddPagesForMember();
    contentPageScroller->SetPage(GetStartPage(), false);
    RefreshHead();
}

// Pages

template <class T>
T* GuildPaginationDialog::AddPage(std::string title, int tab) {
    auto* frame = ViewLibrary::Create<BaseDialogFrame>("GuildPageFrame", nullptr);
    const auto isWanted = [](const Ref<BaseDialog>& pattern) { return Type::Of(*pattern).IsKindOf<T>(); };
    // The result is dereferenced directly, so pageTemplates must hold a pattern for every T that
    // is used here.
    const BaseDialog& pattern = **std::ranges::find_if(pageTemplates, isWanted);
    T* page = dynamic_cast<T*>(ViewLibrary::Copy(pattern, &frame->GetObject()));
    frame->Populate(page);
    contentPageScroller->AddPage(frame->GetObject());
    // The scroller and m_pages grow together. Their order has to stay the same, because indexes
    // are used for both.
    m_pages.push_back({page, &frame->GetObject(), std::move(title), tab});
    return page;
}

template <class T>
T* GuildPaginationDialog::FindPage() const {
    // The first match wins, so a standing page is found before a side page of the same type.
    for (const Page& page : m_pages)
        if (T* found = dynamic_cast<T*>(page.dialog.Get()))
            return found;
    return nullptr;
}

void GuildPaginationDialog::AddPagesForGuest() {
    // The draft for a guild to be founded: the founding page starts from it, and CloseSidePage
    // writes the entries back into it.
    m_newGuild = std::make_shared<GuildServerModel>(nullptr);
    m_newGuild->isPublic = true;
    m_newGuild->language = TextTable::GetLanguage();
    AddPage<GuildInvitesDialog>(GetPageTitle<GuildInvitesDialog>())->Populate();
    AddPage<GuildSearchDialog>(GetPageTitle<GuildSearchDialog>())->Populate();
}

void GuildPaginationDialog::AddPagesForMember() {
    const std::shared_ptr<GuildServerModel>& guild = GuildManager::instance().GetGuildServerModel();
    auto* chat = AddPage<ChatDialog>(guild->name, 0);
    chat->viewPlayerProfileCallback = [this](const std::shared_ptr<GuildMemberModel>& member) {
        ViewPlayerProfile(member);
    };
    // The home page is searched for when a player is muted, because it is added only after the
    // chat.
    chat->mutePlayerCallback = [this](const std::string&) { FindPage<GuildHomeDialog>()->PopulatePlayerList(); };
    chat->Populate({[this] { OpenWorkerRequestDialog(); }});
    AddPage<GuildHomeDialog>(guild->name, 1)->Populate(guild);
    // The tab numbers match the pages' indexes, as a click on tab i shows m_pages[i]. An ordinary
    // member has pages 0 and 1; an admin has 0 to 5.
    if (!m_membership.isAdmin)
        return;
    AddPage<GuildApplicationsDialog>(GetPageTitle<GuildApplicationsDialog>(), 2)->Populate();
    AddPage<GuildPlayerSearchDialog>(GetPageTitle<GuildPlayerSearchDialog>(), 3)->RefreshPlayerEntries();
    AddPage<GuildCosmeticsDialog>(GetPageTitle<GuildCosmeticsDialog>(), 4)->Populate([this] { RefreshHead(); });
    AddPage<CreateGuildDialog>(guild->name, 5)->Populate(*guild);
}

// Where something waits for the player.
int GuildPaginationDialog::GetStartPage() const {
    // For a guest, 1 is the search. For a member, 0 is the chat and 2 the applications. These
    // numbers depend on the order in which the pages are added.
    if (m_membership.guildId.empty())
        return 1;
    return GuildApplicationsDialog::GetGuildApplications().empty() ? 0 : 2;
}

void GuildPaginationDialog::ShowPage(const BaseDialog* page, bool animate) {
    // A page that isn't in the list leaves the scroller where it is.
    const auto place = std::ranges::find(m_pages, page, [](const Page& other) { return other.dialog.Get(); });
    if (place == m_pages.end())
        return;
    contentPageScroller->SetPage(static_cast<int>(place - m_pages.begin()), animate);
    RefreshHead();
}

template <class T>
T* GuildPaginationDialog::OpenSidePage(std::string title) {
    // There is room for one side page; a second request gets null, which callers have to check.
    if (m_sidePage >= 0)
        return nullptr;
    m_pageToReturn = contentPageScroller->GetPage();
    // This is the index that AddPage is about to fill: with the two guest pages present, it is 2.
    // The caller still has to populate the page and show it.
    m_sidePage = static_cast<int>(m_pages.size());
    return AddPage<T>(std::move(title));
}

// Where the player came from: before a side page, and before the invitations; from another guild to the search. Null
// where the hub itself ends.
const BaseDialog* GuildPaginationDialog::GetPageBehind() const {
    if (m_sidePage >= 0 && m_viewedGuild)
        return FindPage<GuildSearchDialog>();
    if (m_sidePage >= 0)
        return m_pages[static_cast<size_t>(m_pageToReturn)].dialog;
    const BaseDialog* invites = FindPage<GuildInvitesDialog>();
    // A member has no invitations page, so their standing pages yield null here and the back
    // button is hidden.
    const bool isInFront = invites && m_pages[static_cast<size_t>(contentPageScroller->GetPage())].dialog == invites;
    return isInFront ? FindPage<GuildSearchDialog>() : nullptr;
}

void GuildPaginationDialog::OnBackButtonClick() {
    // This merely scrolls. The side page is closed by OnPageShown once the scroller has arrived,
    // which covers a swipe as well.
    if (const BaseDialog* page = GetPageBehind())
        ShowPage(page);
}

// The player has left the side page, by its button or by a swipe. If it still waits for an answer, it is shown again,
// because it has yet to tell how that went.
void GuildPaginationDialog::OnPageShown() {
    if (m_sidePage >= 0 && contentPageScroller->GetPage() != m_sidePage) {
        // The side page is the last entry as long as it is open, so back() refers to it.
        if (IsPageWaiting(m_pages.back()))
            return ShowPage(m_pages.back().dialog);
        CloseSidePage();
    }
    RefreshHead();
}

void GuildPaginationDialog::CloseSidePage() {
    const Page& page = m_pages.back();
    // Entries are read before the page is destroyed: the founding page's draft and the chosen sort
    // order are offered again when such a page is next opened.
    if (const auto* founding = dynamic_cast<const CreateGuildDialog*>(page.dialog.Get()))
        founding->KeepEntries(*m_newGuild);
    else if (const auto* wish = dynamic_cast<const WorkerRequestDialog*>(page.dialog.Get()))
        m_wishOrder = wish->GetSortType();
    // The reference to the page is valid until pop_back, so the object is destroyed first. Another
    // page is in front by now, so the scroller's current index still points into m_pages.
    page.object->DestroyNow();
    m_pages.pop_back();
    m_sidePage = -1;
    m_viewedGuild = nullptr;
}

// The frame speaks for the page in front.
void GuildPaginationDialog::RefreshHead() {
    // There must be at least one page, since the scroller's page number is used as an index
    // without a check.
    const int current = contentPageScroller->GetPage();
    const Page& page = m_pages[static_cast<size_t>(current)];
    const bool isAside = current == m_sidePage;
    SetTitleText(page.title);
    const SpriteManager& sprites = SpriteManager::instance();
    // Null for a page that isn't a GuildRequestDialog; such a page gets the plain background and
    // the default tab sprite.
    const auto* asking = dynamic_cast<const GuildRequestDialog*>(page.dialog.Get());
    if (auto* guildFrame = dynamic_cast<GuildDialogFrame*>(frame())) {
        guildFrame->SetGuildIcon(GuildPictures::GetPlaque(
            isAside && m_viewedGuild ? m_viewedGuild.get() : GuildManager::instance().GetGuildServerModel().get()));
        guildFrame->SetBackground(sprites.LoadPrefixedSpriteForCurrentGameMode(
            "Dialog_", asking ? asking->GetBackgroundFrameSprite() : "Background"));
    }
    SetActive(upperButtonPanel, !m_membership.guildId.empty() && !isAside);
    const BaseDialog* behind = GetPageBehind();
    // While a side page is open but the player has just swiped back, the page behind is already
    // the one in front, and the button would lead nowhere.
    SetActive(backButton, behind && behind != page.dialog);
    // Guests keep the bullets even beside a side page; members lose them there.
    SetActive(bulletPanel, !isAside || m_membership.guildId.empty());
    SetActive(refreshAllButton, !isAside);
    const std::string& selected =
        asking && !asking->GetTabSprite().empty() ? asking->GetTabSprite() : selectedTabSprite;
    for (size_t i = 0; i < tabs.size(); ++i) {
        // With two pages, tabs 0 and 1 remain. A page whose tab is -1 matches none, so no tab
        // looks selected.
        SetActive(tabs[i], i < m_pages.size());
        SetSprite(tabs[i]->GetObject().GetComponent<Image>(),
                  sprites.LoadSprite(page.tab == static_cast<int>(i) ? selected : normalTabSprite));
    }
}

// Ways aside

void GuildPaginationDialog::OnGuildInvitesButtonClicked() {
    if (!IsWaiting())
        ShowPage(FindPage<GuildInvitesDialog>());
}

void GuildPaginationDialog::OnCreateGuildButtonClicked() {
    if (IsWaiting())
        return;
    if (auto* page = OpenSidePage<CreateGuildDialog>(GetPageTitle<CreateGuildDialog>())) {
        // A look at a guild that failed can leave this set. The founding page would then be taken
        // for that guild's page and show its plaque.
        m_viewedGuild = nullptr;
        page->Populate(*m_newGuild);
        ShowPage(page);
    }
}

void GuildPaginationDialog::ViewGuild(const std::shared_ptr<PublicGuildProfileModel>& guild) {
    if (IsWaiting() || m_sidePage >= 0)
        return;
    // The chosen guild is kept before the answer arrives, so that OnGuildProfile can compare its
    // id and name it if it no longer exists.
    m_viewedGuild = guild;
    GuildManager::instance().QueueGetGuildProfileRequest(guild->GetGuild());
    WaitFor("GuildListEntryCell", GuildOperation::GetGuildProfile);
    HideContentPanel(false);  // the other guilds stay in sight
}

void GuildPaginationDialog::OnGuildProfile(const std::shared_ptr<PublicGuildProfileModel>& guild) {
    // The event is shared, so answers that the hub didn't ask for are dropped here.
    if (!IsWaitingFor("GuildListEntryCell"))
        return;
    if (!guild)
        return Finish("GuildPaginationDialog_GuildIsGone", {{"name", m_viewedGuild->name}});
    // An answer about a different guild is ignored, and the wait for the chosen one goes on.
    if (guild->entityId != m_viewedGuild->entityId)
        return;
    ClearRequestState();
    // The fetched profile replaces the list's one, so that the head and the page show the same
    // data.
    m_viewedGuild = guild;
    if (auto* page = OpenSidePage<GuildHomeDialog>(guild->name)) {
        page->Populate(guild);
        ShowPage(page);
    }
}

void GuildPaginationDialog::ViewPlayerProfile(const std::shared_ptr<GuildMemberModel>& member) {
    if (!member)
        return;
    const std::string playerId = member->playFabId();
    // Until trading is unlocked there is no profile dialog; the member's row on the home page is
    // shown instead.
    if (TradeManager::instance().IsEnabledAndUnlocked()) {
        PlayerProfileDialogOptions options;
        options.guildMemberModel = member;
        options.useLocalPlayer = playerId == PlayFabManager::instance().playFabId;
        options.loadGuildDialogOnCosmeticsScreenClosed = true;
        DialogHelper::DisplayPlayerProfileDialog(options, false);
    } else if (auto* home = FindPage<GuildHomeDialog>()) {
        ShowPage(home);
        home->ScrollToPlayerCell(playerId);
    }
}

void GuildPaginationDialog::OpenWorkerRequestDialog() {
    const TradeManager& trade = TradeManager::instance();
    if (!trade.IsEnabledAndUnlocked())
        return;
    auto* page =
        OpenSidePage<WorkerRequestDialog>(GetPageTitle<WorkerRequestDialog>(WorkerRequestDialog::DescribeAmounts()));
    // Null means that another side page is already open, which is left as it is.
    if (!page)
        return;
    page->Populate({WorkerRequestDialog::GetRequestableWorkers(),
                    [this](const TradeRequestModel& request) {
                        ChatManager::instance().SendTradeRequestMessage(request);
                        // Going back also closes the page through OnPageShown, which keeps the
                        // sort order for the next request.
                        OnBackButtonClick();
                    },
                    [this] { OnBackButtonClick(); }, m_wishOrder});
    ShowPage(page);
}

// What changes by itself

void GuildPaginationDialog::OnTick(float deltaTime) {
    // Until Populate has run there is no membership to compare with.
    if (m_pages.empty())
        return;
    // Populate destroys the pages, so it is put off while the hub or one of them waits for an
    // answer. The comparison is repeated on each tick, so the change isn't lost.
    if (m_membership != GetMembership() && !IsWaiting() && std::ranges::none_of(m_pages, &IsPageWaiting))
        Populate();
    if (m_timer.Passes(deltaTime)) {
        const GuildManager& guilds = GuildManager::instance();
        // A refresh sends both requests, so the button needs both to be possible. This is polled
        // because it can change as time passes.
        SetInteractable(refreshAllButton, guilds.CanSend(GuildOperation::GetCurrentPlayerGuild) &&
                                              guilds.CanSend(GuildOperation::GetPlayerMembershipOpportunities));
    }
}

// Whether the page still waits for an answer that it has to tell.
bool GuildPaginationDialog::IsPageWaiting(const Page& page) {
    const auto* asking = dynamic_cast<const GuildRequestDialog*>(page.dialog.Get());
    return asking && asking->IsWaiting();
}

// First the guild, then the invitations, then whom the page in front has found.
void GuildPaginationDialog::OnRefreshAllButtonClick() {
    if (IsWaiting())
        return;
    GuildManager::instance().QueueGetCurrentPlayerGuildRequest();
    // The shared key marks the whole refresh; the operation tells which of its two steps is under
    // way.
    WaitFor("GuildPaginationDialog", GuildOperation::GetCurrentPlayerGuild);
}

void GuildPaginationDialog::OnRefreshed(GuildOperation operation) {
    // OnStarted queues the same requests without waiting, so their answers end here unless a
    // refresh awaits that very operation.
    if (!IsWaitingFor("GuildPaginationDialog") || operation != GetAwaitedOperation())
        return;
    if (operation == GuildOperation::GetCurrentPlayerGuild) {
        GuildManager::instance().QueueGetPlayerMembershipOpportunitiesRequest();
        return WaitFor("GuildPaginationDialog", GuildOperation::GetPlayerMembershipOpportunities);
    }
    ClearRequestState();
    BaseDialog* page = m_pages[static_cast<size_t>(contentPageScroller->GetPage())].dialog;
    // The search pages hold results of their own, which are fetched again when one of them is in
    // front.
    if (auto* guilds = dynamic_cast<GuildSearchDialog*>(page))
        guilds->RefreshGuildEntries();
    else if (auto* players = dynamic_cast<GuildPlayerSearchDialog*>(page))
        players->RefreshPlayerEntries();
}

// Tells that a guild has let the player in or removed them, when they ask for news; that their own was founded, as soon
// as it is known. What the player did is told by the page where it was done.
void GuildPaginationDialog::TellOfChange() {
    GuildManager& guilds = GuildManager::instance();
    if (!guilds.IsGuildUnseen())
        return;
    // The former name is read before the new state is marked as seen, because a player who was
    // removed is told which guild they were in.
    const std::string formerName = guilds.GetSeenGuildName();
    guilds.MarkGuildAsSeen();
    // The change has been marked as seen by now, so one that a page made itself isn't announced
    // later either.
    const bool isOwnDoing = std::ranges::any_of(m_pages, [](const Page& page) {
        const auto* asking = dynamic_cast<const GuildRequestDialog*>(page.dialog.Get());
        return asking && asking->IsChangingGuild();
    });
    if (isOwnDoing)
        return;
    const bool isMember = guilds.BelongsToGuild();
    const bool isFounder = guilds.IsAdminOfGuild();
    // An admin is told at once, others during a refresh. For a removed player isMember is false,
    // which selects "RemoveFromGuild" and the former name.
    if (isFounder || IsWaitingFor("GuildPaginationDialog"))
        DialogHelper::DisplayGuildAlertDialog(isFounder  ? "CreateGuildDialog_GuildCreated_Success"
                                              : isMember ? "AcceptedByGuild"
                                                         : "RemoveFromGuild",
                                              {{"name", isMember ? guilds.GetGuildServerModel()->name : formerName}});
}

}  // namespace wendlow
