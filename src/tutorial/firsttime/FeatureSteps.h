#pragma once

#include "tutorial/firsttime/FTUETutorialStep.h"

namespace wendlow {

// Touch a certain button; the way there may lead over others.
class FTUEButtonStep : public FTUETutorialStep {
public:
    SceneObject* GetNavPointerTarget() override;
    std::string_view GetCanvasSortingString() const override { return DIALOG_LAYER; }

protected:
    virtual Button* FindFinalButton() { return nullptr; }
    virtual SceneObject* FindWay() { return nullptr; }

private:
    WENDLOW_DESCRIBE(FTUEButtonStep, (FTUETutorialStep), ())
};

// Pull a free prize from the workshop's box.
class FTUEGetGachaBox : public FTUEButtonStep {
public:
    bool CheckIsFinished() override;

protected:
    Button* FindFinalButton() override;
    SceneObject* FindWay() override;

private:
    WENDLOW_DESCRIBE(FTUEGetGachaBox, (FTUEButtonStep), ())
};

// Open the crafting workshop, which is locked until then.
class FTUEOpenCraftScreen : public FTUEButtonStep {
public:
    void OnStepActivate() override;

protected:
    Button* FindFinalButton() override;

private:
    WENDLOW_DESCRIBE(FTUEOpenCraftScreen, (FTUEButtonStep), ())
};

// Trade for the leaderboard.
class FTUETradeLeaderboardsTokens : public FTUEButtonStep {
public:
    bool CheckIsFinished() override;

protected:
    Button* FindFinalButton() override;
    SceneObject* FindWay() override;

private:
    WENDLOW_DESCRIBE(FTUETradeLeaderboardsTokens, (FTUEButtonStep), ())
};

// Buy the first workshop of a live event.
class FTUEBuyTokenProduction : public FTUEButtonStep {
public:
    static constexpr double PRICE = 1000;

    void OnStepActivate() override;
    bool CheckIsFinished() override;
    std::string_view GetCanvasSortingString() const override { return GAMEBOARD_LAYER; }

protected:
    Button* FindFinalButton() override;

private:
    WENDLOW_DESCRIBE(FTUEBuyTokenProduction, (FTUEButtonStep), ())
};

// Take the welcome present.
class FTUECollectPersonalReward : public FTUEButtonStep {
public:
    static constexpr double TOKENS = 1000;

    void OnStepActivate() override;
    bool PointsUp() const override { return true; }
    bool CheckIsFinished() override;

protected:
    Button* FindFinalButton() override;

private:
    WENDLOW_DESCRIBE(FTUECollectPersonalReward, (FTUEButtonStep), ())

    bool m_isGiven = false;
};

// Look at a live event's milestones. Nothing points there.
class FTUEOpenEventMilestones : public FTUEButtonStep {
public:
    SceneObject* GetNavPointerTarget() override;

private:
    WENDLOW_DESCRIBE(FTUEOpenEventMilestones, (FTUEButtonStep), ())
};

// Learn where the way home is, as soon as the milestones of a live event are open.
class FTUEExitEvent : public FTUEButtonStep {
public:
    Routine Initialize() override;

protected:
    Button* FindFinalButton() override;

private:
    WENDLOW_DESCRIBE(FTUEExitEvent, (FTUEButtonStep), ())
};

// Find the wardrobe, behind the workers.
class FTUEOpenAchievements : public FTUEButtonStep {
public:
    bool CheckIsFinished() override;

protected:
    Button* FindFinalButton() override;
    SceneObject* FindWay() override;

private:
    WENDLOW_DESCRIBE(FTUEOpenAchievements, (FTUEButtonStep), ())
};

// Put on the first dress.
class FTUETutorialEquipCosmetics : public FTUEButtonStep {
public:
    bool PointsUp() const override { return true; }
    bool CheckIsFinished() override;

protected:
    Button* FindFinalButton() override;
    SceneObject* FindWay() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialEquipCosmetics, (FTUEButtonStep), ())
};

// Hear about the screen that is named in place of a dialog, once it is open.
class FTUELookCosmetics : public FTUETutorialStep {
public:
    Routine Initialize() override;
    bool CheckIsFinished() override;

private:
    WENDLOW_DESCRIBE(FTUELookCosmetics, (FTUETutorialStep), ())
};

// Touch the figure that announces a micro-event; its manager says when that is done.
class FTUEMicroevent : public FTUETutorialStep {
public:
    SceneObject* GetNavPointerTarget() override;

private:
    WENDLOW_DESCRIBE(FTUEMicroevent, (FTUETutorialStep), ())

    bool m_hasScrolled = false;
};

}  // namespace wendlow
