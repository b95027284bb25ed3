/*
 * Draws debugging aids for one actor, in two separate passes. DrawDebugBoxes works in world space
 * and outlines the hit rectangle, the valid strike boxes and the reach of a running skill as
 * coloured lines. DrawDebugLines projects a corner of the body to the screen and lists text there
 * through Lines, whose pen steps down with each entry. Both return early while their switches are
 * off, so they can be called for an actor unconditionally.
 */
#include "Classes/world/actor/overlay/debug_overlay.h"

#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/debug_switches.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/primitives.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

constexpr unsigned kGreen = 0xFF00FF00;
constexpr unsigned kRed = 0xFFFF0000;
constexpr unsigned kYellow = 0xFFFFFF00;

void outline(const ga::math::tagQuad& quad, float z, unsigned colour)
{
    // The first corner is repeated at the end, so the fourth pass of the loop closes the figure
    // without a special case.
    const kmVec2 corners[] = {quad.c0, quad.c1, quad.c2, quad.c3, quad.c0};
    for (int i = 0; i < 4; ++i) {
        const kmVec3 from{corners[i].x, corners[i].y, z};
        const kmVec3 to{corners[i + 1].x, corners[i + 1].y, z};
        ga::graphics::RenderLine(&from, &to, colour, true);
    }
}

void outline(const RECTF& rect, unsigned colour)
{
    // The corners go round the edge, since neighbours in this list are joined; another order would
    // draw diagonals.
    outline(
        {{rect.left, rect.top}, {rect.right, rect.top}, {rect.right, rect.bottom}, {rect.left, rect.bottom}},
        -20, colour);
}

void outlineSkill(const CShape& user, const tagSkillInfo& skill)
{
    // Other attack types have no outline here.
    if (skill.attackType != 0 && skill.attackType != 2 && skill.attackType != 3)
        return;
    // The distances are stored for an actor facing right and swap sides when he faces left, except
    // for type 3. At x 10 with left 1 and right 4, a direction of 0 gives the span 6 to 11 instead
    // of 9 to 14.
    const bool isMirrored = skill.attackType != 3 && user.GetDir() <= 0.001f;
    const float left = isMirrored ? skill.xRightDistance : skill.xLeftDistance;
    const float right = isMirrored ? skill.xLeftDistance : skill.xRightDistance;
    outline({user.GetPosX() - left, user.GetPosX() + right, user.GetPosY() - skill.yBottomDistance,
             user.GetPosY() + skill.yTopDistance},
            kRed);
}

// Lines of text, each below the one before.
struct Lines {
    void add(std::string_view text, unsigned colour = kGreen)
    {
        constexpr float kScale = 0.6f;
        // The pen moves before the text is drawn, so even the first line lies below the starting
        // point. With a font size of 20 each step is 12 units.
        pen.y -= kScale * font.GetFontSize();
        font.RenderText(pen.x, pen.y, text, colour, kScale);
    }

    ga::ui::TypeFont& font;
    POINTF pen;
};

void listModel(CShape& shape, Lines& lines)
{
    if (const CMonster* monster = shape.AsMonster())
        lines.add(formatText("ObjType:%d ObjID:%d MonsterIndex[%d] # [hardNum]=[%d]", shape.GetType(),
                             shape.GetID(), monster->GetOrigID(), shape.GetHardStraight()));
    else
        lines.add(formatText("ObjType:%d ObjID:%d # [hardNum]=[%d]", shape.GetType(), shape.GetID(),
                             shape.GetHardStraight()));
    lines.add(formatText("ModelFaceNum:%d", shape.GetFaceNum()));
    lines.add(shape.GetCurAction(), kYellow);
}

void listBattle(const CShape& shape, Lines& lines)
{
    lines.add(formatText("Attack:[%d]", shape.GetFinalAttack(true)));
    lines.add(formatText("Defense:[%d]", shape.GetFinalDefense(true)));
    lines.add(formatText("HP:[%d] MaxHP[%d]", shape.GetHP(), shape.GetFinalHP()));
    lines.add(formatText("ShanBi[%d] MingZhong:[%.2f]", shape.GetShanbi(), shape.GetMingZhongRate()));
    lines.add(formatText("BaoJI[%d] BaoJI:[%.2f]", shape.GetBaoji(), shape.GetBaojiRate()));
    lines.add(formatText("PosXY[%.2f,%.2f]", shape.GetPosX(), shape.GetPosY()));
    lines.add(formatText("Camp:%d", shape.GetShapeProperty()->m_nCamp));
    lines.add(formatText("AI_ALERT_RANGE: %.2f", shape.ActiveAi().alertRange), kRed);
    if (const CShape* aim = shape.GetAimShape())
        lines.add(formatText("AI_AIM_DISTANCE: %.2f", shape.Distance(*aim)), kRed);
    const ShapeRef first = shape.GetFirstEnemyRef();
    // The reference may no longer lead to an actor. The distance is then shown as 0, while the
    // type and id below still come from the reference itself.
    const CShape* enemy = first.find();
    lines.add(formatText("MonsterSpace:%.2f", enemy ? shape.Distance(*enemy) : 0));
    lines.add(formatText("FirstEnemy:%d %d", first.type, first.id));
}

}  // namespace

void DrawDebugBoxes(const CShape& shape)
{
    if (!g_bShowBox)
        return;
    outline(GetHitRect(shape), kGreen);
    for (const tagStrikeBox& box : shape.GetStrikeBoxes()) {
        if (box.isValid)
            outline(box.quad, -30, kGreen);
    }
    // The current skill is dereferenced only after the actor reports that one is running.
    if (shape.IsSkillRunning())
        outlineSkill(shape, *shape.GetCurSkill()->GetSkillInfo());
}

void DrawDebugLines(CShape& shape)
{
    ga::ui::TypeFont* font = g_showModelInfo || g_showBattleInfo ? overlay::Font() : nullptr;
    if (!font)
        return;
    const RECTF body = shape.GetShapeRect();
    // The lines hang from the body's left edge at its smaller y, because top is the low side of a
    // RECTF here.
    Lines lines{*font, GetGameView().Coordinate3DTo2D({body.left, body.top, 20})};
    font->BeginRenderText();
    // Model info wins when both switches are on. Lines::add doesn't open a text batch itself, so
    // both lists have to run between BeginRenderText and EndRenderText.
    g_showModelInfo ? listModel(shape, lines) : listBattle(shape, lines);
    font->EndRenderText();
}
