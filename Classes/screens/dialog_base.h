// A screen whose behaviour is written in the interface script, in functions that get the dialog:
// "Start_NAME", "Render_NAME", "HandleInput_NAME" and "Destroy_NAME".
#pragma once

#include <string>

#include "ga/ui/dialog.h"

class CDialogBase : public ga::ui::Dialog {
public:
    // The name is also the class as which the script sees the dialog. Derived screens give their own.
    explicit CDialogBase(std::string scriptName = "CDialogBase") : m_scriptName(std::move(scriptName)) {}

    using Dialog::Create;
    // Loads the layout and starts the script.
    bool Create(const char* file) override;
    void Destroy() override;
    void StartScript();

    void Render() override;
    void HandleInput() override;
    void OnKeyDown(unsigned key) override;
    // What any dialog does, for the script.
    void ParentRender() { Dialog::Render(); }
    void ParentHandleInput() { Dialog::HandleInput(); }

private:
    void callScript(const char* event);

    const std::string m_scriptName;
    bool m_isStarted = false;
};
