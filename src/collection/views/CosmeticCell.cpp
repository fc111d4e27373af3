#include "collection/views/CosmeticCell.h"

#include <algorithm>
#include <cmath>

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticDialogs.h"
#include "collection/CosmeticManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(CosmeticCell)
WENDLOW_REGISTER(CosmeticCellLayout)
WENDLOW_METHOD(CosmeticCell, OnClick)

CosmeticCellOptions::CosmeticCellOptions(const TieredCosmeticConfig* config, int itsTier)
    : tieredCosmeticConfig(config),
      tier(itsTier),
      getOwnedCosmeticsFunc([] { return CosmeticManager::instance().GetOwnedPlayerCosmeticModels(); }),
      getActiveCosmeticModelFunc(
          [](std::string_view name) { return CosmeticManager::instance().GetActivePlayerCosmeticModelByName(name); }),
      m_name(config ? config->GetLocalizedName(itsTier) : std::string()),
      m_eventName(config ? config->GetEventName() : std::string()) {}

std::string CosmeticCellOptions::GetId() const {
    return tieredCosmeticConfig ? tieredCosmeticConfig->GetLocalizationKey(tier) : std::string();
}

bool CosmeticCellOptions::IsOwned() const {
    return getOwnedCosmeticsFunc &&
           CosmeticHelper::DoesUserOwnCosmetic(getOwnedCosmeticsFunc(), tieredCosmeticConfig->name, tier);
}

// --- A cell ---

void CosmeticCell::Populate(std::shared_ptr<Options> options) {
    if (!options || !options->tieredCosmeticConfig || !options->getOwnedCosmeticsFunc ||
        !options->getActiveCosmeticModelFunc)
        return Log::Warning("CosmeticCell: Could not populate, cell data was null.");
    BaseVisibleCell::Populate(std::move(options));
    Refresh();
}

void CosmeticCell::RefreshInternal() {
    if (!data)
        return;
    const TieredCosmeticConfig& cosmetic = *data->tieredCosmeticConfig;
    const bool isOwned = data->IsOwned();
    const bool isWorn =
        isOwned && CosmeticHelper::IsCosmeticActive(data->getActiveCosmeticModelFunc(cosmetic.name), data->tier);
    SetText(nameText, data->GetName());
    SetSprite(previewImage, cosmetic.GetSprite(data->tier));
    if (previewImage)
        previewImage->GetRect().SetSize(cosmetic.cosmeticType == CosmeticType::NamePlate ? namePlateSize : plaqueSize);
    if (backgroundImage)
        backgroundImage->SetSprite(isWorn ? activeBackground : normalBackground);
    if (cellCanvasGroup)
        cellCanvasGroup->SetAlpha(isOwned ? 1 : UNOWNED_NORMALIZED_ALPHA);
    SetActive(equippedText, isWorn);
    SetActive(newIcon, data->showNewIndicatorIfApplicable &&
                           CosmeticHelper::IsCosmeticNew(data->getOwnedCosmeticsFunc(), cosmetic.name, data->tier));
    const bool showsProgress = data->showProgressBar && !isOwned && cosmetic.GetObjectiveForTier(data->tier);
    SetActive(progressBar, showsProgress);
    if (progressBar && showsProgress)
        ShowCosmeticProgress(*progressBar, cosmetic, data->tier, isOwned);
    const Sprite* event = cosmetic.GetEventIcon();
    SetActive(eventIcon, event != nullptr);
    SetSprite(eventIcon, event);
}

void CosmeticCell::OnClick() {
    if (!data || !data->cellButtonCallback)
        return;
    SetActive(newIcon, false);
    const std::shared_ptr<Options> options = data;
    options->cellButtonCallback(*options->tieredCosmeticConfig, options->tier);
}

namespace {

// A place on a leaderboard is better the lower it is.
bool GoesDown(const IObjective& objective) {
    return objective.GetComparisonType().starts_with('l');
}

std::string FormatProgress(const BaseProgressBarBehaviour& bar) {
    return StringUtil::FormatDouble(std::nearbyint(bar.GetCurrentValue())) + "/" +
           StringUtil::FormatDouble(bar.GetMaxValue());
}

}  // namespace

void ShowCosmeticProgress(ProgressBarBehaviour& bar, const TieredCosmeticConfig& cosmetic, int tier, bool isOwned) {
    const IObjective* objective = cosmetic.GetObjectiveForTier(tier);
    if (!objective)
        return;
    const double required = objective->GetRequiredAmount();
    const bool goesDown = GoesDown(*objective);  // the way there can't be measured
    bar.SetTextFormatter(goesDown ? [](const BaseProgressBarBehaviour&) { return std::string(); } : FormatProgress);
    bar.SetMaxValue(required);
    bar.SetCurrentValue(isOwned ? required : goesDown ? 0 : std::min(cosmetic.GetProgress(tier), required));
}

// --- Orders ---

namespace {

template <class T>
int Order(const T& a, const T& b) {
    return a < b ? -1 : b < a ? 1 : 0;
}

double GetMissingAmount(const CosmeticCellOptions& cell) {
    constexpr double LAST_PLACE = 1e6;  // of whoever has none yet
    const IObjective* objective = cell.tieredCosmeticConfig->GetObjectiveForTier(cell.tier);
    if (!objective)
        return 0;
    const double required = objective->GetRequiredAmount(), current = cell.tieredCosmeticConfig->GetProgress(cell.tier);
    return std::max(GoesDown(*objective) ? (current > 0 ? current : LAST_PLACE) - required : required - current, 0.0);
}

int CompareProgress(const CosmeticCellOptions& a, const CosmeticCellOptions& b) {
    return Order(GetMissingAmount(a), GetMissingAmount(b));
}

}  // namespace

int CosmeticCellLayout::DefaultSortComparer::Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const {
    return Order(a.GetName(), b.GetName());
}

int CosmeticCellLayout::SortByProgressComparer::Compare(const CosmeticCellOptions& a,
                                                        const CosmeticCellOptions& b) const {
    if (const int order = Order(b.IsOwned(), a.IsOwned()))
        return order;
    const int order = CompareProgress(b, a);
    return order ? order : DefaultSortComparer::Compare(a, b);
}

int CosmeticCellLayout::SortByTypeComparer::Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const {
    const int order = Order(a.tieredCosmeticConfig->cosmeticType, b.tieredCosmeticConfig->cosmeticType);
    return order ? order : DefaultSortComparer::Compare(a, b);
}

int CosmeticCellLayout::SortByEventComparer::Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const {
    const int order = Order(a.GetEventName(), b.GetEventName());
    return order ? order : CompareProgress(a, b);
}

CosmeticCellLayout::DataList CosmeticCellLayout::MakeTiers(const TieredCosmeticConfig& cosmetic) {
    DataList tiers;
    for (int tier = 1; tier <= cosmetic.GetNumTiers(); ++tier)
        tiers.push_back(std::make_shared<CosmeticCellOptions>(&cosmetic, tier));
    return tiers;
}

void CosmeticCellLayout::PopulateForPlayer(const std::vector<const TieredCosmeticConfig*>& cosmetics) {
    DataList cells;
    for (const TieredCosmeticConfig* cosmetic : cosmetics)
        for (auto& cell : MakeTiers(*cosmetic)) {
            cell->showNewIndicatorIfApplicable = true;
            cell->showProgressBar = true;
            cell->cellButtonCallback = [](const TieredCosmeticConfig& shown, int tier) {
                DialogHelper::DisplayCosmeticInfoDialog({&shown, tier}, true);
            };
            cells.push_back(std::move(cell));
        }
    PopulateCells(cells);
}

}  // namespace wendlow
