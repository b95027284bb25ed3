#include "Classes/session/guide/guide_waits.h"

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "ga/input/input.h"

class CGodGirlGuidePage;

namespace {

// Whether a finger has left and the screens have yet to hear of it, as they do of one event a frame.
bool isTapUnderway()
{
    using namespace ga::input;
    const tagTouchesEvent& event = *Manager::GetInstance().GetCurTouchesEvent();
    return (event.eTouchEventType == TET_TOUCHES_BEGIN || event.eTouchEventType == TET_TOUCHES_MOVE) &&
           !Manager::GetInstance().GetCurTouchesPoint().contains(event.touches[0].id);
}

}  // namespace

void GuideWatch::OnTouch()
{
    if (m_isTouched)
        return;
    m_isTouched = true;
    m_wasObeyed = GetTouchGuide().m_bGuideForce || GetTouchGuide().m_bGuideTouchInControl;
}

bool GuideWatch::IsGone() const
{
    return !m_isTouched && !GetTouchGuide().m_bGuideState && !IsPageOpen<CGodGirlGuidePage>();
}

void GuideWatch::End() const
{
    if (m_number != s_latest)
        return;
    SetGuideState(false);
    SetIsDoingWaitTouchGuide(false);
}

void ContinueScripts()
{
    const bool isCancelled = GameManager::GetInstance()->IsGameInNeedCloseGuideState(true);
    if (!isCancelled && isTapUnderway())
        return;
    CToLuaScriptMgr::GetInstance()->Loop(isCancelled);
    LuaCallbackManage::GetInstance()->Loop(isCancelled, [] {
        const E_GAMESTATE state = GetGameState();
        return state == E_CREATEROLE || state == E_SELECTROLE ? nullptr : GetCommonPageScript();
    });
}
