#include "app/GameDriver.h"
#include "core/configuration/CloudBuildManifest.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/PerformanceManager.h"
#include "core/device/SystemInfoHelper.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"
#include "ui/shell/CanvasPanel.h"
#include "ui/shell/ScreenPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

using DeviceTest = PlatformFixture;

TEST_F(DeviceTest, IsClassedByModelThenByMemory) {
    QualitySettingsConfig config;
    config.LowMemDeviceThreshold = 2000;
    config.MedMemDeviceThreshold = 3000;
    config.HighMemDeviceThreshold = 4000;
    config.Android["Slate 1"] = DeviceQuality::Low;
    const struct {
        const char* model;
        int memory;
        DeviceQuality quality;
    } cases[] = {{"Slate 1", 9000, DeviceQuality::Low}, {"Slate 2", 1999, DeviceQuality::Low},
                 {"", 2000, DeviceQuality::Medium},     {"", 3500, DeviceQuality::High},
                 {"", 4000, DeviceQuality::VeryHigh},   {"", 0, DeviceQuality::VeryHigh}};
    for (const auto& [model, memory, quality] : cases)
        EXPECT_EQ(config.Classify("Android", model, memory), quality) << model << memory;
}

TEST_F(DeviceTest, WeakDevicesAndLowPowerDrawLess) {
    using Rate = PerformanceManager::FrameRate;
    EXPECT_EQ(PerformanceManager::ChooseFrameRate(DeviceQuality::Low, true, 60), (Rate{15, 4}));
    EXPECT_EQ(PerformanceManager::ChooseFrameRate(DeviceQuality::High, true, 60), (Rate{30, 2}));
    EXPECT_EQ(PerformanceManager::ChooseFrameRate(DeviceQuality::High, false, 59.94), (Rate{60, 1}));
}

TEST_F(DeviceTest, TheCanvasKeepsClearOfWhatTheScreenCovers) {
    platform.device.SetScreen({1080, 2400}, {0, 80, 1080, 2220});
    EXPECT_FLOAT_EQ(SystemInfoHelper::GetTopBuffer(1920), 80);
    EXPECT_FLOAT_EQ(SystemInfoHelper::GetBottomBuffer(1920), 64);
    EXPECT_FLOAT_EQ(SystemInfoHelper::GetTopBuffer(), 100);
}

// Phones with a notch are longer than what the views are drawn for.
TEST(NotchTest, TheGameKeepsClearOfTheNotchOfALongPhone) {
    const TemporaryFolder folder;
    GameDriver driver({.dataFolder = folder.path, .size = {540, 1170}, .notch = {0, 60, 0, 40}});
    ASSERT_TRUE(driver.Execute("ready").ok && driver.Execute("run 1").ok);
    const CanvasPanel* canvas = ViewManager::instance().canvasPanel();
    EXPECT_NEAR(canvas->screenPanel->GetRect().GetSize().y / canvas->GetHeight(), 1070.0 / 1170, 0.001);
}

TEST_F(DeviceTest, OpensNothingButWebPages) {
    LogWatch log;
    for (const char* address :
         {"mailto:a@b.example", "file:///etc/passwd", "other-game://run", "-https://a.example", ""})
        EXPECT_FALSE(platform.device.OpenAddress(address)) << address;
    EXPECT_TRUE(platform.device.OpenAddress("https://a.example"));
}

TEST_F(DeviceTest, ABuildSaysWhatItIs) {
    EnvironmentManager::instance().Initialize();
    const std::string text = CloudBuildManifest::GetInfoText();
    EXPECT_TRUE(text.starts_with(SystemInfoHelper::bundleVersion() + "b")) << text;
    EXPECT_TRUE(text.ends_with(" production")) << text;
}

}  // namespace wendlow
