#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/base/Vector.h"
#include "shop/ui/ShopCategoryCell.h"

namespace wendlow {

class GachaBoxConfig;

// One box of prizes in the market: how much is left in it, and the way in.
class GachaBoxStallCell : public BaseBehaviour {
public:
    void Populate(std::shared_ptr<GachaBoxConfig> box);
    void Refresh();
    void OnClick();

private:
    WENDLOW_DESCRIBE(GachaBoxStallCell, (BaseBehaviour), (nameText, picture, leftText, freePullTag))

    OptionalRef<Label> nameText;
    OptionalRef<Image> picture;
    OptionalRef<Label> leftText;
    OptionalRef<SceneObject> freePullTag;  // while a video pays for a pull
    std::shared_ptr<GachaBoxConfig> m_box;
};

// The stall of those boxes that name its category.
class GachaBoxShopCategoryCell : public ShopCategoryCell {
public:
    void Populate(std::shared_ptr<ShopCategoryConfig> category) override;
    void Refresh() override;

private:
    WENDLOW_DESCRIBE(GachaBoxShopCategoryCell, (ShopCategoryCell), (boxes, boxTemplate))
    void OnCategoryReset() override {}

    Ref<SceneObject> boxes;
    Ref<GachaBoxStallCell> boxTemplate;
};

}  // namespace wendlow
