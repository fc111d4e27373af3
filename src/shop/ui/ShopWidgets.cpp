#include "shop/ui/ShopWidgets.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(TemplateAndLabelBehaviour)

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

void TemplateAndLabelBehaviour::SetLabelColor(Color color) {
    if (label)
        label->SetColor(color);
}

}  // namespace wendlow
