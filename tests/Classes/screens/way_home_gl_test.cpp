// Somebody who only touches the screen and presses the back key gets home again, wherever he has got to.
#include <filesystem>

#include "Classes/openers/interface.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/manager.h"
#include "platform/loop.h"
#include "tests/support/fuzzed_game.h"

class CChatPage;
class CEnemyBossNameBarPage;
class CEssentialInformation;
class CLuaActivityPage;
class CMainBarPage;
class CMainScenePage;
class CMercenaryNameBarPage;
class CMiniMapPage;
class CNameBarPage;
class CSimpleInfoPage;
class CTeammemberNameBarPage;

namespace {

using ga::ui::Control;
using ga::ui::Dialog;

constexpr int kStage = 1001;
constexpr unsigned kFightExit = 2000;  // of the bar with his name

class WayHome : public FuzzedGame {
protected:
    // Begins any track, and leaves it somewhere in the middle.
    void setOut();
    // Taps about, as a child would.
    void strayAround();
    // True when he stands in a town with its bars, and nothing else is open.
    bool findHome();

    // A track of what he did, for when he gets lost.
    std::string trail_;

private:
    void tap(POINTF point);
    static std::vector<const Control*> controlsInReach();
    void tapAnything();
    void tapTowardsHome();
    void playFor(int ms);
};

POINTF middleOf(const RECTF& rect)
{
    return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
}

bool isHome()
{
    const CPlayer* player = GetMainPlayer();
    return player && IsConnected() && GetGameState() == E_MAINLOOP && IsPageOpen<CMainBarPage>() &&
           IsPageOpen<CMiniMapPage>() && !GetInterface()->IsNotOnlyMainLoopPageOpen() &&
           !ga::ui::Manager::GetInstance()->GetPopUpDialog();
}

// He has logged out, given up a broken link, or left the game.
bool hasLeft()
{
    const E_GAMESTATE state = GetGameState();
    return platform::shouldQuit() || state == E_VERSIONUPDATE || state == E_CREATEROLE ||
           state == E_SELECTROLE;
}

// A fight has no bars of a town, nor a town those of a fight.
bool hasBarsOfAnother()
{
    const CScene* scene = GetCurrentScene();
    if (!scene || !IsInScene(GetGameState()) || IsTalking())
        return false;
    return scene->GetIsFightMap() ? IsPageOpen<CMainBarPage>() : IsPageOpen<CMainScenePage>();
}

template <class... Pages>
bool isAnyOf(const Dialog* page)
{
    return page && ((page == GetPageDialog<Pages>()) || ...);
}

// Then nothing else can be touched.
bool isHeldByBar()
{
    return isAnyOf<CChatPage, CEnemyBossNameBarPage, CEssentialInformation, CLuaActivityPage, CMainBarPage,
                   CMainScenePage, CMercenaryNameBarPage, CMiniMapPage, CNameBarPage, CSimpleInfoPage,
                   CTeammemberNameBarPage>(ga::ui::Manager::GetInstance()->GetPopUpDialog());
}

std::string openPages()
{
    std::string list;
    for (const Dialog* page : ga::ui::Manager::GetInstance()->GetDialogList()) {
        if (page->IsVisible())
            list += std::filesystem::path(page->GetTemplateName()).stem().string() +
                    (page->IsPopUpDlg() ? "! " : " ");
    }
    return list;
}

void WayHome::playFor(int ms)
{
    for (; ms > 0; ms -= 33)
        runner_.frame(nullptr);
}

void WayHome::setOut()
{
    std::vector<std::string> lines = linesOfAnyTrack();
    lines.resize(below(lines.size() + 1));
    for (const std::string& line : lines) {
        trail_ += line + "\n";
        std::string error;
        auto track = host::Track::parse(line, error);
        while (!track->isFinished())
            runner_.frame(&*track);
        if (!track->error().empty())
            break;  // he had spent what it wanted
    }
}

void WayHome::tap(POINTF point)
{
    trail_ += "tap " + std::to_string(std::lround(point.x)) + " " + std::to_string(std::lround(point.y)) +
              "\nwait 400\n";
    const platform::RawTouch touch{0, {point.x, 640 - point.y}};
    platform::touches(platform::TouchPhase::Began, {&touch, 1});
    runner_.frame(nullptr);
    platform::touches(platform::TouchPhase::Ended, {&touch, 1});
    playFor(400);
    EXPECT_FALSE(hasBarsOfAnother());
    EXPECT_FALSE(isHeldByBar());
}

void WayHome::strayAround()
{
    for (size_t taps = below(60); taps > 0 && !HasFailure(); --taps) {
        if (chance(12)) {
            trail_ += "key back\n";
            runner_.back();
            playFor(200);
        } else {
            tapAnything();
        }
    }
}

std::vector<const Control*> WayHome::controlsInReach()
{
    std::vector<const Control*> controls;
    for (const Dialog* page : ga::ui::Manager::GetInstance()->GetDialogList()) {
        for (const auto& control : page->GetControls()) {
            if (page->IsVisible() && control->IsVisible() && control->IsEnable() &&
                ga::ui::Manager::GetInstance()->WouldTouch(*control, middleOf(control->GetRect())))
                controls.push_back(control.get());
        }
    }
    return controls;
}

// Pages draw controls of their own, mostly below or beside the controls that show their places.
void WayHome::tapAnything()
{
    const POINTF chosen{static_cast<float>(below(1136)), static_cast<float>(below(640))};
    const auto controls = controlsInReach();
    if (controls.empty() || chance(8))
        return tap(chosen);
    const POINTF middle = middleOf(oneOf(controls)->GetRect());
    tap(chance(3) ? POINTF{middle.x, chosen.y} : middle);
}

// Whoever wants to leave does as he is told, or looks for a cross or an arrow.
void WayHome::tapTowardsHome()
{
    if (const TouchGuide& guide = GetTouchGuide(); guide.m_bGuideState && !chance(4))
        return tap(middleOf(guide.m_rcGuideTouch));
    const Dialog* const fightBar = GetPageDialog<CNameBarPage>();
    auto waysOut = controlsInReach();
    std::erase_if(waysOut, [fightBar](const Control* control) {
        const std::string& image = control->GetImageRectString();
        return image != "ButtonClose" && image != "ButtonBack" && control != fightBar->GetControl(kFightExit);
    });
    if (!waysOut.empty() && !chance(3))
        tap(middleOf(oneOf(waysOut)->GetRect()));
    else
        tapAnything();
}

bool WayHome::findHome()
{
    constexpr int kTaps = 400;
    trail_ += "# goes home\n";
    for (int taps = 0; taps < kTaps && !HasFailure() && !isHome() && !hasLeft(); ++taps)
        tapTowardsHome();
    return isHome() || hasLeft();
}

TEST_F(WayHome, IsFoundFromEverywhere)
{
    int ways = 0;
    for (; goesOn(5); ++ways) {
        if (ways % 20 == 0 || hasLeft())
            beginAnew();
        trail_.clear();
        if (chance(2))
            goTo(kStage);
        else
            setOut();
        strayAround();
        if (!findHome() || HasFailure()) {
            play("shot build/tracks/way_home/lost.png");
            FAIL() << trail_ << "In scene " << GetCurrentSceneID() << " with " << openPages();
        }
    }
    std::printf("%d ways\n", ways);
}

}  // namespace
