#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// What a guild asks of its newcomers: how far they have come in the game, and in the leagues.
class GuildRequirementsDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        int minLevel = 1;
        int minTier = 0;
        std::function<void(const Options&)> dialogClosedCallback;  // not for a dialog that was given up
    };

    using ConfirmDialog::Populate;
    void Populate(std::shared_ptr<Options> newOptions);
    void OnAcceptButtonClick() override;

    void OnMinLevelButtonClicked();
    void OnMinLevelDecrementButtonClicked() { SetMinLevel(m_requirements->minLevel - 1); }
    void OnMinLevelIncrementButtonClicked() { SetMinLevel(m_requirements->minLevel + 1); }
    void OnMinTierDecrementButtonClicked() { SetMinTier(m_requirements->minTier - 1); }
    void OnMinTierIncrementButtonClicked() { SetMinTier(m_requirements->minTier + 1); }

private:
    WENDLOW_DESCRIBE(GuildRequirementsDialog, (ConfirmDialog),
                     (minLevelText, minTierText, minLevelButtonsContainer, minTierButtonsContainer))

    // Pass over what can't be asked for.
    void SetMinLevel(int level);
    void SetMinTier(int tier);
    void OnMinLevelTyped(const std::string& text);
    void ShowRequirements();

    Ref<Label> minLevelText;
    Ref<Label> minTierText;
    Ref<SceneObject> minLevelButtonsContainer;
    Ref<SceneObject> minTierButtonsContainer;
    std::shared_ptr<Options> m_requirements;
};

}  // namespace wendlow
