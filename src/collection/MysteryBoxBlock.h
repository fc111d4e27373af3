#pragma once

#include "collection/AmountStepper.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class BaseGachaBoxItemCell;
class GachaBoxCardsCell;
class GachaBoxConfig;
class GachaBoxItemCell;
struct GachaBoxItemCellData;

// How many keys for boxes the player has.
class BoxKeys : public BaseBehaviour {
public:
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(BoxKeys, (BaseBehaviour), (amountText))

    void Refresh() const;

    OptionalRef<Label> amountText;
};

// A box of prizes: what is in it, what has been drawn, and the ways to pull more. Until it is told of another one, the
// box of the crafting workshop.
class MysteryBoxBlock : public BaseBehaviour {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    void Populate(GachaBoxConfig* box);
    void Refresh();
    void ShowFirstItems();
    void OnInfoButtonClick();
    void OnPullButtonClick();
    void OnEventPassPullButtonClick();
    void OnAdPullButtonClick();
    void OnToggleClicked();  // the next amount

    Button* AdPullButton() const { return adPullButton; }
    int GetPullAmount() const;

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(MysteryBoxBlock, (BaseBehaviour),
                     (gachaBoxItemsParent, gachaBoxItemCellTemplate, gachaBoxItemCellCardsTemplate, gachaboxItemsScroll,
                      adPullButton, adPullTimer, adPullIcon, adPullText, pullButton, eventPassPullButton, pullCost,
                      pullAmountText, pullTokenIcon, pullButtonTextAvailable, pullButtonTextUnavailable, titleText,
                      infoText, picture, pullButtonLabel, usesCraftAmount, pullButtonsContainer, boxCompleteText,
                      adLoadingPanel, featuredGachaBoxItem, totalPullAmountText))

    void PopulateGachaBoxItems();
    void RefreshAdPull();
    void RefreshPrice();

    Ref<SceneObject> gachaBoxItemsParent;
    Ref<BaseGachaBoxItemCell> gachaBoxItemCellTemplate;
    Ref<BaseGachaBoxItemCell> gachaBoxItemCellCardsTemplate;
    OptionalRef<BaseGachaBoxItemCell> featuredGachaBoxItem;  // for the first one; without it, that is like the others
    OptionalRef<ScrollView> gachaboxItemsScroll;
    OptionalRef<Button> adPullButton;
    OptionalRef<Label> adPullTimer;
    OptionalRef<Image> adPullIcon;
    OptionalRef<Label> adPullText;
    Ref<Button> pullButton;
    OptionalRef<Button> eventPassPullButton;
    OptionalRef<Label> pullCost;
    OptionalRef<Label> pullAmountText;
    OptionalRef<Label> pullButtonLabel;  // the same in words
    bool usesCraftAmount = false;        // in the older workbench, with one amount for crafts and draws
    OptionalRef<Image> pullTokenIcon;
    Color pullButtonTextAvailable{255, 255, 255, 255};
    Color pullButtonTextUnavailable{255, 0, 0, 255};
    OptionalRef<Label> titleText;
    OptionalRef<Label> totalPullAmountText;  // how many have been drawn
    OptionalRef<Label> infoText;
    OptionalRef<Image> picture;
    OptionalRef<SceneObject> pullButtonsContainer;
    OptionalRef<Label> boxCompleteText;       // in its place when nothing will be in the box any more
    OptionalRef<SceneObject> adLoadingPanel;  // while no video can be played

    GachaBoxConfig* m_gachaBoxConfig = nullptr;
    AmountStepper m_pullAmount{2};
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
    std::vector<Ref<BaseGachaBoxItemCell>> m_cells;
};

class MysteryBoxDialog : public BaseDialog {
public:
    void Populate(GachaBoxConfig* box) { block->Populate(box); }

private:
    WENDLOW_DESCRIBE(MysteryBoxDialog, (BaseDialog), (block))
    Ref<MysteryBoxBlock> block;
};

// Everything that is in a full box.
class MysteryBoxInsidesDialog : public BaseDialog {
public:
    void Populate(const GachaBoxConfig* box);

private:
    WENDLOW_DESCRIBE(MysteryBoxInsidesDialog, (BaseDialog),
                     (gachaBoxCardsCellTemplate, gachaBoxItemCellTemplate, gachaBoxItemsParent))

    Ref<GachaBoxCardsCell> gachaBoxCardsCellTemplate;
    Ref<GachaBoxItemCell> gachaBoxItemCellTemplate;
    Ref<SceneObject> gachaBoxItemsParent;
};

}  // namespace wendlow
