/*
 * Stacks an actor's name, rank, guild, titles and health bar above his head. A single pen starts
 * at the foot point and each part moves it up by its own height, so the order of the calls is the
 * order on the screen, and a part that is left out leaves no gap. DisplayNames picks the parts by
 * the kind of shape. Texts and icon numbers that are costly to look up sit in the caller's
 * PlateCache and are renewed when the player's values differ from it.
 */
#include "Classes/world/actor/overlay/name_plate.h"

#include <algorithm>

#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/ui/icons.h"

using overlay::Icon;

namespace {

constexpr int kLevelText = 72;
// A monster with the main player's id plus this stands for him.
constexpr uint32_t kOwnMonsterOffset = 200000;

unsigned nameColour(const CPlayer& player)
{
    if (player.IsMainPlayer())
        return 0xFF10E600;
    // Friends stand out only where camps count; elsewhere other players share one colour.
    return ShowsCamps() && IsOnMainPlayersSide(player) ? 0xFF0096FF : 0xFFE6DDD4;
}

int fillIcon(const CShape& shape)
{
    const CPlayer* self = GetMainPlayer();
    // With a main player of id 5, the monster with id 200005 gets the same fill as he does.
    const bool isOwnMonster =
        self && shape.GetType() == kTypeMonster && shape.GetID() == self->GetID() + kOwnMonsterOffset;
    return shape.IsMainPlayer() || isOwnMonster ? 127 : IsOnMainPlayersSide(shape) ? 23 : 22;
}

}  // namespace

bool ShowsCamps()
{
    const CScene* scene = GetCurrentScene();
    // Without a scene the answer is no.
    return scene && scene->GetIsFightMap() == 1;
}

NamePlate::NamePlate(POINTF foot) : m_font(overlay::Font()), m_pen(foot) {}

void NamePlate::DisplayNames(CShape& shape, PlateCache& cache)
{
    // The private methods below use the font unchecked and rely on this test. Titles and the
    // health bar need icons alone and have no such test.
    if (!m_font)
        return;
    if (const CMonster* monster = shape.AsMonster()) {
        // The name comes first because it moves the pen; the hint then starts above it, and the
        // offer is placed relative to the new height.
        monster->IsMine() ? DisplayMonster_MineName(*monster) : DisplayMonster_Name(*monster);
        overlay::DrawPickUpHint(m_pen, monster->GetOrigname());
        drawTalkOffer(*monster);
    } else if (const CPlayer* player = shape.AsPlayer()) {
        DisplayPlayerName(*player, cache);
        DisplayPlayerOCCName(*player, cache);
        DisplayPlayerUnionName(*player);
    } else {
        DisplayShapeName(shape);
    }
}

void NamePlate::DisplayShapeName(const CShape& shape)
{
    overlay::DrawCentred(*m_font, m_pen, shape.GetName(), overlay::kGold);
    m_pen.y += m_font->GetFontSize();
}

void NamePlate::DisplayMonster_Name(const CMonster& monster)
{
    overlay::DrawCentred(*m_font, m_pen, monster.GetName(), monster.GetNameColor(), monster.GetNameScale());
    m_pen.y += m_font->GetFontSize() * monster.GetNameScale();
}

void NamePlate::DisplayMonster_MineName(const CMonster& mine)
{
    constexpr float kScale = 0.8f;
    // The text hangs 100 units below the pen, yet the pen still moves up, so whatever follows
    // keeps its distance.
    overlay::DrawCentred(*m_font, {m_pen.x, m_pen.y - 100}, mine.GetName(), overlay::kGold, kScale);
    m_pen.y += m_font->GetFontSize() * kScale;
}

void NamePlate::drawTalkOffer(const CMonster& npc) const
{
    constexpr POINTF kSize{101, 44};
    const CPlayer* self = GetMainPlayer();
    // The test for a main player must stay ahead of the distance, which dereferences him.
    const bool isNear = npc.GetMonsterType() == TYPE_MONSTER_NPC && npc.GetShowOutLine() && !npc.IsMine() &&
                        self && npc.Distance(*self) <= 1.5f;
    if (!isNear || IsTalking() || GetWorldUi().IsTalkingToNpc())
        return;
    // Goes back down one line to sit beside the name, with the right edge on the centre line. The
    // pen stays put, so the offer takes no room in the stack.
    const float lower = m_pen.y - m_font->GetFontSize();
    ga::ui::DrawIcon({m_pen.x - kSize.x, m_pen.x, lower, lower + kSize.y}, 0, 194,
                     {.flipX = true, .flipY = true});
}

void NamePlate::DisplayPlayerName(const CPlayer& player, PlateCache& cache)
{
    constexpr float kLevelScale = 0.8f;
    if (cache.level != player.GetLevel()) {
        cache.level = player.GetLevel();
        cache.levelText = ga::language::formatText(kLevelText, cache.level);
    }
    if (cache.vipLevel != player.GetVipLevel()) {
        cache.vipLevel = player.GetVipLevel();
        cache.vipSet = GetVipImagesetId(cache.vipLevel);
        cache.vipIcon = GetVipIconId(cache.vipLevel);
    }
    const Icon badge{cache.vipSet, cache.vipIcon};
    // A level below 1 or a negative set or icon means no badge, and its width then counts as 0.
    const bool hasBadge = cache.vipLevel >= 1 && badge.set >= 0 && badge.number >= 0;
    const POINTF badgeSize = hasBadge ? badge.size() : POINTF{};
    const float levelWidth = m_font->GetWidthFromString(cache.levelText) * kLevelScale;
    const float nameWidth = m_font->GetWidthFromString(player.GetName());

    // Level, name and badge are centred as one row. With widths of 30, 80 and 20 it starts 65 left
    // of the pen, the name 35 left and the badge 45 right of it.
    const float x = m_pen.x - (levelWidth + nameWidth + badgeSize.x) / 2;
    const unsigned colour = nameColour(player);
    overlay::DrawText(*m_font, {x, m_pen.y}, cache.levelText, colour, kLevelScale);
    overlay::DrawText(*m_font, {x + levelWidth, m_pen.y}, player.GetName(), colour);
    if (hasBadge)
        badge.draw({x + levelWidth + nameWidth, m_pen.y + 2}, badgeSize);
    m_pen.y += m_font->GetFontSize();
}

void NamePlate::DisplayPlayerOCCName(const CPlayer& player, PlateCache& cache)
{
    // Both values feed the rank's name, so a change in either one renews it.
    if (cache.rank != player.GetProQuealif() || cache.occupation != static_cast<int>(player.GetOcupation())) {
        cache.rank = player.GetProQuealif();
        cache.occupation = static_cast<int>(player.GetOcupation());
        // A rank of 0 or less leaves the name empty, and the line is then dropped without taking
        // height.
        cache.rankName = cache.rank > 0 ? player.GetFinalOccName() : "";
    }
    if (cache.rankName.empty())
        return;
    overlay::DrawCentred(*m_font, m_pen, cache.rankName, overlay::kGold);
    m_pen.y += m_font->GetFontSize();
}

void NamePlate::DisplayPlayerUnionName(const CPlayer& player)
{
    constexpr float kScale = 0.9f;
    constexpr unsigned kUpper = 0xFFFFF136;
    constexpr unsigned kLower = 0xFFFFB936;
    const stUnionPlayerInfo& guild = player.m_union;
    const std::string_view name = guild.m_szUnionName;
    // Guilds are hidden wherever camps are shown.
    if (name.empty() || guild.m_nUnionID <= 0 || ShowsCamps())
        return;
    Icon badge;
    const bool hasBadge = GetWorldUi().GetUnionBadge(guild.m_nUnionLogo, badge.set, badge.number);
    const POINTF badgeSize = hasBadge ? badge.size() : POINTF{};
    // This is where the text begins, with the badge to its left and the pair centred. A badge of
    // 20 and a name of 80 put the text 30 left of the pen and the badge 50 left, ending 50 right.
    const float x = m_pen.x + (badgeSize.x - m_font->GetWidthFromString(name) * kScale) / 2;
    if (hasBadge)
        badge.draw({x - badgeSize.x, m_pen.y}, badgeSize);

    m_font->BeginRenderText();
    // Four black copies, each a unit off, form the edge. They have to come before the coloured
    // text or they would cover it.
    for (const POINTF offset : {POINTF{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
        m_font->RenderText(x + offset.x, m_pen.y + offset.y, name, overlay::kBlack, kScale);
    m_font->RenderText(x, m_pen.y, name, kUpper, kUpper, kLower, kLower, kScale);
    m_font->EndRenderText();
    m_pen.y += m_font->GetFontSize() * kScale;
}

void NamePlate::DisplayPlayerTitle(CPlayer& player)
{
    for (const auto& [origname, worn] : *player.GetShowTitle()) {
        const tagTitleInfo* title = GetTitleInfoByTitleOriname(origname);
        // Unknown titles and those without a name to show are passed over without a gap.
        if (!title || title->showName.empty())
            continue;
        const Icon icon{title->imageSet, title->icon};
        const POINTF size = icon.size(0.8f);
        icon.draw({m_pen.x - size.x / 2, m_pen.y}, size);
        m_pen.y += size.y;
    }
}

void NamePlate::DisplayPlayerHpBar(CShape& shape)
{
    constexpr Icon kFrame{0, 4};
    constexpr POINTF kFrameSize{97, 21};
    constexpr POINTF kFillSize{69, 10};
    constexpr POINTF kFillInset{14, 7};
    const CMonster* monster = shape.AsMonster();
    // Monsters other than bosses get a bar of half the height; the fill's inset is scaled with it
    // so that it stays inside the frame.
    const float height = monster && !monster->IsBoss() ? 0.5f : 1;
    // Health above the maximum counts as full, and so does 0 of 0, which avoids dividing by zero.
    // At 30 of 120 the share is 0.25 and the fill is 17.25 wide.
    const float share = shape.GetHP() >= shape.GetMaxHP()
                            ? 1
                            : static_cast<float>(shape.GetHP()) / static_cast<float>(shape.GetMaxHP());
    const float left = m_pen.x - kFrame.size().x / 2;
    kFrame.draw({left, m_pen.y}, {kFrameSize.x, kFrameSize.y * height});
    Icon{0, fillIcon(shape)}.draw({left + kFillInset.x, m_pen.y + kFillInset.y * height},
                                  {kFillSize.x * share, kFillSize.y * height});
    // The full height is added for half bars too, so what follows sits equally high for all
    // shapes.
    m_pen.y += kFrameSize.y;
}
