#pragma once

#include "tutorial/NarratorTutorial.h"

namespace wendlow {

class TutorialUIPointer;

// Keeps pointing at what the player should touch, until that is done.
class PointerGuidedNarratorTutorial : public NarratorTutorial {
public:
    static constexpr double REFRESH_INTERVAL = 0.2;  // seconds of real time, so that it goes on in a paused game

    Ref<TutorialUIPointer> navPointer;
    Ref<TutorialUIPointer> scrollNavPointer;  // at the edge of the view while the target is beyond it
    Ref<SceneObject> buttonPointer;

    Routine Initialize() override;
    void OnNarratorDialogClose() override {}
    virtual bool CheckCanInitialize() const { return false; }
    virtual bool CheckIsFinished() { return false; }
    virtual void PreInitialize() {}
    virtual SceneObject* GetNavPointerTarget() { return nullptr; }
    virtual void RefreshNavPointer();
    // Whether the hand points from below: for targets without room above them, as at the board's upper edge.
    virtual bool PointsUp() const { return false; }
    virtual SceneObject* GetButtonPointerTarget() { return nullptr; }
    void RefreshButtonPointer();
    void DestroyNavPointers();
    void DestroyButtonPointer();

    void OnTick(float deltaTime) override;
    void OnDestroyed() override;

protected:
    // Whether the time for the next look has come.
    bool IsRefreshDue();
    static TutorialUIPointer* CreatePointer(SceneObject& parent);

private:
    WENDLOW_DESCRIBE(PointerGuidedNarratorTutorial, (NarratorTutorial), ())

    double m_lastRefreshTime = 0;
};

}  // namespace wendlow
