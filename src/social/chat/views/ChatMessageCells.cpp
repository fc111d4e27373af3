#include "social/chat/views/ChatMessageCells.h"

#include <algorithm>

#include "backend/publisher/HalvestaManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "social/chat/ChatManager.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/views/GuildDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(BaseChatMessageCell)
WENDLOW_REGISTER(ChatMessageCell)
WENDLOW_REGISTER(ChatMessageCellLayout)
WENDLOW_METHOD(BaseChatMessageCell, OnClick)

namespace {

constexpr float MARGIN = 100;       // around the visible part, in which cells are made already
constexpr float AT_END = 60;        // from the end of the list: still reading the newest
constexpr float LINE_HEIGHT = 46;   // for guesses
constexpr size_t LINE_LENGTH = 32;  // in bytes

}  // namespace

// --- Cells

std::shared_ptr<GuildMemberModel> BaseChatMessageCell::GetSender() const {
    const auto& guild = GuildManager::instance().GetGuildServerModel();
    return guild && data ? guild->GetMembersById().Get(data->playfabID) : nullptr;
}

void BaseChatMessageCell::Refresh() {
    if (!data)
        return;
    SetText(timeStampText, data->LocalizeAge());
    if (data->Has(ChatMessageFlags::System))
        return;
    SetText(senderNameText, data->GetSenderName());
    const std::shared_ptr<GuildMemberModel> sender = GetSender();
    SetSprite(plaqueImage, GuildPictures::GetPlaque(sender ? sender->profile.get() : nullptr, data->playfabID));
}

void BaseChatMessageCell::OnClick() {
    OpenPopUp({});
}

void BaseChatMessageCell::OpenPopUp(std::string headerText) const {
    const auto* list = GetObject().GetComponentInParent<ChatMessageCellLayout>();
    if (!data || !list || data->Has(ChatMessageFlags::System))
        return;
    GuildPopUpOptionCellLayout::Options options;
    options.headerText = std::move(headerText);
    const auto add = [&](GuildPopUpOption option, std::function<void()> action) {
        options.popUpOptions.push_back(std::make_shared<GuildPopUpOptionCellData>(option, std::move(action)));
    };
    if (const std::shared_ptr<GuildMemberModel> sender = GetSender(); sender && list->viewPlayerProfileCallback)
        add(GuildPopUpOption::ViewProfile, [sender, view = list->viewPlayerProfileCallback] { view(sender); });
    if (!data->Has(ChatMessageFlags::TradeRequest)) {
        if (data->IsOwn()) {
            add(GuildPopUpOption::DeleteMessage, [message = data] { ChatManager::instance().HideMessage(*message); });
        } else {
            add(GuildPopUpOption::MuteUser, [id = data->playfabID, onMuted = list->mutePlayerCallback] {
                ChatManager::instance().MuteChatUser(id);
                if (onMuted)
                    onMuted(id);
            });
            add(GuildPopUpOption::ReportPlayer, &HalvestaManager::OpenSupport);
        }
    }
    GuildPopUpOptionCellLayout::Toggle(*this, data->GetId(), std::move(options), *popUpAnchorTransform);
}

void ChatMessageCell::Populate(std::shared_ptr<ChatMessageModel> cellData) {
    BaseChatMessageCell::Populate(std::move(cellData));
    SetText(messageText, data->GetShownText());
    Refresh();
}

// --- The list

BaseChatMessageCell* ChatMessageCellLayout::GetTemplate(const ChatMessageModel& message) const {
    return message.Has(ChatMessageFlags::System)         ? systemMessageCellTemplate
           : message.Has(ChatMessageFlags::TradeRequest) ? tradeRequestChatMessageCellTemplate
           : message.IsOwn()                             ? ownMessageCellTemplate
                                                         : chatMessageCellTemplate;
}

float ChatMessageCellLayout::GuessHeight(const ChatMessageModel& message) {
    if (message.Has(ChatMessageFlags::TradeRequest))
        return 300;
    return 96 + LINE_HEIGHT * static_cast<float>(message.msg.size() / LINE_LENGTH + 1);
}

void ChatMessageCellLayout::ShowMessages(const std::deque<Message>& messages) {
    // What the player reads stays where it is.
    const float below = -scrollView->GetContent()->GetRect().GetAnchoredPosition().y;
    const auto isAnchor = [&, offset = 0.0f](const Row& row) mutable {
        offset += row.height + spacing;
        return offset > below;
    };
    const auto anchor = std::find_if(m_rows.rbegin(), m_rows.rend(), isAnchor);
    const int64_t anchorNumber = below > AT_END && anchor != m_rows.rend() ? anchor->message->number : 0;
    const auto measureBehindAnchor = [&] {
        float height = 0;
        for (auto row = m_rows.rbegin(); row != m_rows.rend() && row->message->number > anchorNumber; ++row)
            height += row->height + spacing;
        return height;
    };
    const float heightBefore = anchorNumber ? measureBehindAnchor() : 0;

    std::vector<Row> rows;
    rows.reserve(messages.size());
    auto old = m_rows.begin();
    for (const Message& message : messages) {
        if (message->Has(ChatMessageFlags::Hidden))
            continue;
        while (old != m_rows.end() && old->message->number < message->number)
            ReleaseCell(*old++);
        if (old != m_rows.end() && old->message == message)
            rows.push_back(std::move(*old++));
        else
            rows.push_back({message, GuessHeight(*message), nullptr});
    }
    while (old != m_rows.end())
        ReleaseCell(*old++);
    m_rows = std::move(rows);
    for (const Row& row : m_rows)
        if (row.cell)
            row.cell->Refresh();
    SetContentHeight();
    if (anchorNumber)
        ShiftContent(measureBehindAnchor() - heightBefore);
    else
        ScrollToEnd();
}

void ChatMessageCellLayout::ScrollToEnd() {
    scrollView->StopMovement();
    scrollView->GetContent()->GetRect().SetAnchoredPosition({});
}

std::vector<BaseChatMessageCell*> ChatMessageCellLayout::GetCells() const {
    std::vector<BaseChatMessageCell*> cells;
    for (auto row = m_rows.rbegin(); row != m_rows.rend(); ++row)
        if (row->cell)
            cells.push_back(row->cell);
    return cells;
}

// The content is at least as high as the view, so that few messages stand at the bottom, too.
void ChatMessageCellLayout::SetContentHeight() {
    float height = 0;
    for (const Row& row : m_rows)
        height += row.height + spacing;
    scrollView->GetContent()->GetRect().SetOwnSize(1,
                                                   std::max(height, scrollView->GetViewport().GetRect().GetSize().y));
}

void ChatMessageCellLayout::ShiftContent(float distance) {
    RectTransform& content = scrollView->GetContent()->GetRect();
    content.SetAnchoredPosition(content.GetAnchoredPosition() - Vec2{0, distance});
}

void ChatMessageCellLayout::ReleaseCell(Row& row) {
    if (!row.cell)
        return;
    row.cell->GetObject().SetActive(false);
    m_freeCells.push_back({GetTemplate(*row.message), row.cell});
    row.cell = nullptr;
}

void ChatMessageCellLayout::ShowCell(Row& row) {
    const BaseChatMessageCell* cellTemplate = GetTemplate(*row.message);
    const auto free = std::ranges::find(m_freeCells, cellTemplate, &FreeCell::cellTemplate);
    if (free != m_freeCells.end()) {
        row.cell = free->cell;
        m_freeCells.erase(free);
    } else {
        row.cell = ViewLibrary::Copy(*cellTemplate, scrollView->GetContent());
    }
    row.cell->GetObject().SetActive(true);
    row.cell->Populate(row.message);
    Layout::Update();
    row.height = row.cell->GetRect().GetSize().y;
}

void ChatMessageCellLayout::OnLateTick(float deltaTime) {
    const float height = scrollView->GetViewport().GetRect().GetSize().y;
    if (m_rows.empty() || height <= 0)
        return;
    const float low = -scrollView->GetContent()->GetRect().GetAnchoredPosition().y;
    const auto isInSight = [&](const Row& row, float bottom) {
        return bottom + row.height > low - MARGIN && bottom < low + height + MARGIN;
    };
    float bottom = 0;
    for (auto row = m_rows.rbegin(); row != m_rows.rend(); bottom += row->height + spacing, ++row)
        if (!isInSight(*row, bottom))
            ReleaseCell(*row);

    bottom = 0;
    float shift = 0;  // of what stands above rows that turned out to be of another height
    bool hasChanged = false;
    for (auto row = m_rows.rbegin(); row != m_rows.rend() && bottom < low + height + MARGIN;
         bottom += row->height + spacing, ++row) {
        if (!isInSight(*row, bottom))
            continue;
        if (!row->cell) {
            const float guess = row->height;
            ShowCell(*row);
            hasChanged |= row->height != guess;
            if (bottom < low)
                shift += row->height - guess;
        }
        RectTransform& rect = row->cell->GetRect();
        rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, bottom});
    }
    if (hasChanged)
        SetContentHeight();
    if (shift != 0)
        ShiftContent(shift);
    if (m_refreshTimer.Passes(deltaTime))
        for (BaseChatMessageCell* cell : GetCells())
            cell->Refresh();
}

}  // namespace wendlow
