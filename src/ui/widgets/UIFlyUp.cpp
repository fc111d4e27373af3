#include "ui/widgets/UIFlyUp.h"

#include <algorithm>

#include "core/device/QualitySettingsHelper.h"
#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"

namespace wendlow {

WENDLOW_REGISTER(UIFlyUp)

UIFlyUp* UIFlyUp::CreateAndAttachBonus(SceneObject* parent, const Options& options, std::string_view templateName) {
    if (templateName.empty()) {
        Log::Warning("Cannot create a fly-up; template name is empty.");
        return nullptr;
    }
    SceneObject* object = AssetPoolManager::instance().LoadAsset(templateName, parent);
    UIFlyUp* flyUp = object ? object->GetComponent<UIFlyUp>() : nullptr;
    if (flyUp)
        flyUp->Animate(options);
    else if (object)
        Log::Warning("Cannot animate " + std::string(templateName) + "; it has no UIFlyUp component.");
    return flyUp;
}

void UIFlyUp::Animate(const Options& options) {
    m_initialOffset = KeepInside(options.offset);
    if (textLabel) {
        textLabel->SetText(options.text);
        textLabel->SetColor(options.textColor);
    }
    if (icon) {
        icon->SetSprite(options.iconSprite);
        icon->GetObject().SetActive(options.iconSprite != nullptr);
    }
    Rise(0);
    Tween::Value(GetObject(), 0, 1, animationTime, [this](float share) { Rise(share); })
        .SetDelay(options.delay)
        .OnComplete([this] { AssetPoolManager::instance().ReleaseAsset(&GetObject()); });
}

// All the way up.
Vec2 UIFlyUp::KeepInside(Vec2 offset) const {
    const Canvas* canvas = Canvas::Of(GetObject());
    if (!canvas || !containerTransform)
        return offset;
    const Matrix toPlace = canvas->GetView().Inverse();
    const Vec2 reach = containerTransform->GetRect().GetSize() / 2;
    const Vec2 low = GetRect().WorldToLocal(toPlace.Apply({})) + reach;
    const Vec2 high = GetRect().WorldToLocal(toPlace.Apply(Display::GetSize())) - reach - delta;
    return {std::clamp(offset.x, low.x, std::max(low.x, high.x)), std::clamp(offset.y, low.y, std::max(low.y, high.y))};
}

void UIFlyUp::Rise(float share) {
    if (containerTransform)
        containerTransform->GetRect().SetAnchoredPosition(m_initialOffset + delta * share);
    if (alphaCanvasGroup && !QualitySettingsHelper::IsLowEndDevice())
        alphaCanvasGroup->SetAlpha(1 - share);
}

void UIFlyUp::AssetPoolRelease() {
    Tween::CancelAll(GetObject());
    GetRect().SetAnchoredPosition({});
    m_initialOffset = {};
    Rise(0);
}

}  // namespace wendlow
