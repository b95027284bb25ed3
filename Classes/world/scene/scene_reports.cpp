// What a scene tells the server and the players around.
#include <algorithm>

#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/send_request.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::console::OutputEx;
using ga::math::saturate;

namespace {

// Bounds the list that UpdateListShow searches once for each id it is given.
constexpr size_t kMostShownPlayers = 256;
constexpr int kTimeWasUp = 1;

Cmd::tagShapeDied deathOf(const CShape& dead, const CScene& scene)
{
    // The killer's fields start at 0, and the caller fills them in if there is one.
    Cmd::tagShapeDied died{};
    died.sceneid = scene.GetSceneObjectID();
    died.bekillid = dead.GetID();
    died.bekilltype = dead.GetType();
    died.x = dead.GetPosX();
    // The height of the ground is reported, not that of the body, which matters for a shape that
    // dies in the air.
    died.y = dead.GetGroundY();
    return died;
}

bool isMainPlayer(unsigned id, int type)
{
    const CPlayer* player = GetMainPlayer();
    // The type is compared too, because children are looked up by type and id together and an id
    // alone need not mean a player.
    return player && type == kTypePlayer && id == player->GetID();
}

// The main player has fallen, and no script deals with it.
void showDefeat(CScene& scene, bool hasKiller)
{
    const int id = scene.GetSceneID();
    // A barrel trial ends with its reward: the scene and its children are stopped, and the trial
    // is sent as its distance from the first one, so the third trial is 2.
    if (IsBarrelTrial(id)) {
        scene.Sleep(-1);
        scene.StopChild();
        if (CPlayer* player = GetMainPlayer())
            player->RequestMuTongReward(id - scene_id::kFirstBarrels, static_cast<int>(player->Get973Time()));
        // The later trials are done at this point, while the first one goes on to the defeat
        // window.
        if (id != scene_id::kFirstBarrels)
            return;
    }
    if (id == scene_id::kDuel)
        return;
    GetWorldUi().OnDefeat(hasKiller);
}

}  // namespace

void CPublicScene::OnShapeDied(CShape* dead, CShape* killer, bool drops)
{
    // The base method copes with null, but the code after it reads `dead` directly.
    if (!dead)
        return;
    // The base comes first, so the kill is counted and its script has run before the server hears
    // of the death.
    CScene::OnShapeDied(dead, killer, drops);
    const CMonster* monster = dead->AsMonster();
    // Summoned monsters, and those that the configuration ignores for this scene and difficulty,
    // are not noted as killed.
    if (monster && !monster->IsSummoned() &&
        !SceneConfigMgr::GetInstance()->TheMonsterIsIgnoreonstage(
            GetSceneID(), static_cast<ESCENELEVEL>(GetSceneDifficult()), monster->GetID()))
        m_waves.m_killedMonsters.insert(monster->GetID());

    Cmd::tagShapeDied died = deathOf(*dead, *this);
    if (killer) {
        died.killerid = killer->GetID();
        died.killertype = killer->GetType();
    }
    SendRequest(died, " ,sceneid:%d ,bekillid:%d ,bekilltype:%d ,killerid:%d ,killertype:%d ,x:%f ,y:%f",
                died.sceneid, died.bekillid, died.bekilltype, died.killerid, died.killertype, died.x, died.y);

    // This is a second script call beside OnMonsterDie in the base. It needs a killer and passes
    // GetOrigID and the place, while the other passes GetID and runs without a killer too.
    if (monster && killer)
        ExcuteScriptFunction("OnMonsterDied", static_cast<int>(monster->GetOrigID()),
                             saturate<int>(monster->GetPosX()), saturate<int>(monster->GetPosY()));
    if (!dead->IsMainPlayer())
        return;
    OnPlayerDied();
    // The state is read after OnPlayerDied, so what that changes already counts. The built-in
    // defeat is left for fights where no script function is set and no fight state is active.
    if (m_playerDieFunction.empty() && GetRoleState().m_eFightSceneState == FIGHTSCENESTATE_NONE)
        showDefeat(*this, killer);
}

void CPublicScene::OnPlayerMove(CShape* shape)
{
    if (!shape || !IsRelayed())
        return;
    // Sends the whole way, from begin to end with the speed, instead of the place where the shape
    // is now.
    Cmd::tagPlayerMoveTo move{};
    move.type = shape->GetType();
    move.id = shape->GetID();
    move.sx = shape->GetBeginPos().x;
    move.sy = shape->GetBeginPos().y;
    move.dx = shape->GetEndPos().x;
    move.dy = shape->GetEndPos().y;
    move.speed = shape->GetXSpeed();
    SendRequest(move, " ,id:%d ,type:%d ,sx:%f ,sy:%f ,dx:%f ,dy:%f ,speed:%f", move.id, move.type, move.sx,
                move.sy, move.dx, move.dy, move.speed);
}

void CPublicScene::OnShapeUseSkill(unsigned id, int type, int skill)
{
    // Skills of monsters and other players stop here. From this point the type is known to be that
    // of a player, so it is written as a constant.
    if (!IsRelayed() || !isMainPlayer(id, type))
        return;
    Cmd::tagSyncUseSkill use{};
    use.type = kTypePlayer;
    use.id = id;
    use.skillId = skill;
    sendMsgAround(use);
}

void CPublicScene::OnShapeSkillStop(unsigned id, int type, int skill)
{
    // Goes by the same conditions as the start of a skill, so a start that was sent can be
    // followed by its stop.
    if (!IsRelayed() || !isMainPlayer(id, type))
        return;
    Cmd::tagSyncSkillStop stop{};
    stop.type = kTypePlayer;
    stop.id = id;
    stop.skillId = skill;
    sendMsgAround(stop);
}

void CScene::BottleSync(CShape& dead)
{
    if (!IsReported())
        return;
    // Uses the record of a death without naming a killer, so those two fields go out as 0. Nothing
    // else of OnShapeDied happens: no kill is counted and no script runs.
    Cmd::tagShapeDied died = deathOf(dead, *this);
    SendRequest(died, " ,sceneid:%d ,bekillid:%d ,bekilltype:%d ,x:%f ,y:%f", died.sceneid, died.bekillid,
                died.bekilltype, died.x, died.y);
}

void CScene::SysMainPlayerPos()
{
    // Apart from the missing player nothing is checked, neither IsRelayed nor SyncsHP, so the
    // caller decides when a place is sent.
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    Cmd::tagSyncKeyMoveState place{};
    place.playerId = player->GetID();
    place.hp = player->GetHP();
    place.mp = player->GetMP();
    place.x = player->GetPosX();
    place.y = player->GetPosY();
    place.dir = player->GetDir();
    place.xSpeed = player->GetXSpeed();
    sendMsgAround(place);
}

void CScene::SyncMainPlayerHP()
{
    const CPlayer* player = GetMainPlayer();
    // Health and mana go out together, and just in scenes that sync them. SyncMainPlayerDown goes
    // by the same rule.
    if (!player || !SyncsHP())
        return;
    Cmd::tagSyncPlayerHP health{};
    health.type = player->GetType();
    health.id = player->GetID();
    health.hp = player->GetHP();
    health.mp = player->GetMP();
    sendMsgAround(health);
}

void CScene::SyncMainPlayerDown(int value)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !SyncsHP())
        return;
    Cmd::tagSyncPlayerDown down{};
    down.value = value;
    down.type = player->GetType();
    down.id = player->GetID();
    sendMsgAround(down);
}

void CScene::SendAllCannotBeAttack()
{
    if (!IsReported())
        return;
    Cmd::tagNotifyCannotBeAttack notice{};
    // The mode makes the notice apply to the whole scene, so no shape is named.
    notice.mode = Cmd::tagNotifyCannotBeAttack::kWholeScene;
    notice.sceneid = m_sceneId;
    sendMsgAround(notice);
}

void CScene::UpdateListShow(std::span<const uint32_t> playerIds)
{
    // Works in two passes: the first removes players that are not listed and notes who was there,
    // the second asks for listed ones that were not. With 1 and 2 present and a list of 2 and 3,
    // player 1 is deleted and 3 is requested.
    std::vector<uint32_t> present;
    for (CPlayer* player : Players()) {
        if (player->IsMainPlayer() || present.size() == kMostShownPlayers)
            continue;
        // The id is noted before the player may be deleted. A deleted one does no harm in
        // `present`, since its id is not in the list that the second pass walks.
        present.push_back(player->GetID());
        if (std::ranges::find(playerIds, player->GetID()) == playerIds.end())
            DeleteChildObject(player);
    }
    for (const uint32_t id : playerIds) {
        if (std::ranges::find(present, id) != present.end())
            continue;
        Cmd::tagRequestShowPlayer request{};
        request.id = id;
        SendMsgToServer(request);
    }
}

// The end of a fight

void CScene::AddLoot(std::string_view key, int count, bool isMarked)
{
    // The sum is made in 64 bits, where two ints can't overflow. A negative count can lower a
    // known entry but never starts a new one. An entry that falls to 0 stays in the list and is
    // still counted by its size. The mark of the first call is kept.
    const auto known = std::ranges::find(m_loot, key, &Loot::key);
    if (known != m_loot.end())
        known->goods.count = saturate<int>(int64_t{known->goods.count} + count);
    else if (count > 0)
        m_loot.push_back({std::string(key), ::Goods(key, count), isMarked});
}

void CScene::CheckBattleCheat()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    Cmd::tagBattleCheck check{};
    check.sceneid = m_sceneId;
    check.level = m_sceneLevel;
    check.x = player->GetPosX();
    check.y = player->GetPosY();
    check.maxHP = player->GetMaxHP();
    check.maxMP = player->GetMaxMP();
    check.fightPower = player->GetFightPowerValue();
    check.skills = m_figures.skills;
    check.damageTaken = m_figures.damageTaken;
    check.mpSpent = m_figures.mpSpent;
    // Time spent loading is left out, as the span starts when loading finished.
    check.milliseconds = ga::time::GetCurTime() - m_figures.loadFinishedTime;
    check.kills = m_figures.kills;
    check.hits = m_figures.hits;
    check.largestHit = static_cast<uint32_t>(m_figures.largestHit);
    check.criticalHits = m_figures.criticalHits;
    check.specialSkills = m_figures.specialSkills;
    // The one whose hits were counted; the copies that he fights are none of his.
    if (const CPlayer* mercenary = GetPlayerByID(player->m_nDuelOpponentID)) {
        // Without such a player in the scene, these two fields stay 0.
        check.mercenaryId = mercenary->GetID();
        check.mercenaryPower = mercenary->GetFightPowerValue();
    }
    // The number of different keys, not of pieces: 5 of one and 3 of another make 2.
    check.rewards = static_cast<uint32_t>(m_loot.size());
    check.directionChanges = m_figures.directionChanges;
    check.mercenaryDamageTaken = m_figures.mercenaryDamageTaken;
    check.mercenaryLargestHit = m_figures.mercenaryLargestHit;
    check.mercenaryDamage = m_figures.mercenaryDamage;
    OutputEx(14, "MSG_CG_BATTLE_CHECK\n");
    SendMsgToServer(Repeatable(check));
}

void CScene::SendSceneCaculateMsg(int result)
{
    // Both times are cut to whole seconds before they are subtracted: 45,500 ms become 45.
    const uint32_t limit = m_outcome.m_timeLimit / 1000;
    const uint32_t timer = m_outcome.m_finishTime / 1000;
    Cmd::tagClientSceneOver over{};
    // With a limit of 180 and a timer of 45, time running out sends 180, fail type 1 sends 180 -
    // 45 = 135, and anything else sends 45. The subtraction is unsigned, so for fail type 1 the
    // timer must not exceed the limit.
    over.seconds = result == kTimeWasUp ? limit : m_outcome.m_failType == 1 ? limit - timer : timer;
    over.result = result;
    // Has to agree with the number of goods that the loop adds behind the record.
    over.count = static_cast<uint32_t>(m_loot.size());
    RecordWriter record(over);
    for (const Loot& loot : m_loot) {
        Cmd::tagClientSceneOver::Goods goods{};
        goods.count = static_cast<uint32_t>(loot.goods.count);
        Cmd::setText(goods.name, loot.key);
        record.add(goods);
    }
    OutputEx(14, "tagClientSceneOver\n");
    SendMsgToServer(Repeatable(record.bytes()));
}
