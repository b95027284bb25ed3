/*
 * Labels and draws a companion's bar on a page that passes in the ids of its controls, so the same
 * functions serve several bars. The texts stay in the controls until TellOfCompanion sets them
 * again, while head, orb and bars are drawn anew from the player's current values. DrawCompanion
 * adds frame and head, then leaves the rest to DrawCompanionHealth.
 */
#include "Classes/screens/social/partners/companion_bar.h"

#include <algorithm>

#include "Classes/data/occupations.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::math::saturate;

namespace {

constexpr float kOrbSize = 70;

}  // namespace

void ScaleCompanionTexts(Page& page, const CompanionBar& bar)
{
    page.Get<ga::ui::Control>(bar.name).SetTextScale(0.6f);
    for (const unsigned id : {bar.health, bar.mana})
        page.Get<ga::ui::Control>(id).SetTextScale(0.5f);
}

void TellOfCompanion(Page& page, const CompanionBar& bar, const CPlayer* player)
{
    const auto tell = [&](unsigned id, uint32_t value, uint32_t most) {
        // Values beyond int are cut to its maximum so that %d can't show them as negative, and 120
        // of 100 reads "100|100".
        const int whole = saturate<int>(most);
        page.SetText(id, player ? formatText("%d|%d", std::min(saturate<int>(value), whole), whole) : "");
    };
    page.SetText(bar.name, player ? MakePlain(player->GetName()) : "");
    tell(bar.health, player ? player->GetHP() : 0, player ? player->GetMaxHP() : 0);
    tell(bar.mana, player ? player->GetMP() : 0, player ? player->GetMaxMP() : 0);
}

void DrawCompanion(Page& page, const CompanionBar& bar, const CPlayer& player)
{
    const tagNewRoleInfo& info = GetModelInfo(player.GetOcupation());
    // Without a model for his occupation nothing is drawn, not even his health.
    if (info.occupation == 0)
        return;
    const bool isDead = player.GetHP() == 0;
    DrawIcon(page.RectOf(bar.frame), 13, 7);
    const RECTF& head = page.RectOf(bar.head);
    // Left and right are swapped to mirror the head; a dead one is half transparent.
    DrawIcon({head.right, head.left, head.top, head.bottom}, info.circleHead.imageSet, info.circleHead.icon,
             isDead ? 0x80FFFFFF : kWhite, isDead);
    DrawCompanionHealth(page, bar, player);
}

void DrawCompanionHealth(Page& page, const CompanionBar& bar, const CPlayer& player)
{
    const float health = Ratio(player.GetHP(), player.GetMaxHP(), 0);
    if (health > 0) {
        const RECTF orb = RectAt(page.RectOf(bar.orb).left, page.RectOf(bar.orb).top, kOrbSize, kOrbSize);
        // Cuts the orb off at the height of his health, 35 of 70 units at one half. The clip ends
        // with this block, so the bars below are drawn whole.
        const Clip level({orb.left, orb.right, orb.top, orb.top + health * kOrbSize});
        DrawIcon(orb, 13, 8);
    }
    for (const unsigned id : {bar.name, bar.health, bar.mana})
        DrawIcon(page.RectOf(id), 108, 20);
    DrawBar(Grow(page.RectOf(bar.health), -2), health, 0, 127);
    DrawBar(Grow(page.RectOf(bar.mana), -2), Ratio(player.GetMP(), player.GetMaxMP(), 0), 0, 23);
}
