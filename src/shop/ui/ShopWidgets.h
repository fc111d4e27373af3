#pragma once

#include <string_view>

#include "engine/base/Vector.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class IconAndLabelBehaviour;
class PackRollRewardConfig;

// Something alive, made from a template, beside a text.
class TemplateAndLabelBehaviour : public Component {
public:
    // The copy on show; null before there was any.
    SceneObject* GetShopItemTemplate() const { return m_instance; }
    // Null leaves what is there.
    void SetShopItemTemplate(const SceneObject* original);
    std::string_view GetLabelText() const { return label ? std::string_view(label->GetText()) : std::string_view(); }
    void SetLabelText(std::string_view text);

private:
    WENDLOW_DESCRIBE(TemplateAndLabelBehaviour, (Component), (templateAnchor, label))

    OptionalRef<SceneObject> templateAnchor;
    OptionalRef<Label> label;
    Ref<SceneObject> m_instance;
};

// The best that a crate is sure to hold.
class ShopPackRollRewardUIContainer : public BaseBehaviour {
public:
    void Populate(const PackRollRewardConfig* packRollReward);

private:
    WENDLOW_DESCRIBE(ShopPackRollRewardUIContainer, (BaseBehaviour), (iconAndLabel))
    OptionalRef<IconAndLabelBehaviour> iconAndLabel;
};

}  // namespace wendlow
