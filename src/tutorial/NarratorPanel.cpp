/*
 * Keeps one narrator's figure in the panel's container and plays its mood. `ShowNarrator` stores
 * the options, swaps the figure if the name has changed, then plays the state and writes the
 * localized name. Figures are borrowed from the asset pool and given back before the next load or
 * when the panel is destroyed.
 */
#include "tutorial/NarratorPanel.h"

#include "content/assets/AssetPoolManager.h"
#include "content/localization/LocalizationManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(NarratorPanel)

void NarratorPanel::ShowNarrator(const std::optional<Options>& newOptions) {
    const Options& shown = newOptions ? *newOptions : CommonNarrator::DEFAULT_NEUTRAL;
    // Only names count, so Brasko going from Happy to Sad keeps his figure and just gets another
    // trigger. This has to be compared before `m_options` is overwritten.
    const bool isSameNarrator = m_options && m_options->narratorName == shown.narratorName;
    m_options = shown;
    if (!isSameNarrator)
        LoadNarrator();
    if (m_narrator)
        PlayNarrator();
    SetText(narratorNameText,
            LocalizationManager::instance().GetPrefixedText("NarratorName_", m_options->narratorName));
}

void NarratorPanel::LoadNarrator() {
    ReleaseNarrator();
    if (!m_options)
        return Log::Warning("Cannot create narrator; options are not set.");
    if (m_options->narratorName.empty())
        return Log::Warning("Cannot create narrator; name is not set.");
    SceneObject* figure =
        AssetPoolManager::instance().LoadAsset("Narrator_" + m_options->narratorName, narratorContainer);
    if (!figure)
        return;
    m_narrator = figure->GetComponent<Narrator>();
    // Without the component the figure can't be kept in `m_narrator`, where `ReleaseNarrator`
    // would find it, so it goes back at once.
    if (!m_narrator)
        return AssetPoolManager::instance().ReleaseAsset(figure);
    RectTransform& rect = figure->GetRect();
    // Anchors at the container's corners and no extra size make the figure fill the container.
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetSizeDelta({0, 0});
    rect.SetAnchoredPosition({0, 0});
    rect.SetScale(m_narrator->GetScale());
}

void NarratorPanel::PlayNarrator() const {
    if (!m_options)
        return Log::Warning("Cannot play narrator; options are not set.");
    if (m_options->narratorState.empty())
        return Log::Warning("Cannot play narrator; state is not set.");
    if (!m_narrator)
        return Log::Warning("Cannot play narrator; narrator is not set.");
    m_narrator->PlayState(m_options->narratorState);
}

void NarratorPanel::ReleaseNarrator() {
    if (!m_narrator)
        return;
    m_narrator->Reset();
    AssetPoolManager::instance().ReleaseAsset(&m_narrator->GetObject());
    m_narrator = nullptr;
}

void NarratorPanel::OnDestroyed() {
    // When the pool is already gone, there is nothing to give the figure back to.
    if (AssetPoolManager::exists())
        ReleaseNarrator();
}

}  // namespace wendlow
