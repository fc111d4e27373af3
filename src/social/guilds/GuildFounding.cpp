// How the player founds a guild, and what becomes of the price.

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "social/guilds/GuildManager.h"
#include "social/profiles/ProfileManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

// Set from the payment for a guild until it is known whether there is one.
static constexpr std::string_view CREATION_PAID_FLAG = "guildCreationPaid";

void GuildManager::QueueCreateGuildRequest(std::string_view guildName, const GuildServerModel* profileData) {
    if (guildName.empty())
        return;
    if (GetCreateGuildShopItem())
        TakeCreationPrice();
    const CloudScriptData publicData = profileData ? profileData->GetPublicProfileData() : CloudScriptData();
    const CloudScriptData privateData = profileData ? profileData->GetPrivateProfileData() : CloudScriptData();
    Enqueue(GuildOperation::CreateGuild, guildName, &GuildManager::OnCreateGuildRequestSuccess,
            [name = std::string(guildName), publicData, privateData](PlayFabManager& backend, const auto& onEnd) {
                return backend.CreateGuild(name, publicData, privateData, onEnd);
            });
}

void GuildManager::OnCreateGuildRequestSuccess(const CreateGuildServerResponse& response) {
    const GetGuildServerResponse& guild = response.getGuildResponse;
    const bool isCreated = response.validName && guild.playFabResponse && guild.gameResponse;
    SettleCreationPrice(isCreated);
    ++m_guildChanges;
    if (isCreated) {
        auto model = std::make_shared<GuildServerModel>(&guild);
        const PlayerProfileModel* profile = ProfileManager::instance().GetPlayerProfile();
        if (profile && !model->GetGuildMemberModel(GetPlayerId()))
            model->AddMembers({std::make_shared<GuildMemberModel>(std::make_shared<PublicPlayerProfileModel>(*profile),
                                                                  model->adminRole)});
        SetGuild(std::move(model));
    }
    onGuildModelCreatedSuccessEvent.Raise(true, false, response.validName, isCreated);
}

// The payment is saved before the backend is asked to found the guild. A second payment while the first request is
// under way is given back.
void GuildManager::TakeCreationPrice() {
    UserManager& users = UserManager::instance();
    if (users.GetFlag(CREATION_PAID_FLAG, GameMode::Default))
        return ShopManager::ReimbursePurchasableShopItem(GetCreateGuildShopItem().get());
    users.SetFlag(CREATION_PAID_FLAG, true, GameMode::Default);
    m_requests.Hold(GuildOperation::CreateGuild, true);
    const auto onEnd = [self = Ref<GuildManager>(this)](bool saved) {
        if (!self)
            return;
        self->m_requests.Hold(GuildOperation::CreateGuild, false);
        if (saved)
            return;
        self->m_requests.Drop(GuildOperation::CreateGuild);
        self->ReportFailure(GuildOperation::CreateGuild);
    };
    SessionManager::instance().SaveUserImmediately(onEnd, true);
}

// Gives the price back, once, when there is no guild for it and none is asked for any more.
void GuildManager::SettleCreationPrice(bool isGuildCreated) {
    if (isGuildCreated)
        m_requests.Drop(GuildOperation::CreateGuild);
    else if (IsQueued(GuildOperation::CreateGuild))
        return;
    UserManager& users = UserManager::instance();
    if (!users.GetFlag(CREATION_PAID_FLAG, GameMode::Default))
        return;
    users.PruneFlag(CREATION_PAID_FLAG, GameMode::Default);
    if (!isGuildCreated) {
        ShopManager::ReimbursePurchasableShopItem(GetCreateGuildShopItem().get());
        TellOfRefund();
    }
    SessionManager::instance().SaveUserImmediately(nullptr, true);
}

// Tells of the refund, unless the player is still in the guild hub, which tells it by itself.
void GuildManager::TellOfRefund() const {
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::shared_ptr<ICost> cost = GetCreateGuildShopItem() ? GetCreateGuildShopItem()->GetCost() : nullptr;
    if (cost && !ViewManager::instance().IsActiveDialog("GuildPaginationDialog"))
        ViewManager::instance().EnqueueToaster({texts.GetText("GuildRefund_Title"),
                                                texts.GetText("GuildRefund_Message", {{"cost", cost->Localize(1)}}),
                                                SpriteManager::instance().LoadSprite("ButtonIcon_Guild")});
}

}  // namespace wendlow
