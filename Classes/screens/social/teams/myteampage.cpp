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
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;
using namespace team_controls;

class CEliteCheckpointPage;
class CMyUnionExercisesPage;

namespace {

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

const SceneConfig* configOf(int sceneId, int level)
{
    return SceneConfigMgr::GetInstance()->getSceneConfig(static_cast<unsigned>(sceneId),
                                                         static_cast<ESCENELEVEL>(level));
}

// -1 for an unknown scene.
int highestLevelOf(int sceneId)
{
    int level = kLevelDream;
    while (level >= 0 && !configOf(sceneId, level))
        --level;
    return level;
}

// What one must have reached for a scene; 0 for no limit.
int levelLimitOf(int sceneId, int level)
{
    return cellNumber(GetBasicExerciseTable(), sceneId, level == kLevelEasy ? "OPENLEVEL" : "STAGELEVEL");
}

}  // namespace

// For others

void CloseMyTeamPage()
{
    if (IsPageOpen<CMyTeamPage>())
        GetPage<CMyTeamPage>()->Close(true);
}

bool IsTeamScene(int sceneId, int level)
{
    return CallPage(&CMyTeamPage::IsTeamScene, sceneId, level);
}

CMyTeamPage::CMyTeamPage() = default;
CMyTeamPage::~CMyTeamPage() = default;

// The team

void CMyTeamPage::Reset()
{
    m_showsStages = false;
    m_selected = kNobody;
    m_roles.clear();
    LetGo();
}

void CMyTeamPage::FreshMyTeam(tagMyTeamInfo team)
{
    Reset();
    if (team.members.empty()) {
        m_team = std::move(team);
        return showSlots();
    }
    const SceneConfig* config = configOf(team.sceneId, team.difficulty);
    if (!config)
        return;
    const bool isActivity = config->huodongname > 0 && config->huodongname != kGuardActivity;
    const bool isUsual = team.difficulty >= kLevelEasy && team.difficulty <= kLevelDream;
    m_subtitle = isActivity                              ? (isUsual ? kFirstLevel + team.difficulty : 0)
                 : config->huodongname == kGuardActivity ? int{kGuardActivity}
                                                         : config->scenenameid;
    SetText(CAPTION, GetStringByID(isActivity ? kActivity : kScene));
    SetText(SUBTITLE, GetStringByID(m_subtitle));
    m_team = std::move(team);

    CPlayer* player = GetMainPlayer();
    const uint32_t me = player ? player->GetID() : 0;
    if (player && m_team.leaderId == me)
        player->m_nTeamLeader = static_cast<int>(me);
    if (!isLeader())
        SetText(START, GetStringByID(kReady));
    else if (m_subtitle != kNoActivity)
        SetText(START, GetStringByID(kStart));
    for (const member& mate : m_team.members) {
        if (mate.id != me)
            RequestPlayerInfoByIdAndType(static_cast<int>(mate.id), "", Cmd::tagSearchPlayer::kTeam);
    }
    std::erase_if(m_talk, [this](const auto& talk) { return !IsMeInTeam(talk.first); });
    showSlots();
}

bool CMyTeamPage::IsMeInTeam(uint32_t id) const
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return false;
    return std::ranges::count(m_team.members, id != 0 ? id : player->GetID(), &member::id) > 0;
}

bool CMyTeamPage::IsTeamScene(int sceneId, int level) const
{
    return m_team.sceneId == sceneId && m_team.difficulty == level;
}

void CMyTeamPage::AddTeamMemberInfo(std::unique_ptr<CPlayer> role)
{
    const uint32_t id = role->GetID();
    if (std::ranges::count(m_team.members, id, &member::id) == 0)
        return;
    m_roles[id] = std::move(role);
    for (int slot = 0; slot < kMostMembers; ++slot) {
        if (in(slot) && in(slot)->id == id)
            m_poses[slot] = {};
    }
}

void CMyTeamPage::AddTalkContent(uint32_t id, int textId)
{
    const std::string_view text = GetStringByID(textId);
    if (id == 0 || text.empty() || !IsMeInTeam(id))
        return;
    Talk& talk = m_talk[id] = {.start = GetCurTime()};
    WrapText(text, RectOf(at(PLACE, 1)).Width() - 20, {}, talk.lines);
}

bool CMyTeamPage::isLeader()
{
    const CPlayer* player = GetMainPlayer();
    return player && player->m_nTeamLeader > 0;
}

const CMyTeamPage::member* CMyTeamPage::in(int slot) const
{
    return m_slots[slot] != kNobody ? &m_team.members[m_slots[slot]] : nullptr;
}

bool CMyTeamPage::isFree(int slot) const
{
    const CPlayer* player = GetMainPlayer();
    return player && m_team.leaderId == player->GetID() && slot > 0 && slot >= std::ssize(m_team.members) &&
           !m_team.members.empty();
}

void CMyTeamPage::showSlots()
{
    m_slots.fill(kNobody);
    m_poses = {};
    for (int i = 0, next = 1; i < std::ssize(m_team.members); ++i) {
        const int slot = m_team.members[i].id == m_team.leaderId ? 0 : next++;
        if (slot < kMostMembers)
            m_slots[slot] = i;
    }
    for (int slot = 0; slot < kMostMembers; ++slot) {
        const member* shown = in(slot);
        auto& label = Get<ga::ui::Control>(at(LABEL, slot));
        label.SetWindowText(
            shown ? formatText(kNameAndLevel, CutToWidth(MakePlain(shown->name), kNameWidth), shown->level)
                  : GetStringByID(kNobodyYet));
        const unsigned colour = shown ? kPale : kDim;
        label.SetTextColor(colour, colour, label.GetShadowColor());
        if (slot > 0)
            Show(at(EMPTY_MARK, slot), isFree(slot));
    }
    if (m_selected != kNobody && !in(m_selected))
        m_selected = kNobody;
}

// Opening and closing

void CMyTeamPage::Build()
{
    Center();
    Wear(kDress);
    Show({4100, 4101, 4102, HIDDEN, HIDDEN_TOO, STAGES}, false);
    MakeInert({at(PLACE, 0), at(PLACE, 1), at(PLACE, 2), at(EMPTY_MARK, 1), at(EMPTY_MARK, 2), LEAVE,
               STAGE_LIST, FIRST_STAGE, FIRST_BEFRIEND, FIRST_BEFRIEND + 1, FIRST_BEFRIEND + 2});
    OnClick(MINIMISE, kNoSound, [this] { minimise(); });
    OnClick(LEAVE_TOO, kCloseSound, [this] { leave(); });
    OnClick(INVITE, [this] { invite(); });
    OnClick(START, [this] { start(); });
    OnClick(STAGES, [this] {
        if (const CPlayer* player = GetMainPlayer())
            m_stages = GetEliteCheckpoints(*player);
        m_showsStages = !m_showsStages;
    });
}

void CMyTeamPage::Open(int sceneId)
{
    PlayUiSoundEffect(kOpenSound);
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_talk.clear();
    m_readyPause.Stop();
    m_showsStages = false;
    Enable(START, true);
    player->SetPlayerStand();
    if (m_sceneId == kNoScene)
        m_sceneId = sceneId;
    showSlots();
    showButtons();
    BeginPopup();
    ClosePage<CEliteCheckpointPage>();
    ClosePage<CMyUnionExercisesPage>();
}

void CMyTeamPage::ForgetRole()
{
    FreshMyTeam({});
    SetScene(kNoScene);
}

void CMyTeamPage::Close(bool reset)
{
    Close();
    if (reset)
        Reset();
}

void CMyTeamPage::Update()
{
    if (m_team.members.empty())
        return Close(true);
    if (m_readyPause.Expires())
        Enable(START, true);
    showButtons();
    std::erase_if(m_talk, [](const auto& talk) { return GetCurTime() - talk.second.start > kTalkTime; });
}

void CMyTeamPage::showButtons()
{
    const auto count = std::ssize(m_team.members);
    Show(INVITE, isLeader() && count > 0 && count < kMostMembers);
    Show(START, !isLeader() || count > 0);
    Show(STAGES, isLeader() && m_sceneId != scene_id::kEternalGuard);
}

// What the buttons do

void CMyTeamPage::leave()
{
    LeaveTeam();
    m_sceneId = kNoScene;
}

void CMyTeamPage::minimise()
{
    ShowWindow(false);
    if (!IsPageOpen<CMyTeamMiniPage>())
        OpenPage<CMyTeamMiniPage>(m_sceneId);
}

void CMyTeamPage::invite()
{
    if (!isLeader())
        return;
    Close(false);
    OpenPage<CTeamInvitationListPage>(m_team.sceneId, m_team.difficulty);
}

void CMyTeamPage::start()
{
    CallPage(&CForeverGuardPage::ClearTotals);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (m_team.leaderId != player->GetID() || m_subtitle == kNoActivity) {
        Cmd::tagTeamChat ready{};
        ready.textId = kIAmReady;
        SendMsgToServer(ready);
        Enable(START, false);
        m_readyPause.Start(kReadyPause);
        return;
    }
    if (m_team.members.empty())
        return TNoastL(kNoTeam);
    const bool isAnyLevel = m_team.difficulty < 0;
    const int level = isAnyLevel ? highestLevelOf(m_team.sceneId) : m_team.difficulty;
    if (!configOf(m_team.sceneId, level))
        return;
    const int limit = isAnyLevel ? 0 : levelLimitOf(m_team.sceneId, level);
    const auto isTooYoung = [limit](const member& mate) { return mate.level < limit; };
    if (const auto last = std::find_if(m_team.members.rbegin(), m_team.members.rend(), isTooYoung);
        last != m_team.members.rend())
        return Tell(formatText(kLevelTooLow, MakePlain(last->name)));
    if (m_team.sceneId == scene_id::kEternalGuard && !isAnyLevel && limit != 0) {
        OpenPage<CBasicExercisePage>(scene_id::kEternalGuard, false);
        return EnterScene(scene_id::kEternalGuard, level);
    }
    enter(level);
}

// Nobody waits for others at the guard.
void CMyTeamPage::enter(int level)
{
    const int sceneId = m_team.sceneId;
    if (m_team.members.size() > 1)
        EnterScene(sceneId, level);
    else if (sceneId != scene_id::kEternalGuard || m_team.difficulty < 0)
        Ask(kGoAlone, [sceneId, level] { EnterScene(sceneId, level); }, {.yes = kAlone, .no = kRatherNot});
}

void CMyTeamPage::chooseSlot(int slot)
{
    if (in(slot)) {
        m_selected = slot;
    } else if (slot > 0 && isLeader()) {
        PlayUiSoundEffect(kButtonSound);
        invite();
    }
}

void CMyTeamPage::remove(int slot)
{
    const member* removed = in(slot);
    CPlayer* player = GetMainPlayer();
    m_selected = kNobody;
    if (!removed || !player)
        return;
    Cmd::tagRemoveMember request{};
    request.playerId = removed->id;
    Cmd::setText(request.name, removed->name);
    player->SendCmdToMe(RecordWriter(request).bytes());
}

void CMyTeamPage::goTo(const EliteCheckpoint& checkpoint)
{
    m_showsStages = false;
    if (!checkpoint.isOpen)
        return TNoastL({formatText(kIsLocked, GetStringByID(checkpoint.name))});
    Cmd::tagChangeTeamScene request{};
    request.sceneId = static_cast<uint32_t>(checkpoint.sceneId);
    request.level = EliteCheckpoint::kLevel;
    SendMsgToServer(request);
}
