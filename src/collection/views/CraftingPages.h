#pragma once

#include <string>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "engine/ui/ScrollView.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class AbilityCraftHeader;
class AbilityUpgradePanel;
class CraftingRecipeConfig;
class GachaBoxConfig;
class LeaderboardPage;
class MysteryBoxBlock;
class TabsAnimations;
class TradingBlock;

// A page of the workbench: its token can be bought here, and spent below.
class CraftingPage : public BaseBehaviour {
public:
    virtual void Populate(const CraftingRecipeConfig* tradingBlockRecipe, TabsAnimations* tabAnimation);
    virtual void ResetScroll() {}
    class TradingBlock* TradingBlock() const {
        return tradingBlock;
    }

protected:
    WENDLOW_DESCRIBE(CraftingPage, (BaseBehaviour), (tradingBlock, convertText, convertTextColor, convertTextKey))

    Ref<class TradingBlock> tradingBlock;
    OptionalRef<Label> convertText;  // explains the trade
    Color convertTextColor;
    std::string convertTextKey;
};

// Where the player stands on the event's board.
class LeaderboardTokensPage : public CraftingPage {
public:
    void Populate(const CraftingRecipeConfig* tradingBlockRecipe, TabsAnimations* tabAnimation) override;
    void OnEnabled() override;
    void OnDisabled() override { m_newScores.Disconnect(); }

private:
    WENDLOW_DESCRIBE(LeaderboardTokensPage, (CraftingPage), (leaderboardPage))

    Routine ShowNewScore();

    Ref<LeaderboardPage> leaderboardPage;

    Connection m_newScores;
};

// The upgrades, building by building.
class AbilitiesUpgradePage : public CraftingPage {
public:
    void PopulateAbilities(const std::vector<const CraftingRecipeConfig*>& abilitiesRecipes);
    void ResetScroll() override { abilitiesScroll->SetVerticalPosition(1); }

private:
    WENDLOW_DESCRIBE(AbilitiesUpgradePage, (CraftingPage),
                     (abilitiesPanelsParent, abilitiesScroll, abilityUpgradePanelTemplate, abilityCraftHeaderTemplate,
                      moreText))

    Ref<SceneObject> abilitiesPanelsParent;
    Ref<ScrollView> abilitiesScroll;
    Ref<AbilityUpgradePanel> abilityUpgradePanelTemplate;
    Ref<AbilityCraftHeader> abilityCraftHeaderTemplate;
    Ref<SceneObject> moreText;  // that new buildings bring new upgrades
};

// The event's boxes of prizes, one at a time.
class MysteryBoxPage : public CraftingPage {
public:
    void Populate(const CraftingRecipeConfig* tradingBlockRecipe, TabsAnimations* tabAnimation) override;
    void ResetScroll() override;
    void OnNextBoxClick();

private:
    WENDLOW_DESCRIBE(MysteryBoxPage, (CraftingPage), (mysteryBoxBlock, nextBoxButton, nextBoxPicture))

    void ShowBox(GachaBoxConfig* box);
    GachaBoxConfig* GetBoxAfter(const GachaBoxConfig* box) const;

    Ref<MysteryBoxBlock> mysteryBoxBlock;
    Ref<Button> nextBoxButton;
    Ref<Image> nextBoxPicture;

    GachaBoxConfig* m_box = nullptr;
};

}  // namespace wendlow
