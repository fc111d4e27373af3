#include "social/guilds/views/GuildCosmeticsDialog.h"

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/views/CosmeticCell.h"
#include "engine/reflection/Register.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/GuildModels.h"
#include "social/guilds/views/GuildDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(GuildCosmeticsDialog)

namespace {

// Don't keep the pointer: each answer of the backend brings a new guild. Null when the player has been removed.
GuildServerModel* GetOwnGuild() {
    return GuildManager::instance().GetGuildServerModel().get();
}

}  // namespace

void GuildCosmeticsDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([this](bool) { cellLayout->RefreshCells(); });
}

void GuildCosmeticsDialog::Populate(std::function<void()> cosmeticChangedCallback) {
    m_cosmeticChangedCallback = std::move(cosmeticChangedCallback);
    CosmeticCellLayout::DataList cells;
    for (const TieredCosmeticConfig* cosmetic : CosmeticManager::instance().guildCosmeticConfigs)
        for (auto& cell : CosmeticCellLayout::MakeTiers(*cosmetic)) {
            cell->getOwnedCosmeticsFunc = [] { return GetOwnGuild() ? &GetOwnGuild()->ownedCosmetics : nullptr; };
            cell->getActiveCosmeticModelFunc = [](std::string_view name) {
                return CosmeticHelper::GetActiveCosmeticModelByName(
                    GetOwnGuild() ? &GetOwnGuild()->activeCosmetics : nullptr, name);
            };
            cell->cellButtonCallback = [this](const TieredCosmeticConfig& chosen, int tier) {
                OnCosmeticCellButtonClicked(chosen, tier);
            };
            cells.push_back(std::move(cell));
        }
    cellLayout->PopulateCells(cells);
}

void GuildCosmeticsDialog::OnCosmeticCellButtonClicked(const TieredCosmeticConfig& cosmetic, int tier) {
    if (!GetOwnGuild() || CosmeticHelper::IsCosmeticActive(&GetOwnGuild()->activeCosmetics, cosmetic.name, tier))
        return;
    DialogHelper::DisplayGuildConfirmDialog("GuildCosmeticsDialog_CosmeticChange",
                                            [page = Ref<GuildCosmeticsDialog>(this), &cosmetic, tier] {
                                                if (page)
                                                    page->OnCosmeticChangeConfirmed(cosmetic, tier);
                                            },
                                            {{"cosmeticType", cosmetic.GetLocalizedType()}});
}

// Shown at once; the backend hears of it with the guild's profile.
void GuildCosmeticsDialog::OnCosmeticChangeConfirmed(const TieredCosmeticConfig& cosmetic, int tier) {
    if (!GetOwnGuild() || !GetOwnGuild()->SetCosmeticAsActive(&cosmetic, tier))
        return;
    GuildManager::instance().QueueUpdateGuildProfileRequest();
    cellLayout->RefreshCells();
    m_cosmeticChangedCallback();
}

}  // namespace wendlow
