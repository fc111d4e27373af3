#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/TextInputDialog.h"

namespace wendlow {

class LoadingDialog;
class NarratorConfirmDialog;
class NarratorDialog;
class PackRewards;
class PackRewardsPreviewDialog;
class PurchasableShopItemConfig;
class RewardsConfirmDialog;
class RewardsNarratorDialog;
struct NarratorConfirmDialogOptions;
struct NarratorDialogOptions;
struct NarratorOptions;
struct RewardsConfirmDialogOptions;

// Opens dialogs: the only way in which features do. An opener answers null when the dialog can't open now, and then
// nothing else needs to be done. Here are those that everybody needs; each feature adds its own to the namespace in a
// header beside its dialogs, `ShopDialogs.h` for one.
namespace DialogHelper {

using Callback = std::function<void()>;
using ConfirmOptions = std::shared_ptr<ConfirmDialog::Options>;

// Warns that there is nothing to fill a dialog with.
bool IsMissing(const void* argument, std::string_view what, std::string_view argumentName);

// A message with one button.
ConfirmDialog* DisplayAlertDialog(const std::string& title, const std::string& message, Callback onAccept = {},
                                  bool hideCurrentDialog = false, bool disableBackgroundClick = false);
// The texts "AlertTitle_" and "AlertMessage_" + key; the background doesn't close it.
ConfirmDialog* DisplayAlertDialog(std::string_view key, const OrderedMap<std::string, std::string>& replacements = {},
                                  Callback onAccept = {});
// A message with an accept and a close button.
ConfirmDialog* DisplayAcceptDialog(ConfirmOptions options, bool hideCurrentDialog);
// A question takes the place of the current dialog. As the options say.
ConfirmDialog* DisplayConfirmDialog(ConfirmOptions options);
TextInputDialog* DisplayTextInputDialog(std::shared_ptr<TextInputDialog::Options> options);
void DisplayNoAdsDialog(const Callback& closeCallback);
LoadingDialog* DisplayLoadingDialog(bool hideCurrentDialog);

// A narrator's message with one button; with a close button; with a cancel button too.
NarratorConfirmDialog* DisplayNarratorAlertDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                  bool hideCurrentDialog);
NarratorConfirmDialog* DisplayNarratorAcceptDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                   bool hideCurrentDialog);
NarratorConfirmDialog* DisplayNarratorConfirmDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                    bool hideCurrentDialog);
// Without narrator options the usual one speaks.
NarratorConfirmDialog* DisplayNarratorAlertDialog(const std::string& message,
                                                  const NarratorOptions* narratorOptions = nullptr,
                                                  Callback onAccept = {}, bool hideCurrentDialog = false);
// A narrator in a speech bubble.
NarratorDialog* DisplayNarratorDialog(const NarratorDialogOptions& options, bool hideCurrentDialog);

// Shows what the player has just been given, out of a chest.
RewardsConfirmDialog* DisplayRewardConfirmDialog(std::shared_ptr<RewardsConfirmDialogOptions> options,
                                                 bool hideCurrentDialog);
RewardsConfirmDialog* DisplayRewardConfirmDialog(const Rewards& rewards, bool hideCurrentDialog);
// What a reward gave after a purchase; with a shop item, it is offered once more.
RewardsNarratorDialog* DisplayRewardsNarratorDialog(const Rewards& rewards, bool hideCurrentDialog,
                                                    std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem = nullptr);
PackRewardsPreviewDialog* DisplayPackRewardsPreviewDialog(std::shared_ptr<PackRewards> packRewards,
                                                          bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
