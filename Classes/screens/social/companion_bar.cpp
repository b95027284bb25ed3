/*
 * Shows a companion in a run of controls whose ids are `first` plus a Part, so their order must
 * match that enum. TellOfCompanion writes the texts into the controls and has to be called again
 * when a value changes; DrawCompanion reads the player afresh at each call and paints the pictures
 * and bars. Neither keeps anything between calls.
 */
#include "Classes/screens/social/companion_bar.h"

#include <algorithm>

#include "Classes/screens/kit/clip.h"
#include "Classes/screens/kit/motion.h"
#include "Classes/screens/kit/page.h"
#include "Classes/screens/social/chat_line.h"
#include "Classes/session/data/occupations.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

// From its first control.
enum Part { FRAME, HEAD, ORB, NAME, HEALTH, MANA };

constexpr float kOrbSize = 70;

// Beside what a rounding server may say.
int within(int value, int most)
{
    // 1200 of 1000 gives 1000. A negative maximum counts as 0 here, since std::clamp must not get
    // an upper bound below the lower one.
    return std::clamp(value, 0, std::max(most, 0));
}

}  // namespace

void TellOfCompanion(Page& page, unsigned first, const CPlayer* player)
{
    // Empties the texts, or those of the last companion would stay.
    if (!player) {
        for (const Part part : {NAME, HEALTH, MANA})
            page.SetText(first + part, "");
        return;
    }
    const auto tell = [&](Part part, int value, int most) {
        page.SetText(first + part, formatText("%d|%d", within(value, most), most));
    };
    page.SetText(first + NAME, MakePlain(player->GetName()));
    tell(HEALTH, static_cast<int>(player->GetHP()), static_cast<int>(player->GetMaxHP()));
    tell(MANA, static_cast<int>(player->GetMP()), static_cast<int>(player->GetMaxMP()));
}

void DrawCompanion(Page& page, unsigned first, const CPlayer& player)
{
    const tagNewRoleInfo& info = GetModelInfo(player.GetOcupation());
    if (info.occupation == 0)
        return;
    const auto rectOf = [&](Part part) { return page.RectOf(first + part); };
    const auto health = static_cast<int>(player.GetHP()), mana = static_cast<int>(player.GetMP());
    const float healthPart = std::clamp(Ratio(health, player.GetMaxHP(), 0), 0.0f, 1.0f);
    const float manaPart = std::clamp(Ratio(mana, player.GetMaxMP(), 0), 0.0f, 1.0f);
    const bool isDead = player.GetHP() == 0;

    DrawIcon(rectOf(FRAME), 13, 7);
    const RECTF head = rectOf(HEAD);
    // Left and right are swapped to mirror the head.
    DrawIcon({head.right, head.left, head.top, head.bottom}, info.circleHead.imageSet, info.circleHead.icon,
             isDead ? 0x80FFFFFF : kWhite, isDead);
    if (health > 0) {
        const RECTF orb = RectAt(rectOf(ORB).left, rectOf(ORB).top, kOrbSize, kOrbSize);
        // The orb is drawn at full size and cut off at the health level, so it isn't squeezed: a
        // quarter of the health shows 17.5 of its 70. The clip ends with this block and leaves the
        // bars alone.
        const Clip level({orb.left, orb.right, orb.top, orb.top + healthPart * kOrbSize});
        DrawIcon(orb, 13, 8);
    }
    for (const Part part : {NAME, HEALTH, MANA})
        DrawIcon(rectOf(part), 108, 20);
    DrawBar(Grow(rectOf(HEALTH), -2), healthPart, 0, 127);
    DrawBar(Grow(rectOf(MANA), -2), manaPart, 0, 23);
}
