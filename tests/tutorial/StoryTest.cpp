#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/ui/Label.h"
#include "tests/ui/shell/ShellFixture.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/TutorialConfig.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

class StoryTest : public ShellFixture {
protected:
    static constexpr int MINUTE = 3600;  // in frames

    void SetUp() override {
        ShellFixture::SetUp();
        for (int scene = 1; scene <= 34; ++scene)
            TutorialManager::instance().SetTutorialFlag("RivalStoryline" + std::to_string(scene), false);
    }
    static void BeIn(int village, int quests) {
        PrestigeModel& prestige = *PrestigeManager::instance().GetPrestigeModel();
        prestige.prestigeLevel = village;
        prestige.questsCompleted = quests;
    }
    // Reads all that is said within that time, and counts the lines. A tap that comes too early leaves a line standing.
    int Listen(int frames) {
        int lines = 0;
        std::string heard;
        for (int frame = 0; frame < frames; frame += 30) {
            Run(30);
            if (auto* narrator = dynamic_cast<NarratorDialog*>(Views().activeDialog())) {
                const auto* text = narrator->GetObject().FindDescendant("messageText")->GetComponent<Label>();
                lines += std::exchange(heard, text->GetText()) != text->GetText();
                narrator->OnClick();
            } else if (Views().activeDialog()) {
                Views().CloseAllDialogs();
            }
        }
        return lines;
    }
};

TEST_F(StoryTest, ScenesComeOneByOneInTheirVillageAndNeverTwice) {
    BeIn(2, 0);
    EXPECT_EQ(Listen(MINUTE / 4), 0);
    BeIn(2, 9);  // two scenes are due
    EXPECT_EQ(Listen(MINUTE), 3) << "the second one keeps its distance";
    EXPECT_EQ(Listen(5 * MINUTE), 3);
    EXPECT_EQ(Listen(6 * MINUTE), 0);
    BeIn(3, 0);
    EXPECT_EQ(Listen(6 * MINUTE), 0) << "nothing is made up for";
}

TEST_F(StoryTest, EverythingThatIsToldHasItsWords) {
    const auto* const config = ConfigManager::instance().GetConfig<TutorialsConfig>("config");
    for (const auto& lesson : config->tutorials)
        for (int line = 1; line <= lesson->narratorSteps; ++line)
            EXPECT_TRUE(LocalizationManager::instance().HasPrefixedText("TutorialMessage_",
                                                                        lesson->name + "_" + std::to_string(line)))
                << lesson->name << " " << line;
}

}  // namespace wendlow
