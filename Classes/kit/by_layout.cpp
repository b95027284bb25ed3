/*
 * Finds open dialogs, and controls in them, by the path of their layout. One helper takes the
 * manager's list, drops what doesn't match and turns the rest round for `Last`; the lookups then
 * walk it from its front. The list is asked for anew at each call, so no dialog is remembered
 * between calls.
 */
#include "Classes/kit/by_layout.h"

#include <algorithm>

#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

namespace {

// In the order in which they are tried.
std::vector<ga::ui::Dialog*> dialogsOf(std::string_view page, PageMatch match)
{
    std::vector<ga::ui::Dialog*> dialogs = ga::ui::Manager::GetInstance()->GetDialogList();
    std::erase_if(dialogs, [page, match](const ga::ui::Dialog* dialog) {
        const std::string_view path = dialog->GetTemplateName();
        // Without a slash, find_last_of gives npos, and npos + 1 wraps to 0: the whole path is
        // then the name.
        return match == PageMatch::Name ? path.substr(path.find_last_of("/\\") + 1) != page
                                        : path.find(page) == path.npos;
    });
    if (match == PageMatch::Last)
        std::reverse(dialogs.begin(), dialogs.end());
    return dialogs;
}

}  // namespace

ga::ui::Dialog* FindPage(std::string_view page)
{
    const std::vector<ga::ui::Dialog*> dialogs = dialogsOf(page, PageMatch::First);
    return dialogs.empty() ? nullptr : dialogs.front();
}

ga::ui::Control* FindControl(std::string_view page, int id, PageMatch match)
{
    for (const ga::ui::Dialog* dialog : dialogsOf(page, match)) {
        ga::ui::Control* control = dialog->GetControl(static_cast<unsigned>(id));
        // `FirstPage` ends at the first dialog even with null; the others go on to the next one.
        if (control || match == PageMatch::FirstPage)
            return control;
    }
    return nullptr;
}

RECTF GetPageControlRectf(std::string_view layout, int control)
{
    const ga::ui::Control* found = FindControl(layout, control, PageMatch::Name);
    return found ? found->GetRect() : RECTF{};
}

bool CheckUIPageVisible(std::string_view layout)
{
    // One visible dialog is enough, even if a hidden one of the same name comes before it.
    return std::ranges::any_of(dialogsOf(layout, PageMatch::Name), &ga::ui::Dialog::IsVisible);
}
