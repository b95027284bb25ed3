/*
 * Shows a title and two lines over the shaded scene until a touch anywhere on the screen. That
 * touch reports the start to the server, runs the script's "timestart" and closes the page, and
 * closing lets the kill tasks begin.
 */
#include "Classes/screens/stages/panel/movingtargetpage.h"

#include <algorithm>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/fight.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/language/language.h"

namespace {

enum Id { PANEL = 1001, PROMPT = 1002, LINES = 2000 };

constexpr Dress kDress[] = {dress::Shade(), dress::Frame(PANEL, "StaticNormal8").Over()};

}  // namespace

void OpenMaovingTargetPage(int title, int second, int third)
{
    OpenPage<CMovingTargetPage>(title, second, third);
}

void CMovingTargetPage::Build()
{
    Wear(kDress);
}

bool CMovingTargetPage::Open(int title, int second, int third)
{
    const std::array lines{title, second, third};
    // One text that isn't empty is enough. The check comes before m_lines is changed, so a refused
    // call leaves the page as it was.
    if (std::ranges::all_of(lines, [](int id) { return !*ga::language::GetStringByID(id); }))
        return false;
    m_lines = lines;
    begin();
    return true;
}

void CMovingTargetPage::Close()
{
    m_lines = {};
    ShowWindow(false);
    // The panel may not exist, and then there are no tasks to point out.
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
        panel->GetLimitKill().Begin();
}

void CMovingTargetPage::start()
{
    CScene* scene = GetCurrentScene();
    // The page stays open when the start is refused, so a later touch can try again. A scene
    // without a script passes, but one whose script reports IsYed has to wait.
    if (GetGameState() != E_SPIDERCAVE || !scene || (scene->GetScript() && scene->GetScript()->IsYed()))
        return;
    Cmd::tagStartSceneTime start{};
    start.timeType = 1;
    SendRequest(start, " ,TimeType:%d", start.timeType);
    scene->ExcuteScriptFunction("timestart");
    Close();
}

void CMovingTargetPage::DrawOver()
{
    constexpr TextStyle kTitle = {.colour = 0xFFCADEB4, .scale = 2.2f, .outline = kBlack};
    constexpr TextStyle kLine = {.colour = kWhite, .scale = 1.1f, .outline = kBlack};
    for (unsigned i = 0; i < m_lines.size(); ++i)
        DrawText(m_lines[i], RectOf(LINES + i), i == 0 ? kTitle : kLine);
    drawPrompt(RectOf(PROMPT), {.colour = 0x684A31, .align = Align::Left, .outline = kBlack});
    Touchable(ScreenRect(), [this] { start(); });
}
