#include "ui/shell/DialogHelper.h"

#include "collection/MysteryBoxBlock.h"
#include "content/assets/AssetManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/settings/LanguageSelectDialog.h"
#include "core/settings/PrivacyDialog.h"
#include "economy/abilities/views/MicroboostDialog.h"
#include "economy/idle/views/ResourceConsumptionConfirmationDialog.h"
#include "economy/idle/views/WelcomeBackDialog.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/investments/views/BottleneckDialog.h"
#include "economy/investments/views/GetMoreCoinsDialog.h"
#include "economy/investments/views/InvestmentInfoDialog.h"
#include "economy/investments/views/InvestmentUnlockDialog.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "economy/prestige/views/PrestigeTransitionDialog.h"
#include "economy/prestige/views/SoftWallCompleteDialog.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "engine/base/Log.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/views/PackRewardsPreviewDialog.h"
#include "rewards/views/RewardsConfirmDialog.h"
#include "rewards/views/RewardsNarratorDialog.h"
#include "shop/BaseShopItemConfig.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/PersonalRewardDialog.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/LoadingDialog.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkersConfig.h"
#include "workers/quests/WorkerQuestEndsDialog.h"
#include "workers/quests/WorkerQuestStartConfirmDialog.h"
#include "workers/views/WorkerInfoDialog.h"
#include "workers/views/WorkerSkinInfoDialog.h"
#include "workers/views/WorkerUnlockDialog.h"
#include "workers/views/WorkerUpgradeDialog.h"

namespace wendlow {

template <class T, class Fill>
T* DialogHelper::Open(bool hideCurrentDialog, const Fill& fill) {
    T* dialog = ViewManager::instance().StackDialog<T>(hideCurrentDialog);
    if (dialog)
        fill(*dialog);
    return dialog;
}

bool DialogHelper::IsMissing(const void* argument, std::string_view what, std::string_view argumentName) {
    if (!argument)
        Log::Warning("Unable to display " + std::string(what) + "; " + std::string(argumentName) + " null.");
    return !argument;
}

ConfirmDialog* DialogHelper::DisplayAlertDialog(const std::string& title, const std::string& message, Callback onAccept,
                                                bool hideCurrentDialog, bool disableBackgroundClick) {
    return Open<ConfirmDialog>(hideCurrentDialog, [&](ConfirmDialog& dialog) {
        auto options = std::make_shared<ConfirmDialog::Options>();
        options->titleText = title;
        options->messageText = message;
        options->acceptButtonCallback = std::move(onAccept);
        options->disableBackgroundClick = disableBackgroundClick;
        dialog.Populate(std::move(options));
    });
}

ConfirmDialog* DialogHelper::DisplayAlertDialog(std::string_view key,
                                                const OrderedMap<std::string, std::string>& replacements,
                                                Callback onAccept) {
    const LocalizationManager& texts = LocalizationManager::instance();
    return DisplayAlertDialog(texts.GetPrefixedText("AlertTitle_", key, replacements),
                              texts.GetPrefixedText("AlertMessage_", key, replacements), std::move(onAccept), false,
                              true);
}

ConfirmDialog* DialogHelper::DisplayAcceptDialog(ConfirmOptions options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "accept dialog", "options is"))
        return nullptr;
    return Open<ConfirmDialog>(hideCurrentDialog, [&](ConfirmDialog& dialog) {
        options->closeButtonVisible = true;
        options->cancelButtonVisible = false;
        dialog.Populate(std::move(options));
    });
}

ConfirmDialog* DialogHelper::DisplayConfirmDialog(ConfirmOptions options, bool) {
    if (IsMissing(options.get(), "confirm dialog", "options is"))
        return nullptr;
    return Open<ConfirmDialog>(true, [&](ConfirmDialog& dialog) { dialog.Populate(std::move(options)); });
}

TextInputDialog* DialogHelper::DisplayTextInputDialog(std::shared_ptr<TextInputDialog::Options> options, bool) {
    if (IsMissing(options.get(), "text input dialog", "options are"))
        return nullptr;
    return Open<TextInputDialog>(true, [&](TextInputDialog& dialog) { dialog.Populate(std::move(options)); });
}

PrivacyDialog* DialogHelper::DisplayPrivacyDialog(const std::string& title, const std::string& message,
                                                  const std::string& acceptButtonText, Callback onAccept,
                                                  bool hideCurrentDialog, bool forceClose) {
    return Open<PrivacyDialog>(hideCurrentDialog, [&](PrivacyDialog& dialog) {
        auto options = std::make_shared<ConfirmDialog::Options>();
        options->titleText = title;
        options->messageText = message;
        options->acceptButtonText = acceptButtonText;
        options->acceptButtonCallback = std::move(onAccept);
        options->disableBackgroundClick = forceClose;
        dialog.Populate(std::move(options));
    });
}

LanguageSelectDialog* DialogHelper::DisplayLanguageSelectDialog(const LanguageSelectDialogOptions& options,
                                                                bool hideCurrentDialog) {
    return Open<LanguageSelectDialog>(hideCurrentDialog,
                                      [&](LanguageSelectDialog& dialog) { dialog.Populate(options); });
}

void DialogHelper::DisplayNoAdsDialog(const Callback& closeCallback) {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetText("NoAdsDialog_Title");
    options->messageText = texts.GetText("NoAdsDialog_Message");
    options->acceptButtonText = texts.GetText("NoAdsDialog_AcceptButton");
    options->acceptButtonCallback = options->closeButtonCallback = closeCallback;
    DisplayAcceptDialog(std::move(options), true);
}

NarratorConfirmDialog* DialogHelper::DisplayNarratorAlertDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                                bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator alert dialog", "options is"))
        return nullptr;
    options->closeButtonVisible = false;
    options->cancelButtonVisible = false;
    return Open<NarratorConfirmDialog>(hideCurrentDialog,
                                       [&](NarratorConfirmDialog& dialog) { dialog.Populate(std::move(options)); });
}

NarratorConfirmDialog* DialogHelper::DisplayNarratorAcceptDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                                 bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator accept dialog", "options is"))
        return nullptr;
    options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    return Open<NarratorConfirmDialog>(hideCurrentDialog,
                                       [&](NarratorConfirmDialog& dialog) { dialog.Populate(std::move(options)); });
}

NarratorConfirmDialog* DialogHelper::DisplayNarratorConfirmDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                                  bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator confirm dialog", "options is"))
        return nullptr;
    options->closeButtonVisible = true;
    options->cancelButtonVisible = true;
    return Open<NarratorConfirmDialog>(hideCurrentDialog,
                                       [&](NarratorConfirmDialog& dialog) { dialog.Populate(std::move(options)); });
}

NarratorConfirmDialog* DialogHelper::DisplayNarratorAlertDialog(const std::string& message,
                                                                const NarratorOptions* narratorOptions,
                                                                Callback onAccept, bool hideCurrentDialog) {
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = message;
    options->narratorOptions = narratorOptions ? *narratorOptions : CommonNarrator::DEFAULT_NEUTRAL;
    options->acceptButtonCallback = std::move(onAccept);
    return DisplayNarratorAlertDialog(std::move(options), hideCurrentDialog);
}

NarratorDialog* DialogHelper::DisplayNarratorDialog(const NarratorDialogOptions& options, bool hideCurrentDialog) {
    return Open<NarratorDialog>(hideCurrentDialog, [&](NarratorDialog& dialog) { dialog.Populate(options); });
}

PersonalRewardDialog* DialogHelper::DisplayCollectPersonalRewardDialog() {
    return Open<PersonalRewardDialog>(true, [](PersonalRewardDialog& dialog) { dialog.Populate(); });
}

RewardsConfirmDialog* DialogHelper::DisplayRewardConfirmDialog(std::shared_ptr<RewardsConfirmDialogOptions> options,
                                                               bool hideCurrentDialog) {
    if (IsMissing(options.get(), "confirm dialog", "options is"))
        return nullptr;
    options->disableBackgroundClick = options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    return Open<RewardsConfirmDialog>(hideCurrentDialog,
                                      [&](RewardsConfirmDialog& dialog) { dialog.Populate(std::move(options)); });
}

RewardsConfirmDialog* DialogHelper::DisplayRewardConfirmDialog(const Rewards& rewards, bool hideCurrentDialog) {
    auto options = std::make_shared<RewardsConfirmDialogOptions>();
    options->rewards = rewards;
    return DisplayRewardConfirmDialog(std::move(options), hideCurrentDialog);
}

RewardsNarratorDialog* DialogHelper::DisplayRewardsNarratorDialog(
    const Rewards& rewards, bool hideCurrentDialog, std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem) {
    return Open<RewardsNarratorDialog>(hideCurrentDialog, [&](RewardsNarratorDialog& dialog) {
        auto options = std::make_shared<NarratorConfirmDialogOptions>();
        options->messageText = LocalizationManager::instance().GetPrefixedText("AlertMessage_", "PurchaseComplete");
        options->narratorOptions = CommonNarrator::GURNIE_NEUTRAL;
        dialog.Populate(std::move(options), rewards, std::move(rebuyShopItem));
    });
}

PackRewardsPreviewDialog* DialogHelper::DisplayPackRewardsPreviewDialog(std::shared_ptr<PackRewards> packRewards,
                                                                        bool hideCurrentDialog) {
    if (IsMissing(packRewards.get(), "pack rewards preview dialog", "packRewards is"))
        return nullptr;
    return Open<PackRewardsPreviewDialog>(hideCurrentDialog, [&](PackRewardsPreviewDialog& dialog) {
        auto options = std::make_shared<PackRewardsPreviewDialogOptions>();
        options->packRewards = std::move(packRewards);
        dialog.Populate(std::move(options));
    });
}

void DialogHelper::DisplayMysteryBoxInsidesDialog() {
    Open<MysteryBoxInsidesDialog>(true, [](MysteryBoxInsidesDialog& dialog) { dialog.Populate(); });
}

InvestmentUnlockDialog* DialogHelper::DisplayInvestmentUnlockDialog(const InvestmentConfig* investmentConfig,
                                                                    bool hideCurrentDialog) {
    if (IsMissing(investmentConfig, "investment unlock dialog", "investmentConfig is"))
        return nullptr;
    return Open<InvestmentUnlockDialog>(hideCurrentDialog,
                                        [&](InvestmentUnlockDialog& dialog) { dialog.Populate(investmentConfig); });
}

InvestmentInfoDialog* DialogHelper::DisplayInvestmentInfoDialog(InvestmentConfig* investmentConfig,
                                                                bool hideCurrentDialog) {
    if (IsMissing(investmentConfig, "investment info dialog", "investmentConfig is"))
        return nullptr;
    auto* current = dynamic_cast<InvestmentInfoDialog*>(ViewManager::instance().activeDialog());
    if (current && current->investmentName != investmentConfig->name)
        current->Close(true);
    if (!InvestmentInfoDialog::CanDisplay())
        return nullptr;
    return Open<InvestmentInfoDialog>(hideCurrentDialog,
                                      [&](InvestmentInfoDialog& dialog) { dialog.Populate(investmentConfig); });
}

GetMoreCoinsDialog* DialogHelper::DisplayGetMoreCoinsDialog(double requiredCoins) {
    return Open<GetMoreCoinsDialog>(true, [&](GetMoreCoinsDialog& dialog) { dialog.Populate(requiredCoins); });
}

MicroboostDialog* DialogHelper::DisplayMicroboost(const MicroboostDialogOptions& options, bool hideCurrentDialog) {
    return Open<MicroboostDialog>(hideCurrentDialog, [&](MicroboostDialog& dialog) { dialog.Populate(options); });
}

PrestigeConfirmDialog* DialogHelper::DisplayPrestigeConfirmDialog(ConfirmOptions options, bool hideCurrentDialog) {
    if (!options) {
        Log::Warning("Unable to display confirm dialog; options is null.");
        return nullptr;
    }
    return Open<PrestigeConfirmDialog>(hideCurrentDialog, [&](PrestigeConfirmDialog& dialog) {
        const LocalizationManager& texts = LocalizationManager::instance();
        options->titleText = texts.GetPrefixedText("ConfirmTitle_", "Prestige");
        options->messageText = texts.GetPrefixedText("InfoMessage_", "CurrentPrestigeLevelLabel");
        options->closeButtonVisible = true;
        options->cancelButtonVisible = false;
        dialog.Populate(std::move(options));
    });
}

PrestigeTransitionDialog* DialogHelper::DisplayPrestigeTransitionDialog(int prestigeLevel, bool hideCurrentDialog) {
    return Open<PrestigeTransitionDialog>(hideCurrentDialog,
                                          [&](PrestigeTransitionDialog& dialog) { dialog.Populate(prestigeLevel); });
}

SoftWallInfoDialog* DialogHelper::DisplaySoftWallInfoDialog(bool hideCurrentDialog) {
    return Open<SoftWallInfoDialog>(hideCurrentDialog, [](SoftWallInfoDialog& dialog) { dialog.Populate(); });
}

SoftWallCompleteDialog* DialogHelper::DisplaySoftWallCompleteDialog(const SoftWallCompleteDialogOptions* options,
                                                                    bool hideCurrentDialog) {
    return Open<SoftWallCompleteDialog>(hideCurrentDialog,
                                        [&](SoftWallCompleteDialog& dialog) { dialog.Populate(options); });
}

BottleneckDialog* DialogHelper::DisplayBottleneckDialog(std::string_view lessEfficientGeneratorName,
                                                        const std::string& lessEfficientGeneratorDisplayName,
                                                        std::string_view moreEfficientInvestmentName,
                                                        const std::string& moreEfficientInvestmentDisplayName,
                                                        Callback confirmAction, bool alternative) {
    const auto getPicture = [](std::string_view name) {
        return AssetManager::instance().LoadAsset<Sprite>(std::string(name) + "_Investment");
    };
    return Open<BottleneckDialog>(true, [&](BottleneckDialog& dialog) {
        dialog.Populate(getPicture(lessEfficientGeneratorName), getPicture(moreEfficientInvestmentName),
                        lessEfficientGeneratorDisplayName, moreEfficientInvestmentDisplayName, std::move(confirmAction),
                        alternative);
    });
}

ResourceConsumptionConfirmationDialog* DialogHelper::DisplayResourceConsumptionConfirmDialog(
    std::shared_ptr<ResourceConsumptionConfirmationDialogOptions> options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "resource consumption confirm dialog", "options are"))
        return nullptr;
    options->closeButtonVisible = options->cancelButtonVisible = true;
    return Open<ResourceConsumptionConfirmationDialog>(
        hideCurrentDialog, [&](ResourceConsumptionConfirmationDialog& dialog) { dialog.Populate(std::move(options)); });
}

WelcomeBackDialog* DialogHelper::DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                          bool hideCurrentDialog) {
    if (IsMissing(options.get(), "welcome back dialog", "options are"))
        return nullptr;
    if (!TutorialManager::instance().IsIntroductionFTUEFinished()) {
        Log::Warning("Unable to display welcome back dialog; the introduction isn't finished.");
        return nullptr;
    }
    BaseDialog* const current = ViewManager::instance().activeDialog();
    auto* dialog = dynamic_cast<WelcomeBackDialog*>(current);
    if (!current)
        dialog = ViewManager::instance().StackDialog<WelcomeBackDialog>(hideCurrentDialog);
    if (!dialog)
        return nullptr;
    options->closeButtonVisible = true;
    dialog->Populate(std::move(options));
    return dialog;
}

WorkerInfoDialog* DialogHelper::DisplayWorkerInfoDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    if (IsMissing(workerConfig, "worker info dialog", "workerConfig is"))
        return nullptr;
    return Open<WorkerInfoDialog>(hideCurrentDialog, [&](WorkerInfoDialog& dialog) { dialog.Populate(workerConfig); });
}

WorkerSkinInfoDialog* DialogHelper::DisplayWorkerSkinInfoDialog(WorkerSkinConfig* skinConfig, bool hideCurrentDialog) {
    if (IsMissing(skinConfig, "worker skin info dialog", "skinConfig is"))
        return nullptr;
    return Open<WorkerSkinInfoDialog>(hideCurrentDialog,
                                      [&](WorkerSkinInfoDialog& dialog) { dialog.Populate(skinConfig); });
}

void DialogHelper::DisplayGetMoreCardsDialog() {
    Open<GetMoreCardsDialog>(true, [](GetMoreCardsDialog&) {});
}

bool DialogHelper::DisplayWorkerUnlockDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    return !IsMissing(workerConfig, "worker unlock dialog", "workerConfig is") &&
           Open<WorkerUnlockDialog>(hideCurrentDialog,
                                    [&](WorkerUnlockDialog& dialog) { dialog.Populate(workerConfig); });
}

bool DialogHelper::DisplayWorkerUpgradeDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    return !IsMissing(workerConfig, "worker upgrade dialog", "workerConfig is") &&
           Open<WorkerUpgradeDialog>(hideCurrentDialog,
                                     [&](WorkerUpgradeDialog& dialog) { dialog.Populate(workerConfig); });
}

WorkerQuestStartConfirmDialog* DialogHelper::DisplayWorkerQuestStart(const WorkerQuestStartDialogOptions& options,
                                                                     bool hideCurrentDialog) {
    return Open<WorkerQuestStartConfirmDialog>(
        hideCurrentDialog, [&](WorkerQuestStartConfirmDialog& dialog) { dialog.Populate(options); });
}

WorkerQuestEndsDialog* DialogHelper::DisplayWorkerQuestEnds(const WorkerQuestEndsDialogOptions& options,
                                                            bool hideCurrentDialog) {
    return Open<WorkerQuestEndsDialog>(hideCurrentDialog,
                                       [&](WorkerQuestEndsDialog& dialog) { dialog.Populate(options); });
}

LoadingDialog* DialogHelper::DisplayLoadingDialog(bool hideCurrentDialog) {
    return Open<LoadingDialog>(hideCurrentDialog, [](LoadingDialog& dialog) { dialog.Populate(); });
}

}  // namespace wendlow
