/*
 * Draws five rows of icons with a name and a value in each that has an entry in m_ranks. Open
 * clears the list before filling it, so opening the page again doesn't append a second set.
 */
#include "Classes/screens/stages/results/fightrankpage.h"

#include "ga/language/language.h"
#include "ga/ui/manager.h"

namespace {

constexpr unsigned kFirstRow = 1000;
constexpr unsigned kRows = 5;
constexpr int kFirstText = 10000, kValue = 4222;
constexpr TextStyle kText = {.scale = 0.8f, .align = Align::Left};

}  // namespace

void CFightRankPage::Open()
{
    Refresh();
    ShowWindow(true);
    ga::ui::Manager::GetInstance()->ActiveDialog(this);
    for (int row = 0; row < static_cast<int>(kRows); ++row)
        m_ranks.push_back({kValue, ga::language::GetStringByID(kFirstText + row)});
}

void CFightRankPage::DrawOver()
{
    for (unsigned row = 0; row < kRows; ++row) {
        const RECTF& place = RectOf(kFirstRow + row);
        DrawIcon(place, 3, 15);
        DrawIcon({place.left + 20, place.left + 34, place.top + 5, place.top + 23}, 5, 4 + row);
        // The icons of a row are drawn even if the list is shorter; only its texts are left out.
        if (row >= m_ranks.size())
            continue;
        DrawText(m_ranks[row].text, Moved(place, 50, 0), kText);
        // The value starts three quarters of the way along the row.
        DrawText(std::to_string(m_ranks[row].value), Moved(place, 0.75f * place.Width(), 0), kText);
    }
}
