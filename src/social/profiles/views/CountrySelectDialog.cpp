#include "social/profiles/views/CountrySelectDialog.h"

#include <algorithm>

#include "core/utilities/StringUtil.h"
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

namespace {

// Names begin with few letters beyond the alphabet; they stand with those that they look like.
std::string GetSortKey(const CountryModel& country) {
    constexpr std::pair<std::string_view, char> LETTERS[] = {{"Ä", 'A'}, {"Å", 'A'}, {"Ö", 'O'}, {"Ü", 'U'}};
    std::string key = StringUtil::ToUpper(country.GetDisplayName());
    for (const auto& [letter, plain] : LETTERS)
        for (size_t at; (at = key.find(letter)) != std::string::npos;)
            key.replace(at, letter.size(), 1, plain);
    return key;
}

std::vector<const CountryModel*> SortCountries() {
    std::vector<std::pair<std::string, const CountryModel*>> countries;
    if (const auto* all = CountryManager::instance().GetAllCountryModels())
        for (const CountryModel& country : *all)
            countries.emplace_back(GetSortKey(country), &country);
    std::ranges::sort(countries);
    std::vector<const CountryModel*> sorted;
    for (const auto& [key, country] : countries)
        sorted.push_back(country);
    return sorted;
}

}  // namespace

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
    for (const CountryModel* country : SortCountries()) {
        auto row = std::make_shared<CountrySelectCellData>();
        row->countryModel = country;
        row->isSelected = country->id == options.currentlySelectedCountry;
        row->cellClickedCallback = [this](CountrySelectCell& cell) { OnCountrySelectCellClick(cell); };
        if (row->isSelected) {
            m_selected = row;
            countries->ScrollTo(static_cast<int>(rows.size()));
        }
        rows.push_back(std::move(row));
    }
    countries->PopulateCells(std::move(rows));
    SetInteractable(acceptButton, m_selected != nullptr);
}

void CountrySelectDialog::OnCountrySelectCellClick(CountrySelectCell& cell) {
    if (m_selected)
        m_selected->isSelected = false;
    m_selected = cell.data;
    m_selected->isSelected = true;
    for (SceneObject* row : countries->GetVisibleRows())
        row->GetComponent<CountrySelectCell>()->Refresh();
    SetInteractable(acceptButton, true);
}

void CountrySelectDialog::OnAcceptButtonClick() {
    if (m_selected && m_acceptCountryCallback)
        m_acceptCountryCallback(*m_selected->countryModel);
    Close();
}

}  // namespace wendlow
