/*
 * Passes a dialog's events on to script functions named after event and dialog, such as
 * Start_CDialogBase. Render and HandleInput leave out what the base class does, so the script must
 * ask for that through ParentRender and ParentHandleInput.
 */
#include "Classes/screens/dialog_base.h"

#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"
#include "ga/input/input.h"

void CDialogBase::callScript(const char* event)
{
    char function[128];
    snprintf(function, sizeof function, "%s_%s", event, m_scriptName.c_str());
    callIn(GetCommonPageScript(), function, this);
}

bool CDialogBase::Create(const char* file)
{
    const bool isLoaded = Dialog::Create(file);
    StartScript();
    return isLoaded;
}

void CDialogBase::Destroy()
{
    // Cleared before the call, so a second Destroy doesn't reach the script again.
    if (std::exchange(m_isStarted, false))
        callScript("Destroy");
    Dialog::Destroy();
}

void CDialogBase::StartScript()
{
    m_isStarted = true;
    callScript("Start");
}

void CDialogBase::Render()
{
    callScript("Render");
}

void CDialogBase::HandleInput()
{
    callScript("HandleInput");
}

void CDialogBase::OnKeyDown(unsigned key)
{
    constexpr unsigned kR = 82, kLeftControl = 162;
    Dialog::OnKeyDown(key);
    if (key == kR && ga::input::Manager::GetInstance().GetKeyState(kLeftControl))
        StartScript();
}
