// The player's data and goods.
#include "Classes/world/player/player.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/data/user_options.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/shapes.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/bag/quick_prompts.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/equipment/equipcombinpage.h"
#include "Classes/screens/equipment/washrefinepage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kNewResources = 14500, kGoodsGained = 30482 };

// The one before leaves his place to him.
CPlayer& replaceMainPlayer()
{
    auto player = std::make_unique<CPlayer>();
    std::unique_ptr<CPlayer>& kept = GameManager::GetInstance()->m_pMainPlayer;
    if (kept) {
        player->SetPosXYZ(kept->GetPosX(), kept->GetPosY(), kept->GetPosZ());
        if (CGameObject* scene = kept->GetParent())
            scene->RemoveObject(kept.get());
    }
    DestroyLater(std::exchange(kept, std::move(player)));
    return *kept;
}

// Some can't be entered again.
int sceneToResume(int saved)
{
    const bool isOver = saved == 0 || IsTreasureHunt(saved) || saved == scene_id::kWorldBoss;
    return isOver ? scene_id::kFirstTown : saved;
}

void setVariable(CPlayer& player, const Json& variable)
{
    const Json name = variable["varsname"];
    const Json value = variable["varsvalue"];
    if (!name.isText() || !value)
        return;
    if (value.isInteger())
        player.SaveVarInt(name.text(), static_cast<int>(value.number<int64_t>()));
    else
        player.SaveVarString(name.text(), value.text());
}

void tellGuidesOf(const std::string& origname)
{
    CGamePromptPage::DoGamePromptGuide("check_getgoods_task", origname.c_str());
}

// Of its row in the table; 0 without one.
int numberOf(const std::string& origname, const char* column)
{
    return cellNumber(GetGoodsTable(), origname, column);
}

bool wantsToBeUsed(const std::string& origname)
{
    return numberOf(origname, "introduceuse") > 0;
}

void showArrival(const CGoods& goods, bool isFromDrop)
{
    if (!GetGoodsTable())
        return;
    if (isFromDrop && GetCurrentScene())
        GoodsDropKnapsack(goods.GetOrigName(), static_cast<int>(goods.getEGP(EGP_CURRENTACCOUNT)));
    if (GetGameState() != E_JINGJICHANG || GetRoleState().m_eFightSceneState != FIGHTSCENESTATE_LADDER)
        CallPage(&CMainScenePage::GetGoods, goods.GetOrigName());
}

void showGain(const CGoods& goods, int gain)
{
    if (GetGameState() == E_MAINLOOP || GetGameState() == E_JINGJICHANG)
        GoodsDropKnapsack(goods.GetOrigName(), gain);
    const char* colour = GetGoodsPinZhiColorString(numberOf(goods.GetOrigName(), "pinzhi"));
    const char* name = ga::language::GetStringByID(static_cast<int>(goods.GetGoodsNameID()));
    TNoastL({ga::language::formatText(kGoodsGained, colour, name, gain)});
}

void HandleInitData(const Cmd::tagInitData& data, const RecordReader& msg)
{
    CPlayer& player = replaceMainPlayer();
    GetRoleState().m_bFirstLoad = true;
    Cmd::tagShowPlayerNum wish{};
    wish.count = options::shownPlayers();
    SendMsgToServer(wish);

    const auto text = msg.inflate(sizeof data, data.length);
    if (!text)
        return;
    player.json_decode(*text);
    player.m_nServerID = static_cast<int>(data.zoneid);
    player.SetFinalXSpeed(4);
    player.SetRoleCreateTime(static_cast<int>(data.createTime));
    UBUserGameDateImpl::SetRoleDate(data.isNewRole ? UBUserGameDateImpl::kRoleCreated
                                                   : UBUserGameDateImpl::kEnteredGame);
    if (player.GetDataInit() == 0)
        return RequestEnterScene(scene_id::kFirstLesson, 0, 0, 1);
    RequestEnterScene(sceneToResume(player.GetVarInt("SAVE_SCENE_ID")), 0,
                      player.GetVarInt("offline_SceneObject_id"), 1);
    player.SendMsgRequireMyLadderRank();
}

void HandleSetVar(const Cmd::tagSetVar& change, const RecordReader& msg, CPlayer& player)
{
    const Json variables = Json::parse(msg.text(sizeof change));
    for (const Json& variable : variables.isArray() ? variables.items() : std::vector{variables})
        setVariable(player, variable);
}

void HandleMoneyChanged(const Cmd::tagMoneyChanged& now, CPlayer& player)
{
    const bool isInTower =
        now.sceneid == scene_id::kEndlessTower && GetCurrentSceneID() == scene_id::kEndlessTower;
    player.m_nTowerExp =
        isInTower && now.exp > player.GetExp() ? player.m_nTowerExp + (now.exp - player.GetExp()) : 0;

    player.SetSalary(now.salary);
    player.SetHisSalary(now.hisSalary);
    player.SetGold(now.gold, now.announce);
    player.SetMoney(now.money, now.announce);
    player.SetAchievement(now.achievement);
    player.SetCritters(now.critters, now.announce);
    player.SetExp(now.exp, now.announce);
    player.SetVipExp(now.vipExp);
    player.SetOccLevel(now.occLevel);
    player.SetEssence(now.essence, now.announce);
}

void HandleRoleStudySkill(const Cmd::tagRoleStudySkill& learned, CPlayer& player)
{
    player.StudySkillID(static_cast<int>(learned.slot), static_cast<int>(learned.skillId));
}

// Goods

void HandleReFreshBag(const Cmd::tagRefreshBag& refresh, const RecordReader& msg, CPlayer& player)
{
    const Json bag = Json::parse(msg.text(sizeof refresh));
    if (!bag)
        return;
    player.json_decode_bags(bag["bags"]);
    player.json_decode_items(bag["items"]);
    FreshGoodsPos();
}

void HandleAddGoods(const Cmd::tagAddGoods& add, const RecordReader& msg, CPlayer& player)
{
    std::unique_ptr<CGoods> goods = CGoods::Take();
    if (!goods->json_decode(msg.text(sizeof add)))
        return AddToGarbage(std::move(goods));
    const std::string uuid = goods->GetUUID();
    if (player.GetGoodsByID(uuid)) {  // it came before
        AddToGarbage(std::move(goods));
        return FreshGoodsPos();
    }
    const std::string origname = goods->GetOrigName();
    const bool isEquipment = IsEquipment(goods->GetGoodsType());
    showArrival(*goods, add.fromDrop);
    // For one without a free place, too: the server finds it one.
    player.AddGoods(std::move(goods), add.fromDrop);
    if (!uuid.empty())
        CallPage(&CPackagePage::MarkGoodsAsNew, uuid);
    FreshGoodsPos();
    if (player.GetVarInt("mainbar_hicon_8") > 0)
        CallPage(&CMainBarPage::setbag_new, true, uuid);
    tellGuidesOf(origname);
    if (isEquipment) {
        CallPage(&CEquipCombinPage::SetCompundQuip, uuid);
        CallPage(&CQuickChangeEquip::AddGoods, uuid, true);
    } else if (wantsToBeUsed(origname))
        CallPage(&CQuickGetGift::AddGoods, uuid);
}

void HandleDelGoods(const Cmd::tagDelGoods& deleted, const RecordReader& msg, CPlayer& player)
{
    if (const CGoods* goods = player.GetGoodsByID(msg.text(sizeof deleted)))
        player.DelGoodsInBags(goods);
    FreshGoodsPos();
}

void HandleSetGoodsInBags(const Cmd::tagSetGoodsInBags& list, const RecordReader& msg, CPlayer& player)
{
    for (const auto& entry : msg.entries<Cmd::tagGoodsPlace>(sizeof list, list.count)) {
        const CGoods* goods = player.GetGoodsByID(Cmd::text(entry.uuid));
        player.SetGoodsInBags(entry.place, goods, false);
        if (goods)
            tellGuidesOf(goods->GetOrigName());
    }
    FreshGoodsPos();
}

void HandleSetGoodsInEquip(const Cmd::tagSetGoodsInEquip& list, const RecordReader& msg, CPlayer& player)
{
    for (const auto& entry : msg.entries<Cmd::tagGoodsPlace>(sizeof list, list.count))
        player.SetGoodsInEquip(entry.place, player.GetGoodsByID(Cmd::text(entry.uuid)));
    FreshGoodsPos();
}

void HandleReFreshGoodsProperty(const Cmd::tagRefreshGoodsProperty& change, const RecordReader& msg,
                                CPlayer& player)
{
    const std::string uuid(Cmd::text(change.uuid));
    CGoods* goods = player.GetGoodsByID(uuid);
    if (!goods)
        return;
    const unsigned before = goods->getEGP(EGP_CURRENTACCOUNT);
    goods->json_decode(msg.text(sizeof change));
    if (player.GetGoodsPosInEquip(uuid) != -1)
        player.UpdatePlayerFinalProperty();
    const unsigned count = goods->getEGP(EGP_CURRENTACCOUNT);
    if (change.showGain && !change.quiet && count > before)
        showGain(*goods, static_cast<int>(count - before));

    const std::string origname = goods->GetOrigName();
    tellGuidesOf(origname);
    FreshGoodsPos();
    if (wantsToBeUsed(origname))
        CallPage(&CQuickGetGift::AddGoods, uuid);
}

void HandleLogicEquipReFresh(const Cmd::GameMsg<74>&)
{
    if (CPlayer* player = GetMainPlayer())
        player->UpdatePlayerFinalProperty();
    CallPage(&CWashRefinePage::WashNewsDataReadR);
}

// The client

void HandlePlayerShowList(const Cmd::tagPlayerShowList& list, const RecordReader& msg, CScene& scene)
{
    scene.UpdateListShow(msg.entries<uint32_t>(sizeof list, list.count));
}

void HandleResUpdate(const Cmd::GameMsgEx<272>&)
{
    OpenPage<CMsgBoxPage>(ga::language::GetStringByID(kNewResources), EMSG_YESNO, OnReturnVerstionUpdate,
                          nullptr);
}

}  // namespace

void addPlayerMessages(MessageTables& tables)
{
    tables.on(HandleInitData, "MSG_GC_INIT_DATA");
    tables.on(HandleSetVar, "MSG_CG_SETVAR");
    tables.on(HandleMoneyChanged, "MSG_CG_MONEYCHANGED");
    tables.on(HandleRoleStudySkill, "MSG_CG_ROLESTUDYSKILL");
    tables.on(HandleReFreshBag, "MSG_REFRESH_BAG");
    tables.on(HandleAddGoods, "MSG_CG_ADDGOODS");
    tables.on(HandleDelGoods, "MSG_CGDELGOODS");
    tables.on(HandleSetGoodsInBags, "MSG_CGSETGOODSINBAGS");
    tables.on(HandleSetGoodsInEquip, "MSG_CGSETGOODSINEQUIP");
    tables.on(HandleReFreshGoodsProperty, "MSG_CG_REFRESHGOODSPROPERTY");
    tables.on(HandleLogicEquipReFresh, "MSG_CG_LOGIC_EQUIPREFRESH");
    tables.on(HandlePlayerShowList, "");
    tables.on(HandleResUpdate, "");
}
