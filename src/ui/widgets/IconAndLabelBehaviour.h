#pragma once

#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

// An icon beside a text. The icon can pulse. Parts that a view lacks are passed over.
class IconAndLabelBehaviour : public Component {
public:
    Image* GetIcon() const { return icon; }
    const Sprite* GetIconSprite() const { return icon ? icon->GetSprite() : nullptr; }
    void SetIconSprite(const Sprite* sprite);
    const std::string& GetLabelText() const;
    void SetLabelText(std::string_view text);
    Color GetLabelColor() const { return label ? label->GetColor() : Color(); }
    void SetLabelColor(Color color);
    void Populate(const Sprite* sprite, std::string_view text);

    void SetTweenIcon(bool value) { tweenIcon = value; }
    // Grows and shrinks back, if the icon is to do so.
    void TweenIcon();

    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(IconAndLabelBehaviour, (Component),
                     (icon, label, tweenIcon, iconTweenType, iconTweenScale, iconTweenTime))

    OptionalRef<Image> icon;
    OptionalRef<Label> label;
    bool tweenIcon = false;
    Ease iconTweenType = Ease::OutQuad;
    float iconTweenScale = 1;
    float iconTweenTime = 1;

private:
    void RestoreIcon();

    Vec2 m_iconOriginalScale{1, 1};
    Tween m_iconTween;
};

}  // namespace wendlow
