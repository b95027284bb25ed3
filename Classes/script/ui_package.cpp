/*
 * Gives Lua the window classes of the ga::ui toolkit and the game's own CDialogBase. Each table
 * pairs script names with wrapped methods, and a class is added after the one it derives from, so
 * that a script object also has the methods of its parents. The toolkit classes go into the nested
 * module ga.ui, while CDialogBase goes among the globals. The scene bindings are opened before
 * either.
 */
#include "Classes/screens/dialog_base.h"
#include "Classes/script/binding.h"
#include "Classes/script/packages.h"
#include "ga/ui/button.h"

using namespace ga::ui;

namespace {

constexpr lua::Function kWindow[] = {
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

constexpr lua::Function kControl[] = {
    {"GetType", lua::call<&Control::GetType>},
    {"GetID", lua::call<&Control::GetID>},
    {"SetID", lua::call<&Control::SetID>},
};

// TestClick is a method of Control but is listed here alone, so scripts find it on a Button and
// not on a plain Control.
constexpr lua::Function kButton[] = {
    {"TestClick", lua::call<&Control::TestClick>},
};

// An argument left out counts as true: Center() centres both ways, Center(false) only vertically
// and Center(true, false) only horizontally.
void center(Dialog& dialog, std::optional<bool> horizontal, std::optional<bool> vertical)
{
    dialog.Center(horizontal.value_or(true), vertical.value_or(true));
}

constexpr lua::Function kDialog[] = {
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

constexpr lua::Function kDialogBase[] = {
    {"OnKeyDown", lua::call<&CDialogBase::OnKeyDown>},
    {"ParentHandleInput", lua::call<&CDialogBase::ParentHandleInput>},
    {"ParentRender", lua::call<&CDialogBase::ParentRender>},
    {"HandleInput", lua::call<&CDialogBase::HandleInput>},
    {"Render", lua::call<&CDialogBase::Render>},
    {"Create", lua::call<create>},
    {"StartScript", lua::call<&CDialogBase::StartScript>},
};

// The modules are declared from the outside in, ui within ga, and are held until the function
// returns, so that the four classes land inside both.
void addControls(lua_State* L)
{
    const lua::Module ga(L, "ga");
    const lua::Module ui(L, "ui");
    lua::addClass<Window>(L, "Window", kWindow);
    lua::addClass<Control, Window>(L, "Control", kControl);
    lua::addClass<Button, Control>(L, "Button", kButton);
    lua::addClass<Dialog, Window>(L, "Dialog", kDialog);
}

}  // namespace

// The order matters: CDialogBase names Dialog as its parent, which addControls has to add first.
// The 1 is a count of results, as Lua expects from a C function.
int tolua_LuaInterface_open(lua_State* L)
{
    tolua_LuaScene_open(L);
    const lua::Module globals(L, nullptr);
    addControls(L);
    lua::addClass<CDialogBase, Dialog>(L, "CDialogBase", kDialogBase);
    return 1;
}
