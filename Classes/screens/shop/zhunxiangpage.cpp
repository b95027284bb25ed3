/*
 * Draws a gift page for a recharge total: a sprite in the preview, what the gift's ring adds over
 * the present one, and the recharge still lacking. InitData works out the numbers and creates the
 * sprite, DrawUnder shows the sprite, and DrawOver shows the stored numbers. As these are not read
 * again while drawing, a change of ring or total appears after the next InitData.
 */
#include "Classes/screens/shop/zhunxiangpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/clip.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/format_text.h"

using ga::language::GetStringByID;

namespace {

enum Id { PREVIEW = 1005, PROGRESS = 1006, FIRST_PAIR = 1019 };

enum Text {
    kPower = 180482,
    kAttack = 180483,
    kTotal = 180673,
    kMissing = 180674,
    // The left texts come first and the right ones follow: row 0 pairs 180677 with 180679, row 1
    // pairs 180678 with 180680.
    kFirstOfPairs = 180677,  // two, and then what stands behind each
    kTitle = 180681,
    kAfterMissing = 180683,
    kRecovery = 180684,
    kGiftPower = 185020,
    kGiftRecovery = 185021,
    kGiftAttack = 185022,
    kNeededTotal = 185029,
};

constexpr int kSprite = 16;

constexpr Dress kDress[] = {
    dress::Icon(1002, 14, 19).Over(),
    dress::Icon(1003, 14, 20).Over(),
    dress::Text(1014, 180676, kGiftBlue).Over(),
    dress::Text(1015, 180675, {.colour = 0xFFFFF5DA, .scale = 0.9f, .foot = 0xFFFFA052}).Over(),
    dress::Text(1016, 180456, kGiftText).Over(),
    dress::Icon(1017, 10, 23).Over(),
    dress::Text(1018, 180570, kGiftText).Over(),
    dress::Text(1022, 180686, kGiftText).Over(),
};

}  // namespace

CZhunXiangPage::CZhunXiangPage() = default;
// Defined here, where CSpirit is complete: the header merely declares it, and the unique_ptr needs
// the full type to delete it.
CZhunXiangPage::~CZhunXiangPage() = default;

void CZhunXiangPage::Build()
{
    Furnish({.hint = 180682, .tipMode = 2});
    Wear(kDress);
}

bool CZhunXiangPage::InitData()
{
    const zConfigTable* table = GetZhunXiangRewardTable();
    if (!table)
        return false;
    ReadGifts(*table, true);
    const CGoods* ring = Me().GetRing(true);
    // The gift's value, read from a text, less that of the present ring: 5000 against 3200 gives
    // 1800. Without a ring the whole value counts, and a better ring makes the result negative.
    const auto gain = [&](int gift, EGoodProperty property) {
        return NumberInText(gift) - (ring ? int64_t{ring->getEGP(property)} : 0);
    };
    m_morePower = gain(kGiftPower, EGP_GOODS_POWER);
    m_moreAttack = gain(kGiftAttack, EGP_TOTAL_ATTACK);
    m_moreRecovery = gain(kGiftRecovery, EGP_TOTAL_HPRECOVER);
    m_total = GetTotalRecharge();
    // Stays at 0 once the total has been reached.
    m_missing = std::max(int64_t{NumberInText(kNeededTotal)} - m_total, int64_t{0});

    m_sprite = std::make_unique<CSpirit>();
    // A sprite that can't be created doesn't stop the page: m_sprite is left empty and DrawUnder
    // shows the backdrop alone.
    if (!m_sprite->Create(kSprite)) {
        m_sprite.reset();
        return true;
    }
    m_sprite->m_colour = 3;
    m_sprite->m_character = 4;
    return true;
}

void CZhunXiangPage::FreeModels()
{
    m_sprite.reset();
}

void CZhunXiangPage::DrawUnder()
{
    DrawBackdrop();
    if (!m_sprite)
        return;
    // Has to be a named object, so that the clip lasts until the sprite is drawn.
    const Clip clip(RectOf(PREVIEW), {}, 82);
    m_sprite->DisplayForWindows(RectOf(PREVIEW), 0, 1, 0, 0.5f, m_sprite->m_rotAngle, "s000", false, true);
}

void CZhunXiangPage::DrawOver()
{
    DrawGains({{kPower, m_morePower, kGiftPurple, kGiftPurple},
               {kAttack, m_moreAttack, kGiftText, kGiftGreen},
               {kRecovery, m_moreRecovery, kGiftText, kGiftGreen}});
    DrawTitle(GetStringByID(kTitle));
    constexpr float kLarger = 1.2f / 0.9f;
    const std::string total = std::to_string(m_total), missing = std::to_string(m_missing);
    DrawRun({{GetStringByID(kTotal)},
             {.text = total, .scale = kLarger, .colour = kGiftBlue.colour, .foot = kGiftBlue.foot},
             {GetStringByID(kMissing)},
             {.text = missing, .scale = kLarger, .colour = kGiftBlue.colour, .foot = kGiftBlue.foot},
             {GetStringByID(kAfterMissing)}},
            RectOf(PROGRESS), kGiftText.Aligned(Align::Centre));
    for (const int row : {0, 1})
        DrawPair(GetStringByID(kFirstOfPairs + row), kGiftText, GetStringByID(kFirstOfPairs + 2 + row),
                 kGiftBlue.Scaled(0.9f), RectOf(FIRST_PAIR + row));
    DrawGifts();
    DrawRechargeLight();
}
