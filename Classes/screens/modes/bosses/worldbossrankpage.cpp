/*
 * Keeps a table of ten ranks of damage and draws each as a bar with text. Scripts bring one rank
 * per call through AddBossHurtList(), which opens the page when needed and passes the values on.
 * The rows stay until they are overwritten, cleared by a later call or dropped on closing.
 */
#include "Classes/screens/modes/bosses/worldbossrankpage.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id { BAR = 1001, NAME = 1002, DAMAGE = 1003 };

}  // namespace

void AddBossHurtList(int clearFrom, int rank, int roleId, const char* name, int damage, int number,
                     float share)
{
    const CScene* scene = GetCurrentScene();
    CWorldBossRankPage* page = GetPage<CWorldBossRankPage>();
    if (!page || !scene || !scene->GetIsFightMap())
        return;
    if (!page->IsVisible())
        page->Open();
    page->AddHurtInfo(clearFrom, rank, roleId, name, damage, number, share);
}

void CWorldBossRankPage::AddHurtInfo(int clearFrom, int rank, int roleId, const std::string& name, int damage,
                                     int number, float share)
{
    const int count = static_cast<int>(m_rows.size());
    // Stands before the clearing, so a rank out of range leaves all rows as they were.
    if (rank < 1 || rank > count)
        return;
    // Clearing comes before the write, so the new row survives even inside the cleared range. With
    // clearFrom 3 and rank 4, indexes 3 to 9 are emptied and index 3 is then filled. A negative
    // value clears all, 10 or more none.
    for (int i = std::max(clearFrom, 0); i < count; ++i)
        m_rows[i] = {.number = number};
    m_rows[rank - 1] = {roleId, name, damage, share, number};
}

void CWorldBossRankPage::Close()
{
    Page::Close();
    ClearData();
}

void CWorldBossRankPage::DrawOver()
{
    float down = 0;
    for (const Row& row : m_rows) {
        const auto place = [&](unsigned control) { return Moved(RectOf(control), 0, -down); };
        // Kept within 0 and 1 for both the bar and the text: 1.2 shows as 100.00%.
        const float share = row.share > 0 ? std::min(row.share, 1.0f) : 0;
        DrawBar(place(BAR), share, 0, 187);
        // An empty row has role 0: it keeps its bar and its place but gets no text.
        if (row.roleId > 0) {
            const bool isOwn = row.roleId == static_cast<int>(Me().GetID());
            const TextStyle style = {.colour = isOwn ? 0xFFD47C25 : kPlainText,
                                     .scale = 0.8f,
                                     .align = Align::Left,
                                     .level = Level::Lower,
                                     .outline = kBlack};
            DrawText(formatText("%d  %s", row.number, row.name), place(NAME), style);
            DrawText(formatText("%d(%.2f%%)", row.damage, share * 100), place(DAMAGE), style);
        }
        down += RectOf(NAME).Height();
    }
}
