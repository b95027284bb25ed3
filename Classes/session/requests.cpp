/*
 * Each function turns one wish of the player into a message, sent as a record, as a named question
 * to the server, or through the player's script. Where a page is to show the answer, Want names
 * the page before the question goes out. Entering a fight scene first passes IsKeptHere, and what
 * needs the main player's data does nothing without one. Hunting and duels also check what the
 * player is doing at the moment.
 */
#include "Classes/session/requests.h"

#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "Classes/openers/hud.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"

class CFightBossPage;
class CPlayersinfoPage;
class CTheArenaDirectPage;
class CUnionBattlePage;

using ga::console::OutputEx;

void RequestPlayerInfoByIdAndType(int id, const std::string& name, int purpose)
{
    Cmd::tagSearchPlayer request{};
    request.id = id;
    request.type = purpose;
    Cmd::setText(request.name, name);
    // Other purposes send the same request without a page being wanted.
    if (purpose == Cmd::tagSearchPlayer::kShow)
        Want<CPlayersinfoPage>();
    SendRequest(Repeatable(request), " ,num:%d", request.length);
}

void BarHirePrompt()
{
    AskServer<Cmd::tagHiredPlayerInterface>();
}

void OpenJJCPage()
{
    Want<CTheArenaDirectPage>();
    AskServer("notify_requestonlinepkdata");
}

void RequestOnlinePkOverData()
{
    AskServer("notify_requestpkoverdata");
}

void OpenFightBossPage()
{
    Want<CFightBossPage>();
    AskServer("notify_BossState");
}

// Asked through a function of the player's script, unlike the arena and the boss page, which ask
// the server by name.
void RequestUnionBattle()
{
    Want<CUnionBattlePage>();
    AskAsPlayer([](CPlayer& player) { player.ExcuteScriptFunction("s_getunionbattledata"); });
}

void RequestMonsterData()
{
    AskServer("daoshimonsterdata");
}

// Goes out through the main player, so without one no answer is sent, not even a refusal.
void AnswerTeamInvite(const Cmd::tagInviteJoinTeam& invite, bool accepts, unsigned reason)
{
    Cmd::tagResInviteJoinTeam answer{};
    answer.answer = accepts;
    answer.teamId = invite.teamId;
    answer.inviterId = invite.inviterId;
    answer.reason = reason;
    if (CPlayer* player = GetMainPlayer())
        player->SendCmdToMe(RecordWriter(answer).bytes());
}

void RequestEnterHuntScene()
{
    // IsKeptHere gets the function itself along with the question; when it says yes, nothing is
    // sent by this call.
    if (!IsKeptHere(RequestEnterHuntScene))
        SendRequest<Cmd::tagEnterHuntScene>();
}

void RequestEnterWorldBoss()
{
    // The player is tested first, so without one IsKeptHere isn't even asked.
    if (CPlayer* player = GetMainPlayer(); player && !IsKeptHere(RequestEnterWorldBoss))
        player->ExcuteScriptFunction("s_requestenterworldboss");
}

void Enter5V1PVPScene()
{
    if (!IsKeptHere(Enter5V1PVPScene))
        SendRequest<Cmd::tagEnter5X1PvpScene>();
}

void RequestGuaJi(unsigned monsterId)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // The hunt doesn't begin in this case: after leaving the team it has to be requested again.
    if (player->IsMeInTeam())
        return AskToLeaveTeam();
    // Running commands are cancelled and the player is stopped before the new target is set.
    if (!player->m_autoCommands.empty()) {
        player->CancelAutoCommands();
        player->StopMove(true);
    }
    const CScene* scene = GetCurrentScene();
    // Without a scene the lock gets null. The request below doesn't name the monster and goes out
    // in either case.
    player->GetAAI().SetLockAnemy(scene ? scene->GetMonsterByID(monsterId) : nullptr);
    Cmd::tagBeginGuaJi request;
    SendMsgToServer(request);
}

void HireNow(unsigned playerId)
{
    Cmd::tagHirePlayer request;
    request.playerId = playerId;
    SendRequest(request, " ,playerID:%d", request.playerId);
}

void AnswerDuel(unsigned inviterId, unsigned answer)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    Cmd::tagPVPRequest request;
    // inID is the one who invited and reID the one who answers, which is the main player.
    request.res = answer;
    request.inID = inviterId;
    request.reID = player->GetID();
    SendRequest(request, " ,res:%d ,inID:%d ,reID:%d", request.res, request.inID, request.reID);
}

void Aggre1V1VS(unsigned inviterId)
{
    // Only accepting is checked; a refusal goes out even while the player is busy.
    if (!RefuseWhileBusy())
        AnswerDuel(inviterId, Cmd::tagPVPRequest::kAccepted);
}

void DisAggre1V1VS(unsigned inviterId)
{
    AnswerDuel(inviterId, Cmd::tagPVPRequest::kRefused);
}

void PlayInheritSuccEffect(bool wear, const std::string& uuid)
{
    if (!wear)
        return;
    OutputEx(14, "MSG_CG_MOUNTGOODS\n");
    Cmd::tagTakeUpEquip request;
    Cmd::setText(request.uuid, uuid);
    SendRequest(request, " ,uuid:%s", request.uuid);
    // The script is called right after the request is sent, without waiting for an answer here.
    if (CPlayer* player = GetMainPlayer())
        player->ExcuteScriptFunction("s_takeupequip", uuid.c_str());
}

// The message is the fixed record, then the receipt, then a zero byte. Without a main player there
// is no buyer to name, and nothing is sent or logged.
void SendCheckReceiptMsgToServer(const std::string& product, const std::string& receipt)
{
    constexpr size_t kLongestReceipt = 59906;
    const CPlayer* buyer = GetMainPlayer();
    Cmd::tagCheckReceipt request{};
    if (!buyer)
        return;
    // The product must leave room for its closing zero, hence >= for a field of fixed size; a
    // shortened name would no longer name the product. The limit for the receipt doesn't count its
    // own zero byte.
    if (product.size() >= sizeof request.productionIdentifier || receipt.size() > kLongestReceipt) {
        OutputEx(12, "The receipt of %s is too long to be checked\n", product.c_str());
        return;
    }
    request.buyerID = buyer->GetID();
    request.buyerType = buyer->GetType();
    Cmd::setText(request.productionIdentifier, product);
    // Counts the closing zero that is added below: a receipt of 100 bytes gives 101.
    request.length = static_cast<int32_t>(receipt.size() + 1);
    // The log doesn't get the receipt itself: whoever has it can claim the purchase.
    SendRequest(RecordWriter(request).addBytes(receipt).add('\0').bytes(),
                " ,buyerID:%d ,buyerType:%d ,productionIdentifier:%s ,num:%d", request.buyerID,
                request.buyerType, product.c_str(), request.length);
}
