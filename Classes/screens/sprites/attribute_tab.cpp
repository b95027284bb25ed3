#include "Classes/screens/sprites/attribute_tab.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    NAME = 20000,
    STYLE = 20002,
    FIGURE = 20003,
    BACKDROP = 20004,
    FIRST_STAR = 20005,
    PLACE = 20006,
    STAR_LABEL = 20007,
    LEVEL_LABEL = 20008,
    LEVEL = 20009,
    STAR_BAR = 20010,
    LEVEL_BAR = 20011,
    TABLE_TITLE = 20012,
    OUT_TITLE = 20013,
    READY_TITLE = 20014,
    FIRST_ROW = 20015,
    SECOND_ROW = 20016,  // gives the distance
};

enum Text {
    kChange = 31229,
    kStars = 31232,
    kLevel = 31233,
    kTableTitle = 31317,
    kOut = 31318,
    kReady = 31319,
    kDecompose = 31419,
    kFirstColour = 31278,
    kEssenceBack = 31421,
    kFoodBack = 31422,
};

constexpr unsigned kHere = 0xFFC0EFFF, kElsewhere = 0xFF848484;

// What comes back for a sprite, a line for each thing.
std::string describeRefund(CPlayer& player, const CSpirit& sprite)
{
    const SpriteRefund refund = RefundFor(
        {sprite.m_type, sprite.m_colour, sprite.m_star, sprite.m_level, sprite.m_starExp, sprite.m_levelExp});
    std::string name;
    unsigned colour = 0;
    sprite.GetName(name, colour, 0, false, false);
    const int word = sprite.m_colour >= 1 && sprite.m_colour <= 5 ? sprite.m_colour - 1 : 0;
    std::string text = formatText(kEssenceBack, GetStringByID(kFirstColour + word), name, refund.essence);
    int rest = refund.experience;
    for (int food = static_cast<int>(kSpriteFoods.size()); food > 0; --food) {
        const int each = player.ExcuteScriptFunction("c_check_jlkladdexp", food);
        if (each <= 0 || rest < each)
            continue;
        const GoodsInfo& goods = GetGoodsInfo(kSpriteFoods[food - 1]);
        const std::string tag = formatText("#%06x", GetGoodNameColorByPinzhi(goods.quality) & 0xFFFFFF);
        text += "\n" + formatText(kFoodBack, rest / each, tag, goods.GetName());
        rest %= each;
    }
    return text;
}

}  // namespace

AttributeTab::AttributeTab(CSpriteAttributePage& page)
    : SpriteTab(page, {.firstControl = 20000,
                       .lastControl = 20023,
                       .shared = {11000, 11001},
                       .title = 41010,
                       .banner = 41005,
                       .action = kChange})
{
}

void AttributeTab::Read(CSpirit& sprite)
{
    m_out = ReadSpriteRows(sprite, SPRITE_POS_OUT);
    m_ready = ReadSpriteRows(sprite, SPRITE_POS_READY);
    const bool isAtRest = sprite.m_posType == SPRITE_POS_FREE;
    if (m_page.GetOpener() == SPRITE_PAGE_HOUSE) {
        m_page.SetText(CSpriteAttributePage::kAction, GetStringByID(kDecompose));
        m_page.Enable(CSpriteAttributePage::kAction, isAtRest);
    } else if (isAtRest) {
        m_page.Show(CSpriteAttributePage::kAction, false);
    }
}

void AttributeTab::Act(CSpirit& sprite)
{
    if (m_page.GetOpener() != SPRITE_PAGE_HOUSE)
        m_page.OpenHouseFor(sprite.m_state);
    else if (sprite.m_posType == SPRITE_POS_FREE)
        decompose(sprite);
}

void AttributeTab::decompose(const CSpirit& sprite)
{
    if (!GetSpriteBaseData() || !GetSpriteConfigData() || !GetSpriteUpData())
        return;
    Ask(describeRefund(Me(), sprite), [this, type = sprite.m_type] {
        if (CPlayer* owner = GetMainPlayer()) {
            owner->ExcuteScriptFunction("s_sprite_sell", type);
            m_page.Close();
        }
    });
}

void AttributeTab::Draw(CSpirit& sprite)
{
    m_backdrop.Draw(m_page.RectOf(BACKDROP), sprite.m_colour);
    DrawPortrait(m_page, sprite, {.model = FIGURE, .style = STYLE, .place = PLACE, .name = NAME});
    drawGrowth(sprite);
    drawRows(sprite);
}

void AttributeTab::drawGrowth(const CSpirit& sprite) const
{
    const TextStyle label = {.colour = kBlueText, .scale = 0.9f, .align = Align::Left};
    DrawText(kStars, m_page.RectOf(STAR_LABEL), label);
    DrawText(kLevel, m_page.RectOf(LEVEL_LABEL), label);
    DrawText(formatText("%d/%d", sprite.m_level, sprite.GetMaxLevelLimit()), m_page.RectOf(LEVEL), label);
    const RECTF& star = m_page.RectOf(FIRST_STAR);
    DrawStars(star, star.Width() + 2, sprite.m_star, sprite.GetMaxStarLimit(true));
    DrawSpriteProgress(m_page.RectOf(STAR_BAR), sprite, sprite.m_starExp, sprite.GetUpStarNeedExp());
    DrawSpriteProgress(m_page.RectOf(LEVEL_BAR), sprite, sprite.m_levelExp, sprite.GetUpLevelNeedExp());
}

void AttributeTab::drawRows(const CSpirit& sprite) const
{
    const auto titleColour = [&](CSpirit::Place place) {
        return sprite.m_posType == place ? kHere : kElsewhere;
    };
    DrawText(kTableTitle, m_page.RectOf(TABLE_TITLE), {.colour = kGoldText, .align = Align::Left});
    const RECTF &out = m_page.RectOf(OUT_TITLE), &ready = m_page.RectOf(READY_TITLE);
    DrawText(kOut, out, {.colour = titleColour(SPRITE_POS_OUT), .align = Align::Left});
    DrawText(kReady, ready, {.colour = titleColour(SPRITE_POS_READY), .align = Align::Left});

    const float pitch = m_page.RectOf(FIRST_ROW).top - m_page.RectOf(SECOND_ROW).top;
    RECTF place = m_page.RectOf(FIRST_ROW);
    for (size_t row = 0; row < m_out.size() && row < m_ready.size(); ++row) {
        if (row % 2 == 0)
            DrawIcon(place, 0, 68);
        const bool isReached = IsReached(m_out[row], sprite);
        DrawRowName(m_out[row], isReached, Moved(place, 10, 0));
        DrawRowValue(m_out[row], isReached && sprite.m_posType == SPRITE_POS_OUT,
                     {out.left, out.right, place.top, place.bottom});
        DrawRowValue(m_ready[row], isReached && sprite.m_posType == SPRITE_POS_READY,
                     {ready.left, ready.right, place.top, place.bottom});
        place = Moved(place, 0, -pitch);
    }
}
