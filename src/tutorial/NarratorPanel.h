#pragma once

#include <optional>

#include "engine/ui/OptionalRef.h"
#include "tutorial/Narrator.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Label;

// The place in a dialog where the narrator stands, with a sign that names him.
class NarratorPanel : public BaseBehaviour {
public:
    using Options = NarratorOptions;

    // The usual one when there are no options.
    void ShowNarrator(const std::optional<Options>& newOptions);
    void LoadNarrator();
    void PlayNarrator() const;
    void ReleaseNarrator();

    const std::optional<Options>& options() const { return m_options; }
    Narrator* narrator() const { return m_narrator; }
    SceneObject* nameContainer() const { return narratorNameContainer; }

    void OnDestroyed() override;

private:
    WENDLOW_DESCRIBE(NarratorPanel, (BaseBehaviour), (narratorNameContainer, narratorNameText, narratorContainer))

    OptionalRef<SceneObject> narratorNameContainer;
    OptionalRef<Label> narratorNameText;
    Ref<SceneObject> narratorContainer;

    std::optional<Options> m_options;
    Ref<Narrator> m_narrator;
};

}  // namespace wendlow
