#include "board/views/InvestmentWorker.h"

#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/widgets/AnimationHelpers.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentWorker)

void InvestmentWorker::OnCreated() {
    connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string& worker, int) {
        if (workerConfig && (workerConfig->name == worker || GetWorkerWithLevel()->name == worker))
            Refresh();
    });
    connections += WorkerManager::workerCardModifiedEvent.Subscribe([this](auto&&...) { RefreshLevelUpIcon(); });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double) {
        if (resource == "Workers")
            RefreshLevelUpIcon();
    });
}

void InvestmentWorker::Populate(WorkerConfig* newWorkerConfig, bool showLevel, bool isClickable) {
    m_showLevel = showLevel;
    workerConfig = newWorkerConfig;
    SetActive(levelContainer, showLevel);
    if (isClickable && !m_workerButton)
        AddTapArea();
    m_workerIcons.clear();
    if (workerIconContainer)
        for (Image* icon : workerIconContainer->GetComponentsInChildren<Image>(true))
            m_workerIcons.push_back(icon);
    Refresh();
}

// Larger than the figure, for fingers.
void InvestmentWorker::AddTapArea() {
    SceneObject& area = SceneObject::Create("WorkerButton", &GetObject());
    area.GetRect().SetSize({600, 600});
    area.GetRect().SetLocalPosition({0, 300});
    area.AddComponent<TouchArea>();
    m_workerButton = &area.AddComponent<Button>();
    m_workerButton->onClick.Set([this] {
        if (m_onClick)
            m_onClick(*this);
    });
}

void InvestmentWorker::SetOnClick(InvestmentWorkerDelegate callback) {
    if (callback)
        m_onClick = std::move(callback);
}

// A skin has the level of the worker who wears it.
const WorkerConfig* InvestmentWorker::GetWorkerWithLevel() const {
    const WorkerConfig* base = WorkerManager::WorkerConfigIsSkin(workerConfig)
                                   ? WorkerManager::instance().GetBaseWorkerConfigForSkin(workerConfig->name)
                                   : nullptr;
    return base ? base : workerConfig.Get();
}

void InvestmentWorker::Refresh() {
    if (!workerConfig)
        return;
    const WorkerManager& manager = WorkerManager::instance();
    const std::string& name = workerConfig->name;
    const bool isOwned = showLockedWorker || manager.GetWorkerLevel(name) > 0 || manager.GetWorkerCards(name) > 0;
    if (m_showLevel) {
        SetActive(levelContainer, isOwned);
        SetText(levelLabel, std::to_string(manager.GetWorkerLevel(GetWorkerWithLevel()->name)));
    }
    for (const Ref<Image>& icon : m_workerIcons)
        SetColor(icon, isOwned ? Color::White() : WorkerManager::lockedWorkerColor);
    RefreshLevelUpIcon();
}

bool InvestmentWorker::CanWorkerLevelUp() const {
    return WorkerManager::instance().CanLevelUpWorker(workerConfig);
}

void InvestmentWorker::RefreshLevelUpIcon() {
    constexpr float LARGEST_SCALE = 1.5f;
    if (!workerConfig || !levelUpIcon)
        return;
    m_levelUpTween.Cancel();
    const bool shows = m_showLevel && CanWorkerLevelUp();
    levelUpIcon->SetActive(shows);
    if (!shows)
        return;
    levelUpIcon->GetRect().SetScale({-1, 1});
    m_levelUpTween = Tween::Scale(*levelUpIcon, {-LARGEST_SCALE, LARGEST_SCALE}, LvlUpArrowsSynch::ANIMATION_INTERVAL)
                         .SetLoop(TweenLoop::PingPong)
                         .SetElapsed(LvlUpArrowsSynch::time)
                         .SetBackwards(LvlUpArrowsSynch::direction < 0);
}

void InvestmentWorker::FlipLabelComponent() {
    if (levelContainer)
        levelContainer->GetRect().SetScale(levelContainer->GetRect().GetScale() * Vec2{-1, 1});
}

void InvestmentWorker::RecordPose(SceneObject& part) {
    const RectTransform& rect = part.GetRect();
    m_originalPose.push_back({&part, rect.GetRotation(), rect.GetScale(), part.IsActiveSelf()});
    for (const auto& child : part.GetChildren())
        RecordPose(*child);
}

void InvestmentWorker::AssetPoolAwake() {
    if (workerIconContainer && m_originalPose.empty())
        RecordPose(*workerIconContainer);
}

void InvestmentWorker::AssetPoolRelease() {
    m_levelUpTween.Cancel();
    m_onClick = nullptr;
    for (const Pose& pose : m_originalPose) {
        if (!pose.part)
            continue;
        pose.part->GetRect().SetRotation(pose.rotation);
        pose.part->GetRect().SetScale(pose.scale);
        pose.part->SetActive(pose.active);
    }
}

}  // namespace wendlow
