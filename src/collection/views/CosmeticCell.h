#pragma once

#include <functional>
#include <string>

#include "collection/CosmeticHelper.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"
#include "ui/lists/BaseVisibleCell.h"

namespace wendlow {

class Button;
class CanvasGroup;
class Image;
class Label;
class ProgressBarBehaviour;

struct CosmeticCellOptions : ICellData {
    // The player's own, unless the functions of a guild or of another player are set instead.
    CosmeticCellOptions(const TieredCosmeticConfig* config, int itsTier);

    const TieredCosmeticConfig* tieredCosmeticConfig;
    int tier;
    bool showNewIndicatorIfApplicable = false;
    bool showProgressBar = false;
    std::function<void(const TieredCosmeticConfig&, int)> cellButtonCallback;
    std::function<const CosmeticModels*()> getOwnedCosmeticsFunc;
    std::function<const CosmeticModel*(std::string_view)> getActiveCosmeticModelFunc;

    std::string GetId() const override;
    bool IsOwned() const;
    // Read once; sorting asks for them again and again.
    const std::string& GetName() const { return m_name; }
    const std::string& GetEventName() const { return m_eventName; }

private:
    std::string m_name;
    std::string m_eventName;
};

// One tier of a dress: its picture, and how far the player has come.
class CosmeticCell : public BaseVisibleCell<CosmeticCellOptions> {
public:
    using Options = CosmeticCellOptions;
    static constexpr float UNOWNED_NORMALIZED_ALPHA = 0.5f;

    void Populate(std::shared_ptr<Options> options) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(CosmeticCell, (Cell),
                     (nameText, backgroundImage, previewImage, cellCanvasGroup, newIcon, progressBar, eventIcon,
                      equippedText, normalBackground, activeBackground, namePlateSize, plaqueSize))

    void RefreshInternal() override;

    Ref<Label> nameText;
    Ref<Image> backgroundImage;
    Ref<Image> previewImage;
    Ref<CanvasGroup> cellCanvasGroup;
    OptionalRef<SceneObject> newIcon;
    OptionalRef<ProgressBarBehaviour> progressBar;
    OptionalRef<Image> eventIcon;
    Ref<SceneObject> equippedText;
    std::string normalBackground;
    std::string activeBackground;
    Vec2 namePlateSize;
    Vec2 plaqueSize;
};

class CosmeticCellLayout : public PooledCellLayout<CosmeticCell, CosmeticCellOptions> {
public:
    // Orders of dresses: below 0 when the first one comes first.
    struct DefaultSortComparer {
        virtual ~DefaultSortComparer() = default;
        virtual int Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const;  // by name
        bool operator()(const CosmeticCell& a, const CosmeticCell& b) const { return Compare(*a.data, *b.data) < 0; }
    };
    using SortByNameComparer = DefaultSortComparer;
    // What the player has comes first, then what takes longest.
    struct SortByProgressComparer : DefaultSortComparer {
        int Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const override;
    };
    struct SortByTypeComparer : DefaultSortComparer {
        int Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const override;
    };
    // Those of the village, then event by event; what is nearly done comes first.
    struct SortByEventComparer : DefaultSortComparer {
        int Compare(const CosmeticCellOptions& a, const CosmeticCellOptions& b) const override;
    };

    // One cell for each tier.
    static DataList MakeTiers(const TieredCosmeticConfig& cosmetic);
    // All tiers, as the player has come to them; a tap tells more.
    void PopulateForPlayer(const std::vector<const TieredCosmeticConfig*>& cosmetics);

private:
    WENDLOW_DESCRIBE(CosmeticCellLayout, (CellLayout), ())
};

// Shows how far the tier's objective has come.
void ShowCosmeticProgress(ProgressBarBehaviour& bar, const TieredCosmeticConfig& cosmetic, int tier, bool isOwned);

}  // namespace wendlow
