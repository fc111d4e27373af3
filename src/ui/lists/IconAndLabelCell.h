#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class Button;

// An icon with a text, a second text and a background.
struct IconAndLabelCellData : ICellData {
    Color backgroundColor;
    const Sprite* backgroundSprite = nullptr;  // null: that of the view
    const Sprite* iconSprite = nullptr;
    std::string labelText;
    std::string subLabelText;
    Color labelColor{0, 0, 0, 0};  // as it is: that of the view

    std::string GetId() const override { return {}; }
};

class IconAndLabelCell : public BaseCell<IconAndLabelCellData> {
public:
    using CellData = IconAndLabelCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;

protected:
    WENDLOW_DESCRIBE(IconAndLabelCell, (Cell), (background, icon, label, subLabel))
    bool HasIcon() const { return icon && icon->GetSprite(); }

    OptionalRef<Image> background;
    OptionalRef<Image> icon;
    Ref<Label> label;
    OptionalRef<Label> subLabel;
};

// The same as a button.
class ButtonIconLabelCell : public IconAndLabelCell {
public:
    using ButtonIconLabelCellDelegate = std::function<void(ButtonIconLabelCell&)>;
    struct CellData : IconAndLabelCellData {
        std::shared_ptr<void> subject;  // what the cell stands for, a reward for instance
        std::string bottomLabelText;    // empty for none
        ButtonIconLabelCellDelegate clickEvent;
    };

    void Populate(std::shared_ptr<IconAndLabelCellData> cellData) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(ButtonIconLabelCell, (IconAndLabelCell), (bottomLabel, bottomLabelText, buttonContainer))

    OptionalRef<SceneObject> bottomLabel;
    OptionalRef<Label> bottomLabelText;
    OptionalRef<SceneObject> buttonContainer;
    ButtonIconLabelCellDelegate m_clickEvent;
};

// One of several tabs, with the panel that it shows.
class TabCell : public IconAndLabelCell {
public:
    struct CellData : IconAndLabelCellData {
        Ref<SceneObject> panel;
    };
    Event<TabCell&> clickEvent;

    void Populate(std::shared_ptr<IconAndLabelCellData> cellData) override;
    bool IsSelected() const { return m_selected; }
    void SetSelected(bool selected);
    void OnClick();

private:
    WENDLOW_DESCRIBE(TabCell, (IconAndLabelCell), (button, shadowImage))

    Ref<Button> button;
    OptionalRef<SceneObject> shadowImage;  // while it isn't selected
    OptionalRef<SceneObject> m_panel;
    bool m_selected = false;
};

class IconAndLabelCellLayout : public BaseCellLayout<IconAndLabelCell, IconAndLabelCellData> {
    WENDLOW_DESCRIBE(IconAndLabelCellLayout, (CellLayout), ())
};

class TabCellLayout : public BaseCellLayout<TabCell, IconAndLabelCellData> {
public:
    Event<int> tabChangedEvent;

    TabCell* AddCell(std::shared_ptr<IconAndLabelCellData> cellData) override;
    // Outside of the list: no tab is selected.
    void SetTabIndex(int index);

private:
    WENDLOW_DESCRIBE(TabCellLayout, (CellLayout), ())
};

}  // namespace wendlow
