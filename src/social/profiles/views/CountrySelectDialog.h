#pragma once

#include <functional>
#include <string>

#include "ui/lists/Cell.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class CountryModel;
class CountrySelectCell;
class RollingCellLayout;

struct CountrySelectCellData : ICellData {
    const CountryModel* countryModel = nullptr;
    bool isSelected = false;
    std::function<void(CountrySelectCell&)> cellClickedCallback;

    std::string GetId() const override;
};

class CountrySelectCell : public BaseCell<CountrySelectCellData> {
public:
    using CellData = CountrySelectCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;  // whether it is the selected one
    void OnClick();

private:
    WENDLOW_DESCRIBE(CountrySelectCell, (Cell), (regionNameText, regionFlagImage, isSelectedImage))

    Ref<Label> regionNameText;
    Ref<Image> regionFlagImage;
    Ref<SceneObject> isSelectedImage;
};

struct CountrySelectDialogOptions {
    std::string currentlySelectedCountry;  // its id; may be empty
    std::function<void(const CountryModel&)> acceptCountryCallback;
};

// Lets the player choose among all countries, which stand in the order of the chosen language.
class CountrySelectDialog : public BaseDialog {
public:
    using Options = CountrySelectDialogOptions;

    void Populate(Options options);
    void OnCountrySelectCellClick(CountrySelectCell& cell);
    void OnAcceptButtonClick();

private:
    WENDLOW_DESCRIBE(CountrySelectDialog, (BaseDialog), (countries, acceptButton))

    Ref<RollingCellLayout> countries;
    Ref<Button> acceptButton;
    std::shared_ptr<CountrySelectCellData> m_selected;
    std::function<void(const CountryModel&)> m_acceptCountryCallback;
};

}  // namespace wendlow
