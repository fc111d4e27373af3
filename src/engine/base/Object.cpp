#include "engine/base/Object.h"

namespace wendlow {

Object::~Object() {
    if (!m_mark)
        return;
    m_mark->object = nullptr;
    if (--m_mark->count == 0)
        delete m_mark;
}

LifeMark* Object::GetLifeMark() const {
    if (!m_mark)
        m_mark = new LifeMark{const_cast<Object*>(this), 1};
    return m_mark;
}

}  // namespace wendlow
