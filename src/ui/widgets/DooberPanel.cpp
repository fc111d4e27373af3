#include "ui/widgets/DooberPanel.h"

#include "content/assets/AssetPoolManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

WENDLOW_REGISTER(Doober)
WENDLOW_REGISTER(DooberPanel)

const SceneObject* DooberPanel::FindDooberTarget(std::string_view dooberName) const {
    const SceneObject* root = &GetObject();
    while (root->GetParent())
        root = root->GetParent();
    for (const IDooberTarget* element : root->GetComponentsInChildren<IDooberTarget>())
        if (const SceneObject* target = element->TryGetDooberTarget(dooberName))
            return target;
    return nullptr;
}

void DooberPanel::AddDoobers(const DooberConfig& config) {
    const SceneObject* target = FindDooberTarget(config.name);
    if (!target) {
        Log::Warning("Cannot add generic doobers; target transform is null.");
        return;
    }
    if (!dooberTemplate || config.amount < 1 || QualitySettingsHelper::IsLowEndDevice())
        return;
    DooberConfig request = config;
    request.amount = std::min(config.amount, static_cast<int>(MAX_DOOBERS));
    StartRoutine(SpawnDoobers(request, config.origin ? GetPositionRelative(*config.origin) : Vec2(), target));
}

Routine DooberPanel::SpawnDoobers(DooberConfig config, Vec2 origin, Ref<const SceneObject> target) {
    const Doober& options = *dooberTemplate;
    const float pause = options.spawnTime / static_cast<float>(config.amount);
    float delay = config.simplifiedAnimation ? 0 : options.tweenDelay + options.tweenToPositionTime;
    Ref<Doober> last;
    for (int i = 0; i < config.amount; ++i) {
        Doober* doober = target ? Spawn(config, origin) : nullptr;
        if (!doober)
            continue;
        if (!last)
            dooberAnimationStartedEvent.Raise(config.name);
        last = doober;
        Fly(*doober, origin, GetPositionRelative(target->GetRect()), delay);
        if (!config.simplifiedAnimation)
            delay += options.delayBetweenSpawns;
        if (pause > 0)
            co_await WaitSeconds(pause);
    }
    if (!last)
        co_return;
    co_await WaitSeconds(options.tweenUpTime);
    dooberAnimationEndedEvent.Raise(config.name);
    if (last)
        dooberFlyoverAnimationEndedEvent.Raise(last->GetObject());
}

Doober* DooberPanel::Spawn(const DooberConfig& config, Vec2 origin) {
    Doober* doober = AssetPoolManager::instance().LoadComponentAsset<Doober>(dooberTemplate.Get(), &GetObject());
    if (!doober)
        return nullptr;
    const float turn = dooberTemplate->initialRotation;
    doober->SetSprite(config.sprite);
    doober->GetRect().SetAnchoredPosition(origin);
    doober->GetRect().SetRotation(Random::Range(-turn, turn));
    return doober;
}

void DooberPanel::Fly(Doober& doober, Vec2 origin, Vec2 target, float delay) {
    SceneObject& object = doober.GetObject();
    const float range = doober.randomSpawnRange;
    const Vec2 scattered = origin + Vec2{Random::Range(-range, range), Random::Range(-range, range)};
    Tween::Rotate(object, 0, doober.tweenUpTime).SetEase(Ease::InExponential).SetDelay(doober.tweenDelay);
    Tween::Move(object, scattered, doober.tweenToPositionTime).SetEase(Ease::OutCubic);
    doober.moveTween =
        Tween::Move(object, target, doober.tweenUpTime).SetEase(Ease::InCubic).SetDelay(delay).OnComplete([&object] {
            constexpr float REST = 0.5f;
            AssetPoolManager::instance().ReleaseAsset(&object, REST);
        });
}

Vec2 DooberPanel::GetPositionRelative(const RectTransform& rectangle) const {
    const SceneObject& from = rectangle.GetObject();
    return ConvertPoint(from, rectangle.GetLocalRect().Center(), GetObject());
}

}  // namespace wendlow
