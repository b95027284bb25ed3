// Dialogs and their controls.
#include "Classes/screens/dialog_base.h"
#include "Classes/script/binding.h"
#include "ga/ui/button.h"
#include "ga/ui/check_box.h"
#include "ga/ui/combo_box.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/group_box.h"
#include "ga/ui/icon.h"
#include "ga/ui/list_box.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/static.h"
#include "ga/ui/text_ex.h"

using namespace lua;
using namespace ga::ui;

namespace {

// Farther than any script has to go, and near enough to reckon with.
template <class Number>
Number inReach(Number units)
{
    // Has the type of the argument, because std::min needs two of the same type. An int and a
    // float both hold 100,000 exactly.
    constexpr Number kFarthest = 100'000;
    // 250,000 becomes 100,000, -250,000 becomes -100,000 and 42 stays 42. The comparison is
    // written so that a NaN fails it and ends at -100,000; std::min alone or a std::clamp would
    // let it through.
    return units > -kFarthest ? std::min(units, kFarthest) : -kFarthest;
}

// Takes the rectangle by value, so limiting the edges doesn't change the script's own.
void setRect(Window& window, RECTF rect)
{
    // The braces are positional: left and right come before top and bottom and have to match the
    // order of RECTF's members. Each edge is limited by itself, which can shrink the rectangle:
    // 99,000 to 101,000 becomes 99,000 to 100,000.
    rect = {inReach(rect.left), inReach(rect.right), inReach(rect.top), inReach(rect.bottom)};
    // Points to the local copy, which is gone when this function returns.
    window.SetRect(&rect);
}

// GetRect has two forms. Without an argument a script gets a pointer to what the window returns by
// reference, which is good only while that exists; with a RECTF it gets a copy that later moves
// don't change. MoveWindow and MoveTo limit each call, not the sum of several.
constexpr Row kWindow[] = {
    {"Enable", call<&Window::Enable>},
    {"SetWindowText", call<&Window::SetWindowText>},
    {"GetWindowText", call<&Window::GetWindowText>},
    {"SetTextAlign", call<&Window::SetTextAlign>},
    {"GetTextColor", call<&Window::GetTextColor>},
    {"GetRect", call<[](const Window& window) { return &window.GetRect(); }>},
    {"GetRect", call<[](const Window& window, RECTF& rect) { rect = window.GetRect(); }>},
    {"IsActive", call<&Window::IsActive>},
    {"SetActive", call<&Window::SetActive>},
    {"IsHover", call<&Window::IsHover>},
    {"SetHover", call<&Window::SetHover>},
    {"ShowWindow", call<&Window::ShowWindow>},
    {"IsVisible", call<&Window::IsVisible>},
    {"MoveWindow", call<[](Window& window, int dx, int dy) { window.MoveWindow(inReach(dx), inReach(dy)); }>},
    {"MoveTo", call<[](Window& window, int x, int y) { window.MoveTo(inReach(x), inReach(y)); }>},
    {"SetTextColor", call<&Window::SetTextColor>},
};

// Scripts see the ID as unsigned while the control keeps an int. The casts undo each other: -1
// reads as 4,294,967,295, and setting that gives -1 again.
constexpr Row kControl[] = {
    {"GetType", call<&Control::GetType>},
    {"GetID", call<[](const Control& control) { return static_cast<unsigned>(control.GetID()); }>},
    {"SetID", call<[](Control& control, unsigned id) { control.SetID(static_cast<int>(id)); }>},
};

// Accepts a bool and a float so that calls which give them still work, but neither reaches
// DrawStaticFrame. Both may be left out.
constexpr Row kStatic[] = {
    {"DrawStaticFrame", call<[](Static& text, bool, float) { text.DrawStaticFrame(); }>, {false, 1}},
};

constexpr Row kCheckBox[] = {
    {"TestClick", call<&CheckBox::TestClick>},
    {"SetCheck", call<&CheckBox::SetCheck>},
    {"GetCheck", call<&CheckBox::GetCheck>},
};

constexpr Row kGroupBox[] = {
    {"SetDrawBackground", call<&GroupBox::SetDrawBackground>},
    {"SetBackgroundColor", call<&GroupBox::SetBackgroundColor>},
};

// kWindow has no SetRect, so a control gets one only by a row like this, which puts the limits of
// inReach before the C++ method. TextEx and ComboBox have the same row.
constexpr Row kScrollbar[] = {
    {"new", constructor<Scrollbar>},
    {"delete", destructor<Scrollbar>},
    {"SetRect", call<setRect>},
    {"SetMaxPos", call<&Scrollbar::SetMaxPos>},
    {"GetMaxPos", call<&Scrollbar::GetMaxPos>},
    {"SetPageSize", call<&Scrollbar::SetPageSize>},
    {"GetPageSize", call<&Scrollbar::GetPageSize>},
    {"SetPos", call<&Scrollbar::SetPos>},
    {"GetPos", call<&Scrollbar::GetPos>},
    {"IsSliding", call<&Scrollbar::IsSliding>},
};

// The two values stand in for the last arguments of InsertItem, so a script may leave out either
// the last or both.
constexpr Row kListBox[] = {
    {"InsertItem", call<&ListBox::InsertItem>, {0, 0xFFFFFFFF}},
    {"GetSelItem", call<&ListBox::GetSelItem>},
    {"GetHoverItem", call<&ListBox::GetHoverItem>},
    {"SetSelItem", call<&ListBox::SetSelItem>},
    {"GetItemCount", call<&ListBox::GetItemCount>},
    {"DeleteAllItem", call<&ListBox::DeleteAllItem>},
    {"DeleteItem", call<&ListBox::DeleteItem>},
    {"GetItemChecked", call<&ListBox::GetItemChecked>},
    {"SetItemChecked", call<&ListBox::SetItemChecked>},
    {"GetItemText", call<&ListBox::GetItemText>},
    {"GetItemData", call<&ListBox::GetItemData>},
    {"GetDisplayMax", call<&ListBox::GetDisplayMax>},
    {"GetScrollBarPos", call<&ListBox::GetScrollBarPos>},
    {"IsSelChanged", call<&ListBox::IsSelChanged>},
    {"GetBorderWidth", call<&ListBox::GetBorderWidth>},
};

// Buttons, icons and scrollbars are the controls with a row for new. One made that way is the
// script's until addControl passes it to a dialog.
constexpr Row kButton[] = {
    {"new", constructor<Button>},
    {"delete", destructor<Button>},
    {"TestClick", call<&Button::TestClick>},
};

constexpr Row kIcon[] = {
    {"new", constructor<Icon>},
    {"delete", destructor<Icon>},
    {"SetFlip", call<&Icon::SetFlip>},
    {"TestClick", call<&Icon::TestClick>},
    {"SetCheck", call<&Icon::SetCheck>},
    {"SetBlink", call<&Icon::SetBlink>},
    {"SetBlinkDelay", call<&Icon::SetBlinkDelay>},
    {"SetColor", call<&Icon::SetColor>},
};

constexpr Row kTextEx[] = {
    {"SetRect", call<setRect>},
    {"ShowUnderLine", call<&TextEx::ShowUnderLine>},
    {"BeginTextFadeOut", call<&TextEx::BeginTextFadeOut>},
    {"EndTextFadeOut", call<&TextEx::EndTextFadeOut>},
    {"IsTextFadeOut", call<&TextEx::IsTextFadeOut>},
    {"SetText", call<&TextEx::SetText>},
    {"GetLineWidthLimit", call<&TextEx::GetLineWidthLimit>},
    {"SetLineWidthLimit", call<&TextEx::SetLineWidthLimit>},
    {"GetLines", call<&TextEx::GetLines>},
    {"SetLineHeight", call<&TextEx::SetLineHeight>},
    {"GetLineHeight", call<&TextEx::GetLineHeight>},
    {"GetWidth", call<&TextEx::GetWidth>},
    {"GetHeight", call<&TextEx::GetHeight>},
    {"GetBorderWidth", call<&TextEx::GetBorderWidth>},
    {"GetBorderHeight", call<&TextEx::GetBorderHeight>},
    {"IsOnLinkText", call<&TextEx::IsOnLinkText>},
};

// With one argument InsertInt and InsertFloat take the value, with two the position comes first:
// InsertInt(0, 7) passes 7 as the value and 0 as the position. InsertText has the same two forms,
// picked by parameter types.
constexpr Row kEditBox[] = {
    {"InsertText", call<pick<int, std::string_view>(&EditBox::InsertText)>},
    {"InsertText", call<pick<std::string_view>(&EditBox::InsertText)>},
    {"InsertInt", call<[](EditBox& box, int value) { box.InsertInt(value); }>},
    {"InsertInt", call<[](EditBox& box, int position, int value) { box.InsertInt(position, value); }>},
    {"InsertFloat", call<[](EditBox& box, int position, float value) { box.InsertFloat(position, value); }>},
    {"InsertFloat", call<[](EditBox& box, float value) { box.InsertFloat(value); }>},
    {"TestChange", call<&EditBox::TestChange>},
    {"GetEditTextByFloat", call<&EditBox::GetEditTextByFloat>},
    {"GetEditTextByInt", call<&EditBox::GetEditTextByInt>},
    {"SetNumberOnly", call<&EditBox::SetNumberOnly>},
    {"GetLength", call<&EditBox::GetLength>},
    {"GetEditTextUTF8", call<&EditBox::GetEditTextUTF8>},
    {"Clear", call<&EditBox::Clear>},
    {"SetReadOnly", call<&EditBox::SetReadOnly>},
    {"SetPassword", call<&EditBox::SetPassword>},
    {"TestEnter", call<&EditBox::TestEnter>},
    {"End", call<&EditBox::End>},
    {"Begin", call<&EditBox::Begin>},
    {"SelectAll", call<&EditBox::SelectAll>},
};

// SetTextAlign and GetTextAlign lead to the alignment of the items here, while kWindow has a
// SetTextAlign for the window itself. Item data is handed over as unsigned, so a script gets no
// negative numbers from it.
constexpr Row kComboBox[] = {
    {"SetTextAlign", call<&ComboBox::SetItemAlign>},
    {"GetTextAlign", call<&ComboBox::GetItemAlign>},
    {"SetRect", call<setRect>},
    {"InsertItem", call<&ComboBox::InsertItem>, {0}},
    {"GetSelItemData", call<[](const ComboBox& box) { return static_cast<unsigned>(box.GetSelItemData()); }>},
    {"GetItemData",
     call<[](const ComboBox& box, int index) { return static_cast<unsigned>(box.GetItemData(index)); }>},
    {"CalcRect", call<&ComboBox::CalcRect>},
    {"SizeWindow", call<[](ComboBox& box, int dx, int dy) { box.SizeWindow(inReach(dx), inReach(dy)); }>},
    {"TestSelectChanged", call<&ComboBox::TestSelectChanged>},
    {"GetSelItem", call<&ComboBox::GetSelItem>},
    {"SetSelItem", call<&ComboBox::SetSelItem>},
    {"GetSelItemText", call<&ComboBox::GetSelItemText>},
    {"GetItemText", call<&ComboBox::GetItemText>},
    {"GetItemCount", call<&ComboBox::GetItemCount>},
    {"SetListMax", call<&ComboBox::SetListMax>},
    {"Clear", call<&ComboBox::Clear>},
    {"isOpen", call<&ComboBox::isOpen>},
};

// Only one that the script made: any other has its dialog, whose screen may count on it.
void addControl(Dialog& dialog, Control* control)
{
    // takeFromScript gives null for a control the script doesn't own, and then the dialog stays as
    // it is. Otherwise the dialog becomes the owner.
    if (std::unique_ptr<Control> owned = takeFromScript(control))
        dialog.AddControl(std::move(owned));
}

using Text = const char*;

// The long AddControl takes ten strings, numbers included, and has values for the last five, so a
// script gives five to ten. With six, the sixth is its own and the other four are filled in. The
// short one takes a finished control, so the count tells them apart.
constexpr Row kDialog[] = {
    {"BeginPopup", call<&Dialog::BeginPopup>},
    {"EndPopup", call<&Dialog::EndPopup>},
    {"Align", call<[](Dialog& dialog, unsigned horizontal, int dx, unsigned vertical, int dy) {
         // Only the two distances are limited; the alignment values pass unchanged.
         dialog.Align(horizontal, inReach(dx), vertical, inReach(dy));
     }>},
    {"Center", call<&Dialog::Center>, {true, true}},
    {"AddControl",
     call<pick<Text, Text, Text, Text, Text, Text, Text, Text, Text, Text>(&Dialog::AddControl)>,
     {"", "", "0xff000000", "1.0", "0"}},
    {"AddControl", call<addControl>},
    {"GetControl", call<&Dialog::GetControl>},
    {"ActiveControl", call<&Dialog::ActiveControl>},
    {"DrawBackGround", call<&Dialog::DrawBackGround>},
    {"DrawControl", call<&Dialog::DrawControl>},
    {"DrawForeground", call<&Dialog::DrawForeground>},
};

// The name is for scripts that still give one.
bool create(CDialogBase& dialog, Text layout, Text /*name*/)
{
    return dialog.Create(layout);
}

// The value for Create fills in its second argument, so a script may give the layout alone.
constexpr Row kDialogBase[] = {
    {"OnKeyDown", call<&CDialogBase::OnKeyDown>},
    {"ParentHandleInput", call<&CDialogBase::ParentHandleInput>},
    {"ParentRender", call<&CDialogBase::ParentRender>},
    {"HandleInput", call<&CDialogBase::HandleInput>},
    {"Render", call<&CDialogBase::Render>},
    {"StartScript", call<&CDialogBase::StartScript>},
    {"Create", call<create>, {""}},
};

}  // namespace

// Each base is registered before the classes that name it, and new lines should keep that order.
// The nameless ones are needed because in C++ a pointer written as &ListBox::Method has RowControl
// as its class when the method is declared there. ListBox and ComboBox therefore name RowControl
// as their base, EditBox names EditControl and Icon names Picture, instead of going straight to
// Control.
void bindControls(Package& package)
{
    package.addClass<Window>("ga.ui.Window", kWindow);
    package.addClass<Control, Window>("ga.ui.Control", kControl);
    // Scripts don't know these three, but call what they declare.
    package.addClass<RowControl, Control>("");
    package.addClass<EditControl, Control>("");
    package.addClass<Picture, Control>("");
    package.addClass<Static, Control>("ga.ui.Static", kStatic);
    package.addClass<CheckBox, Control>("ga.ui.CheckBox", kCheckBox);
    package.addClass<GroupBox, Control>("ga.ui.GroupBox", kGroupBox);
    package.addClass<Scrollbar, Control>("ga.ui.Scrollbar", kScrollbar);
    package.addClass<Button, Control>("ga.ui.Button", kButton);
    package.addClass<TextEx, Control>("ga.ui.TextEx", kTextEx);
    package.addClass<ListBox, RowControl>("ga.ui.ListBox", kListBox);
    package.addClass<ComboBox, RowControl>("ga.ui.ComboBox", kComboBox);
    package.addClass<EditBox, EditControl>("ga.ui.EditBox", kEditBox);
    package.addClass<Icon, Picture>("ga.ui.Icon", kIcon);
    package.addClass<Dialog, Window>("ga.ui.Dialog", kDialog);
    package.addClass<CDialogBase, Dialog>("CDialogBase", kDialogBase);
}
