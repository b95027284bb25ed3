/*
 * Shows the health, power and buffs of one boss, who is kept as a type and an id and looked up
 * anew whenever he is needed. Update compares that target with the boss last met; on a change it
 * loads the values that stay fixed for him, then refreshes layers, trail, death blink and texts.
 * Drawing waits until both agree, so a new boss never appears with the numbers of the one before.
 */
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/buff_icons.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    FRAME = 1000,
    NAME = 1001,
    HEALTH = 1002,
    LEVEL = 1003,
    FLASH = 1004,
    LAYERS = 1005,
    BUFFS = 1006,
    POWER_ICON = 3000,
    POWER = 3001,
};

constexpr unsigned kFirstColour = 91, kColours = 4, kLastLayer = 95;
constexpr float kBuffSize = 32, kBuffPitch = 38;
constexpr int kBuffsInRow = 10;

}  // namespace

// With 600 of 1000 HP in 4 layers, a layer is 250: 2 are full, 100 of 250 remain in the uppermost,
// its icon is 91 + 400 / 250 % 4 = 92, the one under it 93, and the player reads 3. The very last
// layer has the icon 95, outside the cycle of four.
HealthLayers::HealthLayers(uint32_t hp, uint32_t maxHP, int count)
{
    hp = std::min(hp, maxHP);
    count = std::max(count, 1);
    // At least 1, since it divides below and maxHP may be less than the count.
    const uint32_t layer = std::max(maxHP / static_cast<uint32_t>(count), 1u);
    // Rounding the layer down can yield too many: 11 HP in 4 layers give 2 each, and 11 / 2 = 5 is
    // cut to 4.
    full = static_cast<int>(std::min(hp / layer, static_cast<uint32_t>(count)));
    part = Ratio(hp - int64_t{layer} * full, layer);
    icon = full == 0 ? kLastLayer : kFirstColour + (maxHP - hp) / layer % kColours;
    under = full == 0 ? 0 : full == 1 ? kLastLayer : kFirstColour + (icon + 1 - kFirstColour) % kColours;
    left = std::min(full + 1, count);
}

void CEnemyBossNameBarPage::ShowBoss(unsigned id, int type)
{
    // Must come first, as it also clears the target that the next line sets.
    Rest();
    SetEnemyBossInfo(id, type);
    ShowWindow(true);
}

void CEnemyBossNameBarPage::Build()
{
    MakeInert({POWER_ICON, POWER});
}

void CEnemyBossNameBarPage::Rest()
{
    m_target = {};
    m_isOn = true;
}

CMonster* CEnemyBossNameBarPage::findBoss() const
{
    CShape* shape = m_target.find();
    return shape ? shape->AsMonster() : nullptr;
}

bool CEnemyBossNameBarPage::isHidden() const
{
    return !m_isOn || m_death.IsOver() || GetGameState() == E_WAITINGENTERSCENE || IsTalking();
}

void CEnemyBossNameBarPage::meet(const CMonster& boss)
{
    m_met = m_target;
    m_layerCount = GetArticleBloodNum(static_cast<int>(boss.GetOrigID()));
    // The power comes from the row of the scene, else from that of the monster, else from the boss
    // himself; a value below 1 passes the choice on.
    m_power = cellNumber(GetCustomsPassInformationTable(), GetCurrentSceneID(), "RECOMMENDEDFORCE");
    if (m_power < 1 && GetMonsterTable())
        m_power = GetMonsterTable()->cellToInt32(boss.GetOrigID(), "SHOW_POWER");
    if (m_power < 1)
        m_power = boss.GetFinalPower();
    // Cut at 0 before the cast, which would turn a negative value into a huge one.
    const auto before = static_cast<uint32_t>(std::max(boss.GetMonsterCurrentHP(), 0));
    m_trail.Reset(HealthLayers(before, boss.GetMaxHP(), m_layerCount).part);
}

void CEnemyBossNameBarPage::Update()
{
    const CMonster* boss = m_isOn ? findBoss() : nullptr;
    if (!boss) {
        // A lost boss switches the bar off until Rest or SetBloodVisible turns it on again.
        // Clearing m_met makes even the same boss be met afresh.
        m_isOn = false;
        m_met = {};
        return;
    }
    if (m_met != m_target)
        meet(*boss);
    m_layers = HealthLayers(boss->GetHP(), boss->GetMaxHP(), m_layerCount);
    m_trail.Follow(m_layers.part);
    m_death.Follow(boss->GetHP() == 0);

    SetText(NAME, boss->GetName());
    SetText(LEVEL, formatText("Lv%d", boss->GetLevel()));
    SetText(LAYERS, formatText("X%d", m_layers.left));
    for (const unsigned id : {NAME, HEALTH, LEVEL})
        Show(id, true);
    Show(LAYERS, m_layers.full > 0);
    Show(FLASH, m_death.IsShown());
}

void CEnemyBossNameBarPage::Draw()
{
    const CMonster* boss = isHidden() ? nullptr : findBoss();
    if (boss && m_met == m_target && boss->CheckVisible())
        Page::Draw();
}

void CEnemyBossNameBarPage::DrawGround()
{
    const RECTF& bar = RectOf(HEALTH);
    // The next layer fills the whole bar first, so it shows wherever the uppermost, drawn over it,
    // has been emptied.
    if (m_layers.under != 0)
        DrawIcon(bar, 0, m_layers.under);
    DrawBar(bar, m_layers.part, 0, m_layers.icon, Align::Right);
    const bool isPlain = m_layerCount == 0;
    if (!isPlain)
        DrawEnemyTrail(bar, m_trail, m_layers.icon);
    DrawIcon(RectOf(FRAME), 0, 90);
    if (m_death.IsShown())
        DrawIcon(RectOf(FLASH), 0, 96);

    const RECTF& buffs = RectOf(BUFFS);
    // The row starts in the lower right corner and grows to the left; a pitch of 38 leaves 6
    // between icons of 32.
    if (const CMonster* boss = isPlain ? nullptr : findBoss())
        DrawBuffs(*boss, RectAt(buffs.right - kBuffSize, buffs.bottom - kBuffSize, kBuffSize, kBuffSize),
                  -kBuffPitch, kBuffsInRow);
    DrawIcon(RectOf(POWER_ICON), 25, 69);
    DrawDigits(m_power, RectOf(POWER));
}
