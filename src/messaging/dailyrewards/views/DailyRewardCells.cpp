/*
 * Draws the calendar of daily rewards and passes the player's clicks on to DailyRewardManager. A
 * course cell makes the data for its day cells from the config and the model; a day cell turns the
 * state of its day into one Look for the free and one for the premium reward; a panel puts that
 * Look on its images. Day cells point straight into the course model, so a refresh reads the
 * present state without new data. After each refresh of the current course, the course cell paints
 * the waiting day or the next one over what the model says.
 */
#include "messaging/dailyrewards/views/DailyRewardCells.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"
#include "rewards/loot/PackRewards.h"
#include "shop/ShopConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(DayRewardPanel)
WENDLOW_REGISTER(DayCell)
WENDLOW_REGISTER(DayCellLayout)
WENDLOW_REGISTER(CourseCell)
WENDLOW_REGISTER(CourseCellLayout)
WENDLOW_METHOD(DayCell, OnClaimFreeRewardClick)
WENDLOW_METHOD(DayCell, OnClaimPremiumRewardClick)
WENDLOW_METHOD(DayCell, OnFreeRewardCardClick)
WENDLOW_METHOD(DayCell, OnPremiumRewardCardClick)
WENDLOW_METHOD(DayCell, OnUnlockPremiumButtonClick)
WENDLOW_METHOD(DayCell, OnLockedPremiumRewardClick)

// --- A reward

void DayRewardPanel::PopulateReward(const IReward* reward, int subTextSizePercent) const {
    // A day may lack one of its rewards; icon and text are then hidden, and their old content
    // stays behind them.
    SetActive(rewardIcon, reward != nullptr);
    SetActive(rewardText, reward != nullptr);
    if (!reward)
        return;
    SetSprite(rewardIcon, reward->GetIcon());
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(rewardText,
            texts.GetText("DayCell_RewardText", {{"rewardAmount", reward->LocalizeAmount(1)},
                                                 {"subTextRelativeSizePctg", std::to_string(subTextSizePercent)},
                                                 {"rewardSubText", reward->LocalizeName()}}));
}

void DayRewardPanel::Show(const Look& look) const {
    // Each part is set, on or off, whatever it was before: the same panel is shown again with
    // other states, and a part left out here would keep its former look.
    for (Image* image : {rewardIcon.Get(), background.Get(), iconBackground.Get()})
        SetMaterial(image, look.material);
    SetActive(glow, look.glow != nullptr);
    SetSprite(glow, look.glow);
    SetActive(claimButton, look.canClaim);
    SetActive(checkMark, look.isClaimed);
    SetActive(lockImage, look.isLocked);
    SetActive(missedImage, look.isMissed);
    SetActive(shine, look.shines);
}

// --- A day

void DayCell::Populate(std::shared_ptr<CellData> cellData) {
    // Checked before the base class takes the data, so a refused cell keeps what it had. A
    // configured day that the model does not have arrives here with a null dayModel.
    if (!cellData || !cellData->dayConfig || !cellData->dayModel)
        return Log::Error("Failed to populate DayCell, cell data was null.");
    BaseCell::Populate(std::move(cellData));
    freeReward->PopulateReward(data->dayConfig->reward.get(), rewardSubTextRelSizePctg);
    premiumReward->PopulateReward(data->dayConfig->premiumReward.get(), rewardSubTextRelSizePctg);
    SetState(static_cast<DayModel::State>(data->dayModel->state), data->isCurrentDay);
}

void DayCell::Refresh() {
    const CourseModel* course = DailyRewardManager::instance().GetCurrentCourseModel();
    if (!data || !course)
        return;
    // Worked out anew because the day may have changed since Populate. As the state is read from
    // the model, a Next painted earlier is lost here and has to be painted again.
    data->isCurrentDay = data->dayIndex == course->GetCurrentDayIndexClamped();
    SetState(static_cast<DayModel::State>(data->dayModel->state), data->isCurrentDay);
}

const std::string& DayCell::GetDaySprite(DayModel::State state, bool isCurrentDay) const {
    // The state goes before the day: today's cell gets the missed sprite if today is Missed. Only
    // Claimable and Claimed reach the default, where being today makes a difference.
    switch (state) {
        case DayModel::Blocked:
            return blockedDaySprite;
        case DayModel::Missed:
        case DayModel::CompletelyMissed:
            return missedDaySprite;
        case DayModel::Next:
            return nextDaySprite;
        default:
            return isCurrentDay ? currentDaySprite : normalDaySprite;
    }
}

// The state comes from the caller and may differ from the model's, as with Next, while the claimed
// flags are read from the model. For example, a Claimed day without premium whose free reward was
// taken shows a check mark on the free side, a lock on the premium side and the unlock button.
void DayCell::SetState(DayModel::State state, bool isCurrentDay) {
    if (!data)
        return;
    const bool isPremium = DailyRewardManager::instance().IsPremium();
    const bool isMissed = state == DayModel::Missed || state == DayModel::CompletelyMissed;
    const bool isAhead = state == DayModel::Blocked || state == DayModel::Next;
    const bool isOpen = state == DayModel::Claimable;
    const SpriteManager& sprites = SpriteManager::instance();
    const DayModel& day = *data->dayModel;

    // What both rewards share. A missed day glows in its own colour whether or not it is today;
    // other days get a glow here only if they are today and already reached.
    const auto makeLook = [&](bool isClaimed) {
        DayRewardPanel::Look look;
        look.isClaimed = isClaimed;
        look.isMissed = isMissed;
        look.material = isAhead ? ImageMaterial::Grayscale : ImageMaterial::Normal;
        if (isMissed || (isCurrentDay && !isAhead))
            look.glow = sprites.LoadSprite(isMissed ? missedGlowSprite : currentGlowSprite);
        return look;
    };
    DayRewardPanel::Look free = makeLook(day.hasClaimedFreeReward);
    free.canClaim = isOpen && !day.hasClaimedFreeReward;
    // Besides the days ahead, a day that counts as Claimed without its free reward being taken is
    // locked for players without premium.
    free.isLocked = isAhead || (state == DayModel::Claimed && !isPremium && !day.hasClaimedFreeReward);
    DayRewardPanel::Look premium = makeLook(day.hasClaimedPremiumReward);
    premium.canClaim = isOpen && isPremium && !day.hasClaimedPremiumReward;
    // Days ahead are locked even with premium. On missed days without premium the lock is left
    // out, and the missed mark stands alone.
    premium.isLocked = isAhead || (!isPremium && !isMissed);
    // Goes by the day alone: without premium, a Claimable day shines behind its lock and has no
    // claim button.
    premium.shines = isOpen;
    // On an open day the glow goes once the premium reward is taken. Otherwise a reached day that
    // got no glow above receives the normal one, which the free side does not have.
    if (isOpen && day.hasClaimedPremiumReward)
        premium.glow = nullptr;
    else if (!premium.glow && !isAhead)
        premium.glow = sprites.LoadSprite(normalGlowSprite);

    SetText(dayText, data->dayConfig->name);
    dayTextBackground->SetSprite(GetDaySprite(state, isCurrentDay));
    freeReward->Show(free);
    premiumReward->Show(premium);
    // Next is not excluded, so without premium the button also stands on the day after today, but
    // not on the Blocked days behind it.
    SetActive(unlockPremiumButton, !isPremium && !isMissed && state != DayModel::Blocked);
}

void DayCell::OnClaimFreeRewardClick() {
    // Asked again at the click, since model or premium may have changed after the button was
    // drawn.
    if (data && data->dayModel->CanClaimFreeReward(DailyRewardManager::instance().IsPremium()))
        DailyRewardManager::instance().ClaimDayFreeReward(data->dayConfig.get(), data->dayModel);
}

void DayCell::OnClaimPremiumRewardClick() {
    if (data && data->dayModel->CanClaimPremiumReward(DailyRewardManager::instance().IsPremium()))
        DailyRewardManager::instance().ClaimDayPremiumReward(data->dayConfig.get(), data->dayModel);
}

void DayCell::OnRewardCardClick(bool isPremiumReward) {
    if (!data)
        return;
    // Only packs have a preview. Another kind of reward, or none, makes the cast give null, and
    // the click does nothing.
    const auto& reward = isPremiumReward ? data->dayConfig->premiumReward : data->dayConfig->reward;
    if (const auto pack = std::dynamic_pointer_cast<PackRewards>(reward))
        DialogHelper::DisplayPackRewardsPreviewDialog(pack, true);
}

// Where the market has no subscriptions yet, the boost opens the second gifts.
void DayCell::OnUnlockPremiumButtonClick() {
    const auto subscriptions = ShopManager::instance().GetShopCategoryConfig(ShopCategory::SUBSCRIPTION);
    if (!ShopCategoryUIHelper::IsActiveShopCategory(subscriptions.get()))
        return OnLockedPremiumRewardClick();
    // Fetched before the shop is loaded, because another dialog could be the active one
    // afterwards.
    BaseDialog* const dialog = ViewManager::instance().activeDialog();
    DeepLinkHelper::LoadShopScreen(ShopCategory::SUBSCRIPTION);
    if (dialog)
        dialog->Close();
}

void DayCell::OnLockedPremiumRewardClick() {
    if (DailyRewardManager::instance().IsPremium())  // there is nothing left to unlock
        return OnPremiumRewardCardClick();
    DailyRewardBoostInterstitialDialog::Offer("RewardInterstitialAdConfirmTitle_DailyRewardBoost_LockedReward",
                                              "DailyRewardBoostPurchase_LockedReward");
}

// --- A course

void CourseCell::Populate(std::shared_ptr<CellData> cellData) {
    if (!cellData || !cellData->courseConfig || !cellData->courseModel || !dayCellLayout)
        return Log::Error("Failed to populate CourseCell, cell data was null.");
    BaseCell::Populate(std::move(cellData));
    const CourseModel* current = DailyRewardManager::instance().GetCurrentCourseModel();
    // -1 matches no day index, so without a current course no cell is marked as today.
    const int today = current ? current->GetCurrentDayIndexClamped() : -1;
    DayCellLayout::DataList days;
    // The config decides how many cells there are. Where the model has fewer days, dayModel is
    // null and DayCell::Populate refuses the data.
    for (size_t i = 0; i < data->courseConfig->days.size(); ++i) {
        auto day = std::make_shared<DayCellData>();
        day->dayConfig = data->courseConfig->days[i];
        // Written into the config object that the cell shares, from where SetState reads it. Index
        // 0 becomes day number 1.
        day->dayConfig->name =
            LocalizationManager::instance().GetText("DailyRewardDayName", {{"dayNumber", std::to_string(i + 1)}});
        // Points into the model's vector and holds only while its elements stay in place. Code
        // that adds or removes days has to populate the cell again.
        day->dayModel = i < data->courseModel->days.size() ? &data->courseModel->days[i] : nullptr;
        day->dayIndex = static_cast<int>(i);
        day->isCurrentDay = day->dayIndex == today;
        days.push_back(std::move(day));
    }
    dayCellLayout->PopulateCells(days);
    // Only the current course moves on with time. The day cells were filled from the states before
    // this update, so the Refresh below is needed to show the new ones.
    if (data->isCurrentCourse)
        data->courseModel->Update(data->courseConfig.get());
    Refresh();
}

void CourseCell::Refresh() {
    if (!data)
        return;
    // The current course may have changed since the data was made, so the flag is renewed before
    // it is used below.
    data->isCurrentCourse = data->courseIndex == DailyRewardManager::instance().GetCurrentCourseIndex();
    // Has to run before MarkToday, since it draws the cells from the model and would wipe out the
    // marks. onRefresh comes last, when the cells are finished.
    dayCellLayout->RefreshCells();
    if (data->isCurrentCourse)
        MarkToday();
    onRefresh.Raise();
}

// And the day after it, which is the next to come.
void CourseCell::MarkToday() {
    const int today = data->courseModel->GetCurrentDayIndexClamped();
    // A course that waits shows its day as today and announces no next one. Otherwise the cell
    // after today is painted as Next, if there is one: with 7 cells, today at index 5 marks cell
    // 6, and today at index 6 marks none. The model keeps its own state in both cases.
    if (data->courseModel->GetScore() == CourseModel::FailIncomplete) {
        if (DayCell* cell = dayCellLayout->GetCell(today))
            cell->SetState(static_cast<DayModel::State>(data->courseModel->days[today].state), true);
    } else if (today + 1 < dayCellLayout->GetCellCount()) {
        dayCellLayout->GetCell(today + 1)->SetState(DayModel::Next, false);
    }
}

}  // namespace wendlow
