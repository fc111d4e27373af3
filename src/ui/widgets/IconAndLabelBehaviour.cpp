#include "ui/widgets/IconAndLabelBehaviour.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(IconAndLabelBehaviour)

void IconAndLabelBehaviour::OnCreated() {
    if (icon)
        m_iconOriginalScale = icon->GetRect().GetScale();
}

void IconAndLabelBehaviour::SetIconSprite(const Sprite* sprite) {
    if (icon)
        icon->SetSprite(sprite);
}

const std::string& IconAndLabelBehaviour::GetLabelText() const {
    static const std::string s_nothing;
    return label ? label->GetText() : s_nothing;
}

void IconAndLabelBehaviour::SetLabelText(std::string_view text) {
    if (label)
        label->SetText(text);
}

void IconAndLabelBehaviour::SetLabelColor(Color color) {
    if (label)
        label->SetColor(color);
}

void IconAndLabelBehaviour::Populate(const Sprite* sprite, std::string_view text) {
    SetIconSprite(sprite);
    SetLabelText(text);
}

void IconAndLabelBehaviour::TweenIcon() {
    if (!tweenIcon || !icon)
        return;
    m_iconTween.Cancel();
    RestoreIcon();
    m_iconTween = Tween::Scale(icon->GetObject(), iconTweenScale, iconTweenTime / 2)
                      .SetEase(iconTweenType)
                      .SetLoop(TweenLoop::PingPong, 2)
                      .SetRealTime()
                      .OnComplete([this] { RestoreIcon(); });
}

void IconAndLabelBehaviour::RestoreIcon() {
    if (icon)
        icon->GetRect().SetScale(m_iconOriginalScale);
}

}  // namespace wendlow
