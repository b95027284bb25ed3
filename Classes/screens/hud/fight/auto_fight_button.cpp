/*
 * Shows a switch for automatic fighting and keeps the main player's AI in step with it. The
 * scene's table row or a VIP right makes the button appear, but where the table doesn't allow it,
 * a click must also pass a script. Click changes the flag in the role state, and Apply then starts
 * or stops the AI to match.
 */
#include "Classes/screens/hud/fight/auto_fight_button.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/page.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/control.h"

namespace {

enum Text { kNotInAnger = 180928, kNotOpen = 180983 };

constexpr int kVipRight = 15;
constexpr uint32_t kUsualAi = 88, kWorldBossAi = 99;

bool isShownToVip()
{
    const CScene* scene = GetCurrentScene();
    return scene && (scene->GetSceneType() == 0 || scene->GetSceneType() == 4) && VipShows(kVipRight);
}

}  // namespace

AutoFightButton::AutoFightButton(Page& page, unsigned control)
    : m_button(page.Get<ga::ui::Control>(control)),
      m_off(page, "interfacetexture/zidongzhandou01.png"),
      m_on(page, "interfacetexture/zidongzhandou02.png")
{
    m_button.ShowWindow(true);
}

bool AutoFightButton::CheckShowAutoFight()
{
    // The scene's row decides; without a table, or with a scene id of 0 or less, the answer is no.
    const zConfigTable* table = GetReliveCostTable();
    return table && GetCurrentSceneID() > 0 && table->cellToInt32(GetCurrentSceneID(), "isautofight") > 0;
}

void AutoFightButton::Open()
{
    Show(CheckShowAutoFight() || isShownToVip());
}

void AutoFightButton::Show(bool show)
{
    m_bShowAutoFightBtn = show;
    m_button.ShowWindow(show);
}

bool AutoFightButton::Covers(POINTF point) const
{
    return m_button.IsVisible() && PtInRectF(&m_button.GetRect(), point);
}

void AutoFightButton::Click(bool isAngered)
{
    if (!CheckShowAutoFight()) {
        if (!m_bShowAutoFightBtn)
            return;
        // The button is visible here without the table's permission, so the script decides: a
        // result below 1 gives a notice and changes nothing.
        if (Me().ExcuteScriptFunction("c_checkopenautofight", 0) < 1)
            return TNotify(kNotOpen);
    }
    if (isAngered && !IsAutoFight())
        return TNotify(kNotInAnger);
    GetRoleState().m_bAutoFight = !IsAutoFight();
    Apply();
}

void AutoFightButton::Apply()
{
    CPlayer* player = GetMainPlayer();
    // Nothing happens when the AI already agrees with the switch, so a repeated call doesn't
    // restart it.
    if (!player || player->InAAI() == IsAutoFight())
        return;
    if (IsAutoFight())
        player->StartAAI(GetCurrentSceneID() == scene_id::kWorldBoss ? kWorldBossAi : kUsualAi);
    else
        player->StopAAI();
}

void AutoFightButton::Draw(bool isHeld)
{
    // Set again in each frame, because Covers goes by the control's visibility.
    m_button.ShowWindow(m_bShowAutoFightBtn);
    if (!m_bShowAutoFightBtn)
        return;
    const RECTF& rect = m_button.GetRect();
    DrawPicture(Grow(rect, isHeld ? 5 : 0), (IsAutoFight() ? m_on : m_off).Get());
    if (IsAutoFight())
        m_sparks.DrawAt(Centre(rect));
}
