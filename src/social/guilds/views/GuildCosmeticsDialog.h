#pragma once

#include <functional>
#include <memory>

#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class CosmeticCellLayout;
class PrivateGuildProfileModel;
class TieredCosmeticConfig;

// A page of the guild hub: its administrator chooses the plaque and the name plate that the guild shows.
class GuildCosmeticsDialog : public BaseDialog {
public:
    struct Options {
        std::shared_ptr<PrivateGuildProfileModel> guildProfile;
        std::function<void(const TieredCosmeticConfig&, int)> cosmeticChangedCallback;
    };

    void Populate(Options options);
    void OnCosmeticCellButtonClicked(const TieredCosmeticConfig& cosmetic, int tier);
    void OnCosmeticChangeConfirmed(const TieredCosmeticConfig& cosmetic, int tier);

private:
    WENDLOW_DESCRIBE(GuildCosmeticsDialog, (BaseDialog), (cellLayout))

    Ref<CosmeticCellLayout> cellLayout;
    Options m_options;
};

}  // namespace wendlow
