#pragma once

#include "engine/ui/Layout.h"
#include "rewards/IReward.h"
#include "ui/lists/IconAndLabelCell.h"

namespace wendlow {

class WorkerCardReward;
class WorkerCell;
class WorkerConfig;
class WorkerPanel;

// Any reward. One of worker cards is shown as the worker's own card.
class RewardCell : public BaseCell<IReward> {
public:
    static constexpr std::string_view NEW_WORKER_KEY = "InfoMessage_RewardsConfirmDialog_NewWorker";
    static constexpr std::string_view NEW_SKIN_KEY = "InfoMessage_RewardsConfirmDialog_NewWorkerSkin";
    static constexpr int MAX_FAN = 8;  // cards behind the first one, however many there are

    void Populate(std::shared_ptr<IReward> newReward) override;
    // For a reward that is still to be had: new is whom the player hasn't met yet.
    void ShowAsOffer();
    void SetLevelUpDisplayVisibility(bool isVisible) const;
    // Further cards slide out from behind the first one.
    void AddWorkerCellsFan();
    void ClearWorkerCellsFan();
    void OnClick() { OpenPage(data); }
    // Of the helper or the crate that the reward brings. False when it has none here.
    static bool OpenPage(const std::shared_ptr<IReward>& reward);

    WorkerPanel* GetWorkerPanel() const;  // null before the cell has shown worker cards

private:
    WENDLOW_DESCRIBE(RewardCell, (Cell),
                     (iconImage, frameImage, useRarityFrame, newRewardIndicator, newBannerText, descriptionText,
                      infoText, rarityTag, rarityText, nameText, showAmount, isAmountBelowCard, currentBonusText,
                      nextBonusText, workerCellTemplate, workerCellContainer, levelUpDisplayElements))

    void PopulateWorkerCell(WorkerConfig& worker);
    void PopulateIcon();
    void PopulateTexts(const WorkerCardReward* workerCards);
    void PopulateRarity();
    WorkerCell* CreateWorkerCell() const;

    OptionalRef<Image> iconImage;
    OptionalRef<Image> frameImage;  // of all but worker cards, which have their own
    bool useRarityFrame = false;    // the frame has the colour of the rarity, and there is none without one
    OptionalRef<SceneObject> newRewardIndicator;
    OptionalRef<Label> newBannerText;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> infoText;
    OptionalRef<Image> rarityTag;  // in the colour of the rarity, behind its name
    OptionalRef<Label> rarityText;
    OptionalRef<Label> nameText;
    bool showAmount = false;         // in place of the whole description
    bool isAmountBelowCard = false;  // where the card is too small for the number on it
    OptionalRef<Label> currentBonusText;
    OptionalRef<Label> nextBonusText;
    OptionalRef<WorkerCell> workerCellTemplate;
    OptionalRef<SceneObject> workerCellContainer;
    std::vector<OptionalRef<SceneObject>> levelUpDisplayElements;

    Ref<WorkerCell> m_workerCell;
    std::vector<Ref<WorkerCell>> m_workerCellsFan;
};

class RewardCellLayout : public BaseCellLayout<RewardCell, IReward> {
public:
    static constexpr size_t FEW = 4;

    // One with large cells shows a few rewards in them, in two columns.
    void PopulateCells(const Rewards& rewards, bool sort = true);
    // Rewards that are still to be had.
    void PopulateOffers(const Rewards& rewards, bool sort = true);
    float GetRowsHeight() const;  // of a grid, with one to spare

private:
    WENDLOW_DESCRIBE(RewardCellLayout, (CellLayout), (largeCellTemplate))

    Cell* GetCellTemplate(const IReward& reward) const override;

    OptionalRef<RewardCell> largeCellTemplate;
    bool m_showsFew = false;
};

// A reward that is granted so many times, as an icon and a number.
class RewardCountCell : public IconAndLabelCell {
public:
    struct CellData : IconAndLabelCellData {
        CellData() { backgroundColor = {255, 255, 255, 255}; }
        std::shared_ptr<IReward> reward;
        int applicationCount = 0;
    };

    void Populate(std::shared_ptr<IconAndLabelCellData> cellData) override;
    void SetApplicationCount(int count);

private:
    WENDLOW_DESCRIBE(RewardCountCell, (IconAndLabelCell), ())

    std::shared_ptr<IReward> m_reward;
    int m_applicationCount = 0;
};

class RewardCountCellLayout : public BaseCellLayout<RewardCountCell, IconAndLabelCellData> {
    WENDLOW_DESCRIBE(RewardCountCellLayout, (CellLayout), ())
};

}  // namespace wendlow
