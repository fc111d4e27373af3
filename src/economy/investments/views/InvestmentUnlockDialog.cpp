#include "economy/investments/views/InvestmentUnlockDialog.h"

#include <algorithm>

#include "content/assets/AssetManager.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentUnlockDialog)

namespace {

float GetArcDegreesPerCharacter() {
    constexpr std::string_view WIDE_LANGUAGES[] = {"ChineseTraditional", "ChineseSimplified", "Japanese"};
    return std::ranges::count(WIDE_LANGUAGES, TextTable::GetLanguage()) ? 3.15f : 2.15f;
}

}  // namespace

void InvestmentUnlockDialog::Populate(const InvestmentConfig* newInvestmentConfig) {
    investmentConfig = newInvestmentConfig;
    if (!investmentConfig)
        return;
    const std::string previewName = "InvestmentPreview_" + investmentConfig->name;
    const SceneObject* preview =
        AssetManager::instance().LoadAsset<SceneObject>(previewName, INVESTMENT_ASSET_DIRECTORY_PATH);
    if (preview && investmentPreviewContainer)
        ViewLibrary::Copy(*preview, investmentPreviewContainer);
    else
        Log::Warning("Unable to load " + previewName + ".");
    SetTitleText(InvestmentManager::instance().GetLocalizedName(investmentConfig->name));
    if (titleText)
        titleText->SetCurve(GetArcDegreesPerCharacter());
    SetSprite(investmentIcon, SpriteManager::instance().LoadPrefixedSprite("InvestmentIcon_", investmentConfig->name));
}

}  // namespace wendlow
