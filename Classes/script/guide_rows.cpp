// How scripts tell stories and lead the player: talks, guides and arrows.
#include "Classes/openers/hud.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/talk.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/tasks/specialeffectpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/goods_arrow.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/overlays/pointers.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

using Text = const char*;

// The global forms of PlayerTalkWithID and NpcTalkWithID fix the last argument at 0, while the
// manager's forms below let a script choose it. The default of NpcTalkWithID is for the monster.
// GetTalkState and GetGameTalkState are two names for one function.
constexpr Row kTalks[] = {
    {"PlayerTalkWithID", call<[](int text) { PlayerTalkWithID(text, 0); }>},
    {"NpcTalkWithID",
     call<[](int name, int text, int monster) { NpcTalkWithID(name, text, monster, 0); }>,
     {0}},
    {"FullScreenDescWithID", call<FullScreenDescWithID>},
    {"HeadTalk", call<HeadTalk>},
    {"EndTalk", call<EndTalk>},
    {"GetTalkState", call<getTalkState>},
    {"GetGameTalkState", call<getTalkState>},
};

// Rows that share a name are told apart by their arguments, and pick names the C++ overload behind
// each. PlayerTalkWithStr with a single text fits only the second row, since the first has no
// default. HeadTalk and EndTalk lead to ShowHeadTalk and HideTalk here, not to the functions
// behind the globals of the same names.
constexpr Row kTalksOfManager[] = {
    {"PlayerTalkWithID", staticCall<PlayerTalkWithID>, {0}},
    {"PlayerTalkWithStr", staticCall<pick<Text, Text>(PlayerTalkWithStr)>},
    {"PlayerTalkWithStr", staticCall<pick<Text, int>(PlayerTalkWithStr)>, {0}},
    {"NpcTalkWithID", staticCall<NpcTalkWithID>, {0}},
    {"NpcTalkWithStr", staticCall<pick<Text, Text, int, Text>(NpcTalkWithStr)>, {""}},
    {"NpcTalkWithStr",
     staticCall<[](TextId name, Text text, int monster, int side) {
         // Unpacking the id selects the overload that takes the speaker's name as a number.
         NpcTalkWithStr(name.id, text, monster, side);
     }>,
     {0}},
    {"FullScreenDescWithID", staticCall<FullScreenDescWithID>},
    {"AddFixPosTalkText", staticCall<AddFixPosTalkText>},
    {"HeadTalk", staticCall<ShowHeadTalk>},
    {"EndTalk", staticCall<HideTalk>},
};

// Makes a function without arguments out of a flag of the touch guide, since a row needs a
// function and not a field. For example, ofGuide<&TouchGuide::m_bGuideForce> returns that one flag
// as it is at the time of the call.
template <auto Flag>
bool ofGuide()
{
    return GetTouchGuide().*Flag;
}

// Serves both the global row and the manager's, so both write the flag that GetGuideMonster reads.
void setGuideMonster(bool on)
{
    GetTouchGuide().m_bGuideMonster = on;
}

// Switching input off also marks the main player as arrived; switching it on leaves that mark
// alone. Without a main player only the input changes. The manager's DisableInput sets the input
// alone, so the two are not interchangeable.
void setCanInput(bool can)
{
    GameManager::GetInstance()->m_input.SetCanInput(can);
    if (CPlayer* player = GetMainPlayer(); player && !can)
        player->SetIsArrive(true);
}

// Takes 17 arguments and passes on 16: returnsToPopup is accepted so that scripts can give it, and
// then dropped. The order of the parameters is what scripts rely on, and the defaults in the row
// below count from its end.
void openSpecialEffect(int type, unsigned life, unsigned model, float scale, float animScale, float angle,
                       float height, float eyeHeight, float targetHeight, int group, int groupLevel,
                       bool isAppended, bool isDimming, unsigned dimColour, const std::string& text,
                       bool /*returnsToPopup*/, bool closesOnTouch)
{
    CSpecialEffectPage* page = GetPage<CSpecialEffectPage>();
    if (!page)
        return;
    // An effect that isn't appended replaces what is on the screen. This comes after the check for
    // the page, so nothing is hidden when there is no page to show, and before Open, so the new
    // page isn't among what is hidden.
    if (!isAppended)
        GetInterface()->HideAll();
    // The values are matched by position, so a change of order here must follow the type that Open
    // takes.
    page->Open({type, life, model, scale, animScale, angle, height, eyeHeight, targetHeight, group,
                groupLevel, isAppended, isDimming, dimColour, text, closesOnTouch});
}

// OpenSpecialEffectPage has eight defaults, for group up to closesOnTouch, so a script must give
// at least the first nine arguments, up to targetHeight.
constexpr Row kGuides[] = {
    {"GetGuideState", call<&ofGuide<&TouchGuide::m_bGuideState>>},
    {"g_setguidearrowto", call<SetGuideArrowTo>},
    {"g_setblackguidescreen", call<SetBlackScreenGuide>, {true, TouchGuide::kHalfDark}},
    {"SetIsDoingWaitTouchGuide", call<SetIsDoingWaitTouchGuide>},
    {"SetGuideMonster", call<setGuideMonster>},
    {"ClearAllSceneGuide", call<ClearAllSceneGuide>},
    {"EnableOperation", call<EnableOperation>},
    {"SetCanInput", call<setCanInput>, {true}},

    {"ShowArrowInPage", call<ShowArrowInPage>, {""}},
    {"CloseArrowInPage", call<CloseArrowInPage>},
    {"ShowTakeInBagGoodsArrow", call<ShowTakeInBagGoodsArrow>, {""}},
    {"ShowArrowInNpcHead", call<ShowArrowInNpcHead>},
    {"ShowArrowInSceneByMyPos", call<ShowArrowInSceneByMyPos>},
    {"CloseTakeInBagGoodArrow", call<CloseTakeInBagGoodsArrow>},
    {"OpenTouchButtonEffect", call<OpenTouchButtonEffect>},
    {"CloseTouchButtonEffect", call<CloseTouchButtonEffect>},
    {"OpenTouchMoveGuide", call<RenderFingerEffect>, {0, 0, 14, 13, 1.6}},
    {"CloseTouchMoveGuide", call<CloseTouchMoveGuide>},
    {"OpenPictureGuideNow", call<OpenPictureGuideNow>},
    {"ClosePictureGuideNow", call<ClosePictureGuideNow>},

    {"OpenFunctionGuidePage", call<OpenFunctionGuidePage>, {0}},
    {"CloseGodGirlGuide", closePage<CGodGirlGuidePage>},
    {"OpenSpecialEffectPage", call<openSpecialEffect>, {0, 0, false, false, 0x40000000, "", true, true}},
    {"SetSpecialEffectCanTouchClose", onPage<&CSpecialEffectPage::SetCanTouchClose>, {true}},
    {"CloseSpecialEffectPage", closePage<CSpecialEffectPage>},
    {"TNotify3", call<TNotify3>, {kUsualNoticeTag}},
    {"OpenOkMsgBox", call<MsgBox>, {0}},
};

// OpenGuideNow takes either a text and two numbers or five numbers, each with two optional flags.
// Five arguments can therefore fit both rows, and the type of the first one decides.
// CloseTakeInBagGoodsArrow has an "s" that the global name lacks, though both call the same
// function.
constexpr Row kGuidesOfManager[] = {
    {"OpenGuideNow", staticCall<pick<std::string_view, int, int, bool, bool>(OpenGuideNow)>, {true, false}},
    {"OpenGuideNow", staticCall<pick<int, int, int, int, int, bool, bool>(OpenGuideNow)>, {true, false}},
    {"SetGuideParameter", staticCall<SetGuideParameter>},
    {"SetGuideState", staticCall<SetGuideState>},
    {"GetGuideState", staticCall<&ofGuide<&TouchGuide::m_bGuideState>>},
    {"SetGuideArrowTo", staticCall<SetGuideArrowTo>},
    {"GetIsQiangZhiGuide", staticCall<&ofGuide<&TouchGuide::m_bGuideForce>>},
    {"GetIsTouchInGuideControl", staticCall<&ofGuide<&TouchGuide::m_bGuideTouchInControl>>},
    {"GetIsDoingWaitTouchGuide", getter<&GameManager::m_bIsDoingWaitTouchGuide>},
    {"SetIsDoingWaitTouchGuide", staticCall<SetIsDoingWaitTouchGuide>},
    {"GetGuideMonster", staticCall<&ofGuide<&TouchGuide::m_bGuideMonster>>},
    {"SetGuideMonster", staticCall<setGuideMonster>},
    {"OpenGodGirlGuideNow", staticCall<OpenGodGirlGuideNow>},
    {"OpenPictureGuideNow", staticCall<OpenPictureGuideNow>},
    {"ClosePictureGuideNow", staticCall<ClosePictureGuideNow>},
    {"ShowTakeInBagGoodsArrow", staticCall<ShowTakeInBagGoodsArrow>, {""}},
    {"ShowArrowInSceneByMyPos", staticCall<ShowArrowInSceneByMyPos>},
    {"CloseTakeInBagGoodsArrow", staticCall<CloseTakeInBagGoodsArrow>},
    {"GetIsShowTakeUpGoodsInScene", staticCall<GetIsShowTakeUpGoodsInScene>},
};

}  // namespace

void bindGuides(Package& package)
{
    package.addGlobals(kTalks);
    package.addGlobals(kGuides);
}

// Adds members only; the GameManager class itself is registered by bindGameManager.
void bindManagerGuides(Package& package)
{
    package.addMembers<GameManager>(kTalksOfManager);
    package.addMembers<GameManager>(kGuidesOfManager);
}
