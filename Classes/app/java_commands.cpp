/*
 * Takes numbered commands with a text from Java and passes them to the pages, the pad and the UI.
 * Two questions are answered at once on the calling thread. The rest are found in a table and run
 * on the render thread, directly or as a posted task. Logins share one flag, which tells a later
 * account event whether another provider has already let the player in.
 */
#include "Classes/app/java_commands.h"

#include <utility>

#include "Classes/data/json.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/waitingpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/ui/manager.h"
#include "platform/tasks.h"

namespace {

enum Text {
    kLoginFailed = 46,
    kPaid = 100084,
    kNotPaid = 192006,
    kFirstAccountNotice = 180457,  // three more follow
};

// Another login provider has let the player in, so the channel's SDK need not send him back.
bool g_bRetToken = false;

// What lets the player in; null when the provider refused him.
const char* tokenOf(const Json& answer)
{
    return answer["code"].number() == 1 ? answer["token"].text(nullptr) : nullptr;
}

// Commands

void takeToken(const std::string& text)
{
    // A text that can't be parsed does nothing, and neither does a code of 1 without a token. Any
    // other code leads back to the login with a notice.
    const Json answer = Json::parse(text);
    if (const char* token = tokenOf(answer)) {
        // Set before the page hears of the token, so the flag already holds while the page acts on
        // it.
        g_bRetToken = true;
        const char* platform = answer["platform"].text();
        CallPage(&CQuvLandPage::OnThreePartyReturnToken, platform, token);
    } else if (answer && answer["code"].number() != 1) {
        BackLogin();
        TNotify(kLoginFailed, "");
    }
}

void accountEvent(const std::string& text)
{
    const int event = ga::math::str2int32(text.c_str());
    switch (event) {
        case 1:
            BackLogin();
            [[fallthrough]];
        case 2:
        case 3:
        case 4:
            // The notices lie in a row: event 3 shows 180457 + 3 - 1 = 180459.
            TNotify(kFirstAccountNotice + event - 1, "");
            break;
        case 5:
            // The flag spares the player one return and is used up by it. In other game states the
            // second half isn't evaluated, so the flag stays as it was.
            if (GetGameState() == E_VERSIONUPDATE && !std::exchange(g_bRetToken, false))
                BackLogin();
            break;
        case 6:
            // Unlike event 5 this leads back in any state, and an earlier token no longer counts.
            g_bRetToken = false;
            BackLogin();
            break;
        default:
            break;
    }
}

void exitApp(const std::string&)
{
    OnUcExitAppSuc();
}

void takeFaceBookToken(const std::string& text)
{
    const Json answer = Json::parse(text);
    if (const char* token = tokenOf(answer)) {
        CallPage(&CQuvLandPage::OnFaceBookLoginReturn, token);
    } else if (text.find("\"token\"") == text.npos) {  // which is nobody's to read, even damaged
        TNotify3(text.c_str(), "");
    }
}

void takeGoogleToken(const std::string& text)
{
    const Json answer = Json::parse(text);
    if (const char* token = tokenOf(answer))
        CallPage(&CQuvLandPage::OnGoogleLoginReturn, token);
}

void takeTaiWanAnswer(const std::string& text)
{
    CallPage(&CQuvLandPage::OnTaiWanLoginReturn, text.c_str());
}

void pressKey(const std::string& text)
{
    const Json event = Json::parse(text);
    // Without a type the event is -1, neither a press nor a release.
    const int type = event["eventtype"].number(-1);
    const int key = event["keycode"].number();
    if (type == 0)
        joypad::OnKeyDown(key);
    else if (type == 1)
        joypad::OnKeyUp(key);
}

void keyboardClosed(const std::string&)
{
    ga::ui::Manager::GetInstance()->OnImeClose();
}

void typeText(const std::string& text)
{
    ga::ui::Manager::GetInstance()->insertText(text);
}

void beginPayment(const std::string&)
{
    OpenPage<CWaitingPage>(nullptr, 0);
}

void endPayment(const std::string& text)
{
    CWaitingPage* page = GetPage<CWaitingPage>();
    if (!page)
        return;
    if (page->IsVisible())
        page->Close();
    // An empty text closes the waiting page and says nothing; "1" means paid, and anything else
    // not paid. If the page was never made, no notice appears either.
    if (!text.empty())
        TNotify(text == "1" ? kPaid : kNotPaid);
}

// Codes that aren't listed here or asked below are ignored and give an empty text.
constexpr struct {
    int code;
    void (*run)(const std::string& text);
} kCommands[] = {
    {0, takeToken},       {1, accountEvent},    {3, exitApp},          {4, takeFaceBookToken},
    {5, takeGoogleToken}, {7, AddPublicNotify}, {8, takeTaiWanAnswer}, {20, pressKey},
    {22, keyboardClosed}, {23, typeText},       {30, beginPayment},    {31, endPayment},
};

// Questions, which any thread may ask.
constexpr int kTakesOnlyDigits = 21;
constexpr int kGetText = 25;

}  // namespace

std::string JavaCallNativeFun::CallNativeFunction(int code, const std::string& text)
{
    if (code == kTakesOnlyDigits)
        return ga::ui::Manager::GetInstance()->IsOnlyInputNumber() ? "1" : "0";
    if (code == kGetText)
        return ga::language::CopyStringByID(static_cast<int>(ga::math::str2uint32(text.c_str())));
    for (const auto& command : kCommands) {
        if (command.code != code)
            continue;
        // The task keeps its own copy of the text, since the caller's may be gone when it runs.
        // Such a caller gets its empty answer before the command has taken effect.
        if (platform::isRenderThread())
            command.run(text);
        else
            platform::post([run = command.run, text] { run(text); });
    }
    return {};
}
