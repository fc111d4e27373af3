#include "board/Gameboard.h"

#include <algorithm>

#include "board/BoardLandscape.h"
#include "board/locators/InvestmentLocators.h"
#include "board/locators/LocatorUtil.h"
#include "board/locators/PromotionLocators.h"
#include "board/widgets/FeatureButton.h"
#include "content/names/TemplateManager.h"
#include "economy/drones/CollectorDrone.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "events/MicroeventManager.h"
#include "events/UserEventManager.h"
#include "shop/ads/AdHocRewardManager.h"
#include "ui/shell/CanvasPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(Gameboard)

const std::string Gameboard::DEFAULT_RESOURCE = "Points";

void Gameboard::OnCreated() {
    FindLocators();
    FindPromotionLocators();
    const CanvasPanel* panel = ViewManager::instance().canvasPanel();
    cameraScrollRect = panel ? panel->scrollRect.Get() : nullptr;
    if (!cameraScrollRect)
        Log::Error("Failed to get canvasPanel or canvasPanel's scrollRect.");
}

void Gameboard::FindLocators() {
    const SceneObject& board = GetObject();
    const auto find = [&board](std::string_view name) {
        SceneObject* found = board.FindChild(name);
        if (!found)
            Log::Warning("No " + std::string(name) + " found.");
        return found;
    };
    generatorLocators =
        LocatorUtil::FindLocators<GeneratorLocator>(board, GENERATOR_LOCATOR_PREFIX, GENERATOR_LOCATOR_MAX);
    if (generatorLocators.empty())
        Log::Warning("No generatorLocators found.");
    if (const SceneObject* found = find(COLLECTOR_LOCATOR))
        collectorLocator = found->GetComponent<CollectorLocator>();
    if (const SceneObject* found = find(SELLER_LOCATOR))
        sellerLocator = found->GetComponent<SellerLocator>();
    collectorDroneLocatorContainer = find(COLLECTOR_DRONE_LOCATOR_CONTAINER);
    if (collectorDroneLocatorContainer)
        collectorDroneLocators = LocatorUtil::FindLocators<DroneLocator>(
            *collectorDroneLocatorContainer, COLLECTOR_DRONE_LOCATOR_PREFIX, COLLECTOR_DRONE_LOCATOR_MAX);
    sellerDroneLocatorContainer = find(SELLER_DRONE_LOCATOR_CONTAINER);
    if (sellerDroneLocatorContainer)
        sellerDroneLocators = LocatorUtil::FindLocators<DroneLocator>(
            *sellerDroneLocatorContainer, SELLER_DRONE_LOCATOR_PREFIX, SELLER_DRONE_LOCATOR_MAX);
    adHocSceneryContainer = find(AD_HOC_SCENERY_CONTAINER);
}

void Gameboard::FindPromotionLocators() {
    const SceneObject& board = GetObject();
    adHocAdGameboardLocators =
        LocatorUtil::FindLocators<AdHocAdGameboardLocator>(board, AD_HOC_AD_LOCATOR_PREFIX, AD_HOC_AD_LOCATOR_MAX);
    adHocTradeGameboardLocators = LocatorUtil::FindLocators<AdHocTradeGameboardLocator>(
        board, AD_HOC_TRADE_LOCATOR_PREFIX, AD_HOC_TRADE_LOCATOR_MAX);
    userEventPromoGameboardLocators = LocatorUtil::FindLocators<UserEventPromoGameboardLocator>(
        board, USER_EVENT_PROMO_LOCATOR_PREFIX, USER_EVENT_PROMO_LOCATOR_MAX);
    microeventGameboardLocators =
        LocatorUtil::FindLocators<MicroeventLocator>(board, MICRO_EVENTS_LOCATOR_PREFIX, MICRO_EVENTS_LOCATOR_MAX);
    AdHocRewardManager::instance().RegisterAdHocAdGameboardLocations(adHocAdGameboardLocators);
    AdHocRewardManager::instance().RegisterAdHocTradeGameboardLocations(adHocTradeGameboardLocators);
    UserEventManager::instance().RegisterUserEventPromoGameboardLocations(userEventPromoGameboardLocators);
    MicroeventManager::instance().RegisterMicroeventPromoGameboardLocations(microeventGameboardLocators);
}

// Generators and decorations share one row of places, every other one mirrored.
Routine Gameboard::Populate() {
    BuildLandscape();
    investmentLocatorsByInvestmentName.clear();
    const std::vector<InvestmentConfig*> investments = InvestmentManager::instance().enabledInvestmentConfigs;
    int generatorIndex = 0;
    for (InvestmentConfig* investment : investments) {
        if (!investment)
            continue;
        const std::string& name = investment->name;
        BaseInvestmentLocator* locator = nullptr;
        std::string place;
        bool flip = false;
        switch (investment->type) {
            case InvestmentType::Generator:
            case InvestmentType::Decorative:
                place = "generatorLocator" + std::to_string(generatorIndex);
                locator = GetGeneratorLocator(generatorIndex);
                flip = generatorIndex % 2 == 1;
                generatorIndex += locator != nullptr;
                break;
            case InvestmentType::Collector:
                place = "collectorLocator";
                locator = collectorLocator;
                flip = true;
                break;
            case InvestmentType::Seller:
                place = "sellerLocator";
                locator = sellerLocator;
                break;
            default:
                Log::Warning("Unsupported investmentType " + std::string(EnumName(investment->type)));
                continue;
        }
        if (!locator) {
            Log::Warning("Unable to load " + name + ", " + place + " not found on gameboard.");
            continue;
        }
        investmentLocatorsByInvestmentName.try_emplace(name, locator);
        co_await locator->StartRoutine(locator->Populate(this, investment, flip));
    }
    if (featureButtonsBar)
        featureButtonsBar->CollectButtons();
    AddAdHocScenery();
    co_await NextFrame();
}

// Decorations stand on the meadow above the workshops.
void Gameboard::BuildLandscape() {
    if (!landscape)
        return;
    const auto workshops = std::ranges::count_if(
        InvestmentManager::instance().enabledInvestmentConfigs,
        [](const auto& investment) { return investment && investment->type == InvestmentType::Generator; });
    landscape->Build(static_cast<int>(workshops), PrestigeManager::instance().GetCurrentSeasonName());
}

// On the meadow, too.
void Gameboard::AddAdHocScenery() {
    const TemplateManager& templates = TemplateManager::instance();
    const std::string_view name = templates.GetTemplateName("AdHocScenery", true);
    if (!adHocSceneryContainer || name.empty())
        return;
    if (const SceneObject* scenery = templates.GetTemplate(name))
        ViewLibrary::Copy(*scenery, adHocSceneryContainer);
}

// --- Places ---

BaseInvestmentLocator* Gameboard::GetInvestmentLocatorByName(std::string_view investmentName) const {
    const auto* locator = investmentLocatorsByInvestmentName.Find(investmentName);
    return locator ? locator->Get() : nullptr;
}

GeneratorLocator* Gameboard::GetGeneratorLocator(int index) const {
    return index >= 0 && index < GetGeneratorCount() ? generatorLocators[static_cast<size_t>(index)].Get() : nullptr;
}

BaseInvestmentLocator* Gameboard::GetInvestmentLocator(InvestmentType investmentType) const {
    BaseInvestmentLocator* locator = nullptr;
    if (investmentType == InvestmentType::Seller)
        locator = sellerLocator;
    else if (investmentType == InvestmentType::Collector)
        locator = collectorLocator;
    else if (investmentType == InvestmentType::Generator)
        for (const Ref<GeneratorLocator>& generator : generatorLocators)
            if (!locator && generator && !generator->flipScenery)
                locator = generator;
    if (!locator)
        Log::Error("Failed to get investment locator for type : " + std::string(EnumName(investmentType)));
    return locator;
}

// --- What the places say ---

double Gameboard::GetGeneratorStorage(int index) const {
    const GeneratorLocator* locator = GetGeneratorLocator(index);
    return locator ? locator->GetStorage() : 0;
}

void Gameboard::ModifyGeneratorStorage(int index, double delta) {
    if (GeneratorLocator* locator = GetGeneratorLocator(index))
        locator->ModifyStorage(delta);
}

const std::string& Gameboard::GetGeneratorResource(int index) const {
    const GeneratorLocator* locator = GetGeneratorLocator(index);
    return locator ? locator->GetResource() : DEFAULT_RESOURCE;
}

double Gameboard::GetCollectorStorage() const {
    return collectorLocator ? collectorLocator->GetStorage() : 0;
}

void Gameboard::ModifyCollectorStorage(double delta) {
    if (collectorLocator)
        collectorLocator->ModifyStorage(delta);
}

const std::string& Gameboard::GetCollectorResource() const {
    return collectorLocator ? collectorLocator->GetResource() : DEFAULT_RESOURCE;
}

const std::string& Gameboard::GetSellerResource() const {
    return sellerLocator ? sellerLocator->GetResource() : DEFAULT_RESOURCE;
}

bool Gameboard::IsAnyCollectorDroneUnloading() const {
    return collectorLocator && std::ranges::any_of(collectorLocator->drones, [](const Ref<BaseInvestmentDrone>& drone) {
               const auto* collector = dynamic_cast<const CollectorDrone*>(drone.Get());
               return collector && collector->state == InvestmentCollectorState::Unloading;
           });
}

// --- Scrolling ---

void Gameboard::OnPotentialDrag(PointerEvent& event) {
    if (cameraScrollRect)
        cameraScrollRect->OnPotentialDrag(event);
}

void Gameboard::OnBeginDrag(PointerEvent& event) {
    if (cameraScrollRect)
        cameraScrollRect->OnBeginDrag(event);
}

void Gameboard::OnDrag(PointerEvent& event) {
    if (cameraScrollRect)
        cameraScrollRect->OnDrag(event);
}

void Gameboard::OnEndDrag(PointerEvent& event) {
    if (cameraScrollRect)
        cameraScrollRect->OnEndDrag(event);
}

void Gameboard::OnScroll(PointerEvent& event) {
    if (cameraScrollRect)
        cameraScrollRect->OnScroll(event);
}

}  // namespace wendlow
