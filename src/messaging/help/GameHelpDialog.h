/*
 * Declares the handbook dialog and the helper that opens it; called without arguments, the helper
 * starts at the first page with paging on.
 */
#pragma once

#include <string>
#include <string_view>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class SwipeEventTrigger;
// A scoped enum has int as its underlying type by default, so this declaration is enough to pass
// it by value.
enum class SwipeDirection;

// The handbook, open at one page.
class GameHelpDialog : public BaseDialog {
public:
    void OnCreated() override;
    // Without a page it opens at the first one.
    void Populate(std::string_view name, bool disablePagination);
    void OnPrevPage();
    void OnNextPage();

private:
    WENDLOW_DESCRIBE(GameHelpDialog, (BaseDialog),
                     (helpImage, hintLabel, descLabel, pageLabel, descScrollView, page, pagePanel))

    void ShowPage(std::string name);
    void Turn(SwipeDirection swipe);

    Ref<Image> helpImage;
    Ref<Label> hintLabel;
    Ref<Label> descLabel;
    Ref<Label> pageLabel;
    Ref<ScrollView> descScrollView;
    Ref<SwipeEventTrigger> page;
    Ref<SceneObject> pagePanel;

    // A name and not an index; the manager looks up its place again at each turn.
    std::string m_page;
};

namespace DialogHelper {

GameHelpDialog* DisplayGameHelpDialog(std::string_view page = {}, bool disablePagination = false);

}  // namespace DialogHelper

}  // namespace wendlow
