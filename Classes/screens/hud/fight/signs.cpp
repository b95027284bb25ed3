/*
 * Draws the separate signs of a fight: the blinking go sign, the boss tip, the mark on a new
 * skill, goods that fly in, the combo count and arrows to monsters out of view. The classes are
 * set off by Show, Set or Add and then drawn frame by frame, while the free functions read what
 * they need from the scene or the player. Flying goods change their own state as they are drawn,
 * so an extra Draw in a frame hurries them.
 */
#include "Classes/screens/hud/fight/signs.h"

#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/time/time.h"
#include "ga/ui/dialog.h"

using ga::time::GetCurTime;

namespace {

constexpr unsigned kSigns = 1, kComboLabel = 10, kGoIcon = 11, kMonsterArrow = 174;
// The arrows were fitted with this for a full turn.
constexpr float kTurn = 6.28f;

float angleOf(float dx, float dy)
{
    // A nearly level line takes its cosine from the sign of dx, which also avoids 0 / 0 when both
    // are 0. The arccosine covers only half a turn, and a negative dy gives the other half: (0, 1)
    // makes 1.57 and (0, -1) makes 4.71.
    const float cosine = std::abs(dy) > 0.01f ? dx / std::hypot(dx, dy) : dx < 0 ? -1.f : 1.f;
    const float angle = std::acos(std::clamp(cosine, -1.f, 1.f));
    return dy < 0 ? kTurn - angle : angle;
}

void drawArrowTo(const CShape& monster, const CPlayer& player)
{
    const float dx = monster.GetPosX() - player.GetPosX(), dy = monster.GetPosY() - player.GetPosY();
    const float middle = GetGameView().camera().GetCurViewPos().x, half = GetSceneDisplayMaxW() / 2;
    const float edge = dx >= 0 ? middle + half - 1.4f : middle - half + 0.9f;
    float y = player.GetPosY();
    // Finds where the line from player to monster crosses the edge. With the player at (0, 2), dx
    // 20, dy 4 and the edge at 10, y is 2 + 0.5 * 4 = 4.
    if (std::abs(dy) > 0.1f && dx != 0)
        y += std::abs((edge - player.GetPosX()) / dx) * dy;
    float angle = angleOf(dx, dy);
    // On the right it keeps above the buttons.
    if (dx > 0 && y < 1) {
        // Squeezes a y below 1 into the range from 1 to about 2.43: -0.3 becomes 1.5. The divisor
        // stays above 0.7. As the arrow has moved, its angle is taken anew from there.
        y = 1 + 1 / (1.7f - y);
        angle = angleOf(monster.GetPosX() - edge, monster.GetPosY() - y);
    }
    const platform::Point corner = GetGameView().Coordinate3DTo2D({edge, y, 0});
    const RECTF size = IconIn({}, kSigns, kMonsterArrow);
    const RECTF arrow = RectAt(corner.x, corner.y, size.Width(), size.Height());
    // The icon's angle is in degrees and runs the other way: 1.57 becomes 270.
    DrawIcon(arrow, kSigns, kMonsterArrow, {.angle = (kTurn - angle) * 360 / kTurn});
    DrawText("1", arrow, {.scale = 0.9f, .outline = kBlack});
}

}  // namespace

void RenderGoGoGo(ga::ui::Control& place)
{
    constexpr unsigned kBlink = 300, kBlinks = 3, kBurst = 3700;  // ms
    const CScene* scene = GetCurrentScene();
    // Steps of 300 ms in a round of 3700. The sign is lit in steps 1, 3 and 5, so from 300, 900
    // and 1500 ms, and then stays dark to the end of the round.
    const unsigned step = scene ? (GetCurTime() - scene->GetGoStart()) % kBurst / kBlink : 0;
    place.ShowWindow(scene && scene->InShowGoState() && step % 2 == 1 && step < 2 * kBlinks);
    if (place.IsVisible())
        DrawIcon(place.GetRect(), kSigns, kGoIcon);
}

void BossTip::Show(unsigned ms)
{
    m_dwBossTipStart = GetCurTime();
    m_dwBossTipTime = ms;
}

void BossTip::Draw(const RECTF& anchor)
{
    if (!m_dwBossTipStart)
        return;
    m_anim.Draw(Centre(anchor).x, Centre(anchor).y, 2);
    // Checked after drawing, so even a time of 0 shows the tip for one frame.
    if (GetCurTime() - *m_dwBossTipStart > m_dwBossTipTime)
        m_dwBossTipStart.reset();
}

void NewSkillMark::Set(unsigned controlId, unsigned anim)
{
    m_nNewSkillCtrlID = controlId;
    m_anim.Restart(anim);
}

void NewSkillMark::RenderOpenNewSkillAnim(const ga::ui::Dialog& page)
{
    // An id of 0 means that no skill is marked; a control that the page lacks is passed over
    // without clearing the mark.
    const ga::ui::Control* control = m_nNewSkillCtrlID != 0 ? page.GetControl(m_nNewSkillCtrlID) : nullptr;
    if (!control)
        return;
    const RECTF& rect = control->GetRect();
    m_anim.DrawAround(RectAt(rect.left, rect.top, rect.Width(), rect.Width()), 0.88f * rect.Width() / 90);
}

void FlyInGoods::Add(std::string_view key)
{
    if (GetGoodsTable() && !key.empty())
        m_listFlyGoods.push_back({GetGoodsInfo(key), GetCurTime()});
}

// It moves by frames, not by time.
void FlyInGoods::Draw(const RECTF& anchor)
{
    for (auto flying = m_listFlyGoods.begin(); flying != m_listFlyGoods.end(); ++flying) {
        auto& [goods, start, lift, size, alpha, rotation] = *flying;
        if (alpha <= 0) {
            // The names bound above refer into the erased entry, so the loop can't go on; goods
            // behind it miss this one frame.
            m_listFlyGoods.erase(flying);
            return;
        }
        const RECTF face = Grow(RectAt(anchor.left, anchor.top + static_cast<float>(lift), 100, 100),
                                static_cast<float>(size));
        const ga::ui::IconLook look{.colour = WithAlpha(kWhite, static_cast<unsigned>(alpha)),
                                    .angle = static_cast<float>(rotation)};
        DrawIcon({face.left, face.right + 5, face.top, face.bottom + 5}, 0, 83, look);
        // Qualities 0 to 4 take the icons 4 to 8 as background.
        if (goods.hasBackground && goods.quality >= 0 && goods.quality <= 4)
            DrawIcon(face, 15, static_cast<unsigned>(4 + goods.quality), look);
        DrawIcon(face, goods.imageSet, goods.icon, look);
        if (GetCurTime() - start > 1500) {
            alpha = std::max(alpha - 8, 0);
            lift += 6;
        }
        size = std::max(size - 6, 0);
        rotation = std::max(rotation - 20, 0);
    }
}

void DrawCombo(const CPlayer& player, const RECTF& anchor)
{
    if (player.GetBatterNumber() <= 0)
        return;
    const float age = static_cast<float>(GetCurTime() - player.GetLastIncreaseBatterNumTime()) * 0.001f;
    // Grows to 0.3 within 0.2 seconds of the last increase, then drops to a steady 0.1. At 0.1
    // seconds it is 0.175, so a digit 40 high is drawn at 47.
    const float swell = age < 0.2f ? 2 * age - 2.5f * age * age : 0.1f;
    const float y = std::trunc(anchor.top), height = std::trunc(anchor.Height());
    DrawIcon(RectAt(std::trunc(anchor.left) - 90, y - 50, 2 * std::trunc(anchor.Width()), 2 * height), kSigns,
             kComboLabel);
    float x = std::trunc(anchor.left - height / 2 - 50);
    // Goes leftwards from the last digit: 125 is drawn as 5, 2, 1. The step ignores the swell, so
    // the digits keep their places while they grow.
    for (int rest = player.GetBatterNumber(); rest > 0; rest /= 10) {
        DrawIcon(RectAt(x, y, height * (1 + swell), height * (1 + swell)), kSigns,
                 static_cast<unsigned>(rest % 10));
        x = std::trunc(x - 0.9f * height);
    }
}

void DrawMonsterArrows(const CPlayer& player)
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    for (const uint32_t id : scene->m_waves.m_stageMonsters) {
        // An id for which the scene finds no monster is skipped, and so is a monster already in
        // view.
        if (const CMonster* monster = scene->GetMonsterByID(id);
            monster && !player.checkShapeInViewPoint(*monster))
            drawArrowTo(*monster, player);
    }
}
