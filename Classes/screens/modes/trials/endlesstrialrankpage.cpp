/*
 * Shows the ranking of the tower, which has to be fetched first. Open only empties the list and
 * asks the server; SetRanks takes the ranks in, and Appear brings the page into view and closes
 * the tower page. Close leads back to the tower page, and a tap on a row asks for that player's
 * details through lookAt.
 */
#include "Classes/screens/modes/trials/endlesstrialrankpage.h"

#include <algorithm>

#include "Classes/kit/wanted.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "ga/time/time.h"

class CEndlessTrialPage;
class CPlayersinfoPage;

namespace {

enum Id {
    CLOSE = 1002,
    TITLE = 1003,
    TRACK = 2000,
    SCROLLBAR = 2001,
    LIST = 2002,
    FIRST_ROW = 2003,
    RANK = 3000,
    NAME = 3001,
    SECOND = 3002,
    VALUE = 3003,
};

constexpr int kTitle = 10960;
constexpr int kRows = 8;
constexpr int kMedals = 3;
constexpr unsigned kPause = 2000;  // ms between two questions about a player

constexpr Dress kDress[] = {
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Frame(1001, "StaticNormal3"),
    dress::Frame(TRACK, "ScrollbarNormal").IfShown(),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = 0xFFF1CB9D, .outline = kBlack, .foot = 0xFFA02318}),
};

constexpr TextStyle kText = {.scale = 0.9f, .outline = kBlack};

// Occupations count from 1, so 2 gives icon 36; anything outside 1 to 4 gives -1.
int iconOf(int occupation)
{
    constexpr int kIcons[] = {193, 36, 125, 6};
    return occupation >= 1 && occupation <= std::ssize(kIcons) ? kIcons[occupation - 1] : -1;
}

// Ranks 1 to 3 have a ground of their own, and every other number, 0 included, gets 4.
unsigned groundOf(int rank)
{
    return rank >= 1 && rank <= kMedals ? static_cast<unsigned>(rank) : kMedals + 1;
}

}  // namespace

void CEndlessTrialRankPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({TITLE});
    m_list.Place(LIST, FIRST_ROW, {.pitch = 51, .rowsInSight = kRows});
    m_list.OnTap([this](const TowerRank& player) { lookAt(player); });
    m_list.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    OnClose(CLOSE, kCloseSound);
}

void CEndlessTrialRankPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (IsVisible())
        return;
    // Lets the first tap after opening through without a pause.
    m_askedAt.reset();
    SetRanks({});
    m_list.Reset();
    Want(*this);
    AskServer<Cmd::tagQuestLogicRank>();
}

void CEndlessTrialRankPage::Close()
{
    // Has to be read before the window is hidden. A page that is closed before it came into view
    // does not open the tower page.
    const bool wasVisible = IsVisible();
    ShowWindow(false);
    if (wasVisible)
        OpenPage<CEndlessTrialPage>();
}

void CEndlessTrialRankPage::SetRanks(std::vector<TowerRank> ranks)
{
    // Highest value first; equal values keep the order in which they came. The number in a row is
    // the rank that was sent, not its place after this sort.
    std::ranges::stable_sort(ranks, std::greater(), &TowerRank::value);
    m_list.Set(std::move(ranks));
    Show(TRACK, m_list.GetCount() <= kRows);
}

void CEndlessTrialRankPage::Appear()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
    ClosePage<CEndlessTrialPage>();
}

void CEndlessTrialRankPage::lookAt(const TowerRank& player)
{
    const unsigned now = ga::time::GetCurTime();
    // After a question at 5000 ms, a tap at 6500 is ignored and one at 7000 goes through. The
    // unsigned difference also holds when the clock wraps round.
    if (IsPageOpen<CPlayersinfoPage>() || (m_askedAt && now - *m_askedAt < kPause))
        return;
    m_askedAt = now;
    RequestPlayerInfoByIdAndType(player.playerId, player.name, Cmd::tagSearchPlayer::kShow);
}

// Drawing

void CEndlessTrialRankPage::DrawOver()
{
    m_list.Draw([this](const TowerRank& player, const ListCell& row) { drawRow(player, row); });
    const Clip clip = m_list.Show();
    // Fills up the eight places: with five ranks, places 5 to 7 get the plain ground 4. An empty
    // list still shows the three medal grounds on top.
    for (int place = m_list.GetCount(); place < kRows; ++place)
        DrawIcon(m_list.GetCell(place).rect, 11, groundOf(place + 1));
}

void CEndlessTrialRankPage::drawRow(const TowerRank& player, const ListCell& row)
{
    DrawIcon(row.rect, 11, groundOf(player.rank));
    const RECTF rank = row.InColumn(RANK);
    if (player.rank >= 1 && player.rank <= kMedals) {
        // Ranks 1 to 3 give icons 51 to 53.
        const auto medal = static_cast<unsigned>(50 + player.rank);
        DrawIcon(IconIn(rank, 5, medal), 5, medal);
    } else {
        DrawText(std::to_string(player.rank), rank, kText);
    }
    const RECTF name = row.InColumn(NAME);
    // The name gives up a square as high as the line, which leaves room for the icon before it.
    DrawRun({{.icon = iconOf(player.occupation)},
             {.text = CutToWidth(MakeReadable(player.name), name.Width() - name.Height())}},
            name, kText);
    DrawText(std::to_string(player.second), row.InColumn(SECOND), kText);
    DrawText(std::to_string(player.value), row.InColumn(VALUE), kText);
}
