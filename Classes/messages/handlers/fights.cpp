// Damage, death and coming back to life, as others have worked them out.
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/actor.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/scene.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/view/view.h"
#include "ga/math/saturate.h"

class CEnemyBossNameBarPage;
class CRelivePage;

namespace {

// An mp of this value in tagSyncPlayerHP leaves the player's MP as it is. Zero is an ordinary
// value there and does empty it.
constexpr uint32_t kKeepsMP = 0xFFFFFFFF;

// When this client has worked out that he falls, the scene knows already, and he wasn't alive any more.
void tellSceneOfFall(CScene& scene, const CShape& shape, bool wasAlive)
{
    // The caller must take wasAlive before it touches the HP. Without that test a second message
    // about the same death would tell the scene twice.
    if (wasAlive && shape.IsMainPlayer())
        scene.OnPlayerDied();
}

uint32_t changed(uint32_t value, int64_t by)
{
    // The sum is worked out in 64 bits, so it can drop below zero without wrapping before it is
    // cut to the range of uint32_t: 30 HP with a change of -50 gives -20, and so 0.
    return ga::math::saturate<uint32_t>(value + by);
}

// What a hit gives to the one who deals it, or takes from him. False for the other kinds.
bool changeSource(CShape& source, E_BLOOD_TYPE kind, uint32_t amount)
{
    // The amount is widened before the minus sign. Negated as uint32_t, 5 would turn into
    // 4294967291 and a loss would become a huge gain.
    const int64_t by = kind == BLOOD_SUBHP || kind == BLOOD_SUBMP ? -int64_t{amount} : int64_t{amount};
    if (kind == BLOOD_ADDMP || kind == BLOOD_SUBMP)
        source.SetMP(changed(source.GetMP(), by));
    else if (kind == BLOOD_ADDHP || kind == BLOOD_SUBHP || (kind == BLOOD_SUCK && source.GetHP() > 0))
        source.SetHP(changed(source.GetHP(), by));
    else if (kind != BLOOD_SUCK)
        return false;
    // A BLOOD_SUCK whose source has no HP left gets here too: the text is shown, but the HP stays
    // at 0, so that a fallen source isn't raised by its own hit.
    source.AddBloodText(amount, kind);
    // True means that the message was about the source alone, and HandleMonsterLostHp then leaves
    // the victim untouched.
    return true;
}

bool vanishesAtDeath(const CMonster& monster)
{
    // Monsters with these original ids are deleted at once in HandleShapeDied. They show no death
    // and aren't entered among the killed.
    return monster.GetOrigID() == 600 || monster.GetOrigID() == 601;
}

void noteKilled(CScene& scene, const CMonster& monster)
{
    const auto level = static_cast<ESCENELEVEL>(scene.GetSceneDifficult());
    // Whether a monster counts depends on the scene and its difficulty as well as on its id, so
    // the same id may be noted in one place and passed over in another.
    if (!SceneConfigMgr::GetInstance()->TheMonsterIsIgnoreonstage(scene.GetSceneID(), level, monster.GetID()))
        scene.m_waves.m_killedMonsters.insert(monster.GetID());
}

void reportRelive(const CPlayer& player, bool isFull)
{
    using Report = Cmd::tagPlayerStateReport;
    // Must run after the new HP has been set, as hpLost is the gap that is left: with a maximum of
    // 1000 and 400 HP on return it is 600, and after a full return 0.
    Report report = player.StateReport(isFull ? Report::kReset : Report::kHealed);
    report.hpLost = static_cast<int32_t>(player.GetMaxHP() - player.GetHP());
    SendMsgToServer(report);
}

// Health

void HandleMonsterLostHp(const Cmd::tagMonsterLostHP& hit)
{
    CShape* victim = FindShape(hit.type, hit.id);
    CShape* source = FindShape(hit.sourceType, hit.sourceId);
    // Both sides must be known here. A hit whose source is gone is dropped as a whole, even if the
    // victim is still there.
    if (!victim || !source || !victim->IsActor())
        return;
    // A miss ends here with a text of 0, before the source can gain or lose by it.
    if (hit.isMiss == 1)
        return victim->AddBloodText(0, BLOOD_SHANBI);
    const auto kind = static_cast<E_BLOOD_TYPE>(hit.bloodType);
    if (changeSource(*source, kind, hit.amount))
        return;

    // A rebounded hit isn't shown as critical, and further down it returns before the death is
    // shown, even if it took the last HP.
    const bool isRebound = kind == BLOOD_FANTAN;
    victim->LostHP(hit.amount, hit.isCritical && !isRebound, source, kind, true);
    if (isRebound || victim->GetHP() > 0)
        return;
    victim->ShowDeath(CShape::Death::kDeclared);
    if (victim->IsFloating())
        victim->MoveOffset(0, 0, 5, -20);
    else
        victim->MoveOffset(0, 0, 0, 0);
}

void HandleFightLostHP(const Cmd::tagShapeLoseHP& loss, CPlayer&, CScene& scene)
{
    CShape* shape = FindShape(loss.type, loss.id);
    if (!shape)
        return;
    // Read before the loss is applied, because afterwards a shape that has just fallen looks the
    // same as one that lay there already.
    const bool wasAlive = shape->GetHP() > 0;
    // The message carries the loss and not the HP that remain. A loss larger than the HP ends at
    // 0.
    shape->SetHP(changed(shape->GetHP(), -int64_t{loss.lost}));
    if (shape->GetHP() > 0)
        return;
    shape->ShowDeath(CShape::Death::kDeclared);
    tellSceneOfFall(scene, *shape, wasAlive);
}

void HandlePlyaerHpChance(const Cmd::tagSyncPlayerHP& health, CScene& scene)
{
    CShape* shape = FindShape(health.type, health.id);
    if (!shape || !shape->IsActor())
        return;
    // Unlike HandleFightLostHP, this sets the HP to the value sent, so receiving the same message
    // twice leaves the same HP.
    shape->SetHP(health.hp);
    if (shape->AsPlayer() && health.mp != kKeepsMP)
        shape->SetMP(health.mp);
    // For other shapes 0 HP is just a number here. The fail page, the lying pose and the word to
    // the scene are for the main player.
    if (!shape->IsMainPlayer() || health.hp != 0)
        return;
    OpenFailPage(false);
    shape->PlayActionImmediately("c000", kForEver);
    scene.OnShapeDied(shape, nullptr, true);
}

void HandleShapeDied(const Cmd::tagShapeDied& died, CScene& scene)
{
    CShape* shape = FindShape(died.bekilltype, died.bekillid);
    if (!shape)
        return;
    if (died.isSlow == 1)
        scene.BeginSlowKill();
    if (CMonster* monster = shape->AsMonster()) {
        // This return leaves out everything below, as the monster must not be used once it has
        // been deleted.
        if (vanishesAtDeath(*monster))
            return monster->Delete();
        noteKilled(scene, *monster);
    }
    // This client may have shown the death already, when its own reckoning brought the HP to 0.
    // Then ShowDeath, the script and the word to the scene are skipped, while the page below still
    // opens for the main player.
    const bool wasAlive = shape->GetHP() > 0;
    if (wasAlive) {
        shape->ShowDeath(CShape::Death::kDeclared);
        if (shape->AsPlayer())
            shape->ExcuteScriptFunction("role_died");
    }
    shape->SetHP(0);
    tellSceneOfFall(scene, *shape, wasAlive);

    // In a duel the main player's death opens neither of the two pages.
    if (!shape->IsMainPlayer() || scene.GetID() == scene_id::kDuel)
        return;
    if (scene.GetID() == scene_id::kTimedBoss)
        OpenPage<CRelivePage>();
    else
        OpenFailPage(false);
}

void HandlePlayerRelived(const Cmd::tagPlayerRelived& relived, CPlayer&, CScene& scene)
{
    CPlayer* player = scene.GetPlayerByID(relived.id);
    // The scene object has to match as well as the player, so that a message meant for another
    // scene doesn't move or heal him in this one.
    if (!player || relived.sceneobjectid != scene.GetSceneObjectID())
        return;
    // An hp of 0 stands for a full return, with HP and MP at their maximum. With hp 300 and mp 0
    // he gets 300 HP and still full MP, since an mp of 0 means full by itself.
    const bool isFull = relived.hp == 0;
    player->CancelHardStraight();
    // A position that isn't sane is passed over, and he comes back to life where he lies.
    if (AreSane(relived.x, relived.y))
        PlaceShape(*player, relived.x, relived.y);
    player->SetHP(isFull ? player->GetMaxHP() : relived.hp);
    player->SetMP(isFull || relived.mp == 0 ? player->GetMaxMP() : relived.mp);
    player->ResetSkillCoolDownTime();
    player->PlayActionImmediately("fs000");
    player->SetNq(player->GetMaxNq());
    if (player->IsMainPlayer()) {
        // The report reads the HP set above, and the view takes the position given by PlaceShape,
        // so both have to follow those steps.
        reportRelive(*player, isFull);
        GetGameView().SetCurViewPos(player->GetPosX(), player->GetPosY());
    }
    const int id = static_cast<int>(relived.id);
    player->ExcuteScriptFunction("role_relived", id);
    scene.ExcuteScriptFunction("onrelive", id);
}

// States

void HandlePlyaerDown(const Cmd::tagSyncPlayerDown& down)
{
    CShape* shape = FindShape(down.type, down.id);
    // Down is acted on for players and for the value 1. Other values change nothing and don't lift
    // him up either.
    if (!shape || !shape->AsPlayer() || down.value != 1)
        return;
    shape->PlayActionImmediatelyEx("d002", 1, 1, 2000);
    shape->BeginHardStraight(1500);
}

void HandleSetGod(const Cmd::tagSetGod& god, CPlayer&, CScene& scene)
{
    // The shape may be unknown here. The boss bar is closed and the monsters are hidden all the
    // same.
    if (CShape* shape = FindShape(god.type, god.id))
        shape->BeginGodTime(kForEver);
    ClosePage<CEnemyBossNameBarPage>();
    scene.HideAllMonster();
}

void HandleCannotBeAttack(const Cmd::tagNotifyCannotBeAttack& notice, CPlayer&, const CScene& scene)
{
    // A notice for the whole scene names the scene it means, and one that arrives after a change
    // of scene is ignored.
    if (notice.mode == notice.kWholeScene && notice.sceneid == scene.GetID())
        AllShapeCanBeAttack(notice.canBeAttacked);
    // The lookup is done for both modes, and the test of the mode keeps a notice for the whole
    // scene from touching a single player.
    if (CPlayer* player = scene.GetPlayerByID(notice.id); player && notice.mode == notice.kOnePlayer) {
        player->EnableCanBeAttack(notice.canBeAttacked);
        player->SetVisible(false);
    }
}

void HandleVehicleBack(const Cmd::tagVehicleBack& back, CPlayer&, const CScene& scene)
{
    // A vehicle that this scene doesn't know is passed over.
    if (CMonster* vehicle = scene.GetMonsterByID(back.monsterId))
        vehicle->BeginGodTime(3000);
}

}  // namespace

void addFightMessages(MessageTables& tables)
{
    tables.on(HandleMonsterLostHp, "MSG_CG_MONSTER_LOSTHP", &Cmd::tagMonsterLostHP::isMiss);
    tables.on(HandleFightLostHP, "MSG_GC_HEROFIGHTHP_LOSE", &Cmd::tagShapeLoseHP::lost);
    tables.on(HandlePlyaerHpChance, "MSG_CG_PLAYER_HP_CHANGE", &Cmd::tagSyncPlayerHP::hp);
    tables.on(HandleShapeDied, "MSG_CG_SHAPEDIED");
    tables.on(HandlePlayerRelived, "MSG_PALEYR_RELIVED");
    tables.on(HandlePlyaerDown, "MSG_CG_SYNC_PLAYER_DOWN");
    tables.on(HandleSetGod, "MSG_CGEX_SET_GOD");
    tables.on(HandleCannotBeAttack, "MSG_CGEX_NOTIFY_CANNOT_BEATTACK");
    tables.on(HandleVehicleBack, "MSG_CGEX_NOTIFY_VEHICLE_BACK");
}
