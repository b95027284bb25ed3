// What every script may do with the scene that runs, the view on it and the role that plays.
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/crystals.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/input/input.h"

// A declaration is enough, since the page is only named as the template argument of OpenPage.
class CGuaJiPage;

using namespace lua;

namespace {

using Text = const char*;

// These read and write what the session keeps about the role.
template <auto Field>
auto roleField()
{
    // The plain auto return type makes this a copy, so a script can't change the field through
    // what it gets.
    return GetRoleState().*Field;
}

// The parameter has the type that roleField returns for the same field, so reading and writing
// stay matched when the type of the field changes.
template <auto Field>
void setRoleField(decltype(roleField<Field>()) value)
{
    GetRoleState().*Field = value;
}

// Named once so that the reset and the rows for globals and for the manager all stay on the same
// field.
constexpr auto kAppearType = &RoleState::m_unPlayerAppearCoordType;

void resetAppearType()
{
    setRoleField<kAppearType>(0);
}

// An index outside the list gives (0, 0), which a script can't tell from a place stored there.
// With three places, 2 is the last valid index; 3 and -1 both give (0, 0). The signed size keeps
// the comparison right for negative numbers.
kmVec2 worldBossSkillPos(int index)
{
    const auto& places = GetRoleState().m_worldBossSkillPos;
    return index >= 0 && index < std::ssize(places) ? kmVec2{places[index].x, places[index].y} : kmVec2{0, 0};
}

// The script gets the address of the effect that the scene hands back, not a copy, so changes
// reach the one on show. Without a scene it gets null.
CEffect* addEffectOnCell(int cell, unsigned modelId, float x, float y, float tilt, float dir)
{
    CScene* scene = GetCurrentScene();
    return scene ? &scene->AddEffectByCellIndex(cell, modelId, x, y, tilt, dir) : nullptr;
}

// Keeps only the sign of the direction and turns the shape a quarter to that side: 0.3 becomes
// about 1.57 and -2 becomes about -1.57. A direction of exactly 0 goes to the negative side.
void faceSideways(CShape& shape)
{
    constexpr float kQuarterTurn = 1.5707963f;
    shape.SetDir(shape.GetDir() > 0 ? kQuarterTurn : -kQuarterTurn);
}

// ChangeScene and EnterSceneClient are two names for one function, so a change to it reaches
// scripts that use either. AddSceneEffect gives null when no scene runs.
constexpr Row kScene[] = {
    {"GetGameState", call<GetGameState>},
    {"ChangeScene", call<ChangeScene>},
    {"EnterSceneClient", call<ChangeScene>},
    {"EditBlock", call<EditBlock>},
    {"SetPunish", call<AddPunishData>},
    {"SetFightSceneState", call<&setRoleField<&RoleState::m_eFightSceneState>>},
    {"GetPlayerAppearCoordType", call<&roleField<kAppearType>>},
    {"SetPlayerAppearCoordType", call<&setRoleField<kAppearType>>},
    {"ResetPlayerAppearCoordTyper", call<resetAppearType>},
    {"GetWorldBossSkillPosByIndex", call<worldBossSkillPos>},
    {"AddSceneEffect", call<[] { return GetCurrentScene() ? GetCurrentScene()->AddEffect() : nullptr; }>},
    {"AddEffectByCellIndex", call<addEffectOnCell>},
    {"AutoDir", call<faceSideways>},
};

// Bound as ResumeSkill, though all it does is remove these skills from the main player. Without a
// player it does nothing, as do the two setters that follow.
void forgetPosSkills()
{
    if (CPlayer* player = GetMainPlayer())
        player->RemovePosSikll();
}

void placeSpirit(float x, float y)
{
    if (CPlayer* player = GetMainPlayer())
        player->PlaceSprit(x, y);
}

void setWing(int id)
{
    if (CPlayer* player = GetMainPlayer())
        player->SetWingID(id);
}

// Goes to the page that creates roles, not to the main player, although it stands among the rows
// of the role.
void setChangeDir(bool on)
{
    CallPage(&CCreateRolePage::SetChangeDir, on);
}

// CheckYanLiangBlueOne is true for any sprite number but 0, and false without a player.
// SetGetSignIn only writes the flag that IsGetSignIn reads.
constexpr Row kRole[] = {
    {"ResumeSkill", call<forgetPosSkills>},
    {"SetSpiritPosXY", call<placeSpirit>},
    {"SetPlayerWingID", call<setWing>},
    {"SetChangeDir", call<setChangeDir>},
    {"CheckHaveJiShi", call<CheckHaveJiShi>},
    {"CheckYanLiangBlueOne", call<[] { return GetMainPlayer() && GetMainPlayer()->GetSpriteNum() != 0; }>},
    {"CheckVipFunction", call<CheckVipFunction>},
    {"CheckVipShowFunction", call<CheckVipShowFunction>},
    {"CheckIsRankTime", call<CheckIsRankTime>},
    {"IsActivityEnabled", call<IsActivityEnabled>},
    {"IsSevenDaysGiftOpen", call<IsSevenDaysGiftOpen>},
    {"IsGetSignIn", call<&roleField<&RoleState::m_bGetSignIn>>},
    {"SetGetSignIn", call<&setRoleField<&RoleState::m_bGetSignIn>>},
};

// A script that changes it moves the camera.
const kmVec3* cameraPoint()
{
    // This has to be the address of the camera's own position; a copy would leave the camera where
    // it is.
    return &GetGameView().camera().GetCurViewPos();
}

constexpr Row kViewAndSound[] = {
    {"AutoMoveCamera",
     call<[](float from, float to, float speed) { GetGameView().AutoMoveCamera(from, to, speed); }>},
    {"AutoMoveCamera", call<[](float to, float speed) { GetGameView().AutoMoveCamera(to, speed); }>},
    {"EnableCameraFollowPlayer", call<[](bool follow) { GetGameView().EnableCameraFollowPlayer(follow); }>},
    {"SetCurViewPos", call<[](float x, float y) { GetGameView().SetCurViewPos(x, y); }>},
    {"GetCurrentCamera", call<[] { return &GetGameView().camera(); }>},
    {"GetCurrentCameraPos", call<cameraPoint>},
    {"GetCurrentViewMaxX", call<GetCurrentViewMaxX>},
    {"ShockCamera",
     call<[](float strength, uint32_t ms) { GetGameView().ShockCamera(strength, ms); }>,
     {0.2, 400}},
    {"GetCurTouchesEvent", call<[] { return ga::input::Manager::GetInstance().GetCurTouchesEvent(); }>},
    {"PlaySoundEffect", call<pick<const std::string&>(PlaySoundEffect)>},
    {"PlaySlowKillSound", nothing<>},
    {"RecoverPlayMusic", call<RecoverPlayMusic>},
};

void runGuide(Text guide, Text argument)
{
    // Written before the player is looked for, so the log also shows guides that were asked for
    // too early and never ran.
    ga::console::OutputEx(6, "\nDoGamePromptGuide:%s\n", guide);
    if (GetMainPlayer())
        CGamePromptPage::DoGamePromptGuide(guide, argument);
}

// Taking the method as a template argument lets HideAll and ShowScenePages share one null check;
// without an interface the call does nothing.
template <void (CInterface::*Group)()>
void onScreens()
{
    if (CInterface* screens = GetInterface())
        (screens->*Group)();
}

// The shape that scripts pass is ignored. Everything is hidden before the page opens, since the
// other order would hide the new page as well.
void showIdleFight(const CShape*)
{
    onScreens<&CInterface::HideAll>();
    OpenPage<CGuaJiPage>();
}

// The two AddPromptEx rows differ in their arguments: a text, a number and a text, or four numbers
// and a text. Both need the prompt page, while DoGamePromptGuide needs a main player instead.
constexpr Row kNotices[] = {
    {"TNotify", call<TNotify>, {kUsualNoticeTag, "", ""}},
    {"T_TNotify2", call<TNotify2>},
    {"AddPublicNotify", call<AddPublicNotify>, {""}},
    {"AddPromptEx", onPage<pick<Text, int, Text>(&CGamePromptPage::AddPromptNow)>},
    {"AddPromptEx", onPage<pick<int, int, int, int, Text>(&CGamePromptPage::AddPromptNow)>},
    {"DoGamePromptGuide", call<runGuide>, {""}},
    {"HideAll", call<&onScreens<&CInterface::HideAll>>},
    {"ShowMainLoopPage", call<&onScreens<&CInterface::ShowScenePages>>},
    {"ShowGujia", call<showIdleFight>},
};

// Scripts may call these, and nothing comes of it.
constexpr Row kWithoutEffect[] = {
    {"TNotifyGold", nothing<float, float>},
    {"GetIsTouchThearenadDrectPageChangeBt", call<[] { return false; }>},
    {"TouchThearenadDrectPageChangeBt", nothing<>},
    {"SetBlessGoods", nothing<Text, int>},
    {"SetReward", nothing<Text>},
    {"SetData", nothing<>},
};

// The first four rows use the same functions as the globals of the same names, so a value set
// through the manager is seen by the global getter and the other way round. GetIsPauseSound and
// SetPauseSound work on m_bPlaySlowKillSound. GetGameNoticeTable hands out the address of the
// activity map itself, so a change by a script changes what the game uses. TNotifyGold lists the
// manager as its first parameter because it is called on the object.
constexpr Row kManager[] = {
    {"GetPlayerAppearCoordType", staticCall<&roleField<kAppearType>>},
    {"SetPlayerAppearCoordType", staticCall<&setRoleField<kAppearType>>},
    {"ResetPlayerAppearCoordTyper", staticCall<resetAppearType>},
    {"GetWorldBossSkillPosByIndex", staticCall<worldBossSkillPos>},
    {"GetIsPauseSound", staticCall<&roleField<&RoleState::m_bPlaySlowKillSound>>},
    {"SetPauseSound", staticCall<&setRoleField<&RoleState::m_bPlaySlowKillSound>>},
    {"GetBuyFlag", staticCall<&roleField<&RoleState::m_nBuyFlag>>},
    {"SetBuyFlag", staticCall<&setRoleField<&RoleState::m_nBuyFlag>>},
    {"GetGameNoticeTable", staticCall<[] { return &GetActivities().m_mapActivity; }>},
    {"TNotifyGold", nothing<GameManager&, float, float>},
};

}  // namespace

void bindWorld(Package& package)
{
    package.addGlobals(kScene);
    package.addGlobals(kRole);
    package.addGlobals(kViewAndSound);
    package.addGlobals(kNotices);
    package.addGlobals(kWithoutEffect);
}

// Separate from bindWorld because these become members of GameManager, and several names would
// otherwise meet the globals of kScene and kWithoutEffect.
void bindWorldOfManager(Package& package)
{
    package.addMembers<GameManager>(kManager);
}
