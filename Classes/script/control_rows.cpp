#include "Classes/screens/dialog_base.h"
#include "Classes/script/binding.h"
#include "Classes/script/packages.h"
#include "ga/ui/button.h"

using namespace ga::ui;

namespace {

constexpr lua::Row kWindow[] = {
    {"Enable", lua::call<&Window::Enable>},
    {"SetWindowText", lua::call<&Window::SetWindowText>},
    {"GetWindowText", lua::call<&Window::GetWindowText>},
    {"SetTextAlign", lua::call<&Window::SetTextAlign>},
    {"GetTextColor", lua::call<&Window::GetTextColor>},
    {"IsActive", lua::call<&Window::IsActive>},
    {"SetActive", lua::call<&Window::SetActive>},
    {"IsHover", lua::call<&Window::IsHover>},
    {"SetHover", lua::call<&Window::SetHover>},
    {"ShowWindow", lua::call<&Window::ShowWindow>},
    {"IsVisible", lua::call<&Window::IsVisible>},
    {"MoveWindow", lua::call<&Window::MoveWindow>},
    {"MoveTo", lua::call<&Window::MoveTo>},
    {"SetTextColor", lua::call<&Window::SetTextColor>},
};

constexpr lua::Row kControl[] = {
    {"GetType", lua::call<&Control::GetType>},
    {"GetID", lua::call<&Control::GetID>},
    {"SetID", lua::call<&Control::SetID>},
};

constexpr lua::Row kButton[] = {
    {"TestClick", lua::call<&Control::TestClick>},
};

void center(Dialog& dialog, std::optional<bool> horizontal, std::optional<bool> vertical)
{
    dialog.Center(horizontal.value_or(true), vertical.value_or(true));
}

constexpr lua::Row kDialog[] = {
    {"BeginPopup", lua::call<&Dialog::BeginPopup>},
    {"EndPopup", lua::call<&Dialog::EndPopup>},
    {"Align", lua::call<&Dialog::Align>},
    {"Center", lua::call<center>},
    {"GetControl", lua::call<&Dialog::GetControl>},
    {"ActiveControl", lua::call<&Dialog::ActiveControl>},
    {"DrawBackGround", lua::call<&Dialog::DrawBackGround>},
    {"DrawControl", lua::call<&Dialog::DrawControl>},
    {"DrawForeground", lua::call<&Dialog::DrawForeground>},
};

// The name is for scripts that still give one.
bool create(CDialogBase& dialog, const char* layout, std::optional<const char*> /*name*/)
{
    return dialog.Create(layout);
}

constexpr lua::Row kDialogBase[] = {
    {"OnKeyDown", lua::call<&CDialogBase::OnKeyDown>},
    {"ParentHandleInput", lua::call<&CDialogBase::ParentHandleInput>},
    {"ParentRender", lua::call<&CDialogBase::ParentRender>},
    {"HandleInput", lua::call<&CDialogBase::HandleInput>},
    {"Render", lua::call<&CDialogBase::Render>},
    {"Create", lua::call<create>},
    {"StartScript", lua::call<&CDialogBase::StartScript>},
};

}  // namespace

void bindControls(lua::Package& package)
{
    package.addClass<Window>("ga.ui.Window", kWindow);
    package.addClass<Control, Window>("ga.ui.Control", kControl);
    package.addClass<Button, Control>("ga.ui.Button", kButton);
    package.addClass<Dialog, Window>("ga.ui.Dialog", kDialog);
    package.addClass<CDialogBase, Dialog>("CDialogBase", kDialogBase);
}
