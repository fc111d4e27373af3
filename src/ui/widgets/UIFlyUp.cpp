#include "ui/widgets/UIFlyUp.h"

#include "core/device/QualitySettingsHelper.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

WENDLOW_REGISTER(UIFlyUp)

UIFlyUp* UIFlyUp::Create(SceneObject* parent, std::string_view templateName) {
    if (templateName.empty()) {
        Log::Warning("Cannot create a fly-up; template name is empty.");
        return nullptr;
    }
    SceneObject* object = AssetPoolManager::instance().LoadAsset(templateName, parent);
    UIFlyUp* flyUp = object ? object->GetComponent<UIFlyUp>() : nullptr;
    if (object && !flyUp)
        Log::Warning("Cannot animate " + std::string(templateName) + "; it has no UIFlyUp component.");
    return flyUp;
}

UIFlyUp* UIFlyUp::CreateAndAttachBonus(SceneObject* parent, const Options& options, std::string_view templateName) {
    UIFlyUp* flyUp = Create(parent, templateName);
    if (flyUp)
        flyUp->Animate(options);
    return flyUp;
}

UIFlyUp* UIFlyUp::CreateAndAttachBonus2(SceneObject* parent, const Options& options, std::string_view templateName) {
    constexpr float DURATION = 3;
    UIFlyUp* flyUp = Create(parent, templateName);
    if (!flyUp)
        return nullptr;
    flyUp->Fill(options);
    if (Animator* animator = flyUp->GetComponent<Animator>())
        animator->SetTrigger("FlyUp");
    AssetPoolManager& pools = AssetPoolManager::instance();
    flyUp->CallAfter(DURATION, [&pools, flyUp] { pools.ReleaseAsset(&flyUp->GetObject()); });
    return flyUp;
}

void UIFlyUp::Fill(const Options& options) {
    m_initialOffset = options.offset;
    if (textLabel) {
        textLabel->SetText(options.text);
        textLabel->SetColor(options.textColor);
    }
    if (icon) {
        icon->SetSprite(options.iconSprite);
        icon->GetObject().SetActive(options.iconSprite != nullptr);
    }
    Rise(0);
}

void UIFlyUp::Animate(const Options& options) {
    Fill(options);
    Tween::Value(GetObject(), 0, 1, animationTime, [this](float share) { Rise(share); })
        .SetDelay(options.delay)
        .OnComplete([this] { AssetPoolManager::instance().ReleaseAsset(&GetObject()); });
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
