#include "ui/navigation/LanguageSelectDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(LanguageSelectCell)
WENDLOW_REGISTER(LanguageSelectCellLayout)
WENDLOW_REGISTER(LanguageSelectDialog)
WENDLOW_METHOD(LanguageSelectCell, OnClick)

void LanguageSelectCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetText(languageText, LocalizationManager::instance().GetPrefixedText("Language_", data->language));
    IsSelected(m_selected);
}

void LanguageSelectCell::IsSelected(bool value) {
    m_selected = value;
    SetActive(selectedImage, value);
    SetInteractable(button, !value);
}

void LanguageSelectCell::OnClick() {
    if (data && data->clickListener)
        data->clickListener(*this);
}

void LanguageSelectDialog::Populate(Options options) {
    m_options = std::move(options);
    DataList languages;
    for (const std::string& language : TextTable::GetLanguages()) {
        auto cell = std::make_shared<LanguageSelectCellData>();
        cell->language = language;
        cell->clickListener = [this](LanguageSelectCell& tapped) { OnLanguageSelectCellClick(&tapped); };
        languages.push_back(std::move(cell));
    }
    PopulateCells(languages);
    RefreshSelectedCell();
}

void LanguageSelectDialog::RefreshSelectedCell() {
    if (m_options.preSelectedLanguage.empty())
        return;
    for (LanguageSelectCell* cell : GetCells())
        cell->IsSelected(cell->data->language == m_options.preSelectedLanguage);
}

void LanguageSelectDialog::OnLanguageSelectCellClick(const LanguageSelectCell* cell) {
    if (!cell)
        return;
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string& current =
        m_options.preSelectedLanguage.empty() ? TextTable::GetLanguage() : m_options.preSelectedLanguage;
    TextReplacements replacements;
    replacements["currentLanguage"] = texts.GetPrefixedText("Language_", current);
    replacements["newLanguage"] = texts.GetPrefixedText("Language_", cell->data->language);
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetText("LanguageSelectDialogConfirmTitle", replacements);
    options->messageText = texts.GetText("LanguageSelectDialogConfirmMsg", replacements);
    options->cancelButtonVisible = true;
    options->acceptButtonCallback = [dialog = Ref<LanguageSelectDialog>(this), language = cell->data->language] {
        if (!dialog || !dialog->m_options.acceptLanguageCallback)
            return;
        dialog->m_options.acceptLanguageCallback(language);
        if (dialog)
            dialog->Close();
    };
    DialogHelper::DisplayConfirmDialog(options);
}

}  // namespace wendlow
