#include "core/time/TimeScaleManager.h"
#include "engine/ui/Label.h"
#include "tests/ui/shell/ShellFixture.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/NarratorPanel.h"
#include "tutorial/NarratorTutorial.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {
namespace {

class NarratorTest : public ShellFixture {
protected:
    static std::string Message() { return Find("messageText")->GetComponent<Label>()->GetText(); }
    static std::string Speaker() {
        return Find("narratorPanel")->GetComponent<NarratorPanel>()->options()->narratorName;
    }
};

TEST_F(NarratorTest, TapsLeadFromOneMessageToTheNextAndThenTheGameGoesOn) {
    int closed = 0;
    NarratorDialog::Options options;
    options.message = "One";
    options.pauseGame = true;
    options.onCloseCallback = [&] { ++closed; };
    NarratorDialog* dialog = DialogHelper::DisplayNarratorDialog(options, false);
    ASSERT_TRUE(dialog);
    dialog->Queue("Two", CommonNarrator::DORVAN_HAPPY);
    EXPECT_EQ(Speaker(), "Brasko");
    EXPECT_TRUE(TimeScaleManager::instance().HasTimeScale("Pause"));
    dialog->OnClick();  // it is still growing
    EXPECT_EQ(Message(), "One");
    Settle();
    dialog->OnClick();
    EXPECT_EQ(Message(), "Two");
    EXPECT_EQ(Speaker(), "Dorvan");
    Settle();
    dialog->OnClick();
    EXPECT_EQ(closed, 1);
    Run(60);
    EXPECT_FALSE(Views().IsActiveDialog<NarratorDialog>());
    EXPECT_FALSE(TimeScaleManager::instance().HasTimeScale("Pause"));
}

}  // namespace
}  // namespace wendlow
