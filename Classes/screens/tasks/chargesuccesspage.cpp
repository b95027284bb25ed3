#include "Classes/screens/tasks/chargesuccesspage.h"

#include <algorithm>
#include <limits>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/motion.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;

namespace {

enum Id : unsigned {
    LEVEL = 1001,
    TITLE = 1002,
    EMBLEM = 1003,
    BAR = 1005,
    CLOSE = 1006,
    CAPTION = 1007,
    VIP_PAGE = 2000,
    MALL = 2001,
    AREA = 3001,
    LINE = 3002,
};

enum Text { kCaption = 160068, kTitle = 180642, kMissing = 180643, kHighest = 180644 };

constexpr int kHighestLevel = 20;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::TitlePlate(TITLE).Over(),
    dress::Text(TITLE, kTitle, kDialogTitle).Over(),
    dress::Icon(EMBLEM, 110, 11).Over(),
    dress::Text(CAPTION, kCaption, {.colour = 0xFFCCC3BA, .scale = 0.8f}).Over(),
};

}  // namespace

void CChargeSuccessPage::Build()
{
    Wear(kDress);
    m_text.PlaceLines(AREA, LINE, {.colour = 0xFFCCC3BA, .level = Level::Lower});
    m_levelSparks.Load("particles_effect/shanshuo2.plist");
    m_barSparks.Load("particles_effect/jingling_tiao1.plist");
    OnClose(CLOSE, kCloseSound);
    OnClick(VIP_PAGE, kCloseSound, [this] {
        Close();
        OpenVipPage();
    });
    OnClick(MALL, kCloseSound, [this] {
        Close();
        OpenCShoppingMallPage(0);
    });
}

bool CChargeSuccessPage::InitData(const char* text, int level, int experience, int amount)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* levels = GetVipListTable();
    if (!text || !player || !levels)
        return false;
    m_level = std::max(level, 0);
    m_experience = std::max(experience, 0);
    m_amount = m_toAdd = amount;
    m_levelSparks.Stop();
    m_barSparks.Stop();

    m_text.SetText(text);
    int next = player->GetVipLevel() + 1;
    if (next > kHighestLevel) {
        next = kHighestLevel;
        m_text.AddText(formatText(kHighest, amount));
    } else {
        const int64_t whole = levels->cellToInt32(next, "vipvalue");
        const int64_t missing = whole - player->GetPlayerProperty()->m_dwVipExp;
        m_text.AddText(
            formatText(kMissing, amount, std::clamp<int64_t>(missing, 0, std::max<int64_t>(whole, 0)), next));
    }
    if (const int more = levels->cellToInt32(next, "chargedesc"); more > 0)
        m_text.AddText(ga::language::GetStringByID(more));
    return true;
}

int CChargeSuccessPage::goal() const
{
    return cellNumber(GetVipListTable(), std::min(m_level, kHighestLevel - 1) + 1, "vipvalue");
}

// All is added within a second.
void CChargeSuccessPage::Update()
{
    if (m_toAdd <= 0)
        return;
    const auto step = static_cast<int>(
        std::clamp<int64_t>(int64_t{m_amount} * ga::time::GetTimeElapse() / 1000, 1, m_toAdd));
    m_toAdd -= step;
    m_experience += std::min(step, std::numeric_limits<int>::max() - m_experience);
    while (m_level < kHighestLevel && m_experience >= goal()) {
        ++m_level;
        m_levelSparks.Restart();
        m_barSparks.Restart();
    }
}

// Drawing

void CChargeSuccessPage::DrawOver()
{
    DrawBar(RectOf(BAR), Ratio(m_experience, goal()), 3, 18);
    DrawText(std::to_string(m_level), RectOf(LEVEL), {.colour = 0xFFD2FF02, .scale = 2, .foot = 0xFF04FF00});
    const int shown = m_level >= kHighestLevel - 1 ? std::min(m_experience, goal()) : m_experience;
    DrawText(formatText("%d/%d", shown, goal()), RectOf(BAR),
             {.colour = kWhite, .scale = 0.8f, .outline = 0x7F000000});
    m_text.Draw();
    m_levelSparks.DrawAt(Centre(RectOf(EMBLEM)));
    m_barSparks.DrawAt(Centre(RectOf(BAR)));
}
