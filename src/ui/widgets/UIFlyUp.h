#pragma once

#include <string>

#include "content/assets/AssetPoolManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class CanvasGroup;

// A short text with an icon that rises and fades: "+1 level". It stays inside the picture, and goes back to its pool by
// itself.
class UIFlyUp : public Component, public IAssetPoolable {
public:
    struct Options {
        std::string text;
        Color textColor;
        const Sprite* iconSprite = nullptr;
        float delay = 0;
        Vec2 offset;
    };

    // At the end of the parent's children. Null, with a warning, when the template has no fly-up.
    static UIFlyUp* CreateAndAttachBonus(SceneObject* parent, const Options& options, std::string_view templateName);
    void Animate(const Options& options);

    void AssetPoolRelease() override;

private:
    WENDLOW_DESCRIBE(UIFlyUp, (Component),
                     (textLabel, icon, containerTransform, alphaCanvasGroup, animationTime, delta))
    Vec2 KeepInside(Vec2 offset) const;
    void Rise(float share);

    Ref<Label> textLabel;
    OptionalRef<Image> icon;
    Ref<SceneObject> containerTransform;
    OptionalRef<CanvasGroup> alphaCanvasGroup;
    float animationTime = 1.2f;
    Vec2 delta{0, 160};
    Vec2 m_initialOffset;
};

}  // namespace wendlow
