// Makes controls from the names of their types. A new type needs its include and one line in the table.
#include "ga/ui/control.h"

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
constexpr ControlType kTypes[CONTROL_ENDOFTYPE] = {
    {"Button", nullptr}, {"Static", nullptr},      {"CheckBox", nullptr},  {"ComboBox", nullptr},
    {"EditBox", nullptr},     {"ListBox", nullptr},     {"Scrollbar", nullptr}, {"TreeView", nullptr},
    {"ListView", nullptr},    {"GroupBox", nullptr},    {"Icon", nullptr},      {"Image", nullptr},
    {"TextEx", nullptr},      {"ListEditBox", nullptr}, {"ModelOnUI", nullptr}, {"SeqAnimButton", nullptr},
};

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
    return type >= 0 && type < CONTROL_ENDOFTYPE ? kTypes[type].name : "";
}

}  // namespace ga::ui
