#include "ui/shell/Announcements.h"

#include <algorithm>
#include <utility>

namespace wendlow {

bool Announcements::IsEmpty() const {
    return std::none_of(m_waiting.begin(), m_waiting.begin() + static_cast<size_t>(FIRST_OFFER),
                        [](const Show& show) { return bool(show); });
}

void Announcements::Update(bool isPlayerFree, float deltaTime) {
    m_freeTime = isPlayerFree ? m_freeTime + deltaTime : 0;
    ShowNext();
}

void Announcements::ShowNext() {
    for (size_t kind = 0; kind < m_waiting.size() && m_freeTime >= GetPause(static_cast<Announcement>(kind)); ++kind)
        if (const Show show = std::exchange(m_waiting[kind], {}); show && show())
            return;
}

}  // namespace wendlow
