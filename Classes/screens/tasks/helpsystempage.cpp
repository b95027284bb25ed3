/*
 * Lists what the player can do, one chapter at a time, and runs a script function to bring him to
 * the entry he picks. Open collects the entries of all chapters into m_entries; listChapter then
 * fills the visible list with pointers to those of the chosen tab. Whenever the entries are read
 * or checked again, noteStage works out the stage for the map, which TakeHelpScene hands over
 * once.
 */
#include "Classes/screens/tasks/helpsystempage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    PANEL = 1000,
    CLOSE = 1001,
    EMBLEM = 1002,
    HELP = 1003,
    LIST_PANEL = 1005,
    LIST = 1008,
    ROW = 1009,
    FIRST_CHAPTER = 2000,
    TYPE = 3000,
    NAME = 3001,
    STARS = 3002,
    GO = 3003,
    STATUS = 3004,
    PURSE = 4000,
};

enum Text { kFirstChapter = 11450, kGo = 11504, kHelp = 160038 };

constexpr int kChapters = 4;
constexpr int kRowsInSight = 5;

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal3"), dress::Frame(LIST_PANEL, "StaticNormal3"),
                            dress::Icon(EMBLEM, 14, 1)};
constexpr ButtonLook kGoButton = {.style = "ButtonNormal2", .text = {.colour = 0xFFFFFEF0}};

CHelpSystemPage* page()
{
    return GetPage<CHelpSystemPage>();
}

}  // namespace

// Taking the stage resets it, so a second call gives -1 until the entries are next read or
// checked.
int TakeHelpScene()
{
    return page() ? page()->TakeStage() : -1;
}

void CHelpSystemPage::Build()
{
    Purse purse = PurseFields(PURSE);
    purse.moneyButton = Purse::Early::DoesNothing;
    Furnish({.close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = purse,
             .purseLayer = Dress::Layer::Ground});
    Wear(kDress, Dress::Layer::Ground);
    std::vector<TabRow::Tab> chapters;
    // Controls and captions both run on without gaps: chapter 2 has control 2002 and text 11452.
    for (int chapter = 0; chapter < kChapters; ++chapter)
        chapters.push_back({FIRST_CHAPTER + static_cast<unsigned>(chapter), kFirstChapter + chapter});
    m_chapters.Place(
        std::move(chapters), [this](int chapter) { SetCurSelChapter(chapter); },
        {.style = "ButtonNormal", .text = {.colour = 0xFFFFFEF0}, .chosenColour = 0xFFFFC000, .heldGrow = 5});
    m_list.Place(LIST, ROW, {.rowsInSight = kRowsInSight});
}

void CHelpSystemPage::Open(bool asksTeam)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || player->GetVarInt("mainbar_vicon_1") <= 0)
        return;
    // The rest is left to the second call, with false, which looks the player up again because he
    // may have changed by the time of the answer.
    if (asksTeam)
        return LeaveTeamThen([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    if (!GetHelpFunctionTable() || !GetCustomsOpenTable() || !GetSkillTable())
        return;
    // This replaces the entries to which the rows of m_list point. listChapter has to follow
    // before the list is drawn again.
    m_entries = ListHelpEntries(*player, GetServerClock().localTime());
    noteStage();
    m_chapters.SetChosen(kChapters - 1);
    listChapter();
    BeginPopup();
}

void CHelpSystemPage::SetCurSelChapter(int chapter)
{
    m_chapters.SetChosen(chapter);
    ViewTimeRefresh();
    listChapter();
}

// The entries are checked in place, and none is added, removed or moved, so the pointers in m_list
// stay good.
void CHelpSystemPage::ViewTimeRefresh()
{
    if (const CPlayer* player = GetMainPlayer()) {
        for (HelpEntry& entry : m_entries)
            CheckHelpEntry(entry, *player, GetServerClock().localTime());
    }
    noteStage();
}

// The highest stage of all chapters wins, not just of the one on show: -1, 3 and 7 give 7. Without
// entries it stays -1.
void CHelpSystemPage::noteStage()
{
    m_stage = -1;
    for (const HelpEntry& entry : m_entries)
        m_stage = std::max(m_stage, entry.stage);
}

void CHelpSystemPage::listChapter()
{
    m_list.Clear();
    for (const HelpEntry& entry : m_entries) {
        if (entry.chapter == m_chapters.GetChosen())
            m_list.Add(&entry);
    }
    m_list.Reset();
}

void CHelpSystemPage::DrawGround()
{
    m_chapters.Draw();
    m_list.Draw([this](const HelpEntry* entry, const ListCell& cell) { drawRow(*entry, cell); });
}

void CHelpSystemPage::drawRow(const HelpEntry& entry, const ListCell& cell)
{
    DrawPanel(cell.rect, "StaticNormal6", 16);
    DrawIcon(cell[TYPE], 44, static_cast<unsigned>(entry.type));
    DrawText(entry.nameId, cell[NAME], {.colour = 0xFFCCC3BA});
    drawStars(entry, cell[STARS]);
    // An entry that isn't available shows its status where the others have the button, so its
    // function can't be started from here.
    if (!entry.isAvailable)
        return DrawText(entry.status, cell[STATUS], {.colour = 0xFF6D6964, .outline = kBlack});
    // The name of the function is copied, so the handler doesn't rely on an entry that a later
    // Open may replace.
    Button(cell[GO], kGoButton, GetStringByID(kGo), [this, function = entry.goFunction] {
        callIn(GetPublicScript(), function.c_str());
        Close();
    });
}

// The rect is a copy that moves along with the drawing, so the extra stars go on where the first
// kind ended. The gap narrows by half a unit with each star of a kind: at a height of 20, three
// stars advance by 20, 19.5 and 19, and the next kind begins at 58.5.
void CHelpSystemPage::drawStars(const HelpEntry& entry, RECTF icon)
{
    const unsigned colour = entry.isAvailable ? kWhite : 0xFF7F7F7F;
    for (const auto& [count, number] : {std::pair(entry.stars, 37u), std::pair(entry.extraStars, 81u)}) {
        for (int i = 0; i < count; ++i) {
            DrawIcon(icon, 0, number, colour, !entry.isAvailable);
            icon = Moved(icon, icon.Height() - static_cast<float>(i) * 0.5f, 0);
        }
    }
}
