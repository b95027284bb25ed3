// Dialogs loaded from layouts and touched through the input queue.
#include <cmath>

#include "ga/console/console.h"
#include "ga/input/input.h"
#include "ga/ui/dialog.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Takes the place of a game's screen: it asks each control for a click whenever the manager lets
// it handle input, and notes the IDs. onInput runs after the loop, so it may change dialogs
// without disturbing the walk over the controls.
struct Screen : Dialog {
    void HandleInput() override
    {
        ++handled;
        for (const auto& control : GetControls()) {
            if (control->TestClick())
                clicked.push_back(control->GetID());
        }
        if (onInput)
            onInput();
    }

    int handled = 0;
    std::vector<int> clicked;
    std::function<void()> onInput;
};

// The manager and the input queue are singletons shared by the tests. The manager is created from
// a file that doesn't exist, so it starts without fonts and image sets; tests that need some
// create it again.
class WindowTreeTest : public testing::Test {
protected:
    WindowTreeTest()
    {
        platform::files::setSearchPaths({folder_.path()});
        ga::console::EnableConsole(true);
        platform::setLogSink([this](std::string_view line) { log_.emplace_back(line); });
        manager_.Create("no configuration");
    }
    ~WindowTreeTest() override
    {
        // Destroys the dialogs while the sink still stands, then takes off the sink, which points
        // to this object.
        manager_.Destroy();
        platform::setLogSink({});
    }

    // Clears the log between writing and loading, so that afterwards log_ begins with what this
    // layout caused.
    bool load(Dialog& dialog, const char* file, const std::string& xml)
    {
        folder_.write(LayoutPath(file), xml);
        log_.clear();
        return dialog.Create(file);
    }

    // A screen with one button, whose number is that of the screen. Rectangles are "x,y,width,height".
    Screen* addScreen(int id, const std::string& rect, const std::string& button, const char* style = "")
    {
        auto screen = std::make_unique<Screen>();
        // An empty style leaves a comma at the end of the list, which is accepted. The button's
        // style is in lower case, as names of styles are read in either case.
        load(*screen, "screen.xml",
             "<Dialog style='HWS_VISIBLE," + std::string(style) + "' rect='" + rect +
                 "'><Control><Button id='" + std::to_string(id) + "' style='hws_visible' rect='" + button +
                 "'/></Control></Dialog>");
        // The manager owns the screen from here on. The pointer returned holds until the dialog is
        // removed or the manager destroyed.
        return static_cast<Screen*>(manager_.AddDialog(std::move(screen)));
    }

    // Puts the event into the queue; no dialog sees it before a frame runs.
    static void push(ga::input::TouchEventType type, POINTF point, POINTF previous, int finger = 0)
    {
        ga::input::tagTouchesEvent event;
        event.eTouchEventType = type;
        event.count = 1;
        event.touches[0] = {finger, point, previous, point};
        ga::input::Manager::GetInstance().PushTouchesEvent(event);
    }
    // The order matters: Update takes touches from the queue, HandleInput lets the dialogs react
    // to them, and Render draws what came of it.
    void frame()
    {
        ga::input::Manager::GetInstance().Update();
        manager_.HandleInput();
        manager_.Render();
    }
    // Press, two moves in one frame, release.
    void touch(POINTF from, POINTF to, ga::input::TouchEventType end = ga::input::TET_TOUCHES_END)
    {
        push(ga::input::TET_TOUCHES_BEGIN, from, from);
        push(ga::input::TET_TOUCHES_MOVE, to, from);
        push(ga::input::TET_TOUCHES_MOVE, to, to);
        push(end, to, to);
        // Four events need three frames, because moves in a row go together while a press or a
        // release takes a frame to itself.
        for (int i = 0; i < 3; ++i)
            frame();
    }
    void tap(POINTF point) { touch(point, point); }

    TempFolder folder_;
    std::vector<std::string> log_;
    Manager& manager_ = *Manager::GetInstance();
};

// A dialog added later lies in front. The rectangles of buttons count from the screen's corner and
// not from the dialog's, so the same numbers put both buttons from 120 to 180. In the rows 0
// stands for no click, and front is the dialog that heads the list after the tap.
TEST_F(WindowTreeTest, HandsTouchesToTheDialogTheyBelongTo)
{
    // Two dialogs that share the square from 100 to 200, each with a button there; 2 is in front.
    const struct {
        const char* what;
        // Runs between adding the dialogs and the tap, and may be empty. A touched dialog comes to
        // the front even when no button is hit, as in the second row. A popup keeps the touch from
        // the others: at 250 just the second dialog lies under the finger, and it still gets
        // nothing.
        std::function<void(Screen& first, Screen& second)> prepare;
        POINTF point;
        int clicked;
        int front;
    } cases[] = {
        {"the front one", {}, {150, 150}, 2, 2},
        {"the rear one where it lies free", {}, {50, 50}, 0, 1},
        {"none", {}, {500, 500}, 0, 2},
        {"a dialog opened", [](Screen& first, Screen&) { first.Open(false); }, {150, 150}, 1, 1},
        {"through one that may not be active",
         [](Screen&, Screen& second) { second.SetCanBeActive(false); },
         {150, 150},
         1,
         1},
        {"not to a hidden one", [](Screen&, Screen& second) { second.Close(); }, {150, 150}, 1, 1},
        {"topmost stays in front",
         [](Screen&, Screen& second) { second.ModifyStyle(HWS_TOPMOST, 0); },
         {50, 50},
         0,
         2},
        {"opened before a topmost one until the next touch",
         [](Screen& first, Screen& second) {
             second.ModifyStyle(HWS_TOPMOST, 0);
             first.Open(false);
         },
         {150, 150},
         1,
         2},
        {"a popup takes all", [](Screen& first, Screen&) { first.Open(); }, {250, 250}, 0, 1},
    };
    for (const auto& [what, prepare, point, clicked, front] : cases) {
        SCOPED_TRACE(what);
        // Each row starts with new dialogs, since the order and the styles would carry over from
        // the row before.
        manager_.Destroy();
        Screen* first = addScreen(1, "0,0,200,200", "120,120,60,60");
        Screen* second = addScreen(2, "100,100,200,200", "120,120,60,60");
        if (prepare)
            prepare(*first, *second);
        tap(point);
        EXPECT_EQ(first->clicked, clicked == 1 ? std::vector{1} : std::vector<int>{});
        EXPECT_EQ(second->clicked, clicked == 2 ? std::vector{2} : std::vector<int>{});
        EXPECT_EQ(manager_.GetDialogList().front(), front == 1 ? first : second);
    }
}

// Popups form a stack. Closing the upper one makes the one below the popup again, although another
// dialog was made active in between and a touch came after that. EndPopup hides the topmost popup,
// so two calls hide both.
TEST_F(WindowTreeTest, APopupThatClosesLeadsToTheOneBelow)
{
    Screen* bar = addScreen(1, "0,0,100,100", "20,20,60,60");
    Screen* below = addScreen(2, "100,100,200,200", "120,120,60,60");
    Screen* above = addScreen(3, "200,100,200,200", "220,120,60,60");
    below->Open();
    above->Open();
    manager_.ActiveDialog(bar);  // as a guide does
    tap({250, 150});
    above->Close();
    EXPECT_EQ(manager_.GetPopUpDialog(), below);

    above->Open();
    manager_.EndPopup();
    EXPECT_FALSE(above->IsVisible());
    manager_.EndPopup();
    EXPECT_FALSE(below->IsVisible());
}

// The tap brings touches in three frames and the screen is asked once in each. A frame without
// touches doesn't call it, so the count stays at 3.
TEST_F(WindowTreeTest, HandlesInputOnceAFrame)
{
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    tap({30, 30});  // in three frames
    EXPECT_EQ(screen->handled, 3);
    frame();
    EXPECT_EQ(screen->handled, 3);
}

TEST_F(WindowTreeTest, ClicksWhatIsPressedAndReleased)
{
    // The button reaches from 20 to 80. At the left 18.5 still counts and 17.5 does not, at the
    // right 82.9 does, which fits a band of 2 measured in whole units. Press and release must both
    // lie within it.
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    Control& button = screen->Get<Control>(1);
    const struct {
        const char* what;
        POINTF from, to;
        bool clicked;
    } cases[] = {
        {"inside", {30, 30}, {70, 70}, true},
        {"in the band around it", {18.5f, 30}, {82.9f, 30}, true},
        {"beside the band", {17.5f, 30}, {30, 30}, false},
        {"released elsewhere", {30, 30}, {150, 150}, false},
        {"pressed elsewhere", {150, 150}, {30, 30}, false},
    };
    for (const auto& [what, from, to, clicked] : cases) {
        SCOPED_TRACE(what);
        screen->clicked.clear();
        touch(from, to);
        EXPECT_EQ(!screen->clicked.empty(), clicked);
        // Also after a release elsewhere the button must not stay pushed, or it would look pressed
        // in the next row.
        EXPECT_EQ(button.GetStatus(), STATUS_NORMAL);
    }
    screen->clicked.clear();
    // A cancelled touch ends without a click even though the finger didn't leave the button.
    touch({30, 30}, {30, 30}, ga::input::TET_TOUCHES_CANCEL);
    EXPECT_THAT(screen->clicked, IsEmpty());
    EXPECT_EQ(button.GetStatus(), STATUS_NORMAL);
}

// The first finger presses button 1 and the second one comes down elsewhere before either is
// lifted. The click stays with button 1 unless the second finger makes another button of the same
// dialog the active one, which then gets it alone. Buttons in two dialogs are clicked
// independently, and two fingers on one button give one click.
TEST_F(WindowTreeTest, ASecondFingerTakesNothingFromTheFirst)
{
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    screen->AddControl("Button", "2", "120,20,60,60", "", "0");
    Screen* beside = addScreen(3, "300,0,200,200", "320,20,60,60");
    const POINTF button{50, 50};
    const struct {
        const char* what;
        POINTF second;
        std::vector<int> clicked, clickedBeside;
    } cases[] = {
        {"on the dialog's free ground", {100, 150}, {1}, {}},
        {"beside all dialogs", {250, 100}, {1}, {}},
        {"on a button of another dialog", {350, 50}, {1}, {3}},
        {"on the same button", {30, 30}, {1}, {}},
        {"on another button, which is then the active one", {150, 50}, {2}, {}},
    };
    for (const auto& [what, second, clicked, clickedBeside] : cases) {
        for (const bool firstEndsFirst : {true, false}) {
            SCOPED_TRACE(what + std::string(firstEndsFirst ? "" : ", lifted first"));
            screen->clicked.clear();
            beside->clicked.clear();
            push(ga::input::TET_TOUCHES_BEGIN, button, button, 4);
            push(ga::input::TET_TOUCHES_BEGIN, second, second, 5);
            const std::pair<POINTF, int> ends[] = {{button, 4}, {second, 5}};
            // The flag serves as an index: true gives ends[0] and then ends[1], false the other
            // way round, so either finger is lifted first once.
            for (const auto& [point, finger] : {ends[!firstEndsFirst], ends[firstEndsFirst]})
                push(ga::input::TET_TOUCHES_END, point, point, finger);
            // Two presses and two releases take a frame each.
            for (int i = 0; i < 4; ++i)
                frame();
            EXPECT_EQ(screen->clicked, clicked);
            EXPECT_EQ(beside->clicked, clickedBeside);
            for (const int id : {1, 2})
                EXPECT_EQ(screen->Get<Control>(id).GetStatus(), STATUS_NORMAL) << id;
        }
    }
}

// Between press and release something takes the button away from the finger. The release must then
// give no click, and the button must not be left pushed.
TEST_F(WindowTreeTest, NothingStaysPressedThatLosesItsFinger)
{
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    Screen* other = addScreen(2, "300,0,200,200", "320,20,60,60");
    Control& button = screen->Get<Control>(1);
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"another dialog opens", [&] { other->Open(false); }},
        {"its dialog is hidden", [&] { screen->ShowWindow(false); }},
        {"it is disabled", [&] { button.Enable(false); }},
        {"it is hidden", [&] { button.ShowWindow(false); }},
    };
    for (const auto& [what, happens] : cases) {
        SCOPED_TRACE(what);
        push(ga::input::TET_TOUCHES_BEGIN, {50, 50}, {50, 50});
        frame();
        EXPECT_EQ(button.GetStatus(), STATUS_PUSHED);
        happens();
        push(ga::input::TET_TOUCHES_END, {50, 50}, {50, 50});
        frame();
        // Undoes what the row did before the status is read, so the check sees the button visible
        // and enabled, and the next row can press it again.
        screen->ShowWindow(true);
        button.ShowWindow(true);
        button.Enable(true);
        EXPECT_EQ(button.GetStatus(), STATUS_NORMAL);
        EXPECT_THAT(screen->clicked, IsEmpty());
    }
}

// The drag starts on free ground and goes by (10, -5), and the button moves along with its dialog.
// The second move of touch starts where the first ended, so it adds nothing.
TEST_F(WindowTreeTest, DragsAndResizesWindows)
{
    Screen* screen = addScreen(1, "100,100,200,200", "120,120,60,60", "HWS_DRAG|HWS_SIZE");
    touch({250, 250}, {260, 245});
    EXPECT_EQ(screen->GetRect(), (RECTF{110, 310, 95, 295}));
    EXPECT_EQ(screen->Get<Control>(1).GetRect(), (RECTF{130, 190, 115, 175}));
    // The edge is at 110 after the drag and the finger comes down at 109, so the edge can be taken
    // from just outside. The left side moves by 10 while the right one stays at 310.
    touch({109, 200}, {119, 200});  // the left edge
    EXPECT_EQ(screen->GetRect(), (RECTF{120, 310, 95, 295}));

    screen->SetIsCanMove(false);
    touch({250, 250}, {260, 245});
    EXPECT_EQ(screen->GetRect(), (RECTF{120, 310, 95, 295}));
}

// Both fingers come down first, then one event moves them together. Its touches are told apart by
// finger, and each goes to the window that its finger pressed, though just one of the windows can
// be the active one.
TEST_F(WindowTreeTest, EachFingerDragsItsOwnWindow)
{
    Screen* screens[] = {addScreen(1, "0,0,200,200", "20,20,60,60", "HWS_DRAG"),
                         addScreen(2, "300,0,200,200", "320,20,60,60", "HWS_DRAG")};
    const POINTF points[] = {{100, 150}, {400, 150}};
    ga::input::tagTouchesEvent moved;
    moved.eTouchEventType = ga::input::TET_TOUCHES_MOVE;
    moved.count = 2;
    // Presses the finger and fills its place in the shared move: from where it came down to 5
    // units further right.
    for (const int finger : {0, 1}) {
        const POINTF from = points[finger], to{from.x + 5, from.y};
        push(ga::input::TET_TOUCHES_BEGIN, from, from, finger);
        moved.touches[finger] = {finger, from, from, to};
    }
    ga::input::Manager::GetInstance().PushTouchesEvent(moved);
    for (int i = 0; i < 3; ++i)
        frame();
    EXPECT_EQ(screens[0]->GetRect().left, 5);
    EXPECT_EQ(screens[1]->GetRect().left, 305);
}

// The rear screen removes the front one from within the manager's own walk over the dialogs, which
// has to go on without it.
TEST_F(WindowTreeTest, MayChangeTheDialogsWhileInputIsHandled)
{
    Screen* rear = addScreen(1, "0,0,100,100", "0,0,10,10");
    Screen* front = addScreen(2, "100,0,100,100", "100,0,10,10");
    rear->onInput = [&] { manager_.RemoveDialog(front); };
    tap({50, 50});
    EXPECT_THAT(manager_.GetDialogList(), ElementsAre(rear));

    // The touch that it had taken goes on without it.
    push(ga::input::TET_TOUCHES_BEGIN, {50, 50}, {50, 50});
    frame();
    manager_.RemoveDialog(rear);
    tap({50, 50});
    EXPECT_EQ(manager_.GetHoverDialog(), nullptr);
}

TEST_F(WindowTreeTest, DrawsPicturesBehindAndTheActiveControlInFront)
{
    std::vector<int> drawn;
    // Writes its ID into the list instead of drawing, so the list shows the order of the calls. It
    // doesn't look at its own visibility, so leaving out hidden controls is up to the dialog.
    struct Drawing : Control {
        Drawing(std::vector<int>& drawn, int id, CONTROL_TYPE type) : Control(type), drawn_(drawn)
        {
            SetID(id);
            ShowWindow(true);
        }
        void Render() override { drawn_.push_back(GetID()); }
        std::vector<int>& drawn_;
    };
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    const auto add = [&](int id, CONTROL_TYPE type) {
        screen->AddControl(std::make_unique<Drawing>(drawn, id, type));
    };
    add(10, CONTROL_BUTTON);
    add(11, CONTROL_STATIC);
    add(12, CONTROL_IMAGE);
    add(13, CONTROL_GROUPBOX);
    add(14, CONTROL_CHECKBOX);
    screen->ActiveControl(10);
    frame();
    // Image and group box come before the rest, which keeps the order of adding: 11, then 14.
    // Button 10 was added first but is active and comes last. The screen's own button is no
    // Drawing and isn't listed.
    EXPECT_THAT(drawn, ElementsAre(12, 13, 11, 14, 10));

    screen->GetControl(11)->ShowWindow(false);
    screen->DeleteCtl(14);
    drawn.clear();
    frame();
    EXPECT_THAT(drawn, ElementsAre(12, 13, 10));
}

// Set 4 has no file and the ID 500 is not accepted although its file is good; both are left out
// and Create still succeeds. Set 3 counts as present even without its picture, which isn't written
// here.
TEST_F(WindowTreeTest, LeavesOutWhatTheConfigurationLacks)
{
    folder_.write("worldlanguagefiles/commonfiles/imageset/good.xml",
                  "<Set imagefile='a.png'><Frame><Image name='Normal'/></Frame></Set>");
    folder_.write("config.xml", R"(<Engine><UI><ImageSetAll><ImageSet ID="3" file="good.xml"/>
        <ImageSet ID="4" file="missing.xml"/><ImageSet ID="500" file="good.xml"/></ImageSetAll></UI></Engine>)");
    log_.clear();
    EXPECT_TRUE(manager_.Create("config.xml"));
    EXPECT_NE(manager_.GetImageSet(3), nullptr);
    EXPECT_EQ(manager_.GetImageSet(4), nullptr);
    EXPECT_EQ(manager_.GetImageSet(500), nullptr);
    EXPECT_EQ(manager_.GetTypeFont(8), nullptr);
    EXPECT_THAT(log_, Contains(HasSubstr("missing.xml] Failed!")));
}

// Registers itself for as long as it lives, so the code under test finds a keyboard during one
// test and none afterwards.
struct TestKeyboard : platform::Keyboard {
    TestKeyboard() { platform::setKeyboard(this); }
    ~TestKeyboard() override { platform::setKeyboard(nullptr); }
    void show(bool visible) override { open = visible; }
    bool isOpen() override { return open; }
    bool open = false;
};

// The type passed to Control is what marks it as an edit box. Typed text replaces the earlier one.
struct TextField : Control {
    TextField() : Control(CONTROL_EDITBOX) {}
    void OnInputingResult(std::string_view typed) override { text = typed; }
    std::string GetContentText() override { return text; }
    std::string text;
};

TEST_F(WindowTreeTest, OpensTheKeyboardForEditBoxes)
{
    TestKeyboard keyboard;
    Screen* screen = addScreen(1, "0,0,200,200", "20,20,60,60");
    auto& field = static_cast<TextField&>(screen->AddControl(std::make_unique<TextField>()));
    const RECTF rect{100, 200, 100, 130};
    field.SetRect(&rect);
    field.ShowWindow(true);

    tap({150, 110});
    // Stops the test here if no keyboard opened, as the listener used below might then be null.
    ASSERT_TRUE(keyboard.open);
    // Characters of one, three and four bytes in UTF-8 have to come through whole in both
    // directions.
    platform::textInputListener()->insertText("a中😀");
    EXPECT_EQ(field.text, "a中😀");
    EXPECT_EQ(platform::textInputListener()->contentText(), "a中😀");

    // A touch on the button takes the keyboard from the field: it closes and the listener is gone.
    tap({30, 30});
    EXPECT_FALSE(keyboard.open);
    EXPECT_EQ(platform::textInputListener(), nullptr);
}

// The rectangle is written as x, y, width, height and kept as left, right, bottom, top, so 10 and
// 100 give 10 to 110. Styles may be parted by | or ;, in either case, and DEFAULT adds no flag.
// Colours are read as hexadecimal or decimal numbers. The font ID is kept although there is no
// such font.
TEST_F(WindowTreeTest, ReadsWindowAttributes)
{
    Dialog dialog;
    ASSERT_TRUE(load(dialog, "attributes.xml", R"(<Any text-color="0xFF102030" text-color-gray="17"
        text-align-hori="center" text-align-vert="Top" text-scale="0.8" style="hws_visible|HWS_DRAG;DEFAULT"
        rect="10,20,100,50" fontID="2"/>)"));
    EXPECT_EQ(dialog.GetRect(), (RECTF{10, 110, 20, 70}));
    EXPECT_EQ(dialog.GetStyle(), HWS_VISIBLE | HWS_DRAG);
    EXPECT_EQ(dialog.GetTextColor(), 0xFF102030);
    EXPECT_EQ(dialog.GetGrayTextColor(), 17u);
    EXPECT_EQ(dialog.GetHorAlign(), ALIGN_HORI_CENTER);
    EXPECT_EQ(dialog.GetVerAlign(), ALIGN_VERT_CENTER);  // names are written in lower case
    EXPECT_FLOAT_EQ(dialog.GetTextScale(), 0.8f);
    EXPECT_EQ(dialog.GetFontID(), 2u);
}

// Widths of 3e9 don't fit into a 32-bit int, whose limit is about 2.1e9. Centring has to put the
// left edge at about minus half the width, so its sign is the opposite of the width's.
TEST_F(WindowTreeTest, CentresWhateverSizeScriptsGiveIt)
{
    Dialog dialog;
    for (const float width : {3e9f, -3e9f}) {
        const RECTF rect = {0, width, 0, 100};
        dialog.SetRect(&rect);
        dialog.Center(true, true);
        EXPECT_EQ(std::signbit(dialog.GetRect().left), width > 0);
    }
}

TEST_F(WindowTreeTest, KeepsThePlaceOfANegativeSize)
{
    // The right edge becomes 10 - 5 = 5 and lies left of the left one; the edges aren't swapped,
    // so the dialog stays at 10.
    EXPECT_EQ(addScreen(1, "10,20,-5,50", "0,0,1,1")->GetRect(), (RECTF{10, 5, 20, 70}));
}

// A fault within a layout costs just the part that it sits in: the good button behind it is still
// made, Create succeeds and one line tells of it. If the XML itself can't be parsed there is no
// layout, Create fails and two lines are logged.
TEST_F(WindowTreeTest, SurvivesBrokenLayouts)
{
    const std::string good = "<Button id='1' rect='0,0,10,10'/>";
    const struct {
        std::string xml;
        const char* logged;  // null when there is no layout at all
    } cases[] = {
        {"", nullptr},
        {"<Dialog rect='0,0,1,1'><Control>" + good, nullptr},
        {"<Dialog rect='0,0,1,1'><Control><ListView id='2'/>" + good + "</Control></Dialog>",
         "ga::ui: Create Control Type ListView error."},
        {"<Dialog rect='0,0,1,1'><Control><Button rect='0,0,1,1'/>" + good + "</Control></Dialog>", "no id"},
        {"<Dialog><Control>" + good + "</Control></Dialog>", "no valid rect"},
        {"<Dialog rect='0,0,1,1'><Control><Button id='2' rect='0x80000000,0,-5,99999999999'/>" + good +
             "</Control></Dialog>",
         "no valid rect"},
        {"<Dialog rect='0,0,1,1' fontID='8'><Control>" + good + "</Control></Dialog>",
         "ID:8 Font not found!"},
        {"<Dialog rect='0,0,1,1' imagesetID='499' image_rect='Frame'><Control>" + good +
             "</Control></Dialog>",
         "ID:499 ImageSet not found!"},
        {"<Dialog rect='0,0,1,1' style='HWS_VISBLE,'><Control>" + good + "</Control></Dialog>",
         "no valid style"},
    };
    for (const auto& [xml, logged] : cases) {
        SCOPED_TRACE(xml);
        // Added before it is loaded, so a dialog whose layout fails is in the manager like the
        // others and can be opened and touched.
        Screen* screen = static_cast<Screen*>(manager_.AddDialog(std::make_unique<Screen>()));
        EXPECT_EQ(load(*screen, "broken.xml", xml), logged != nullptr);
        EXPECT_EQ(screen->GetControl(1) != nullptr, logged != nullptr);

        // A screen uses its controls whatever came of them.
        Control& button = screen->Get<Control>(1);
        button.SetWindowText("text");
        EXPECT_EQ(&screen->Get<Control>(1), &button);
        screen->Open();
        tap({5, 5});
        EXPECT_EQ(button.TestClick(), false);

        // Besides the line that every file gets when it is opened.
        std::erase_if(log_, [](const std::string& line) {
            return line.find("broken.xml") == line.npos || line.ends_with("broken.xml");
        });
        if (logged)
            EXPECT_THAT(log_, ElementsAre(HasSubstr(logged)));
        else
            EXPECT_THAT(log_,
                        ElementsAre(HasSubstr(": no valid XML"), HasSubstr("Can't Load Template File")));
    }
}

}  // namespace
