/*
 * Runs a banner that counts seconds down and, if so told, opens the result of a won fight at zero.
 * The script functions set whether the count ends the fight and agree with the fail page on who
 * waits; both ways of opening then meet in start, and Update does the counting. The flag outlives
 * a single count, so it is put back to true whenever a count ends or is closed by script.
 */
#include "Classes/screens/stages/panel/daojishipage.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

constexpr unsigned AREA = 50000;

constexpr int kTextSound = 35, kCaptionSound = 41;
constexpr unsigned kTextDelay = 233;  // until the banner is nearly opaque

}  // namespace

void OpenDaoshu(const std::string& caption, int seconds, bool endsFight)
{
    CDaojishiPage* page = GetPage<CDaojishiPage>();
    if (!page)
        return;
    // A count that doesn't end the fight clears the pending mark; one that does sets it while the
    // fail page is visible, and otherwise leaves it alone.
    if (CFailPage* fail = GetPage<CFailPage>(); fail && (!endsFight || fail->IsVisible()))
        fail->SetCountdownPending(endsFight);
    page->SetEndsFight(endsFight);
    page->Open(caption, seconds);
}

void OpenDaoshuOver(int seconds, int textId, bool endsFight)
{
    CDaojishiPage* page = GetPage<CDaojishiPage>();
    if (!page)
        return;
    // Here a visible fail page holds the count back altogether: the mark is set and no banner
    // opens. A hidden one has its mark cleared.
    if (CFailPage* fail = GetPage<CFailPage>(); fail && endsFight) {
        fail->SetCountdownPending(fail->IsVisible());
        if (fail->IsVisible())
            return;
    }
    page->Open(textId, seconds);
    page->SetEndsFight(endsFight);
}

void CloseDaoshu()
{
    ClosePage<CDaojishiPage>();
    CallPage(&CDaojishiPage::SetEndsFight, true);
}

void CDaojishiPage::Build()
{
    MakeInert({AREA});
}

void CDaojishiPage::start(int seconds)
{
    Center();
    // A negative length counts as 0, which the next Update takes as the end.
    m_secondsLeft = std::max(seconds, 0);
    m_openedAt = m_countedAt = GetCurTime();
    ShowWindow(true);
}

void CDaojishiPage::Open(int textId, int seconds)
{
    PlayUiSoundEffect(kTextSound);
    m_caption.clear();
    m_textId = textId;
    start(seconds);
}

void CDaojishiPage::Open(const std::string& caption, int seconds)
{
    // Repeating the caption must not restart the count or the sound. A text by id has no such
    // check and starts over.
    if (IsVisible() && m_textId == 0 && m_caption == caption)
        return;
    PlayUiSoundEffect(kCaptionSound);
    m_caption = caption;
    m_textId = 0;
    start(seconds);
}

void CDaojishiPage::Close()
{
    ShowWindow(false);
    m_caption.clear();
    m_textId = 0;
}

void CDaojishiPage::Update()
{
    if (m_secondsLeft == 0) {
        Close();
        // Reads the flag and sets it back to true in one step, so a count without a settlement
        // affects only itself.
        if (!std::exchange(m_endsFight, true))
            return;
        return OpenFightResultPage(FIGHT_WIN);
    }
    // At most one second goes per call, and the next is measured from now: a frame of 3500 ms
    // takes off one, not three.
    if (GetCurTime() - m_countedAt > 1000) {
        m_countedAt = GetCurTime();
        --m_secondsLeft;
    }
}

void CDaojishiPage::DrawOver()
{
    const unsigned age = GetCurTime() - m_openedAt;
    const float alpha = std::min(Travelled(age, 30), 255.0f);
    const RECTF& area = RectOf(AREA);
    DrawIcon(Grow(area, -std::max(300 - Travelled(age, 20), 0.0f), 0), 107, 0,
             WithAlpha(kWhite, static_cast<unsigned>(alpha)));
    if (age < kTextDelay)
        return;

    // The return above keeps this unsigned difference from wrapping. The text falls from 100 above
    // its place while its scale shrinks from 3 to 1.2.
    const float drop = std::max(100 - Travelled(age - kTextDelay, 8), 0.0f);
    const TextStyle style = {.colour = 0xFF00CCFF,
                             .scale = std::max(3 - Travelled(age - kTextDelay, 0.15f), 1.2f)};
    const std::string text = m_textId != 0 ? ga::language::formatText(m_textId, m_secondsLeft) : m_caption;
    const float top = area.top + 30 - drop;
    DrawText(text, RECTF{area.left, area.right, top, top + TextHeight(style)}, style);
}
