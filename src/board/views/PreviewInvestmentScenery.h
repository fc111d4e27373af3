#pragma once

#include "board/views/InvestmentScenery.h"

namespace wendlow {

// What the next prestige level brings, already on the board: it makes nothing, but it sells time on the way there.
class PreviewInvestmentScenery : public InvestmentScenery {
public:
    void OnSceneryClick() override;

protected:
    void OnPopulate() override;

private:
    WENDLOW_DESCRIBE(PreviewInvestmentScenery, (InvestmentScenery),
                     (previewIconImage, nextPrestigeIconImage, nextPrestigeText))

    OptionalRef<Image> previewIconImage;
    OptionalRef<Image> nextPrestigeIconImage;
    OptionalRef<Label> nextPrestigeText;
    const PrestigePreviewInvestmentConfig* m_previewInvestmentConfig = nullptr;
};

}  // namespace wendlow
