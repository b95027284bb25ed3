/*
 * Collects invitations and calls that arrive while the player is busy elsewhere, and asks him
 * about them one by one. The Add methods check and store a notice, GetIcon tells which picture
 * stands for what is waiting, and ShowNextInviteNotice takes one notice out and opens its
 * question. A notice leaves its store before it is asked, so it isn't asked again, whatever he
 * answers. Reset turns down the waiting team invites and forgets the ladder notice, but keeps
 * friend requests and bosses.
 */
#include "Classes/screens/hud/pending_notices.h"

#include <utility>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/social.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

constexpr int kUnionBattle = 3000;  // among the bosses
constexpr int kUnionBattleLevel = 20;

enum Text {
    kUnionBattleCalls = 28100,
    kAccept = 30138,
    kRefuse = 30139,
    kBeatenOnLadder = 30499,
    kFightBack = 30748,
    kInvitesYou = 100061,
    kNoScene = 100087,
    kFirstSceneLevel = 100088,
    kIsBusy = 100195,
    kHasNoUnion = 160079,
    kBossHasCome = 192010,
};

// Accepts 1 to 255 bytes.
bool fits(const RecordReader& msg)
{
    return msg.size() > 0 && msg.size() <= 255;
}

// The queue must not be empty; callers test that first.
template <class T>
T takeFirst(std::deque<T>& queue)
{
    T first = std::move(queue.front());
    queue.pop_front();
    return first;
}

PendingNotices::Icon headOf(int occupation)
{
    // Indexed by occupation, 1 to 6: occupation 2 gives icon 14 of set 3. Any other number gives
    // icon 0.
    constexpr unsigned kHeads[] = {0, 13, 14, 2, 3, 13, 13};
    return {3, occupation > 0 && occupation < std::ssize(kHeads) ? kHeads[occupation] : 0};
}

const char* titleOfBoss(int type)
{
    return GetStringByID(cellNumber(GetWorldBossListTable(), type, "title"));
}

void OnYesIntoUnionBattlePage()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    GetInterface()->ShowScenePages();
    // Without a union he gets a message, but below the required level nothing is sent and nothing
    // is said.
    if (player->m_union.m_nUnionID == 0)
        MsgBox(GetStringByID(kHasNoUnion), EMSG_OK);
    else if (player->GetLevel() >= kUnionBattleLevel)
        RequestUnionBattle();
}

void OnYesIntoBossScene(int type)
{
    CPlayer* player = GetMainPlayer();
    // Hands over the same call to be made again; it looks the player up anew, so no pointer is
    // kept.
    if (player && !IsKeptHere([type] { OnYesIntoBossScene(type); }))
        player->RequestIntoBossScene(type);
}

}  // namespace

bool PendingNotices::AddTeamInvite(const RecordReader& msg, int occupation)
{
    const CPlayer* player = GetMainPlayer();
    // Someone already in a team gets no further invites, and the inviter gets no answer from here.
    if (!fits(msg) || (player && player->IsMeInTeam()))
        return false;
    // The inviter's name follows directly after the fixed record.
    TeamInvite invite{msg.as<Cmd::tagInviteJoinTeam>(), msg.text(sizeof(Cmd::tagInviteJoinTeam)), occupation};
    for (const TeamInvite& known : m_teamInvites) {
        // The same person inviting to the same team is a repeat. The occupation plays no part in
        // this.
        if (known.inviter == invite.inviter && known.record.teamId == invite.record.teamId &&
            known.record.inviterId == invite.record.inviterId)
            return false;
    }
    // He wouldn't see it before it is dropped.
    if (const CScene* scene = GetCurrentScene(); scene && scene->GetIsFightMap()) {
        // Turned down at once as busy, and not queued. A repeat of a waiting invite has already
        // returned above and gets no second answer.
        AnswerTeamInvite(invite.record, false, kIsBusy);
        return false;
    }
    m_teamInvites.push_back(std::move(invite));
    return true;
}

bool PendingNotices::AddFriendRequest(const RecordReader& msg, int occupation)
{
    const auto request = msg.as<Cmd::tagAddFriend>();
    if (!fits(msg) || IsMyFrined(request.playerId))
        return false;
    for (const FriendRequest& known : m_friendRequests) {
        // Here the occupation counts too: a request that differs in name, id or occupation is
        // queued as a new one.
        if (Cmd::text(known.record.name) == Cmd::text(request.name) &&
            known.record.playerId == request.playerId && known.record.occupation == request.occupation)
            return false;
    }
    m_friendRequests.push_back({request, occupation});
    return true;
}

bool PendingNotices::AddLadderNotice(const RecordReader& msg)
{
    if (fits(msg))
        m_ladderRank = unsigned{msg.as<Cmd::tagBeFightInLadder>().rank};
    return fits(msg);
}

// The call to the unions' battle is asked twice: as itself, and as a boss.
void PendingNotices::AddBossNotice(int type, Icon icon)
{
    if (type == kUnionBattle)
        m_unionBattle = {type, icon};
    else
        m_bosses.clear();
    m_bosses.push_back({type, icon});
}

void PendingNotices::Reset()
{
    // The exchange empties the queue before the first answer goes out.
    for (const TeamInvite& invite : std::exchange(m_teamInvites, {}))
        AnswerTeamInvite(invite.record, false, kIsBusy);
    m_ladderRank.reset();
}

// Empty when nothing waits, which ShowNextInviteNotice uses as its own test.
std::optional<PendingNotices::Icon> PendingNotices::GetIcon() const
{
    if (m_unionBattle)
        return m_unionBattle->icon;
    if (!m_bosses.empty())
        return m_bosses.front().icon;
    if (!m_teamInvites.empty())
        return headOf(m_teamInvites.front().occupation);
    if (!m_friendRequests.empty())
        return headOf(m_friendRequests.front().occupation);
    if (m_ladderRank)
        return Icon{8, 0};
    return std::nullopt;
}

// Friends come before teams here, though the icon shows the team first.
void PendingNotices::ShowNextInviteNotice()
{
    // This also guards the last branch: if something waits and the other stores are empty,
    // m_ladderRank must hold a value.
    if (!GetIcon())
        return;
    PlayUiSoundEffect(kButtonSound);
    // Reads and clears in one step, so the battle's second notice, in m_bosses, comes up at the
    // next touch.
    if (const auto battle = std::exchange(m_unionBattle, std::nullopt)) {
        Ask(formatText(kUnionBattleCalls, titleOfBoss(battle->nType)), OnYesIntoUnionBattlePage);
    } else if (!m_bosses.empty()) {
        const int type = takeFirst(m_bosses).nType;
        Ask(formatText(kBossHasCome, titleOfBoss(type)), [type] { OnYesIntoBossScene(type); });
    } else if (!m_friendRequests.empty()) {
        const Cmd::tagAddFriend request = takeFirst(m_friendRequests).record;
        IsAgreeAddFriend(request.key, request.playerId, std::string(Cmd::text(request.text)),
                         std::string(Cmd::text(request.name)));
    } else if (!m_teamInvites.empty()) {
        ask(takeFirst(m_teamInvites));
    } else {
        const unsigned rank = *std::exchange(m_ladderRank, std::nullopt);
        Ask(formatText(kBeatenOnLadder, rank), [] { EnterScene(scene_id::kLadder); }, {.yes = kFightBack});
    }
}

// Not about a scene that the game doesn't know. Closing the box answers nothing.
void PendingNotices::ask(const TeamInvite& invite)
{
    // The buttons answer long after `invite` is gone, so they capture this copy.
    const Cmd::tagInviteJoinTeam record = invite.record;
    // Scene id 0 means an invite without a scene, and both names then show this text.
    int scene = kNoScene, level = kNoScene;
    if (record.sceneId != 0) {
        // By now the invite is out of the queue, so returning here or below drops it without a
        // question or an answer.
        if (record.sceneLevel > 2)
            return;
        const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(
            record.sceneId, static_cast<ESCENELEVEL>(record.sceneLevel));
        if (!config)
            return;
        // The scene's own name goes first; with 0 there, the map's name stands in.
        scene = config->scenenameid != 0 ? config->scenenameid : config->mapnameid;
        // The names of the levels follow each other: level 0 is string 100088, level 2 is 100090.
        // The check above keeps the number within these.
        level = kFirstSceneLevel + static_cast<int>(record.sceneLevel);
    }
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
        box->Open(
            formatText(kInvitesYou, MakePlain(invite.inviter), GetStringByID(scene), GetStringByID(level)),
            EMSG_YESNO, [record] { AnswerTeamInvite(record, true); },
            [record] { AnswerTeamInvite(record, false); }, kAccept, kRefuse);
    }
}
