/*
 * Fills and draws the page of the first recharge's gift. InitData does the work once: it reads the
 * gifts, works out how much better the gift is than the weapon the player has, and wraps the long
 * texts. The drawing methods only show those results, so a change of weapon or text appears after
 * the next InitData.
 */
#include "Classes/screens/shop/shouchongpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::GetStringByID;

namespace {

// The pairs take two ids, 1019 and 1020, so 1020 isn't free.
enum Id {
    PREVIEW = 1005,
    PRAISE = 1006,
    TOGGLE = 1011,
    ATTACK_LABEL = 1014,
    POWER_LABEL = 1015,
    GIFTS_LABEL = 1016,
    EMBLEM = 1017,
    CONDITION = 1018,
    FIRST_PAIR = 1019,
    RULES = 1021,
    LAST_LABEL = 1022,
};

enum Text {
    kPraise = 180413,
    kAlone = 180427,
    kWorn = 180428,
    kPerfect = 180461,
    kPower = 180482,
    kAttack = 180483,
    kFirstOfPairs = 180571,  // two, and then what stands behind each
    kRules = 180670,
    kGiftAttack = 185018,
    kGiftPower = 185019,
};

constexpr Dress kDress[] = {
    dress::Icon(1002, 14, 0).Over(),
    dress::Icon(1003, 14, 2).Over(),
    dress::Text(ATTACK_LABEL, 180442, kGiftBlue).Over(),
    dress::Text(POWER_LABEL, 180443, kGiftBlue).Over(),
    dress::Text(GIFTS_LABEL, 180456, kGiftText).Over(),
    dress::Icon(EMBLEM, 10, 3).Over(),
    dress::Text(CONDITION, 180570, kGiftText).Over(),
    dress::Text(LAST_LABEL, 180671, kGiftText).Over(),
};

}  // namespace

void CShouchongPage::Build()
{
    Furnish({.hint = 180414, .guide = "shouchonglibao_tuijian_guide"});
    Wear(kDress);
    OnClick(TOGGLE, kCloseSound, [this] { m_preview.Toggle(); });
}

bool CShouchongPage::InitData()
{
    const zConfigTable* table = GetShouChongRewardTable();
    // Returns before anything is changed, so the earlier figures and texts stay.
    if (!table)
        return false;
    ReadGifts(*table, false);
    const CGoods* weapon = Me().GetWeapon(true);
    // The gift's figure is the number found in its text, so editing that text changes the gain.
    // With 900 in the text, a weapon of 650 leaves 250, no weapon leaves 900, and a weapon of 1000
    // gives -100.
    const auto gain = [&](int gift, EGoodProperty property) {
        return NumberInText(gift) - (weapon ? int64_t{weapon->getEGP(property)} : 0);
    };
    m_moreAttack = gain(kGiftAttack, EGP_TOTAL_ATTACK);
    m_morePower = gain(kGiftPower, EGP_GOODS_POWER);
    // Wraps to the control's width in the style kGiftText; the lines are later drawn in that same
    // style, apart from the alignment, so they fit.
    const auto wrap = [this](int text, unsigned control) {
        std::vector<std::string> lines;
        WrapText(GetStringByID(text), RectOf(control).Width(), kGiftText, lines);
        return lines;
    };
    m_praise = wrap(kPraise, PRAISE);
    m_rules = wrap(kRules, RULES);
    m_preview.Reset();
    return true;
}

void CShouchongPage::DrawUnder()
{
    // The backdrop has to come first, or it would cover the weapon.
    DrawBackdrop();
    m_preview.DrawWeapon(RectOf(PREVIEW));
    m_preview.Turn();
}

void CShouchongPage::DrawOver()
{
    DrawGains(
        {{kPower, m_morePower, kGiftPurple, kGiftPurple}, {kAttack, m_moreAttack, kGiftText, kGiftGreen}});
    DrawTitle(GetStringByID(kPerfect) + GetGiftName());
    TextStyle centred = kGiftText;
    centred.align = Align::Centre;
    DrawGiftLines(m_praise, RectOf(PRAISE), centred);
    DrawGiftLines(m_rules, RectOf(RULES), centred);
    // Row 0 pairs text 180571 with 180573, row 1 pairs 180572 with 180574, so the four ids must
    // stay together.
    for (const int row : {0, 1})
        DrawPair(GetStringByID(kFirstOfPairs + row), kGiftText, GetStringByID(kFirstOfPairs + 2 + row),
                 kGiftBlue.Scaled(0.9f), RectOf(FIRST_PAIR + row));
    DrawGifts();
    DrawRechargeLight();
    DrawText(m_preview.IsWorn() ? kWorn : kAlone, RectOf(TOGGLE), {.colour = kGoldText});
}
