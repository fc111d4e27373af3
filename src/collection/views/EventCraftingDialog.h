#pragma once

#include "collection/CraftingConfig.h"
#include "core/utilities/IntervalTimer.h"
#include "ui/lists/BaseCellLayoutDialog.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

class CraftingRecipeCellLayout;
class LeaderboardPageScroller;
class MysteryBoxBlock;

// One of the tokens; its colour tells what it is for.
class CraftingResourceCell : public ResourceCell {
public:
    void Populate(std::shared_ptr<ResourceCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(CraftingResourceCell, (ResourceCell), (background))
    Ref<Image> background;
};

// The older workbench of live events, in a dialog: the tokens above, then pages with trades, upgrades and the box of
// prizes. One button chooses how much is crafted at once.
class EventCraftingDialog : public BaseDialog, public IDooberTarget {
public:
    static constexpr float UPDATE_INTERVAL = 1;
    static constexpr float RESOURCE_TWEEN_DELAY_TIME = 2;  // until what has just come is counted

    // The origin is the view that opens it, for analytics.
    void Populate(std::string_view origin);
    void OnChangeCraftAmountClick();
    void OnPreviousButtonClick();
    void OnNextButtonClick();
    // The first that can be pressed; null for none.
    Button* GetAvailableTradeButtonForRecipe(CraftRecipeType type) const;
    const SceneObject* TryGetDooberTarget(std::string_view dooberName) const override;

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(EventCraftingDialog, (BaseDialog),
                     (resourceCellLayout, craftAmountLabel, craftRecipeCellLayout, abilityRecipeCellLayout, moreText,
                      mysteryBoxBlock, pageScroller, pages, previousPageButton, nextPageButton))

    void PopulateRecipes(CraftingRecipeCellLayout& layout, CraftRecipeType type);
    void OnCraftResourceIconClick(ResourceCell& cell);
    void OnPageChangeStart();
    void OnPageChangeEnd(int page);
    void Refresh();

    Ref<ResourceCellLayout> resourceCellLayout;
    Ref<Label> craftAmountLabel;
    Ref<CraftingRecipeCellLayout> craftRecipeCellLayout;
    Ref<CraftingRecipeCellLayout> abilityRecipeCellLayout;
    Ref<Label> moreText;
    Ref<MysteryBoxBlock> mysteryBoxBlock;
    Ref<LeaderboardPageScroller> pageScroller;
    std::vector<Ref<BaseDialogPage>> pages;
    Ref<Button> previousPageButton;
    Ref<Button> nextPageButton;

    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
