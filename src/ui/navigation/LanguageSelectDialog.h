#pragma once

#include <functional>
#include <string>

#include "ui/lists/BaseCellLayout.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class LanguageSelectCell;

struct LanguageSelectCellData : ICellData {
    std::string language;  // the id, too
    std::function<void(LanguageSelectCell&)> clickListener;

    std::string GetId() const override { return language; }
};

class LanguageSelectCell : public BaseCell<LanguageSelectCellData> {
public:
    using CellData = LanguageSelectCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    // The selected one is marked and can't be tapped.
    void IsSelected(bool value);
    void OnClick();

private:
    WENDLOW_DESCRIBE(LanguageSelectCell, (Cell), (languageText, selectedImage, button))

    Ref<Label> languageText;
    Ref<Image> selectedImage;
    Ref<Button> button;
    bool m_selected = false;
};

class LanguageSelectCellLayout : public BaseCellLayout<LanguageSelectCell, LanguageSelectCellData> {
    WENDLOW_DESCRIBE(LanguageSelectCellLayout, (CellLayout), ())
};

struct LanguageSelectDialogOptions {
    std::string preSelectedLanguage;
    std::function<void(const std::string& language)> acceptLanguageCallback;
};

// Lists all languages of the game and asks whether the tapped one is meant. What then happens is up to who has opened
// it.
class LanguageSelectDialog : public BaseCellLayoutDialog<LanguageSelectCellLayout> {
public:
    using Options = LanguageSelectDialogOptions;

    void Populate(Options options);
    void RefreshSelectedCell();
    void OnLanguageSelectCellClick(const LanguageSelectCell* cell);

private:
    WENDLOW_DESCRIBE(LanguageSelectDialog, (CellLayoutDialog), ())

    Options m_options;
};

}  // namespace wendlow
