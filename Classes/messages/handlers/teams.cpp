// Teams: who is in the player's, where it goes, and which others there are.
#include "Classes/net/records/teams.h"

#include <utility>

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/screens/social/teams/teamlistpage.h"
#include "Classes/screens/stages/map/elitecheckpointpage.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"

// Both serve here only as template arguments for asking after a page or closing it, so a
// declaration is enough.
class CBasicExercisePage;
class CMyTeamMiniPage;

namespace {

void HandleCreateTeam(const Cmd::tagCreateTeam& answer)
{
    constexpr int kRefused = 100046, kFailed = 100047;
    // The two failures have texts of their own, and success opens the team's page. Any other
    // result is passed over.
    if (answer.result == answer.kRefused || answer.result == answer.kFailed)
        TNotify(answer.result == answer.kRefused ? kRefused : kFailed);
    else if (answer.result == answer.kCreated)
        OpenPage<CMyTeamPage>();
}

// The answer is either a small negative code, looked up in a table, or the number of a text to
// show as it stands.
void HandleJoinTeam(const Cmd::tagResInviteJoinTeam& answer)
{
    // Code -1 is the first entry, so -4 becomes index 3 and shows 100053, the same text as -3. New
    // codes must be added at the end, as the place in the table is the code.
    constexpr int kTexts[] = {100051, 100052, 100053, 100053, 100049, 100054, 100055, 100056};
    constexpr int kTold = 100056;
    const auto result = static_cast<int>(answer.answer);
    // With this answer the reason is a text number too and is shown instead. If the reason is 0,
    // the last branch shows 100056 itself.
    if (result == kTold && answer.reason != 0)
        TNotify(static_cast<int>(answer.reason));
    else if (result < 0 && result >= -std::ssize(kTexts))
        TNotify(kTexts[-result - 1]);
    else
        TNotify(result);
}

void HandleQuitTeam(const Cmd::GameMsg<85>&, CPlayer& player)
{
    player.m_nTeamID = player.m_nTeamLeader = 0;
    ClosePage<CTeamInvitationListPage>();
    // Empties the shared team and keeps the scene it was bound for in one step. It has to come
    // before the page is refreshed, so that the page finds no team, and the scene must be saved
    // here or it would be lost with the rest.
    const int next = std::exchange(GetTeam(), {}).nextSceneId;
    CallPage(&CMyTeamPage::FreshMyTeam);
    if (next != 0)
        EnterScene(next, 0);
}

// Builds the team afresh from the list and puts it in place of the shared one, so members who have
// left vanish by not being listed.
void HandleTeamMemberList(const Cmd::tagTeamMemberList& list, const RecordReader& msg, CPlayer& player)
{
    // The next scene isn't taken from the list, so it is carried over from the present team;
    // HandleQuitTeam still needs it to know where to go.
    Team team{.sceneId = static_cast<int>(list.sceneId),
              .difficulty = static_cast<int>(list.level),
              .nextSceneId = GetTeam().nextSceneId};
    for (const auto& member : msg.entries<Cmd::tagTeamMemberList::Member>(sizeof list, list.count)) {
        if (member.isLeader == 1)
            team.leaderId = member.id;
        // The player takes on the team's number only if he is among the members listed.
        if (member.id == player.GetID())
            player.m_nTeamID = static_cast<int>(list.teamId);
        team.members.push_back({.id = member.id,
                                .name = std::string(Cmd::text(member.name)),
                                .occupation = static_cast<int>(member.occupation),
                                .level = static_cast<int>(member.level)});
    }
    // One for an unknown scene can't be shown.
    if (team.members.empty() || SceneConfigMgr::GetInstance()->getSceneConfig(
                                    list.sceneId, static_cast<ESCENELEVEL>(team.difficulty))) {
        // When he leads, the field holds his own id, not just a mark. It is set before the team is
        // moved away below.
        if (team.leaderId == player.GetID())
            player.m_nTeamLeader = static_cast<int>(team.leaderId);
        // An empty list is taken without looking up its scene. When the scene is unknown this is
        // skipped, and the page below is refreshed from the team held before.
        GetTeam() = std::move(team);
    }
    CallPage(&CMyTeamPage::FreshMyTeam);
    const CScene* scene = GetCurrentScene();
    // The page is opened unasked only outside a fight, and only if none of the three team pages is
    // already showing.
    if (scene && !scene->GetIsFightMap() && !IsPageOpen<CMyTeamPage>() && !IsPageOpen<CMyTeamMiniPage>() &&
        !IsPageOpen<CTeamInvitationListPage>())
        OpenPage<CMyTeamPage>();
}

// Fills two pages from one list, each in its own form, and then opens the list of teams if the
// player came from a page that leads to it.
void HandleVisibleTeamList(const Cmd::tagVisibleTeamList& list, const RecordReader& msg, CTeamListPage& page,
                           CEliteCheckpointPage& elite)
{
    std::vector<CEliteCheckpointPage::TEAMINFO> teams;
    page.Clear();
    for (const auto& team : msg.entries<Cmd::tagVisibleTeam>(sizeof list, list.count)) {
        // Entries with id 0 stand for no team and are left out of both pages.
        if (team.id == 0)
            continue;
        const auto number = [](uint32_t value) { return static_cast<int>(value); };
        const std::string captain(Cmd::text(team.captain));
        teams.push_back({.id = team.id,
                         .sceneId = number(team.sceneId),
                         .sceneLevel = number(team.level),
                         .captain = captain,
                         .memberCount = team.memberCount,
                         .state = team.state,
                         .captainPower = team.power});
        page.AddOneTeam({.teamId = number(team.id),
                         .sceneId = number(team.sceneId),
                         .difficulty = number(team.level),
                         .info = captain,
                         .value = number(team.power),
                         .memberCount = team.memberCount});
    }
    // Handed over even when empty, so that teams of an earlier list don't linger.
    elite.SetTeams(std::move(teams));
    // The list takes the place of whichever of these two pages is open, the scene choice being
    // looked at first. With neither open, the data is renewed but no page is brought up.
    if (IsPageOpen<CSceneSelectPage>()) {
        page.Open();
        GetPage<CSceneSelectPage>()->Leave(false);
    } else if (IsPageOpen<CBasicExercisePage>()) {
        page.Open();
        ClosePage<CBasicExercisePage>();
    }
}

void HandleTeamLeaderFlge(const Cmd::tagTeamLeaderFlag& flag, const CScene& scene)
{
    // The flag may concern anyone in the scene, not just the player himself; one who isn't there
    // is passed over.
    if (CPlayer* player = scene.GetPlayerByID(flag.playerId))
        player->m_nTeamLeader = static_cast<int>(flag.mark);
}

void HandleChangeTeamSceneID(const Cmd::tagChangeTeamScene& change)
{
    // Changes the scene alone: members, difficulty and next scene stay until a new member list
    // comes.
    GetTeam().sceneId = static_cast<int>(change.sceneId);
}

void HandleTeamChat(const Cmd::tagTeamChat& talk, CMyTeamPage& page)
{
    // Talk that arrives while the page is hidden is dropped, not kept for later.
    if (page.IsVisible())
        page.AddTalkContent(talk.playerId, static_cast<int>(talk.textId));
}

}  // namespace

void addTeamMessages(MessageTables& tables)
{
    tables.on(HandleCreateTeam, "MSG_CREATE_TEAM", &Cmd::tagCreateTeam::result);
    tables.on(HandleJoinTeam, "MSG_RES_INVITE_JOIN_TEAM", &Cmd::tagResInviteJoinTeam::answer);
    tables.on(HandleQuitTeam, "MSG_QUIT_TEAM");
    tables.on(HandleTeamMemberList, "MSG_TEAM_MEMBER_LIST");
    tables.on(HandleVisibleTeamList, "MSG_VISABLE_TEAM_LIST");
    tables.on(HandleTeamLeaderFlge, "MSG_TEAM_LEADER_FLGE");
    tables.on(HandleChangeTeamSceneID, "MSG_CG_CHANGE_TEAM_SCENE", &Cmd::tagChangeTeamScene::sceneId);
    tables.on(HandleTeamChat, "MSG_TEAM_CHAT");
}
