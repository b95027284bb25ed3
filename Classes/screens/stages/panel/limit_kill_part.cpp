/*
 * Measures the scene's kills against four tasks that are done in order, and draws them with a mark
 * at each finished one. Open reads what the tasks need and clears the kill counts in the role
 * state. Update and Draw read the counts from there again each time; nothing here raises them.
 * Begin points out the first unfinished task, and Update moves on whenever one is done.
 */
#include "Classes/screens/stages/panel/limit_kill_part.h"

#include <algorithm>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/page.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;

class CSorcePage;

namespace {

enum Id { KILLS = 3002, OTHER_KILLS = 3003, TASKS = 3004, COMBO = 3008, MARKS = 3009 };
enum Text { kCombo = 27200, kKills = 40075, kOtherKills = 40076, kTask = 40077, kFirstStar = 40109 };

// In the order of their levels.
constexpr std::array kScenes = {984, 985, 986, 905, 906, 907, 908};
constexpr unsigned kCheckMark = 11;  // of image set 3
constexpr int kComboWanted = 500, kComboForBadge = 699;
constexpr TextStyle kRow = {.scale = 0.7f, .align = Align::Left};

// In the table, of the level that he has chosen, or else of the scene's own.
std::string rowOf(const zConfigTable& table, int chosen, int sceneId)
{
    const std::string row = table.cellindex("killstar", chosen);
    if (table.cellToInt32(row, "sceneid") == sceneId)
        return row;
    // The chosen level belongs to another scene, so the place in kScenes decides: 905 stands at
    // index 3 and has level 4. This holds just for scenes in the list.
    return table.cellindex("killstar", std::ranges::find(kScenes, sceneId) - kScenes.begin() + 1);
}

}  // namespace

bool IsLimitKillScene(int sceneId)
{
    return std::ranges::find(kScenes, sceneId) != kScenes.end();
}

void LimitKillPart::Open()
{
    const zConfigTable* table = GetLimitKillGold();
    const std::string row = table ? rowOf(*table, m_level, GetCurrentSceneID()) : "";
    for (int i = 0; i < kTasks; ++i)
        m_needed[i] = cellNumber(table, row, "task" + std::to_string(i + 1));
    GetRoleState().m_nKilledMonsters = GetRoleState().m_nKilledMonstersMax = 0;
    m_stars = 0;
    m_current = -1;
    m_hasBadge = false;
    if (!m_sparks.Get())
        m_sparks.Load("particles_effect/bawangtishi.plist");
    m_sparks.Stop();
}

int64_t LimitKillPart::killsFor(int task) const
{
    int64_t kills = GetRoleState().m_nKilledMonsters;
    // With needs of 10 and 20, 25 kills leave 15 for the second task. Below 10 kills its number is
    // negative, which Draw has to clamp.
    for (int before = 0; before < task; ++before)
        kills -= m_needed[before];
    return kills;
}

void LimitKillPart::Begin()
{
    pointOut(m_stars);
}

void LimitKillPart::pointOut(int task)
{
    // After the last star m_stars is 4, which is no task, so no row is pointed out any more.
    m_current = task < kTasks ? task : -1;
    m_since = ga::time::GetCurTime();
    m_sparks.Restart();
}

void LimitKillPart::Update()
{
    m_hasBadge |= Me().GetBatterNumber() > kComboForBadge;
    // A loop, since the kills since the last frame may finish more than one task. The notice takes
    // the old number of stars, pointOut the raised one, which is the next task.
    while (m_stars < kTasks && killsFor(m_stars) >= m_needed[m_stars]) {
        TNotify(kFirstStar + m_stars);
        pointOut(++m_stars);
    }
}

void LimitKillPart::Draw(Page& panel)
{
    if (IsPageOpen<CSorcePage>())
        return;
    const RECTF& marks = panel.RectOf(MARKS);
    const auto mark = [&](const RECTF& row) {
        DrawIcon(RectAt(marks.left, row.top, marks.Width(), marks.Height()), 3, kCheckMark);
    };
    DrawText(formatText(kKills, GetRoleState().m_nKilledMonsters), panel.RectOf(KILLS), kRow);
    DrawText(formatText(kOtherKills, GetRoleState().m_nKilledMonstersMax), panel.RectOf(OTHER_KILLS), kRow);
    const RECTF& combo = panel.RectOf(COMBO);
    DrawText(formatText(kCombo, kComboWanted), combo, kRow.Scaled(1));
    m_glow.Draw(combo);
    if (m_hasBadge)
        mark(combo);

    for (int i = 0; i < kTasks; ++i) {
        const RECTF& row = panel.RectOf(static_cast<unsigned>(TASKS + i));
        // The upper bound is kept from going below 0 because std::clamp needs its bounds in order.
        // Kills beyond the need aren't shown here; they go to the next task.
        const std::string text =
            formatText(kTask + i, std::clamp<int64_t>(killsFor(i), 0, std::max(m_needed[i], 0)), m_needed[i]);
        DrawText(text, row, kRow);
        if (killsFor(i) >= m_needed[i])
            mark(row);
        if (i != m_current)
            continue;
        m_sparks.DrawAt({row.left + 2 * row.Width(), row.top - 6});
        // The sparks come at once, the flash around the text half a second later.
        if (ga::time::GetCurTime() - m_since > 500)
            m_flash.Draw(Grow(RectAt(row.left, row.top, TextWidth(text, kRow), row.Height()), 8, 0));
    }
}
