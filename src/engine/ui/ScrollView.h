#pragma once

#include "engine/input/PointerHandlers.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Scrollbar;
class Toggle;

// Moves its content inside its rectangle: by the finger, then on by its own momentum, and elastically back when pulled
// past an end.
class ScrollView : public Component, public IDragHandler, public IScrollHandler {
public:
    Listeners<Vec2> onChanged;  // the normalized position

    SceneObject* GetContent() const { return content; }
    void SetContent(SceneObject* object) { content = object; }
    SceneObject& GetViewport() const;

    // (0, 0) lower left, (1, 1) upper right. Beyond that while it is pulled past an end, and by code.
    Vec2 GetNormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    float GetVerticalPosition() const { return GetNormalizedPosition().y; }
    void SetVerticalPosition(float position) { SetNormalizedPosition({GetNormalizedPosition().x, position}); }
    float GetHorizontalPosition() const { return GetNormalizedPosition().x; }
    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, GetNormalizedPosition().y}); }

    bool IsVertical() const { return vertical; }
    void SetVertical(bool value) { vertical = value; }
    void SetInertia(bool value) { inertia = value; }
    void SetSensitivity(float value) { sensitivity = value; }
    Vec2 GetVelocity() const { return m_velocity; }
    void SetVelocity(Vec2 unitsPerSecond) { m_velocity = unitsPerSecond; }
    void StopMovement() { m_velocity = m_wheelWay = {}; }
    bool IsDragging() const { return m_dragging; }

    // Moves the content by as little as brings the child into view.
    void Reveal(const SceneObject& child);
    // Puts the child's pivot in the middle, as far as the ends allow.
    void Center(const SceneObject& child);

    void OnCreated() override;
    void OnLateTick(float deltaTime) override;
    void OnDisabled() override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

protected:
    WENDLOW_DESCRIBE(ScrollView, (Component),
                     (content, viewport, horizontal, vertical, inertia, elastic, elasticity, deceleration, sensitivity,
                      clip, verticalBar, horizontalBar, changeMethod))

    Vec2 GetOverflow(Vec2 move = {}) const;  // how far the content would stand past its ends
    Vec2 GetHiddenSize() const;              // of the content, beyond the viewport
    void MoveContent(Vec2 position);
    void NoticeMove();

    Ref<SceneObject> content;
    OptionalRef<SceneObject> viewport;  // its own rectangle unless set
    bool horizontal = false;
    bool vertical = true;
    bool inertia = true;
    bool elastic = true;          // else it stops at its ends
    float elasticity = 0.1f;      // seconds to spring back
    float deceleration = 0.135f;  // share of the speed that is left after a second
    float sensitivity = 200;      // units for one step of the wheel
    bool clip = true;
    OptionalRef<Scrollbar> verticalBar;
    OptionalRef<Scrollbar> horizontalBar;
    std::string changeMethod;

private:
    Rect GetContentBounds() const;  // in the coordinates of the viewport
    Vec2 PointInViewport(const PointerEvent& event) const;
    void Coast(float deltaTime);
    void Glide(float deltaTime);
    void UpdateBars();

    Ref<ScrollView> m_outer;  // takes the drags along an axis on which this one doesn't move
    Vec2 m_dragPoint;
    Vec2 m_dragContent;
    Vec2 m_velocity;
    Vec2 m_wheelWay;  // what the wheel has asked for and the content hasn't gone yet
    Vec2 m_lastContent;
    Vec2 m_lastNormalized;
    bool m_dragging = false;
    bool m_barMoves = false;
};

// Shows how much of a scroll view's content is seen and where, and moves it when dragged.
class Scrollbar : public Component, public IPointerDownHandler, public IDragHandler {
public:
    Listeners<float> onChanged;

    float GetValue() const { return m_value; }  // 0 lower or left end
    void SetValue(float value, bool notify = true);
    void SetHandleSize(float share);

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    WENDLOW_DESCRIBE(Scrollbar, (Component), (handle, horizontal, fixedSize))
    friend class ScrollView;
    void Show();

    Ref<SceneObject> handle;
    bool horizontal = false;
    float fixedSize = 0;  // above 0 the handle keeps this share
    float m_value = 1;
    float m_size = 1;
};

// Pages side by side, each as wide as the view; it always comes to rest on one of them. Pages are the children of the
// content.
class PagingView : public ScrollView {
public:
    Listeners<> onPageChangeStart;
    Listeners<int> onPageChangeEnd;

    PagingView();
    int GetPage() const { return m_page; }
    int GetPageCount() const;
    void SetPage(int page, bool animate = true);
    void AddPage(SceneObject& page);
    // Leads to its page, and tells which one is in front.
    void AddBullet(Toggle& bullet);

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateTick(float deltaTime) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    WENDLOW_DESCRIBE(PagingView, (ScrollView), (startPage, keepPage, bullets))
    void PlacePages();
    float GetPagePosition(int page) const;
    void StartChange();
    void ShowBullets();

    int startPage = 0;
    bool keepPage = false;  // else it goes back to the start page whenever it is shown again
    std::vector<Ref<Toggle>> bullets;

    int m_page = 0;
    bool m_changing = false;
    Vec2 m_pageSize;
    int m_pageCount = 0;
};

}  // namespace wendlow
