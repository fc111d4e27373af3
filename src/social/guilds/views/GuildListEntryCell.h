/*
 * Declares a list row for a guild together with its options, which carry the profile to show and
 * the action for a click.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/ui/OptionalRef.h"
#include "ui/lists/Cell.h"

namespace wendlow {

class PublicGuildProfileModel;

struct GuildListEntryCellOptions : ICellData {
    std::shared_ptr<PublicGuildProfileModel> publicGuildProfileModel;
    // May be left empty; a click then does nothing. It receives the same profile that the row
    // shows.
    std::function<void(const std::shared_ptr<PublicGuildProfileModel>&)> cellClickedCallback;

    std::string GetId() const override;
};

// A guild among others.
class GuildListEntryCell : public BaseCell<GuildListEntryCellOptions> {
public:
    using Options = GuildListEntryCellOptions;

    void Populate(std::shared_ptr<Options> options) override;
    void OnClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildListEntryCell, (Cell),
                     (guildNameText, guildIntroText, guildCapacityText, guildPlaqueImage, guildNamePlateImage,
                      flagImage, lockIcon))

    Ref<Label> guildNameText;
    Ref<Label> guildIntroText;
    Ref<Label> guildCapacityText;
    Ref<Image> guildPlaqueImage;
    Ref<Image> guildNamePlateImage;
    Ref<Image> flagImage;
    Ref<Image> lockIcon;  // the player can't enter it yet, or has to ask
    // Taken from the plate image in OnCreated, so that has to run before Populate needs the
    // fallback.
    const Sprite* m_defaultNamePlate = nullptr;
};

}  // namespace wendlow
