#pragma once

#include "social/guilds/views/GuildRequestDialog.h"

namespace wendlow {

class InputField;
class RollingCellLayout;

// Where a player without a guild finds one.
class GuildSearchDialog : public GuildRequestDialog {
public:
    void Populate() { RefreshGuildEntries(); }
    // The next ones: each look goes on where the last one ended, also after a restart.
    void RefreshGuildEntries();
    void OnFindGuildClicked();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GuildSearchDialog, (GuildRequestDialog), (guilds, guildSearchInputField, emptyText))

    void OnGuildsFound(const GuildServerModels& found);
    void Show(const GuildServerModels& found);

    Ref<RollingCellLayout> guilds;
    Ref<InputField> guildSearchInputField;
    Ref<Label> emptyText;
};

}  // namespace wendlow
