// Stages, drops and the end of a fight.
#include <array>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/sweeps.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/trials/wujinshilianwaitingpage.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/map/scenesweeprewardpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/exercisefailpage.h"
#include "Classes/screens/stages/results/exercisescorepage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/stages/results/yonghengshouweiscorepage.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

// Applies what the server says about a running fight to the scene, the player and the result
// pages. While the fight lasts, stage messages move the edges of the walkable range and drop
// messages fill the scene or the player's pick-up list. A settlement then ends it:
// HandleSceneCaculate clears the monsters, books the loot and fills the score page, whose cards
// HandleUpdateLottery can replace later, while HandleSceneCalculateEx feeds pages of its own from
// JSON. Three handlers report to the shared m_awaited of the role state before they do anything
// else. addResultMessages ties the handlers to the message tables.
class CSceneSweepPage;

namespace {

// Ids of language texts: the first is a pattern filled with a name and a rank, the second goes to
// the message that leaves the fight.
enum Text { kHasAdvanced = 100162, kCannotSettle = 180657 };

// Goods dropped in a region are lifted to this height if they would lie lower: a y of -5 becomes
// -3.5, while -2 stays.
constexpr float kLowestDropY = -3.5f;
// The players of such a scene may walk back.
constexpr int kKindWithOpenRear = 4;

// In the order in which scripts give them too.
std::array<int, 23> scoreOf(const Cmd::tagSceneCalculate& end)
{
    // These take the places 0 to 6. score2 is not among them; it follows the counters.
    std::array<int, 23> score{end.result,
                              static_cast<int>(end.exp),
                              static_cast<int>(end.money),
                              static_cast<int>(end.seconds),
                              end.score1,
                              end.score3,
                              end.score4};
    // Seven places are filled above, and 12 counters, score2 and 3 times follow: 7 + 12 + 1 + 3 =
    // 23. Another value needs a larger array, or the writes below run past its end.
    size_t next = 7;
    // The odd counters come first, then the even ones: counters[1] lands at 7, counters[11] at 12,
    // counters[0] at 13 and counters[10] at 18.
    for (const int counter : {1, 3, 5, 7, 9, 11, 0, 2, 4, 6, 8, 10})
        score[next++] = end.counters[counter];
    // This is place 19, and the times take 20 to 22.
    score[next++] = end.score2;
    for (const int time : {0, 1, 2})
        score[next++] = end.times[time];
    return score;
}

// Books the settlement as loot, under fixed keys for the three sums and under their own names for
// the goods. The sums are unsigned 32-bit numbers, so they go through saturate: a plain cast to
// int would make 3000000000 negative.
void SetRewardByMsg(CScene& scene, const Cmd::tagSceneCalculate& end)
{
    scene.AddLoot("money", saturate<int>(uint32_t{end.money}));
    scene.AddLoot("exp", saturate<int>(uint32_t{end.exp}));
    scene.AddLoot("molijinghua", saturate<int>(uint32_t{end.essence}));
    for (const auto& goods : end.goods) {
        const std::string_view key = Cmd::text(goods.origname);
        // The first empty name ends the list, and entries behind it are not looked at.
        if (key.empty())
            break;
        // Each entry counts as one piece, so goods that come twice are listed twice and lead to
        // two calls.
        scene.AddLoot(key, 1, goods.isMarked != 0);
    }
}

// Stages

void HandleNextStage(const Cmd::tagNextStage& stage, CScene& scene)
{
    // Both edges are checked before either is used, so one bad number leaves the scene as it was.
    // minX is checked even where the scene type then ignores it.
    if (!AreSane(stage.minX, stage.maxX))
        return;
    scene.SetMaxPosX(stage.maxX);
    scene.ShowGo(0);
    if (scene.GetSceneType() != kKindWithOpenRear)
        scene.SetNextMinPosX(stage.minX);
}

// Opens the way to the right without closing it behind: unlike HandleNextStage it leaves the left
// edge alone. ShowGo gets 10 here and 0 there; HandleShowGoGoGo passes the server's seconds
// through the same parameter.
void HandleUnLockNextStageMax(const Cmd::tagUnLockNextStageMax& stage, CPlayer&, CScene& scene)
{
    if (!AreSane(stage.maxX))
        return;
    scene.SetMaxPosX(stage.maxX);
    scene.ShowGo(10);
}

void HandleShowGoGoGo(const Cmd::tagShowGo& go, CScene& scene)
{
    scene.ShowGo(go.seconds);
}

// The record serves as a signal only, and none of its fields is read. An open waiting page takes
// precedence; the scene's script is started only without that page and only in the endless tower.
void HandleTowerBegin(const Cmd::tagNextFloor&, CScene& scene)
{
    // Comes before the branches, so the answer counts as heard even when neither of them applies.
    GetRoleState().m_awaited.onHeard();
    if (IsPageOpen<CWujinshilianwaitingPage>())
        GetPage<CWujinshilianwaitingPage>()->SetBegun();
    else if (GetCurrentSceneID() == scene_id::kEndlessTower)
        scene.ExcuteScriptFunction("Start");
}

// Goods

void HandleSCENEDROPGOOD(const Cmd::tagSceneDropGoods& drop, CScene& scene)
{
    // Cmd::text gives a view, which need not end in a zero, so it is copied into a string for
    // c_str. That temporary lives until the call has returned.
    if (AreSane(drop.x, drop.y))
        scene.CreateGoods(drop.x, drop.y, std::string(Cmd::text(drop.origname)).c_str(), drop.count);
}

// The goods are described by the text behind the fixed part of the record, hence the offset of
// sizeof drop. A drop meant for another scene object, such as one the player has just left, is
// ignored.
void HandleDropGoodsInRegion(const Cmd::tagDropGoodsInRegion& drop, const RecordReader& msg, CScene& scene)
{
    if (drop.sceneobjectid == scene.GetSceneObjectID() && AreSane(drop.x, drop.y))
        scene.CreateGoods(msg.text(sizeof drop), drop.x, std::max(float{drop.y}, kLowestDropY));
}

// Passes on the text behind the record; what it gathers in the player is cleared again by
// HandleDeleteAllDropUpGoods.
void HandlePickUpGoodsInRegion(const Cmd::tagPickUpGoodsInRegion& goods, const RecordReader& msg,
                               CPlayer& player, CScene&)
{
    player.AddGoods2PickUP(msg.text(sizeof goods));
}

void HandleDeleteAllDropUpGoods(const Cmd::GameMsg<76>&, CPlayer& player, CScene&)
{
    player.CleanupPickUPGoods();
}

void HandleSingleScene(const Cmd::tagSingleSceneDrops& list, const RecordReader& msg, CScene& scene)
{
    // Once the scene is reported, a late list must not change its drops, and a late error shows no
    // message.
    if (scene.IsReported())
        return;
    if (list.mode == Cmd::tagSingleSceneDrops::kError)
        ShowMessageAndLeaveFight(kCannotSettle);
    // An error ends here too, after its message, so the drops known so far stay untouched.
    if (list.mode != Cmd::tagSingleSceneDrops::kList)
        return;
    auto& drops = scene.m_waves.m_monsterDrops;
    // The list replaces the earlier one, and a list without entries leaves no drops at all.
    drops.clear();
    for (const auto& goods : msg.entries<Cmd::tagClientSceneOver::Goods>(sizeof list, list.count)) {
        // Entries of the same monster gather under its id in the order of the message: 7 with a, 7
        // with b and 9 with c give two drops for 7 and one for 9.
        drops[uint32_t{goods.monsterId}].push_back(
            {.name = std::string(Cmd::text(goods.name)), .count = static_cast<int>(goods.count)});
    }
}

// The end

void HandleSceneCaculate(const Cmd::tagSceneCalculate& end, CPlayer& player, CScene& scene)
{
    // There are three ways on from here: a failure opens its page and leaves the monsters alone,
    // an unsettled fight only loses its monsters, and any other result counts as won.
    GetRoleState().m_awaited.onHeard();
    if (end.result == Cmd::tagSceneCalculate::kFailed)
        return OpenFailPage(true);
    // Done before the check for an unsettled result, so that no monster fights on in either case.
    scene.KillZhaoHuanMonster(true);
    scene.KillAllMonster(false, true);
    if (end.result == Cmd::tagSceneCalculate::kUnsettled)
        return;

    SetRewardByMsg(scene, end);
    // Without a score page the loot and the win are still booked; only the display is skipped.
    if (CSorcePage* page = GetPage<CSorcePage>()) {
        page->SetHasRewards(end.hasRewards != 0);
        page->GetSheet().SetSorce(scoreOf(end));
        page->GetCards().SetCards(end.cards);
    }
    CallPage(&CEssentialInformation::Freeze);
    // Set before OnBattleWin, so that it already holds while that call runs.
    player.SetIsWinInCopy(true);
    player.OnBattleWin(static_cast<int>(scene.GetID()));
}

// Settles the fights whose result comes as JSON behind the record. The data goes to the score or
// the fail page first, and then, whatever the outcome, to a third page whose answer is handed to
// ExerciseOver.
void HandleSceneCalculateEx(const Cmd::tagSceneCalculateEx& end, const RecordReader& msg, CPlayer& player)
{
    const Json data = Json::parse(msg.text(sizeof end));
    // kFailed is the highest kind accepted, and the lower ones count as won. Data that cannot be
    // parsed ends the handler before any page is touched.
    if (!data || end.kind > Cmd::tagSceneCalculateEx::kFailed)
        return;
    const bool hasWon = end.kind != Cmd::tagSceneCalculateEx::kFailed;
    if (hasWon)
        CallPage(&CExerciseScorePage::JsonData, static_cast<int>(end.kind), data);
    else
        CallPage(&CExerciseFailPage::JsonData, data);
    player.ExerciseOver(hasWon, CallPage(&CYonghengshouweiscorePage::InitData, data));
}

void HandleStartRecountingDown(const Cmd::tagStartRecountingDown& start)
{
    // With neither a text nor a target there is nothing to show, so the scene info stays and only
    // the clock is set.
    if (start.textId != 0 || start.target != 0)
        CallPage(&CEssentialInformation::UpDateSceneInfo, saturate<int>(uint32_t{start.textId}), 0,
                 saturate<int>(uint32_t{start.target}));
    // The product is formed in 64 bits: 5000000 seconds are 5000000000 milliseconds, more than 32
    // bits hold. saturate then brings it into the range of int.
    if (CScene* scene = GetCurrentScene())
        scene->SetBasicExerciseTime(saturate<int>(uint64_t{start.seconds} * 1000));
}

// The counterpart of HandleStartRecountingDown while the count runs: it passes the progress where
// that one passes 0, and leaves the time alone.
void HandleReFreshRecountingDown(const Cmd::tagRefreshRecountingDown& count)
{
    CallPage(&CEssentialInformation::UpDateSceneInfo, saturate<int>(uint32_t{count.textId}),
             saturate<int>(uint32_t{count.progress}), saturate<int>(uint32_t{count.target}));
}

void HandleUpdateLottery(const Cmd::tagUpdateLottery& lottery)
{
    GetRoleState().m_awaited.onHeard();
    CSorcePage* page = GetPage<CSorcePage>();
    if (!page)
        return;
    page->GetCards().SetCards(lottery.cards);
    // A page already in view needs no more than its new cards. A hidden one is opened for them,
    // and fighting again is then forbidden on it.
    if (page->IsVisible())
        return;
    page->Open(true);
    page->ForbidFightAgain();
}

// Shows a failure directly; no settlement record is needed, and neither loot nor player is
// touched.
void HandleSceneFightTimeOut(const Cmd::GameMsg<205>&)
{
    OpenFightResultPage(FIGHT_FAIL);
}

// The same three numbers go to the player and to the select page, so what is kept and what is
// shown agree.
void HandleReFreshMapScore(const Cmd::tagReFreshMapScore& best, CPlayer& player, CScene&)
{
    player.SaveMapScore(best.chapter, best.stage, best.score);
    CallPage(&CCustomsSelectPage::UnbindLockData, best.chapter, best.stage, best.score);
}

void HandleFightAdvance(const Cmd::tagFightAdvance& advance)
{
    // The name of the rank takes two steps: the row leads to a text id in the table, and that id
    // to the text in the current language.
    const zConfigTable* ranks = GetAdvanceTable();
    const std::string rank =
        ranks ? ga::language::GetStringByID(ranks->cellToInt32(uint32_t{advance.row}, "nameid")) : "";
    // Without a table or a name for the rank an empty text is passed on, rather than a sentence
    // with a gap in it.
    AddPublicNotify(rank.empty() ? ""
                                 : ga::language::formatText(kHasAdvanced, Cmd::text(advance.name), rank));
}

void HandleSceneSweepReward(const Cmd::tagMsgMopUpRes&, const RecordReader& msg, CSceneSweepRewardPage& page)
{
    // The page reads the message itself. If it refuses, the sweep page stays open, since that is
    // closed only after the reward page has opened.
    if (!page.InitData(msg))
        return;
    page.Open();
    ClosePage<CSceneSweepPage>();
}

}  // namespace

// The handlers are local to this unit, so this list is the only way to reach them: a new one does
// nothing until it is entered here.
void addResultMessages(MessageTables& tables)
{
    tables.on(HandleNextStage, "MSG_CG_NEXTSTAGE");
    tables.on(HandleUnLockNextStageMax, "MSG_CG_UNLOCKNEXTSTAGEMAX");
    tables.on(HandleShowGoGoGo, "RecMsg MSG_CG_SHOWGOGOGO");
    tables.on(HandleTowerBegin, "");
    tables.on(HandleSCENEDROPGOOD, "MSG_CG_SCENE_FALSE_GOODS");
    tables.on(HandleDropGoodsInRegion, "MSG_CG_DROPGOODSINREGION");
    tables.on(HandlePickUpGoodsInRegion, "MSG_CG_PICKUPGOODSINREGION");
    tables.on(HandleDeleteAllDropUpGoods, "MSG_CG_DELETEALLDROPUPGOODS");
    tables.on(HandleSingleScene, "MSG_CG_CLIENT_SCENEOVER");
    tables.on(HandleSceneCaculate, "副本结算RecMsg MSG_CG_SCENECACULATE");
    tables.on(HandleSceneCalculateEx, "MSG_CG_SCENECALCUATEEX");
    tables.on(HandleStartRecountingDown, "MSG_START_RECOUNTINGDOWN", &Cmd::tagStartRecountingDown::seconds);
    tables.on(HandleReFreshRecountingDown, "MSG_REFRESH_RECOUNTINGDOWN");
    tables.on(HandleUpdateLottery, "MSG_CG_UPDATE_LOTTERY");
    tables.on(HandleSceneFightTimeOut, "MSG_SCENE_FIGHT_TIMEOUT");
    tables.on(HandleReFreshMapScore, "MSG_CG_LOGIC_REFRESHMAPSCORE");
    tables.on(HandleFightAdvance, "MSG_FIGHT_ADVANCE");
    tables.on(HandleSceneSweepReward, "MSG_CG_MOPUP_RES");
}
