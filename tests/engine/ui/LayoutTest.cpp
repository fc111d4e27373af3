/*
 * Checks where the layout puts things: children of rows, columns, grids and boxes, containers that
 * grow with their content, and the canvas itself in windows of different shapes. Views are written
 * as XML, built under the canvas and given one frame to settle, after which their world bounds are
 * compared with numbers worked out by hand. One case calls Layout::Update instead of running a
 * frame, to show that the result can also be had at once.
 */
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "tests/support/UiFixture.h"

namespace wendlow {
namespace {

class LayoutTest : public UiFixture {
protected:
    // "name: left bottom width height" of each child, from the parent's lower left corner.
    std::string Places(const SceneObject& parent) {
        std::string text;
        const Rect area = parent.GetRect().GetWorldBounds();
        for (const auto& child : parent.GetChildren()) {
            // World bounds take scale and pivot into account, so what is compared is the area a
            // child really covers.
            const Rect place = child->GetRect().GetWorldBounds();
            char line[100];
            std::snprintf(line, sizeof line, "%s%.0f %.0f %.0f %.0f", text.empty() ? "" : ", ", place.x - area.x,
                          place.y - area.y, place.width, place.height);
            text += line;
        }
        return text;
    }
    SceneObject& Show(const std::string& xml) {
        ViewLibrary::AddSource("Case", xml);
        SceneObject& view = *ViewLibrary::Create("Case", canvas);
        Run();
        return view;
    }
};

TEST_F(LayoutTest, PlacesChildren) {
    // In each XML "%" stands for the two common children. Every entry needs one: without it find
    // returns npos, and replace throws.
    struct Case {
        const char* xml;
        const char* places;
    };
    const std::string two = "<Object width=\"100\" height=\"50\"/><Object width=\"60\" height=\"20\"/>";
    // In the first row the height left by the padding is 90, so the children sit at 5 + (90 - 50)
    // / 2 = 25 and 5 + (90 - 20) / 2 = 40, and the second begins at 5 + 100 + 10 = 115. With
    // expandWidth the spare 240 is split evenly, 120 each. A child without a size across the row
    // or column fills it. The grid has two columns because three would need 320 of 250, and a
    // centred last row of one starts at (250 - 100) / 2 = 75.
    const Case cases[] = {
        {R"(<Row width="400" height="100" spacing="10" padding="5">%</Row>)", "5 25 100 50, 115 40 60 20"},
        {R"(<Row width="400" height="100" spacing="10" reverse="true">%</Row>)", "70 25 100 50, 0 40 60 20"},
        {R"(<Row width="400" height="100" alignment="BottomRight">%</Row>)", "240 0 100 50, 340 0 60 20"},
        {R"(<Row width="400" height="100" expandWidth="true">%</Row>)", "0 25 220 50, 220 40 180 20"},
        {R"(<Column width="200" height="100" spacing="10">%</Column>)", "50 50 100 50, 70 20 60 20"},
        {R"(<Column width="200" height="100"><Object height="30"/>%</Column>)",
         "0 70 200 30, 50 20 100 50, 70 0 60 20"},
        {R"(<Row width="400" height="100"><Object flexibleWidth="1"/>%</Row>)",
         "0 0 240 100, 240 25 100 50, 340 40 60 20"},
        {R"(<Row width="400" height="100"><Object width="40" height="10" ignoreLayout="true" anchor="topRight"/>%</Row>)",
         "360 90 40 10, 0 25 100 50, 100 40 60 20"},
        {R"(<Row width="400" height="100"><Object width="70" height="10" scale="-1 1" pivot="0 0"/>%</Row>)",
         "0 45 70 10, 70 25 100 50, 170 40 60 20"},
        {R"(<Grid width="250" height="200" cellSize="100 80" spacing="10"><Object/>%</Grid>)",
         "0 120 100 80, 110 120 100 80, 0 30 100 80"},
        {R"(<Grid width="250" height="200" cellSize="100 80" spacing="10" alignment="Center" alignLastRow="true"><Object/>%</Grid>)",
         "20 105 100 80, 130 105 100 80, 75 15 100 80"},
        {R"(<Box width="250" height="200" padding="10 20">%</Box>)", "10 20 230 160, 10 20 230 160"},
    };
    for (const Case& entry : cases) {
        std::string xml = entry.xml;
        xml.replace(xml.find('%'), 1, two);
        EXPECT_EQ(Places(Show(xml)), entry.places) << xml;
    }
}

TEST_F(LayoutTest, FollowsItsContentAcrossFrames) {
    SceneObject& view = Show(R"(<Object anchor="top" width="600">
        <Column padding="20" spacing="10"><Label name="text" text="short"/><Row name="row"><Label text="a"/></Row></Column>
        </Object>)");
    Label& text = *view.FindDescendant("text")->GetComponent<Label>();
    const float before = view.GetRect().GetSize().y;
    EXPECT_EQ(view.GetRect().GetSize().x, 600);
    // The width is fixed from outside and the height follows from within. The label keeps 600 - 2
    // * 20 = 560 and has to break the line, and the column and the view grow with it.
    text.SetText("a text that is so long that it takes a second line, for which everything around it has to grow");
    Run();
    const float grown = view.GetRect().GetSize().y;
    EXPECT_GT(grown, before + 20);
    EXPECT_EQ(text.GetRect().GetSize().x, 560);
    view.FindDescendant("row")->SetActive(false);
    Layout::Update();
    EXPECT_LT(view.GetRect().GetSize().y, grown) << "at once when asked";
    // The height of 100 doesn't last, since the content sets it again in the next frame. The width
    // of 300 does, and leaves the text 260.
    view.GetRect().SetSize({300, 100});
    Run();
    EXPECT_GT(view.GetRect().GetSize().y, grown) << "a narrower text is higher";
}

TEST_F(LayoutTest, ACanvasIsNeverSmallerThanItsReference) {
    struct Case {
        Vec2 window, display, canvas;
    };
    // The reference is 1080 by 1920. A narrower window adds height, a wider one adds width: 768 *
    // 1920 / 1024 = 1440. The display never gets wider than 3:4 here, so a window of 1920 by 1080
    // uses 810 of its width, and the last check shows that strip in the middle.
    for (const Case& entry :
         {Case{{540, 960}, {540, 960}, {1080, 1920}}, Case{{1080, 2400}, {1080, 2400}, {1080, 2400}},
          Case{{768, 1024}, {768, 1024}, {1440, 1920}}, Case{{1920, 1080}, {810, 1080}, {1440, 1920}}}) {
        Display::SetWindow(entry.window);
        EXPECT_EQ(Display::GetSize(), entry.display);
        const Vec2 size = canvas->GetRect().GetSize();
        EXPECT_NEAR(size.x, entry.canvas.x, 1);
        EXPECT_NEAR(size.y, entry.canvas.y, 1);
        const Vec2 middle = WorldToScreen(*canvas, canvas->GetRect().GetWorldBounds().Center());
        EXPECT_NEAR(Display::ToWindow(middle).x, entry.window.x / 2, 1);
    }
}

}  // namespace
}  // namespace wendlow
