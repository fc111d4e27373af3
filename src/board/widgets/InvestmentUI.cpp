/*
 * Shows level, rank progress and price of one investment and buys levels of it. Populate binds the
 * widget to a config, and Refresh derives the rest: the amount to buy, its cost, the purchase
 * state, then the two containers that read this state. Events for purchases, resources, buy amount
 * and automation call Refresh again, while the hint arrow is kept up by OnTick as long as a first
 * build is possible. The widget is pooled, so its mirroring and its config are undone on release.
 */
#include "board/widgets/InvestmentUI.h"

#include <algorithm>

#include "board/GameboardPanel.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/utilities/ColorUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "engine/motion/ParticleEmitter.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"
#include "ui/widgets/PulseAnimations.h"
#include "ui/widgets/UIFlyUp.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentUI)
WENDLOW_METHOD(InvestmentUI, OnPurchaseClick)
WENDLOW_METHOD(InvestmentUI, PurchaseThrowBottleNeckDialog)

void InvestmentUI::OnCreated() {
    // The buy amount is shared by the investments, so a change gives this widget a new price and
    // label whatever its config.
    connections += InvestmentManager::buyAmountChangedEvent.Subscribe([this](int) { Refresh(); });
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& name, const InvestmentManager::Rewards& rewards, bool rankedUp, bool) {
            if (investmentConfig && investmentConfig->name == name)
                OnInvestmentPurchased(rewards, rankedUp);
            // Purchases of other investments refresh this widget too; pulse and particles are kept
            // for its own.
            Refresh();
        });
    connections += InvestmentManager::investmentAutomationUnlockedEvent.Subscribe([this](const std::string& name) {
        if (investmentConfig && investmentConfig->name == name)
            Refresh();
    });
    // Changes of resources other than Points and the investment's own are ignored, which spares
    // needless refreshes.
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double) {
        if (investmentConfig && (resource == "Points" || resource == investmentConfig->GetResource()))
            Refresh();
    });
}

void InvestmentUI::Populate(InvestmentConfig* newInvestmentConfig, bool flip) {
    investmentConfig = newInvestmentConfig;
    // Mirroring multiplies the scale by -1, so it is applied when the wanted side differs from
    // m_flip: true after true leaves the widget alone, false after true turns it back.
    if (flip != m_flip)
        FlipHorizontal();
    m_flip = flip;
    SetSprite(purchaseCostIcon, SpriteManager::instance().GetResourceIcon("Points"));
    Refresh();
}

void InvestmentUI::AssetPoolAwake() {
    // Resets the flag without touching the scale, which fits because AssetPoolRelease has already
    // undone a flip.
    m_flip = false;
}

void InvestmentUI::AssetPoolRelease() {
    if (std::exchange(m_flip, false))
        FlipHorizontal();
    // Without a config, Refresh and OnTick do nothing while the object is pooled.
    investmentConfig = nullptr;
}

void InvestmentUI::FlipHorizontal() {
    const auto mirror = [](SceneObject* object) {
        if (object)
            object->GetRect().SetScale(object->GetRect().GetScale() * Vec2{-1, 1});
    };
    // What lies below both the object and content is mirrored twice, -1 * -1 = 1, and stays
    // readable.
    mirror(&GetObject());
    mirror(content);
}

void InvestmentUI::Refresh() {
    if (!investmentConfig)
        return;  // waits in its pool
    const InvestmentManager& investments = InvestmentManager::instance();
    const std::string& name = investmentConfig->name;
    // The order matters: the cost needs the amount, the state needs the cost, and both containers
    // read m_purchaseState.
    const int purchaseAmount = CalculatePurchaseAmount();
    const double purchaseCost = investments.GetInvestmentPurchaseCost(name, purchaseAmount);
    const int level = investments.GetInvestmentLevel(name);
    m_purchaseState = CalculatePurchaseState(level, purchaseCost);
    // Level 0 limits this to the first build, the case that OnTick shows the hint arrow for.
    m_canBuild = level == 0 && m_purchaseState == PurchaseState::Purchasable && CanPurchase();
    RefreshRankContainer(purchaseAmount);
    RefreshPurchaseContainer(purchaseCost);
}

int InvestmentUI::CalculatePurchaseAmount() const {
    if (!investmentConfig)
        return 0;
    const InvestmentManager& investments = InvestmentManager::instance();
    const std::string& name = investmentConfig->name;
    const int level = investments.GetInvestmentLevel(name);
    // The first level is bought alone, whatever buy amount is chosen.
    if (level == 0)
        return 1;
    // At least 1, so that the next level has a price to show even when none can be paid.
    if (investments.buyAmount == InvestmentManager::BUY_MAX)
        return std::max(investments.GetMaxPurchasableInvestmentLevels(name), 1);
    // Cut to the levels that are left: a buy amount of 10 at level 95 of 100 gives 5, and at level
    // 100 it gives 0.
    return std::min(investments.buyAmount, investments.GetMaxInvestmentLevel(name) - level);
}

InvestmentUI::PurchaseState InvestmentUI::CalculatePurchaseState(int level, double purchaseCost) const {
    // Tested before the price, so a full investment reads as maxed out however many Points there
    // are.
    if (level >= InvestmentManager::instance().GetMaxInvestmentLevel(investmentConfig->name))
        return PurchaseState::MaxedOut;
    if (ResourceManager::instance().GetResourceAmount("Points") < purchaseCost)
        return PurchaseState::NotEnoughResources;
    // The introduction leads from one to the next.
    const TutorialManager& tutorials = TutorialManager::instance();
    // Until the introduction is over, a collector waits for the generator's tutorial and a seller
    // for the collector's. The lock is reported as NotEnoughResources, so the button is off and
    // the price takes that colour even with enough Points.
    if (!tutorials.IsIntroductionFTUEFinished()) {
        const InvestmentType type = investmentConfig->type;
        if ((type == InvestmentType::Collector && !tutorials.IsTutorialFinished("FTUEInvestmentGenerator")) ||
            (type == InvestmentType::Seller && !tutorials.IsTutorialFinished("FTUEInvestmentCollector")))
            return PurchaseState::NotEnoughResources;
    }
    return PurchaseState::Purchasable;
}

bool InvestmentUI::CanPurchase() const {
    return !investmentConfig || PrerequisiteHelper::CheckPrerequisites(investmentConfig->purchasePrereqs);
}

void InvestmentUI::RefreshRankContainer(int purchaseAmount) {
    const int level = InvestmentManager::instance().GetInvestmentLevel(investmentConfig->name);
    SetActive(rankContainer, level > 0);
    if (level <= 0)
        return;
    const std::string levelText = StringUtil::FormatInt(level);
    // The amount is added while it can be bought; otherwise the label is the bare level.
    SetText(levelLabel, m_purchaseState == PurchaseState::Purchasable
                            ? LocalizationManager::instance().GetText(
                                  "InvestmentBuyLevelAndBuyAmount",
                                  {{"level", levelText}, {"buy", StringUtil::FormatInt(purchaseAmount)}})
                            : levelText);
    RefreshRankBars(level, purchaseAmount);
}

void InvestmentUI::RefreshRankBars(int level, int purchaseAmount) {
    const int rank = InvestmentManager::instance().GetInvestmentCurrentRank(investmentConfig->name);
    // The bar covers the present rank. With ranks that start at 25 and 50, level 30 gives 5 of 25,
    // and buying 10 projects 15. The top rank has no next start to measure to, so it counts from
    // zero: level 120 with a start of 100 gives 120 of 100.
    const int start = investmentConfig->GetRequiredLevelsForRank(rank);
    const bool isTopRank = rank >= investmentConfig->GetMaxRank();
    const int length = isTopRank ? start : investmentConfig->GetRequiredLevelsForRank(rank + 1) - start;
    const int value = isTopRank ? level : level - start;
    if (rankProgressBar) {
        rankProgressBar->SetMaxValue(length);
        rankProgressBar->SetCurrentValue(value);
    }
    if (!rankProjectedProgressBar)
        return;
    const bool showsProjection = purchaseAmount >= 1 && m_purchaseState == PurchaseState::Purchasable;
    rankProjectedProgressBar->GetObject().SetActive(showsProjection);
    if (showsProjection) {
        rankProjectedProgressBar->SetMaxValue(length);
        // The projection may pass the end of the rank: in the rank from 25 to 50, level 45 with 10
        // more gives 30 of 25.
        rankProjectedProgressBar->SetCurrentValue(value + purchaseAmount);
    }
}

void InvestmentUI::RefreshPurchaseContainer(double purchaseCost) {
    const bool isMaxedOut = m_purchaseState == PurchaseState::MaxedOut;
    SetActive(purchaseButton, !isMaxedOut || !hidePurchaseButtonWhenMaxedOut);
    const bool canPurchase = CanPurchase();
    SetInteractable(purchaseButton, canPurchase && m_purchaseState == PurchaseState::Purchasable);
    if (!canPurchase || !isMaxedOut)
        return SetPurchaseCostUI(purchaseCost);
    // The message takes the place of price and icon. SetPurchaseCostUI sets the same parts the
    // other way round, so the widget can change between both looks.
    SetActive(purchaseCostLabel, false);
    SetActive(purchaseCostIcon, false);
    SetActive(purchaseMessageLabel, true);
    SetText(purchaseMessageLabel, LocalizationManager::instance().GetText("Investment_Max"));
}

void InvestmentUI::SetPurchaseCostUI(double purchaseCost) {
    const LocalizationManager& texts = LocalizationManager::instance();
    std::string text = StringUtil::Abbreviate(purchaseCost);
    // A cost of 0 reads as free and hides the icon. Otherwise the number stands alone beside the
    // icon, or a localized text wraps it when the widget has no icon.
    if (purchaseCost <= 0)
        text = texts.GetText("Free");
    else if (!purchaseCostIcon)
        text = texts.GetText("PurchaseAmount", {{"amount", text}});
    SetActive(purchaseCostLabel, true);
    SetColor(purchaseCostLabel, m_purchaseState == PurchaseState::NotEnoughResources
                                    ? purchaseCostTextColorCannotPurchase
                                    : purchaseCostTextColorCanPurchase);
    SetText(purchaseCostLabel, text);
    SetActive(purchaseCostIcon, purchaseCost > 0);
    SetActive(purchaseMessageLabel, false);
}

void InvestmentUI::OnPurchaseClick() {
    Purchase();
}

void InvestmentUI::PurchaseThrowBottleNeckDialog() {
    Purchase();
    // Stored whether or not the purchase went through, as Purchase reports nothing back.
    if (investmentConfig)
        PlayerPrefsHelper::SetString("last_bottleneck", investmentConfig->name);
}

void InvestmentUI::Purchase() {
    // The amount is worked out again at the click and not kept from the last Refresh. Nothing is
    // redrawn here; that is left to the events.
    if (investmentConfig)
        InvestmentManager::instance().PurchaseInvestment(investmentConfig->name, CalculatePurchaseAmount());
}

void InvestmentUI::OnInvestmentPurchased(const InvestmentManager::Rewards& rewards, bool rankedUp) {
    constexpr float PULSE_SCALE = 1.2f;
    constexpr float PULSE_TIME = 0.1f;
    constexpr float FLY_UP_INTERVAL = 0.2f;
    if (levelLabel) {
        SceneObject& label = levelLabel->GetObject();
        Pulse(label, PULSE_SCALE, PULSE_TIME);
        float delay = 0;
        for (const auto& reward : rewards) {
            // Rewards of other kinds, and null ones, fail the cast and are skipped without using
            // up a delay, so three Workers rewards rise after 0, 0.2 and 0.4 seconds.
            const auto* workers = dynamic_cast<const ResourceReward*>(reward.get());
            if (!workers || workers->resourceName != "Workers")
                continue;
            UIFlyUp::Options options{"+" + StringUtil::Abbreviate(workers->amount),
                                     ColorUtil::GAINED,
                                     SpriteManager::instance().GetResourceIcon("Workers"),
                                     delay,
                                     {}};
            UIFlyUp::CreateAndAttachBonus(&label, options, "TextFlyUp");
            delay += FLY_UP_INTERVAL;
        }
    }
    // Does not depend on the level label, unlike the pulse and the rewards.
    if (rankedUp && rankUpPfx)
        rankUpPfx->Play();
}

// Showing and hiding the arrow have to name the same object, so both get it from here.
SceneObject& InvestmentUI::GetPriceTag() const {
    return purchaseButton ? purchaseButton->GetObject() : GetObject();
}

void InvestmentUI::OnDisabled() {
    // The flag keeps the widget from hiding an arrow that it has not put up itself.
    if (std::exchange(m_showsHintArrow, false))
        ViewManager::instance().HideHintArrow(GetPriceTag());
}

void InvestmentUI::OnTick(float) {
    // m_showsHintArrow keeps this going for one more tick after m_canBuild turns false; that tick
    // hides the arrow and clears the flag.
    if (investmentConfig && (m_canBuild || m_showsHintArrow))
        RefreshHintArrow();
}

void InvestmentUI::RefreshHintArrow() {
    if (m_canBuild)
        ViewManager::instance().HandleHintArrow(GetPriceTag(), [this] {
            // Board and config are checked when the callback runs, since the widget may have gone
            // back to its pool by then.
            if (GameboardPanel* board = ViewManager::instance().GetGameboardPanel(); board && investmentConfig)
                board->ScrollToInvestment(investmentConfig->name);
        });
    else
        ViewManager::instance().HideHintArrow(GetPriceTag());
    m_showsHintArrow = m_canBuild;
}

}  // namespace wendlow
