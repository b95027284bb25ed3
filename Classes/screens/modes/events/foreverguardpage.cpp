/*
 * Shows the health of a guarded flag and two lines of rewards, one for the current level and one
 * for the levels already counted. SetCurReward() stores a level's amounts, and Update() adds the
 * previous ones to the totals in the frame where the level number changes. Update() also switches
 * the red alarm of the screen, which OnHidden() ends if it is still on. Drawing shifts both reward
 * lines when the bars of teammates are visible.
 */
#include "Classes/screens/modes/events/foreverguardpage.h"

#include <map>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/social/teams/teammembernamebarpage.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/session/overlays/full_screen.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::math::saturate;

namespace {

enum Id {
    HEAL = 1002,
    UNUSED = 1003,
    FRAME = 1004,
    HEALTH = 1005,
    CURRENT = 1006,
    WARNING = 1007,
    TOTALS = 1008,
    CURRENT_ICON = 1009,
    TOTALS_ICON = 1010,
    CURRENT_SECOND = 1011,
    TOTALS_SECOND = 1012,
};

enum Text { kReallyHeal = 130084, kCurrent = 130122, kTotals = 130123, kSecond = 130124 };

constexpr unsigned kFlag = 10001;
constexpr int kModeRow = 5;  // of the fight stages
constexpr unsigned kMateBars[] = {1000, 2000};
constexpr float kAlarming = 0.3f, kWarning = 0.2f;
constexpr Pulse kWarningPulse = {51, 204, 400};
constexpr TextStyle kRewardText = {.scale = 0.8f, .align = Align::Left, .level = Level::Lower};

CMonster* findFlag()
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetMonsterByID(kFlag) : nullptr;
}

// Runs only once the question is answered, so it looks the player up anew and sends nothing if he
// is gone.
void healFlag()
{
    if (const CPlayer* player = GetMainPlayer())
        SendNotifyToServer("resetflagHP", Json::object({{"playerid", player->GetID()}}).dumpCompact(), 0);
}

}  // namespace

void ForgetForeverGuardLevel()
{
    CallPage(&CForeverGuardPage::ForgetLevel);
}

void CForeverGuardPage::Build()
{
    Center();
    MakeInert({WARNING});
    OnClick(HEALTH, kCloseSound, [] {});
    OnClick(HEAL, kNoSound, [] {
        // Without a flag in the scene there is nothing to heal, so no question is put.
        if (findFlag())
            AskToPay(kReallyHeal, 0, healFlag);
    });
}

void CForeverGuardPage::Open()
{
    // The exchange sets the mark back to true, so SetReset(false) spares the totals for a single
    // opening. The level and its current amounts are left alone.
    if (std::exchange(m_reset, true)) {
        m_countedLevel = 1;
        m_totals = m_before = {};
    }
    // Read on opening only; a play counted while the page is up shows in countRewards() after the
    // next opening.
    m_plays = GetMyVarInt("EternalGuard_num");
    m_playsADay = cellNumber(GetFightStageInfoTable(), kModeRow, "playnum");
    Show(UNUSED, false);
    Show(HEALTH, true);
    Page::Open(false);
}

void CForeverGuardPage::OnHidden()
{
    // Clearing the mark along with the alarm lets Update() start it again if the flag is still in
    // danger at the next opening.
    if (std::exchange(m_isAlarmed, false))
        StopScreenChangeRed();
}

void CForeverGuardPage::ForgetLevel()
{
    m_current = {};
    m_level = 1;
}

void CForeverGuardPage::SetCurReward(int first, const std::string& firstGoods, int second,
                                     const std::string& secondGoods, int level)
{
    // Amounts and level change together, while m_before still holds the old amounts for
    // countRewards(). Without the goods table both still count, and only the goods to draw stay as
    // they were.
    m_current = {first, second};
    m_level = level;
    if (!GetGoodsTable())
        return;
    m_firstGoods = GetGoodsInfo(firstGoods);
    m_secondGoods = GetGoodsInfo(secondGoods);
}

void CForeverGuardPage::SetWaveTipsText(const std::string& text, int seconds)
{
    // While a scene is still being entered no banner is opened, but the wait below starts all the
    // same.
    if (GetGameState() != E_WAITINGENTERSCENE)
        OpenDaoshu(text, seconds, false);
    // Started with twice the given number, so 5 becomes 10. Widening first keeps the doubling from
    // overflowing.
    m_wave.Start(2 * int64_t{seconds});
}

void CForeverGuardPage::Update()
{
    const CMonster* flag = findFlag();
    // A flag that is missing or has no health left raises no alarm. One with 25 of 100 does, one
    // with 40 doesn't.
    const bool isInDanger = flag && flag->GetHP() > 0 && Ratio(flag->GetHP(), flag->GetMaxHP()) < kAlarming;
    // The exchange stores the new state and yields the old, so the effect is started or stopped
    // only on a change, not in each frame.
    if (isInDanger != std::exchange(m_isAlarmed, isInDanger))
        isInDanger ? BeginScreenChangeRed("interfacetexture/quan_5.png") : StopScreenChangeRed();
    if (CScene* scene = GetCurrentScene())
        scene->ExcuteScriptFunction("getsociatybypass", 0);
    countRewards();
}

// What a level has brought counts once the next one has begun.
void CForeverGuardPage::countRewards()
{
    // Once the day's plays are used up, nothing more is counted and both lines show zero.
    if (m_plays >= m_playsADay) {
        m_current = m_totals = {};
    } else if (m_level != std::exchange(m_countedLevel, m_level)) {
        // If level 1 brought 100 and level 2 is announced with 150, this frame adds the 100 from
        // m_before; the 150 waits for level 3. The sum stops at the largest int.
        m_totals.first = saturate<int>(int64_t{m_totals.first} + m_before.first);
        m_totals.second = saturate<int>(int64_t{m_totals.second} + m_before.second);
    }
    // Has to come last: set any earlier, it would add the new level's amounts in place of the
    // finished one's.
    m_before = m_current;
}

// Drawing

void CForeverGuardPage::DrawOver()
{
    if (const CMonster* flag = findFlag(); flag && m_wave.GetSeconds() == 0)
        drawFlag(*flag);
    // Worked out once, so both lines move by the same distance.
    const float up = rise();
    drawRewards(CURRENT, CURRENT_ICON, CURRENT_SECOND, formatText(kCurrent, m_level, m_current.second),
                m_current.first, up);
    drawRewards(TOTALS, TOTALS_ICON, TOTALS_SECOND, formatText(kTotals, m_totals.second), m_totals.first, up);
    if (CDaojishiPage* banner = GetPage<CDaojishiPage>(); banner && banner->IsVisible())
        banner->Render();
}

void CForeverGuardPage::drawFlag(const CMonster& flag)
{
    const RECTF& frame = RectOf(FRAME);
    DrawIcon(POINTF{frame.left, frame.top}, 3, 12, {});
    DrawIcon(POINTF{frame.right, frame.top}, 3, 12, {.flipX = true});
    DrawIcon(RectOf(HEAL), 3, 29);

    const float part = Ratio(flag.GetHP(), flag.GetMaxHP(), 0);
    if (part <= kWarning)
        DrawIcon(RectOf(WARNING), 5, 2, kWarningPulse.Tint());
    DrawBar(RectOf(HEALTH), part, 3, 19, Align::Left, part < kWarning ? kWarningPulse.Tint() : kWhite);
    // Whole percents, rounded down: 999 of 1000 shows 99%. The product is taken in 64 bits so that
    // it can't overflow, and a maximum of zero gives 0%.
    const uint64_t percent = flag.GetMaxHP() > 0 ? uint64_t{flag.GetHP()} * 100 / flag.GetMaxHP() : 0;
    DrawText(std::to_string(percent) + "%", RectOf(HEALTH), {.scale = 0.8f});
}

void CForeverGuardPage::drawRewards(unsigned line, unsigned icon, unsigned second, const std::string& text,
                                    int amount, float up)
{
    constexpr float kGap = 10;
    const RECTF& place = RectOf(icon);
    // x runs along the line: each piece is drawn where the one before ended, plus a gap. Only the
    // start comes from the layout, so longer texts push the rest along.
    float x = RectOf(line).left;
    const auto drawText = [&](std::string_view part, unsigned control) {
        DrawText(part, x, RectOf(control).top + up, kRewardText);
        x += TextWidth(part, kRewardText) + kGap;
    };
    const auto drawGoods = [&](const GoodsInfo& goods) {
        if (goods)
            DrawIcon(RectAt(x, place.top + up, place.Width(), place.Height()), goods.imageSet, goods.icon);
        // Advances even when there are no goods to draw, so the text after them keeps its place.
        x += place.Width() + kGap;
    };
    drawText(text, line);
    drawGoods(m_firstGoods);
    drawText(formatText(kSecond, amount), second);
    drawGoods(m_secondGoods);
}

// The bars of his mates may lie where the rewards do.
float CForeverGuardPage::rise()
{
    CTeammemberNameBarPage* bars = GetPage<CTeammemberNameBarPage>();
    const CScene* scene = GetCurrentScene();
    if (!bars || !bars->IsVisible() || !scene)
        return 0;
    std::map<unsigned, unsigned> side;
    scene->GetPlayerByCamp(side, static_cast<int>(Me().GetCamp()));
    if (side.size() < 2)
        return 0;
    // The comparison is the index: two players in the camp use control 1000, three or more 2000.
    // The result is the distance from the rewards' bottom to that bar's top, which the drawing
    // adds to its heights.
    return bars->RectOf(kMateBars[side.size() > 2]).top - RectOf(CURRENT).bottom;
}
