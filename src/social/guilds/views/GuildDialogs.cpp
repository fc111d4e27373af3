#include "social/guilds/views/GuildDialogs.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Image.h"
#include "social/guilds/GuildModels.h"
#include "social/guilds/views/GuildPaginationDialog.h"
#include "social/guilds/views/GuildPlayerDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(GuildConfirmDialog)
WENDLOW_REGISTER(GuildDialogFrame)

void GuildDialogFrame::SetGuildIcon(const Sprite* plaque) {
    SetSprite(guildIcon, plaque ? plaque : GuildPictures::GetPlaque(nullptr));
}

const Sprite* GuildPictures::GetPlaque(const PublicGuildProfileModel* guild) {
    const Sprite* own = guild ? guild->GetSpriteForActiveCosmeticOfType(CosmeticType::Plaque) : nullptr;
    return own ? own : SpriteManager::instance().LoadSprite("Cosmetic_DefaultGuildPlaque");
}

const Sprite* GuildPictures::GetPlaque(const PublicPlayerProfileModel* player, std::string_view playerId) {
    constexpr size_t FACE_COUNT = 6;
    if (const Sprite* own = player ? player->GetSpriteForActiveCosmeticOfType(CosmeticType::Plaque) : nullptr)
        return own;
    const size_t face = std::hash<std::string_view>()(playerId) % FACE_COUNT;
    return SpriteManager::instance().LoadSprite(fmt::format("Chat_Face_{}", face + 1));
}

namespace DialogHelper {

GuildConfirmDialog* DisplayGuildAlertDialog(const std::string& title, const std::string& message,
                                            std::function<void()> onAccept, bool hideCurrentDialog, bool forceClose) {
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = title;
    options->messageText = message;
    options->acceptButtonCallback = std::move(onAccept);
    options->disableBackgroundClick = forceClose;
    return DisplayGuildConfirmDialog(std::move(options), hideCurrentDialog);
}

GuildConfirmDialog* DisplayGuildAlertDialog(std::string_view key,
                                            const OrderedMap<std::string, std::string>& replacements) {
    const LocalizationManager& texts = LocalizationManager::instance();
    return DisplayGuildAlertDialog(texts.GetPrefixedText("AlertTitle_", key, replacements),
                                   texts.GetPrefixedText("AlertMessage_", key, replacements));
}

GuildConfirmDialog* DisplayGuildConfirmDialog(std::shared_ptr<ConfirmDialog::Options> options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "guild dialog", "options are"))
        return nullptr;
    return ViewManager::instance().OpenDialog<GuildConfirmDialog>(hideCurrentDialog, std::move(options));
}

GuildConfirmDialog* DisplayGuildConfirmDialog(std::string_view key, std::function<void()> onAccept,
                                              const OrderedMap<std::string, std::string>& replacements) {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetPrefixedText("ConfirmTitle_", key, replacements);
    options->messageText = texts.GetPrefixedText("ConfirmMessage_", key, replacements);
    options->acceptButtonCallback = std::move(onAccept);
    options->cancelButtonVisible = true;
    return DisplayGuildConfirmDialog(std::move(options), false);
}

GuildPaginationDialog* DisplayGuildHub() {
    return ViewManager::instance().OpenDialog<GuildPaginationDialog>(true);
}

GuildPlayerDialog* DisplayGuildPlayerDialog(std::shared_ptr<GuildMemberModel> member, bool hideCurrentDialog) {
    if (IsMissing(member.get(), "guild player dialog", "member is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<GuildPlayerDialog>(hideCurrentDialog, std::move(member));
}

}  // namespace DialogHelper

}  // namespace wendlow
