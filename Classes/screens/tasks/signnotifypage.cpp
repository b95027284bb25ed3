/*
 * Shows a notice made of an icon, up to two texts and a column of lines, filled in before it
 * opens. Each InitData overload stores what to show: ready numbers, the icon of some goods, or the
 * row of a VIP level. The level doubles as a switch, for DrawOver writes the VIP heading when it
 * is above 0 and the plain title and second text otherwise. Call InitData before Open, which shows
 * whatever was stored last.
 */
#include "Classes/screens/tasks/signnotifypage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned { RING = 1001, ICON = 1002, TITLE = 1003, SECOND = 1004, FIRST_LINE = 1005, CLOSE = 2000 };

enum Text { kVipLevel = 180530, kYouCanBe = 180548, kNow = 180549, kRightsOfVip = 180697 };

constexpr unsigned kVipImageSet = 23;
constexpr unsigned kFirstVipIcon = 44;

constexpr TextStyle kBig = {
    .colour = 0xFFFFEBDD, .scale = 2, .align = Align::Left, .level = Level::Lower, .foot = 0xFFFF6B09};

}  // namespace

void OpenSignNotifyPage(int vipLevel, ga::ui::Dialog* parent)
{
    // Nothing opens if there is no page or if the table of VIP rights is missing.
    if (CSignNotifyPage* page = GetPage<CSignNotifyPage>(); page && page->InitData(vipLevel)) {
        LeadBackTo(parent);
        page->Open();
    }
}

void CSignNotifyPage::Build()
{
    OnClick(CLOSE, kNoSound, [this] { Close(); });
}

// What it tells

void CSignNotifyPage::setLines(std::string_view list)
{
    std::vector<std::string> ids;
    ga::resource::stringtok(ids, list, "@");
    m_lines.clear();
    for (const std::string& id : ids)
        m_lines.push_back(std::atoi(id.c_str()));
}

void CSignNotifyPage::InitData(int imageSet, int icon, int title, int second, int list)
{
    m_imageSet = static_cast<unsigned>(imageSet);
    m_icon = static_cast<unsigned>(icon);
    m_title = title;
    m_second = second;
    // The page is reused, so a level left from a VIP notice would make DrawOver choose the wrong
    // texts.
    m_vipLevel = 0;
    setLines(GetStringByID(list));
}

bool CSignNotifyPage::InitData(const char* goods, int title, int second, int list)
{
    // Tested before a field changes, so a failure leaves the earlier notice whole.
    if (!goods || !GetGoodsTable())
        return false;
    const GoodsInfo& info = GetGoodsInfo(goods);
    InitData(static_cast<int>(info.imageSet), static_cast<int>(info.icon), title, second, list);
    return true;
}

bool CSignNotifyPage::InitData(int vipLevel)
{
    const zConfigTable* rights = GetVipListTable();
    if (!rights)
        return false;
    m_title = m_second = 0;
    m_vipLevel = vipLevel;
    // The cell holds the list itself, whereas the overload with numbers gets the id of a text that
    // holds it.
    setLines(rights->cell(vipLevel, "privilegethat"));
    // Other levels keep the icon of the notice before.
    if (vipLevel == 1 || vipLevel == 2) {
        m_imageSet = kVipImageSet;
        // Level 1 takes icon 44 and level 2 takes icon 45.
        m_icon = kFirstVipIcon + vipLevel - 1;
    }
    return true;
}

void CSignNotifyPage::Open()
{
    BeginPopup();
}

// Drawing

void CSignNotifyPage::Draw()
{
    DrawPanel(ScreenRect(), "StaticNormal9");
    Page::Draw();
}

void CSignNotifyPage::DrawOver()
{
    DrawHalo(RectOf(RING), m_ring.Get(), 30);
    DrawIcon(Grow(RectOf(ICON), 15), 2, 13);
    DrawIcon(RectOf(ICON), m_imageSet, m_icon);
    if (m_vipLevel > 0)
        drawVipTexts();
    else
        drawPlainTexts();
    const RECTF& first = RectOf(FIRST_LINE);
    // Smaller values lie lower on the screen: with a height of 30, the third line stands 60 below
    // the first.
    for (int i = 0; i < std::ssize(m_lines); ++i)
        DrawText(GetStringByID(m_lines[i]), first.left, first.top - static_cast<float>(i) * first.Height(),
                 {.colour = 0xFF00FF00, .scale = 0.9f, .align = Align::Left, .level = Level::Lower});
}

void CSignNotifyPage::drawPlainTexts()
{
    const RECTF& title = RectOf(TITLE);
    if (m_title > 0) {
        const std::string_view text = GetStringByID(m_title);
        // The style aligns left, so half the width is taken off the centre by hand.
        DrawText(text, Centre(title).x - TextWidth(text, kBig) / 2,
                 title.top + (title.Height() - TextHeight(kBig)) * 1.5f, kBig);
    }
    if (m_second > 0)
        DrawText(m_second, RectOf(SECOND), {.colour = kGoldText, .scale = 1.1f, .align = Align::Left});
}

void CSignNotifyPage::drawVipTexts()
{
    const RECTF& title = RectOf(TITLE);
    const float room = title.Height() - TextHeight(kBig);
    float x = title.left;
    // Each call moves x on by the width of its text, so the order of the calls below is the order
    // of the words.
    const auto write = [&](std::string_view text, float rise, const TextStyle& style) {
        DrawText(text, x, title.top + room * rise, style);
        x += TextWidth(text, style);
    };
    TextStyle level = kBig;
    level.colour = 0xFFFFDAFC;
    level.foot = 0xFFFF33EC;
    write(GetStringByID(kYouCanBe), 1.5f, kBig);
    write(formatText(kVipLevel, m_vipLevel), 0.5f, level);
    write(GetStringByID(kNow), 0.5f, kBig);
    DrawText(formatText(kRightsOfVip, m_vipLevel), RectOf(SECOND),
             {.colour = kGoldText, .scale = 1.1f, .align = Align::Left});
}
