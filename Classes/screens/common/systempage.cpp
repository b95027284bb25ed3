/*
 * Runs the settings page and the ways out of the game. A tap on a switch stores its option at
 * once, and Update reads the options back to choose which button of a pair is seen and what count
 * is shown. Music and effects are also applied to the sound player straight away. The number of
 * shown players goes to the server in confirm, which then closes the page.
 */
#include "Classes/screens/common/systempage.h"

#include "Classes/data/user_options.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/shapes.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"
#include "platform/shell.h"
#include "platform/sound.h"

class ActivityPage;
class CConversionCodePage;
class CGameActivityNotice;
class CHelpSystemPage;

using ga::language::GetStringByID;
using platform::settings::setInt;

namespace {

// Of a switch, the button is shown that changes it.
enum Id {
    CLOSE = 1000,
    RULES = 1008,
    PURSE = 1009,
    PANEL = 2000,
    COUNT = 2001,
    MORE = 2002,
    FEWER = 2003,
    MUSIC_ON = 3002,
    MUSIC_OFF = 3003,
    EFFECTS_ON = 4002,
    EFFECTS_OFF = 4003,
    ALLOW_DUELS = 5002,
    DECLINE_DUELS = 5003,
    POTIONS_ON = 5007,
    POTIONS_OFF = 5008,
    TO_LOGIN = 7000,
    EXIT = 7001,
    ACCOUNT = 7002,
    CODE = 7003,
    NOTICES = 7004,
    HELP = 7005,
};

enum Text {
    kNotOpen = 11234,
    kCount = 30075,
    kAccountCentre = 40059,
    kRuleTexts = 160013,
    kReallyExit = 180107,
    kReallyLogOut = 180108,
    kExitWhileIdle = 180985,
};

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal3")};

// Set by storeDefaults, so that a later Build applies the stored choices instead of overwriting
// them.
constexpr const char* kHasDefaults = "mysetshowplayernum";
constexpr int kCountStep = 5;
constexpr int kIdleLevel = 20;  // from here on he could let his role work while he is away
constexpr float kMusicVolume = 1.2f;
constexpr float kEffectsVolume = 1.1f;

void setVolumes()
{
    platform::sound().setMusicVolume(options::isMusicOn() ? kMusicVolume : 0);
    platform::sound().setEffectsVolume(options::areEffectsOn() ? kEffectsVolume : 0);
}

void storeDefaults()
{
    setInt(options::kShownPlayers, options::kUsualShownPlayers);
    for (const char* key : {options::kMusic, options::kEffects, kHasDefaults})
        setInt(key, 1);
    platform::sound().setMusicVolume(kMusicVolume);
    platform::sound().setEffectsVolume(1);
}

// Switching off stops the track besides muting it, so switching on has to ask the scene to play
// its music again. Without a scene just the volume changes.
void switchMusic(bool on)
{
    setInt(options::kMusic, on);
    platform::sound().setMusicVolume(on ? kMusicVolume : 0);
    if (!on)
        platform::sound().stopMusic();
    else if (const CScene* scene = GetCurrentScene())
        scene->PlayBgMusic();
}

void switchEffects(bool on)
{
    setInt(options::kEffects, on);
    platform::sound().setEffectsVolume(on ? kEffectsVolume : 0);
}

void switchPotions(bool on)
{
    // The key is made from the role's id, unlike those of music and effects, so the choice belongs
    // to that role.
    setInt(options::autoPotionsKey(Me().GetID()), on);
}

void showNotices()
{
    if (IsPageOpen<CGameActivityNotice>())
        return;
    OpenPage<CGameActivityNotice>();
    // The notices may still be closed after OpenPage. The player is told so unless ActivityPage is
    // up instead.
    if (!IsPageOpen<CGameActivityNotice>() && !IsPageOpen<ActivityPage>())
        TNotify(kNotOpen);
    Me().StorageVariable("GAME_NOTICE", 1, 1);
}

void ExitGame()
{
    UBUserGameDateImpl::SetRoleDate(UBUserGameDateImpl::kExitsGame);
    OnUcExitAppSuc();
}

}  // namespace

// An open page takes a step back; otherwise it is opened with the question about the exit, and
// without the one about the team.
void OpenSystemPageToExit()
{
    if (IsPageOpen<CSystemPage>())
        CallPage(&CSystemPage::StepBack);
    else
        OpenPage<CSystemPage>(false, true);
}

void CSystemPage::Build()
{
    Purse purse = PurseBoxes(PURSE);
    purse.sound = kButtonSound;
    Furnish({.purse = purse});
    Wear(kDress);

    // Closing goes through confirm, or the server wouldn't learn the new count.
    OnClose(CLOSE, kCloseSound, [this] { confirm(); });
    OnClick(RULES, [] { ShowHelp(GetStringByID(kRuleTexts)); });
    OnClick(FEWER, [this] { showFewer(); });
    OnClick(MORE, [this] { showMore(); });
    OnClick(MUSIC_ON, [] { switchMusic(true); });
    OnClick(MUSIC_OFF, [] { switchMusic(false); });
    OnClick(EFFECTS_ON, [] { switchEffects(true); });
    OnClick(EFFECTS_OFF, [] { switchEffects(false); });
    OnClick(ALLOW_DUELS, [this] { allowDuels(); });
    OnClick(DECLINE_DUELS, [] { setInt(options::kNoDuels, 1); });
    OnClick(POTIONS_ON, [] { switchPotions(true); });
    OnClick(POTIONS_OFF, [] { switchPotions(false); });
    OnClick(TO_LOGIN, [] { Ask(kReallyLogOut, BackLogin); });
    OnClick(EXIT, [this] { SDKExitGame(); });
    OnClick(ACCOUNT, [] { platform::shell().call(platform::kOpenAccountCentre, ""); });
    OnClick(CODE, OpenPage<CConversionCodePage>);
    OnClick(NOTICES, showNotices);
    OnClick(HELP, [this] {
        OpenPage<CHelpSystemPage>();
        Close();
    });

    if (platform::settings::getInt(kHasDefaults))
        setVolumes();
    else
        storeDefaults();
}

void CSystemPage::Open(bool asksToLeaveTeam, bool asksToExit)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || IsVisible() || IsTalking() || IsGuideRunning())
        return;
    // The callback opens the page with both flags false, so the question about the team doesn't
    // come twice.
    if (asksToLeaveTeam && player->IsMeInTeam())
        return AskToLeaveTeam([this] { Open(); });

    setVolumes();
    SetText(ACCOUNT, GetStringByID(kAccountCentre));
    Show(ACCOUNT, platform::shell().call(platform::kAskAccountCentre, "") == "1");
    Show(HELP, player->GetVarInt("mainbar_vicon_1") > 0);
    // Without a script the limits stay as they were, at first 0 and 20.
    if (CToLuaScript* script = player->GetScript()) {
        m_fewest = script->call("c_check_screenshowplayernum", 0);
        m_most = script->call("c_check_screenshowplayernum", 1);
    }
    Update();
    BeginPopup();
    // Comes after BeginPopup, so that the question follows the page and isn't covered by it.
    if (asksToExit)
        SDKExitGame();
}

void CSystemPage::Update()
{
    const auto showSwitch = [this](Id turnsOn, Id turnsOff, bool isOn) {
        Show(turnsOn, !isOn);
        Show(turnsOff, isOn);
    };
    showSwitch(MUSIC_ON, MUSIC_OFF, options::isMusicOn());
    showSwitch(EFFECTS_ON, EFFECTS_OFF, options::areEffectsOn());
    // The option is a refusal: while it is set, ALLOW_DUELS is the button to show.
    showSwitch(DECLINE_DUELS, ALLOW_DUELS, options::declinesDuels());
    showSwitch(POTIONS_ON, POTIONS_OFF, options::drinksPotions(Me().GetID()));
    SetText(COUNT, ga::language::formatText(kCount, options::shownPlayers()));
}

// Who sees nobody fights nobody.

void CSystemPage::showFewer()
{
    LetNextTapCount();
    setInt(options::kShownPlayers, std::max(options::shownPlayers() - kCountStep, m_fewest));
    if (options::shownPlayers() == 0)
        setInt(options::kNoDuels, 1);
}

// Allows duels again, even when the count is already at m_most. With a limit of 20, 18 becomes 20
// and not 23.
void CSystemPage::showMore()
{
    LetNextTapCount();
    setInt(options::kNoDuels, 0);
    setInt(options::kShownPlayers, std::min(options::shownPlayers() + kCountStep, m_most));
}

// Duels need somebody in sight, so a count of 0 is raised to 5.
void CSystemPage::allowDuels()
{
    setInt(options::kNoDuels, 0);
    if (options::shownPlayers() == 0)
        setInt(options::kShownPlayers, kCountStep);
}

// Taps on MORE and FEWER just store the count; the server gets the final one here, in a single
// message.
void CSystemPage::confirm()
{
    Cmd::tagShowPlayerNum wish{};
    wish.count = options::shownPlayers();
    SendMsgToServer(wish);
    Close();
}

void CSystemPage::StepBack()
{
    const ga::ui::Dialog* front = ga::ui::Manager::GetInstance()->GetPopUpDialog();
    // With no popup in front, or this page itself, it closes through confirm, so the count is sent
    // on this road as well.
    if (!front || front == this)
        confirm();
    else if (front == GetPageDialog<CMsgBoxPage>())
        CallPage(&CMsgBoxPage::Dismiss);
    else
        SDKExitGame();
}

void CSystemPage::SDKExitGame()
{
    const CPlayer* player = GetMainPlayer();
    // From level 20 on, a player who is neither mining nor InGuaJi gets the other question.
    // Without a player it is the plain one.
    const bool isIdle =
        player && player->GetRoleLevel() >= kIdleLevel && !player->GetIsMining() && !player->InGuaJi();
    Ask(isIdle ? kExitWhileIdle : kReallyExit, ExitGame);
}
