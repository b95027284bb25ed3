// What scripts lay over the screens: fades, countdowns, tips, flying rewards, celebrations and pointers.
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/script/binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "ga/language/language.h"

using namespace lua;

namespace {

using Text = const char*;
using String = const std::string&;
using Name = std::string_view;

// An overloaded name doesn't say which function is meant, so these constants pick one by its
// parameter types, and both tables below bind the same choice. Here the last four parameters, from
// the bool on, have defaults in the rows.
constexpr auto kFlyBetweenRects = pick<RECTF, RECTF, bool, Text, int, int>(Rect2RectTeXiao);
// Each end is given by a name and a number instead of a rectangle. There is no bool, so the rows
// of this one hold three defaults where those of kFlyBetweenRects hold four.
constexpr auto kFlyBetweenControls = pick<Name, int, Name, int, Text, int, int>(Rect2RectTeXiao);
constexpr auto kSkillToPlace = pick<int, int, float, float, float, float>(RenderSkillEffect);
constexpr auto kSkillToControl = pick<int, int, Name, int>(RenderSkillEffect);
constexpr auto kWaitBy = pick<String, bool>(SetIsRenderWaitting);
constexpr auto kWaitFor = pick<int, int, bool, bool>(SetIsRenderWaitting);

// Scripts give colours with a sign or without.
void shadedTip(String text, int64_t colour, int64_t colour2, float scale)
{
    // The cast keeps the low 32 bits, so -1 and 4294967295 both arrive as 0xFFFFFFFF. The
    // parameters are 64 bits wide because neither int nor unsigned can hold both forms.
    AddTip(text, static_cast<unsigned>(colour), static_cast<unsigned>(colour2), scale);
}

// The plain form of a shaded tip: its one colour is used for both.
void tip(String text, int64_t colour, float scale)
{
    shadedTip(text, colour, colour, scale);
}

// A number that no text has is shown itself.
void tipById(TextId text, int64_t colour, float scale)
{
    // Only emptiness is tested, so a text that exists but is empty gives way to its number too: id
    // 2804 without words shows 2804.
    const std::string found = ga::language::GetStringByID(text.id);
    tip(found.empty() ? std::to_string(text.id) : found, colour, scale);
}

// Rows bind functions, so the write to the flag is wrapped in one. The globals and the
// GameManager's rows share it.
void setGuideOver(bool isOver)
{
    GetTouchGuide().m_bIsGuideOver = isOver;
}

void showLevelUp(bool on)
{
    SetIsRenderLevelUp(on);
    // Runs for off as well as on. The GameManager's row of the same name binds SetIsRenderLevelUp
    // itself, without this step.
    CallPage(&CMainBarPage::RefreshSkillPrompt);
}

void showSceneNotice(float width, float height, int animation, float seconds, float scale, float y)
{
    // Scripts give seconds here and the notice gets milliseconds: the default 5 becomes 5000. A
    // plain cast won't do, because converting a float that int can't hold is undefined in C++. The
    // GameManager's PlaySpecialSceneAnimNotice skips this step, so its callers give the
    // milliseconds themselves.
    PlaySpecialSceneAnimNotice(width, height, animation, ga::math::saturate<int>(seconds * 1000), scale, y);
}

// The values in braces are defaults for the last parameters: SpecialSceneIconNotify with just a
// width and a height gets animation 53, 5 seconds, scale 1 and y 0.7. Rows of one name are
// overloads, and their order counts. AddTip with a text and two numbers fits both tip and
// shadedTip; shadedTip stands last and gets it, so a scale has to come as the fourth argument.
// Keys are what scripts call and keep their spelling even where the C++ name differs, as with
// BgeinScreenChangeRed.
constexpr Row kGlobals[] = {
    {"BeginScreenBlack", call<BeginScreenBlack>, {"", "", "", ""}},
    {"BrightToBlack", call<BrightToBlack>, {"", ""}},
    {"BlackToBright", call<BlackToBright>, {"", ""}},
    {"BgeinScreenChangeRed", call<BeginScreenChangeRed>, {"interfacetexture/quan_5.png"}},
    {"StopScreenChangeRed", call<StopScreenChangeRed>},
    {"FullScreenPlayerIcon", call<SetRenderFullScreenIconEffect>},
    {"FullScreenPlayPlistFile", call<SetRenderFullScreenPlistFile>, {0}},
    {"SpecialSceneIconNotify", call<showSceneNotice>, {53, 5, 1, 0.7}},

    {"SetShowReady", call<SetShowReady>},
    {"SetShowReadyGo", call<SetShowReadyGo>},
    {"SetRenderWaitting", call<kWaitBy>},
    {"SetRenderWaitting", call<kWaitFor>},
    {"SetMonsterreFreshTime", call<SetMonsterreFreshTime>},

    {"AddTip", call<tip>, {4}},
    {"AddTip", call<tipById>, {4}},
    {"AddTip", call<shadedTip>, {4}},  // so a third number is a colour
    {"GoodsDropKnapsackEx", call<GoodsDropKnapsack>, {1}},
    {"Rect2RectTeXiao", call<kFlyBetweenControls>, {kUsualFlight, kUsualArrival, 500}},
    {"Rect2RectTeXiao", call<kFlyBetweenRects>, {true, kUsualFlight, kUsualArrival, 500}},

    {"SetIsRenderLevelUp", call<showLevelUp>},
    {"SetTaskAddMoney", call<SetTaskAddMoney>},
    {"SetIsRenderPassStage", call<SetIsRenderPassStage>},
    {"SetIsRenderPopEffect", call<SetIsRenderPopEffect>, {0.25, 2804, 2500, 1.5}},
    {"RenderSkillEffect", call<kSkillToPlace>},
    {"RenderSkillEffect", call<kSkillToControl>},
    {"PlayEffectOnPageControl", call<PlayEffectOnPageControl>},
    {"SetIsGuideOver", call<setGuideOver>},
};

// The GameManager is taken because scripts see these fields as his own, but the value comes from
// the fade in the overlays. Plain auto returns a copy, not a reference into it.
template <auto Member>
auto getOfFade(GameManager&)
{
    return GetOverlays().fade.*Member;
}

// The value has the type that the getter returns, so a field is read and written alike. The game
// is named only inside decltype, where the call isn't run.
template <auto Member>
void setOfFade(GameManager& game, decltype(getOfFade<Member>(game)) value)
{
    GetOverlays().fade.*Member = value;
}

// Makes the pair of getter and setter from the pointer to one field, so binding another field of
// ScreenFade takes just a row in kFade.
template <auto Member>
constexpr Binding ofFade = property<&getOfFade<Member>, &setOfFade<Member>>;

constexpr Row kFade[] = {
    {"m_bIsBeginScreenBlack", ofFade<&ScreenFade::m_bIsBeginScreenBlack>},
    {"m_ScreenBlackRcall1", ofFade<&ScreenFade::m_ScreenBlackRcall1>},
    {"m_ScreenBlackParam1", ofFade<&ScreenFade::m_ScreenBlackParam1>},
    {"m_ScreenBlackRcall2", ofFade<&ScreenFade::m_ScreenBlackRcall2>},
    {"m_ScreenBlackParam2", ofFade<&ScreenFade::m_ScreenBlackParam2>},
    {"m_unScreenVal", ofFade<&ScreenFade::m_unScreenVal>},
    {"m_iScreenStage", ofFade<&ScreenFade::m_iScreenStage>},
    {"m_bIsBlackToBright", ofFade<&ScreenFade::m_bIsBlackToBright>},
    {"m_unBeginBlackTime", ofFade<&ScreenFade::m_unBeginBlackTime>},
    {"m_unBlackTime", ofFade<&ScreenFade::m_unBlackTime>},
    {"m_bIsBrightToBlack", ofFade<&ScreenFade::m_bIsBrightToBlack>},
    {"BeginScreenBlack", staticCall<BeginScreenBlack>, {"", "", "", ""}},
    {"BlackToBright", staticCall<BlackToBright>, {"", ""}},
    {"BrightToBlack", staticCall<BrightToBlack>, {"", ""}},
};

// The number before the colour changes nothing.
void goodsIn(Name goods, const RECTF* cell, int, unsigned colour)
{
    // A script may give no cell, and then nothing is drawn. The test has to come before *cell;
    // inRectGoods has none of its own and relies on this one.
    if (cell)
        RenderGoodsAndPinzhiBg(goods, *cell, colour);
}

void inRectGoods(const RECTF* cell, Name goods, int unused, unsigned colour)
{
    goodsIn(goods, cell, unused, colour);
}

void goodsAt(Name goods, float x, float y, float width, float height, int, unsigned colour)
{
    RenderGoodsAndPinzhiBg(goods, RectAt(x, y, width, height), colour);
}

void atPlaceGoods(float x, float y, float width, float height, Name goods, int unused, unsigned colour)
{
    goodsAt(goods, x, y, width, height, unused, colour);
}

// One name takes four orders of arguments: the goods before or after the cell, and the cell as a
// rectangle or as four numbers. The defaults fill the unused number and the colour, so a script
// that wants its own colour has to put some number before it.
constexpr Row kGoodsIcons[] = {
    {"RenderGoodsAndPinzhiBg", staticCall<atPlaceGoods>, {5, kWhite}},
    {"RenderGoodsAndPinzhiBg", staticCall<goodsAt>, {5, kWhite}},
    {"RenderGoodsAndPinzhiBg", staticCall<inRectGoods>, {5, kWhite}},
    {"RenderGoodsAndPinzhiBg", staticCall<goodsIn>, {5, kWhite}},
    {"IsNeedDrawGoodsColorBg", staticCall<IsNeedDrawGoodsColorBg>},
};

// Names shared with the globals aren't always bound alike: SetShowReady and SetShowReadyGo have
// the defaults 3 and 1000 here and none there. The order of the AddTip rows matters here too.
constexpr Row kOfManager[] = {
    {"PlaySpecialSceneAnimNotice", staticCall<PlaySpecialSceneAnimNotice>},
    {"SetShowReadyGo", staticCall<SetShowReadyGo>, {3, 1000}},
    {"SetShowReady", staticCall<SetShowReady>, {3, 1000}},
    {"GetShowReadyGo", staticCall<GetShowReadyGo>},
    {"SetUpDaoShu", staticCall<SetUpDaoShu>},
    {"SetIsRenderWaitting", staticCall<kWaitBy>},
    {"SetIsRenderWaitting", staticCall<kWaitFor>},
    {"SetMonsterreFreshTime", staticCall<SetMonsterreFreshTime>},

    {"AddTip", staticCall<tip>, {4}},
    {"AddTip", staticCall<tipById>, {4}},
    {"AddTip", staticCall<shadedTip>, {4}},  // so a third number is a colour
    {"SkillUpAndLearn", staticCall<SkillUpAndLearn>, {true}},
    {"SetFourPorpertyChange", staticCall<SetFourPorpertyChange>},
    {"SetIsRenderProperty", staticCall<SetIsRenderProperty>},
    {"SetRenderMission", staticCall<SetRenderMission>, {true}},
    {"ResetPlayerFightPower", staticCall<ResetPlayerFightPower>},
    {"GoodsDropKnapsack", staticCall<GoodsDropKnapsack>, {1}},
    {"GoodsDropoutClear", staticCall<GoodsDropoutClear>},
    {"RECTF12RECTF2TeXiao", staticCall<kFlyBetweenControls>, {kUsualFlight, kUsualArrival, 500}},
    {"RECTF12RECTF2TeXiao", staticCall<kFlyBetweenRects>, {true, kUsualFlight, kUsualArrival, 500}},
    {"ObtainGoodsOnPackEffect", staticCall<pick<String, int, int, int, int>(ObtainGoodsOnPackEffect)>},
    {"ObtainGoodsOnPackEffect", staticCall<pick<String, int, int, int, int, int>(ObtainGoodsOnPackEffect)>},

    {"SetIsRenderLevelUp", staticCall<SetIsRenderLevelUp>},
    {"SetIsRenderTaskOver", staticCall<SetIsRenderTaskOver>},
    {"SetIsRenderPassStage", staticCall<SetIsRenderPassStage>},
    {"SetIsRenderPopEffect", staticCall<SetIsRenderPopEffect>, {0.25, 2804, 2500, 1.5}},
    {"SetTaskAddMoney", staticCall<SetTaskAddMoney>},
    {"RenderSkillEffect", staticCall<kSkillToControl>},
    {"RenderSkillEffect", staticCall<kSkillToPlace>},

    {"RenderFingerEffect", staticCall<RenderFingerEffect>, {0, 0, 14, 13, 1.6}},
    {"CloseTouchMoveGuide", staticCall<CloseTouchMoveGuide>},
    {"OpenTouchButtonEffect", staticCall<OpenTouchButtonEffect>},
    {"CloseTouchButtonEffect", staticCall<CloseTouchButtonEffect>},
    {"ShowArrowInPage", staticCall<ShowArrowInPage>},
    {"CloseArrowInPage", staticCall<CloseArrowInPage>},
    {"PlayEffectOnPageControl", staticCall<PlayEffectOnPageControl>},
    {"PlayEffectOnPageControl2", staticCall<PlayEffectOnPageControl2>},
    {"SetBlackScreenGuide", staticCall<SetBlackScreenGuide>},
    {"GetIsGuideOver", staticCall<[] { return GetTouchGuide().m_bIsGuideOver; }>},
    {"SetIsGuideOver", staticCall<setGuideOver>},
};

}  // namespace

void bindOverlays(Package& package)
{
    package.addGlobals(kGlobals);
}

// The three tables land in one class, so they share one set of names.
void bindManagerOverlays(Package& package)
{
    package.addMembers<GameManager>(kFade);
    package.addMembers<GameManager>(kGoodsIcons);
    package.addMembers<GameManager>(kOfManager);
}
