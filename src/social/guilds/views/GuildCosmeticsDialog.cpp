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

void GuildCosmeticsDialog::Populate(Options options) {
    if (!options.guildProfile || !cellLayout)
        return;
    m_options = std::move(options);
    const std::shared_ptr<PrivateGuildProfileModel> guild = m_options.guildProfile;
    CosmeticCellLayout::DataList cells;
    for (const TieredCosmeticConfig* cosmetic : CosmeticManager::instance().guildCosmeticConfigs)
        for (auto& cell : CosmeticCellLayout::MakeTiers(*cosmetic)) {
            cell->getOwnedCosmeticsFunc = [guild] { return &guild->ownedCosmetics; };
            cell->getActiveCosmeticModelFunc = [guild](std::string_view name) {
                return CosmeticHelper::GetActiveCosmeticModelByName(&guild->activeCosmetics, name);
            };
            cell->cellButtonCallback = [this](const TieredCosmeticConfig& chosen, int tier) {
                OnCosmeticCellButtonClicked(chosen, tier);
            };
            cells.push_back(std::move(cell));
        }
    cellLayout->PopulateCells(cells);
}

void GuildCosmeticsDialog::OnCosmeticCellButtonClicked(const TieredCosmeticConfig& cosmetic, int tier) {
    if (!m_options.guildProfile ||
        CosmeticHelper::IsCosmeticActive(&m_options.guildProfile->activeCosmetics, cosmetic.name, tier))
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
    if (!m_options.guildProfile || !m_options.guildProfile->SetCosmeticAsActive(&cosmetic, tier))
        return;
    GuildManager::instance().QueueUpdateGuildProfileRequest();
    cellLayout->RefreshCells();
    if (m_options.cosmeticChangedCallback)
        m_options.cosmeticChangedCallback(cosmetic, tier);
}

}  // namespace wendlow
