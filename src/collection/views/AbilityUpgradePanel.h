#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class CraftingRecipeConfig;
struct Sprite;

// Names the building to which the upgrades below belong.
class AbilityCraftHeader : public BaseBehaviour {
public:
    void Populate(const Sprite* investmentIconSprite, std::string_view investmentName);

private:
    WENDLOW_DESCRIBE(AbilityCraftHeader, (BaseBehaviour), (investmentIcon, investmentNameText))

    Ref<Image> investmentIcon;
    Ref<Label> investmentNameText;
};

// One upgrade: what it has brought, what its next tier brings, and what that costs or what is missing for it.
class AbilityUpgradePanel : public BaseBehaviour {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    void Populate(const CraftingRecipeConfig* craftingRecipeConfig);
    void RefreshPanel();
    void OnCraftClick();

    void OnEnabled() override;
    void OnDisabled() override { m_crafts.Disconnect(); }
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(AbilityUpgradePanel, (BaseBehaviour),
                     (titleText, titleIcon, currentLevelText, nextLevelText, totalUpgradeText, costText, craftButton,
                      craftResourceImage, missingText, textColorHasEnoughResources, textColorNotEnoughResources))

    void RefreshCost();

    Ref<Label> titleText;
    Ref<Image> titleIcon;
    Ref<Label> currentLevelText;
    Ref<Label> nextLevelText;
    Ref<Label> totalUpgradeText;
    Ref<Label> costText;
    Ref<Button> craftButton;
    Ref<Image> craftResourceImage;
    Ref<Label> missingText;
    Color textColorHasEnoughResources;
    Color textColorNotEnoughResources;

    const CraftingRecipeConfig* m_recipeConfig = nullptr;
    IntervalTimer m_refreshTimer{UPDATE_INTERVAL};
    Connection m_crafts;
};

}  // namespace wendlow
