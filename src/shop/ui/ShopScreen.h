#pragma once

#include <string>
#include <string_view>

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/BaseScreen.h"

namespace wendlow {

class DeepLinkPanel;
class ShopCategoryCellLayout;

// The market: one stall for each category.
class ShopScreen : public BaseScreen {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    Routine Populate() override;
    Routine Unpopulate() override;
    // Scrolls there while the shop is shown; an empty name is the top.
    void MoveToShopCategory(std::string_view categoryName);
    void MoveToDynamicSale();

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ShopScreen, (BaseScreen),
                     (scrollRectContent, shopCategoryCellLayout, offerWallLinkPanel, dynamicSaleButtonContainer,
                      scrollToVerticalOffset))

    void OnScreenLoaded(const BaseScreen& screen);
    void OnActiveScreenWillUnload();
    Routine MoveToShopCategoryRoutine(std::string categoryName);
    static void OnOfferWallClick();

    Ref<SceneObject> scrollRectContent;
    Ref<ShopCategoryCellLayout> shopCategoryCellLayout;
    OptionalRef<DeepLinkPanel> offerWallLinkPanel;
    OptionalRef<SceneObject> dynamicSaleButtonContainer;
    float scrollToVerticalOffset = -30;

    IntervalTimer m_updateInterval{UPDATE_INTERVAL, true};
    bool m_populated = false;
    bool m_isActiveScreen = false;
};

// Opens the shop from a dialog, which waits below until the player is back on the board.
class ShopScreenProxyDialog : public BaseDialog {
public:
    struct Options {
        std::string shopCategoryName;
    };
    void Populate(const Options& options);
    void OnEnterKey() override {}
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ShopScreenProxyDialog, (BaseDialog), ())

    bool m_hasLoadedShop = false;
};

}  // namespace wendlow
