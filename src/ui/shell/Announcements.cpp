/*
 * Holds back one waiting callback per kind and calls the first that is due, in the order of the
 * enum. Update keeps the clocks, and then ShowNext asks IsTimeFor about the pause and MayCome
 * about the limits of the visit.
 */
#include "ui/shell/Announcements.h"

#include <utility>

namespace wendlow {

bool Announcements::IsEmpty() const {
    for (size_t kind = 0; kind < static_cast<size_t>(FIRST_OFFER); ++kind)
        if (m_waiting[kind] && MayCome(static_cast<Announcement>(kind)))
            return false;
    return true;
}

bool Announcements::MayCome(Announcement kind) const {
    switch (kind) {
        case Announcement::Gift:
        case Announcement::Calendar:
            return !m_isGreeted;
        case Announcement::Sale:
            return !m_isGreeted && !m_isTaught;
        default:
            return true;
    }
}

void Announcements::Update(bool isPlayerFree, bool isTouched, bool isTaught, float deltaTime) {
    // Stays set until BeginVisit, so one lesson rules out a sale for the rest of the visit.
    m_isTaught |= isTaught;
    m_freeTime = isPlayerFree ? m_freeTime + deltaTime : 0;
    m_untouchedTime = isTouched ? 0 : m_untouchedTime + deltaTime;
    if (!isTouched)  // the finger is about to choose something itself
        ShowNext();
}

bool Announcements::IsTimeFor(Announcement kind) const {
    return kind < FIRST_OFFER ? m_freeTime >= PAUSE
                              : m_freeTime >= PAUSE_BEFORE_OFFER && m_untouchedTime >= PAUSE_AFTER_TOUCH;
}

void Announcements::ShowNext() {
    // Stopping at the first kind that is not due loses nothing, since the longer waits stand last.
    // After 3 free seconds a gift is due, but no offer.
    for (size_t i = 0; i < m_waiting.size() && IsTimeFor(static_cast<Announcement>(i)); ++i) {
        const auto kind = static_cast<Announcement>(i);
        if (!m_waiting[i] || !MayCome(kind))
            continue;
        // The slot is emptied before the call, so an announcement of the same kind added by show()
        // is kept. If show() returns false, the next kind gets its turn.
        if (const Show show = std::exchange(m_waiting[i], {}); show()) {
            m_isGreeted |= kind >= Announcement::Gift;
            return;
        }
    }
}

}  // namespace wendlow
