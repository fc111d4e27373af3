#include "economy/investments/views/InvestmentInfoDialogInfoCell.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentInfoDialogInfoCell)
WENDLOW_REGISTER(InvestmentInfoDialogInfoCellLayout)
WENDLOW_METHOD(InvestmentInfoDialogInfoCell, OnClick)

void InvestmentInfoDialogInfoCell::Populate(std::shared_ptr<InvestmentInfoDialogInfoCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    Refresh();
    HideTip();
}

void InvestmentInfoDialogInfoCell::Refresh() {
    if (!data)
        return;
    const SpriteManager& sprites = SpriteManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    SetSprite(iconImage,
              data->infoName == "Total" && data->investmentConfig
                  ? sprites.GetResourceIcon(data->investmentConfig->GetResource())
                  : sprites.LoadPrefixedSprite("InvestmentIcon_" + std::string(SPRITE_INFO_PREFIX), data->infoName));
    SetText(infoText, data->infoText);
    SetText(titleText, texts.GetPrefixedText(LOCALIZATION_TITLE_PREFIX, data->infoName));
    SetText(tipText, texts.GetPrefixedText(LOCALIZATION_TIP_PREFIX, data->infoName));
}

void InvestmentInfoDialogInfoCell::ShowTip() {
    constexpr float POP_SECONDS = 0.2f;
    m_showTipTime = 0;
    tipContainerRect->SetActive(true);
    tipContainerRect->GetRect().SetScale(0.5f);
    Tween::Scale(*tipContainerRect, 1, POP_SECONDS).SetEase(Ease::OutBack);
}

void InvestmentInfoDialogInfoCell::HideTip() {
    Tween::CancelAll(*tipContainerRect);
    tipContainerRect->SetActive(false);
    m_showTipTime = -1;
}

void InvestmentInfoDialogInfoCell::OnClick() {
    if (data && data->onClick)
        data->onClick(*this);
}

void InvestmentInfoDialogInfoCell::OnTick(float deltaTime) {
    if (m_showTipTime < 0)
        return;
    m_showTipTime += deltaTime;
    if (m_showTipTime >= tipDisplayTime)
        HideTip();
}

}  // namespace wendlow
