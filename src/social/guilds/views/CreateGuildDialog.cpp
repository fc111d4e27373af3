/*
 * Runs the page that founds a guild or edits the one the player belongs to; `BelongsToGuild`
 * decides which, both when the page is filled and when it is accepted. `Populate` copies the guild
 * into the input fields and the `m_` members, the range fields and the country and language
 * dialogs change those members, and `WriteTo` gathers it all into a guild again. An edit is then
 * saved directly. A new guild goes through the shop: the purchase runs an action that queues the
 * request, and `OnGuildCreationCompletion` ends the waiting and reports the outcome.
 */
#include "social/guilds/views/CreateGuildDialog.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "economy/resources/ResourceCost.h"
#include "engine/base/PlainText.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/ui/ShopDialogs.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/BadWordsDetector.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/ProfileDialogs.h"
#include "social/profiles/views/CountrySelectDialog.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/lists/IterableFieldCell.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/navigation/LanguageSelectDialog.h"
#include "ui/navigation/SettingsDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(CreateGuildDialog)
WENDLOW_METHOD(CreateGuildDialog, OnAcceptButtonClick)
WENDLOW_METHOD(CreateGuildDialog, OnLocationButtonClicked)
WENDLOW_METHOD(CreateGuildDialog, OnLanguageButtonClicked)

namespace {

std::string GetText(std::string_view key) {
    return LocalizationManager::instance().GetPrefixedText("CreateGuildDialog_", key);
}

// Whole numbers from the first to the last. `value` moves to the nearest one that is there.
template <class Format>
void PopulateRange(IntIterableFieldCell& field, const std::string& name, int first, int last, int& value,
                   const Format& format) {
    // An empty range hides the field and leaves `value` as it was. The return has to come before
    // the clamp, which is undefined when the lower bound is above the upper.
    field.GetObject().SetActive(first <= last);
    if (first > last)
        return;
    // In a range from 5 to 10, a value of 2 becomes 5 and starts at index 0, while 8 stays and
    // starts at index 3. The change is made in the caller's variable, so it is what gets saved
    // later, even if the player never touches the field.
    value = std::clamp(value, first, last);
    auto cellData = std::make_shared<IntIterableFieldCell::CellData>();
    cellData->fieldName = name;
    for (int i = first; i <= last; ++i) {
        cellData->values.push_back(i);
        cellData->displayValues.push_back(format(i));
    }
    cellData->initialIndex = value - first;
    // The callback keeps a reference to the caller's variable, not a copy. `value` must therefore
    // live as long as the cell may call it; the callers here pass members of the dialog.
    cellData->onValueChanged = [&value](int picked) { value = picked; };
    field.Populate(std::move(cellData));
}

}  // namespace

void CreateGuildDialog::OnCreated() {
    GuildProfileDialog::OnCreated();
    // Both handlers hold a bare `this`, so the subscriptions collected in `connections` must not
    // outlive the dialog.
    connections += GuildManager::onGuildModelCreatedSuccessEvent.Subscribe(
        [this](bool success, bool isNameTaken, bool isValidName, bool canCreate) {
            OnGuildCreationCompletion(success, isNameTaken, isValidName, canCreate);
        });
    // After a profile was saved, here or elsewhere, just the two requirements are taken over.
    // Texts, place and language stay as they are on the page, so that entries not yet saved are
    // not lost.
    connections += GuildManager::onUpdateGuildProfileSuccessEvent.Subscribe([this](bool success) {
        if (success && GuildManager::instance().BelongsToGuild())
            ReadRequirements(*GuildManager::instance().GetGuildServerModel());
    });
}

void CreateGuildDialog::Populate(const GuildServerModel& guild) {
    const GuildManager& guilds = GuildManager::instance();
    nameInputField->SetCharacterLimit(guilds.GetMaxGuildNameCharacters());
    introMessageInputField->SetCharacterLimit(guilds.GetMaxGuildIntroMessageCharacters());
    internalMessageInputField->SetCharacterLimit(guilds.GetMaxGuildInternalMessageCharacters());
    nameInputField->SetText(guild.name);
    introMessageInputField->SetText(guild.introMessage);
    internalMessageInputField->SetText(guild.internalMessage);
    // These members have to be set before the fields are filled below, as `PopulateTypeField` and
    // `ShowPlace` read them and not `guild`.
    m_isPublic = guild.isPublic;
    m_guildLanguage = guild.language;
    m_guildCountry = guild.country;
    // Asked of the manager and not of `guild`, which may be a draft of a guild that does not exist
    // yet. The name can be typed only while the guild is new.
    const bool isNew = !guilds.BelongsToGuild();
    nameInputField->SetReadOnly(!isNew);
    PopulateTypeField();
    ReadRequirements(guild);
    ShowPlace();
    SetActive(acceptButtonOrange, isNew);
    SetActive(acceptButtonGreen, !isNew);
    // The price is shown just for a new guild whose item costs resources. Without an item, or with
    // another kind of cost, the cast gives null and the cell is hidden.
    const std::shared_ptr<ActionShopItemConfig> item = guilds.GetCreateGuildShopItem();
    const auto cost = item ? std::dynamic_pointer_cast<ResourceCost>(item->GetCost()) : nullptr;
    SetActive(acceptButtonCostCell, isNew && cost);
    if (isNew && cost)
        acceptButtonCostCell->Populate(std::make_shared<ResourceCostCellData>(cost));
}

// Fields

void CreateGuildDialog::PopulateTypeField() {
    auto cellData = std::make_shared<BoolIterableFieldCell::CellData>();
    cellData->fieldName = GetText("TypeLabelText");
    // The values and their texts run in parallel, public first, so the initial index is 0 for
    // public and 1 for private.
    cellData->values = {true, false};
    cellData->displayValues = {GetText("TypeValueText_Public"), GetText("TypeValueText_Private")};
    cellData->initialIndex = m_isPublic ? 0 : 1;
    cellData->onValueChanged = [this](bool isPublic) { m_isPublic = isPublic; };
    typeIterableField->Populate(std::move(cellData));
}

// The requirements can also be changed on the page of applications, so they are read anew.
void CreateGuildDialog::ReadRequirements(const GuildServerModel& guild) {
    // The members are set first because filling the fields then moves them into the allowed range.
    // A guild with a minimum level of 0 shows at least 1 here, and saving it writes that number.
    m_minPlayerLevel = guild.minPlayerLevel;
    m_minPlayerTier = guild.minLeaderboardTier;
    PopulateMinLevelField();
    PopulateMinTierField();
}

void CreateGuildDialog::PopulateMinLevelField() {
    // The configured minimum cannot bring the range below level 1.
    const int lowest = std::max(1, GuildManager::instance().GetMinimumPlayerLevelRequired());
    PopulateRange(*minLevelIterableField, GetText("MinLevelLabelText"), lowest,
                  GuildManager::GetMaximumPlayerLevelRequired(), m_minPlayerLevel,
                  [](int level) { return std::to_string(level); });
}

void CreateGuildDialog::PopulateMinTierField() {
    // Tiers count from 0 up to and including the top index, so a top index of 4 offers five
    // choices. Each is named by the text that belongs to its number.
    PopulateRange(
        *minTierIterableField, GetText("MinTierLabelText"), 0,
        ProgressionLeaderboardManager::instance().GetLeaderboardTopTierIndex(), m_minPlayerTier,
        [](int tier) { return LocalizationManager::instance().GetPrefixedText("TierName_", std::to_string(tier)); });
}

void CreateGuildDialog::ShowPlace() {
    // An id that matches no country, as in a guild that has not chosen one, shows the text for no
    // location and hides the flag.
    const CountryModel* country = CountryManager::instance().GetCountryModelForId(m_guildCountry);
    SetText(locationField, country ? country->GetDisplayName() : GetText("NoLocation"));
    SetActive(locationFlag, country != nullptr);
    if (country)
        SetSprite(locationFlag, country->GetFlagSprite());
    const LocalizationManager& texts = LocalizationManager::instance();
    // A language without a text of its own is shown by its stored id, so that the field still says
    // what will be saved.
    SetText(languageField, texts.HasPrefixedText("Language_", m_guildLanguage)
                               ? texts.GetPrefixedText("Language_", m_guildLanguage)
                               : m_guildLanguage);
}

void CreateGuildDialog::OnLocationButtonClicked() {
    // The choice comes later, when this page may already be gone, so the callback holds a `Ref`
    // and checks it. The country is kept in the member and reaches the guild on accepting.
    DialogHelper::DisplayCountrySelectDialog({m_guildCountry,
                                              [page = Ref<CreateGuildDialog>(this)](const CountryModel& country) {
                                                  if (!page)
                                                      return;
                                                  page->m_guildCountry = country.id;
                                                  page->ShowPlace();
                                              }},
                                             true);
}

void CreateGuildDialog::OnLanguageButtonClicked() {
    LanguageSelectDialogOptions options;
    // The game's language is merely offered as the selection. Unless the player confirms one,
    // `m_guildLanguage` stays empty and is saved so.
    options.preSelectedLanguage = m_guildLanguage.empty() ? TextTable::GetLanguage() : m_guildLanguage;
    options.acceptLanguageCallback = [page = Ref<CreateGuildDialog>(this)](const std::string& language) {
        if (!page)
            return;
        page->m_guildLanguage = language;
        page->ShowPlace();
    };
    DialogHelper::DisplayLanguageSelectDialog(options, true);
}

// Saving and founding

void CreateGuildDialog::OnAcceptButtonClick() {
    // While a request is running, a further click does nothing, which keeps a second purchase or
    // save from starting.
    if (IsWaiting())
        return;
    // The name is tidied before the test, so one made of blanks counts as empty.
    if (GetName().empty())
        DialogHelper::DisplayGuildAlertDialog("CreateGuildDialog_Validate_EmptyName");
    else if (GuildManager::instance().BelongsToGuild())
        SaveProfile([this](GuildServerModel& guild) { WriteTo(guild); });
    else
        Create();
}

// The name is left out on purpose of both uses: an existing guild keeps its own, and for a new one
// `Create` passes the tidied name separately.
void CreateGuildDialog::WriteTo(GuildServerModel& guild) const {
    guild.introMessage = introMessageInputField->GetText();
    guild.internalMessage = internalMessageInputField->GetText();
    guild.isPublic = m_isPublic;
    guild.minPlayerLevel = m_minPlayerLevel;
    guild.minLeaderboardTier = m_minPlayerTier;
    guild.language = m_guildLanguage;
    guild.country = m_guildCountry;
}

// The name is kept as typed, not tidied, so that `Populate` can later put the same text back into
// the field.
void CreateGuildDialog::KeepEntries(GuildServerModel& guild) const {
    WriteTo(guild);
    guild.name = nameInputField->GetText();
}

std::string CreateGuildDialog::GetName() const {
    // The limit is the length of the text itself, so the tidying has no cause to shorten it.
    return PlainText::Tidy(nameInputField->GetText(), nameInputField->GetText().size());
}

bool CreateGuildDialog::IsNameApproved() const {
    bool hasInvalidCharacter = false, hasBadWords = false;
    // If the text has both invalid characters and bad words, only the alert about the characters
    // is shown.
    if (BadWordsDetectorHelper::IsApprovedText(GetName(), hasInvalidCharacter, hasBadWords))
        return true;
    DisplayCreationAlert(hasInvalidCharacter ? "CreateGuild_InvalidCharacters" : "CreateGuild_BadWords");
    return false;
}

// The guild is asked for when its price has been paid. Should that fail, the guilds' manager gives the price back.
void CreateGuildDialog::Create() {
    // Without a configured item there is no way to pay, and the click ends here without a message.
    const std::shared_ptr<ActionShopItemConfig> item = GuildManager::instance().GetCreateGuildShopItem();
    if (!item)
        return;
    // Tested before the name: a player who cannot buy the item is led to the shop, if a link there
    // is possible, and hears nothing about the name yet.
    if (!ShopManager::CanPurchaseShopItem(item.get())) {
        if (DeepLinkHelper::CanLinkToShop())
            DialogHelper::DisplayShopScreenWithDialogProxy("Premium");
        return;
    }
    // This must stay ahead of the purchase, so that a name refused here costs nothing.
    if (!IsNameApproved())
        return;
    // The entries are copied now. What the player changes on the page while the purchase is under
    // way does not get into this guild.
    auto guild = std::make_shared<GuildServerModel>(nullptr);
    WriteTo(*guild);
    const std::string name = GetName();
    // The action is set before each purchase, so that it carries the current name and entries. It
    // shares ownership of `guild`, and holds the page by a `Ref`: if the page has closed by then,
    // the paid request is still queued and just the waiting is skipped.
    item->SetAction([page = Ref<CreateGuildDialog>(this), guild, name] {
        GuildManager::instance().QueueCreateGuildRequest(name, guild.get());
        if (page)
            page->WaitFor("CreateGuild", GuildOperation::CreateGuild);
    });
    ShopManager::instance().PurchaseShopItem(item, {}, "guildCreation", true);
}

// The suffix is completed to a text key, so `GuildCreated_Success` becomes
// `CreateGuildDialog_GuildCreated_Success`. The name and the cost are supplied for whichever text
// uses them; the cost is empty when there is no item or price.
void CreateGuildDialog::DisplayCreationAlert(std::string_view suffix) const {
    const std::shared_ptr<ActionShopItemConfig> item = GuildManager::instance().GetCreateGuildShopItem();
    const std::shared_ptr<ICost> cost = item ? item->GetCost() : nullptr;
    DialogHelper::DisplayGuildAlertDialog("CreateGuildDialog_" + std::string(suffix),
                                          {{"name", GetName()}, {"cost", cost ? cost->Localize(1) : std::string()}});
}

// The event is shared, so a result that this page is not waiting for is ignored, and so is one
// without success. The other three flags are looked at only after that.
void CreateGuildDialog::OnGuildCreationCompletion(bool success, bool isNameTaken, bool isValidName, bool canCreate) {
    if (!success || !IsWaitingFor("CreateGuild"))
        return;
    // Cleared before the verdicts, so that a refusal ends the waiting as well and the player can
    // try another name.
    ClearRequestState();
    // The three are tested one by one and not as alternatives: a name that is both taken and
    // invalid brings up two alerts. The tracking below is reached only if none applies.
    if (isNameTaken)
        DisplayCreationAlert("CreateGuild_NameTaken");
    if (!isValidName)
        DisplayCreationAlert("CreateGuild_InvalidName");
    if (!canCreate)
        DisplayCreationAlert("CreateGuild_CannotCreate");
    if (isNameTaken || !isValidName || !canCreate)
        return;
    Track("Guild_Created");
    DisplayCreationAlert("GuildCreated_Success");
}

}  // namespace wendlow
