/*
 * Fills and empties the board places where offers and events are promoted. Each Populate puts a
 * copy of a figure into the container and hands the config to the button; each Deactivate takes
 * the copy away again. The base class owns the copy and remembers which figure it was made from,
 * so the places differ only in where the figure comes from and in what they do without one.
 */
#include "board/locators/PromotionLocators.h"

#include "content/names/TemplateManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "events/MicroeventGameboardPromoButton.h"
#include "events/MicroeventTemplateConfig.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventPromoGameboardButton.h"
#include "shop/ads/AdHocAdGameboardButton.h"
#include "shop/ads/AdHocTradeGameboardButton.h"

namespace wendlow {

WENDLOW_REGISTER(PromotionLocator)
WENDLOW_REGISTER(AdHocAdGameboardLocator)
WENDLOW_REGISTER(AdHocTradeGameboardLocator)
WENDLOW_REGISTER(UserEventPromoGameboardLocator)
WENDLOW_REGISTER(MicroeventLocator)

namespace {

// A null config both hides the button and is passed on to it, so one call serves for showing and
// for clearing. A place without a button is left alone.
template <class Button, class Config>
void ShowButton(Button* button, const Config* config) {
    if (!button)
        return;
    button->GetObject().SetActive(config != nullptr);
    button->Populate(config);
}

}  // namespace

void PromotionLocator::ShowFigure(const SceneObject* figure) {
    // Both checks are needed. HideFigure keeps m_template, so comparing the figure alone would
    // stop the same one from coming back after it was hidden.
    if (m_templateInstance && m_template == figure)
        return;
    HideFigure();
    m_template = figure;
    // Without a container or figure there is no instance, so a later call with the same figure
    // tries again.
    if (templateContainer && figure)
        m_templateInstance = &ViewLibrary::Copy(*figure, templateContainer);
}

void PromotionLocator::HideFigure() {
    if (m_templateInstance)
        m_templateInstance->Destroy();
    m_templateInstance = nullptr;
}

// The figure may stand there before anything is offered.
void AdHocAdGameboardLocator::Populate(const IVideoOfferConfig* offerConfig) {
    m_offerConfig = offerConfig;
    ShowFigure(adhocTemplateAsset);
    if (m_offerConfig)
        ShowButton(button.Get(), m_offerConfig);
}

void AdHocAdGameboardLocator::Deactivate() {
    // The exchange has already cleared the member, so the button receives null here. A second call
    // leaves the button untouched.
    if (std::exchange(m_offerConfig, nullptr))
        ShowButton(button.Get(), m_offerConfig);
    HideFigure();
}

void AdHocTradeGameboardLocator::Populate(const AdHocTradeOfferConfig* offerConfig) {
    // No offer changes nothing: a figure and button already shown stay until Deactivate.
    if (!offerConfig)
        return;
    ShowFigure(templateAsset);
    ShowButton(button.Get(), offerConfig);
}

void AdHocTradeGameboardLocator::Deactivate() {
    // The types are spelled out because Config can't be deduced from nullptr.
    ShowButton<AdHocTradeGameboardButton, AdHocTradeOfferConfig>(button, nullptr);
    HideFigure();
}

void UserEventPromoGameboardLocator::Populate(const UserEventTemplateConfig* templateConfig) {
    const SceneObject* figure = templateConfig ? templateConfig->GetPromoTemplate() : nullptr;
    // Without a figure the button isn't shown either, unlike the trade place, which shows its
    // button even when no figure is set.
    if (!figure)
        return;
    ShowFigure(figure);
    ShowButton(button.Get(), templateConfig);
}

void UserEventPromoGameboardLocator::Deactivate() {
    ShowButton<UserEventPromoGameboardButton, UserEventTemplateConfig>(button, nullptr);
    HideFigure();
}

const SceneObject* MicroeventLocator::GetPromoTemplate(const MicroeventTemplateConfig* templateConfig) {
    // Settles a missing config or empty name before the template manager is asked.
    if (!templateConfig || templateConfig->characterTemplateName.empty())
        return nullptr;
    return TemplateManager::instance().GetTemplate(templateConfig->characterTemplateName);
}

void MicroeventLocator::Populate(const MicroeventTemplateConfig* templateConfig) {
    const SceneObject* figure = GetPromoTemplate(templateConfig);
    if (!figure)
        return;
    ShowFigure(figure);
    ShowButton(button.Get(), templateConfig);
}

void MicroeventLocator::Deactivate() {
    ShowButton<MicroeventGameboardPromoButton, MicroeventTemplateConfig>(button, nullptr);
    HideFigure();
}

}  // namespace wendlow
