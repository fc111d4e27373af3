#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "shop/ui/GameboardPopupManager.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class CanvasGroup;
class ShineAnimationHelper;

// Advertises one offer on the board by its picture, and how long it lasts. It gleams until it was tapped.
class GameboardBanner : public BaseBehaviour {
public:
    static constexpr std::string_view ACTION_EXPANDED = "Expanded";
    static constexpr std::string_view ACTION_COLLAPSED = "Collapsed";

    Event<> BannerClickedEvent;
    Event<> BannerExpiredEvent;

    void Populate(const BannerInfo& newInfo);
    void Expand();
    void Collapse();
    bool IsExpanded() const { return m_isExpanded; }
    void OnButtonClick();
    // Fades out first.
    void DestroyBanner();
    const BannerInfo& GetInfo() const { return m_info; }

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(GameboardBanner, (BaseBehaviour),
                     (canvasGroup, shineEffect, background, timerText, offerWallBackgroundSprite))

    void ExpandShopItem();
    void ShowExpanded(bool expanded);
    void SetBackground(std::string GameboardPopupItemConfig::*ofItem,
                       std::string GameboardPopupCategoryConfig::*ofCategory) const;
    void TrackNavigation(std::string_view subElement, std::string_view result) const;
    void PlayEntrance();

    OptionalRef<CanvasGroup> canvasGroup;
    OptionalRef<ShineAnimationHelper> shineEffect;
    OptionalRef<Image> background;
    OptionalRef<Label> timerText;
    std::string offerWallBackgroundSprite;

    BannerInfo m_info;
    bool m_isExpanded = false;
    bool m_isTimeLimited = false;
};

}  // namespace wendlow
