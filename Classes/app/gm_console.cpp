/*
 * Runs typed Lua and keeps a short history of it. Each key looks the page up again, so a page that
 * comes or goes between keys does no harm. Enter opens the line or runs it, and the arrows put
 * older lines into it.
 */
#include "Classes/app/gm_console.h"

#include "Classes/lua/lua_script.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/ui/dialog.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"

class CGmPage;

namespace {

constexpr unsigned kLine = 5002;
constexpr size_t kLongestHistory = 11;

enum Key { kEnter = 0x0D, kUp = 0x26, kDown = 0x28 };

// Null unless it has a line to type into.
ga::ui::Dialog* page()
{
    ga::ui::Dialog* console = GetPageDialog<CGmPage>();
    return console && console->GetControl(kLine) ? console : nullptr;
}

void open(ga::ui::Dialog& console)
{
    console.Get<ga::ui::EditBox>(kLine).Clear();
    console.ActiveControl(kLine);
    console.ShowWindow(true);
    ga::ui::Manager::GetInstance()->ActiveDialog(&console);
}

}  // namespace

bool HasGmConsole()
{
    return page();
}

void GmConsole::OnKeyDown(int code)
{
    ga::ui::Dialog* console = page();
    if (!console)
        return;
    const size_t count = m_history.size();
    if (code == kUp && count > 0) {
        // Both directions wrap around. With three lines Up goes from 2 to 0, and Down from 0 gives
        // (0 + 3 - 1) % 3 = 2; adding count keeps the unsigned index from falling below zero.
        recall((m_entry + 1) % count);
    } else if (code == kDown && count > 0) {
        recall((m_entry + count - 1) % count);
    } else if (code == kEnter && !ga::ui::Manager::GetInstance()->IsEditMode()) {
        if (!console->IsVisible())
            return open(*console);
        console->ShowWindow(false);
        run(console->Get<ga::ui::EditBox>(kLine).GetEditTextUTF8());
    }
}

void GmConsole::recall(size_t entry)
{
    m_entry = entry;
    auto& line = page()->Get<ga::ui::EditBox>(kLine);
    line.Clear();
    line.InsertText(m_history[entry]);
}

void GmConsole::run(const std::string& text)
{
    m_history.insert(m_history.begin(), text);
    m_history.resize(std::min(m_history.size(), kLongestHistory));
    m_entry = 0;
    // The player's script comes first; the public one serves while there is no player.
    if (CPlayer* player = GetMainPlayer())
        player->ExecuteString(text.c_str());
    else if (CToLuaScript* script = GetPublicScript())
        script->ExecuteString(text);
}
