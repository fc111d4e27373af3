/*
 * Declares the page with a guild's editable properties, used both for founding and for later
 * changes. It is filled by `Populate`, and `KeepEntries` copies the state of an unfinished page
 * into a guild that can be given to `Populate` again. In between, the choices live in the private
 * members until the accept button saves them or starts the purchase.
 */
#pragma once

#include "social/guilds/views/GuildRequestDialog.h"

namespace wendlow {

class BoolIterableFieldCell;
class InputField;
class IntIterableFieldCell;
class ResourceCostCell;

// Where a guild is founded, and where its administrator changes it later.
class CreateGuildDialog : public GuildProfileDialog {
public:
    // With the player's guild, or with what he has said so far about a new one.
    void Populate(const GuildServerModel& guild);
    // Unlike `WriteTo`, this includes the name. It changes the guild passed in and sends nothing.
    void KeepEntries(GuildServerModel& guild) const;
    void OnAcceptButtonClick();
    void OnLocationButtonClicked();
    void OnLanguageButtonClicked();

    void OnCreated() override;

private:
    // Lists the references to the parts of the page. The `m_` members are not described;
    // `Populate` sets them anew.
    WENDLOW_DESCRIBE(CreateGuildDialog, (GuildProfileDialog),
                     (nameInputField, introMessageInputField, internalMessageInputField, typeIterableField,
                      minLevelIterableField, minTierIterableField, locationField, locationFlag, languageField,
                      acceptButtonCostCell, acceptButtonOrange, acceptButtonGreen))

    void ShowPlace();
    void PopulateTypeField();
    // Overwrites both minimum members and refills their fields, so unsaved choices there are lost.
    void ReadRequirements(const GuildServerModel& guild);
    void PopulateMinLevelField();
    void PopulateMinTierField();
    void WriteTo(GuildServerModel& guild) const;
    void Create();
    std::string GetName() const;  // without blanks around it
    bool IsNameApproved() const;
    void DisplayCreationAlert(std::string_view suffix) const;
    void OnGuildCreationCompletion(bool success, bool isNameTaken, bool isValidName, bool canCreate);

    Ref<InputField> nameInputField;
    Ref<InputField> introMessageInputField;
    Ref<InputField> internalMessageInputField;
    Ref<BoolIterableFieldCell> typeIterableField;
    Ref<IntIterableFieldCell> minLevelIterableField;
    Ref<IntIterableFieldCell> minTierIterableField;
    Ref<Label> locationField;
    Ref<Image> locationFlag;
    Ref<Label> languageField;
    Ref<ResourceCostCell> acceptButtonCostCell;
    Ref<Button> acceptButtonOrange;  // founds
    Ref<Button> acceptButtonGreen;   // saves

    // The range fields hold references to the two minimum members and write the player's choice
    // straight into them, so they must remain members of the dialog.
    bool m_isPublic = true;
    // Filling the field lifts it to the lowest level allowed, which is at least 1.
    int m_minPlayerLevel = 0;
    int m_minPlayerTier = 0;
    std::string m_guildLanguage;
    std::string m_guildCountry;
};

}  // namespace wendlow
