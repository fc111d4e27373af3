#include "ui/widgets/DooberPanel.h"

#include "content/assets/AssetPoolManager.h"
#include "content/names/TemplateManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(Doober)
WENDLOW_REGISTER(DooberPanel)

// They fly above the dialogs, which stand above the loading picture; but there they have no business.
void DooberPanel::OnCreated() {
    const auto show = [this](bool shown) {
        if (Canvas* canvas = GetComponent<Canvas>())
            canvas->SetEnabled(shown);
    };
    connections += ViewManager::onShowLoadingPanel.Subscribe([show] { show(false); });
    connections += ViewManager::onHideLoadingPanel.Subscribe([this, show] {
        Dismiss(GetObject());  // what was earned elsewhere
        show(true);
    });
}

const SceneObject* DooberPanel::FindDooberTarget(std::string_view dooberName) const {
    const SceneObject* root = &GetObject();
    while (root->GetParent())
        root = root->GetParent();
    for (const IDooberTarget* element : root->GetComponentsInChildren<IDooberTarget>())
        if (const SceneObject* target = element->TryGetDooberTarget(dooberName))
            return target;
    return nullptr;
}

void DooberPanel::AddDoobers(DooberConfig config, float delay) {
    const SceneObject* target = FindDooberTarget(config.name);
    if (!target)
        return Log::Warning("Cannot add generic doobers; target transform is null.");
    const RectTransform* origin = std::exchange(config.origin, nullptr);
    Start({std::move(config),
           dooberTemplate,
           &GetObject(),
           target,
           origin ? GetPositionRelative(*origin) : Vec2(),
           delay,
           {}});
}

void DooberPanel::AddFlyoverDoobers(const std::string& dooberName, int amount, std::function<void(Doober&)> prepare) {
    const size_t paths = std::min(flyoverStarts.size(), flyoverEnds.size());
    if (paths == 0 || !flyoverDooberContainer) {
        Log::Warning("Cannot add generic doobers; target transform is null.");
        return;
    }
    const TemplateManager& templates = TemplateManager::instance();
    const SceneObject* original = templates.GetTemplate(templates.GetTemplateNameForCurrentGameMode(dooberName));
    const auto path = static_cast<size_t>(Random::Range(0, static_cast<int>(paths)));
    Start({{dooberName, nullptr, amount},
           original ? original->GetComponent<Doober>() : nullptr,
           flyoverDooberContainer,
           flyoverEnds[path],
           GetPositionRelative(flyoverStarts[path]->GetRect()),
           0,
           std::move(prepare)});
}

void DooberPanel::Start(Flight flight) {
    if (!flight.original || flight.config.amount < 1 || QualitySettingsHelper::IsLowEndDevice())
        return;
    flight.config.amount = std::min(flight.config.amount, static_cast<int>(MAX_DOOBERS));
    StartRoutine(SpawnDoobers(std::move(flight)));
}

Routine DooberPanel::SpawnDoobers(Flight flight) {
    const DooberConfig& config = flight.config;
    const Doober& options = *flight.original;
    const float pause = options.spawnTime / static_cast<float>(config.amount);
    float delay = config.simplifiedAnimation ? 0 : options.tweenDelay + options.tweenToPositionTime;
    Ref<Doober> last;
    if (flight.delay > 0)
        co_await WaitSeconds(flight.delay);
    for (int i = 0; i < config.amount; ++i) {
        while (ViewManager::exists() && !ViewManager::instance().IsMainCameraActive())
            co_await NextFrame();
        Doober* doober = flight.target ? Spawn(flight) : nullptr;
        if (!doober)
            continue;
        if (!last)
            dooberAnimationStartedEvent.Raise(config.name);
        last = doober;
        Fly(*doober, flight.origin, GetPositionRelative(flight.target->GetRect()), delay);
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

Doober* DooberPanel::Spawn(const Flight& flight) {
    Doober* doober = AssetPoolManager::instance().LoadComponentAsset<Doober>(flight.original.Get(), flight.parent);
    if (!doober)
        return nullptr;
    const float turn = flight.original->initialRotation;
    doober->SetSprite(flight.config.sprite);
    doober->GetRect().SetAnchoredPosition(flight.origin);
    doober->GetRect().SetRotation(Random::Range(-turn, turn));
    if (flight.prepare)
        flight.prepare(*doober);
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

void DooberPanel::PlayAllInteractableDooberMoveAnimations(bool play) {
    if (!flyoverDooberContainer)
        return;
    for (const Doober* doober : flyoverDooberContainer->GetComponentsInChildren<Doober>()) {
        if (play)
            doober->moveTween.Resume();
        else
            doober->moveTween.Pause();
    }
}

int DooberPanel::GetNumInteractableDoobersOnScreen() const {
    return flyoverDooberContainer ? static_cast<int>(flyoverDooberContainer->GetChildCount()) : 0;
}

void DooberPanel::DismissAllInteractableDoobers() {
    if (flyoverDooberContainer)
        Dismiss(*flyoverDooberContainer);
}

void DooberPanel::Dismiss(const SceneObject& parent) {
    for (const Doober* doober : parent.GetComponentsInChildren<Doober>(true)) {
        if (doober->GetObject().GetParent() != &parent)
            continue;
        Tween::CancelAll(doober->GetObject());
        AssetPoolManager::instance().ReleaseAsset(&doober->GetObject());
    }
}

Vec2 DooberPanel::GetPositionRelative(const RectTransform& rectangle) const {
    const SceneObject& from = rectangle.GetObject();
    return ConvertPoint(from, rectangle.GetLocalRect().Center(), GetObject());
}

}  // namespace wendlow
