// A page with every kind of control, played by touch tracks. Its pictures are in build/gallery.
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/input/input.h"
#include "ga/language/language.h"
#include "ga/model/manager.h"
#include "ga/ui/button.h"
#include "ga/ui/check_box.h"
#include "ga/ui/combo_box.h"
#include "ga/ui/dialog.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/icons.h"
#include "ga/ui/list_box.h"
#include "ga/ui/list_edit_box.h"
#include "ga/ui/manager.h"
#include "ga/ui/model_on_ui.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/static.h"
#include "ga/ui/tree_view.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/view.h"
#include "platform/loop.h"
#include "tests/support/full_disk.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

// The numbers of the controls in gallerypage.xml, which have to agree with that file. TAB is the
// first of three in a row, so 21 and 22 are taken as well.
enum PageControl {
    CLOSE = 4,
    NAME = 12,
    PLACE = 13,
    FIGURE = 16,
    TAB = 20,
    GOODS = 23,
    TALES = 24,
    NOTES = 25,
    MUSIC = 32,
    SOUND = 34,
    COMPANY = 35,
    QUIET = 36,
    SMOOTH = 37,
    SPLENDID = 38,
    TAKE = 44,
    RESET = 45,
    EXPEL = 46
};

// A control of the prompt, whose numbers are apart from those of the page.
constexpr unsigned REASON = 5;

// Asks before something is done.
class Prompt : public Dialog {
public:
    bool Create(const char* file) override
    {
        const bool loaded = Dialog::Create(file);
        // The controls come from the file, so the text can go in only after Dialog::Create.
        Get<ListEditBox>(REASON).InsertText(ga::language::GetStringByID(199037));
        return loaded;
    }

    void HandleInput() override
    {
        // Either button only closes the prompt, as there is nothing here that could be done.
        if (Get<Button>(3).TestClick() || Get<Button>(4).TestClick())
            Close();
    }

    void Render() override
    {
        // This picture fills the whole screen and has to come before the controls, which are drawn
        // over it.
        Static::DrawImageBegin(0);
        Static::DrawImage({0, 1136, 0, 640}, "StaticNormal9");
        Static::DrawImageEnd();
        Dialog::Render();
    }
};

class Page : public Dialog {
public:
    // The prompt is kept by reference, so it has to exist before the page and as long as the page
    // uses it.
    explicit Page(Dialog& prompt) : prompt_(prompt) {}

    bool Create(const char* file) override
    {
        const bool loaded = Dialog::Create(file);
        // The pieces of the picture are looked up once here, and drawTabs() then draws by their
        // numbers in each frame.
        Button::QueryStyleImageRectIndex(0, "ButtonNormal2", tabPieces_);
        // 7 notes of 52 are 364 high and 206 of that can be seen, so 158 are left to scroll.
        Get<Scrollbar>(NOTES).SetMaxPos(kNotes * kNoteHeight - static_cast<int>(kNotesRect.Height()));
        for (const PageControl slider : {MUSIC, SOUND}) {
            Get<Scrollbar>(slider).SetMaxPos(kLoudest);
            // AnswersTouches reckons from these two positions.
            Get<Scrollbar>(slider).SetPos(slider == MUSIC ? 150 : 60);
        }
        Get<CheckBox>(COMPANY).SetCheck(true);
        Get<CheckBox>(SPLENDID).SetCheck(true);
        Get<CheckBox>(QUIET).Enable(false);
        Get<Button>(RESET).Enable(false);
        fillLists();
        return loaded;
    }

    void HandleInput() override
    {
        for (int tab = 0; tab < kTabs; ++tab) {
            // Asks each button in each frame. The chosen tab only changes how the buttons look.
            if (Get<Button>(TAB + tab).TestClick())
                chosenTab_ = tab;
        }
        // The two boxes exclude each other. A tapped box changes itself, so only the other one has
        // to be cleared.
        if (Get<CheckBox>(SMOOTH).TestClick())
            Get<CheckBox>(SPLENDID).SetCheck(false);
        if (Get<CheckBox>(SPLENDID).TestClick())
            Get<CheckBox>(SMOOTH).SetCheck(false);
        if (Get<Button>(EXPEL).TestClick())
            prompt_.Open();
        if (Get<Button>(CLOSE).TestClick())
            Close();
    }

    // The order is from back to front: the controls come last and so lie over the tabs, the notes
    // and the face.
    void Render() override
    {
        DrawBackGround();
        drawTabs();
        drawNotes();
        drawFace();
        DrawControl();
    }

private:
    static constexpr int kTabs = 3;
    static constexpr int kLoudest = 196;
    static constexpr int kCoin = 30;
    static constexpr int kNotes = 7;
    static constexpr int kNoteHeight = 52;
    // Left, right, lower and upper edge, with y upward.
    static constexpr RECTF kNotesRect = {566, 736, 46, 252};

    void fillLists()
    {
        const auto text = ga::language::GetStringByID;
        Get<EditBox>(NAME).InsertText(text(199014));
        // The number of the text also goes along with the item as its data.
        for (int place = 199015; place <= 199020; ++place)
            Get<ComboBox>(PLACE).InsertItem(text(place), place);

        constexpr unsigned kQualities[] = {0xFFE8DCC4, 0xFF80D0B0, 0xFF80A8F0};
        auto& goods = Get<ListBox>(GOODS);
        goods.SetLineSpacing(34);
        // The remainder picks the colour in turn. It is 2 for 199025, so the first item has the
        // last colour.
        for (int thing = 199025; thing <= 199036; ++thing)
            goods.InsertItem(text(thing), thing, kQualities[thing % 3]);

        auto& tales = Get<TreeView>(TALES);
        tales.SetLineSpacing(9);
        // InsertItem returns the new item, which serves as the parent of others; null stands for
        // the top level.
        TreeView::Item* city = tales.InsertItem(nullptr, text(199022));
        TreeView::Item* market = tales.InsertItem(city, text(199023));
        tales.InsertItem(market, text(199027), kCoin);
        tales.InsertItem(market, text(199035));
        tales.InsertItem(city, text(199018));
        tales.InsertItem(nullptr, text(199024));
        // Only the city is opened. The market stays folded, and TakesChoices unfolds it by touch.
        tales.Expand(city, true);
    }

    void drawTabs()
    {
        Button::DrawImageBegin(0);
        for (int tab = 0; tab < kTabs; ++tab)
            Button::DrawImage(Get<Button>(TAB + tab).GetRect(), tabPieces_,
                              tab == chosenTab_ ? STATUS_PUSHED : STATUS_NORMAL);
        Button::DrawImageEnd();
    }

    void drawNotes()
    {
        constexpr int kFirstText = 60004;
        constexpr TextLook kLook = {.colour = 0xFFE8DCC4,
                                    .scale = 0.8f,
                                    .horAlign = ALIGN_HORI_CENTER,
                                    .verAlign = ALIGN_VERT_CENTER};
        // Within the clip rectangle positions count from its own lower left corner, which is why
        // the rows start at 0.
        ga::graphics::BeginClipRectRender(&kNotesRect, 0);
        // The upper edge of the first note. It is at 206 when nothing is scrolled, and scrolling
        // moves the notes upward. At the end, with 158, the last note has its upper edge at 364 -
        // 6 * 52 = 52 and just fits.
        float upper = kNotesRect.Height() + static_cast<float>(Get<Scrollbar>(NOTES).GetPos());
        for (int note = 0; note < kNotes; ++note, upper -= kNoteHeight) {
            // The 2 leaves a gap between the rows.
            const RECTF row = {0, kNotesRect.Width(), upper - kNoteHeight + 2, upper};
            Static::DrawImageBegin(0);
            Static::DrawImage(row, note == 1 ? "StaticNormal7" : "StaticNormal6");
            Static::DrawImageEnd();
            notes_[note].Draw(Manager::GetInstance()->GetTypeFont(0),
                              ga::language::GetStringByID(kFirstText + note), kLook, row);
        }
        // Without this the clipping would also apply to what is drawn next.
        ga::graphics::EndClipRectRender();
    }

    void drawFace()
    {
        constexpr unsigned kFaces = 62;
        DrawIcon({86, 182, 412, 508}, kFaces, 0, {});
    }

    // Owned by the manager, like the page itself.
    Dialog& prompt_;
    uint16_t tabPieces_[Button::kPieces] = {};
    int chosenTab_ = 0;
    Label notes_[kNotes];
};

class Gallery : public platform::App {
public:
    bool launch() override
    {
        using namespace platform;
        // Dialogs and touches use these units with y upward, whatever the size of the surface is.
        gl::view().setDesignResolution({1136, 640});
        gl::selectMatrix(gl::MatrixMode::Projection);
        gl::loadMatrix(gl::orthographic(0, 1136, 0, 640, -1024, 1024));
        // The model view matrix stays selected for the drawing that follows.
        gl::selectMatrix(gl::MatrixMode::ModelView);
        ga::graphics::Init("EngineConfig/engine_config.xml");
        ga::language::Init(false);
        Manager& manager = *Manager::GetInstance();
        if (!manager.Create("EngineConfig/engine_config.xml"))
            return false;
        ga::model::Manager::GetInstance()->Create();
        backdrop_ = ga::graphics::CreateTexture("interfacetexture/bj.png");
        // The prompt is added first, because the page takes a reference to it. Both files are
        // loaded only after both dialogs exist.
        prompt = manager.AddDialog(std::make_unique<Prompt>());
        page = manager.AddDialog(std::make_unique<Page>(*prompt));
        return prompt->Create("galleryprompt.xml") && page->Create("gallerypage.xml");
    }

    void frame() override
    {
        ga::graphics::ClearColor(0, 0, 0, 1);
        ga::graphics::RenderTexture(0, 0, 1136, 640, 0xFFFFFFFF, backdrop_);
        // Input is brought up to date before the dialogs handle it, and they draw after that, so a
        // touch shows in the same frame.
        ga::input::Manager::GetInstance().Update();
        Manager::GetInstance()->HandleInput();
        Manager::GetInstance()->Render();
    }

    void exit() override
    {
        // The dialogs go first, while the models and the graphics that they use still exist.
        Manager::GetInstance()->Destroy();
        ga::model::Manager::GetInstance()->Destroy();
        ga::graphics::Destroy();
    }

    void touches(platform::TouchPhase phase, std::span<const platform::Touch> touches) override
    {
        using namespace ga::input;
        // Indexed by the value of the phase, so the order has to be that of TouchPhase.
        constexpr TouchEventType kTypes[] = {TET_TOUCHES_BEGIN, TET_TOUCHES_MOVE, TET_TOUCHES_END,
                                             TET_TOUCHES_CANCEL};
        tagTouchesEvent event;
        event.eTouchEventType = kTypes[static_cast<int>(phase)];
        event.count = 1;
        // Only the first touch is passed on, so there has to be at least one.
        event.touches[0] = touches[0];
        ga::input::Manager::GetInstance().PushTouchesEvent(event);
    }

    void keyDown(int code) override
    {
        // The state serves those who ask whether a key is held, and the call below tells the
        // dialogs of this one press.
        ga::input::Manager::GetInstance().SetKeyState(code, true);
        Manager::GetInstance()->OnKeyDown(code);
    }
    void keyUp(int code) override { ga::input::Manager::GetInstance().SetKeyState(code, false); }

    // The manager owns both dialogs. They are public for the tests and must not be used after
    // exit().
    Dialog* prompt = nullptr;
    Dialog* page = nullptr;

private:
    unsigned backdrop_ = 0;
};

// The smallest rectangle around all pixels that differ, y upward.
RECTF changes(const platform::gl::Image& before, const platform::gl::Image& after)
{
    // Starts inside out, so that the first differing pixel sets all four edges. Equal pictures
    // leave it that way, with the left edge beyond the right one.
    RECTF area = {float(before.width), 0, float(before.height), 0};
    for (int i = 0; i < before.width * before.height; ++i) {
        // A pixel has four bytes. Both pictures need the same size, as only that of the first is
        // asked for.
        if (std::equal(&before.pixels[i * 4], &before.pixels[i * 4] + 4, &after.pixels[i * 4]))
            continue;
        // The rows run from the top: in a picture 640 high, row 0 becomes y 639. The 1 added below
        // puts the right and upper edge behind the last pixel, so the upper edge is then 640.
        const float x = i % before.width, y = before.height - 1 - i / before.width;
        area = {std::min(area.left, x), std::max(area.right, x + 1), std::min(area.top, y),
                std::max(area.bottom, y + 1)};
    }
    return area;
}

constexpr int kSettingsLeft = 760;

class GalleryTest : public GlTest {
protected:
    GalleryTest() : GlTest(1136, 640)
    {
        // The folders are set before the app is installed, because its launch() loads files from
        // them.
        platform::files::setWritablePath(sourcePath("build/gallery/"));
        platform::files::setPackagedResources(sourcePath("sample/"));
        auto app = std::make_unique<Gallery>();
        // The pointer is taken before the app is moved away. From then on the platform owns it.
        gallery_ = app.get();
        platform::install(std::move(app));
        platform::setKeyboard(&keyboard_);
        EXPECT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
    }
    ~GalleryTest() override
    {
        // The app ends before the keyboard is taken away, and both happen while keyboard_ still
        // exists.
        platform::end();
        platform::setKeyboard(nullptr);
    }

    // Leaves a picture of the end when it is given a name.
    void play(const std::string& text, const std::string& picture = "")
    {
        std::string error;
        // A text that can't be parsed ends play() here, and its test goes on with a failure noted.
        auto track = host::Track::parse(text, error);
        ASSERT_TRUE(track) << error;
        host::Runner runner(*surface_, keyboard_, true);
        while (!track->isFinished())
            runner.frame(&*track);
        runner.frame(nullptr);  // takes the last touch
        EXPECT_EQ(track->error(), "");
        // The path is given in full, so the pictures stay together even when a test has changed
        // the writable folder.
        if (!picture.empty())
            platform::files::write(sourcePath("build/gallery/") + picture + ".png",
                                   platform::gl::encodePng(screen(), false));
    }

    platform::gl::Image screen(int left = 0)
    {
        // Taking a picture runs one more frame, so what was just changed is in it.
        platform::runFrame();
        return platform::gl::readPixels(left, 0, 1136 - left, 640);
    }
    // The right part of the page. At the left a wheel always turns.
    platform::gl::Image settings() { return screen(kSettingsLeft); }

    template <class T>
    T& get(unsigned control)
    {
        // Looks in the page only; the prompt has its own controls.
        return gallery_->page->Get<T>(control);
    }

    // Used by the platform and by each runner, so it has to outlive them.
    host::DesktopKeyboard keyboard_;
    Gallery* gallery_;
};

TEST_F(GalleryTest, AnswersTouches)
{
    play("wait 300", "open");
    // The finger is still down when play() returns, and the next track starts by lifting it.
    play("down 900 163 \n wait 200", "pressed");
    EXPECT_EQ(get<Button>(TAKE).GetStatus(), STATUS_PUSHED);

    play(R"(
        up
        drag 1015 504 950 504 200
        drag 746 240 746 160 200
        tap 800 374
        tap 690 510
        down 918 464
        move 1000 470
        wait 100
    )",
         "moved");
    // A slider moves by as much as the finger: from 1015 to 950 is 65 less, and from 918 to 1000
    // is 82 more. The second finger is still down, 6 higher than it started, which doesn't matter.
    EXPECT_EQ(get<Scrollbar>(MUSIC).GetPos(), 150 - 65);
    EXPECT_EQ(get<Scrollbar>(SOUND).GetPos(), 60 + 82);
    // The finger went down by 80, from 240 to 160.
    EXPECT_EQ(get<Scrollbar>(NOTES).GetPos(), 80);
    EXPECT_TRUE(get<CheckBox>(SMOOTH).GetCheck());
    EXPECT_FALSE(get<CheckBox>(SPLENDID).GetCheck());

    // The page can't be closed while the prompt is open.
    play(R"(
        up
        tap 990 96
        wait 100
        tap 1060 576
        down 460 258
        wait 100
    )",
         "prompt");
    // The prompt's button is held but not yet released, and only the release counts as a click.
    EXPECT_TRUE(gallery_->prompt->IsVisible());
    // The tap at 1060 576 meant the page's close button, which must not have heard of it.
    EXPECT_TRUE(gallery_->page->IsVisible());
    play("move 460 258 \n up \n wait 100");
    EXPECT_FALSE(gallery_->prompt->IsVisible());
}

TEST_F(GalleryTest, GrowsPressedButtons)
{
    const auto before = settings();
    play("down 990 96");
    // From 930 to 1058 and from 74 to 122, a twentieth more on each side, less the clear edge of the picture.
    EXPECT_EQ(changes(before, settings()), RECTF(925 - kSettingsLeft, 1064 - kSettingsLeft, 72, 123));
    // The finger leaves the button before it is lifted, so there is no click and the prompt stays
    // closed. The button has to shrink back to exactly the same pixels.
    play("move 800 300\nup");
    EXPECT_EQ(settings().pixels, before.pixels);
}

TEST_F(GalleryTest, LooksTheSameAfterTheSurfaceWasLost)
{
    // The left part is left out, because its moving wheel would differ between the two pictures.
    const auto before = settings();
    // Whatever lived on the surface has to be made again, and a single pixel that comes back wrong
    // would fail the test.
    play("lose-surface");
    EXPECT_EQ(settings().pixels, before.pixels);
}

// A key with those that the layout editor wants held down for it.
std::string editorKey(char key)
{
    std::string track = "key 160 down\nkey 162 down\nkey 164 down\n";
    // to_string takes the character as a number, so 'O' becomes 79, the key code that the track
    // wants.
    track += "key " + std::to_string(key) + " down\nkey " + std::to_string(key) + " up\n";
    return track + "key 160 up\nkey 162 up\nkey 164 up\n";
}

TEST_F(GalleryTest, SavesWhatWasEdited)
{
    // The edited page is saved here and not among the pictures in the source tree.
    const TempFolder folder;
    platform::files::setWritablePath(folder.path());
    // The download folder comes first, so that the saved page is found before the packaged one
    // when it is loaded again.
    platform::files::setSearchPaths({platform::files::downloadFolder(), platform::files::packagedRoot()});
    // These are copies from before the editing, from which the expected places are reckoned.
    RECTF button = get<Button>(TAKE).GetRect();
    RECTF figure = get<ModelOnUI>(FIGURE).GetRect();
    RECTF choice = get<CheckBox>(SMOOTH).GetRect();

    // One is dragged; one gets a new left edge and is nudged upward, and then, in lock mode, another one is
    // put above it.
    play(editorKey('O') + R"(
        drag 900 163 887 173 100
        drag 212 440 202 440 100
        key 38 down
        key 38 down
        key 76 down
        tap 800 374
        key 88 down
        wait 100
    )",
         "edited");
    // From 900 163 to 887 173 is 13 to the left and 10 upward, and the size stays.
    button = {button.left - 13, button.right - 13, button.top + 10, button.bottom + 10};
    // Only the left edge follows the drag by 10, so the figure gets wider. The two presses of key
    // 38 then move it up by 1 each.
    figure = {figure.left - 10, figure.right, figure.top + 2, figure.bottom + 2};
    // The box takes over the left edge of the figure and keeps its own width and height.
    choice = {figure.left, figure.left + choice.Width(), choice.top, choice.bottom};
    EXPECT_EQ(get<Button>(TAKE).GetRect(), button);
    EXPECT_EQ(get<ModelOnUI>(FIGURE).GetRect(), figure);
    EXPECT_EQ(get<CheckBox>(SMOOTH).GetRect(), choice);
    // Dragging a button in the editor must not leave a click behind.
    EXPECT_FALSE(get<Button>(TAKE).TestClick());

    play(editorKey('P'));
    const std::string file = "morel/" + gallery_->page->GetTemplateName();
    const std::string saved = folder.read(file);
    // A plain dialog is enough to read the places back from the file.
    Dialog again;
    ASSERT_TRUE(again.Create("gallerypage.xml"));
    EXPECT_EQ(again.Get<Button>(TAKE).GetRect(), button);
    // What wasn't edited has to survive the saving as well.
    EXPECT_EQ(again.Get<Button>(TAKE).GetParticleFile(), "particles_effect/dianji.plist");
    // Saving what was just loaded must give the same bytes, or the file would change with each
    // round.
    EXPECT_TRUE(again.UpdateTemplate());
    EXPECT_EQ(folder.read(file), saved);

    // While this exists writing fails, and the failed saving must leave the old file whole.
    const FullDisk full;
    EXPECT_FALSE(gallery_->page->UpdateTemplate());
    EXPECT_EQ(folder.read(file), saved);
}

TEST_F(GalleryTest, TakesTexts)
{
    EditBox& name = get<EditBox>(NAME);
    // Removes the name that fillLists() put in, so that only typed text is compared.
    name.Clear();
    play("tap 200 360\ntype a中😀\nwait 600", "typed");
    EXPECT_EQ(name.GetEditTextUTF8(), "a中😀");
    // One press removes the whole emoji, though it takes two UTF-16 units.
    play("key 8 down");
    EXPECT_EQ(name.GetEditTextUTF8(), "a中");
    // After the back key and another tap, typing goes on behind the text that is there.
    play("key back\ntap 200 360\ntype !");
    EXPECT_EQ(name.GetEditTextUTF8(), "a中!");
    // Set while the box is being typed into, so it has to stop both new text and the deleting key.
    name.SetReadOnly(true);
    play("type ?\nkey 8 down");
    EXPECT_EQ(name.GetEditTextUTF8(), "a中!");
}

TEST_F(GalleryTest, TakesChoices)
{
    ComboBox& place = get<ComboBox>(PLACE);
    play("tap 200 310\nwait 100", "opened");
    play("tap 200 405");
    EXPECT_FALSE(place.isOpen());
    // Items count from 0, so this is the fourth of six.
    EXPECT_EQ(place.GetSelItem(), 3);
    play("tap 200 310\ntap 200 336");
    EXPECT_EQ(place.GetSelItem(), 5) << "the nearest to the room that is left";
    // The last one of a list that must be scrolled.
    place.SetListMax(2);
    play("tap 200 310\ndrag 310 380 310 300 100\ntap 200 355");
    EXPECT_EQ(place.GetSelItem(), 5);
    place.Clear();
    // After clearing, the numbers start again at 0, and a choice or scroll position from the long
    // list must not linger.
    place.InsertItem("?");
    play("tap 200 310\ntap 200 355");
    EXPECT_EQ(place.GetSelItem(), 0);

    ListBox& goods = get<ListBox>(GOODS);
    play("drag 737 360 737 300 100\ntap 450 287", "scrolled");
    // The last of twelve, which is only within reach after scrolling.
    EXPECT_EQ(goods.GetSelItem(), 11);
    // The list is still scrolled to its end here, and its only new item must appear at the top all
    // the same.
    goods.DeleteAllItem();
    goods.InsertItem("?");
    // This is 170 below the first row, five rows of 34, where there is no item now.
    play("tap 450 287");
    EXPECT_EQ(goods.GetSelItem(), -1);
    play("tap 450 457");
    EXPECT_EQ(goods.GetSelItem(), 0);

    // The market's button, then what it holds.
    TreeView& tales = get<TreeView>(TALES);
    play("tap 415 202\ntap 480 174", "unfolded");
    // Ends the test here if nothing is chosen, as the next line reads from the item.
    ASSERT_NE(tales.GetSelItem(), nullptr);
    // The icon is kCoin, which only the first item below the market has.
    EXPECT_EQ(tales.GetSelItem()->icon, 30);
}

}  // namespace
