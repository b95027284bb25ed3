#include "Classes/screens/startup/deleterolepage.h"

#include <strings.h>

#include "Classes/openers/interface.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "ga/ui/edit_box.h"

using ga::ui::EditBox;

namespace {

enum ControlId { TITLE_FRAME = 1002, TITLE = 1003, ANSWER = 2000, CONFIRM = 3000, CANCEL = 3001 };

constexpr int kTitle = 160069;

}  // namespace

void CDeleteRolePage::Build()
{
    OnClick(CONFIRM, kNoSound, [this] { confirm(); });
    OnClick(CANCEL, kNoSound, [this] { cancel(); });
}

void CDeleteRolePage::Open()
{
    BeginPopup();
    Get<EditBox>(ANSWER).Clear();
}

void CDeleteRolePage::confirm()
{
    CSelectRolePage* roles = GetPage<CSelectRolePage>();
    if (roles && strcasecmp(Get<EditBox>(ANSWER).GetEditTextUTF8().c_str(), "ok") == 0)
        roles->DeleteRole();
    Close();
}

void CDeleteRolePage::cancel()
{
    Close();
    OpenPage<CSelectRolePage>();
}

void CDeleteRolePage::Draw()
{
    DrawShade();
    Page::Draw();
    DrawIcon(RectOf(TITLE_FRAME), 10, 37);
    DrawText(kTitle, RectOf(TITLE), {.colour = 0xFF98F0F0, .scale = 1.1f});
}
