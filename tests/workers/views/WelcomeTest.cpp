#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/DialogHelper.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerUnlockDialog.h"

namespace wendlow {
namespace {

class WelcomeTest : public ShellFixture {
protected:
    bool IsSomebodyWelcomed() {
        Run(3 * 60);
        return Views().IsActiveDialog<WorkerUnlockDialog>();
    }
};

TEST_F(WelcomeTest, WhoeverIsWonOnTheBoardIsWelcomedOnceNothingElseShows) {
    BaseDialog* dialog = DialogHelper::DisplayAlertDialog("a", "m");
    WorkerManager::instance().ModifyWorkerCards("Greta", 1);
    EXPECT_FALSE(IsSomebodyWelcomed());
    dialog->Close();
    EXPECT_TRUE(IsSomebodyWelcomed());
    Views().CloseAllDialogs();
    EXPECT_FALSE(IsSomebodyWelcomed());
}

}  // namespace
}  // namespace wendlow
