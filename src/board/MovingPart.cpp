#include "board/MovingPart.h"

#include <cmath>
#include <numbers>

#include "engine/graphics/SpriteAtlas.h"
#include "engine/motion/Ornaments.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(PartMotion)
WENDLOW_REGISTER(MovingPart)

void MovingPart::Configure(PartMotion newMotion, float newSeconds, float newAmount, float newDelay) {
    motion = newMotion;
    seconds = newSeconds;
    amount = newAmount;
    m_time = delay = newDelay;
    m_home = GetRect().GetAnchoredPosition();
}

void MovingPart::OnCreated() {
    m_home = GetRect().GetAnchoredPosition();
    m_fullColor = color;
    m_time = delay;
    for (const std::string& frame : frames)
        m_frames.push_back(SpriteAtlas::Get(frame));
}

void MovingPart::OnTick(float deltaTime) {
    m_time += deltaTime;
    if (!Ornaments::MoveNow())
        return;
    if (!m_frames.empty())
        ShowFrame();
    if (seconds > 0) {
        const double rounds = m_time / seconds;
        Move(static_cast<float>(rounds - std::floor(rounds)));
    }
}

void MovingPart::ShowFrame() {
    const auto frame = static_cast<size_t>(m_time / frameTime) % m_frames.size();
    if (GetSprite() != m_frames[frame])
        SetSprite(m_frames[frame]);
}

void MovingPart::Move(float share) {
    const float angle = 2 * std::numbers::pi_v<float> * share;
    RectTransform& rect = GetRect();
    switch (motion) {
        case PartMotion::Wave:
            break;
        case PartMotion::Spin:
            rect.SetRotation(-amount * share);
            break;
        case PartMotion::Sway:
            rect.SetRotation(amount * std::sin(angle));
            break;
        case PartMotion::Rise:
            rect.SetAnchoredPosition(m_home + Vec2{0, amount * share});
            rect.SetScale(1 + share / 2);
            SetColor(m_fullColor.WithAlpha(static_cast<float>(m_fullColor.a) / 255 * (1 - share)));
            break;
        case PartMotion::Fly:
            rect.SetAnchoredPosition(m_home + Vec2{amount * std::sin(angle), amount * 0.3f * std::sin(2 * angle)});
            rect.SetScale({std::cos(angle) < 0 ? -1.f : 1.f, 1.f});
            break;
        case PartMotion::Pulse:
            // 1 means from nothing to full and back, less a growing and shrinking around the full size.
            rect.SetScale(amount < 1 ? 1 + amount * std::sin(angle) : (1 - std::cos(angle)) / 2);
            break;
        case PartMotion::Drift:
            // In whole pixels, so that wide clouds aren't painted again for less.
            rect.SetAnchoredPosition(m_home + Vec2{std::round(amount * share / 2) * 2, 0});
            break;
    }
}

}  // namespace wendlow
