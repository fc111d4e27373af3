#pragma once

#include <string>
#include <string_view>

#include "board/Gameboard.h"
#include "board/GameboardOptions.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class BaseScreen;
class BottomHUDPanel;
class Camera;
class ScrollView;
class TopHUDPanel;

// Holds the board of the active level, moves its camera with the fingers, and keeps the HUD over it in step with the
// screens. The scroll view shows nothing itself: the camera follows its content.
class GameboardPanel : public BaseBehaviour {
public:
    using Options = GameboardOptions;

    static constexpr std::string_view GAMEBOARD_ASSET_DIRECTORY_PATH = "intro/Gameboards/";
    static constexpr float GAMEBOARD_MIN_HEIGHT = 3200;
    static constexpr float GAMEBOARD_HEIGHT_PER_INVESTMENT = 390;
    static constexpr float GAMEBOARD_ADDITIONAL_SCROLL_HEIGHT = 150;
    static constexpr float GAMEBOARD_VERTICAL_OFFSET = 800;
    static constexpr float SUMMIT_SIGN_ROW = 114;  // by which the sign reaches further down there
    static constexpr float SUMMIT_START = 28;      // of that, what leaves the harbour's price above the tabs
    static constexpr float DEFAULT_SCROLL_ANIMATION_TIME = 0.66f;

    Ref<Camera> mainCamera;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> scrollContent;
    OptionalRef<TopHUDPanel> topHUDPanel;
    OptionalRef<BottomHUDPanel> bottomHUDPanel;
    Ref<Gameboard> gameboardInstance;
    bool animatingScroll = false;

    Routine Populate();
    void PopulateHUD(const Options& options);
    void ReloadHUD(const Options& options);
    void HideHUD();
    void SetBottomHUDActive(bool active);
    bool GetBottomHUDActive() const;

    // Brings the investment's building into view.
    void ScrollToInvestment(std::string_view investmentName);
    void ScrollTo(const SceneObject& boardObject);
    void ScrollTo(float share);  // of the board's height, from its lower end
    Routine AnimateScrollRect(float endPosition, float startPosition, float animationTime);
    float CalculateScrollerHeight(const SceneObject* scroller, const Gameboard* gameboard) const;
    void SetScrollerInitialPositionY(SceneObject* scroller, const Gameboard* gameboard) const;

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnLateTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(GameboardPanel, (BaseBehaviour),
                     (mainCamera, scrollRect, scrollContent, topHUDPanel, bottomHUDPanel, elasticScrollLimit))

    Routine BuildGameboard();
    bool CreateGameboard();
    void OnScreenLoaded(const BaseScreen& screen);
    void OnActiveScreenUnloaded();
    Options MakeOptions(bool onBoard) const;

    float elasticScrollLimit = 0.025f;  // how far the normalized position may go past its ends
    float m_scrollerMaxHeight = 0;
    std::string m_secondaryResourceShopCategory = "Workers";
};

}  // namespace wendlow
