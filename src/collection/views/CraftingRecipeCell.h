#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class CraftingRecipeConfig;
struct Sprite;

// What a craft costs or brings: the amount is for so many crafts at once.
struct CraftItemCellData : ICellData {
    const Sprite* icon = nullptr;
    std::function<std::string(int)> localizeAmount;

    std::string GetId() const override { return {}; }
};

class CraftItemCell : public BaseCell<CraftItemCellData> {
public:
    void Populate(std::shared_ptr<CraftItemCellData> cellData) override;
    void SetCraftAmount(int craftAmount);

private:
    WENDLOW_DESCRIBE(CraftItemCell, (Cell), (icon, amountText))

    Ref<Image> icon;
    Ref<Label> amountText;
};

class CraftItemCellLayout : public BaseCellLayout<CraftItemCell, CraftItemCellData> {
    WENDLOW_DESCRIBE(CraftItemCellLayout, (CellLayout), ())
};

struct CraftingRecipeCellData : ICellData {
    const CraftingRecipeConfig* recipe = nullptr;

    std::string GetId() const override;
};

// A recipe of the older workbench: what it takes, what it gives, and the button that crafts the chosen amount.
class CraftingRecipeCell : public BaseCell<CraftingRecipeCellData> {
public:
    enum class CraftingRecipeState { None, Craftable, PrereqsNotMet, CannotCoverCost, Maxed };

    void Populate(std::shared_ptr<CraftingRecipeCellData> cellData) override;
    void Refresh() override;
    void OnCraftClick();

private:
    WENDLOW_DESCRIBE(CraftingRecipeCell, (Cell),
                     (nameText, nameIcon, costCraftItemCellLayout, arrowIcon, rewardCraftItemCellLayout, craftButton,
                      craftButtonLabel, craftButtonIcon, currentCountLabel, textColorHasEnoughResources,
                      textColorNotEnoughResources))

    // Where a building is strengthened, what that comes to: now on the left, after the crafts on the right.
    CraftItemCellLayout::DataList MakeCosts() const;
    CraftItemCellLayout::DataList MakeRewards() const;
    void AddAbilityEffects(CraftItemCellLayout::DataList& items, bool afterCrafts) const;
    void RefreshState();
    void RefreshButton();
    bool WaitsForLeaderboards() const;
    void Craft(int amount) const;

    Ref<Label> nameText;
    OptionalRef<Image> nameIcon;
    Ref<CraftItemCellLayout> costCraftItemCellLayout;
    Ref<Image> arrowIcon;
    Ref<CraftItemCellLayout> rewardCraftItemCellLayout;
    Ref<Button> craftButton;
    Ref<Label> craftButtonLabel;
    Ref<Image> craftButtonIcon;
    Ref<Label> currentCountLabel;
    Color textColorHasEnoughResources;
    Color textColorNotEnoughResources;

    CraftingRecipeState m_state = CraftingRecipeState::None;
    int m_craftAmount = 0;
};

class CraftingRecipeCellLayout : public BaseCellLayout<CraftingRecipeCell, CraftingRecipeCellData> {
    WENDLOW_DESCRIBE(CraftingRecipeCellLayout, (CellLayout), ())
};

}  // namespace wendlow
