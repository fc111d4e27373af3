#pragma once

#include "content/assets/AssetPoolManager.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class IReward;
class InvestmentConfig;
class ParticleEmitter;
class ProgressBarBehaviour;

// Where the player buys levels of an investment: its level, the way to the next rank, and a button with the price of as
// many levels as one tap buys.
class InvestmentUI : public BaseViewBehaviour, public IAssetPoolable {
public:
    enum class PurchaseState { None, Purchasable, NotEnoughResources, MaxedOut };

    Ref<InvestmentConfig> investmentConfig;
    OptionalRef<SceneObject> tutorialPointerTarget;

    void Populate(InvestmentConfig* investmentConfig, bool flip);
    void Refresh();
    int CalculatePurchaseAmount() const;
    bool CanPurchase() const;
    PurchaseState GetPurchaseState() const { return m_purchaseState; }
    void Purchase();
    void OnPurchaseClick();
    // The same on good advice, which it remembers.
    void PurchaseThrowBottleNeckDialog();
    // To the other side of the building; what is written on it stays readable.
    void FlipHorizontal();

    void AssetPoolAwake() override;
    void AssetPoolRelease() override;
    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(InvestmentUI, (BaseViewBehaviour),
                     (tutorialPointerTarget, content, rankContainer, levelLabel, rankProgressBar,
                      rankProjectedProgressBar, rankUpPfx, purchaseButton, hidePurchaseButtonWhenMaxedOut,
                      purchaseCostIcon, purchaseCostLabel, purchaseCostTextColorCanPurchase,
                      purchaseCostTextColorCannotPurchase, purchaseMessageLabel))

    PurchaseState CalculatePurchaseState(int level, double purchaseCost) const;
    void RefreshRankContainer(int purchaseAmount);
    void RefreshRankBars(int level, int purchaseAmount);
    void RefreshPurchaseContainer(double purchaseCost);
    void SetPurchaseCostUI(double purchaseCost);
    void OnInvestmentPurchased(const std::vector<std::shared_ptr<IReward>>& rewards, bool rankedUp);
    SceneObject& GetPriceTag() const;
    void RefreshHintArrow();

    OptionalRef<SceneObject> content;  // what isn't mirrored
    OptionalRef<SceneObject> rankContainer;
    OptionalRef<Label> levelLabel;
    OptionalRef<ProgressBarBehaviour> rankProgressBar;
    OptionalRef<ProgressBarBehaviour> rankProjectedProgressBar;  // with the levels that a tap would buy
    OptionalRef<ParticleEmitter> rankUpPfx;
    OptionalRef<Button> purchaseButton;
    bool hidePurchaseButtonWhenMaxedOut = false;
    OptionalRef<Image> purchaseCostIcon;
    OptionalRef<Label> purchaseCostLabel;
    Color purchaseCostTextColorCanPurchase;
    Color purchaseCostTextColorCannotPurchase;
    OptionalRef<Label> purchaseMessageLabel;  // at the last level, in place of the price

    PurchaseState m_purchaseState = PurchaseState::None;
    bool m_flip = false;
    bool m_canBuild = false;  // the player shall find it
    bool m_showsHintArrow = false;
};

}  // namespace wendlow
