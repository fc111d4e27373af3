#include "social/profiles/views/CountrySelectDialog.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/profiles/CountryManager.h"
#include "ui/lists/RollingCellLayout.h"

namespace wendlow {

WENDLOW_REGISTER(CountrySelectCell)
WENDLOW_REGISTER(CountrySelectDialog)
WENDLOW_METHOD(CountrySelectCell, OnClick)
WENDLOW_METHOD(CountrySelectDialog, OnAcceptButtonClick)

// --- A country ---

std::string CountrySelectCellData::GetId() const {
    return countryModel ? countryModel->id : std::string();
}

void CountrySelectCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    if (!data || !data->countryModel)
        return Log::Warning("Null data or data.region passed to CountrySelectCell");
    SetText(regionNameText, data->countryModel->GetDisplayName());
    if (const Sprite* flag = data->countryModel->GetFlagSprite())
        SetSprite(regionFlagImage, flag);
    Refresh();
}

void CountrySelectCell::Refresh() {
    SetActive(isSelectedImage, data && data->isSelected);
}

void CountrySelectCell::OnClick() {
    if (data && data->cellClickedCallback)
        data->cellClickedCallback(*this);
}

// --- All of them ---

void CountrySelectDialog::Populate(Options options) {
    m_acceptCountryCallback = std::move(options.acceptCountryCallback);
    CellDatas rows;
    const std::vector<CountryModel>* all = CountryManager::instance().GetAllCountryModels();
    if (!all)
        return;
    for (const CountryModel& country : *all) {
        auto row = std::make_shared<CountrySelectCellData>();
        row->countryModel = &country;
        row->isSelected = country.id == options.currentlySelectedCountry;
        row->cellClickedCallback = [this](CountrySelectCell& cell) { OnCountrySelectCellClick(cell); };
        if (row->isSelected) {
            m_selected = row;
            countries->ScrollTo(static_cast<int>(rows.size()));
        }
        rows.push_back(std::move(row));
    }
    countries->PopulateCells(std::move(rows));
}

void CountrySelectDialog::OnCountrySelectCellClick(CountrySelectCell& cell) {
    if (m_selected)
        m_selected->isSelected = false;
    m_selected = cell.data;
    m_selected->isSelected = true;
    for (SceneObject* row : countries->GetVisibleRows())
        row->GetComponent<CountrySelectCell>()->Refresh();
}

void CountrySelectDialog::OnAcceptButtonClick() {
    if (m_selected && m_acceptCountryCallback)
        m_acceptCountryCallback(*m_selected->countryModel);
    Close();
}

}  // namespace wendlow
