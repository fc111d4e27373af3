#include "shop/ui/ShopWidgets.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/loot/PackRewards.h"
#include "ui/widgets/IconAndLabelBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(TemplateAndLabelBehaviour)
WENDLOW_REGISTER(ShopPackRollRewardUIContainer)

void TemplateAndLabelBehaviour::SetShopItemTemplate(const SceneObject* original) {
    if (!templateAnchor || !original)
        return;
    templateAnchor->DestroyChildrenNow();
    m_instance = &ViewLibrary::Copy(*original, templateAnchor);
}

void TemplateAndLabelBehaviour::SetLabelText(std::string_view text) {
    if (label)
        label->SetText(text);
}

void ShopPackRollRewardUIContainer::Populate(const PackRollRewardConfig* packRollReward) {
    if (!iconAndLabel)
        return;
    const bool shows = packRollReward && packRollReward->rolls > 0 && packRollReward->reward;
    SetActive(shows);
    if (!shows)
        return;
    constexpr std::string_view PREFIX = "PackRollReward_";
    const IReward& reward = *packRollReward->reward;
    const std::string& key = packRollReward->localizationKey;
    std::string text = reward.Localize(packRollReward->rolls);
    if (key.empty())
        iconAndLabel->Populate(reward.GetIcon(), text);
    else
        iconAndLabel->Populate(
            SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(PREFIX, key),
            LocalizationManager::instance().GetPrefixedText(PREFIX, key, {{"reward", std::move(text)}}));
}

}  // namespace wendlow
