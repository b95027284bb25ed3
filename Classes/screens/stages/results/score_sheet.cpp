/*
 * Lays out the first half of a settlement and runs it by the clock. SetSorce turns the server's
 * numbers into texts, icons and a grade, Open notes the time, and from then on Update and Draw
 * derive what has arrived from the age. Only m_landed remembers progress, so that each landing
 * sounds once. The rewards are not kept here but read from the current scene's loot on each call,
 * so the sheet loses them when that list is cleared.
 */
#include "Classes/screens/stages/results/score_sheet.h"

#include <algorithm>

#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::time::GetCurTime;

namespace {

enum Id {
    MARKER = 2005,
    GO_ON = 2006,
    NOTE = 2007,
    TROPHIES = 5000,
    FLAG = 6000,
    STARS = 7000,
    GAP = 20002,
    REWARDS = 20003,
    CELL = 20004,
    GRADES = 70000,
    LEFT_BAND = 90000,
    RIGHT_BAND = 90001,
    FIRST_LIMIT = 90002,
};

enum Text { kGrades = 10953, kSpecial = 11597, kBonus = 22227, kGoOn = 30682, kNoReward = 180472 };

constexpr int kLandingSound = 49;
constexpr unsigned kFirstReward = 2000, kNextReward = 500, kDrop = 333;  // ms
constexpr const char* kStamps[] = {"interfacetexture/b.png", "interfacetexture/a.png",
                                   "interfacetexture/s.png"};

constexpr unsigned arrival(size_t reward)
{
    // Reward 0 sets out at 2000 ms and reward 3 at 3500. Given the number of rewards, it tells
    // when one more would have come, which IsComplete uses as the end.
    return kFirstReward + kNextReward * static_cast<unsigned>(reward);
}

// What the fight has brought.
std::span<const Loot> rewards()
{
    const CScene* scene = GetCurrentScene();
    return scene ? std::span(scene->m_loot) : std::span<const Loot>();
}

std::string timeText(int seconds)
{
    std::string text;
    ChangeUint2TimeStrNoHour(seconds, text);
    return text;
}

}  // namespace

void ScoreSheet::SetSorce(std::span<const int, 23> score)
{
    m_result = score[0] & 0xFF;
    // A result outside 1 to 3 leaves the earlier grade standing, which is why Open picks the stamp
    // by m_result instead.
    if (m_result >= 1 && m_result <= 3)
        m_grade = m_result;
    m_time = timeText(score[3]);
    m_bonus = score[5];
    // Six icons lie at 7 to 12 and their image sets at 13 to 18, in the same order.
    for (size_t i = 0; i < m_trophies.size(); ++i) {
        if (score[7 + i] >= 0)
            m_trophies[i].icon = score[7 + i];
        if (score[13 + i] >= 0)
            m_trophies[i].imageSet = score[13 + i];
    }
    m_limits = {timeText(score[22]), timeText(score[20])};
}

void ScoreSheet::Open()
{
    m_openedAt = GetCurTime();
    m_landed = 0;
    m_mark.Restart();
    m_seal.Open(m_result >= 1 && m_result <= 3 ? kStamps[m_result - 1] : nullptr);
    if (!m_sparks.Get())
        m_sparks.Load("particles_effect/dianji2.plist");
    m_sparks.Stop();
}

bool ScoreSheet::IsComplete() const
{
    // Three rewards set out at 2000, 2500 and 3000 ms, so this turns true after 3500. Without loot
    // it stays false, however long the page is open.
    return !rewards().empty() && GetCurTime() - m_openedAt > arrival(rewards().size());
}

void ScoreSheet::Update(bool hasRewards)
{
    const unsigned age = GetCurTime() - m_openedAt;
    m_seal.Update();
    // A loop, because a slow frame may pass several landings; each still gets its sound. With
    // kDrop the first counts as landed after 2333 ms.
    while (hasRewards && m_landed < rewards().size() && age > arrival(m_landed) + kDrop) {
        ++m_landed;
        PlayUiSoundEffect(kLandingSound);
        m_sparks.Restart();
    }
}

void ScoreSheet::Draw(bool hasRewards)
{
    const unsigned age = GetCurTime() - m_openedAt;
    DrawIcon(m_page.RectOf(FLAG), 4, 6, 0xFFFF0000);
    m_seal.DrawLights();
    drawGrades();

    constexpr TextStyle kNoteText = {.colour = 0xFF196E7B, .scale = 1.2f, .outline = kBlack};
    const RECTF& note = m_page.RectOf(NOTE);
    const RECTF aroundNote = {note.left, note.left, note.top, note.top + TextHeight(kNoteText)};
    if (!hasRewards)
        DrawText(kNoReward, aroundNote, kNoteText);
    else if (m_bonus >= 1)
        DrawText(formatText(kBonus, m_bonus), aroundNote, kNoteText);
    if (hasRewards)
        drawRewards(age);
    const RECTF& goOn = m_page.RectOf(GO_ON);
    DrawText(ga::language::GetStringByID(kGoOn), goOn.left - 30, goOn.top - 100,
             {.colour = Pulse{.length = 853}.Tint(0x654D33), .scale = 1.2f});
    drawTrophies();
    for (int i = 0; i < 3; ++i)
        DrawIcon(m_page.RectOf(STARS + i), 0, i < m_grade ? 37 : kEmptyStar);
    m_seal.DrawStamp();
}

// S, A and B with the times that they ask for, and the player's own below his grade.
void ScoreSheet::drawGrades()
{
    DrawIcon(m_page.RectOf(LEFT_BAND), 25, 22);
    DrawMirroredIcon(m_page.RectOf(RIGHT_BAND), 25, 22);
    // Grade 3 takes the first place, 2 the second and 1 the third. Without a grade, 3 - 0 would
    // point past the last, so the first is lit.
    const int place = m_grade == 0 ? 0 : 3 - m_grade;
    DrawIcon(m_page.RectOf(GRADES + place), 25, 23, Pulse{0, 255, 567}.Tint());
    for (int i = 0; i < 3; ++i)
        DrawText(kGrades + i, m_page.RectOf(GRADES + i),
                 {.colour = 0xFFA06844, .scale = 0.9f, .outline = kBlack});
    for (int i = 0; i < 2; ++i)
        DrawText(m_limits[i], m_page.RectOf(FIRST_LIMIT + i),
                 {.colour = 0xFFC45524, .scale = 0.9f, .outline = kBlack});

    const RECTF marker =
        Moved(m_page.RectOf(MARKER), static_cast<float>(3 - m_grade) * m_page.RectOf(GRADES).Width(), 0);
    DrawIcon(marker, 25, 35);
    DrawText(m_time, marker, {.colour = 0xFF977C64, .scale = 1.2f, .outline = kBlack});
}

void ScoreSheet::drawTrophies()
{
    const auto isWon = [](const Trophy& trophy) { return trophy.icon >= 1; };
    const auto count = static_cast<float>(std::ranges::count_if(m_trophies, isWon));
    for (unsigned i = 0; i < m_trophies.size(); ++i) {
        if (!isWon(m_trophies[i]))
            continue;
        const RECTF& cell = m_page.RectOf(TROPHIES + i);
        // Half the width of the won trophies to the left: three in cells 80 wide move by 120.
        const RECTF place = Moved(cell, -cell.Width() * count / 2, 0);
        DrawIcon(Grow(place, 3), 0, 54);
        DrawIcon(place, static_cast<unsigned>(m_trophies[i].imageSet),
                 static_cast<unsigned>(m_trophies[i].icon));
    }
}

void ScoreSheet::drawRewards(unsigned age)
{
    const RECTF &area = m_page.RectOf(REWARDS), &cell = m_page.RectOf(CELL);
    const RECTF middle = RectAt(Centre(area).x - cell.Width() / 2, area.top, cell.Width(), cell.Height());
    const std::span<const Loot> all = rewards();
    const bool areAllThere = IsComplete();
    const auto placeOf = [&](size_t i) {
        return InCentredRow(middle, m_page.RectOf(GAP).Width(), static_cast<int>(i),
                            static_cast<int>(all.size()));
    };
    for (size_t i = 0; i < all.size() && age > arrival(i); ++i) {
        const RECTF place = placeOf(i);
        // The loop lets in only rewards whose time has come, so the unsigned difference can't
        // wrap. The surplus starts near 100 and shrinks with age; the floor of 0 keeps the reward
        // from becoming smaller than its cell.
        const float height = std::max(100 - Travelled(age - arrival(i), 10), 0.0f);
        DrawGoods(all[i].goods, Grow(place, height),
                  {.count = areAllThere ? CountStyle::Usual : CountStyle::None,
                   .countColour = 0xFFCCC3BA,
                   .nameScale = areAllThere ? 0.9f : 0});
        // Like the count and the name, the mark waits until all have come.
        if (!areAllThere || !all[i].isMarked)
            continue;
        m_mark.Draw(Grow(place, 35));
        constexpr TextStyle kSpecialText = {
            .colour = 0xFF00A600, .scale = 0.9f, .align = Align::Left, .outline = 0x7F000000};
        DrawText(ga::language::GetStringByID(kSpecial), place.left,
                 place.bottom - TextHeight(kSpecialText) - 5, kSpecialText);
    }
    // The loot may have been cleared after the landings were counted; then m_landed points at no
    // place in the row.
    if (m_landed > 0 && m_landed <= all.size())
        m_sparks.DrawAt(Centre(placeOf(m_landed - 1)));
}
