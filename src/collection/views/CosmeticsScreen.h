#pragma once

#include <string>

#include "ui/shell/BaseScreen.h"

namespace wendlow {

class CosmeticCellLayout;
class DeepLinkPanel;
class ScrollView;
class TieredCosmeticConfig;
class Toggle;

// The wardrobe: every tier of every dress, owned or not.
class CosmeticsScreen : public BaseScreen {
public:
    enum class SortType { Name, Progress, Type, Event };

    Routine Populate() override;
    void RefreshCellLayout();
    void ScrollToCosmeticCell(const TieredCosmeticConfig& cosmetic, int tier);
    void OnWorkerScreenButtonClick();

    void OnCreated() override;
    void OnEnabled() override;

private:
    WENDLOW_DESCRIBE(CosmeticsScreen, (BaseScreen),
                     (cellLayout, sortByUnlockedToggle, sortByProgressToggle, sortByTypeToggle, sortByEventToggle,
                      scrollRect, shopLinkPanel))

    void SetSortType(SortType sortType, bool isOn);
    Routine ShowCell(std::string cellId);

    Ref<CosmeticCellLayout> cellLayout;
    Ref<Toggle> sortByUnlockedToggle;  // by name
    Ref<Toggle> sortByProgressToggle;
    Ref<Toggle> sortByTypeToggle;
    Ref<Toggle> sortByEventToggle;
    Ref<ScrollView> scrollRect;
    Ref<DeepLinkPanel> shopLinkPanel;

    SortType m_sortType = SortType::Event;
};

}  // namespace wendlow
