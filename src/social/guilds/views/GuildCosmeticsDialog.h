#pragma once

#include <functional>

#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class CosmeticCellLayout;
class TieredCosmeticConfig;

// A page of the guild hub: its administrator chooses the plaque and the name plate that the guild shows.
class GuildCosmeticsDialog : public BaseDialog {
public:
    void Populate(std::function<void()> cosmeticChangedCallback);
    void OnCosmeticCellButtonClicked(const TieredCosmeticConfig& cosmetic, int tier);
    void OnCosmeticChangeConfirmed(const TieredCosmeticConfig& cosmetic, int tier);
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildCosmeticsDialog, (BaseDialog), (cellLayout))

    Ref<CosmeticCellLayout> cellLayout;
    std::function<void()> m_cosmeticChangedCallback;
};

}  // namespace wendlow
