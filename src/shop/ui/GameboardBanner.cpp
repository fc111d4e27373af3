#include "shop/ui/GameboardBanner.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/ShopConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "ui/widgets/AnimationHelpers.h"

namespace wendlow {

WENDLOW_REGISTER(GameboardBanner)
WENDLOW_METHOD(GameboardBanner, OnButtonClick)

// --- Coming and going ---

void GameboardBanner::Populate(const BannerInfo& newInfo) {
    m_info = newInfo;
    Expand();
    PlayEntrance();
}

void GameboardBanner::PlayEntrance() {
    constexpr float HEIGHT = 100, LARGEST = 1.1f, GROW = 0.1f, FADE = 0.25f, FALL = 0.15f;
    SceneObject& object = GetObject();
    const Vec2 place = object.GetRect().GetAnchoredPosition();
    object.GetRect().SetAnchoredPosition(place + Vec2{0, HEIGHT});
    Tween::Scale(object, LARGEST, GROW).OnComplete([&object] { Tween::Scale(object, 1, GROW); });
    if (canvasGroup)
        canvasGroup->SetAlpha(0);
    Tween::Fade(object, 1, FADE);
    Tween::MoveY(object, place.y, FALL).SetDelay(FADE);
}

void GameboardBanner::DestroyBanner() {
    constexpr float FADE = 0.7f;
    if (canvasGroup)
        canvasGroup->SetBlocksTouches(false);
    SceneObject& object = GetObject();
    Tween::Fade(object, 0, FADE).OnComplete([&object] { object.Destroy(); });
}

// --- New and known ---

void GameboardBanner::Expand() {
    m_isTimeLimited = false;
    switch (m_info.type) {
        case BannerType::ShopItem:
            if (!m_info.shopItem || !m_info.categoryConfig) {
                Log::Error("GameboardBanner.Populate - shopItemConfig is null");
                return;
            }
            ExpandShopItem();
            break;
        case BannerType::Offerwall:
            SetSprite(background, SpriteManager::instance().LoadSprite(offerWallBackgroundSprite));
            break;
        case BannerType::Unknown:
            Log::Error("GameboardBanner.Populate - unknown behavior for Unknown");
            return;
    }
    ShowExpanded(true);
    SetActive(timerText, m_isTimeLimited);
}

void GameboardBanner::ExpandShopItem() {
    SetBackground(&GameboardPopupItemConfig::backgroundExpandedSprite,
                  &GameboardPopupCategoryConfig::backgroundExpandedSprite);
    TrackNavigation(ACTION_EXPANDED, AnalyticsHelper::NAV_ACTION_IMPRESSION);
    m_isTimeLimited = m_info.shopItem->GetCategory() == ShopCategory::DYNAMIC_SALE;
}

void GameboardBanner::Collapse() {
    if (m_info.type != BannerType::ShopItem) {
        Log::Error("GameboardBanner.Collapse - something goes wrong: trying to collapse offerwall banner");
        return;
    }
    SetBackground(&GameboardPopupItemConfig::backgroundCollapsedSprite,
                  &GameboardPopupCategoryConfig::backgroundCollapsedSprite);
    TrackNavigation(ACTION_COLLAPSED, AnalyticsHelper::NAV_ACTION_IMPRESSION);
    ShowExpanded(false);
}

void GameboardBanner::ShowExpanded(bool expanded) {
    m_isExpanded = expanded;
    if (shineEffect)
        shineEffect->AllowAnimation(expanded);
}

void GameboardBanner::SetBackground(std::string GameboardPopupItemConfig::*ofItem,
                                    std::string GameboardPopupCategoryConfig::*ofCategory) const {
    const SpriteManager& sprites = SpriteManager::instance();
    const Sprite* sprite =
        sprites.LoadSprite(m_info.itemConfig ? m_info.itemConfig->*ofItem : m_info.categoryConfig->*ofCategory);
    if (sprite && sprite != sprites.missingSprite)
        SetSprite(background, sprite);
}

// --- While it is there ---

void GameboardBanner::OnTick(float) {
    if (!m_isTimeLimited || m_info.type != BannerType::ShopItem)
        return;
    const std::string text =
        ShopItemUIHelper::GetFormattedTimer(m_info.shopItem.get(), true, [this] { m_isTimeLimited = false; });
    if (!text.empty() && m_isTimeLimited) {
        const std::string largestUnit = text.substr(0, text.find(' '));  // the button has no room for more
        return SetText(timerText, largestUnit.substr(largestUnit.starts_with('0')));
    }
    m_isTimeLimited = false;
    SetText(timerText, text);
    if (shineEffect)
        shineEffect->AllowAnimation(false);
    BannerExpiredEvent.Raise();
}

void GameboardBanner::OnButtonClick() {
    if (m_info.type == BannerType::ShopItem)
        TrackNavigation(IsExpanded() ? ACTION_EXPANDED : ACTION_COLLAPSED, AnalyticsHelper::NAV_ACTION_CLICKED);
    BannerClickedEvent.Raise();
}

void GameboardBanner::TrackNavigation(std::string_view subElement, std::string_view result) const {
    AnalyticsHelper::TrackNavActionEvent("GameboardBanner", m_info.categoryConfig->shopCategory, subElement, result);
}

}  // namespace wendlow
