/*
 * Shows a small centred page with two lines built from two numbers, and a button that leads on to
 * the VIP page. OpenVipNotifyPage hands over the numbers before it opens the page, so the lines
 * are ready for the first drawing.
 */
#include "Classes/screens/shop/vipnotifypage.h"

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "ga/language/format_text.h"

class CPackagePage;

namespace {

enum Id { HALO = 1001, BADGE = 1002, FIRST_LINE = 1003, SECOND_LINE = 1004, TO_VIP_PAGE = 2001 };

constexpr int kFirstLine = 180551, kSecondLine = 180552;
constexpr float kDegreesPerSecond = 30;

}  // namespace

void OpenVipNotifyPage(int first, int second)
{
    if (CVipNotifyPage* page = GetPage<CVipNotifyPage>()) {
        page->SetData(first, second);
        page->Open();
    }
}

void CVipNotifyPage::Build()
{
    Center();
    OnClick(TO_VIP_PAGE, kNoSound, [this] {
        Close();
        OpenVipPage(GetPageDialog<CPackagePage>());
    });
}

void CVipNotifyPage::SetData(int first, int second)
{
    // Kept beside the finished text because DrawOver chooses the badge by it.
    m_first = first;
    m_lines[0] = ga::language::formatText(kFirstLine, first);
    m_lines[1] = ga::language::formatText(kSecondLine, second);
}

void CVipNotifyPage::DrawOver()
{
    DrawHalo(RectOf(HALO), m_halo.Get(), kDegreesPerSecond);
    const RECTF& badge = RectOf(BADGE);
    DrawIcon(Grow(badge, 15), 2, 13);
    // The number 2 has a badge of its own, and any other number gets icon 44.
    DrawIcon(badge, 23, m_first == 2 ? 45 : 44);
    DrawText(m_lines[0], RectOf(FIRST_LINE), {.colour = kGoldText, .scale = 1.5f, .align = Align::Left});
    DrawText(m_lines[1], RectOf(SECOND_LINE), {.colour = 0xFFD47C25, .align = Align::Left});
}
