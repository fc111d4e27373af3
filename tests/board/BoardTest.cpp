#include <fmt/format.h>

#include <cmath>

#include "board/Gameboard.h"
#include "board/locators/InvestmentLocators.h"
#include "board/locators/LocatorUtil.h"
#include "board/views/AmountVisualization.h"
#include "board/views/InvestmentScenery.h"
#include "content/assets/AssetPoolManager.h"
#include "economy/drones/CollectorDrone.h"
#include "economy/drones/GeneratorDrone.h"
#include "economy/drones/SellerDrone.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

// A board without a picture: two workshops that make 10 at a time, a collector that moves 10 a second and carries 100,
// and a seller that moves 4 a second and carries 10.
class BoardTest : public SmallEconomy {
protected:
    static constexpr double FRAME = 1.0 / 60;

    BoardTest() {
        WriteConfig("InvestmentsConfig", R"({
            "investmentTypes": {"Generator": "Generators", "Collector": "Collectors", "Seller": "Sellers"},
            "investments": [{"name": "Ship", "type": "Seller", "droneName": "Ship"},
                            {"name": "Cart", "type": "Collector", "droneName": "Cart"},
                            {"name": "Mill", "type": "Generator", "droneName": "Villager"},
                            {"name": "Forge", "type": "Generator", "droneName": "Villager"},
                            {"name": "Sawmill", "type": "Generator", "droneName": "Villager"}]})");
        WriteConfig("prestige/Levels", R"([{"name": "One", "productionBonus": 1, "investments": [
            {"name": "Ship"}, {"name": "Cart"}, {"name": "Mill"}, {"name": "Forge"}, {"name": "Sawmill"}]}])");
        WriteConfig("investment_types/Generators", R"({"droneMoveTime": 1, "minDroneMoveTime": 0.2, "droneMoveModifer":
            {"functionType": "OneOverX", "segment": {"start": 1, "end": 9}}, "templateFileNames": ["Goods", "Goods", "Goods"]})");
        WriteConfig("investment_types/Collectors", R"({"droneMoveTime": 1, "templateFileNames": ["Collector"]})");
        WriteConfig("investment_types/Sellers", R"({"droneMoveTime": 1, "templateFileNames": ["Seller"]})");
        const auto writeTemplate = [this](const char* name, int speed, int capacity, int drones) {
            WriteConfig(fmt::format("investment_templates/{}", name),
                        fmt::format(R"({{"cost": 1, "costCoefficient": 1, "speed": {}, "speedCoefficient": 1,
                "capacity": {}, "capacityCoefficient": 1, "droneCount": {}, "ranks": [{{}}, {{"requiredLevel": 9}}]}})",
                                    speed, capacity, drones));
        };
        writeTemplate("Goods", 10, 10, 2);
        writeTemplate("Collector", 10, 100, 1);
        writeTemplate("Seller", 4, 10, 1);

        ViewLibrary::AddSource("Drone_Villager", R"(<GeneratorDrone anchor="center" size="0 0">
            <Label name="stashAmountLabel" with="IconAndAmountBehaviour"/></GeneratorDrone>)");
        ViewLibrary::AddSource("Drone_Cart", R"(<CollectorDrone anchor="center" size="0 0"/>)");
        ViewLibrary::AddSource("Drone_Ship", R"(<SellerDrone anchor="center" size="0 0"/>)");
        ViewLibrary::AddSource("BuyInvestmentUI", R"(<InvestmentUI anchor="center" size="0 0"/>)");
        for (const char* name : {"Ship", "Cart", "Mill", "Forge", "Sawmill"})
            ViewLibrary::AddSource(fmt::format("InvestmentScenery_{}", name), R"(
                <InvestmentScenery anchor="center" size="0 0"><Object name="DroneLocators" size="0 0">
                  <DroneLocator name="DroneLocator1" anchor="center" size="0 0"/>
                  <DroneLocator name="DroneLocator2" anchor="center" size="0 0" position="100 0"/>
                </Object></InvestmentScenery>)");
        ViewLibrary::AddSource("Board", R"(
            <Gameboard anchor="center" size="0 0">
              <GeneratorLocator name="GeneratorLocator1" size="0 0"/><GeneratorLocator name="GeneratorLocator2" size="0 0"/>
              <GeneratorLocator name="GeneratorLocator4" size="0 0"/>
              <CollectorLocator name="CollectorLocator" size="0 0"/><SellerLocator name="SellerLocator" size="0 0"/>
              <Object name="CollectorDroneLocators" size="0 0">
                <DroneLocator name="CollectorDroneLocator1" anchor="center" size="0 0"/>
                <DroneLocator name="CollectorDroneLocator2" anchor="center" size="0 0" position="0 185" stop="true" generatorIndex="0"/>
                <DroneLocator name="CollectorDroneLocator3" anchor="center" size="0 0" position="0 370" stop="true" generatorIndex="1"/>
              </Object>
              <Object name="SellerDroneLocators" size="0 0">
                <DroneLocator name="SellerDroneLocator1" anchor="center" size="0 0" position="50 0"/>
                <DroneLocator name="SellerDroneLocator2" anchor="center" size="0 0"/>
                <DroneLocator name="SellerDroneLocator3" anchor="center" size="0 0" position="50 0"/>
              </Object>
              <Object name="AdHocSceneryContainer" size="0 0"/>
            </Gameboard>)");
        auto player = std::make_unique<UserModel>();
        for (const char* name : {"Ship", "Cart", "Mill", "Forge"})
            player->investments[name].level = 1;
        SetPlayer(std::move(player));
        StartEconomy();
    }
    ~BoardTest() override { ViewLibrary::Clear(); }

    void Build() {
        if (board)
            board->GetObject().DestroyNow();
        board = ViewLibrary::Create<Gameboard>("Board", nullptr);
        const RoutineHandle build = board->StartRoutine(board->Populate());
        while (build.IsRunning())
            Frame();
    }
    void Frame() {
        NextFrame(FRAME);
        Tween::UpdateAll();
        scene.Update();
        scene.EndFrame();
    }
    void Run(double seconds) {
        for (double end = clock.GetGameTime() + seconds - FRAME / 2; clock.GetGameTime() < end;)
            Frame();
    }
    // Seconds until it holds.
    template <class Condition>
    double Measure(Condition condition, double most = 30) {
        const double start = clock.GetGameTime();
        while (!condition() && clock.GetGameTime() < start + most)
            Frame();
        return clock.GetGameTime() - start;
    }
    double Stored(const char* name) const { return investments.GetInvestmentStorage(name); }

    Input input;
    Ref<Gameboard> board;
};

TEST_F(BoardTest, InvestmentsTakeThePlacesInTheirOrder) {
    Build();
    // The fourth place comes after a gap, so the third workshop has none.
    EXPECT_EQ(board->GetGeneratorCount(), 2);
    EXPECT_EQ(board->GetInvestmentLocatorByName("Mill"), board->GetGeneratorLocator(0));
    EXPECT_EQ(board->GetInvestmentLocatorByName("Forge"), board->GetGeneratorLocator(1));
    EXPECT_EQ(board->GetInvestmentLocatorByName("Sawmill"), nullptr);
    EXPECT_EQ(board->GetInvestmentLocator(InvestmentType::Generator), board->GetGeneratorLocator(0));
    const auto isMirrored = [this](const char* name) {
        return board->GetInvestmentLocatorByName(name)->investmentScenery->IsFlipped();
    };
    EXPECT_FALSE(isMirrored("Mill"));
    EXPECT_TRUE(isMirrored("Forge"));
    EXPECT_TRUE(isMirrored("Cart"));
    EXPECT_FALSE(isMirrored("Ship"));
}

TEST_F(BoardTest, EachVillagerBringsOneLoad) {
    Build();
    GeneratorLocator& mill = *board->GetGeneratorLocator(0);
    mill.TryTriggerDrones();  // too early
    EXPECT_NE(mill.GetState(), InvestmentGeneratorState::DronesTriggered);
    investments.SetInvestmentProgress("Mill", 1);
    Measure([&] { return mill.GetState() == InvestmentGeneratorState::Ready; });
    mill.TryTriggerDrones();
    EXPECT_EQ(investments.GetInvestmentProgress("Mill"), 0);
    Measure([&] { return Stored("Mill") == 10; });
    EXPECT_NEAR(Measure([&] { return Stored("Mill") == 20; }), 0.5, 2 * FRAME);
    Measure([&] { return mill.GetState() == InvestmentGeneratorState::Generating; });
    EXPECT_TRUE(mill.AreAllDronesIdle());
    EXPECT_EQ(Stored("Mill"), 20);
}

TEST_F(BoardTest, WhatAVillagerCarriesCanBeReadOnBothSidesOfTheRoad) {
    Build();
    for (const int place : {0, 1}) {
        GeneratorLocator& workshop = *board->GetGeneratorLocator(place);
        const auto& villager = *workshop.GetDrone<GeneratorDrone>(0);
        const Label& label = *villager.GetObject().FindDescendant("stashAmountLabel")->GetComponent<Label>();
        EXPECT_EQ(label.GetText(), "0");
        investments.SetInvestmentProgress(workshop.investmentConfig->name, 1);
        Measure([&] { return workshop.GetState() == InvestmentGeneratorState::Ready; });
        workshop.TryTriggerDrones();
        Measure([&] { return villager.state == GeneratorDrone::State::GoToStorage; });
        EXPECT_EQ(label.GetText(), "10");
        EXPECT_GT(label.GetRect().LocalToWorld({1, 0}).x, label.GetRect().LocalToWorld({}).x);
        Measure([&] { return villager.state == GeneratorDrone::State::ReturnToStart; });
        EXPECT_EQ(label.GetText(), "0");
    }
}

TEST_F(BoardTest, VillagersHurryAsSoonAsTheirWorkshopHasGrown) {
    Build();
    GeneratorLocator& mill = *board->GetGeneratorLocator(0);
    const auto measureTrip = [&] {
        investments.SetInvestmentProgress("Mill", 1);
        Measure([&] { return mill.GetState() == InvestmentGeneratorState::Ready; });
        mill.TryTriggerDrones();
        return Measure([&] { return mill.GetState() == InvestmentGeneratorState::Generating; });
    };
    EXPECT_NEAR(measureTrip(), 0.5 + 1, 0.2);
    resources.SetResourceAmount("Points", 1e6);
    ASSERT_TRUE(investments.PurchaseInvestment("Mill", 8));
    EXPECT_NEAR(measureTrip(), 0.5 + 0.2, 0.2);
}

TEST_F(BoardTest, TheCollectorLoadsAtHisPace) {
    Build();
    investments.ModifyInvestmentStorage("Mill", 25);
    auto& porter = *board->collectorLocator->GetDrone<CollectorDrone>(0);
    board->collectorLocator->TryTriggerDrones();
    Measure([&] { return porter.state == InvestmentCollectorState::Loading; });
    EXPECT_EQ(porter.GetRunLastPossiblePathIndex(), 1);
    for (const double carried : {10, 20, 25})
        EXPECT_NEAR(Measure([&] { return porter.stashAmount == carried; }), 1, 3 * FRAME) << carried;
    EXPECT_NEAR(Measure([&] { return porter.state != InvestmentCollectorState::Loading; }), 0.5, 2 * FRAME);
    // Nothing waits further up.
    EXPECT_EQ(porter.state, InvestmentCollectorState::ReturnToStart);
    Measure([&] { return porter.IsIdle(); });
    EXPECT_EQ(Stored("Cart"), 25);
    EXPECT_EQ(Stored("Mill"), 0);
}

TEST_F(BoardTest, AFullCollectorGoesHome) {
    Build();
    investments.ModifyInvestmentStorage("Mill", 500);
    investments.ModifyInvestmentStorage("Forge", 500);
    board->collectorLocator->TryTriggerDrones();
    Measure([&] { return Stored("Cart") == 100; }, 60);
    EXPECT_EQ(Stored("Mill"), 400);
    EXPECT_EQ(Stored("Forge"), 500);
}

TEST_F(BoardTest, TheSellerIsPaidOnceItHasLeft) {
    Build();
    auto& ship = *board->sellerLocator->GetDrone<SellerDrone>(0);
    board->sellerLocator->TryTriggerDrones();
    Run(0.2);
    EXPECT_EQ(ship.state, InvestmentSellerState::Waiting);
    investments.ModifyInvestmentStorage("Cart", 100);
    Measure([&] { return ship.state == InvestmentSellerState::Loading; });
    for (const double carried : {4, 8, 10})
        EXPECT_NEAR(Measure([&] { return ship.stashAmount == carried; }), 1, 3 * FRAME) << carried;
    EXPECT_NEAR(Measure([&] { return ship.state == InvestmentSellerState::Exiting; }), 0.5, 2 * FRAME);
    game.restarting = true;  // the player is on the way to another place, and its coins are other ones
    Run(5);
    EXPECT_EQ(resources.GetResourceAmount("Points"), 0);
    game.restarting = false;
    Measure([&] { return ship.state == InvestmentSellerState::Entering; });
    EXPECT_EQ(resources.GetResourceAmount("Points"), 10);
    Measure([&] { return ship.IsIdle(); });
    EXPECT_EQ(Stored("Cart"), 90);
}

// Drones are given back wherever they are, under their own names, and serve the next board from the beginning.
TEST_F(BoardTest, ANewBoardUsesTheOldDrones) {
    const auto countDrones = [this] {
        size_t count = 0;
        for (const auto& root : scene.GetRoots())
            count += root->GetComponentsInChildren<BaseInvestmentDrone>(true).size();
        return count;
    };
    Build();
    const size_t drones = countDrones();
    for (int i = 0; i < 3; ++i) {
        investments.SetInvestmentProgress("Mill", 1);
        investments.ModifyInvestmentStorage("Mill", 30);
        Run(0.1);
        board->GetGeneratorLocator(0)->TryTriggerDrones();
        board->collectorLocator->TryTriggerDrones();
        Run(0.7);
        EXPECT_FALSE(board->collectorLocator->CanTriggerDrones());
        Build();
        EXPECT_EQ(countDrones(), drones);
        EXPECT_TRUE(board->collectorLocator->CanTriggerDrones());
        EXPECT_TRUE(board->GetGeneratorLocator(0)->AreAllDronesIdle());
    }
}

TEST_F(BoardTest, AHeapGrowsPieceByPiece) {
    ViewLibrary::AddSource("Piece",
                           R"(<AmountVisualizationElement><Image name="image"/></AmountVisualizationElement>)");
    ViewLibrary::AddSource("Heap", R"(<AmountVisualizationBehaviour elementsContainer="self">
        <Piece/><Piece/><Piece/><Piece/><Piece/><Piece/><Piece/><Piece/><Piece/><Piece/></AmountVisualizationBehaviour>)");
    auto& heap = *ViewLibrary::Create<AmountVisualizationBehaviour>("Heap", nullptr);
    heap.Populate();
    const auto pieces = heap.GetObject().GetComponentsInChildren<AmountVisualizationElement>();
    const auto countShown = [&] { return std::ranges::count(pieces, true, &AmountVisualizationElement::visible); };
    for (const auto& [share, shown] : {std::pair(0.05f, 1), {0.3f, 3}, {0.91f, 10}, {7.f, 10}, {0.2f, 2}, {-1.f, 0}}) {
        heap.RefreshPercentage(share);
        EXPECT_EQ(countShown(), shown) << share;
    }
    // A heap that is filled anew begins empty.
    heap.RefreshPercentage(1);
    heap.Populate();
    heap.RefreshPercentage(0.2f);
    Run(0.5);
    EXPECT_EQ(pieces[1]->GetObject().GetChild(0).GetRect().GetScale().x, 1);
    EXPECT_EQ(pieces[2]->GetObject().GetChild(0).GetRect().GetScale().x, 0);
}

}  // namespace wendlow
