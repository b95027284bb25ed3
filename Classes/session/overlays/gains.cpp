/*
 * Shows what a task has paid and how the player's fight power changes. SetRenderMission fills the
 * shared TaskReward, which draws itself until it has faded and then resets. FightPowerGain needs
 * no call to start: its Draw compares the power with the last known one, gathers close changes
 * into one gain and shows it until 2 seconds after the last change it took.
 */
#include "Classes/session/overlays/gains.h"

#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

namespace {

// Gives 0 unless the player holds the task and its TSUBMONEY is 1. At level 20 the base is 3 * 140
// + 3280 = 3700, so a share of 5000 pays 1850; up to level 17 the base stays 3280.
int bountyOf(const zConfigTable& tasks, int id)
{
    CPlayer* player = GetMainPlayer();
    const taskItem* task = player ? player->GetTask(id) : nullptr;
    const zConfigTable* addons = GetHuntertaskaddonTable();
    if (!task || !addons || tasks.cellToInt32(id, "TSUBMONEY") != 1)
        return 0;
    const double base = std::max(player->GetLevel() - 17.0, 0.0) * 140 + 3280;
    const double share =
        double{addons->cellToFloat(task->star, "money")} * tasks.cellToFloat(id, "TASKTYPENUM");
    return ga::math::saturate<int>(base * share / 10000);
}

}  // namespace

void SetRenderMission(int task, bool isDirect)
{
    TaskReward& reward = GetOverlays().taskReward;
    const zConfigTable* tasks = GetTaskTable();
    if (!tasks || reward.IsOn())
        return;
    reward.m_money = isDirect ? tasks->cellToInt32(task, "TAYMONEY") : bountyOf(*tasks, task);
    reward.m_exp = isDirect ? tasks->cellToInt32(task, "TPAYEXP") : 0;
}

void TaskReward::Draw()
{
    if (!IsOn())
        return;
    const float y = std::trunc(OnScreen(0, 0.6f).y + m_rise);
    drawRow("money", m_money, y);
    drawRow("exp", m_exp, y + 80);
    m_rise += 2;
    m_alpha -= 2;
    if (m_scale >= 1.2f)
        m_scale -= 0.1f;
    // The 128th frame takes the alpha from 1 to -1. The reset also zeroes both amounts, so IsOn
    // turns false and SetRenderMission takes the next reward.
    if (m_alpha < 1)
        *this = {};
}

void TaskReward::drawRow(const char* origname, int amount, float y) const
{
    constexpr float kIconRoom = 80;
    if (amount == 0)
        return;
    const unsigned colour = WithAlpha(kWhite, static_cast<unsigned>(m_alpha));
    const std::string text = ga::language::formatText("+%d", amount);
    const float x = std::trunc((ScreenRect().Width() - (TextWidth(text) + kIconRoom) * m_scale) / 2);
    const GoodsInfo& goods = GetGoodsInfo(origname);
    DrawIcon(IconAt({x, y}, goods.imageSet, goods.icon, m_scale), goods.imageSet, goods.icon, colour);
    DrawText(text, x + kIconRoom, y + 8, {.colour = colour, .scale = m_scale});
}

void ResetPlayerFightPower()
{
    GetOverlays().fightPower.Forget();
}

void FightPowerGain::Draw()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const int64_t power = player->GetFightPowerValue();
    // Comes before the state is checked, so that a change outside a town is taken over and not
    // shown later.
    watch(power);
    if (!m_isShown || GetGameState() != E_MAINLOOP)
        return;
    m_elapsed += ga::time::GetTimeElapse();
    if (m_elapsed >= 2000) {
        m_isShown = false;
        m_from = power;
    } else if (power != m_from) {
        drawGain(std::abs(power - m_from));
    }
}

void FightPowerGain::watch(int64_t power)
{
    if (m_last == 0)
        m_last = power;
    if (power == m_last)
        return;
    m_isRise = power > m_last;
    // A change this soon isn't taken yet: m_last is kept, so a later frame finds it again. From
    // 1000 to 1200 and soon to 1300, the gain drawn is 300 at once, and the 2 seconds start anew
    // when 1300 is taken.
    if (TimeSince(m_changedAt) <= 500)
        return;

    m_digits = std::to_string(std::abs(power - m_from)).size();
    if (GetGameState() != E_MAINLOOP) {
        m_from = power;
    } else if (!std::exchange(m_isShown, true)) {
        // Only the first change of a run sets where the gain starts; later ones add to it.
        m_from = m_last;
        const POINTF middle = OnScreen(0.5f, 0.5f);
        const POINTF place{middle.x + 20, middle.y + 30};
        PlayUiSoundEffect(53);
        m_flash.Play("particles_effect/zhanlishan.plist", place);
        m_sparks.Play("particles_effect/dianji2.plist", place);
    }
    m_last = power;
    m_elapsed = 0;
    m_changedAt = ga::time::GetCurTime();
}

void FightPowerGain::drawGain(int64_t gain) const
{
    constexpr unsigned kDigits = 1;
    constexpr unsigned kArrows = 5;
    constexpr unsigned kRiseZero = 70;
    constexpr float kStep = 0.8f;
    const unsigned arrowIcon = m_isRise ? 28 : 33;
    const POINTF middle = OnScreen(0.5f, 0.4f);
    const POINTF foot{middle.x, middle.y + 70};
    const RECTF arrow = IconAt(foot, kArrows, arrowIcon, 2);
    const RECTF digit = IconAt(foot, kDigits, kRiseZero, 2);

    const std::string digits = std::to_string(gain);
    const float step = digit.Width() * kStep;
    // The last digit stays put until m_digits changes, and the number grows to the left with the
    // arrow before it. With an arrow 40 wide, steps of 20 and room for 3 digits, last is 40, and a
    // gain of 2 digits starts at 20.
    const float last = arrow.Width() / 2 + static_cast<float>(m_digits - 1) * step / 2;
    const float first = last - static_cast<float>(digits.size() - 1) * step;
    DrawDigits(digits, Moved(digit, first, m_isRise ? 16 : 11),
               {.step = kStep, .imageSet = kDigits, .zero = m_isRise ? kRiseZero : 100});
    DrawIcon(Moved(arrow, first - arrow.Width(), 0), kArrows, arrowIcon);
}

// Called in an earlier step of the frame than Draw, so the number lies on top.
void FightPowerGain::DrawParticles()
{
    m_flash.Draw();
    m_sparks.Draw();
}
