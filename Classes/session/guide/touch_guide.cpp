#include "Classes/session/guide/touch_guide.h"

#include "Classes/screens/openers.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/lua/lua_callbacks.h"
#include "Classes/session/lua/lua_waits.h"
#include "Classes/session/overlays/overlays.h"

TouchGuide& GetTouchGuide()
{
    return GetOverlays().touchGuide;
}

void SetBlackScreenGuide(bool on, unsigned colour)
{
    GetTouchGuide().m_bBlackScreenGuide = on;
    GetTouchGuide().m_unBlackScreenGuideParam = colour;
}

void OnTouchGuideControl()
{
    CToLuaScriptMgr::GetInstance()->OnTouchGuideControl();
    LuaCallbackManage::GetInstance()->OnTouchGuideControl();
}

void ClearAllSceneGuide()
{
    CloseTouchMoveGuide();
    CloseTouchButtonEffect();
    CloseArrowInPage();
    GameManager::GetInstance()->m_input.SetCanInput(true);
    StopScreenChangeRed();
    ClearHudGuides();
}
