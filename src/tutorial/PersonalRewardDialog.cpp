/*
 * Fills the dialog of the welcome present with the icon of one fixed resource and a message that
 * names it.
 */
#include "tutorial/PersonalRewardDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(PersonalRewardDialog)

void PersonalRewardDialog::Populate() {
    // Icon and message both go by this constant, so they show the same resource.
    constexpr std::string_view RESOURCE = "CraftingToken";
    SetSprite(tokenIcon, SpriteManager::instance().GetResourceIcon(RESOURCE));
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(messageText,
            texts.GetText(PERSONAL_REWARD_DESCRIPTION_KEY, {{"resource", texts.GetResourceName(RESOURCE)}}));
}

}  // namespace wendlow
