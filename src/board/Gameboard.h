#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/investments/InvestmentType.h"
#include "engine/base/OrderedMap.h"
#include "engine/input/PointerHandlers.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class BaseInvestmentLocator;
class BoardLandscape;
class CollectorLocator;
class DroneLocator;
class FeatureButtonsBar;
class AdHocAdGameboardLocator;
class AdHocTradeGameboardLocator;
class GeneratorLocator;
class InvestmentConfig;
class MicroeventLocator;
class ScrollView;
class SellerLocator;
class UserEventPromoGameboardLocator;

// The board of a prestige level. Its view file holds the named places; this puts the level's investments on them, and
// answers for one place what another one wants to know.
class Gameboard : public BaseViewBehaviour, public IDragHandler, public IScrollHandler {
public:
    static constexpr std::string_view GENERATOR_LOCATOR_PREFIX = "GeneratorLocator";
    static constexpr int GENERATOR_LOCATOR_MAX = 10;
    static constexpr std::string_view COLLECTOR_LOCATOR = "CollectorLocator";
    static constexpr std::string_view COLLECTOR_DRONE_LOCATOR_CONTAINER = "CollectorDroneLocators";
    static constexpr std::string_view COLLECTOR_DRONE_LOCATOR_PREFIX = "CollectorDroneLocator";
    static constexpr int COLLECTOR_DRONE_LOCATOR_MAX = 17;
    static constexpr std::string_view SELLER_LOCATOR = "SellerLocator";
    static constexpr std::string_view SELLER_DRONE_LOCATOR_CONTAINER = "SellerDroneLocators";
    static constexpr std::string_view SELLER_DRONE_LOCATOR_PREFIX = "SellerDroneLocator";
    static constexpr int SELLER_DRONE_LOCATOR_MAX = 3;
    static constexpr std::string_view AD_HOC_AD_LOCATOR_PREFIX = "AdHocAdLocator";
    static constexpr int AD_HOC_AD_LOCATOR_MAX = 5;
    static constexpr std::string_view AD_HOC_TRADE_LOCATOR_PREFIX = "AdHocTradeLocator";
    static constexpr int AD_HOC_TRADE_LOCATOR_MAX = 5;
    static constexpr std::string_view USER_EVENT_PROMO_LOCATOR_PREFIX = "UserEventPromoLocator";
    static constexpr int USER_EVENT_PROMO_LOCATOR_MAX = 1;
    static constexpr std::string_view MICRO_EVENTS_LOCATOR_PREFIX = "MicroEventsLocator";
    static constexpr int MICRO_EVENTS_LOCATOR_MAX = 1;
    static constexpr std::string_view AD_HOC_SCENERY_CONTAINER = "AdHocSceneryContainer";
    static const std::string DEFAULT_RESOURCE;

    std::vector<Ref<GeneratorLocator>> generatorLocators;
    Ref<CollectorLocator> collectorLocator;
    Ref<SceneObject> collectorDroneLocatorContainer;
    std::vector<Ref<DroneLocator>> collectorDroneLocators;
    Ref<SellerLocator> sellerLocator;
    Ref<SceneObject> sellerDroneLocatorContainer;
    std::vector<Ref<DroneLocator>> sellerDroneLocators;
    Ref<SceneObject> adHocSceneryContainer;
    // Where other features announce themselves.
    std::vector<Ref<AdHocAdGameboardLocator>> adHocAdGameboardLocators;
    std::vector<Ref<AdHocTradeGameboardLocator>> adHocTradeGameboardLocators;
    std::vector<Ref<UserEventPromoGameboardLocator>> userEventPromoGameboardLocators;
    std::vector<Ref<MicroeventLocator>> microeventGameboardLocators;
    OrderedMap<std::string, Ref<BaseInvestmentLocator>> investmentLocatorsByInvestmentName;
    Ref<ScrollView> cameraScrollRect;

    Routine Populate();

    // Null when there is none.
    BaseInvestmentLocator* GetInvestmentLocatorByName(std::string_view investmentName) const;
    GeneratorLocator* GetGeneratorLocator(int index) const;
    int GetGeneratorCount() const { return static_cast<int>(generatorLocators.size()); }
    // Of the generators, the first that isn't mirrored.
    BaseInvestmentLocator* GetInvestmentLocator(InvestmentType investmentType) const;

    // Without such a place an amount is 0 and the resource is "Points".
    double GetGeneratorStorage(int index) const;
    void ModifyGeneratorStorage(int index, double delta);
    const std::string& GetGeneratorResource(int index) const;
    double GetCollectorStorage() const;
    void ModifyCollectorStorage(double delta);
    const std::string& GetCollectorResource() const;
    const std::string& GetSellerResource() const;
    bool IsAnyCollectorDroneUnloading() const;

    void OnCreated() override;
    // Drags on the board scroll it.
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    WENDLOW_DESCRIBE(Gameboard, (BaseViewBehaviour), (landscape, featureButtonsBar))

    void FindLocators();
    void FindPromotionLocators();
    void BuildLandscape();
    void AddAdHocScenery();

    OptionalRef<BoardLandscape> landscape;
    OptionalRef<FeatureButtonsBar> featureButtonsBar;
};

}  // namespace wendlow
