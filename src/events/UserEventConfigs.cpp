#include "events/UserEventConfigs.h"

#include "content/names/TemplateManager.h"

namespace wendlow {

const SceneObject* UserEventTemplateConfig::GetPromoTemplate() const {
    const TemplateManager& templates = TemplateManager::instance();
    const std::string_view templateName = templates.GetPrefixedTemplateName("UserEventPromo_", name, true);
    return templateName.empty() ? nullptr : templates.GetTemplate(templateName);
}

}  // namespace wendlow
