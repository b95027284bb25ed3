/*
 * Keeps the state behind the team's page and answers its buttons. FreshMyTeam takes over a changed
 * team: it resets the choice and the figures, sets the texts, asks for the looks of the other
 * members and fills the slots. AddTeamMemberInfo and AddTalkContent store what the drawing code
 * then shows, keyed by member id. Slots are worked out anew by in() from the current team, while
 * the chosen one is stored as a slot number and has to be checked after a change. Update closes
 * the page once the team is empty, and ends pauses and old talk.
 */
#include "Classes/screens/social/teams/myteampage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/teams.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/social.h"
#include "Classes/screens/modes/events/foreverguardpage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/teams/myteamminipage.h"
#include "Classes/screens/social/teams/myteampage_controls.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;
using namespace team_controls;

// Open only names these as template arguments of ClosePage, so declarations are enough here.
class CEliteCheckpointPage;
class CMyUnionExercisesPage;

namespace {

// kFirstLevel is a base to which the difficulty is added, so the texts of the usual difficulties
// must follow one another from there. kGuardActivity serves twice: as the value compared with
// huodongname and as the text of the subtitle.
enum Text {
    kIsLocked = 10442,
    kNoTeam = 30222,
    kNoActivity = 30363,
    kScene = 30375,
    kNameAndLevel = 30380,
    kNobodyYet = 30381,
    kStart = 30420,
    kReady = 30421,
    kFirstLevel = 30612,
    kActivity = 30616,
    kIAmReady = 30701,
    kGoAlone = 30800,
    kRatherNot = 30801,
    kAlone = 30802,
    kLevelTooLow = 130112,
    kGuardActivity = 130104,
};

constexpr float kNameWidth = 180;
constexpr int kReadyPause = 5;        // seconds
constexpr unsigned kTalkTime = 5000;  // ms

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::TitleBand(BAND),
    dress::Icon(FRAME, 16, 1),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(EMBLEM, 16, 4),
    dress::Picture(at(GROUND, 0), "interfacetexture/bj_8.png"),
    dress::Picture(at(GROUND, 1), "interfacetexture/bj_8.png"),
    dress::Picture(at(GROUND, 2), "interfacetexture/bj_8.png"),
    dress::Icon(ORNAMENTS, 25, 43),
    dress::Icon(ORNAMENTS + 1, 25, 43),
    dress::Frame(SCENE_FRAME, "StaticNormal10"),
    dress::Frame(at(PLACE_FRAME, 0), "StaticNormal5"),
    dress::Frame(at(PLACE_FRAME, 1), "StaticNormal5"),
    dress::Frame(at(PLACE_FRAME, 2), "StaticNormal5"),
};

// Null where the pair of scene and level has no configuration, so callers test the result first.
const SceneConfig* configOf(int sceneId, int level)
{
    return SceneConfigMgr::GetInstance()->getSceneConfig(static_cast<unsigned>(sceneId),
                                                         static_cast<ESCENELEVEL>(level));
}

// -1 for an unknown scene.
int highestLevelOf(int sceneId)
{
    // Counts down from the top, so the first level with a configuration is the highest. Testing
    // level before configOf ends the search at -1.
    int level = kLevelDream;
    while (level >= 0 && !configOf(sceneId, level))
        --level;
    return level;
}

// What one must have reached for a scene; 0 for no limit.
int levelLimitOf(int sceneId, int level)
{
    // The easy level has its limit in a column of its own; the others share STAGELEVEL.
    return cellNumber(GetBasicExerciseTable(), sceneId, level == kLevelEasy ? "OPENLEVEL" : "STAGELEVEL");
}

}  // namespace

// For others

void CloseMyTeamPage()
{
    if (IsPageOpen<CMyTeamPage>())
        GetPage<CMyTeamPage>()->Close(true);
}

// m_roles owns its players through unique_ptr, and destroying them needs the complete CPlayer,
// which this source includes.
CMyTeamPage::CMyTeamPage() = default;
CMyTeamPage::~CMyTeamPage() = default;

// The team

void CMyTeamPage::Reset()
{
    // Clearing m_roles destroys the figures it owns. Talk is left alone here; Open, Update and
    // FreshMyTeam remove it.
    m_showsStages = false;
    m_selected = kNobody;
    m_roles.clear();
    LetGo();
}

void CMyTeamPage::FreshMyTeam()
{
    // This also drops the figures of members who stay, which is why the looks of all the others
    // are requested again below.
    Reset();
    const Team& team = GetTeam();
    // Without a configuration, m_subtitle and both texts keep their former values.
    if (const SceneConfig* config = configOf(team.sceneId, team.difficulty)) {
        const bool isActivity = config->huodongname > 0 && config->huodongname != kGuardActivity;
        const bool isUsual = team.difficulty >= kLevelEasy && team.difficulty <= kLevelDream;
        // An activity other than the guard shows its difficulty: a usual one of 2 gives 30612 + 2
        // = 30614, and one outside the usual range gives 0. The guard shows its own name, and the
        // rest show the scene's name.
        m_subtitle = isActivity                              ? (isUsual ? kFirstLevel + team.difficulty : 0)
                     : config->huodongname == kGuardActivity ? int{kGuardActivity}
                                                             : config->scenenameid;
        SetText(CAPTION, GetStringByID(isActivity ? kActivity : kScene));
        SetText(SUBTITLE, GetStringByID(m_subtitle));
    }
    if (!isLeader())
        SetText(START, GetStringByID(kReady));
    else if (m_subtitle != kNoActivity)
        SetText(START, GetStringByID(kStart));
    // The player himself needs no request, as drawMember takes his figure from Me().
    for (const Team::Member& mate : team.members) {
        if (mate.id != Me().GetID())
            RequestPlayerInfoByIdAndType(static_cast<int>(mate.id), "", Cmd::tagSearchPlayer::kTeam);
    }
    std::erase_if(m_talk, [&](const auto& talk) { return !team.Has(talk.first); });
    showSlots();
}

// Takes ownership of the figure. One that arrives for somebody no longer in the team is destroyed
// on return.
void CMyTeamPage::AddTeamMemberInfo(std::unique_ptr<CPlayer> role)
{
    // Read before the move below, which leaves role null.
    const uint32_t id = role->GetID();
    if (!GetTeam().Has(id))
        return;
    m_roles[id] = std::move(role);
    for (int slot = 0; slot < Team::kMostMembers; ++slot) {
        if (in(slot) && in(slot)->id == id)
            m_poses[slot] = {};
    }
}

void CMyTeamPage::AddTalkContent(uint32_t id, int textId)
{
    const std::string_view text = GetStringByID(textId);
    if (id == 0 || text.empty() || !GetTeam().Has(id))
        return;
    // New words replace the member's earlier ones and start the time again. They are wrapped once
    // here, so drawTalk only has to place the lines.
    Talk& talk = m_talk[id] = {.start = GetCurTime()};
    WrapText(text, RectOf(at(PLACE, 1)).Width() - 20, {}, talk.lines);
}

// Goes by the player's own m_nTeamLeader, whereas isFree and start compare the team's leaderId
// with his id.
bool CMyTeamPage::isLeader()
{
    return Me().m_nTeamLeader > 0;
}

const Team::Member* CMyTeamPage::in(int slot)
{
    // The leader gets 0 and the others count up from 1 in list order. With members A, B, C and B
    // leading, the slots are B, A, C. The pointer leads into the team's list, so it must not be
    // kept beyond a change of the team.
    int next = 1;
    for (const Team::Member& mate : GetTeam().members) {
        if ((mate.id == GetTeam().leaderId ? 0 : next++) == slot)
            return &mate;
    }
    return nullptr;
}

bool CMyTeamPage::isFree(int slot)
{
    const Team& team = GetTeam();
    // Others fill the slots without gaps, so those from the member count on are free: with two
    // members slot 1 is taken and slot 2 is free. Slot 0 is the leader's.
    return team.leaderId == Me().GetID() && slot > 0 && slot >= std::ssize(team.members) &&
           !team.members.empty();
}

void CMyTeamPage::showSlots()
{
    m_poses = {};
    for (int slot = 0; slot < Team::kMostMembers; ++slot) {
        const Team::Member* shown = in(slot);
        auto& label = Get<ga::ui::Control>(at(LABEL, slot));
        label.SetWindowText(
            shown ? formatText(kNameAndLevel, CutToWidth(MakePlain(shown->name), kNameWidth), shown->level)
                  : GetStringByID(kNobodyYet));
        const unsigned colour = shown ? kPale : kDim;
        label.SetTextColor(colour, colour, label.GetShadowColor());
        if (slot > 0)
            Show(at(EMPTY_MARK, slot), isFree(slot));
    }
    // A choice may point at a slot that the change has emptied.
    if (m_selected != kNobody && !in(m_selected))
        m_selected = kNobody;
}

// Opening and closing

void CMyTeamPage::Build()
{
    Center();
    Wear(kDress);
    Show({4100, 4101, 4102, HIDDEN, HIDDEN_TOO, STAGES}, false);
    // The places, LEAVE, the stage list and the befriend spots lend their rectangles to DrawUnder
    // and DrawOver, which set up the touching themselves.
    MakeInert({at(PLACE, 0), at(PLACE, 1), at(PLACE, 2), at(EMPTY_MARK, 1), at(EMPTY_MARK, 2), LEAVE,
               STAGE_LIST, FIRST_STAGE, FIRST_BEFRIEND, FIRST_BEFRIEND + 1, FIRST_BEFRIEND + 2});
    OnClose(MINIMISE, kNoSound, [this] { minimise(); });
    OnClick(LEAVE_TOO, kCloseSound, [] { LeaveTeam(); });
    OnClick(INVITE, [this] { invite(); });
    OnClick(START, [this] { start(); });
    OnClick(STAGES, [this] {
        // Fetched at each press, so the list shows which stages are open at that moment.
        m_stages = GetEliteCheckpoints(Me());
        m_showsStages = !m_showsStages;
    });
}

void CMyTeamPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_talk.clear();
    // The pause and the button go together: Update enables START when the pause expires, so
    // stopping the pause alone would leave the button disabled.
    m_readyPause.Stop();
    m_showsStages = false;
    Enable(START, true);
    player->SetPlayerStand();
    showSlots();
    showButtons();
    BeginPopup();
    ClosePage<CEliteCheckpointPage>();
    ClosePage<CMyUnionExercisesPage>();
}

void CMyTeamPage::Close(bool reset)
{
    // The inherited Close ends the page; what Reset would drop survives it when reset is false.
    Close();
    if (reset)
        Reset();
}

void CMyTeamPage::Update()
{
    if (GetTeam().members.empty())
        return Close(true);
    if (m_readyPause.Expires())
        Enable(START, true);
    showButtons();
    // Words started at 10000 are still there at 15000 and go at 15001.
    std::erase_if(m_talk, [](const auto& talk) { return GetCurTime() - talk.second.start > kTalkTime; });
}

void CMyTeamPage::showButtons()
{
    const auto count = std::ssize(GetTeam().members);
    Show(INVITE, isLeader() && count > 0 && count < Team::kMostMembers);
    // Members see this button too, as their way to say that they are ready.
    Show(START, !isLeader() || count > 0);
    Show(STAGES, isLeader() && GetTeam().sceneId != scene_id::kEternalGuard);
}

// What the buttons do

void CMyTeamPage::minimise()
{
    ShowWindow(false);
    OpenPage<CMyTeamMiniPage>();
}

void CMyTeamPage::invite()
{
    if (!isLeader())
        return;
    // Keeps the figures, because the invitation list leads back to this page through Open, which
    // doesn't request them again.
    Close(false);
    OpenPage<CTeamInvitationListPage>(GetTeam().sceneId, GetTeam().difficulty);
}

void CMyTeamPage::start()
{
    CallPage(&CForeverGuardPage::ClearTotals);
    const Team& team = GetTeam();
    // Whoever can't start the scene says he is ready instead, and then has to wait until Update
    // enables the button again.
    if (team.leaderId != Me().GetID() || m_subtitle == kNoActivity) {
        Cmd::tagTeamChat ready{};
        ready.textId = kIAmReady;
        SendMsgToServer(ready);
        Enable(START, false);
        m_readyPause.Start(kReadyPause);
        return;
    }
    if (team.members.empty())
        return TNoastL(kNoTeam);
    // A negative difficulty stands for any level: the highest configured one is entered, and the
    // limit of 0 below turns nobody away.
    const bool isAnyLevel = team.difficulty < 0;
    const int level = isAnyLevel ? highestLevelOf(team.sceneId) : team.difficulty;
    if (!configOf(team.sceneId, level))
        return;
    const int limit = isAnyLevel ? 0 : levelLimitOf(team.sceneId, level);
    const auto isTooYoung = [limit](const Team::Member& mate) { return mate.level < limit; };
    // Searches from the end, so of several members below the limit the last in the list is named.
    // With a limit of 30 and levels 40, 25 and 20 it is the third.
    if (const auto last = std::find_if(team.members.rbegin(), team.members.rend(), isTooYoung);
        last != team.members.rend())
        return Tell(formatText(kLevelTooLow, MakePlain(last->name)));
    // Goes in directly, without the question that enter() may ask.
    if (team.sceneId == scene_id::kEternalGuard && !isAnyLevel && limit != 0) {
        OpenPage<CBasicExercisePage>(scene_id::kEternalGuard, false);
        return EnterScene(scene_id::kEternalGuard, level);
    }
    enter(level);
}

// Nobody waits for others at the guard.
void CMyTeamPage::enter(int level)
{
    const Team& team = GetTeam();
    // The answer to the question may come after this method has returned, so the callback keeps
    // its own copies of scene and level.
    const int sceneId = team.sceneId;
    if (team.members.size() > 1)
        EnterScene(sceneId, level);
    else if (sceneId != scene_id::kEternalGuard || team.difficulty < 0)
        Ask(kGoAlone, [sceneId, level] { EnterScene(sceneId, level); }, {.yes = kAlone, .no = kRatherNot});
}

void CMyTeamPage::chooseSlot(int slot)
{
    // Only marks the member; his cross works once he is chosen, so removing somebody takes two
    // taps.
    if (in(slot)) {
        m_selected = slot;
    } else if (slot > 0 && isLeader()) {
        PlayUiSoundEffect(kButtonSound);
        invite();
    }
}

void CMyTeamPage::remove(int slot)
{
    const Team::Member* removed = in(slot);
    // Cleared even if the slot has become empty meanwhile, so no choice is left over for whoever
    // takes that slot next.
    m_selected = kNobody;
    if (!removed)
        return;
    Cmd::tagRemoveMember request{};
    request.playerId = removed->id;
    Cmd::setText(request.name, removed->name);
    Me().SendCmdToMe(RecordWriter(request).bytes());
}

void CMyTeamPage::goTo(const EliteCheckpoint& checkpoint)
{
    // The list closes for a locked stage as well, before the notice.
    m_showsStages = false;
    if (!checkpoint.isOpen)
        return TNoastL({formatText(kIsLocked, GetStringByID(checkpoint.name))});
    Cmd::tagChangeTeamScene request{};
    request.sceneId = static_cast<uint32_t>(checkpoint.sceneId);
    request.level = EliteCheckpoint::kLevel;
    SendMsgToServer(request);
}
