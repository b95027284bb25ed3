/*
 * Read works out the sprite's rows now and with one more star, and the essence still lacking; Act
 * and Draw both rely on these numbers. Act either reports the limit, opens the page that sells
 * essence, or sends the training. Draw shows the same cases beforehand.
 */
#include "Classes/screens/sprites/star_tab.h"

#include <algorithm>

#include "Classes/net/records/sprites.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritemetrailbuypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "ga/language/language.h"

namespace {

enum Id { FIRST_STAR = 40015, STAR_BAR = 40016, NEED = 40017 };

enum Text {
    kAddStar = 31227,
    kNeeds = 31246,
    kNoMoreStars = 31250,
    kHasStar = 31325,
    kIsAtLimit = 31327,
};

constexpr unsigned kEssenceIcon = 136;

}  // namespace

StarTab::StarTab(CSpriteAttributePage& page)
    : TrainingTab(page, {.firstControl = 40000,
                         .lastControl = 40025,
                         .shared = {11000, 11001},
                         .title = 41012,
                         .banner = 41007,
                         .action = kAddStar})
{
}

void StarTab::Read(CSpirit& sprite)
{
    m_now = ReadSpriteRows(sprite, SPRITE_POS_READY);
    m_then = ReadSpriteRows(sprite, SPRITE_POS_READY, {.stars = 1});
    // With 100 needed and 30 gathered, 70 remain. More experience than needed gives 0, not a
    // negative amount.
    m_need = std::max(sprite.GetUpStarNeedExp() - sprite.m_starExp, 0);
}

// The experience is ignored, as the message is the same for any amount.
void StarTab::ShowResult(int)
{
    Tell(kHasStar);
}

void StarTab::Act(CSpirit& sprite)
{
    // Checked before the essence, so that a sprite with all its stars never leads to a purchase.
    if (sprite.m_star >= sprite.GetMaxStarLimit(true)) {
        TNotify(kNoMoreStars);
        return Tell(kIsAtLimit);
    }
    // std::cmp_less compares by value even if the two sides differ in signedness.
    if (std::cmp_less(Me().GetEssence(), m_need))
        return GetPage<CSpriteMetrailBuyPage>()->Open(sprite.m_type, SPRITE_PAGE_STARS, kSpriteEssence);
    if (!HasPausedToPay())
        return;
    LetNextTapCount(ButNoDoubleTap);
    // m_need goes out as the amount, so one request covers all that the star still takes.
    SendSpriteTraining(Cmd::tagMsgSpriteFeed::kAddStar, sprite.m_type, {}, m_need);
}

void StarTab::Draw(CSpirit& sprite)
{
    const int limit = sprite.GetMaxStarLimit(true);
    const bool canGrow = sprite.m_star < limit;
    DrawSprite(sprite);
    DrawSpriteStars(sprite.m_star, At(kNow));
    DrawIcon(At(kArrow), 16, 6, kWhite, !canGrow);
    if (canGrow)
        DrawSpriteStars(sprite.m_star + 1, At(kThen));
    // At the limit a null stands for the second column, and DrawColumns then writes a text there.
    // The 1 must match the star added in Read.
    DrawColumns(sprite, m_now, canGrow ? &m_then : nullptr, 1);

    const RECTF& star = m_page.RectOf(FIRST_STAR);
    DrawStars(star, star.Width() + 2, sprite.m_star, limit);
    DrawSpriteProgress(m_page.RectOf(STAR_BAR), sprite, sprite.m_starExp, sprite.GetUpStarNeedExp());
    // The same comparison as in Act, so the shortfall colour appears just when a tap would open
    // the purchase.
    const bool isShort = std::cmp_less(Me().GetEssence(), m_need);
    const std::string need = std::to_string(m_need);
    DrawRun({{.text = ga::language::GetStringByID(kNeeds), .colour = kBlueText},
             {.icon = kEssenceIcon, .scale = 0.7f},
             {.text = need, .colour = isShort ? kShortfall : 0xFF23AFB4}},
            m_page.RectOf(NEED), {.scale = 0.9f, .align = Align::Left});
    DrawResults();
}
