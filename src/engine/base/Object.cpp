#include "engine/base/Object.h"

namespace wendlow {

Object::~Object() {
    Forget();
}

void Object::Forget() {
    LifeMark* mark = std::exchange(m_mark, nullptr);
    if (!mark)
        return;
    mark->object = nullptr;
    if (--mark->count == 0)
        delete mark;
}

LifeMark* Object::GetLifeMark() const {
    if (!m_mark)
        m_mark = new LifeMark{const_cast<Object*>(this), 1};
    return m_mark;
}

}  // namespace wendlow
