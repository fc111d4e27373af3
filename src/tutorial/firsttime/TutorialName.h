/*
 * Fixed names by which code refers to tutorials and their steps, as compile-time string_views that
 * need no construction at startup. The first group holds whole tutorials, the second single steps,
 * and FIRST_TIME_ORDER at the end lists the names to try in sequence. That array is built from the
 * constants above it, so a constant must be declared before the array can use it.
 */
#pragma once

#include <string_view>

namespace wendlow {

// The first-time tutorials and those of their steps that code knows.
struct TutorialName {
    // The text in this group differs from the constant's name: FTUEEndOfContent, for one, stands
    // for "FTUETutorialEOC". Compare and look up by the constant, not by its spelling. All eight
    // of this group are in FIRST_TIME_ORDER, though in another order: prestige and training come
    // before the end of content there.
    static constexpr std::string_view FTUEIntroduction = "FTUETutorialIntroduction";
    static constexpr std::string_view FTUEAutomation = "FTUETutorialAutomation";
    static constexpr std::string_view FTUEWorker = "FTUETutorialWorker";
    static constexpr std::string_view FTUEEndOfContent = "FTUETutorialEOC";
    static constexpr std::string_view FTUEMap = "FTUETutorialMap";
    static constexpr std::string_view FTUEEvent = "FTUETutorialEvent";
    static constexpr std::string_view FTUEPrestige = "FTUETutorialPrestige";
    static constexpr std::string_view FTUETraining = "FTUETutorialTraining";

    // From here on the text equals the constant's name, with FTUEShopStep as the exception.
    static constexpr std::string_view FTUEInvestmentGenerator = "FTUEInvestmentGenerator";
    static constexpr std::string_view FTUEInvestmentGeneratorPrestigeTwo = "FTUEInvestmentGeneratorPrestigeTwo";
    static constexpr std::string_view FTUEInvestmentCollector = "FTUEInvestmentCollector";
    static constexpr std::string_view FTUEInvestmentSeller = "FTUEInvestmentSeller";
    static constexpr std::string_view FTUEBuyFirstGenerator = "FTUEBuyFirstGenerator";
    static constexpr std::string_view FTUEBuyTailorShop = "FTUEBuyTailorShop";
    static constexpr std::string_view FTUEAutomateGeneratorQuest = "FTUEAutomateGeneratorQuest";
    static constexpr std::string_view FTUEAutomateGeneratorPrestigeTwo = "FTUEAutomateGeneratorPrestigeTwo";
    static constexpr std::string_view FTUEAutomateGeneratorPrestigeThree = "FTUEAutomateGeneratorPrestigeThree";
    // Its text is "FTUEShop", without the "Step" of the constant.
    static constexpr std::string_view FTUEShopStep = "FTUEShop";
    static constexpr std::string_view FTUEAutomateCollector = "FTUEAutomateCollector";
    static constexpr std::string_view FTUEAutomateSeller = "FTUEAutomateSeller";
    static constexpr std::string_view FTUEPrestigeLevelOne = "FTUEPrestigeLevelOne";
    static constexpr std::string_view FTUEPrestigeLevelTwo = "FTUEPrestigeLevelTwo";
    static constexpr std::string_view FTUEComplete = "FTUEComplete";
    static constexpr std::string_view FTUEEndOfContentIntroduction = "FTUEEndOfContentIntroduction";
    static constexpr std::string_view FTUEEndOfContentInformation = "FTUEEndOfContentInformation";
    // The one name of this group that FIRST_TIME_ORDER also tries, right after FTUEEndOfContent.
    static constexpr std::string_view FTUEEndOfContentComplete = "FTUEEndOfContentComplete";
    static constexpr std::string_view FTUEViewMap = "FTUEViewMap";

    // In which they are tried: the first that has something to teach.
    static constexpr std::string_view FIRST_TIME_ORDER[] = {
        FTUEIntroduction, FTUEAutomation,           FTUEWorker, FTUEPrestige, FTUETraining,
        FTUEEndOfContent, FTUEEndOfContentComplete, FTUEMap,    FTUEEvent};
};

}  // namespace wendlow
