// The words that windows, dialogs and controls share: style bits, control types and states.
#pragma once

#include <atomic>
#include <cstdint>
#include <string_view>

namespace ga::ui {

// What a window is and does. Layouts spell the names; scripts know names and values.
enum WindowStyle : uint32_t {
    HWS_DEFAULT = 0,
    HWS_TOPMOST = 0x1,  // a dialog that stays in front of the others
    HWS_VISIBLE = 0x2,  // shown and touched
    HWS_DRAG = 0x4,     // a touch inside moves it
    HWS_SIZE = 0x8,     // a touch on its edge resizes it
    HWS_CAPTION = 0x10,
    HWS_FLOAT = 0x20,
    HWS_AUTOGRIP = 0x1000,
    HWS_SBS_VERTICAL = 0x2000,
    HWS_LBS_CHECK = 0x4000,
    HWS_EBS_TITLE = 0x8000,
    HWS_CBS_TITLE = 0x10000,
    HWS_LVS_CHECK = 0x20000,
    HWS_LVS_GRID = 0x40000,
    HWS_TILE = 0x80000,               // edges and fill of its frame are repeated, not stretched
    HWS_TEXTOUTLINE = 0x100000,       // its text has an outline
    HWS_FRAMEFILL_OPAQUE = 0x200000,  // the fill of its frame covers what lies below
};

// Text alignment. Layouts and scripts use the numbers.
enum HorizontalAlignment : uint8_t { ALIGN_HORI_LEFT, ALIGN_HORI_RIGHT, ALIGN_HORI_CENTER };
enum VerticalAlignment : uint8_t { ALIGN_VERT_TOP, ALIGN_VERT_BOTTOM, ALIGN_VERT_CENTER };

// Where a point lies; the edge is a band of 2 units around the rectangle.
enum PointHit { POINT_OUTSIDE, POINT_INSIDE, POINT_INTERSECT };

enum CONTROL_STATUS : uint32_t { STATUS_HOVER, STATUS_NORMAL, STATUS_PUSHED, STATUS_DISABLED };

enum CONTROL_TYPE : int32_t {
    CONTROL_BUTTON,
    CONTROL_STATIC,
    CONTROL_CHECKBOX,
    CONTROL_COMBOBOX,
    CONTROL_EDITBOX,
    CONTROL_LISTBOX,
    CONTROL_SCROLLBAR,
    CONTROL_TREEVIEW,
    CONTROL_LISTVIEW,
    CONTROL_GROUPBOX,
    CONTROL_ICON,
    CONTROL_IMAGE,
    CONTROL_TEXTEX,
    CONTROL_LISTEDITBOX,
    CONTROL_MODELONUI,
    CONTROL_SEQANIMBUTTON,
    CONTROL_ENDOFTYPE  // layouts can hold those above
};

// Set when an edit box became active during the current touch; the soft keyboard closes when none did.
inline bool g_bTouchedInEditBox = false;
// Whether the active edit box takes digits only. The app's Java side may ask from its own threads.
inline std::atomic<bool> g_bInputNumberOnly = false;
// True while a layout is being loaded: activating a control then leaves the soft keyboard alone.
inline bool g_bCreateDlg = false;

// Whether pressed buttons and icons grow a little.
inline bool g_bZoomBtn = true;
inline void EnableBtnClickZoom(bool enable)
{
    g_bZoomBtn = enable;
}

// Runs the script functions that controls know by number.
class ScriptProtocol {
public:
    virtual ~ScriptProtocol() = default;
    virtual void ExecuteCallBackFun(int handler, int argument) = 0;
};

}  // namespace ga::ui
