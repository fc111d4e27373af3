#pragma once

#include "ui/lists/BaseCellLayout.h"
#include "ui/lists/BaseCellLayoutDialog.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

struct GameNewsCellData : ICellData {
    std::string article;  // the id, too

    std::string GetId() const override { return article; }
};

class GameNewsCell : public BaseCell<GameNewsCellData> {
public:
    void Populate(std::shared_ptr<GameNewsCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(GameNewsCell, (Cell), (pictureImage, titleText, descriptionText))

    Ref<Image> pictureImage;
    Ref<Label> titleText;
    Ref<Label> descriptionText;
};

class GameNewsCellLayout : public BaseCellLayout<GameNewsCell, GameNewsCellData> {
    WENDLOW_DESCRIBE(GameNewsCellLayout, (CellLayout), ())
};

// All articles, the newest first.
class GameNewsDialog : public BaseCellLayoutDialog<GameNewsCellLayout> {
public:
    void Populate();
    void OnForumsClick();

private:
    WENDLOW_DESCRIBE(GameNewsDialog, (CellLayoutDialog), (forumsPanel))

    Ref<SceneObject> forumsPanel;
};

// On the button that leads there, while the newest article is unread.
class GameNewsButtonNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(GameNewsButtonNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
