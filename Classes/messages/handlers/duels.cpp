// The ladder, duels, bouts against heroes, and what the arena pays.
#include "Classes/net/records/duels.h"

#include <map>
#include <memory>

#include "Classes/data/json.h"
#include "Classes/data/user_options.h"
#include "Classes/kit/questions.h"
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/modes/arena/highladderchallengepage.h"
#include "Classes/screens/modes/arena/highladderchallengerewardpage.h"
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/arena/thearenarewardpage.h"
#include "Classes/screens/social/friends/popup2page.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/ladder.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Text {
    kIsBusy = 100195,
    kHasRefused = 100180,
    kIsInTeam = 100352,
    kHasNotAnswered = 100353,
    kHasWithdrawn = 40041,
    kAccept = 30138,
    kRefuse = 30139,
    kInvites = 30184,
    kSearchStarted = 180761,
    kSearchEnded = 180762,
    kSearchBarred = 180763,
    kDailyReward = 30824,
};

// How long an invitation to a duel waits for its answer: 20 seconds.
constexpr int kPatience = 20'000;  // ms

// The one that is entered at a rank takes the place of one entered before.
std::map<int, std::unique_ptr<CPlayer>> readFighters(const Cmd::tagLadderFighters& list, const Json& texts,
                                                     const CPlayer& me)
{
    std::map<int, std::unique_ptr<CPlayer>> fighters;
    // The text at i and the record's entry at i describe the same fighter, so a place that is
    // skipped must still be counted.
    for (int i = 0; i < list.kPlaces; ++i) {
        const Json text = texts.at(i);
        if (!text.isText())
            continue;
        auto player = std::make_unique<CPlayer>();
        player->json_decode(text.text());
        // An id of 0 means that the text gave no usable player. The main player is left out of his
        // own list of opponents.
        if (player->GetID() == 0 || player->GetID() == me.GetID())
            continue;
        // Set after decoding, so that power and rank are those of the record whatever the text
        // says.
        player->SaveVarInt("PLAYER_POWER", list.fighters[i].power);
        player->SetCurLadderRank(list.fighters[i].rank);
        fighters[list.fighters[i].rank] = std::move(player);
    }
    return fighters;
}

// The question about a duel, on either side, is the one that counts down.
bool closeInvitation(const CMsgBoxPage& box)
{
    // A box without a countdown asks about something else and stays open. True only when an
    // invitation was really closed.
    return box.HasCountdown() && ClosePage<CMsgBoxPage>();
}

std::string describe(const std::vector<Goods>& goods)
{
    std::string text;
    for (const Goods& reward : goods) {
        // The space depends on the text so far, not on the position: counts of 3, 0 and 2 give "3A
        // 2C", and a first reward with count 0 leaves no space in front.
        if (reward.count > 0)
            text += formatText(text.empty() ? "%d%s" : " %d%s", reward.count, reward.GetName());
    }
    return text;
}

// Why the player can't be asked now; nothing when he can.
std::optional<unsigned> refusalOf(const CPlayer& player, unsigned inviterId)
{
    using Answer = Cmd::tagPVPRequest;
    // The first reason that fits is the answer, so being in a team goes before being busy, and
    // that before refusing.
    if (player.IsMeInTeam())
        return Answer::kInTeam;
    if (IsTalking() || GetTouchGuide().m_bGuideState)
        return Answer::kBusy;
    const CScene* scene = GetCurrentScene();
    // Whoever gets past this line can rely on a scene with the inviter in it; HandleOn1V1Iniviter
    // does so without testing again.
    if (options::declinesDuels() || !scene || !scene->GetPlayerByID(inviterId))
        return Answer::kRefused;
    // He is reading something else.
    if (IsPageOpen<CMsgBoxPage>() && !CallPage(&CPopUp2Page::Awaits, inviterId))
        return Answer::kBusy;
    return {};
}

// Shows a defeat that the server has decided: no health left, and the shape's script plays its
// death.
void fell(CShape& shape)
{
    shape.SetHP(0);
    shape.ExcuteScriptFunction("DeadEffect");
}

// The ladder

void HandleLadderFighterList(const Cmd::tagLadderFighters& list, const RecordReader& msg,
                             const CPlayer& player, CHighLadderChallengePage& page)
{
    if (!page.IsVisible())
        return;
    page.ClearHighLadderAllPlayer();
    // The fighters' texts follow the record in packed form, as one JSON array. If unpacking or
    // parsing fails, there is nothing to add.
    const auto text = msg.inflate(sizeof list, list.length);
    const Json fighters = text ? Json::parse(*text) : Json();
    if (!fighters)
        return;
    // The map is sorted by rank, so the page gets the fighters from the lowest rank number up.
    for (auto& [rank, fighter] : readFighters(list, fighters, player))
        page.PushPlayer(std::move(fighter));
    page.EndWaiting();
    page.SetRobitIndex(static_cast<unsigned>(list.robotId));
}

void HandleLadderFighterResult(const Cmd::tagLadderResult& end, const RecordReader& msg, CPlayer&,
                               CHighLadderChallengeRewardPage& page)
{
    const bool isWon = end.result > 0;
    page.ClearRewardGoods();
    page.AddRewardGoods(msg.text(sizeof end));
    // Only a win that moved the player counts as a change. Going from 50 to 20 passes 20 and 50; a
    // win from 0 to 30 passes 30 and otherRank, as the number didn't go down.
    if (isWon && end.rank != end.rankBefore)
        page.SetChangePlayerInfo(true, end.rank, end.rank < end.rankBefore ? end.rankBefore : end.otherRank);
    else
        page.SetChangePlayerInfo(false, end.rank, end.otherRank);
    // It leads back to the ladder, which he may have left meanwhile.
    if (GetCurrentSceneID() == scene_id::kLadder)
        page.Open(isWon);
}

void HandleLadderFightRecord(const Cmd::tagLadderFightRecord& list, const RecordReader& msg,
                             const CPlayer& player, CHighLadderChallengePage& page)
{
    // The list replaces the news shown before, even when it is empty.
    page.ClearNews();
    for (const auto& fight : msg.entries<Cmd::LadderFight>(sizeof list, list.count)) {
        const std::string challenger(Cmd::text(fight.challenger)), defender(Cmd::text(fight.defender));
        // Names decide which side the player was on, since the entries are compared by nothing
        // else. Fights between two others are left out.
        const bool isChallenger = challenger == player.GetName();
        if (isChallenger || defender == player.GetName())
            page.PushHighLadderNotice({.isChallenger = isChallenger,
                                       .hasChallengerWon = fight.result > 0,
                                       .rankBefore = fight.rankBefore,
                                       .rank = fight.rank,
                                       .other = isChallenger ? defender : challenger,
                                       .time = fight.time});
    }
}

void HandleLadderReward(const Cmd::tagLadderReward&, const CPlayer& player)
{
    // The message is only the occasion: the rank is the one the player already holds for
    // yesterday, and the reward is worked out from it here.
    const int rank = player.GetYestadayLadderRank();
    Tell(formatText(kDailyReward, rank, describe(GetLadderReward(rank))));
}

void HandleLadderRank(const Cmd::tagLadderRank& data, CPlayer& player)
{
    PlayerLadder& ladder = player.m_ladder;
    ladder.rank = data.rank;
    ladder.historyRank = data.rewardRank;
    // Set when there is nothing to collect, either because no rank earns a reward or because it
    // was taken. A rewardRank of 120 that isn't taken yet gives false, a rewardRank of 0 gives
    // true.
    ladder.rewardFlag = data.rewardRank <= 0 || data.isRewardTaken != 0;
}

// Duels

void Handle1v1Fighter(const Cmd::tagDuelSearch& search)
{
    // Only result 3 comes with a number for its text. Results other than these three give no
    // notice.
    if (search.result == 1 || search.result == 2)
        TNotify(search.result == 1 ? kSearchStarted : kSearchEnded);
    else if (search.result == 3)
        TNotify3(formatText(kSearchBarred, search.number).c_str());
    CallPage(&CTheArenaDirectPage::SetPairing, false);
}

void HandleOn1V1Res(const Cmd::tagPVPRequest& answer, CMsgBoxPage& box)
{
    // The position is the meaning: answer 1 is the first notice, answer 4 the last. Reordering
    // them would tell the player a wrong reason.
    constexpr Text kNotices[] = {kIsBusy, kHasRefused, kHasNotAnswered, kIsInTeam};
    if (answer.res < 1 || answer.res > std::size(kNotices))
        return;
    // The player's own question has been answered, so it goes; an unrelated box stays, and the
    // notice appears in both cases.
    closeInvitation(box);
    TNotify(kNotices[answer.res - 1]);
}

void HandleOn1V1WinLogic(const Cmd::tagDuelEnd& end, CMainScenePage& fight)
{
    // The page gets nothing but a clear win or loss, 1 or -1.
    if (end.result == 1 || end.result == -1)
        fight.SetArenaResult(end.result);
}

void HandleOn1V1Cancel(const Cmd::tagPVPCancel&, CMsgBoxPage& box)
{
    // If the invitation is no longer open, its withdrawal is of no interest and isn't mentioned.
    if (closeInvitation(box))
        TNotify(kHasWithdrawn);
}

void HandleOn1V1Iniviter(const Cmd::tagPVPInvite& invitation, const CPlayer& player, CMsgBoxPage& box)
{
    const unsigned id = invitation.nInID;
    // The refusal goes out at once, and the player never sees a question.
    if (const auto refusal = refusalOf(player, id))
        return AnswerDuel(id, *refusal);
    // Two who ask each other at once agree. One of them says so, or the server would begin two duels.
    if (CallPage(&CPopUp2Page::Awaits, id)) {
        // The lower id speaks for both. With 7 and 9, the game of 7 closes its question and
        // agrees, while that of 9 does nothing here.
        if (player.GetID() > id)
            return;
        ClosePage<CMsgBoxPage>();
        return Aggre1V1VS(id);
    }

    // refusalOf has made sure that the scene and the inviter are there, so neither is tested.
    // Moving this above that call would break it.
    const CPlayer& inviter = *GetCurrentScene()->GetPlayerByID(id);
    // Yellow marks an inviter who is ahead, green one who is equal or behind; level and power are
    // coloured separately.
    const auto colour = [](bool isStronger) { return isStronger ? "#ffff00" : "#00ff00"; };
    // The answers come long after this handler has returned, so the functions keep their own copy
    // of the id and not a reference to the record.
    const auto refuse = [id] { DisAggre1V1VS(id); };
    box.Open(
        "", EMSG_YESNO, [id] { Aggre1V1VS(id); }, refuse, kAccept, kRefuse);
    // Closing the box counts as refusing, so the inviter isn't left without an answer.
    box.SetCloseEvent(refuse);
    box.SetLastTime(kPatience, kInvites, std::string(Cmd::text(invitation.szInName)).c_str());
    box.setFightEnemyLevelPower(colour(player.GetLevel() < inviter.GetLevel()), inviter.GetLevel(),
                                colour(player.GetFightPowerValue() < inviter.GetFightPowerValue()),
                                static_cast<int>(inviter.GetFightPowerValue()));
}

// Heroes

void HandleHeroFightInit(const Cmd::tagHeroFight& fight, CPlayer& player, CScene& scene)
{
    // All four coordinates are tested before anything is changed, so a bad record leaves the scene
    // untouched.
    if (!AreSane(fight.x, fight.y, fight.opponentX, fight.opponentY))
        return;
    scene.SetNeedSyncDeaths(true);
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_ONLINE;
    player.SetPosXYZ(fight.x, fight.y, 0);
    player.PlaceSprit(fight.x, fight.y);
    player.SetCamp(1);

    // Without the opponent the player is still in place and in his camp, but the view and the
    // enemy's health bar are left alone.
    CPlayer* opponent = FindOtherPlayer(fight.opponentId);
    if (!opponent)
        return;
    opponent->SetPosXYZ(fight.opponentX, fight.opponentY, 0);
    // The two must be in different camps; the player has 1.
    opponent->SetCamp(2);
    opponent->SetHP(opponent->GetMaxHP());
    opponent->PreLoadAllSkill();
    GetGameView().SetCurViewPos(player.GetPosX(), player.GetPosY());
    CallPage(&CJingJiChangeEnemyHpPage::SetEnemyPlayerId, fight.opponentId);
}

void HandleHeroFightResult(const Cmd::tagHeroFightResult& end, CPlayer& player, CScene&)
{
    // The two ids are compared one by one, so a result between two others does nothing. The winner
    // gets his page even when the loser can no longer be found.
    if (end.winnerId == player.GetID()) {
        OpenJingJiChangRewardPage(true, 0, 0);
        if (CPlayer* loser = FindOtherPlayer(end.loserId))
            fell(*loser);
    } else if (end.loserId == player.GetID()) {
        fell(player);
        OpenJingJiChangRewardPage(false, 0, 0);
    }
}

// What the arena pays

void HandleArenaReward(const Cmd::tagArenaReward& reward, CTheArenaRewardPage& page)
{
    page.RewardReceivePrompt(reward.kind, reward.part);
}

// Nothing of it is shown.
void HandleQuestArenaHistoryRank(const Cmd::GameMsg<223>&) {}

}  // namespace

void addDuelMessages(MessageTables& tables)
{
    tables.on(HandleLadderFighterList, "MSG_GC_LADDER_FIGHTER");
    tables.on(HandleLadderFighterResult, "MSG_GC_LADDER_FIGHTRES");
    tables.on(HandleLadderFightRecord, "MSG_FIGHT_LADDER_RECORD");
    tables.on(HandleLadderReward, "MSG_LADDER_EVERDY_REWARD");
    tables.on(HandleLadderRank, "MSG_CG_QUSET_LADDER_HISTORY_RANK", &Cmd::tagLadderRank::isRewardTaken);
    tables.on(Handle1v1Fighter, "MSG_CG_1V1_FIGHTER");
    tables.on(HandleOn1V1Res, "MSG_PVP_QUEST", &Cmd::tagPVPRequest::res);
    tables.on(HandleOn1V1WinLogic, "MSG_PVP_RES");
    tables.on(HandleOn1V1Cancel, "");
    tables.on(HandleOn1V1Iniviter, "MSG_PVP_INVITER", &Cmd::tagPVPInvite::nInID);
    tables.on(HandleHeroFightInit, "MSG_GC_HEROFIGHT_INIT");
    tables.on(HandleHeroFightResult, "MSG_GC_HEROFIGHT_RESULT");
    tables.on(HandleArenaReward, "");
    // Registered although its handler is empty: a message without a row is dropped before its name
    // is logged.
    tables.on(HandleQuestArenaHistoryRank, "MSG_CG_QUSET_ARENA_HISTORY_RANK");
}
