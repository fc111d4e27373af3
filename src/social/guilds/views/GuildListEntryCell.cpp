/*
 * Fills one row of a guild list from a public profile and passes clicks back to whoever supplied
 * the row's options. The cell knows nothing about the list's purpose: the callback in the options
 * decides what a click does.
 */
#include "social/guilds/views/GuildListEntryCell.h"

#include <fmt/format.h>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/guilds/GuildModels.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/CountryManager.h"

namespace wendlow {

WENDLOW_REGISTER(GuildListEntryCell)
WENDLOW_METHOD(GuildListEntryCell, OnClick)

std::string GuildListEntryCellOptions::GetId() const {
    // Without a profile the id is empty.
    return publicGuildProfileModel ? publicGuildProfileModel->entityId : std::string();
}

void GuildListEntryCell::OnCreated() {
    // The plate is remembered before Populate can replace it, as the fallback for guilds without
    // their own.
    m_defaultNamePlate = guildNamePlateImage->GetSprite();
}

void GuildListEntryCell::Populate(std::shared_ptr<Options> options) {
    BaseCell::Populate(std::move(options));
    const PublicGuildProfileModel* guild = data ? data->publicGuildProfileModel.get() : nullptr;
    if (!guild)
        return;
    SetText(guildNameText, guild->name);
    SetText(guildIntroText, guild->introMessage);
    SetText(guildCapacityText, fmt::format("{}/{}", guild->currentCapacity, guild->maxCapacity));
    SetSprite(guildPlaqueImage, GuildPictures::GetPlaque(guild));
    const Sprite* namePlate = guild->GetSpriteForActiveCosmeticOfType(CosmeticType::NamePlate);
    // The default is set explicitly, since a cell filled a second time would otherwise keep the
    // previous guild's plate.
    SetSprite(guildNamePlateImage, namePlate ? namePlate : m_defaultNamePlate);
    const CountryModel* country = CountryManager::instance().GetCountryModelForId(guild->country);
    SetActive(flagImage, country != nullptr);
    // An unknown country hides the flag, so no stale sprite is seen.
    if (country)
        SetSprite(flagImage, country->GetFlagSprite());
    SetActive(lockIcon, !guild->isPublic);
}

void GuildListEntryCell::OnClick() {
    if (data && data->cellClickedCallback)
        data->cellClickedCallback(data->publicGuildProfileModel);
}

}  // namespace wendlow
