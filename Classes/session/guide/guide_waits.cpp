#include "Classes/session/guide/guide_waits.h"

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/screens/interface.h"
#include "Classes/session/guide/touch_guide.h"

class CGodGirlGuidePage;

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

bool OnTouScreen()
{
    const bool isTaken = CToLuaScriptMgr::GetInstance()->OnTouScreen();
    return LuaCallbackManage::GetInstance()->OnTouScreen() && isTaken;
}

void OnFunctionGuideTouch()
{
    CToLuaScriptMgr::GetInstance()->onfunctionguildtouch();
    LuaCallbackManage::GetInstance()->onfunctionguildtouch();
}
