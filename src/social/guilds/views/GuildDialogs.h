#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "ui/shell/BaseDialogFrame.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class GuildMemberModel;
class GuildPaginationDialog;
class GuildPlayerDialog;
class PublicGuildProfileModel;
class PublicPlayerProfileModel;

// A message or a question in the look of guilds.
class GuildConfirmDialog : public ConfirmDialog {
    WENDLOW_DESCRIBE(GuildConfirmDialog, (ConfirmDialog), ())
};

// Shows whose guild the player looks at.
class GuildDialogFrame : public BaseDialogFrame {
public:
    // Null: that of a guild without a plaque of its own.
    void SetGuildIcon(const Sprite* plaque);

private:
    WENDLOW_DESCRIBE(GuildDialogFrame, (BaseDialogFrame), (guildIcon))

    Ref<Image> guildIcon;
};

class GuildPictures {
public:
    // The guild's own, or the usual one. Null stands for a guild that isn't known.
    static const Sprite* GetPlaque(const PublicGuildProfileModel* guild);
    // Whoever wears no plaque, or has left, has a villager's face, always the same.
    static const Sprite* GetPlaque(const PublicPlayerProfileModel* player, std::string_view playerId);
};

namespace DialogHelper {

GuildConfirmDialog* DisplayGuildAlertDialog(const std::string& title, const std::string& message,
                                            std::function<void()> onAccept = {}, bool hideCurrentDialog = false,
                                            bool forceClose = false);
// The texts "AlertTitle_" and "AlertMessage_" + key.
GuildConfirmDialog* DisplayGuildAlertDialog(std::string_view key,
                                            const OrderedMap<std::string, std::string>& replacements = {});
GuildConfirmDialog* DisplayGuildConfirmDialog(std::shared_ptr<ConfirmDialog::Options> options, bool hideCurrentDialog);
// The texts "ConfirmTitle_" and "ConfirmMessage_" + key, with a way back.
GuildConfirmDialog* DisplayGuildConfirmDialog(std::string_view key, std::function<void()> onAccept,
                                              const OrderedMap<std::string, std::string>& replacements = {});

// Where everything about guilds is; GuildManager::OpenGuildDialog leads there.
GuildPaginationDialog* DisplayGuildHub();
// A player, and what an administrator can do about them.
GuildPlayerDialog* DisplayGuildPlayerDialog(std::shared_ptr<GuildMemberModel> member, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
