// Who is in the scene, and what players look like.
#include "Classes/net/records/shapes.h"

#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/offline_player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/math/util.h"

using ga::console::OutputEx;

namespace {

// Brings monsters, players and hired mercenaries into the scene and keeps the looks of players
// current. HandleShapeAdd checks scene and position and passes on to addMonster or addPlayer,
// which both finish in finishAdding; there the newcomer is told the own player's buffs, which
// HandleEnterSceneSynSelfBuffer takes in at the other end. Monsters can also come as a list. Both
// ways try wakeKnownMonster first, so that a monster built earlier is not built twice. A mercenary
// is made completely before it is decided whether the scene gets it.
constexpr uint32_t kFirstBody = 11;
constexpr float kWalkingSpeed = 4;
constexpr int kCampRobbers = 3;

// The body of so many bytes; nothing unless all of them are there.
std::span<const uint8_t> bodyOf(const RecordReader& msg, size_t offset, int64_t length)
{
    // The size is compared as a signed number, so a negative length matches nothing and also ends
    // as an empty body.
    const auto body = msg.bytes(offset, length);
    return std::ssize(body) == length ? body : std::span<const uint8_t>();
}

// Gives the body a reader of its own, so the text is read from these bytes alone and not from the
// rest of the message.
std::string textOf(std::span<const uint8_t> body)
{
    return RecordReader(body).text(0);
}

// Lets a monster begin that was made behind the loading screen. Null when there is no such one.
CMonster* wakeKnownMonster(CScene& scene, uint32_t id, uint32_t row, float x, float y)
{
    CMonster* monster = scene.GetMonsterByID(id);
    // The same id with another row is a different monster, so the caller has to build it.
    if (!monster || monster->IsGone() || monster->GetOrigID() != row)
        return nullptr;
    monster->SetPosXY(x, y);
    monster->EnableAI(true);
    monster->Sleep(monster->GetActiveSleepTime());
    if (!monster->IsDefaultAI())  // those show themselves when they are born
        monster->SetVisible(true);
    return monster;
}

// So that the newcomer sees them.
void tellOwnBuffs(const CShape& newcomer)
{
    const CPlayer* me = GetMainPlayer();
    // There is nobody to tell when the own player is missing or is the newcomer himself.
    if (!me || me == &newcomer)
        return;
    for (const CBuffer* buff : me->Children<CBuffer>(kTypeBuffer)) {
        // Whoever gave the buff can be someone other than its bearer, so both travel: the giver
        // here, the own player as the source.
        const ShapeRef giver(buff->GetShiFangShape());
        Cmd::tagSynSelfBuffer sync{};
        sync.destShapeType = newcomer.GetType();
        sync.destShapeID = newcomer.GetID();
        sync.srcShapeType = me->GetType();
        sync.srcShapeID = me->GetID();
        sync.bufferID = buff->GetBufferID();
        sync.fHurtScale = buff->GetHurtScale();
        sync.bufferLastTime = buff->GetBufferLastTime();
        sync.shiFangT = giver.type;
        sync.shiFangID = giver.id;
        // Sent besides the full duration, so that the receiver can take the buff up part-way
        // instead of from its start.
        sync.bufElapse = buff->GetBufferElapse();
        sync.fixNum = buff->GetFixNum();
        // The pattern names ids before types, unlike the assignments above. Its eleven places must
        // match the arguments in order and kind.
        SendRequest(sync,
                    " ,destShapeID:%d ,destShapeType:%d ,srcShapeID:%d ,srcShapeType:%d ,bufferID:%d "
                    ",fHurtScale:%f ,bufferLastTime:%d ,bufElapse:%d ,shiFangID:%d ,shiFangT:%d ,fixNum:%d",
                    sync.destShapeID, sync.destShapeType, sync.srcShapeID, sync.srcShapeType, sync.bufferID,
                    sync.fHurtScale, sync.bufferLastTime, sync.bufElapse, sync.shiFangID, sync.shiFangT,
                    sync.fixNum);
    }
}

// Both callers do this before they decode the body, so the body has the last word on anything it
// sets too.
void introduce(CShape& shape, const Cmd::tagShapeAdd& add)
{
    shape.SetName(std::string(Cmd::text(add.name)).c_str());
    shape.Ai().bornEffectId = add.bornEffect;
}

// The last steps shared by monsters and players. They come after decoding, so the position from
// the message stands over one in the body.
void finishAdding(const CScene& scene, CShape& shape, const Cmd::tagShapeAdd& add)
{
    shape.SetPosXYZ(add.x, add.y, 0);
    if (scene.GetID() == scene_id::kArena)
        shape.SetVisible(false);
    tellOwnBuffs(shape);
    // Logs the position asked for beside the one the shape really has, which shows whether it was
    // moved.
    OutputEx(10, "Add Shape[%d] [%d] [%.2f %.2f] [%.2f %.2f]\n", add.type, add.id, add.x, add.y,
             shape.GetPosX(), shape.GetPosY());
}

void addMonster(CScene& scene, const Cmd::tagShapeAdd& add, std::span<const uint8_t> body)
{
    // A monster that was already there keeps its data; only a boss still needs its name bar.
    if (const CMonster* known = wakeKnownMonster(scene, add.id, add.value, add.x, add.y)) {
        if (known->IsBoss())
            CallPage(&CEnemyBossNameBarPage::ShowBoss, known->GetID(), known->GetType());
        return;
    }
    CMonster& monster = *scene.CreateMonster(add.id, false);
    monster.EnableAI(true);
    // The cart that the player robs.
    if (GetMyVarInt("DW_IS_ROBBER") > 0 && static_cast<uint32_t>(GetMyVarInt("zp_biaoCheObjId")) == add.id)
        monster.SetCamp(kCampPlayers);
    introduce(monster, add);
    // The body describes the monster in full. If it does not decode, the monster is built from its
    // table row, which add.value holds.
    if (!monster.json_decode(textOf(body)))
        monster.CreateByID(add.value);
    finishAdding(scene, monster, add);
}

void addPlayer(CScene& scene, const Cmd::tagShapeAdd& add, std::span<const uint8_t> body)
{
    if (scene.GetSceneObjectID() == scene_id::kArena)
        return;
    CPlayer* player = scene.GetPlayerByID(add.id);
    // A player already in the scene is brought up to date instead of being added again. A new one
    // gets its id before the scene takes it over.
    if (!player) {
        auto newcomer = std::make_unique<CPlayer>();
        newcomer->SetID(add.id);
        player = scene.AddObject(std::move(newcomer));
    }
    // Body and speed are defaults set before decoding, so that the player's own data can replace
    // them.
    player->SetModelID(kFirstBody);
    player->SetFinalXSpeed(kWalkingSpeed);
    introduce(*player, add);
    protomsg::Playerinfo info;
    // A failed parse can leave the message half filled. Clearing it gives the player plain
    // defaults instead of a mixture.
    if (!info.ParseFromArray(body.data(), static_cast<int>(body.size())))
        info.Clear();
    player->proto_decode(info);
    if (scene.GetIsFightMap()) {
        player->PreLoadAllSkill();
        // For someone who protects a cart the others count as robbers. This follows proto_decode,
        // so the decoded data cannot undo it.
        if (GetMyVarInt("DW_IS_PROTECTER") > 0)
            player->SetCamp(kCampRobbers);
    }
    finishAdding(scene, *player, add);

    PlaceShape(*player, add.x, add.y);
    if (player->GetIsMining()) {
        player->BeginMining();
        // Turns the player towards the mining place: -90 when he stands to the right of it,
        // otherwise 90.
        player->SetDirAngle(player->GetPosX() > player->Traits().miningX ? -90 : 90);
    } else {
        player->StopMining();
    }
    // For players this value is no table row: 0 means hidden. It comes last, so that nothing above
    // shows him again; HandleSceneLoadFinshed does so once he has loaded.
    if (add.value == 0)
        player->SetVisible(false);
}

// Their scripts bring the monsters in.
bool holdsMonstersBack(int sceneId)
{
    // Both ends belong to the range, so 951 and 958 hold their monsters back too.
    return (sceneId >= 951 && sceneId <= 958) || IsCampBattle(sceneId);
}

void addListedMonster(CScene& scene, const Cmd::tagSceneMonsterAdd::Monster& entry)
{
    CMonster* monster = wakeKnownMonster(scene, entry.id, entry.row, entry.x, entry.y);
    // A woken boss has its bar reset before it is filled with the monster's data.
    if (monster && monster->IsBoss()) {
        CallPage(&CEnemyBossNameBarPage::Rest);
        CallPage(&CEnemyBossNameBarPage::SetEnemyBossInfo, monster->GetID(), monster->GetType());
    }
    if (!monster) {
        monster = scene.CreateMonster(entry.id, false);
        monster->CreateByID(entry.row, true);
        // The server's health replaces that of the table row. The maximum is set first, so that
        // the health is not measured against the old one.
        if (entry.hasHP) {
            monster->SetMaxHP(entry.maxHP);
            monster->SetHP(entry.hp);
        }
        monster->SetPosXY(entry.x, entry.y);
        monster->EnableAI(true);
        // Concerns newly built monsters only; woken ones stay awake. It follows EnableAI, so that
        // sleep and hiding have the last word.
        if (holdsMonstersBack(scene.GetID())) {
            monster->Sleep(-1);
            monster->SetVisible(false);
        }
    }
    // Applies to woken and new monsters alike.
    if (scene.GetID() == scene_id::kEternalGuard)
        monster->Ai().bornEffectId = 0;
}

std::unique_ptr<COfflinePlayer> makeMercenary(const Cmd::tagOffLinePlayerData& data, const std::string& text)
{
    auto mercenary = std::make_unique<COfflinePlayer>();
    mercenary->json_decode(text);
    mercenary->SetFinalXSpeed(kWalkingSpeed);
    const kmVec3 middle = GetGameView().GetCurViewPos();
    // A random spot up to 2 to either side of the middle of the view and up to 2 below it.
    // HandleGetOffLinePlayerData replaces it if the mercenary enters.
    const float x = middle.x + ga::math::MathRandFloat(-2, 2);
    mercenary->SetPosXY(x, middle.y + ga::math::MathRandFloat(-2, 0));
    mercenary->m_copy = {.isOfflineCopy = true,
                         .isDie = data.isDead != 0,
                         .isTimeOut = data.isTimeOut != 0,
                         .isStarPlayer = data.isStarPlayer != 0,
                         .relivePrice = data.relivePrice,
                         .rehirePrice = data.rehirePrice};
    // The order matters: the final values need the decoded data, the maxima need the final values,
    // and health and mana are then filled up to the maxima.
    mercenary->UpdatePlayerFinalProperty();
    mercenary->SetMaxHP(mercenary->GetFinalHP());
    mercenary->SetMaxMP(mercenary->GetFinalMP());
    mercenary->SetHP(mercenary->GetMaxHP());
    mercenary->SetMP(mercenary->GetMaxMP());
    mercenary->SaveVarInt("TMP_HITDOWNALL", data.hitDownAll);
    return mercenary;
}

void HandleShapeAdd(const Cmd::tagShapeAdd& add, const RecordReader& msg, CScene& scene)
{
    // A message for another scene object, or one with unusable coordinates, is dropped before
    // anything is built.
    if (add.sceneobjectid != scene.GetSceneObjectID() || !AreSane(add.x, add.y))
        return;
    const auto body = bodyOf(msg, sizeof add, add.length);
    // Shapes of other types are ignored.
    if (add.type == kTypeMonster)
        addMonster(scene, add, body);
    else if (add.type == kTypePlayer)
        addPlayer(scene, add, body);
}

void HandleShapeDel(const Cmd::tagShapeDel& gone, CScene& scene)
{
    if (CPlayer* player = FindOtherPlayer(gone.id))
        scene.DeleteChildObject(player);
}

void HandleSceneMonsterAdd(const Cmd::tagSceneMonsterAdd& list, const RecordReader& msg, CScene& scene)
{
    for (const auto& entry : msg.entries<Cmd::tagSceneMonsterAdd::Monster>(sizeof list, list.count)) {
        // Each entry is judged by itself, so one that does not fit does not hold up the rest of
        // the list.
        if (entry.sceneobjectid == scene.GetSceneObjectID() && AreSane(entry.x, entry.y))
            addListedMonster(scene, entry);
    }
}

void HandleEnterSceneSynSelfPos(const Cmd::tagShapeEnterSceneSynSelfPos& entry)
{
    CShape* shape = FindShape(entry.srcType, entry.srcId);
    if (shape && AreSane(entry.posx, entry.posy))
        shape->SetPosXY(entry.posx, entry.posy);
}

void HandleEnterSceneSynSelfBuffer(const Cmd::tagSynSelfBuffer& sync, const CPlayer& player)
{
    CShape* sender = FindShape(sync.srcShapeType, sync.srcShapeID);
    const zConfigTable* buffs = GetBufferTable();
    // The sender must already be known here, and the record must be meant for this player.
    if (!sender || !buffs || sync.destShapeID != player.GetID())
        return;
    const uint32_t buff = sync.bufferID;
    // The hurt scale is looked up in the local table; the one in the record is not used.
    sender->AddBufferEx(static_cast<int>(buff), buffs->cellToFloat(buff, "HURT_SCALE"),
                        static_cast<int>(sync.bufferLastTime), sync.shiFangT, sync.shiFangID, sync.bufElapse,
                        sync.fixNum, 0);
}

void HandleGetOffLinePlayerData(const Cmd::tagOffLinePlayerData& data, const RecordReader& msg, CPlayer& me,
                                CScene& scene)
{
    const auto text = msg.inflate(sizeof data, data.length);
    if (!text)
        return;
    auto made = makeMercenary(data, *text);
    // An id of 0 or the player's own cannot be a mercenary, so the figure is discarded.
    if (made->GetID() == 0 || made->GetID() == me.GetID())
        return;
    // Set whether or not the mercenary enters.
    me.m_nDuelOpponentID = static_cast<int>(made->GetID());
    // One who enters and can fight goes on to the scene. One who does not enter has his id put on
    // the name bar if he is dead or out of time; the other cases end without a display.
    const bool canFight = !data.isDead && !data.isTimeOut;
    if (data.enters != 1 && !canFight)
        CallPage(&CMercenaryNameBarPage::SetMercenaryId, made->GetID());
    if (data.enters != 1 || !canFight)
        return;

    OutputEx(10, "成功加佣兵进场景RecMsg MSG_GC_GETOFFLINEPLAYER_DATA\n");
    // The scene owns him from here on and made is empty, so the code below goes through the
    // reference.
    CPlayer& mercenary = *scene.AddObject(std::move(made));
    mercenary.PreLoadAllSkill();
    // Near the player, in place of the random spot in the view.
    const kmVec2 place = me.GetArroundPos(1, 1, false);
    mercenary.SetPosXY(place.x, place.y);
    // Called once he is in the scene and in place, so that the script can find him by his id.
    callIn(GetCommonPageScript(), "onPartnerEnterScene", mercenary.GetID());
    CallPage(&CMercenaryNameBarPage::SetMercenaryId, mercenary.GetID());
}

void HandleUpdateEquipShow(const Cmd::tagUpdateEquipShow& change, const RecordReader& msg,
                           const CScene& scene)
{
    const auto body = bodyOf(msg, sizeof change, change.length);
    // An incomplete body comes back empty and leaves the player's look unchanged.
    if (CPlayer* player = scene.GetPlayerByID(change.playerId); player && !body.empty())
        player->json_decode(textOf(body));
}

void HandleSyscUnion(const Cmd::tagSyncUnion& sync)
{
    if (CPlayer* player = FindOtherPlayer(sync.playerId))
        player->SetUnionMyInfo(sync.info);
}

void HandleSyncTitleUse(const Cmd::tagSyscTitle& sync, const RecordReader& msg)
{
    CPlayer* player = FindOtherPlayer(sync.playerId);
    if (!player)
        return;
    // The message holds the whole set, so the old titles go first; a count of 0 leaves none.
    player->ClearTitle();
    for (const stUseTitle& title : msg.entries<stUseTitle>(sizeof sync, sync.count))
        player->AddTitle(&title);
    player->ScreenShowTitle();
}

}  // namespace

// Registers the nine handlers above; the other functions here are only their helpers.
void addShapeMessages(MessageTables& tables)
{
    tables.on(HandleShapeAdd, "MSG_CG_SHAPEADD");
    tables.on(HandleShapeDel, "MSG_CG_SHAPEDEL");
    tables.on(HandleSceneMonsterAdd, "");
    tables.on(HandleEnterSceneSynSelfPos, "MSG_CG_SHAPEENTERSCENESYNSELFPOS");
    tables.on(HandleEnterSceneSynSelfBuffer, "MSG_CG_SHAPEENTERSCENESYNSELFBUFFER");
    tables.on(HandleGetOffLinePlayerData, "加佣兵RecMsg MSG_GC_GETOFFLINEPLAYER_DATA");
    tables.on(HandleUpdateEquipShow, "");
    tables.on(HandleSyscUnion, "MSG_SYSC_UNION");
    tables.on(HandleSyncTitleUse, "MSG_CG_SYNC_TITLE_USE");
}
