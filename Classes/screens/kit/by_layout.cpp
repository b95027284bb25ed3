/*
 * Finds dialogs by the file name at the end of their template path, so that callers needn't know
 * folders or slots. Several dialogs may share a layout; both lookups go through all of them.
 */
#include "Classes/screens/kit/by_layout.h"

#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

namespace {

// The front one first.
std::vector<ga::ui::Dialog*> dialogsOf(std::string_view layout)
{
    std::vector<ga::ui::Dialog*> dialogs = ga::ui::Manager::GetInstance()->GetDialogList();
    std::erase_if(dialogs, [layout](const ga::ui::Dialog* dialog) {
        const std::string_view path = dialog->GetTemplateName();
        // Without a slash, find_last_of gives npos, and adding 1 wraps to 0, which keeps the whole
        // name.
        return path.substr(path.find_last_of("/\\") + 1) != layout;
    });
    return dialogs;
}

}  // namespace

RECTF GetPageControlRectf(std::string_view layout, int control)
{
    for (const ga::ui::Dialog* dialog : dialogsOf(layout)) {
        if (const ga::ui::Control* found = dialog->GetControl(static_cast<unsigned>(control)))
            return found->GetRect();
    }
    return {};
}

bool CheckUIPageVisible(std::string_view layout)
{
    return std::ranges::any_of(dialogsOf(layout), &ga::ui::Dialog::IsVisible);
}
