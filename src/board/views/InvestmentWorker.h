#pragma once

#include <functional>
#include <vector>

#include "content/assets/AssetPoolManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Button;
class WorkerConfig;

// The figure of a worker beside a building, with the worker's level and an arrow while the next one can be paid.
class InvestmentWorker : public BaseBehaviour, public IAssetPoolable {
public:
    using InvestmentWorkerDelegate = std::function<void(InvestmentWorker&)>;

    bool showLockedWorker = false;  // as if the player owned it
    Ref<WorkerConfig> workerConfig;

    void Populate(WorkerConfig* workerConfig, bool showLevel, bool isClickable);
    void Refresh();
    void RefreshLevelUpIcon();
    bool CanWorkerLevelUp() const;
    void SetOnClick(InvestmentWorkerDelegate callback);
    // Mirrors the label once more, so that the level reads right on a mirrored building.
    void FlipLabelComponent();

    void AssetPoolAwake() override;
    void AssetPoolRelease() override;
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(InvestmentWorker, (BaseBehaviour), (levelContainer, levelLabel, workerIconContainer, levelUpIcon))

    struct Pose {
        Ref<SceneObject> part;
        float rotation;
        Vec2 scale;
        bool active;
    };

    const WorkerConfig* GetWorkerWithLevel() const;
    void AddTapArea();
    void RecordPose(SceneObject& part);

    OptionalRef<SceneObject> levelContainer;
    OptionalRef<Label> levelLabel;
    OptionalRef<SceneObject> workerIconContainer;
    OptionalRef<SceneObject> levelUpIcon;

    bool m_showLevel = false;
    std::vector<Ref<Image>> m_workerIcons;
    std::vector<Pose> m_originalPose;
    InvestmentWorkerDelegate m_onClick;
    Ref<Button> m_workerButton;
    Tween m_levelUpTween;
};

}  // namespace wendlow
