/*
 * Fills and draws what the bars at both sides of a bout have in common. begin comes first for a
 * fighter: it restores him, picks the portrait that drawBars needs and shows the page. After that
 * tell writes the numbers, and the draw methods read the fighter afresh at each call. The sides
 * differ by m_places, which is fixed at construction.
 */
#include "Classes/screens/modes/arena/fighter_bar_page.h"

#include "Classes/data/occupations.h"
#include "Classes/kit/buff_icons.h"
#include "Classes/kit/motion.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id { FRAME = 1000, NAME = 1001, PORTRAIT = 1002, HEALTH = 1003, BUFFS = 1007, POWER = 2000 };

enum Icon { kMana = 23, kOrnament = 59, kFrame = 90, kHealth = 95 };

constexpr int kBuffsInRow = 5;
constexpr float kBuffSize = 32, kBuffPitch = 38;
constexpr float kPowerWay = 110, kMirroredPowerWay = 260, kPowerRise = -15;

}  // namespace

void FighterBarPage::Build()
{
    MakeInert({POWER});
    // The control only marks the place where drawPower puts its digits.
    SetText(POWER, "");
}

void FighterBarPage::begin(CPlayer& fighter)
{
    SetText(NAME, formatText("%s LV.%d", fighter.GetName(), fighter.GetRoleLevel()));
    // Three quarters of the most, rounded down: 10 gives 7. The product is formed in 64 bits, as
    // three times a large value could overflow 32.
    fighter.SetNq(static_cast<uint32_t>(uint64_t{fighter.GetMaxNq()} * 3 / 4));
    fighter.SetHP(fighter.GetMaxHP());
    fighter.SetMP(fighter.GetMaxMP());
    // An unknown occupation leaves the portrait as it was; while its set is 0, drawBars draws
    // none.
    if (const tagNewRoleInfo& looks = GetModelInfo(fighter.GetOcupation()); looks.occupation != 0) {
        m_portraitSet = static_cast<unsigned>(looks.circleHead.imageSet);
        m_portrait = static_cast<unsigned>(looks.circleHead.icon);
    }
    ShowWindow(true);
}

void FighterBarPage::tell(const CPlayer& fighter, const Most& most)
{
    // The most comes from the caller, whereas the bars are measured by the fighter's own maximum.
    SetText(HEALTH, formatText("%d|%d", fighter.GetHP(), most.health));
    SetText(m_places.mana, formatText("%d|%d", fighter.GetMP(), most.mana));
}

void FighterBarPage::drawBars(const CPlayer& fighter)
{
    const bool isMirrored = m_places.isMirrored;
    const auto from = isMirrored ? Align::Left : Align::Right;
    const RECTF& frame = RectOf(FRAME);
    const RECTF& ornament = RectOf(m_places.ornament);
    DrawBar(RectOf(HEALTH), Ratio(fighter.GetHP(), fighter.GetMaxHP(), 0), 0, kHealth, from);
    DrawIcon(POINTF{frame.left, frame.top}, 0, kFrame, {.flipX = isMirrored});
    DrawIcon(POINTF{ornament.left, ornament.top}, 0, kOrnament, {.flipX = !isMirrored});
    RECTF mana = RectOf(m_places.mana);
    // A half-full bar 200 wide keeps 100, measured from its left edge if mirrored, else from its
    // right.
    const float filled = mana.Width() * Ratio(fighter.GetMP(), fighter.GetMaxMP(), 0);
    if (isMirrored)
        mana.right = mana.left + filled;
    else
        mana.left = mana.right - filled;
    DrawIcon(mana, 0, kMana, {.flipX = !isMirrored});
    const float x = isMirrored ? frame.left + kPowerWay : frame.right - kMirroredPowerWay;
    DrawIcon(POINTF{x, frame.top + kPowerRise}, 25, 69, {});
    if (m_portraitSet != 0)
        DrawIcon(RectOf(PORTRAIT), m_portraitSet, m_portrait, {.flipX = isMirrored});
}

void FighterBarPage::drawPower(const CPlayer& fighter)
{
    DrawDigits(int64_t{fighter.GetFightPowerValue()}, RectOf(POWER), {.step = 0.6f});
}

void FighterBarPage::drawBuffs(const CPlayer& fighter)
{
    const RECTF& first = RectOf(BUFFS);
    // The row stands above the control, with its lower edge on the control's top.
    DrawBuffs(fighter, RectAt(first.left, first.top - kBuffSize, kBuffSize, kBuffSize), kBuffPitch,
              kBuffsInRow);
}
