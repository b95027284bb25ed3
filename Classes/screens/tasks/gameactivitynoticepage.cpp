/*
 * Shows a list of notices and, for the chosen one, a scrolling column of texts, goods and buttons.
 * Open reads the notices with loadfile, sends the server a request and calls RealOpen without
 * waiting for the answer. RealOpen chooses the first notice, or gives way to ActivityPage when
 * there is none. choose turns the parts of a notice into blocks with fixed places, which DrawOver
 * then only shifts by the scrolling. A notice counts as new until it is chosen, and the settings
 * remember this under its id.
 */
#include "Classes/screens/tasks/gameactivitynoticepage.h"

#include <algorithm>

#include "Classes/kit/scroll_text.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/activities.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/systempage.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

using ga::language::formatText;
namespace settings = platform::settings;
using enum GameNotice::Part::Kind;

namespace {

enum Id : unsigned {
    TITLE = 1000,
    CLOSE = 1004,
    NEW_MARK = 1005,
    GOODS_GAP = 1006,   // goods stand so far to the right and lower
    BUTTON_GAP = 1007,  // the same for buttons
    ROW = 2000,
    SECOND_ROW = 2001,
    BACKGROUND = 2005,
    ICON = 3000,
    NAME = 4000,
    DATES = 4005,
    CONTENT = 5000,
    COLUMN = 5001,
    FIRST_UNUSED = 5003,
    SCROLLBAR = 5004,
    GOODS_SLOT = 5005,
    BUTTON = 5006,
    PANEL = 5007,
    SECOND_UNUSED = 5008,
    LIST = 6000,
    NOTICE_TAB = 6001,
    ACTIVITY_TAB = 6002,
};

constexpr int kDates = 30958;  // a text
constexpr float kGoodsSpacing = 30;
constexpr int kSpareRows = 3;  // that the list can be dragged beyond its last one

constexpr TextStyle kLine = {.colour = kWhite, .align = Align::Left, .outline = kBlack, .hasTags = true};
constexpr TextStyle kSmall = {.colour = kWhite, .scale = 0.8f, .outline = kBlack};

// Other than in the list of activities, "true" means that it is new.
std::string newKey(int activity)
{
    // Notice 7 has the key show_new_activity_7.
    return formatText("show_new_activity_%d", activity);
}

float lineHeight()
{
    return TextHeight() * 1.1f;
}

}  // namespace

void CGameActivityNotice::Build()
{
    // Here the title lies on them.
    Wear(std::array{dress::Frame(PANEL, "StaticNormal3"), dress::Frame(BACKGROUND, "StaticNormal5")});
    Furnish({.title = TITLE, .close = CLOSE, .tabs = {NOTICE_TAB, ACTIVITY_TAB}}, kNotices);
    Show({FIRST_UNUSED, SECOND_UNUSED}, false);
    m_list.Place(LIST, ROW, {.swing = kNoSwing});
    m_list.OnTap(
        kNoSound,
        [this](int row) {
            // Choosing the same row again would lay out the same blocks and scroll the text back
            // to its start.
            if (row != m_chosen)
                choose(row);
        },
        Fires::OnPress);
    m_content.Place(CONTENT);
    m_content.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
}

void CGameActivityNotice::Open()
{
    // Raised to 1 at the first opening and left alone afterwards.
    if (CPlayer* player = GetMainPlayer(); player && player->GetVarInt("GAME_NOTICE") < 1)
        player->StorageVariable("GAME_NOTICE", 1, 1);
    PlayUiSoundEffect(kOpenSound);
    // Has to come before RealOpen, which decides by the list what to show.
    loadfile();
    m_list.Reset();
    Want(*this);
    Cmd::tagGameNotice request{};
    SendRequest(Repeatable(request), " ,num:%d", request.count);
    RealOpen();
}

void CGameActivityNotice::RealOpen()
{
    // choose needs a row to work on, so an empty list is dealt with first.
    if (m_list.empty())
        return OpenPage<ActivityPage>();
    PlayUiSoundEffect(kOpenSound);
    choose(0);
    const CPlayer* player = GetMainPlayer();
    // While this variable of the player is below 1, the board isn't brought up.
    if (player && player->GetVarInt("function_gameactivitynotice") < 1)
        return;
    ClosePage<ActivityPage>();
    BeginPopup();
}

// The list

void CGameActivityNotice::loadfile()
{
    Clear();
    // Without a player the list stays empty, and RealOpen then leads to ActivityPage.
    if (const CPlayer* player = GetMainPlayer()) {
        for (GameNotice& notice : ListNotices(*player)) {
            // A notice that has no setting yet counts as new.
            const bool isNew = settings::getBool(newKey(notice.id), true);
            m_list.Add({std::move(notice), isNew});
        }
    }
    const float pitch = RectOf(ROW).Height() + RectOf(ROW).top - RectOf(SECOND_ROW).bottom;
    // A pitch of zero or less can't be divided by, so no row is counted as in sight then.
    const int inSight = pitch > 0 ? static_cast<int>(m_list.GetRoom() / pitch) : 0;
    // With 10 notices and 6 in sight, 4 are left over, and the list may be moved by 4 + 3 = 7
    // pitches.
    if (const int more = m_list.GetCount() - inSight; more > 0)
        m_list.SetMaxOffset(static_cast<float>(more + kSpareRows) * pitch);
}

void CGameActivityNotice::Clear()
{
    m_list.Clear();
    // The blocks were laid out from a notice of this list, so they go with it.
    m_blocks.clear();
}

bool CGameActivityNotice::GetIsHaveNewNotice() const
{
    // Knows only what loadfile last read, less what choose has marked as seen since.
    return std::ranges::any_of(m_list, &Row::isNew);
}

// The blocks hold copies of texts and entries, so what is on show can still be drawn after its row
// is gone.
void CGameActivityNotice::DataToEliminate(int id)
{
    m_list.RemoveIf([id](const Row& row) { return row.notice.id == id; });
}

void CGameActivityNotice::drawList()
{
    m_list.Draw([&](const Row& row, const ListCell& cell) {
        const auto& [notice, isNew] = row;
        const bool isChosen = cell.index == m_chosen;
        DrawRow(cell.rect, isChosen);
        // Drawn first and a little larger, so that it shows as a border around the notice's own
        // icon.
        DrawIcon(Grow(cell[ICON], 4), 0, 21);
        DrawIcon(cell[ICON], notice.imageSet, notice.icon);
        DrawText(notice.title, cell[NAME],
                 {.colour = GetNameColour(isChosen), .align = Align::Left, .level = Level::Lower});
        if (isNew)
            DrawNewMark(cell[NEW_MARK].left, cell.rect.top + cell[NEW_MARK].Height());
    });
}

// The chosen notice

void CGameActivityNotice::choose(int index)
{
    // The index must be that of an existing row, which is why RealOpen looks for an empty list
    // before it passes 0.
    m_chosen = index;
    Row& row = m_list[index];
    // The setting is written only when the row was still new, not at every choice.
    if (std::exchange(row.isNew, false))
        settings::setBool(newKey(row.notice.id), false);
    SetText(DATES, formatText(kDates, row.notice.startDate, row.notice.endDate));

    m_blocks.clear();
    const RECTF& column = RectOf(COLUMN);
    float top = column.bottom;
    for (const GameNotice::Part& part : row.notice.parts) {
        Block block{
            part.kind, {}, part.entries, top, RectOf(GOODS_SLOT).Height() + RectOf(GOODS_GAP).Height()};
        if (part.kind == kText) {
            WrapText(part.text, column.Width(), kLine, block.lines);
            block.height = lineHeight() * static_cast<float>(block.lines.size());
        }
        top -= block.height;
        m_blocks.push_back(std::move(block));
    }
    // By now top is the lower edge of the last block, and two text heights are added to the
    // length.
    m_content.SetLength(RectOf(CONTENT).bottom - top + 2 * TextHeight());
    m_content.Reset();
}

void CGameActivityNotice::DrawOver()
{
    drawList();
    // The clip is held in a variable because it lasts as long as that does. The list is drawn
    // before it, so that it isn't cut to the content's area.
    const Clip clip = m_content.Show();
    for (const Block& block : m_blocks) {
        RECTF line = m_content.Scrolled(
            {RectOf(COLUMN).left, RectOf(COLUMN).right, block.top - lineHeight(), block.top});
        // Only text blocks have lines, so this does nothing for goods and buttons.
        for (const std::string& text : block.lines) {
            DrawText(text, line, kLine);
            line = Moved(line, 0, -lineHeight());
        }
        if (block.kind == kGoods)
            drawGoods(block);
        else if (block.kind == kButton)
            drawButton(block);
    }
    AnnouncementPage::DrawOver();
}

// Before the gaps move it.
float CGameActivityNotice::middleOfColumn()
{
    return RectOf(CONTENT).left + RectOf(COLUMN).Width() / 2;
}

void CGameActivityNotice::drawGoods(const Block& block)
{
    const RECTF& gap = RectOf(GOODS_GAP);
    const float width = RectOf(GOODS_SLOT).Width(), height = RectOf(GOODS_SLOT).Height();
    // The slot of a single item, from which InCentredRow finds the places of them all. It hangs
    // below block.top by the gap's height, so its lower edge meets that of the block, whose height
    // is slot plus gap.
    const RECTF middle = m_content.Scrolled(
        RectAt(middleOfColumn() + gap.Width() - width / 2, block.top - height - gap.Height(), width, height));
    const int count = static_cast<int>(block.entries.size());
    for (int i = 0; i < count; ++i) {
        const GameNotice::Entry& goods = block.entries[i];
        const RECTF cell = InCentredRow(middle, kGoodsSpacing, i, count);
        DrawIcon(Grow(cell, 6), 0, 83);
        DrawIcon(cell, goods.imageSet, goods.icon);
        // Only a point is given here, so half the text's width is taken off to centre the name.
        // The number below loses its whole width and so ends at the cell's right edge.
        DrawText(goods.name, Centre(cell).x + 6 - TextWidth(goods.name, kSmall) / 2, cell.top - lineHeight(),
                 kSmall);
        const std::string number = formatText("X%d", goods.count);
        const TextStyle style = kSmall.Coloured(kPlainText);
        DrawText(number, cell.right - TextWidth(number, style), cell.top, style);
    }
}

void CGameActivityNotice::drawButton(const Block& block)
{
    const RECTF& gap = RectOf(BUTTON_GAP);
    const float width = RectOf(BUTTON).Width(), height = RectOf(BUTTON).Height();
    const RECTF rect = m_content.Scrolled(
        RectAt(middleOfColumn() + gap.Width() - width / 2, block.top - height - gap.Height(), width, height));
    const GameNotice::Entry& button = block.entries.front();
    // Both strings are copied into the action, so that it doesn't depend on m_blocks, which choose
    // and Clear empty.
    const auto act = [function = button.function, parameter = button.parameter] {
        if (CPlayer* player = GetMainPlayer())
            player->ExcuteScriptFunction(function.c_str(), parameter.c_str());
    };
    // Touchable is asked last, so a button that lacks a name or a function is drawn but takes no
    // touch.
    const bool isHeld = !button.name.empty() && !button.function.empty() && Touchable(rect, act);
    DrawIcon(Grow(rect, isHeld ? 8 : 0), button.imageSet, button.icon);
    DrawText(button.name, rect, {.colour = isHeld ? 0xFFF09F20 : kGoldText, .outline = kBlack});
}
