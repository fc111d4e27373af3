#pragma once

#include <string_view>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Slider;

// Covers everything while the game starts or restarts: the step that runs, how far it is, and downloads.
class LoadingPanel : public BaseBehaviour {
public:
    bool IsShown() const;
    // With a picture of the place to which it leads; of the village when that is empty.
    void Show(std::string_view place = {});
    void Hide();

    void UpdateLoadingProgress(std::string_view localizationKey, int currentProgress, int maxProgress);
    void SetDownloadProgressActive(bool value);
    void UpdateDownloadProgress(float downloadProgress);  // 0 to 1
    void SetLoadingText(std::string_view localizationKey);
    void SetLoadingProgressBar(int currentProgress, int maxProgress);
    bool isDownloading() const { return m_isDownloading; }

private:
    WENDLOW_DESCRIBE(LoadingPanel, (BaseBehaviour),
                     (place, buildVersionText, hintIcon, loadingText, loadingProgressBar, downloadProgressBar))

    OptionalRef<Image> place;
    OptionalRef<Label> buildVersionText;
    OptionalRef<Image> hintIcon;
    OptionalRef<Label> loadingText;  // its parent shows only while there is a text
    OptionalRef<Slider> loadingProgressBar;
    OptionalRef<Slider> downloadProgressBar;
    bool m_isDownloading = false;
};

}  // namespace wendlow
