/*
 * Sets the picture when the component is created, provided that it has an image and SpriteManager
 * is initialized.
 */
#include "content/names/ResourceIcon.h"

#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceIcon)

void ResourceIcon::OnCreated() {
    if (image && SpriteManager::exists() && SpriteManager::instance().initialized)
        image->SetSprite(SpriteManager::instance().GetResourceIcon(resource));
}

}  // namespace wendlow
