#pragma once

#include "core/utilities/IntervalTimer.h"
#include "ui/navigation/BaseNavigationButton.h"

namespace wendlow {

class IShopItemConfig;
class TooltipController;
class UserEventScheduleConfig;

class ShopNavigationButton : public BaseNavigationButton {
public:
    enum class DisplayType { Default, LimitedBundle, FreeCrate };

    DisplayType displayType = DisplayType::Default;

    bool IsDynamicDisplayLinkEnabled() const override { return displayType != DisplayType::Default; }
    std::string_view GetDisplayName() const override;
    void Select() override;

    void ShowDefaultDisplay();
    // With the picture of the item on offer; nothing changes without one.
    void ShowLimitedTimeBundle(IShopItemConfig* item);
    void ShowFreeCrate(IShopItemConfig* item);
    // Shows a free crate or a limited-time bundle if there is one. `blocked`: nothing else may be promoted either.
    bool TryPromote(bool& blocked);

private:
    WENDLOW_DESCRIBE(ShopNavigationButton, (BaseNavigationButton),
                     (icon, limitedTimeBundleDisplay, freeCrateDisplay, shopItemIcon, freeCrateIcon))
    void Show(DisplayType type);
    // Where the shop opens: at what the button shows.
    std::string_view ChooseCategory() const;

    OptionalRef<SceneObject> icon;
    OptionalRef<SceneObject> limitedTimeBundleDisplay;
    OptionalRef<SceneObject> freeCrateDisplay;
    OptionalRef<Image> shopItemIcon;
    OptionalRef<Image> freeCrateIcon;
};

class EventNavigationButton : public BaseNavigationButton {
public:
    bool IsDynamicDisplayLinkEnabled() const override { return false; }
    void Populate(NavigationBar& bar) override;
    void Select() override;
    // Whether the player should look at a new event.
    bool ShouldPromote() const;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(EventNavigationButton, (BaseNavigationButton), (icon, timerText, banner, noEventTooltip))

    void RefreshEvent();

    OptionalRef<Image> icon;
    OptionalRef<Label> timerText;
    OptionalRef<SceneObject> banner;
    OptionalRef<TooltipController> noEventTooltip;
    IntervalTimer m_intervalTimer{1};
};

class WorkerNavigationButton : public BaseNavigationButton {
public:
    enum class DisplayType { Default, NewWorker };

    DisplayType displayType = DisplayType::Default;

    bool IsDynamicDisplayLinkEnabled() const override { return displayType != DisplayType::Default; }
    std::string_view GetDisplayName() const override;
    void Select() override;
    void ShowDefaultDisplay() { Show(DisplayType::Default); }
    void ShowNewWorker();

private:
    WENDLOW_DESCRIBE(WorkerNavigationButton, (BaseNavigationButton),
                     (newWorkerDisplay, standardIcon, highlightedIcon, newWorkerText))
    void Show(DisplayType type);

    OptionalRef<SceneObject> newWorkerDisplay;
    OptionalRef<SceneObject> standardIcon;
    OptionalRef<SceneObject> highlightedIcon;  // in its place while somebody new waits
    OptionalRef<Label> newWorkerText;
};

// Home: leads back to the board from wherever the player is, and says so by its back icon.
class MenuNavigationButton : public BaseNavigationButton {
public:
    static constexpr std::string_view BACK_ICON = "BackIcon";

    Event<> onHomeButtonClick;

    bool IsDynamicDisplayLinkEnabled() const override { return false; }
    void OnClick() override;
    void SetAsBackButton(bool isBack);

    void OnCreated() override;
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(MenuNavigationButton, (BaseNavigationButton), ())

    OptionalRef<SceneObject> m_backIcon;
};

// The world map as one of the bar's tabs.
class MapNavigationButton : public BaseNavigationButton {
public:
    bool IsDynamicDisplayLinkEnabled() const override { return false; }
    bool CanSelect() const override;
    void Select() override;

private:
    WENDLOW_DESCRIBE(MapNavigationButton, (BaseNavigationButton), ())
};

// Leads to the world map from elsewhere.
class MapButton : public BaseBehaviour {
public:
    void OnClick();

private:
    WENDLOW_DESCRIBE(MapButton, (BaseBehaviour), ())
};

}  // namespace wendlow
