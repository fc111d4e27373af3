#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/TextInputDialog.h"

namespace wendlow {

class BottleneckDialog;
class DailyRewardBoostInterstitialDialog;
class DailyRewardDialog;
class DailyRewardPremiumExplanationDialog;
class GetMoreCoinsDialog;
class IShopItemConfig;
class InvestmentConfig;
class InvestmentInfoDialog;
class InvestmentUnlockDialog;
class LanguageSelectDialog;
class LoadingDialog;
class LootCratePurchaseStartDialog;
class MicroboostDialog;
class MicroeventEndDialog;
class MicroeventInfoDialog;
class MysteryBoxInsidesDialog;
class NarratorConfirmDialog;
class NarratorDialog;
class PackRewards;
class PackRewardsPreviewDialog;
class PackRewardsShopItemConfig;
class PersonalRewardDialog;
class PrestigeConfirmDialog;
class PrestigeTransitionDialog;
class PrivacyDialog;
class SoftWallCompleteDialog;
class SoftWallInfoDialog;
class PurchasableShopItemConfig;
class PurchaseStartConfirmDialog;
class RewardsConfirmDialog;
class RewardsNarratorDialog;
class ResourceConsumptionConfirmationDialog;
class ShopScreenProxyDialog;
class SmartCategoryInterstitialDialog;
class StackableAdsDialog;
class SubscriptionCategoryInterstitialDialog;
class UserEventScheduleConfig;
class WelcomeBackDialog;
class WorkerConfig;
class WorkerInfoDialog;
class WorkerQuestEndsDialog;
class WorkerQuestStartConfirmDialog;
class WorkerSkinConfig;
class WorkerSkinInfoDialog;
struct LanguageSelectDialogOptions;
struct MicroboostDialogOptions;
struct MicroeventEndDialogOptions;
struct NarratorConfirmDialogOptions;
struct NarratorDialogOptions;
struct NarratorOptions;
struct RewardsConfirmDialogOptions;
struct SoftWallCompleteDialogOptions;
struct ResourceConsumptionConfirmationDialogOptions;
struct WelcomeBackDialogOptions;
struct WorkerQuestEndsDialogOptions;
struct WorkerQuestStartDialogOptions;

// Opens dialogs: the only way in which features do. An opener answers null when the dialog can't open now, and then
// nothing else needs to be done. Whoever adds a dialog adds its opener:
//
//     ShopOfferDialog* DialogHelper::DisplayShopOfferDialog(const Offer* offer, bool hideCurrentDialog) {
//         if (IsMissing(offer, "shop offer dialog", "offer is"))
//             return nullptr;
//         return Open<ShopOfferDialog>(hideCurrentDialog, [&](ShopOfferDialog& dialog) { dialog.Populate(*offer); });
//     }
class DialogHelper {
public:
    using Callback = std::function<void()>;
    using ConfirmOptions = std::shared_ptr<ConfirmDialog::Options>;

    // A message with one button.
    static ConfirmDialog* DisplayAlertDialog(const std::string& title, const std::string& message,
                                             Callback onAccept = {}, bool hideCurrentDialog = false,
                                             bool disableBackgroundClick = false);
    // The texts "AlertTitle_" and "AlertMessage_" + key; the background doesn't close it.
    static ConfirmDialog* DisplayAlertDialog(std::string_view key,
                                             const OrderedMap<std::string, std::string>& replacements = {},
                                             Callback onAccept = {});
    // A message with an accept and a close button.
    static ConfirmDialog* DisplayAcceptDialog(ConfirmOptions options, bool hideCurrentDialog);
    // As the options say; always hides the current dialog.
    static ConfirmDialog* DisplayConfirmDialog(ConfirmOptions options, bool hideCurrentDialog);
    static TextInputDialog* DisplayTextInputDialog(std::shared_ptr<TextInputDialog::Options> options,
                                                   bool hideCurrentDialog);
    static PrivacyDialog* DisplayPrivacyDialog(const std::string& title, const std::string& message,
                                               const std::string& acceptButtonText, Callback onAccept,
                                               bool hideCurrentDialog, bool forceClose);
    static LanguageSelectDialog* DisplayLanguageSelectDialog(const LanguageSelectDialogOptions& options,
                                                             bool hideCurrentDialog);
    static void DisplayNoAdsDialog(const Callback& closeCallback);
    static LoadingDialog* DisplayLoadingDialog(bool hideCurrentDialog);

    static InvestmentUnlockDialog* DisplayInvestmentUnlockDialog(const InvestmentConfig* investmentConfig,
                                                                 bool hideCurrentDialog);
    // In place of that of another investment.
    static InvestmentInfoDialog* DisplayInvestmentInfoDialog(InvestmentConfig* investmentConfig,
                                                             bool hideCurrentDialog);
    static GetMoreCoinsDialog* DisplayGetMoreCoinsDialog(double requiredCoins);

    // Title, message and buttons are set here; the rest of the options is the opener's.
    static PrestigeConfirmDialog* DisplayPrestigeConfirmDialog(ConfirmOptions options, bool hideCurrentDialog);
    static PrestigeTransitionDialog* DisplayPrestigeTransitionDialog(int prestigeLevel, bool hideCurrentDialog);
    static SoftWallInfoDialog* DisplaySoftWallInfoDialog(bool hideCurrentDialog);
    static SoftWallCompleteDialog* DisplaySoftWallCompleteDialog(const SoftWallCompleteDialogOptions* options,
                                                                 bool hideCurrentDialog);

    // Advises to upgrade the second one first.
    static BottleneckDialog* DisplayBottleneckDialog(std::string_view lessEfficientGeneratorName,
                                                     const std::string& lessEfficientGeneratorDisplayName,
                                                     std::string_view moreEfficientInvestmentName,
                                                     const std::string& moreEfficientInvestmentDisplayName,
                                                     Callback confirmAction, bool alternative);
    static ResourceConsumptionConfirmationDialog* DisplayResourceConsumptionConfirmDialog(
        std::shared_ptr<ResourceConsumptionConfirmationDialogOptions> options, bool hideCurrentDialog);
    static MicroboostDialog* DisplayMicroboost(const MicroboostDialogOptions& options, bool hideCurrentDialog);
    // Only over the bare board, once the introduction is over. One that is open shows the new options.
    static WelcomeBackDialog* DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                       bool hideCurrentDialog);

    static WorkerInfoDialog* DisplayWorkerInfoDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
    // A skin that the player doesn't have yet.
    static WorkerSkinInfoDialog* DisplayWorkerSkinInfoDialog(WorkerSkinConfig* skinConfig, bool hideCurrentDialog);
    static void DisplayGetMoreCardsDialog();
    // Whether the dialog has opened.
    static bool DisplayWorkerUnlockDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
    static bool DisplayWorkerUpgradeDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
    // A worker asks for leave; a worker is back.
    static WorkerQuestStartConfirmDialog* DisplayWorkerQuestStart(const WorkerQuestStartDialogOptions& options,
                                                                  bool hideCurrentDialog);
    static WorkerQuestEndsDialog* DisplayWorkerQuestEnds(const WorkerQuestEndsDialogOptions& options,
                                                         bool hideCurrentDialog);

    // --- The shop; defined beside its dialogs ---

    // Asks before a purchase, or offers it again after one.
    static PurchaseStartConfirmDialog* DisplayPurchaseStartedConfirmDialog(
        const std::shared_ptr<IShopItemConfig>& shopItemConfig, std::string_view context,
        Callback onPurchaseStartConfirmed, bool repurchase, bool hideCurrentDialog);
    static LootCratePurchaseStartDialog* DisplayLootCratePurchaseStartDialog(
        const std::shared_ptr<PackRewardsShopItemConfig>& shopItemConfig, std::string_view context,
        Callback onPurchaseStartConfirmed, bool hideButtons, bool hideCurrentDialog);
    // Announces an item on sale.
    static SmartCategoryInterstitialDialog* DisplaySmartCategoryInterstitialDialog(
        const std::shared_ptr<IShopItemConfig>& shopItemConfig, const std::string& titleText, std::string_view context,
        bool hideCurrentDialog);
    // Without groups all subscriptions.
    static SubscriptionCategoryInterstitialDialog* DisplaySubscriptionCategoryInterstitialDialog(
        std::string_view context, Callback onCloseCallback, bool hideCurrentDialog,
        std::vector<std::string> subscriptionGroupsToShow = {});
    // The earnings bonus for videos; `dialogToRefresh` goes on if it is still open.
    static StackableAdsDialog* DisplayStackableAdsDialog(bool rewatchAdFlow, bool hideCurrentDialog,
                                                         StackableAdsDialog* dialogToRefresh = nullptr);
    static ShopScreenProxyDialog* DisplayShopScreenWithDialogProxy(std::string_view shopCategoryName);

    // A narrator's message with one button; with a close button; with a cancel button too.
    static NarratorConfirmDialog* DisplayNarratorAlertDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                             bool hideCurrentDialog);
    static NarratorConfirmDialog* DisplayNarratorAcceptDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                              bool hideCurrentDialog);
    static NarratorConfirmDialog* DisplayNarratorConfirmDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                               bool hideCurrentDialog);
    // Without narrator options the usual one speaks.
    static NarratorConfirmDialog* DisplayNarratorAlertDialog(const std::string& message,
                                                             const NarratorOptions* narratorOptions = nullptr,
                                                             Callback onAccept = {}, bool hideCurrentDialog = false);
    // A narrator in a speech bubble.
    static NarratorDialog* DisplayNarratorDialog(const NarratorDialogOptions& options, bool hideCurrentDialog);
    static PersonalRewardDialog* DisplayCollectPersonalRewardDialog();

    // Shows what the player has just been given, out of a chest.
    static RewardsConfirmDialog* DisplayRewardConfirmDialog(std::shared_ptr<RewardsConfirmDialogOptions> options,
                                                            bool hideCurrentDialog);
    static RewardsConfirmDialog* DisplayRewardConfirmDialog(const Rewards& rewards, bool hideCurrentDialog);
    // What a reward gave after a purchase; with a shop item, it is offered once more.
    static RewardsNarratorDialog* DisplayRewardsNarratorDialog(
        const Rewards& rewards, bool hideCurrentDialog,
        std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem = nullptr);
    static PackRewardsPreviewDialog* DisplayPackRewardsPreviewDialog(std::shared_ptr<PackRewards> packRewards,
                                                                     bool hideCurrentDialog);
    // What is in the box of the crafting workshop.
    static void DisplayMysteryBoxInsidesDialog();

    // The calendar. A finished course is closed first, after a last offer of the boost.
    static DailyRewardDialog* DisplayDailyRewardDialog();
    static DailyRewardBoostInterstitialDialog* DisplayDailyRewardBoostInterstitialDialog(ConfirmOptions options);
    static DailyRewardPremiumExplanationDialog* DisplayDailyRewardPremiumExplanationDialog(
        std::function<void(const std::shared_ptr<IShopItemConfig>&, const std::optional<Rewards>&)> buyCallback);

    // --- Micro-events; defined beside their dialogs ---

    // What runs now, and how the last one ended.
    static MicroeventInfoDialog* DisplayMicroevent(bool hideCurrentDialog);
    static MicroeventEndDialog* DisplayMicroeventEnd(MicroeventEndDialogOptions options, bool hideCurrentDialog);

    // Stand-ins: these dialogs come with their features.
    // Of a live event's leaderboard, or that of the main game.
    static void DisplayLeaderboardDialog(const UserEventScheduleConfig*) {}
    static void DisplayPlayerOfTheWeek(bool /* hideCurrentDialog */) {}
    static void DisplayEventAchievements(bool /* hideCurrentDialog */) {}
    static void DisplayPlayerProfileDialog(bool /* useLocalPlayer */, bool /* hideCurrentDialog */) {}
    // Both hide the current dialog. The origin is the view that opens them, for analytics.
    static void DisplayCraftingDialog(std::string_view /* origin */) {}
    static void DisplayEventCraftingDialog(std::string_view /* origin */, const Sprite* /* adPullIcon */,
                                           const std::string& /* adPullText */) {}

private:
    // Stacks a dialog and fills it.
    template <class T, class Fill>
    static T* Open(bool hideCurrentDialog, const Fill& fill);
    // Warns that there is nothing to fill a dialog with.
    static bool IsMissing(const void* argument, std::string_view what, std::string_view argumentName);
};

}  // namespace wendlow
