/*
 * Shows the rights of one VIP level at a time, with arrows that turn to the level before or after,
 * along with the player's own level and his way to the next. Open first has VipPageInit read the
 * table into m_rights and pick the player's level, and gives up if that fails. showLevel sets the
 * title and the number of rows, and VipPrivilegeOutput draws the rights of m_level through m_rows.
 * Update refreshes the progress and the time of a lent level, which DrawOver reads.
 */
#include "Classes/screens/shop/vippage.h"

#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    BANNER = 1000,
    LEVEL_FRAME = 1001,
    LABEL = 1002,
    BAR_FRAME = 1003,
    EMBLEM = 1004,
    CLOSE = 1005,
    TITLE = 1008,
    SCROLLBAR = 1010,
    LINE = 2000,  // below each row; also where the time of a lent level stands
    AREA = 2001,
    ROW = 2002,
    BAR = 2003,
    LEVEL_BANNER = 2005,
    WAY_FRAME = 2006,
    DIGIT_STEP = 2007,
    DIGIT = 2008,
    FIRST_TEXT = 2009,
    RECHARGE = 3000,
    BACK = 3001,
    ON = 3002,
    MISSING = 3003,
    NEXT = 3004,
    FIRST_ICON = 3005,
    VIP_GOODS = 3006,  // the second column's icon, too
    HELP = 4008,
    PURSE = 4009,
    CAPTION = 4015,
};

enum Text {
    kTitle = 30097,
    kCaption = 41066,
    kHelpTexts = 160031,
    kMissing = 180505,
    kToBecome = 180529,
    kNextLevel = 180530,
    kIsTopLevel = 180531,
    kMonthsLeft = 180533,
    kDaysLeft = 180534,
    kHoursLeft = 180535,
};

constexpr int kColumns = 3;
constexpr int kRowsInSight = 2;
// A month counts as 30 days here, whatever the calendar says.
constexpr unsigned kHour = 3600, kDay = 24 * kHour, kMonth = 30 * kDay;

constexpr TextStyle kRight = {.colour = kWhite, .scale = 0.8f};
constexpr TextStyle kLabel = {.colour = 0xFFCCC3BA, .align = Align::Left};

constexpr Dress kDress[] = {
    dress::Frame(LEVEL_FRAME, "StaticNormal3"),
    dress::Icon(BANNER, 46, 2),
    dress::Icon(LABEL, 1, 180).Over(),
    dress::Frame(WAY_FRAME, "StaticNormal10").Over(),
    dress::Frame(BAR_FRAME, "StaticNormal10").Over(),
};

Purse purse()
{
    Purse purse = PurseBoxes(PURSE);
    purse.sound = kButtonSound;
    purse.moneyButton = Purse::Early::IsHidden;
    purse.indentsAll = true;
    return purse;
}

}  // namespace

void OpenVipPage(ga::ui::Dialog* parent)
{
    OpenPage<CVIPPage>(parent);
}

void CVIPPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = CAPTION,
             .titleText = kCaption,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelpTexts,
             .purse = purse(),
             .emblemLayer = Dress::Layer::Ground,
             .titleLayer = Dress::Layer::Ground,
             .purseLayer = Dress::Layer::Ground});
    Wear(kDress, Dress::Layer::Ground);
    Show(SCROLLBAR, false);
    OnClick(VIP_GOODS, [] { OpenCShoppingMallPage(2); });
    // The cell spans the three icons and three texts of one row; the pitch from one row to the
    // next comes from the height of ROW.
    m_rows.Place(
        RectOf(AREA),
        RectAround({FIRST_ICON, FIRST_ICON + 1, FIRST_ICON + 2, FIRST_TEXT, FIRST_TEXT + 1, FIRST_TEXT + 2}),
        {.pitch = RectOf(ROW).Height(), .rowsInSight = kRowsInSight});
}

void CVIPPage::Open(Dialog* parent)
{
    if (!VipPageInit())
        return;
    m_back.Restart();
    m_on.Restart();
    LeadBackTo(parent);
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
}

// Fails without a player or a table, before anything is changed. Otherwise it rebuilds the rights
// from scratch and calls Update itself, so that progress and time are there before the page is
// shown.
bool CVIPPage::VipPageInit()
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetVipListTable();
    if (!player || !table)
        return false;
    m_rights.clear();
    for (const auto& row : table->rows()) {
        // A row whose key comes out as 0 is not a level and is left out.
        if (const int level = ga::math::str2int32(row.key()))
            m_rights[level] = rightsOf(row.key());
    }
    // The count doubles as the highest level that can be turned to, which relies on the levels
    // running from 1 without gaps. It is at least 1, since showLevel clamps between 1 and it.
    m_pages = std::max(static_cast<int>(m_rights.size()), 1);
    showLevel(player->GetVipLevel());
    Update();
    return true;
}

// Three lists in cells of the table: an icon or a set that is missing shows none.
std::vector<CVIPPage::Right> CVIPPage::rightsOf(const char* level)
{
    const auto listOf = [&](const char* column) {
        std::vector<int> numbers;
        for (const std::string& item : ga::resource::split(GetVipListTable()->cell(level, column), "@"))
            numbers.push_back(ga::math::str2int32(item.c_str()));
        return numbers;
    };
    const std::vector<int> texts = listOf("privilegethat"), sets = listOf("IMAGESETID"),
                           icons = listOf("ICONID");
    std::vector<Right> rights;
    for (size_t i = 0; i < texts.size(); ++i) {
        // Both numbers are needed for an icon: with three texts but two icons, the third right
        // gets -1 and is drawn as text alone.
        const bool hasIcon = i < sets.size() && i < icons.size();
        Right& right =
            rights.emplace_back(Right{{texts[i], hasIcon ? sets[i] : -1, hasIcon ? icons[i] : -1}, {}});
        // Wrapped for the column in which it will stand: right 4 falls into column 1.
        WrapText(GetStringByID(texts[i]), RectOf(FIRST_TEXT + i % kColumns).Width(), kRight, right.lines);
    }
    return rights;
}

void CVIPPage::showLevel(int level)
{
    // A player of level 0 sees the rights of level 1.
    m_level = std::clamp(level, 1, m_pages);
    SetText(TITLE, formatText(kTitle, m_level));
    // Rounds up to whole rows: 7 rights make (7 + 2) / 3 = 3 rows, the last with a single right.
    m_rows.Refill((m_rights[m_level].size() + kColumns - 1) / kColumns);
    m_rows.Reset();
}

void CVIPPage::Update()
{
    m_progress = GetVipProgress();
    m_lentTime = lentTime();
}

// "" unless he has a higher level for a while.
std::string CVIPPage::lentTime() const
{
    const int64_t end = Me().GetIsTimeVip() ? Me().GetVarInt("DW_GET_VIP_TIME") : 0;
    // An end that has passed gives "" as well, and so the unsigned difference below is always
    // above 0.
    if (end <= int64_t{GetServerClock().calendar()})
        return "";
    const auto left = static_cast<unsigned>(end - GetServerClock().calendar());
    // The two largest units are shown: 40 days give 1 month and 10 days, 25 hours give 1 day and 1
    // hour. Less than a day is written as a time.
    if (left >= kMonth)
        return formatText(kMonthsLeft, left / kMonth, left % kMonth / kDay);
    if (left >= kDay)
        return formatText(kDaysLeft, left / kDay, left % kDay / kHour);
    std::string time;
    SetTimetoStr(left, time);
    return formatText(kHoursLeft, time);
}

// Drawing

void CVIPPage::DrawGround()
{
    const float growth = Touchable(RectOf(RECHARGE), [] { OpenCShoppingMallPage(0); }) ? 5 : 0;
    DrawIcon(Grow(RectOf(RECHARGE), growth), 6, 6);
}

void CVIPPage::DrawOver()
{
    DrawMirroredIcon(RectOf(LEVEL_BANNER), 17, 19);
    // The step is cut to a whole number, so the digits keep whole distances between them.
    DrawVipLevel(RectOf(DIGIT), std::trunc(RectOf(DIGIT_STEP).Width()));
    DrawText(m_lentTime, RectOf(LINE), {.colour = 0xFFD47C25, .scale = 0.8f, .outline = kBlack});
    drawWayToNext();
    DrawBar(RectOf(BAR), m_progress.part, 0, 92);
    const RECTF& area = RectOf(AREA);
    DrawDivider({area.left, area.right, area.bottom, area.bottom + 1}, 0xFF201913, 0xFF4E473D);
    VipPrivilegeOutput();
    drawArrow(BACK, m_back, -1);
    drawArrow(ON, m_on, 1);
}

void CVIPPage::drawWayToNext()
{
    if (m_progress.missing == 0)
        return DrawText(kIsTopLevel, RectOf(WAY_FRAME),
                        {.colour = 0xFFFFEFC9, .scale = 1.1f, .outline = kBlack, .foot = 0xFFFF7906});
    // Puts the value right behind its label, however long the label's text is, with a gap between.
    const auto draw = [](int label, const RECTF& rect, float gap, std::string_view value,
                         const TextStyle& style) {
        DrawText(label, rect, kLabel);
        DrawText(value, Moved(rect, TextWidth(GetStringByID(label), kLabel) + gap, 0), style);
    };
    const RECTF& missing = RectOf(MISSING);
    const RECTF ingot = IconIn(missing, 0, 29);
    // The gap leaves room for the ingot, which is drawn 5 behind the label. With a label 60 wide
    // and an ingot of 24, the ingot spans 65 to 89 and the number starts at 89.
    draw(kMissing, missing, ingot.Width() + 5, std::to_string(m_progress.missing),
         {.colour = 0xFFE3F7FF, .align = Align::Left, .foot = 0xFF357AB5});
    DrawIcon(Moved(ingot, missing.left + TextWidth(GetStringByID(kMissing), kLabel) + 5 - ingot.left, 0), 0,
             29);
    draw(kToBecome, RectOf(NEXT), 0, formatText(kNextLevel, m_progress.next),
         {.colour = 0xFFFFEB7C, .align = Align::Left, .foot = 0xFFBB742F});
}

void CVIPPage::VipPrivilegeOutput()
{
    const std::vector<Right>& rights = m_rights[m_level];
    m_rows.Draw([&](const ListCell& row) {
        const size_t first = static_cast<size_t>(row.index) * kColumns;
        // Row 1 holds rights 3 to 5; the last row stops at the end of the list.
        for (size_t i = first; i < std::min(first + kColumns, rights.size()); ++i) {
            const auto column = static_cast<unsigned>(i - first);
            if (const VipShow& show = rights[i].show; show.iconId >= 0)
                DrawIcon(row[FIRST_ICON + column], show.imageSetId, show.iconId);
            RECTF place = row[FIRST_TEXT + column];
            for (const std::string& line : rights[i].lines) {
                DrawText(line, place, kRight);
                place = Moved(place, 0, -TextHeight(kRight));
            }
        }
        // Only a full row gets the line below it: of 7 rights, rows 0 and 1 have one and row 2 has
        // none.
        if (first + kColumns <= rights.size())
            DrawIcon(row[LINE], 14, 16);
    });
}

void CVIPPage::drawArrow(unsigned control, SeqAnim& arrow, int by)
{
    const auto turn = [this, by] {
        LetNextTapCount();
        // At either end the clamped level equals the shown one, and the list is left as it is
        // instead of being refilled and reset.
        if (const int level = std::clamp(m_level + by, 1, m_pages); level != m_level)
            showLevel(level);
    };
    const float growth = Touchable(RectOf(control), turn, Fires::OnTap, kButtonSound) ? 5 : 0;
    arrow.Draw(Grow(RectOf(control), growth));
}
