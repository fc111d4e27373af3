#include "board/SeasonalPicture.h"

#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SeasonalPicture)

void SeasonalPicture::OnEnabled() {
    if (!SpriteManager::exists() || !PrestigeManager::exists() || !PrestigeManager::instance().initialized)
        return;
    image->SetSprite(SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(
        picture, PrestigeManager::instance().GetSeasonSuffix()));
}

}  // namespace wendlow
