/*
 * Tracks one guide's fate for the script that opened it, and once a frame lets waiting scripts and
 * callbacks go on.
 */
#include "Classes/session/guide/guide_waits.h"

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"

class CGodGirlGuidePage;

void GuideWatch::OnTouch()
{
    if (m_isTouched)
        return;
    m_isTouched = true;
    // Read at the first touch only, so later touches or changes to the guide's flags can't alter
    // the verdict.
    m_wasObeyed = GetTouchGuide().m_bGuideForce || GetTouchGuide().m_bGuideTouchInControl;
}

bool GuideWatch::IsGone() const
{
    return !m_isTouched && !GetTouchGuide().m_bGuideState && !IsPageOpen<CGodGirlGuidePage>();
}

void GuideWatch::End() const
{
    // If watch 2 was made after watch 1, End() on watch 1 does nothing and the newer guide stays
    // up.
    if (m_number != s_latest)
        return;
    SetGuideState(false);
    SetIsDoingWaitTouchGuide(false);
}

void ContinueScripts()
{
    const bool isCancelled = GameManager::GetInstance()->IsGameInNeedCloseGuideState(true);
    CToLuaScriptMgr::GetInstance()->Loop(isCancelled);
    LuaCallbackManage::GetInstance()->Loop(isCancelled, [] {
        const E_GAMESTATE state = GetGameState();
        return state == E_CREATEROLE || state == E_SELECTROLE ? nullptr : GetCommonPageScript();
    });
}
