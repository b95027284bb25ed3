/*
 * Calls CallNativeFunction with numeric codes and text arguments and checks both what it returns
 * and what it changes in shared objects. The first test watches the state of the version update
 * page, the second the texts and the pressed keys. Both objects the fixture uses are singletons,
 * so its destructor removes them for the next test. Commands from another thread take effect when
 * the posted tasks are run.
 */
#include "Classes/app/java_commands.h"

#include <thread>

#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/joypad.h"
#include "ga/language/language.h"
#include "platform/tasks.h"

using JavaCallNativeFun::CallNativeFunction;
using versionupdate::CVersionUpdatePage;

namespace {

struct JavaCommandsTest : testing::Test {
    // Runs tasks left over from earlier tests, so that they can't change what this test sees.
    JavaCommandsTest() { platform::runPostedTasks(); }
    ~JavaCommandsTest() override
    {
        CVersionUpdatePage::Destroy();
        GameManager::DestroyManager();
    }

    // Whether a command sends the player back to the login.
    static bool isSentBack(E_GAMESTATE state, int code, const char* text)
    {
        GameManager::GetInstance()->SetGameState(state);
        // Set to something other than E_LOGIN before the command, so that finding E_LOGIN
        // afterwards proves the command did it.
        CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_GAMESERVER);
        EXPECT_EQ(CallNativeFunction(code, text), "");
        return CVersionUpdatePage::GetInstance()->GetState() == versionupdate::E_LOGIN;
    }
};

TEST_F(JavaCommandsTest, SendThePlayerBackUnlessAnotherProviderLetHimIn)
{
    constexpr const char* kToken = R"({"code": 1, "token": "t", "platform": "p"})";
    // The order matters, because a token stays in force from step to step. After kToken, one "5"
    // in E_VERSIONUPDATE is let through and the next is sent back; "0x6" also uses the token up.
    const struct {
        E_GAMESTATE state;
        int code;
        const char* text;
        bool isSentBack;
    } steps[] = {
        {E_MAINLOOP, 1, "1", true},
        {E_MAINLOOP, 1, "2", false},
        {E_MAINLOOP, 1, "5", false},
        {E_VERSIONUPDATE, 1, "5", true},
        {E_VERSIONUPDATE, 0, kToken, false},
        {E_MAINLOOP, 1, "5", false},
        {E_VERSIONUPDATE, 1, "5", false},
        {E_VERSIONUPDATE, 1, "5", true},
        {E_VERSIONUPDATE, 0, kToken, false},
        {E_MAINLOOP, 1, "0x6", true},
        {E_VERSIONUPDATE, 1, "5", true},
        {E_MAINLOOP, 0, R"({"code": 2})", true},
        {E_MAINLOOP, 0, R"({"code": 1})", false},
        {E_MAINLOOP, 0, "no JSON", false},
        {E_MAINLOOP, 2, "1", false},
    };
    for (const auto& step : steps)
        EXPECT_EQ(isSentBack(step.state, step.code, step.text), step.isSentBack)
            << &step - steps << ": " << step.code << " " << step.text;
}

TEST_F(JavaCommandsTest, AnswerQuestionsAtOnceAndLeaveTheRestToTheNextFrame)
{
    EXPECT_EQ(CallNativeFunction(25, "16"), "") << "before there are texts";
    ga::language::Init(false);
    ga::language::ParseLineString("16,sixteen");
    std::thread([] {
        EXPECT_EQ(CallNativeFunction(25, "0x10"), "sixteen");
        EXPECT_EQ(CallNativeFunction(21, ""), "0");
        // Of these three, the first presses key 6, the second has no keycode and presses key 0,
        // and the third has no eventtype and presses nothing.
        CallNativeFunction(20, R"({"eventtype": 0, "keycode": 6})");
        CallNativeFunction(20, R"({"eventtype": 0})");
        CallNativeFunction(20, R"({"keycode": 7})");
    }).join();
    EXPECT_FALSE(joypad::IsKeyDown(6));
    platform::runPostedTasks();
    EXPECT_TRUE(joypad::IsKeyDown(6));
    EXPECT_TRUE(joypad::IsKeyDown(0));
    EXPECT_FALSE(joypad::IsKeyDown(7));
    // On this thread the release shows at once, without running the tasks again.
    CallNativeFunction(20, R"({"eventtype": 1, "keycode": 6})");
    EXPECT_FALSE(joypad::IsKeyDown(6));
    ga::language::Destroy();
}

}  // namespace
