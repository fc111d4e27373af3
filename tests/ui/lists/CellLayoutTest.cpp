#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"
#include "tests/support/UiFixture.h"
#include "ui/lists/BaseCellLayoutDialog.h"
#include "ui/lists/BaseVisibleCell.h"
#include "ui/lists/IterableFieldCell.h"

namespace wendlow {

struct StopData : ICellData {
    std::string id;
    int height;

    StopData(std::string name, int metres = 0) : id(std::move(name)), height(metres) {}
    std::string GetId() const override { return id; }
};

class StopCell : public BaseCell<StopData>, public IComparableCell {
public:
    bool ComesBefore(const Cell& other) const override {
        return data->height < static_cast<const StopCell&>(other).data->height;
    }
    WENDLOW_DESCRIBE(StopCell, (Cell), ())
};
class StopCellLayout : public BaseCellLayout<StopCell, StopData> {
    WENDLOW_DESCRIBE(StopCellLayout, (CellLayout), ())
};
class PooledStopCellLayout : public PooledCellLayout<StopCell, StopData> {
    WENDLOW_DESCRIBE(PooledStopCellLayout, (CellLayout), ())
};
class SharedStopCellLayout : public BaseAssetPoolCellLayout<StopCell, StopData> {
    WENDLOW_DESCRIBE(SharedStopCellLayout, (CellLayout), ())
};
class FarCell : public BaseVisibleCell<StopData> {
public:
    int draws = 0;
    void Populate(std::shared_ptr<StopData> cellData) override {
        BaseVisibleCell::Populate(std::move(cellData));
        Refresh();
    }

private:
    void RefreshInternal() override { ++draws; }
    WENDLOW_DESCRIBE(FarCell, (Cell), ())
};
class FarCellLayout : public BaseCellLayout<FarCell, StopData> {
    WENDLOW_DESCRIBE(FarCellLayout, (CellLayout), ())
};
class StopDialog : public BaseCellLayoutDialog<StopCellLayout> {
    WENDLOW_DESCRIBE(StopDialog, (CellLayoutDialog), ())
};
WENDLOW_REGISTER(StopDialog)
WENDLOW_REGISTER(StopCell)
WENDLOW_REGISTER(StopCellLayout)
WENDLOW_REGISTER(PooledStopCellLayout)
WENDLOW_REGISTER(SharedStopCellLayout)
WENDLOW_REGISTER(FarCell)
WENDLOW_REGISTER(FarCellLayout)

namespace {

class CellLayoutTest : protected PlatformForTest, public UiFixture {
protected:
    CellLayoutTest() : PlatformForTest(true) {}

    template <class T>
    T& MakeLayout() {
        const std::string name(Type::Of<T>().GetName());
        const std::string cell(Type::Of<typename T::CellType>().GetName());
        ViewLibrary::AddSource(cell, "<" + cell + " with=\"VisibilityWatcher\" height=\"200\"><Image/></" + cell + ">");
        ViewLibrary::AddSource("TheList", "<" + name + " cellTemplate=\"" + cell +
                                              "\" layoutGroup=\"column\"><Column name=\"column\"/></" + name + ">");
        return *ViewLibrary::Create<T>("TheList", canvas);
    }
    static std::vector<std::shared_ptr<StopData>> Stops(std::initializer_list<StopData> stops) {
        std::vector<std::shared_ptr<StopData>> datas;
        for (const StopData& stop : stops)
            datas.push_back(std::make_shared<StopData>(stop));
        return datas;
    }
    template <class T>
    static std::string Ids(const T& layout) {
        std::string ids;
        for (const auto& child : layout.GetLayoutGroup()->GetObject().GetChildren())
            if (child->IsActiveSelf())
                ids += child->template GetComponent<Cell>()->GetId();
        return ids;
    }
};

TEST_F(CellLayoutTest, FillsInOrderAndRefusesASecondCellWithAnId) {
    StopCellLayout& layout = MakeLayout<StopCellLayout>();
    LogWatch log;
    layout.PopulateCells(Stops({{"a", 3}, {"b", 1}, {"a", 0}, {"", 2}, {"", 4}}));
    EXPECT_EQ(log.Take(), "Cannot add cell; cell panel already contains a.");
    EXPECT_EQ(layout.GetCellCount(), 4);
    EXPECT_EQ(Ids(layout), "ba") << "sorted by height";
    EXPECT_EQ(layout.GetCell("a")->data->height, 3);
    EXPECT_EQ(layout.GetCell(4), nullptr);
    EXPECT_EQ(layout.GetCell(-1), nullptr);

    layout.RemoveCell("a", true);
    EXPECT_EQ(layout.GetCell("a"), nullptr);
    layout.SortCells([](const StopCell& a, const StopCell& b) { return b.ComesBefore(a); });
    EXPECT_EQ(layout.GetCellIndexOf(layout.GetCell("b")), 2);
    layout.PopulateCells({});
    EXPECT_EQ(layout.GetCellCount(), 0);
    EXPECT_EQ(log.Take(), "");
}

TEST_F(CellLayoutTest, ReusesItsCells) {
    PooledStopCellLayout& layout = MakeLayout<PooledStopCellLayout>();
    const SceneObject& group = layout.GetLayoutGroup()->GetObject();
    layout.PopulateCells(Stops({{"a", 1}, {"b", 2}, {"c", 3}}));
    const StopCell* last = layout.GetCell("c");
    layout.PopulateCells(Stops({{"d", 1}}));
    EXPECT_EQ(layout.GetCell("d"), last);
    EXPECT_EQ(group.GetChildCount(), 1u);
    layout.PopulateCells(Stops({{"f", 2}, {"e", 1}}));
    EXPECT_EQ(Ids(layout), "ef");
}

TEST_F(CellLayoutTest, SharesCellsWithOtherLists) {
    SharedStopCellLayout& layout = MakeLayout<SharedStopCellLayout>();
    layout.PopulateCells(Stops({{"a"}, {"b"}}));
    GameManager::quitting = false;
    layout.GetObject().DestroyNow();
    EXPECT_EQ(AssetPoolManager::instance().GetPoolCount("StopCell"), 2u);
}

// Each cell takes the time of a whole frame here.
class SlowTime : public TimeSource {
public:
    double GetRealSeconds() override { return m_now += 0.1; }
    double GetUtcSeconds() override { return m_now; }

private:
    double m_now = 0;
};

TEST_F(CellLayoutTest, AFillingCutOffByHidingBeginsAnew) {
    StopCellLayout& layout = MakeLayout<StopCellLayout>();
    const Clock slow{std::make_shared<SlowTime>()};
    const auto frame = [&] {
        const_cast<Clock&>(slow).BeginFrame();
        scene.Update();
        scene.EndFrame();
    };
    layout.StartPopulateCellsRoutine(Stops({{"a"}, {"b"}, {"c"}}));
    EXPECT_TRUE(layout.populating());
    EXPECT_EQ(layout.GetCellCount(), 1);
    LogWatch log;
    layout.StartPopulateCellsRoutine(Stops({{"d"}}));
    EXPECT_EQ(log.Take(), "Cannot start populating cells; a populate routine is already running.");

    frame();
    layout.GetObject().SetActive(false);
    EXPECT_FALSE(layout.populating());
    layout.GetObject().SetActive(true);
    for (int i = 0; i < 5; ++i)
        frame();
    EXPECT_FALSE(layout.populating());
    EXPECT_EQ(Ids(layout), "abc");
    layout.StartPopulateCellsRoutine(Stops({{"d"}}));
    EXPECT_EQ(layout.GetCellCount(), 1);
}

TEST_F(CellLayoutTest, ADialogHiddenWhileItFillsComesBackWhole) {
    MakeLayout<StopCellLayout>();
    ViewLibrary::AddSource("StopDialog",
                           R"(<StopDialog><TheList name="cellLayout"/><Button name="closeButton"/></StopDialog>)");
    StopDialog& dialog = *ViewLibrary::Create<StopDialog>("StopDialog", canvas);
    const Clock slow{std::make_shared<SlowTime>()};
    dialog.StartPopulateCellsRoutine(Stops({{"a"}, {"b"}, {"c"}}), true);
    const Button& button = *dialog.GetObject().GetComponentInChildren<Button>(true);
    EXPECT_TRUE(dialog.populating());
    EXPECT_FALSE(button.IsInteractable());
    dialog.GetObject().SetActive(false);
    dialog.GetObject().SetActive(true);
    for (int i = 0; i < 5; ++i) {
        const_cast<Clock&>(slow).BeginFrame();
        scene.Update();
        scene.EndFrame();
    }
    EXPECT_FALSE(dialog.populating());
    EXPECT_TRUE(button.IsInteractable());
    EXPECT_TRUE(dialog.GetCellLayout()->GetLayoutGroup()->GetObject().IsActiveInHierarchy());
    EXPECT_EQ(dialog.GetCellCount(), 3);
}

TEST_F(CellLayoutTest, CellsOutOfSightWaitWithDrawing) {
    FarCellLayout& layout = MakeLayout<FarCellLayout>();
    std::vector<std::shared_ptr<StopData>> datas;
    for (int i = 0; i < 20; ++i)
        datas.push_back(std::make_shared<StopData>(std::to_string(i)));
    layout.PopulateCells(datas);
    Run(3);
    FarCell& far = *layout.GetCell(19);
    EXPECT_EQ(layout.GetCell(0)->draws, 1);
    EXPECT_EQ(far.draws, 0);
    EXPECT_FALSE(far.GetObject().GetChild(0).IsActiveSelf());
    far.Refresh();
    layout.GetLayoutGroup()->GetRect().SetAnchoredPosition({0, 2400});
    Run(3);
    EXPECT_EQ(far.draws, 1);
    EXPECT_TRUE(far.GetObject().GetChild(0).IsActiveSelf());
    EXPECT_FALSE(layout.GetCell(0)->visible());
}

TEST_F(CellLayoutTest, AValuePickerGoesAround) {
    ViewLibrary::AddSource("IntIterableFieldCell", R"(<IntIterableFieldCell><Button name="decrementButton"/>
        <Button name="incrementButton"/><Label name="fieldLabelText"/><Label name="fieldValueText"/>
        </IntIterableFieldCell>)");
    auto& cell = *ViewLibrary::Create<IntIterableFieldCell>("IntIterableFieldCell", canvas);
    std::vector<int> picked;
    auto data = std::make_shared<IntIterableFieldCell::CellData>();
    data->values = {10, 20};
    data->displayValues = {"ten", "twenty", "thirty"};
    data->onValueChanged = [&](int value) { picked.push_back(value); };
    cell.Populate(data);
    const auto text = [&] { return cell.GetObject().FindChild("fieldValueText")->GetComponent<Label>()->GetText(); };
    const auto press = [&](const char* button) { cell.GetObject().FindChild(button)->GetComponent<Button>()->Click(); };
    EXPECT_EQ(text(), "ten");
    press("decrementButton");
    EXPECT_EQ(text(), "thirty");
    press("incrementButton");
    press("incrementButton");
    EXPECT_EQ(picked, (std::vector{10, 20}));
}

}  // namespace
}  // namespace wendlow
