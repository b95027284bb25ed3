// The game manager as scripts know it: one class for the whole session. Other areas add their members.
#include <cctype>

#include "Classes/data/text_tools.h"
#include "Classes/data/word_filter.h"
#include "Classes/kit/page_art.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/script/binding.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/requests.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "platform/tasks.h"

using namespace lua;

namespace {

using Text = const char*;

// A class that no object of a script has: it can give nil at most.
struct Unobtainable {};

// The script that asks is among those that are replaced.
void reloadAfterFrame(GameManager&)
{
    // Posting lets the calling script return before initResource replaces it. The task captures
    // nothing and fetches the manager when it runs.
    platform::post([] { GameManager::GetInstance()->initResource(); });
}

// There is only the one, and its life is not for scripts to lead.
constexpr Row kLife[] = {
    {"GetInstance", staticCall<&GameManager::GetInstance>},
    {"new", staticCall<&GameManager::GetInstance>},
    {"delete", nothing<GameManager&>},
    {"init", call<[](GameManager&) { return true; }>},
    {"onEnter", nothing<GameManager&>},
    {"onExit", nothing<GameManager&>},
    {"visit", nothing<GameManager&>},
    {"registerWithTouchDispatcher", nothing<GameManager&>},
    {"initResource", call<reloadAfterFrame>},
};

// The last argument is accepted but has no effect, so scripts may pass it or leave it out.
void setState(GameManager& game, E_GAMESTATE state, bool)
{
    game.SetGameState(state);
}

// Rows with call work on the manager they are called on, while those with staticCall reach shared
// state through free functions. DisableInput turns its argument round: true becomes
// SetCanInput(false). OnEnterScene takes a level and ignores it, whereas EnterScene passes it to
// SwitchScene, with 0 when it is left out.
constexpr Row kState[] = {
    {"GetInterface", staticCall<GetInterface>},
    {"GetMainPlayer", staticCall<GetMainPlayer>},
    {"GetCurrentScene", staticCall<GetCurrentScene>},
    {"GetGameState", call<&GameManager::GetGameState>},
    {"SetGameState", call<setState>, {false}},
    {"IsGameInNeedCloseGuideState", call<&GameManager::IsGameInNeedCloseGuideState>, {true}},
    {"GetLastSceneID", staticCall<[] { return GetRoleState().m_nPreSceneID; }>},
    {"GetFightSceneState", staticCall<[] { return GetRoleState().m_eFightSceneState; }>},
    {"SetFightSceneState",
     staticCall<[](FIGHTSCENESTATE state) { GetRoleState().m_eFightSceneState = state; }>},
    {"getTalkState", staticCall<getTalkState>},
    {"setTalkState", staticCall<setTalkState>},
    {"IsGetSignIn", staticCall<[] { return GetRoleState().m_bGetSignIn; }>},
    {"GetIsLibaoOpen", staticCall<GetIsLibaoOpen>},
    {"SetIsLibaoOpen", staticCall<SetIsLibaoOpen>},
    {"SetGetSignIn", staticCall<[](bool waits) { GetRoleState().m_bGetSignIn = waits; }>},
    {"RequestEnterScene", staticCall<RequestEnterScene>, {0, 0, 1}},
    {"EnterScene",
     staticCall<[](int scene, int level) { GameManager::GetInstance()->SwitchScene(scene, level); }>,
     {0}},
    {"PreEnterScene", staticCall<PreEnterScene>},
    {"OnEnterScene", staticCall<[](int scene, int /*level*/) { OnEnterScene(scene); }>, {0}},
    {"EnableOperation", call<[](GameManager& game, bool enable) { game.m_input.EnableOperation(enable); }>},
    {"GetEnableOperation", call<[](GameManager& game) { return game.m_input.GetEnableOperation(); }>},
    {"DisableInput", call<[](GameManager& game, bool disable) { game.m_input.SetCanInput(!disable); }>},
    {"pushluacallback", nothing<GameManager&, Unobtainable*>},
};

// For requests whose results scripts don't get.
template <auto Request, class... P>
void request(P... arguments)
{
    // Dropping the result here gives the row a function that returns nothing. The argument types
    // are spelled out in the row: request<LoginGame, Text, Text> is a function of two texts.
    Request(arguments...);
}

// Calls TokenLogin by name instead of taking it as a template argument, so that each list of types
// is resolved at the call. One row gives three texts and a number, the other five texts.
template <class... P>
void tokenLogin(P... arguments)
{
    TokenLogin(arguments...);
}

// The two TokenLogin rows differ in number and type of arguments, which is how a call finds its
// row. SendMsgToServer and HandleRespondAddFriend keep their names callable but send nothing and
// answer false.
constexpr Row kLogin[] = {
    {"CheckVersion", staticCall<CheckVersion>},
    {"FastLogin", staticCall<FastLogin>},
    {"SetAccAndPassward", staticCall<SetAccAndPassward>},
    {"SaveLocalInfo", staticCall<SaveLocalInfo>},
    {"LoadLocalInfo", staticCall<LoadLocalInfo>},
    {"GetLoginNotice", staticCall<versionupdate::GetLoginNotice>},
    {"LoginGame", staticCall<&request<LoginGame, Text, Text>>},
    {"RegAccount", staticCall<&request<RegAccount, Text, Text>>},
    {"DebugLogin", staticCall<&request<DebugLogin, Text, int>>},
    {"LoginByTypeAndUUID", staticCall<&request<LoginByTypeAndUUID, int, Text, int>>},
    {"TokenLogin", staticCall<&tokenLogin<Text, Text, Text, int>>},
    {"TokenLogin", staticCall<&tokenLogin<Text, Text, Text, Text, Text>>},
    {"SendCheckReceiptMsgToServer", staticCall<SendCheckReceiptMsgToServer>},
    {"SendMsgToServer", staticCall<[](Unobtainable*, int) { return false; }>},
    {"HandleRespondAddFriend", staticCall<[](Unobtainable*, int) { return false; }>},
    // The game reads neither.
    {"SetNetGame", nothing<GameManager&, bool>, {false}},
    {"SetIsOtherAccountLogin", nothing<GameManager&, bool>},
};

// The service-time rows are called on the manager, while GetCurTime and the functions that turn
// times into text or icons are static and take what they need as arguments.
constexpr Row kTime[] = {
    {"GetCurTime", staticCall<ga::time::GetCurTime>},
    {"FreshServiceTime", call<&GameManager::FreshServiceTime>},
    {"GetServiceTime", call<&GameManager::GetServiceTime>},
    {"GetServiceTimeUN", call<&GameManager::GetServiceTimeUN>},
    {"GetServiceTimeString", call<&GameManager::GetServiceTimeString>},
    {"GetServiceLastTimeString", call<&GameManager::GetServiceLastTimeString>},
    {"Time2StandardTime", staticCall<Time2StandardTime>},
    {"ChangeUint2TimeStr", staticCall<ChangeUint2TimeStr>},
    {"TurnTimeToTimeIcon", staticCall<TurnTimeToTimeIcon>},
    {"ChangeUint2TimeStrNoHour", staticCall<ChangeUint2TimeStrNoHour>, {0}},
    {"TurnSecondToTimeIcon", staticCall<TurnSecondToTimeIcon>, {true, true}},
};

// Returns nothing itself: the text is passed by reference for ChangeNum2Simple to write to. The
// row below supplies false for withCommas when a script leaves it out.
void simplify(int amount, std::string& text, bool withCommas)
{
    ChangeNum2Simple(amount, text, withCommas);
}

// Tells whether a character belongs to the 64 of Base64. The padding sign "=" is not one of them,
// so "A", "7" and "+" pass and "=" fails.
bool isBase64(unsigned char character)
{
    // The limit of 128 comes first because isalnum depends on the locale and could accept accented
    // letters above it. Taking the character as unsigned also keeps it in the range that isalnum
    // allows.
    return character < 128 && (std::isalnum(character) || character == '+' || character == '/');
}

// Scripts give the data and its length separately, and the path is passed by reference for
// SaveVoiceRecord to fill in.
bool saveVoice(Text uuid, std::string_view data, int length, std::string& path)
{
    // The length is capped by what the data really holds, so that nothing beyond its end is read:
    // 160 with 100 bytes becomes 100, while 60 stays 60. Saturating keeps a size too large for an
    // int from turning negative.
    return SaveVoiceRecord(uuid, data.data(), std::min(length, ga::math::saturate<int>(data.size())), path);
}

// TNoastL accepts either a list of texts or a number, both with the usual colour by default. The
// encodeData and decodeData rows do no conversion and return the same fixed text whatever they are
// given.
constexpr Row kTexts[] = {
    {"WstrReplace", staticCall<WstrReplace>},
    {"CheckStrFiltrater", staticCall<CheckStrFiltrater>},
    {"CheckStrFiltraterName", staticCall<CheckStrFiltraterName>},
    {"RenderCharToPicNum", staticCall<RenderCharToPicNum>},
    {"GetGoodNameColorByPinzhi", staticCall<GetGoodNameColorByPinzhi>},
    {"ChangeNum2Simple", staticCall<simplify>, {false}},
    {"GetIconSize", staticCall<GetIconSize>, {1}},
    {"baseData", staticCall<isBase64>},
    {"encodeData", staticCall<[](Unobtainable*, unsigned) { return ""; }>},
    {"decodeData", staticCall<[](Unobtainable&) { return ""; }>},
    {"MsgBox", staticCall<MsgBox>},
    {"BarHirePrompt", staticCall<BarHirePrompt>},
    {"OpenJJCPage", staticCall<OpenJJCPage>},
    {"OpenHuodongPage", staticCall<OpenHuodongPage>},
    {"TNotify", staticCall<TNotify>, {kUsualNoticeTag, "", ""}},
    {"TNotify2", staticCall<TNotify2>},
    {"TNotify3", staticCall<TNotify3>, {kUsualNoticeTag}},
    {"TNoastL", staticCall<pick<const std::vector<std::string>&, unsigned>(TNoastL)>, {kUsualNoticeColour}},
    {"TNoastL", staticCall<pick<int, unsigned>(TNoastL)>, {kUsualNoticeColour}},
    {"SaveVoiceRecord", staticCall<saveVoice>},
    {"GetVoiceRecordPathByUuid", staticCall<GetVoiceRecordPathByUuid>},
    {"DeleteVoiceRecordByUuid", staticCall<[](Text uuid) { DeleteVoiceRecordByUuid(uuid); }>, {""}},
};

// Gives its result through x and y, since a point on the screen is two numbers. The position in
// the world is only read.
void toScreen(const kmVec3& point, float& x, float& y)
{
    // One conversion yields both coordinates, so they belong to the same state of the camera.
    const platform::Point onScreen = GetGameView().Coordinate3DTo2D(point);
    x = onScreen.x;
    y = onScreen.y;
}

// The reverse of toScreen, except that the result overwrites the vector that the caller passed in.
void toWorld(float x, float y, kmVec3& point)
{
    point = GetGameView().Coordinate2DTo3D(x, y);
}

// Lets one wrapper serve both AutoMoveCamera rows. With two numbers, the third is left to
// AutoMoveCamera itself.
template <class... P>
void slide(P... arguments)
{
    GetGameView().AutoMoveCamera(arguments...);
}

// Only AutoMoveCamera knows where to.
void letSlide(bool goesOn)
{
    // False stops a slide that is under way. True changes nothing, whether the camera is sliding
    // or at rest.
    if (!goesOn)
        GetGameView().StopAutoMove();
}

// From a script's Begin2DRender to its End2DRender. Never destroyed: by then there is nothing to draw on.
std::optional<Render2D>& drawingIn2D()
{
    // The optional is made once, on the first call, and starts out empty. Holding it by reference
    // to a heap object keeps its destructor from running at exit.
    static auto& scope = *new std::optional<Render2D>;
    return scope;
}

// The view keeps ownership of the position, camera and frustum; scripts get pointers into it.
// Begin2DRender makes a Render2D that lasts until End2DRender. A second Begin2DRender ends the
// first scope before it opens another, and an End2DRender without a beginning does nothing.
constexpr Row kView[] = {
    {"Coordinate3DTo2D", staticCall<toScreen>},
    {"Coordinate2DTo3D", staticCall<toWorld>},
    {"GetCurViewPos", part<[](GameManager&) { return &GetGameView().GetCurViewPos(); }>},
    {"SetCurViewPos", staticCall<[](float x, float y) { GetGameView().SetCurViewPos(x, y); }>},
    {"GetMainCamera", part<[](GameManager&) { return &GetGameView().camera(); }>},
    {"GetMainFrustum", part<[](GameManager&) { return &GetGameView().frustum(); }>},
    {"CameraLockPlayerPos", staticCall<CameraLockPlayerPos>},
    {"EnableCameraFollowPlayer",
     staticCall<[](bool follow) { GetGameView().EnableCameraFollowPlayer(follow); }>},
    {"IsAutoMoveCamera", staticCall<[] { return GetGameView().IsAutoMoving(); }>},
    {"SetIsAutoMoveCamera", staticCall<letSlide>},
    {"AutoMoveCamera", staticCall<&slide<float, float, float>>},
    {"AutoMoveCamera", staticCall<&slide<float, float>>},
    {"Begin2DRender", staticCall<[] { drawingIn2D().emplace(); }>},
    {"End2DRender", staticCall<[] { drawingIn2D().reset(); }>},
};

}  // namespace

// Registers the class with kLife first, because the calls after it only extend a class that is
// there.
void bindGameManager(Package& package)
{
    package.addClass<GameManager>("GameManager", kLife);
    package.addMembers<GameManager>(kState);
    package.addMembers<GameManager>(kLogin);
    package.addMembers<GameManager>(kTime);
    package.addMembers<GameManager>(kTexts);
    package.addMembers<GameManager>(kView);
}
