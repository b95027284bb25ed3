// Makes controls from the names of their types. A new type needs its include and one line in the table.
#include "ga/ui/button.h"
#include "ga/ui/check_box.h"
#include "ga/ui/combo_box.h"
#include "ga/ui/control.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/group_box.h"
#include "ga/ui/icon.h"
#include "ga/ui/image.h"
#include "ga/ui/list_box.h"
#include "ga/ui/list_edit_box.h"
#include "ga/ui/model_on_ui.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/seq_anim_button.h"
#include "ga/ui/static.h"
#include "ga/ui/text_ex.h"
#include "ga/ui/tree_view.h"

namespace ga::ui {
namespace {

using Maker = std::unique_ptr<Control> (*)();

template <class T>
std::unique_ptr<Control> make()
{
    return std::make_unique<T>();
}

struct ControlType {
    const char* name;
    Maker make;
};

// By CONTROL_TYPE. No layout can have a list view.
// clang-format off
constexpr ControlType kTypes[CONTROL_ENDOFTYPE] = {
    {"Button", make<Button>},
    {"Static", make<Static>},
    {"CheckBox", make<CheckBox>},
    {"ComboBox", make<ComboBox>},
    {"EditBox", make<EditBox>},
    {"ListBox", make<ListBox>},
    {"Scrollbar", make<Scrollbar>},
    {"TreeView", make<TreeView>},
    {"ListView", nullptr},
    {"GroupBox", make<GroupBox>},
    {"Icon", make<Icon>},
    {"Image", make<Image>},
    {"TextEx", make<TextEx>},
    {"ListEditBox", make<ListEditBox>},
    {"ModelOnUI", make<ModelOnUI>},
    {"SeqAnimButton", make<SeqAnimButton>},
};
// clang-format on

}  // namespace

std::unique_ptr<Control> Control::CreateControl(std::string_view type)
{
    for (const ControlType& known : kTypes) {
        if (type == known.name)
            return known.make ? known.make() : nullptr;
    }
    return nullptr;
}

const char* Control::GetTypeString(CONTROL_TYPE type)
{
    // No layout can hold the last three.
    constexpr const char* kOthers[] = {"Text", "Table", "ChatEditBox"};
    const int other = type - CONTROL_ENDOFTYPE;
    if (other >= 0)
        return other < std::ssize(kOthers) ? kOthers[other] : "";
    return type >= 0 ? kTypes[type].name : "";
}

}  // namespace ga::ui
