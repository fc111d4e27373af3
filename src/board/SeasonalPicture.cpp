#include "board/SeasonalPicture.h"

#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SeasonalPicture)

void SeasonalPicture::OnEnabled() {
    if (!SpriteManager::exists() || !PrestigeManager::exists() || !PrestigeManager::instance().initialized)
        return;
    const std::string_view season = PrestigeManager::instance().GetCurrentSeasonName();
    const bool isSummer = season.empty() || season == PrestigeManager::SEASON_NAMES[0];
    image->SetSprite(SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(
        picture, isSummer ? "" : "_" + std::string(season)));
}

}  // namespace wendlow
