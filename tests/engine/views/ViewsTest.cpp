/*
 * Checks how XML views become components: how names fill references, how styles, parameters and
 * slots are resolved, how templates and copies behave, and how mistakes are reported. The two
 * small dialogs and the cell above the fixture are the classes that the views fill. They have to
 * be described and registered so that a view can name them and their fields. Sources are added
 * first, Check then lists the problems of a view by file and line, and Create builds it.
 */
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "tests/support/LogWatch.h"
#include "tests/support/UiFixture.h"

namespace wendlow {

class ViewsTestCell : public Component {
public:
    // A plain Ref has to be filled or explicitly set to "none"; otherwise Check reports it.
    Ref<Label> nameText;
    // This default holds unless the view gives a number, as the views below do with 7 and 9.
    int points = 3;
    std::string text;
    WENDLOW_DESCRIBE(ViewsTestCell, (Component), (nameText, points, text))
};
WENDLOW_REGISTER(ViewsTestCell)

class ViewsTestDialog : public Component {
public:
    Ref<Label> titleText;
    Ref<Button> acceptButton;
    // The view has no such button, and being optional it may stay empty without a report.
    OptionalRef<Button> closeButton;
    // Filled from objects named star1, star2 and so on.
    std::vector<Ref<Image>> stars;
    Ref<ViewsTestCell> cellTemplate;
    // No object bears this name; the reference finds the component on the dialog's own object.
    Ref<CanvasGroup> canvasGroup;
    // Not in the description below, so views can't set it. It keeps what OnCreated found, which
    // shows whether the references were there by then.
    std::string seenAtCreation;
    int accepted = 0;

    void OnCreated() override { seenAtCreation = titleText ? titleText->GetText() : "nothing"; }
    void OnAccept() { ++accepted; }
    WENDLOW_DESCRIBE(ViewsTestDialog, (Component),
                     (titleText, acceptButton, closeButton, stars, cellTemplate, canvasGroup))
};
// Registering the method by name is what lets clickMethod="OnAccept" find it.
WENDLOW_REGISTER(ViewsTestDialog)
WENDLOW_METHOD(ViewsTestDialog, OnAccept)

class ViewsTestLoudDialog : public ViewsTestDialog {
public:
    // The description names ViewsTestDialog as its base, through which the inherited references
    // are filled too.
    Ref<Label> extraText;
    WENDLOW_DESCRIBE(ViewsTestLoudDialog, (ViewsTestDialog), (extraText))
};
WENDLOW_REGISTER(ViewsTestLoudDialog)

namespace {

// One line per problem, and an empty string for a view without any.
std::string Describe(const std::vector<ViewProblem>& problems) {
    std::string text;
    for (const ViewProblem& problem : problems)
        text += problem.file + ":" + std::to_string(problem.line) + ": " + problem.message + "\n";
    return text;
}

class ViewsTest : public UiFixture {
protected:
    void AddDialog() {
        // A label without a style gets "body". "title" sets no colour of its own, so that one
        // still comes from "body", through the value "ink".
        ViewLibrary::AddSource("theme", R"(<Theme>
            <Values ink="#102030"/>
            <Defaults><Label style="body"/></Defaults>
            <Styles><body fontSize="30" color="{ink}"/><title fontSize="60"/></Styles></Theme>)");
        // The export makes the title of the frame visible to the view that uses it. Children
        // without a slot land in "inside", those with slot="footer" in the footer, and "Frame" is
        // the title if none is given.
        ViewLibrary::AddSource("TestFrame", R"(<Image export="titleText">
            <Parameters title="Frame"/>
            <Label name="titleText" style="title" text="{title}"/>
            <Object name="inside"><Slot/></Object>
            <Object name="footer"><Slot name="footer"/></Object></Image>)");
        ViewLibrary::AddSource("TestButton", R"(<Button with="Image" width="200" height="80">
            <Parameters text=""/><Label name="titleText" text="{text}"/></Button>)");
        ViewLibrary::AddSource("ViewsTestCell",
                               R"(<ViewsTestCell height="50"><Label name="nameText"/></ViewsTestCell>)");
        // The distracting button comes first and has a titleText inside as well, but doesn't
        // export it, so the dialog must not pick it up. "nameText.text" reaches through a
        // reference of the cell to set its label.
        ViewLibrary::AddSource("ViewsTestDialog", R"(<ViewsTestDialog with="CanvasGroup">
            <TestButton name="distraction" text="Not me"/>
            <TestFrame title="Hello">
                <Image name="star1"/><Image name="star2"/><Image name="star4"/>
                <TestButton slot="footer" name="acceptButton" text="Go" clickMethod="OnAccept" anchor="bottom"/>
            </TestFrame>
            <ViewsTestCell name="cellTemplate" template="true" points="7" nameText.text="inner"/>
        </ViewsTestDialog>)");
    }
};

TEST_F(ViewsTest, FillsReferencesBeforeAnyCodeRuns) {
    AddDialog();
    EXPECT_EQ(Describe(ViewLibrary::Check("ViewsTestDialog")), "");
    auto* dialog = ViewLibrary::Create<ViewsTestDialog>("ViewsTestDialog", canvas);
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->seenAtCreation, "Hello") << "the frame hands out its title; the button keeps its own";
    EXPECT_EQ(dialog->titleText->GetFontSize(), 60) << "a style wins over the defaults";
    EXPECT_EQ(dialog->titleText->GetColor(), (Color{0x10, 0x20, 0x30, 255})) << "which fill what it leaves open";
    EXPECT_EQ(dialog->acceptButton->GetObject().GetParent()->GetName(), "footer");
    EXPECT_EQ(dialog->stars.size(), 2u) << "a series ends at its first gap";
    EXPECT_EQ(dialog->canvasGroup->GetObject().GetName(), "ViewsTestDialog");
    EXPECT_FALSE(dialog->closeButton);

    Run();
    // The click travels from the button inside the frame's footer to the method on the dialog.
    Tap(dialog->acceptButton->GetObject());
    EXPECT_EQ(dialog->accepted, 1);

    // A copy is built as the view describes it, so this later change doesn't carry over.
    dialog->titleText->SetText("changed since");
    auto* copy = ViewLibrary::Copy(*dialog, canvas);
    EXPECT_TRUE(copy->acceptButton->GetObject().IsDescendantOf(copy->GetObject())) << "references lead into the copy";
    EXPECT_EQ(copy->titleText->GetText(), "Hello");
}

TEST_F(ViewsTest, TemplatesStayOutsideTheScene) {
    AddDialog();
    auto* dialog = ViewLibrary::Create<ViewsTestDialog>("ViewsTestDialog", canvas);
    // The search goes through the scene, and the template isn't part of it although the dialog
    // refers to it. The copy made below is found.
    EXPECT_EQ(scene.FindComponent<ViewsTestCell>(), nullptr);
    ASSERT_TRUE(dialog->cellTemplate);
    EXPECT_EQ(dialog->cellTemplate->points, 7);
    ViewsTestCell* cell = ViewLibrary::Copy(*dialog->cellTemplate, &dialog->GetObject());
    EXPECT_EQ(cell->points, 7);
    EXPECT_EQ(cell->nameText->GetText(), "inner");
    EXPECT_EQ(scene.FindComponent<ViewsTestCell>(), cell);

    // A newer view of that name is for later copies; the old template still serves those who remember it.
    ViewLibrary::AddSource("ViewsTestCell", R"(<ViewsTestCell points="9"><Label name="nameText"/></ViewsTestCell>)");
    EXPECT_EQ(ViewLibrary::Create<ViewsTestCell>("ViewsTestCell", canvas)->points, 9);
    EXPECT_EQ(ViewLibrary::Copy(*dialog->cellTemplate, canvas)->points, 7);
}

TEST_F(ViewsTest, DerivedClassesTakeOverAView) {
    AddDialog();
    // The base supplies the content, this root replaces the class, and the extra label is added to
    // what is there.
    ViewLibrary::AddSource("ViewsTestLoudDialog", R"(<ViewsTestLoudDialog base="ViewsTestDialog">
        <Label name="extraText" text="more"/></ViewsTestLoudDialog>)");
    EXPECT_EQ(Describe(ViewLibrary::Check("ViewsTestLoudDialog")), "");
    auto* dialog = ViewLibrary::Create<ViewsTestLoudDialog>("ViewsTestLoudDialog", canvas);
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->seenAtCreation, "Hello");
    EXPECT_EQ(dialog->extraText->GetText(), "more");
    EXPECT_TRUE(dialog->acceptButton);
}

TEST_F(ViewsTest, NamesWhatIsWrong) {
    struct Case {
        const char* xml;
        const char* problem;
    };
    // The source is called "T", which is why "<T/>" inside it is a circle. "none" leaves a
    // reference empty on purpose and is no problem, while an Image called "a" doesn't help a
    // reference that wants a Label.
    const Case cases[] = {
        {"<Object><Row>", "T:1: is broken: Start-end tags mismatch\n"},
        {"<Object>\n<Nothing/></Object>", "T:2: there is no component or view \"Nothing\"\n"},
        {"<Label txt=\"a\"/>", "T:1: \"Label\" has no \"txt\"\n"},
        {"<Label fontSize=\"big\"/>", "T:1: \"big\" doesn't fit \"fontSize\"\n"},
        {"<Label anchor=\"middle\"/>", "T:1: \"middle\" doesn't fit \"anchor\"\n"},
        {"<Column padding=\"1 2 3\"/>", "T:1: \"1 2 3\" doesn't fit \"padding\"\n"},
        {"<Label style=\"loud\"/>", "T:1: there is no style \"loud\"\n"},
        {"<Label text=\"{loud}\"/>", "T:1: there is no value {loud}\n"},
        {"<Button clickMethod=\"OnLoud\"/>", "T:1: no component has a method \"OnLoud\"\n"},
        {"<Object><T/></Object>", "T:1: \"T\" contains itself\n"},
        {"<Object><ViewsTestCell/></Object>",
         "T:1: \"ViewsTestCell\": nothing fills ViewsTestCell::nameText (Label)\n"},
        {"<Object><ViewsTestCell nameText=\"none\"/></Object>", ""},
        {"<Object><ViewsTestCell nameText=\"a\"/></Object>", "T:1: there is no Label \"a\" for \"nameText\"\n"},
        {"<Object><ViewsTestCell nameText=\"a\"/><Image name=\"a\"/></Object>",
         "T:1: there is no Label \"a\" for \"nameText\"\n"},
    };
    for (const Case& entry : cases) {
        // Starts each case with an empty library, so that neither an earlier "T" nor its reports
        // play a part.
        ViewLibrary::Clear();
        ViewLibrary::AddSource("T", entry.xml);
        EXPECT_EQ(Describe(ViewLibrary::Check("T")), entry.problem) << entry.xml;
        EXPECT_TRUE(ViewLibrary::Create("T", canvas)) << "something shows nevertheless";
        // The watch begins after the first Create, whose messages are expected. The second one
        // must be silent.
        LogWatch log;
        ViewLibrary::Create("T", canvas);
        EXPECT_EQ(log.Take(), "") << "said once is enough";
    }
    Run();
}

TEST_F(ViewsTest, SharedPiecesAreSound) {
    AddSharedViews();
    // Without this the loop would also pass on an empty list.
    EXPECT_GT(ViewLibrary::GetNames().size(), 5u);
    for (const std::string& name : ViewLibrary::GetNames())
        EXPECT_EQ(Describe(ViewLibrary::Check(name)), "");
}

// Leaves gallery.png in the build folder, for people to look at.
TEST_F(ViewsTest, Gallery) {
    LogWatch log;
    AddSharedViews();
    ViewLibrary::AddSource("Gallery", ReadFile(WENDLOW_SOURCE_DIR "/tests/engine/views/Gallery.xml"), "Gallery.xml");
    SceneObject* gallery = ViewLibrary::Create("Gallery", canvas);
    // A problem in the gallery's view would have been logged while it was built.
    EXPECT_EQ(log.Take(), "");
    Run(2);
    Tap(*gallery->FindDescendant("typed"));
    input.Type("Über den Wolken");
    Run(20);
    // The press is never released, so that the picture shows the button held down. The picture
    // isn't compared with anything; what is checked is the log.
    input.Press(input.FindReach(*gallery->FindDescendant("pressed")).window);
    Run(2);
    Shoot("gallery.png");
    EXPECT_EQ(log.Take(), "");
}

}  // namespace
}  // namespace wendlow
