#include "tests/support/UiFixture.h"

namespace wendlow {
namespace {

class ViewFilesTest : public UiFixture {};

// Unknown elements and attributes, values that don't fit, and references that nothing fills.
TEST_F(ViewFilesTest, EveryViewIsSound) {
    ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/views");
    for (const std::string& name : ViewLibrary::GetNames())
        for (const ViewProblem& problem : ViewLibrary::Check(name))
            ADD_FAILURE() << problem.file << ":" << problem.line << ": " << problem.message;
}

}  // namespace
}  // namespace wendlow
