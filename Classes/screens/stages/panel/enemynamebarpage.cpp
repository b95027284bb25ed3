/*
 * Shows the name, level and health of an enemy kept by type and id. Update starts the trail anew
 * when the target changes, lets it and the death blink follow his health, and hides the page once
 * the blink is over. Draw does nothing until Update has met the current target.
 */
#include "Classes/screens/stages/panel/enemynamebarpage.h"

#include <algorithm>

#include "Classes/world/actor/shape.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id { FRAME = 2000, NAME = 2001, HEALTH = 2002, LEVEL = 2003, FLASH = 2004 };

constexpr unsigned kFill = 22;

}  // namespace

void CEnemyNameBarPage::Update()
{
    const CShape* enemy = m_target.find();
    if (!enemy || !enemy->IsActor()) {
        m_met = {};
        return;
    }
    if (m_met != m_target) {
        m_met = m_target;
        // The trail starts from GetMonsterCurrentHP and then follows GetHP, so a gap between the
        // two is seen running down.
        m_trail.Reset(Ratio(enemy->GetMonsterCurrentHP(), enemy->GetMaxHP(), 0));
    }
    m_trail.Follow(Ratio(enemy->GetHP(), enemy->GetMaxHP(), 0));
    m_death.Follow(enemy->GetHP() == 0);
    if (m_death.IsOver())
        return ShowWindow(false);

    SetText(NAME, enemy->GetName());
    SetText(HEALTH, formatText("%d|%d", std::min(enemy->GetHP(), enemy->GetMaxHP()), enemy->GetMaxHP()));
    SetText(LEVEL, formatText("Lv%d", enemy->GetLevel()));
    for (const unsigned id : {NAME, HEALTH, LEVEL})
        Show(id, true);
    Show(FLASH, m_death.IsShown());
}

void CEnemyNameBarPage::Draw()
{
    if (m_met.isSet() && m_met == m_target && m_target.find())
        Page::Draw();
}

void CEnemyNameBarPage::DrawGround()
{
    // Relies on Draw, which lets the page be drawn only when the target is found.
    const CShape& enemy = *m_target.find();
    DrawBar(RectOf(HEALTH), Ratio(enemy.GetHP(), enemy.GetMaxHP(), 0), 0, kFill, Align::Right);
    DrawIcon(RectOf(FRAME), 0, 90);
    DrawEnemyTrail(RectOf(HEALTH), m_trail, kFill);
    if (m_death.IsShown())
        DrawIcon(RectOf(FLASH), 0, 96);
}
