#include "ui/shell/Announcements.h"

#include <algorithm>
#include <utility>

namespace wendlow {

bool Announcements::IsEmpty() const {
    return std::ranges::none_of(m_waiting, [](const Show& show) { return bool(show); });
}

void Announcements::Update(bool isPlayerFree, float deltaTime) {
    m_freeTime = isPlayerFree ? m_freeTime + deltaTime : 0;
    if (m_freeTime >= PAUSE)
        ShowNext();
}

void Announcements::ShowNext() {
    for (Show& waiting : m_waiting)
        if (const Show show = std::exchange(waiting, {}); show && show())
            return;
}

}  // namespace wendlow
