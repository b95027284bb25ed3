// The dialogs that every screen uses, played by touch tracks. Their pictures are in build/dialogs.
#include "Classes/screens/pages.h"
#include "Classes/session/application.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/notices.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/language/language.h"
#include "ga/ui/manager.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/loop.h"
#include "tests/support/gl_surface.h"

using ga::ui::Manager;

namespace {

// Fills the whole 1136 by 640 surface with a map picture, so that the screenshots show a dialog
// over a background.
struct Backdrop : ga::ui::Dialog {
    void Render() override { ga::graphics::RenderTexture(0, 0, 1136, 640, 0xFFFFFFFF, texture); }
    unsigned texture = ga::graphics::CreateTexture("interfacetexture/map_1.jpg");
};

class DialogsTest : public GlTest {
protected:
    DialogsTest() : GlTest(1136, 640)
    {
        // Both folders are set before anything is loaded, because the engine configuration below
        // is named by a relative path.
        platform::files::setWritablePath(SOURCE_DIR "/build/dialogs/");
        platform::files::setPackagedResources(SOURCE_DIR "/sample/");
        platform::install(std::make_unique<CGameApplication>());
        EXPECT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
        ga::language::Init(false);
        EXPECT_TRUE(Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
        game_.SetGameState(E_MAINLOOP);
        game_.m_pInterface = &pages_;
        // Each call of init that returns false hands back one page it has made, and the loop ends
        // when it returns true. A page must stay hidden until somebody opens it.
        for (ga::ui::Dialog* made; !pages_.init(made);)
            EXPECT_FALSE(made->IsVisible());
        Manager::GetInstance()->AddDialog(std::make_unique<Backdrop>())->ShowWindow(true);
    }
    ~DialogsTest() override
    {
        // The manager is a singleton and outlives this fixture, while pages_ is destroyed right
        // after this body. The pointer is cleared first so that it doesn't dangle.
        game_.m_pInterface = nullptr;
        platform::end();
    }

    // Parses the whole text first, so a misspelt track fails before a single frame runs. Then it
    // runs frames until the track has finished and reports the error it stopped with, if it has
    // one.
    void play(const std::string& text)
    {
        std::string error;
        auto track = host::Track::parse(text, error);
        ASSERT_TRUE(track) << error;
        while (!track->isFinished())
            runner_.frame(&*track);
        EXPECT_EQ(track->error(), "");
    }

    CInterface pages_;
    GameManager& game_ = *GameManager::GetInstance();
    host::DesktopKeyboard keyboard_;
    // Declared after keyboard_, because it is built from it and members are constructed in the
    // order of their declaration.
    host::Runner runner_{*surface_, keyboard_, true};
};

constexpr const char* kYes = "tap 413 217\n";
constexpr const char* kNo = "tap 723 217\n";

TEST_F(DialogsTest, AnswersOfAMessageBoxOpenTheNext)
{
    // Static, so that the lambdas below can write to it without a capture. It keeps its value when
    // the test is repeated in one process, hence the reset.
    static int bought;
    bought = 0;
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    const auto buy = [](void* count) { bought = *static_cast<int*>(count); };
    // Runs as the yes callback of the box and opens that same page again from within. The pointer
    // it was given is handed on as the parameter of the second question, so the 40 travels through
    // both boxes.
    const auto askAgain = [](void* count) {
        CMsgBoxPage& next = *GetPage<CMsgBoxPage>();
        next.Open("真的要买下整条街的花灯吗？", EMSG_YESNO, [](void* sure) { bought = *static_cast<int*>(sure); }, nullptr);
        next.SetParamYes(count, sizeof(int));
    };
    box.Open("花灯铺的老板想把剩下的灯都卖给你。", EMSG_YESNO, askAgain, buy);
    const int all = 40, none = -1;
    box.SetParamYes(&all, sizeof all);
    box.SetParamNo(&none, sizeof none);
    play("wait 100\nshot build/dialogs/box.png\n");
    play(kYes);
    // The first answer has closed one question and opened the next on the same page, so the box
    // still shows.
    EXPECT_TRUE(box.IsVisible());
    play("wait 100\nshot build/dialogs/second-box.png\n");
    play(kYes);
    EXPECT_FALSE(box.IsVisible());
    EXPECT_EQ(bought, all);

    // The count is still 40 from the first round, so -1 can only come from the no callback.
    box.Open("花灯铺的老板想把剩下的灯都卖给你。", EMSG_YESNO, askAgain, buy);
    box.SetParamNo(&none, sizeof none);
    play(kNo);
    EXPECT_FALSE(box.IsVisible());
    EXPECT_EQ(bought, none);
}

}  // namespace
