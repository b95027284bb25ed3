/*
 * Gives code dialogs their common buttons and opening; the send button hands the box's text as
 * typed to the derived Send, which must judge it.
 */
#include "Classes/screens/common/code_dialog.h"

#include "Classes/world/game.h"
#include "ga/ui/edit_box.h"

using ga::ui::EditBox;

void CodeDialog::Build()
{
    Center();
    OnClick(SEND, [this] { Send(Get<EditBox>(BOX).GetEditTextUTF8()); });
    OnClose(CLOSE);
}

void CodeDialog::Open()
{
    EmplyInputBox();
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CodeDialog::EmplyInputBox()
{
    Get<EditBox>(BOX).Clear();
}
