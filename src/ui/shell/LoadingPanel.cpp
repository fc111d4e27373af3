#include "ui/shell/LoadingPanel.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "core/configuration/CloudBuildManifest.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/shell/LoadingDialog.h"

namespace wendlow {

WENDLOW_REGISTER(LoadingPanel)
WENDLOW_REGISTER(LoadingDialog)

bool LoadingPanel::IsShown() const {
    return GetObject().IsActiveSelf();
}

void LoadingPanel::Show(std::string_view placeName) {
    const std::string_view village = "LoadingBackground";
    SetSprite(place,
              SpriteAtlas::Get(placeName.empty() ? std::string(village) : fmt::format("{}_{}", village, placeName)));
    SetText(buildVersionText, "v" + CloudBuildManifest::GetInfoText());
    SetLoadingText({});
    SetLoadingProgressBar(0, 0);
    SetDownloadProgressActive(false);
    BaseBehaviour::SetActive(true);
}

void LoadingPanel::Hide() {
    BaseBehaviour::SetActive(false);
}

void LoadingPanel::UpdateLoadingProgress(std::string_view localizationKey, int currentProgress, int maxProgress) {
    SetLoadingText(localizationKey);
    SetLoadingProgressBar(currentProgress, maxProgress);
}

void LoadingPanel::SetLoadingText(std::string_view localizationKey) {
    if (!loadingText)
        return;
    const bool hasText = !localizationKey.empty();
    loadingText->SetText(hasText ? LocalizationManager::instance().GetPrefixedText("LoadingMessage_", localizationKey)
                                 : "");
    loadingText->GetObject().GetParent()->SetActive(hasText);
}

void LoadingPanel::SetLoadingProgressBar(int currentProgress, int maxProgress) {
    if (!loadingProgressBar)
        return;
    loadingProgressBar->GetObject().SetActive(maxProgress >= 1);
    if (maxProgress < 1)
        return;
    loadingProgressBar->SetRange(0, static_cast<float>(maxProgress));
    loadingProgressBar->SetValue(static_cast<float>(currentProgress));
}

void LoadingPanel::SetDownloadProgressActive(bool value) {
    m_isDownloading = value;
    if (value)
        SetLoadingText("DownloadingContent");
    if (!downloadProgressBar)
        return;
    downloadProgressBar->SetRange(0, 1);
    downloadProgressBar->GetObject().SetActive(value);
}

void LoadingPanel::UpdateDownloadProgress(float downloadProgress) {
    if (downloadProgressBar)
        downloadProgressBar->SetValue(downloadProgress);
}

}  // namespace wendlow
