// What scripts can do with a player, and the records of his wings and invitations.
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/script/binding.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"

using namespace lua;

namespace {

// Calls a method whose result scripts don't get.
template <auto Method, class... Parameters>
void silent(CPlayer& player, Parameters... arguments)
{
    (player.*Method)(arguments...);
}

// Calls a method with an object that scripts may lack. Then there is nothing to do, or to tell.
template <auto Method, class T, class... Parameters>
auto withAny(CPlayer& player, const T* object, Parameters... arguments)
{
    using Result = decltype((player.*Method)(*object, arguments...));
    // Both branches need one type, and Result() supplies it: false, 0, an empty text, or nothing
    // at all for a void method. So QueryTaskStateString without a monster gives the empty value of
    // its own result type. A method that returns a reference can't be bound this way, because a
    // reference has no empty value and the line wouldn't compile. The object is passed on as
    // const, so the method has to accept one that it can't change.
    return object ? (player.*Method)(*object, arguments...) : Result();
}

// Scripts can only pass titles and tasks on. They get copies, which stay good when the player loses the
// original.
template <class T>
std::optional<T> copyOf(const T* record)
{
    // Null becomes an empty optional, which tells a script that there is no such record instead of
    // giving it a blank one. Since the script holds a copy, what it does to that doesn't reach the
    // player's own title or task. T is deduced from the pointer, so the one function serves
    // GetTitle, GetShowTitleByName and GetVisalbeHuntTask.
    return record ? std::optional(*record) : std::nullopt;
}

// Scripts can't make spirits, so the only one that has no place in a list yet is the player's single one.
void addSprite(CPlayer& player, CSpirit* spirit)
{
    // The script's pointer is only compared and never becomes an owner. What moves into the list
    // is the player's own m_pSpirit, so the spirit changes hands instead of getting a second
    // owner. One that already stands in a list isn't the single one and is passed over, which
    // keeps a repeated call from adding it twice.
    if (spirit == player.GetSprit())
        player.AddSprite(std::move(player.m_pSpirit));
}

// --- What only the screens know, though scripts ask the player

void showFightPower(const CPlayer&, int power)
{
    // The player is a parameter only because scripts call this as his method. The number goes to
    // the bar on the screen and isn't stored in him here, so the same bar changes whichever player
    // a script calls it on.
    CallPage(&CNameBarPage::SetFightPower, power);
}

bool hasDailyTaskToHandIn(const CPlayer&)
{
    // Without the page the answer is false, so a script can't tell a missing page from a day with
    // nothing to hand in. The row GetIsHaveTaskCanShellout, close to this one in name, asks the
    // player himself instead.
    return CallPage(&CDailyActivityPointPage::GetIsHavaTaskCanShellout);
}

// On the page that is open.
int countListedMembers(const CPlayer&)
{
    // The first open page decides, in the order partners, game union, train union, even if another
    // of them is open too. The partners' number is one more than their list holds: three listed
    // partners give 4.
    if (IsPageOpen<CPartnerSystemPage>())
        return static_cast<int>(GetPage<CPartnerSystemPage>()->GetPartners().size()) + 1;
    // The members are counted as listed, without the extra one that partners get: three give 3.
    // The arrow after GetPage needs the IsPageOpen test before it, because GetPage can give null.
    if (IsPageOpen<CMyGameUnionInfoPage>())
        return static_cast<int>(GetPage<CMyGameUnionInfoPage>()->GetMembers().size());
    // With none of the three pages open the answer is 0, which is also what an open page with an
    // empty union list gives. Scripts therefore get a number about the screen, and not one that
    // the player carries with him.
    return IsPageOpen<CMyTrainUnionInfoPage>()
               ? static_cast<int>(GetPage<CMyTrainUnionInfoPage>()->GetMembers().size())
               : 0;
}

// Scripts call this GetFirstUnionMemIsFree, but it is the partner page that answers; the two union
// pages play no part. The same holds for GetFreeUnionMemRectPos below.
bool isFirstPartnerFree(const CPlayer&)
{
    // The && stops at a page that isn't open, so GetPage is used only when there is one. False can
    // mean that the first partner is busy or that the page is closed, while true also tells that
    // the page is open.
    return IsPageOpen<CPartnerSystemPage>() && GetPage<CPartnerSystemPage>()->GetFirstPlayerIsFree();
}

RECTF findFreePartner(const CPlayer&)
{
    // Unlike countListedMembers and isFirstPartnerFree, this doesn't ask IsPageOpen and leaves a
    // missing page to CallPage. A rectangle is therefore no proof that the partner page is open.
    return CallPage(&CPartnerSystemPage::GetFreePlayerRectf);
}

// A plain call binds a method with the player as its first argument, and the free functions above
// take him the same way. Braces hold defaults for the last parameters: OnFight ends in 0 and an
// empty text, AutoGotoNpc in -1 and -1. Where CPlayer overloads a method, pick chooses one;
// ReQuest2PickUpGoods has two rows, by name and place or by a CGoods. A new row needs silent if
// scripts shouldn't get the result, withAny if the object may be nil, and copyOf if the player may
// drop the record while a script still holds it.
constexpr Row kPlayer[] = {
    // Attributes
    {"GetFinalAttack", call<&CPlayer::GetFinalAttack>, {true}},
    {"GetFinalDefense", call<&CPlayer::GetFinalDefense>, {true}},
    {"GetFinalHP", call<&CPlayer::GetFinalHP>},
    {"GetFinalMP", call<&CPlayer::GetFinalMP>},
    {"SetFinalMP", call<&CPlayer::SetFinalMP>},
    {"GetFinalHPRecover", call<&CPlayer::GetFinalHPRecover>},
    {"GetFinalMPRecover", call<&CPlayer::GetFinalMPRecover>},
    {"GetFinalBaoJi", call<&CPlayer::GetFinalBaoJi>},
    {"GetFinalSanBi", call<&CPlayer::GetFinalSanBi>},
    {"GetFinalSuckHP", call<&CPlayer::GetFinalSuckHP>},
    {"GetFinalReboundAddon", call<&CPlayer::GetFinalReboundAddon>},
    {"GetFinalRebound", call<&CPlayer::GetFinalRebound>},
    {"GetFinalBossHurt", call<&CPlayer::GetFinalBossHurt>},
    {"GetFinalRaceAdd", call<&CPlayer::GetFinalRaceAdd>},
    {"GetFinalPenetrateAddon", call<&CPlayer::GetFinalPenetrateAddon>},
    {"GetFinalPenetrate", call<&CPlayer::GetFinalPenetrate>},
    {"GetFinalLightHurt", call<&CPlayer::GetFinalLightHurt>},
    {"GetFinalFireHurt", call<&CPlayer::GetFinalFireHurt>},
    {"GetFinalIceHurt", call<&CPlayer::GetFinalIceHurt>},
    {"GetFinalPoisonHurt", call<&CPlayer::GetFinalPoisonHurt>},
    {"GetKangBao", call<&CPlayer::GetKangBao>},
    {"GetFightPowerValue", call<&CPlayer::GetFightPowerValue>},
    {"SetPlayerFightPower_LS", call<showFightPower>},

    // Spirits and wings
    {"GetWingInfo", call<[](CPlayer& player) { return player.GetWingInfo(); }>},
    {"GetAllWingInfo", call<[](CPlayer& player) { return player.GetAllWingInfo(); }>},
    {"GetAllWingAdvance", call<&CPlayer::GetAllWingAdvance>},
    {"SetWingID", call<&CPlayer::SetWingID>},
    {"GetSpriteList", call<&CPlayer::GetSpriteList>},
    {"AddSprite", call<addSprite>},
    {"DeleteSpriteById", call<&CPlayer::DeleteSpriteById>},
    {"GetOutSpriteNum", call<&CPlayer::GetOutSpriteNum>},
    {"GetReadySpriteNum", call<&CPlayer::GetReadySpriteNum>},
    {"GetOutSpriteNumByType", call<&CPlayer::GetOutSpriteNumByType>},
    {"GetReadySpriteNumByType", call<&CPlayer::GetReadySpriteNumByType>},
    {"GetSpriteNumByType", call<&CPlayer::GetSpriteNumByType>},
    {"GetSpriteByPos", call<&CPlayer::GetSpriteByPos>},
    {"GetSpriteByType", call<&CPlayer::GetSpriteByType>},
    {"ClearSpirit", call<&CPlayer::ClearSpirit>},
    {"SetShowSpirit", call<&CPlayer::SetShowSpirit>},
    {"GetSprit", call<&CPlayer::GetSprit>},
    {"NewSprit", call<&CPlayer::NewSprit>},
    {"InitSpritePos", call<&CPlayer::InitSpritePos>},
    {"RenderWing", call<&CPlayer::RenderWing>},
    {"SetSpiritPlayActionNow", call<&CPlayer::SetSpiritPlayActionNow>, {"b009", 1, 1200}},
    {"GetMyWinCanUpdate", call<&CPlayer::GetMyWinCanUpdate>},
    {"GetSpriteMaxLevel", call<&CPlayer::GetSpriteMaxLevel>},
    {"GetSpriteMaxStar", call<&CPlayer::GetSpriteMaxStar>},
    {"GetSpriteCanUpstar", call<&CPlayer::GetSpriteCanUpstar>},
    {"GetSpriteCanJinJie", call<&CPlayer::GetSpriteCanJinJie>},
    {"GetSpriteCanSetOutOrReadyCode", call<&CPlayer::GetSpriteCanSetOutOrReadyCode>},
    {"GetSpriteNum", call<&CPlayer::GetSpriteNum>},

    // Skills and ghosts
    {"SetXULI", call<&CPlayer::SetXULI>},
    {"SetGhostPossessed", call<&CPlayer::SetGhostPossessed>},
    {"GetGhostModelId", call<&CPlayer::GetGhostModelId>},
    {"SetGhostModelId", call<&CPlayer::SetGhostModelId>},
    {"UpdateSkill", call<&CPlayer::UpdateSkill>},
    {"GetSkillLevel", call<&CPlayer::GetSkillLevel>},
    {"CheckSkill", call<&CPlayer::CheckSkill>},
    {"GetSkillPosBySkillID", call<&CPlayer::GetSkillPosBySkillID>},
    {"CleanSkillID", call<&CPlayer::CleanSkillID>},
    {"SetSkillPos", call<&CPlayer::SetSkillPos>},
    {"RemovePosSikll", call<&CPlayer::RemovePosSikll>},
    {"ClientSetSkillpos", call<&CPlayer::ClientSetSkillpos>},
    {"GetSkillID", call<&CPlayer::GetSkillID>},
    {"GetSuperSkillID", call<&CPlayer::GetSuperSkillID>},
    {"SetSuperSkillID", call<&CPlayer::SetSuperSkillID>},
    {"SetNotShowSkill", call<&CPlayer::SetNotShowSkill>},
    {"StudySkillID", call<&CPlayer::StudySkillID>},
    {"ForgetSkillID", call<&CPlayer::ForgetSkillID>},
    {"IsHaveSkillId", call<&CPlayer::IsHaveSkillId>},
    {"GetSkillFreePos", call<&CPlayer::GetSkillFreePos>},
    {"GetCanUseSkillID", call<&CPlayer::GetCanUseSkillID>},
    {"GetRandSkillID", call<pick<float>(&CPlayer::GetRandSkillID)>},
    {"GetSkillNum", call<&CPlayer::GetSkillNum>},
    {"GetSkillId", call<&CPlayer::GetSkillId>},
    {"UseSkill", call<pick<int>(&CPlayer::UseSkill)>},
    {"ClearUseSkill", call<&CPlayer::ClearUseSkill>},
    {"GetNPTime", call<&CPlayer::GetNPTime>},
    {"GetNPSkillScale", call<&CPlayer::GetNPSkillScale>},
    {"CopySkill", call<&CPlayer::CopySkill>},

    // Items
    {"GetGoodType", call<&CPlayer::GetGoodType>},
    {"GetGoodsByPosInEquip", call<&CPlayer::GetGoodsByPosInEquip>},
    {"GetWeaponUpgradeLevel", call<&CPlayer::GetWeaponUpgradeLevel>},
    {"GetWeaponLevel", call<&CPlayer::GetWeaponLevel>},
    {"GetGoodsAmountInBags", call<&CPlayer::GetGoodsAmountInBags>},
    {"GetGoodsByID", call<&CPlayer::GetGoodsByID>},
    {"IsHaveGoodsByOriname", call<&CPlayer::IsHaveGoodsByOriname>, {""}},
    {"GetGoodsByOriName", call<&CPlayer::GetGoodsByOriName>, {""}},
    {"GetPickUPGoodsNumber", call<&CPlayer::GetPickUPGoodsNumber>},
    {"Request2PickupGoods", call<silent<&CPlayer::Request2PickupGoods, const char*>>},
    {"Request2InlargePickUPItems", call<silent<&CPlayer::Request2InlargePickUPItems>>},
    {"ReQuest2PickUpGoods", call<pick<std::string_view, float, float>(&CPlayer::ReQuest2PickUpGoods)>},
    {"ReQuest2PickUpGoods", call<pick<CGoods&>(&CPlayer::ReQuest2PickUpGoods)>},
    {"GetFreePosCountInBags", call<&CPlayer::GetFreePosCountInBags>},
    {"GetWeapon", call<&CPlayer::GetWeapon>, {true}},
    {"LoadWeaponModel", call<&CPlayer::LoadWeaponModel>},
    {"GetBestGoodsInMyPackage", call<&CPlayer::GetBestGoodsInMyPackage>},
    {"GetBestGoodsByEquipPosInMyPackage", call<&CPlayer::GetBestGoodsByEquipPosInMyPackage>},
    {"FindScenePickUp", call<&CPlayer::FindScenePickUp>},

    // Tasks, and the ways to them
    {"GetVisalbeHuntTask", call<[](CPlayer& player) { return copyOf(player.GetVisalbeHuntTask()); }>},
    {"GetVisableHuntTaskState", call<&CPlayer::GetVisableHuntTaskState>},
    {"IsHaveMainTask", call<&CPlayer::IsHaveMainTask>},
    {"GetUnionCircleTaskState", call<&CPlayer::GetUnionCircleTaskState>},
    {"GetUnionCircleTaskID", call<&CPlayer::GetUnionCircleTaskID>},
    {"GetCurMainTaskId", call<&CPlayer::GetCurMainTaskId>},
    {"GetTaskState", call<&CPlayer::GetTaskState>},
    {"GetShangJinTaskState", call<&CPlayer::GetShangJinTaskState>},
    {"GetTaskPross", call<&CPlayer::GetTaskPross>},
    {"GerIsAutoXunLu", call<&CPlayer::GerIsAutoXunLu>},
    {"GetIsHaveTaskCanShellout", call<&CPlayer::GetIsHaveTaskCanShellout>},
    {"GetIsHvaeDailyTaskCanShellout", call<hasDailyTaskToHandIn>},
    {"CheckAutoCommands", call<&CPlayer::CheckAutoCommands>},
    {"GoToTask", call<&CPlayer::GoToTask>},
    {"AutoGotoNpc", call<&CPlayer::AutoGotoNpc>, {-1, -1}},
    {"AutoGotoNpcByID", call<&CPlayer::AutoGotoNpcByID>},
    {"CancelAutoCommands", call<&CPlayer::CancelAutoCommands>, {false}},
    {"QueryTaskStateString", call<withAny<&CPlayer::QueryTaskStateString, CMonster>>},
    {"QueryNowHaveTaskState", call<&CPlayer::QueryNowHaveTaskState>},
    {"ChangeNpcTaskState", call<&CPlayer::ChangeNpcTaskState>},
    {"CheckAndUpdateTaskTip", call<&CPlayer::CheckAndUpdateTaskTip>, {0}},
    {"AddQuest", call<&CPlayer::AddQuest>},
    {"SetQuestFinish", call<&CPlayer::SetQuestFinish>},
    {"ShellOutQuest", call<&CPlayer::ShellOutQuest>},
    {"UpdateQuest", call<&CPlayer::UpdateQuest>},
    {"DelQuest", call<&CPlayer::DelQuest>},
    {"ClearTask", call<&CPlayer::ClearTask>},
    {"ClearDailyTask", call<&CPlayer::ClearDailyTask>},
    {"AddDailyTask", call<withAny<&CPlayer::AddDailyTask, taskItem>>},
    {"GoToNpcByQuestId", call<&CPlayer::GoToNpcByQuestId>},
    {"DeleteSameMoveTo", call<&CPlayer::DeleteSameMoveTo>},
    {"DeleteSameTouchNpc", call<&CPlayer::DeleteSameTouchNpc>},
    {"DeleteSameOpenMapGuide", call<&CPlayer::DeleteSameOpenMapGuide>},
    {"CheckTasksAndSetCurTaskName", call<&CPlayer::CheckTasksAndSetCurTaskName>},
    {"GetTaskMapName", call<&CPlayer::GetTaskMapName>},
    {"GetTaskName", call<&CPlayer::GetTaskName>, {false}},
    {"ReQuestFinishTaskNow", call<silent<&CPlayer::ReQuestFinishTaskNow, int>>},

    // Titles and achievements
    {"SetAchievement", call<&CPlayer::SetAchievement>},
    {"GetAchievement", call<&CPlayer::GetAchievement>},
    {"GetAchpoint", call<&CPlayer::GetAchpoint>},
    {"GetAchState", call<&CPlayer::GetAchState>},
    {"SetAchpoint", call<&CPlayer::SetAchpoint>},
    {"GetAchievementReward", call<&CPlayer::GetAchievementReward>},
    {"ClearTitle", call<&CPlayer::ClearTitle>},
    {"AddTitle", call<&CPlayer::AddTitle>},
    {"SetCurTitle", call<&CPlayer::SetCurTitle>},
    {"GetCurTitle", call<&CPlayer::GetCurTitle>},
    {"ScreenShowTitle", call<&CPlayer::ScreenShowTitle>},
    {"DelTitle", call<&CPlayer::DelTitle>},
    {"GetTitle", call<[](CPlayer& player, const char* name) { return copyOf(player.GetTitle(name)); }>},
    {"GetShowTitleByName",
     call<[](CPlayer& player, const char* name) { return copyOf(player.GetShowTitleByName(name)); }>},
    {"TakeUpTitle", call<&CPlayer::TakeUpTitle>},
    {"TakeDownTitle", call<&CPlayer::TakeDownTitle>},
    {"GetALLTitle", call<&CPlayer::GetALLTitle>},
    {"GetShowTitle", call<&CPlayer::GetShowTitle>},
    {"GetAchMap", call<&CPlayer::GetAchMap>},
    {"IsHaveAchCanGet", call<&CPlayer::IsHaveAchCanGet>},
    {"AddAchievement", call<&CPlayer::AddAchievement>},
    {"syscTitle", call<&CPlayer::syscTitle>},

    // Level, occupation, currencies and variables
    {"GetCurSceneGotExp", call<&CPlayer::GetCurSceneGotExp>},
    {"SetCurSceneGotExp", call<&CPlayer::SetCurSceneGotExp>},
    {"GetCurSceneGotMoney", call<&CPlayer::GetCurSceneGotMoney>},
    {"SetCurSceneGotMoney", call<&CPlayer::SetCurSceneGotMoney>},
    {"GetDataInit", call<&CPlayer::GetDataInit>},
    {"AddExp", call<&CPlayer::AddExp>},
    {"SetExp", call<silent<&CPlayer::SetExp, unsigned, bool>>, {true}},
    {"SetRoleLevel", call<&CPlayer::SetRoleLevel>},
    {"GetNextEXP", call<&CPlayer::GetNextEXP>},
    {"GetPreEXP", call<&CPlayer::GetPreEXP>},
    {"GetCurEXP", call<&CPlayer::GetCurEXP>},
    {"GetUpNeedEXP", call<&CPlayer::GetUpNeedEXP>},
    {"SetGold", call<&CPlayer::SetGold>, {true}},
    {"GetGold", call<&CPlayer::GetGold>},
    {"GetCritters", call<&CPlayer::GetCritters>},
    {"SetCritters", call<&CPlayer::SetCritters>, {true}},
    {"GetEssence", call<&CPlayer::GetEssence>},
    {"SetEssence", call<&CPlayer::SetEssence>, {true}},
    {"SetMoney", call<&CPlayer::SetMoney>, {true}},
    {"GetMoney", call<&CPlayer::GetMoney>},
    {"RiseMoney", call<&CPlayer::RiseMoney>},
    {"GetSalary", call<&CPlayer::GetSalary>},
    {"GetHisSalary", call<&CPlayer::GetHisSalary>},
    {"SetSalary", call<&CPlayer::SetSalary>},
    {"SetHisSalary", call<&CPlayer::SetHisSalary>},
    {"RiseGold", call<&CPlayer::RiseGold>},
    {"GetVitDaily", call<silent<&CPlayer::GetVitDaily>>},
    {"GetVar", call<&CPlayer::GetVar>},
    {"SaveVarInt", call<&CPlayer::SaveVarInt>},
    {"GetVarInt", call<&CPlayer::GetVarInt>},
    {"GetRoleLevel", call<&CPlayer::GetRoleLevel>},
    {"GetOcupation", call<&CPlayer::GetOcupation>},
    {"GetProQuealif", call<&CPlayer::GetProQuealif>},
    {"GetOccName", call<&CPlayer::GetOccName>, {-1}},
    {"GetOccNameByOccAndOccLevel", call<&CPlayer::GetOccNameByOccAndOccLevel>, {0}},
    {"GetExp", call<&CPlayer::GetExp>},
    {"CheckLevelUP", call<&CPlayer::CheckLevelUP>},
    {"GetRoleCreateTime", call<&CPlayer::GetRoleCreateTime>},
    {"SetRoleCreateTime", call<&CPlayer::SetRoleCreateTime>},
    {"GetVipLevel", call<&CPlayer::GetVipLevel>},
    {"CalVipLevel", call<&CPlayer::CalVipLevel>},
    {"GetIsTimeVip", call<&CPlayer::GetIsTimeVip>},
    {"GetRecoverAddon", call<&CPlayer::GetRecoverAddon>},
    {"SetVipExp", call<&CPlayer::SetVipExp>},
    {"SetOccLevel", call<&CPlayer::SetOccLevel>},
    {"GetCurActivityPoint", call<&CPlayer::GetCurActivityPoint>},
    {"GetFinalOccName", call<&CPlayer::GetFinalOccName>},
    {"GetVitBuyCost", call<&CPlayer::GetVitBuyCost>},
    {"GetChargeBoxInfo", call<&CPlayer::GetChargeBoxInfo>},
    {"RequsetBuyLvGiftBag", call<silent<&CPlayer::RequsetBuyLvGiftBag, int>>},

    // Friends, team and union
    {"GetInviteFriendsInfo", call<&CPlayer::GetInviteFriendsInfo>},
    {"syscUnion", call<&CPlayer::syscUnion>},
    {"GetUnionName", call<&CPlayer::GetUnionName>},
    {"GetUnionMemberNum", call<countListedMembers>},
    {"GetFirstUnionMemIsFree", call<isFirstPartnerFree>},
    {"GetFreeUnionMemRectPos", call<findFreePartner>},
    {"IsMeInTeam", call<&CPlayer::IsMeInTeam>},
    {"GetUnionContribute", call<&CPlayer::GetUnionContribute>},
    {"SetUnionContribute", call<&CPlayer::SetUnionContribute>},
    {"GetUnionActivityVal", call<&CPlayer::GetUnionActivityVal>},
    {"CheckCanAddFriend", call<&CPlayer::CheckCanAddFriend>, {true, nullptr}},
    {"SaveBlockedPlayer", call<&CPlayer::SaveBlockedPlayer>},
    {"DeleteSavedBlockedPlayer", call<&CPlayer::DeleteSavedBlockedPlayer>},

    // Ladder and arena
    {"GetEnemy", call<&CPlayer::GetEnemy>},
    {"OnFight", call<&CPlayer::OnFight>, {0, ""}},
    {"GetFightLevel", call<&CPlayer::GetFightLevel>},
    {"IsGetTodayLadderReward", call<&CPlayer::IsGetTodayLadderReward>},
    {"GetCurLadderRank", call<&CPlayer::GetCurLadderRank>},
    {"SetCurLadderRank", call<&CPlayer::SetCurLadderRank>},
    {"GetCurFightRank", call<&CPlayer::GetCurFightRank>},
    {"SetCurFightRank", call<&CPlayer::SetCurFightRank>},
    {"GetYestadayLadderRank", call<&CPlayer::GetYestadayLadderRank>},
    {"GetBestLadderRank", call<&CPlayer::GetBestLadderRank>},
    {"SendMsgRequireMyLadderRank", call<&CPlayer::SendMsgRequireMyLadderRank>},
    {"SendMsgRequireMyLadderRecord", call<&CPlayer::SendMsgRequireMyLadderRecord>},
    {"IsHaveLadderRewardCanGet", call<&CPlayer::IsHaveLadderRewardCanGet>},
    {"GetIsCanChallengeLadder", call<&CPlayer::GetIsCanChallengeLadder>},
    {"GetIsLadderFightWinOneTime", call<&CPlayer::GetIsLadderFightWinOneTime>},

    // Fights and modes of play
    {"SetLineId", call<&CPlayer::SetLineId>},
    {"GetLineId", call<&CPlayer::GetLineId>},
    {"SetHandleCanBeAttack", call<&CPlayer::SetHandleCanBeAttack>},
    {"GetHandleCanBeAttack", call<&CPlayer::GetHandleCanBeAttack>},
    {"ResetCamp", call<&CPlayer::ResetCamp>},
    {"SetMaxLianJiTime", call<silent<&CPlayer::SetMaxLianJiTime, int>>},
    {"ReQuestGetBuffer", call<&CPlayer::ReQuestGetBuffer>},
    {"CheckShapeInAround", call<withAny<&CPlayer::CheckShapeInAround, CShape, float>>},
    {"checkShapeInViewPoint", call<withAny<&CPlayer::checkShapeInViewPoint, CShape>>},
    {"GetIsWinInCopy", call<&CPlayer::GetIsWinInCopy>},
    {"SetIsWinInCopy", call<&CPlayer::SetIsWinInCopy>},
    {"SaveMapScore", call<&CPlayer::SaveMapScore>},
    {"GetMapScrore", call<&CPlayer::GetMapScrore>},
    {"NextFloor", call<&CPlayer::NextFloor>, {false}},
    {"GetzzdID", call<&CPlayer::GetzzdID>},
    {"SetPlayerStand", call<&CPlayer::SetPlayerStand>},
    {"GetIsNewEnterIn", call<&CPlayer::GetIsNewEnterIn>},
    {"SetIsWinInMasterTest", call<&CPlayer::SetIsWinInMasterTest>},
    {"GetIsWinInMasterTest", call<&CPlayer::GetIsWinInMasterTest>},
    {"Set973Time", call<&CPlayer::Set973Time>},
    {"Add973Time", call<&CPlayer::Add973Time>},
    {"Get973Time", call<&CPlayer::Get973Time>},
    {"RequestMuTongReward", call<&CPlayer::RequestMuTongReward>},
    {"DaoShiShiLian", call<&CPlayer::DaoShiShiLian>},
    {"ExerciseOver", call<&CPlayer::ExerciseOver>, {0}},
    {"GetAttackMonsterID", call<&CPlayer::GetAttackMonsterID>},
    {"GetNearMonsterID", call<&CPlayer::GetNearMonsterID>},
    {"zzd_sceneover", call<&CPlayer::zzd_sceneover>},
    {"slaybeast_sceneover", call<&CPlayer::slaybeast_sceneover>},
    {"FindDesMonster", call<&CPlayer::FindDesMonster>, {false}},
    {"RequestIntoBossScene", call<silent<&CPlayer::RequestIntoBossScene, int>>},
};

// Scripts can make such a record with new, and they reach its fields by these keys. Only the
// pointers are tied to the struct: after a member is renamed, this stops compiling until its
// pointer is changed, while the key has to stay as scripts know it. The table's name differs from
// the record's, which is tagPlayerWing.
constexpr Row kHorcrux[] = {
    {"new", constructor<tagPlayerWing>},           {"curStep", field<&tagPlayerWing::curStep>},
    {"curLevel", field<&tagPlayerWing::curLevel>}, {"curExp", field<&tagPlayerWing::curExp>},
    {"curWing", field<&tagPlayerWing::curWing>},   {"wingNum", field<&tagPlayerWing::wingNum>},
    {"wingSet", field<&tagPlayerWing::wingSet>},
};

// Holds no current wing: curWing belongs to tagPlayerWing and curWingID to tagAllWingInfo. The
// three records are separate classes to scripts, so one can't stand in for another although their
// fields look alike.
constexpr Row kWing[] = {
    {"new", constructor<tagWingInfo>},
    {"id", field<&tagWingInfo::id>},
    {"level", field<&tagWingInfo::level>},
};

// In kPlayer, GetWingInfo and GetAllWingInfo go through lambdas with a plain return type, which
// turns a returned reference into a copy. Binding the methods directly would hand such a reference
// on, and a script could then hold on to something inside the player.
constexpr Row kWings[] = {
    {"new", constructor<tagAllWingInfo>},
    {"curWingID", field<&tagAllWingInfo::curWingID>},
    {"curWingNum", field<&tagAllWingInfo::curWingNum>},
    {"wingMap", field<&tagAllWingInfo::wingMap>},
};

// GetAllWingAdvance is bound without a lambda, unlike the other two wing getters, so its result
// goes to the binding just as the method returns it. Keep that in mind before changing the method
// from a value to a reference.
constexpr Row kWingAdvances[] = {
    {"new", constructor<tagAllWingAdvance>},
    {"curWingAdvanceNum", field<&tagAllWingAdvance::curWingAdvanceNum>},
    {"wingAdvance", field<&tagAllWingAdvance::wingAdvance>},
};

// A member of the struct that has no row here can't be reached by name from scripts. A field added
// to client_tagInviteCode for them therefore needs a row as well, with the key that they will use.
constexpr Row kInvitations[] = {
    {"new", constructor<client_tagInviteCode>},
    {"maxNum", field<&client_tagInviteCode::maxNum>},
    {"curNum", field<&client_tagInviteCode::curNum>},
    {"isGetOtherReward", field<&client_tagInviteCode::isGetOtherReward>},
    {"rewardsNum", field<&client_tagInviteCode::rewardsNum>},
    {"myCode", field<&client_tagInviteCode::myCode>},
    {"useCode", field<&client_tagInviteCode::useCode>},
    {"data", field<&client_tagInviteCode::data>},
};

}  // namespace

// The second type is the base. With it a CPlayer passes for a CShape, so a script can hand a
// player to CheckShapeInAround or checkShapeInViewPoint, which take a shape. The records have no
// base. The text is the class name that scripts write, for instance before new; it equals the C++
// name in each of these lines, but renaming the C++ type must not change it.
void bindPlayer(Package& package)
{
    package.addClass<CPlayer, CShape>("CPlayer", kPlayer);
    package.addClass<tagPlayerWing>("tagPlayerWing", kHorcrux);
    package.addClass<tagWingInfo>("tagWingInfo", kWing);
    package.addClass<tagAllWingInfo>("tagAllWingInfo", kWings);
    package.addClass<tagAllWingAdvance>("tagAllWingAdvance", kWingAdvances);
    package.addClass<client_tagInviteCode>("client_tagInviteCode", kInvitations);
}
