#pragma once

#include "board/locators/BaseLocator.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class AdHocAdGameboardButton;
class AdHocTradeGameboardButton;
class AdHocTradeOfferConfig;
class IVideoOfferConfig;
class MicroeventGameboardPromoButton;
class MicroeventTemplateConfig;
class UserEventPromoGameboardButton;
class UserEventTemplateConfig;

// Where a feature elsewhere calls for attention on the board: with a figure, and a button over it. The feature's
// manager fills the place and empties it again.
class PromotionLocator : public BaseLocator {
protected:
    WENDLOW_DESCRIBE(PromotionLocator, (BaseLocator), (templateContainer))

    // Replaces another figure. The same one again stays as it is.
    void ShowFigure(const SceneObject* figure);
    void HideFigure();

private:
    OptionalRef<SceneObject> templateContainer;
    Ref<SceneObject> m_templateInstance;
    const SceneObject* m_template = nullptr;
};

class AdHocAdGameboardLocator : public PromotionLocator {
public:
    OptionalRef<AdHocAdGameboardButton> button;

    void Populate(const IVideoOfferConfig* offerConfig);
    void Deactivate();

private:
    WENDLOW_DESCRIBE(AdHocAdGameboardLocator, (PromotionLocator), (adhocTemplateAsset, button))

    OptionalRef<SceneObject> adhocTemplateAsset;
    const IVideoOfferConfig* m_offerConfig = nullptr;
};

class AdHocTradeGameboardLocator : public PromotionLocator {
public:
    OptionalRef<AdHocTradeGameboardButton> button;

    void Populate(const AdHocTradeOfferConfig* offerConfig);
    void Deactivate();

private:
    WENDLOW_DESCRIBE(AdHocTradeGameboardLocator, (PromotionLocator), (templateAsset, button))

    OptionalRef<SceneObject> templateAsset;
};

class UserEventPromoGameboardLocator : public PromotionLocator {
public:
    OptionalRef<UserEventPromoGameboardButton> button;

    void Populate(const UserEventTemplateConfig* templateConfig);
    void Deactivate();

private:
    WENDLOW_DESCRIBE(UserEventPromoGameboardLocator, (PromotionLocator), (button))
};

class MicroeventLocator : public PromotionLocator {
public:
    OptionalRef<MicroeventGameboardPromoButton> button;

    void Populate(const MicroeventTemplateConfig* templateConfig);
    void Deactivate();
    // Null when the event has none.
    static const SceneObject* GetPromoTemplate(const MicroeventTemplateConfig* templateConfig);

private:
    WENDLOW_DESCRIBE(MicroeventLocator, (PromotionLocator), (button))
};

}  // namespace wendlow
