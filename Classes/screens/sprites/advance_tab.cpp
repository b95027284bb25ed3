/*
 * Shows what a sprite becomes in its next colour and what that costs, and asks the server for the
 * step. Read gathers what the other methods build on: whether the colour is the last, the sprite's
 * rows, the cost, and a preview sprite one colour on. Draw and Act rely on these, so Read has to
 * run before them and again when the sprite has changed. Stars, levels and the amounts in the bags
 * are looked up afresh each time, so Act tests the present ones.
 */
#include "Classes/screens/sprites/advance_tab.h"

#include <algorithm>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/sprites.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    BADGE = 5100,
    DIGIT = 5101,
    FIRST_COST = 5102,
    NEXT_BADGE = 5200,
    NEXT_DIGIT = 5201,
    SECOND_COST = 5202,  // gives the distance
    LEVEL = 50009,
    FIRST_STAR = 50015,
    NEXT_NAME = 50016,
    NEXT_LEVEL = 50025,
    NEXT_STAR = 50031,
    SOURCE = 50032,
    COST = 50033,
};

enum Text {
    kAdvance = 31228,
    kLevel = 31233,
    kFull = 31244,
    kHasAll = 31246,
    kLacksSome = 31248,
    kIsLastColour = 31249,
    kNeedsLevels = 31271,
    kNeedsStars = 31272,
    kNotYet = 31283,
    kNoStepText = 31320,
    kShortOfGoods = 31324,
    kHasAdvanced = 31328,
    kIsAtLimit = 31329,
    kStone = 160091,
    kMaterial = 160092,
};

constexpr unsigned kStoneIcon = 19;
constexpr Pulse kPulse = {.low = 50, .high = 255, .length = 410};

bool hasAllStars(const CSpirit& sprite)
{
    return sprite.m_star >= sprite.GetMaxStarLimit(true);
}

bool hasAllLevels(const CSpirit& sprite)
{
    return sprite.m_level >= sprite.GetMaxLevelLimit();
}

// The amount in the bags is asked for at each call, so goods gained or spent count at the next
// draw or click.
bool isCovered(const CSpriteData::tagBaseConsumeGoods& cost)
{
    return Me().GetGoodsAmountInBags(cost.goods) >= cost.count;
}

}  // namespace

AdvanceTab::AdvanceTab(CSpriteAttributePage& page)
    : TrainingTab(page, {.firstControl = 50000,
                         .lastControl = 50033,
                         .shared = {12000, 12001},
                         .title = 41004,
                         .banner = 41008,
                         .action = kAdvance})
{
    // The cost may be empty, as it is in the last colour, so its first entry is touched only when
    // there is one.
    m_page.OnClick(SOURCE, kNoSound, [this] {
        if (!m_cost.empty())
            ShowSource(m_cost.begin()->first);
    });
}

void AdvanceTab::Read(CSpirit& sprite)
{
    // Comes first because the cost and the preview both depend on it. The last colour has no next
    // step to look up, so m_cost stays empty and drawCost draws nothing.
    m_isLast = sprite.m_colour >= sprite.GetMaxColor();
    m_now = ReadSpriteRows(sprite, SPRITE_POS_READY);
    m_cost.clear();
    if (!m_isLast)
        m_cost = CSpriteData::GetInstance()->GetSpriteAdvanceConsume(sprite.m_colour).cost;
    preview(sprite);
    // A sprite that is ready leaves the action button alone. One that lacks stars or levels gets a
    // disabled button without text, and Draw writes kNotYet in its place; if the button kept its
    // text, the two would lie over each other.
    if (m_isLast) {
        m_page.SetText(CSpriteAttributePage::kAction, GetStringByID(kFull));
    } else if (!hasAllStars(sprite) || !hasAllLevels(sprite)) {
        m_page.SetText(CSpriteAttributePage::kAction, "");
        m_page.Enable(CSpriteAttributePage::kAction, false);
    }
}

// The next colour starts over: a sprite of colour 2 at level 40 is previewed as colour 3 at level
// 1 with one star. In the last colour the preview keeps the sprite's own colour, and Draw leaves
// its rows out.
void AdvanceTab::preview(const CSpirit& sprite)
{
    m_preview = std::make_unique<CSpirit>();
    m_preview->m_colour = sprite.m_colour + (m_isLast ? 0 : 1);
    m_preview->m_level = m_preview->m_star = 1;
    m_preview->m_character = sprite.m_character;
    m_preview->m_posType = SPRITE_POS_READY;
    // Create is handed only the type, so the other values are set before it, and the rows are read
    // after it.
    m_preview->Create(sprite.m_type);
    m_then = ReadSpriteRows(*m_preview, SPRITE_POS_READY);
}

// The number passed in isn't used; a step in colour has only its success to tell.
void AdvanceTab::ShowResult(int)
{
    Tell(kHasAdvanced);
}

// Stops at the first thing that stands in the way, in the order colour, stars, levels, goods, and
// tells of that one alone. HasPausedToPay is asked last, when nothing else is lacking.
void AdvanceTab::Act(CSpirit& sprite)
{
    if (m_isLast) {
        TNotify(kIsLastColour);
        return Tell(kIsAtLimit);
    }
    if (!hasAllStars(sprite))
        return TNotify(kNeedsStars);
    if (!hasAllLevels(sprite))
        return TNotify(kNeedsLevels);
    std::vector<SpriteGoods> goods;
    for (const auto& [key, cost] : m_cost) {
        // The first goods that fall short end the attempt: their source is shown, and the list
        // gathered so far is dropped, so no request goes out with part of the cost.
        if (!isCovered(cost)) {
            ShowSource(key);
            return Tell(kShortOfGoods);
        }
        goods.push_back({key, cost.count});
    }
    if (HasPausedToPay())
        SendSpriteTraining(Cmd::tagMsgSpriteFeed::kAdvance, sprite.m_type, goods);
}

// Drawing

void AdvanceTab::Draw(CSpirit& sprite)
{
    const bool isReady = hasAllStars(sprite) && hasAllLevels(sprite);
    DrawSprite(sprite, m_isLast ? GetStringByID(kFull) : "");
    drawNeeds(sprite);
    drawPreview();
    // The arrow moves once stars and levels are complete, whether or not the goods are there;
    // drawCost tells about those.
    if (isReady && !m_isLast)
        m_arrow.Draw(At(kArrow));
    else
        DrawIcon(At(kArrow), 16, 6, kWhite, true);
    // The null pointer stands for having no next colour to set beside the present one.
    DrawColumns(sprite, m_now, m_isLast ? nullptr : &m_then);
    drawCost();
    // Written over the button whose text Read has emptied, under the same condition as there.
    if (!isReady && !m_isLast)
        DrawText(kNotYet, m_page.RectOf(CSpriteAttributePage::kAction),
                 {.colour = kCovered, .scale = 1.2f, .outline = 0x4F000000});
    DrawResults();
}

// What it must have reached pulses while it hasn't.
void AdvanceTab::drawNeeds(const CSpirit& sprite)
{
    const bool lacksLevels = !m_isLast && !hasAllLevels(sprite);
    DrawText(formatText("%s%d", GetStringByID(kLevel), sprite.GetMaxLevelLimit()), m_page.RectOf(LEVEL),
             {.colour = lacksLevels ? kPulse.Tint(0xDF0000) : 0xFFD4C9AD, .align = Align::Left});
    const RECTF& star = m_page.RectOf(FIRST_STAR);
    const float pitch = star.Width() + 2;
    // Places beyond the sprite's own stars pulse: with 3 stars out of 5, three are white and two
    // pulse. In the last colour only the stars it has get a place, so none pulses.
    const int places = m_isLast ? sprite.m_star : sprite.GetMaxStarLimit(true);
    for (int i = 0; i < places; ++i)
        DrawIcon(Moved(star, pitch * static_cast<float>(i), 0), 0, 43,
                 i < sprite.m_star ? kWhite : kPulse.Tint(0xFF0000));
    DrawSpritePower(SpritePowerOf(sprite), m_page.RectOf(BADGE), m_page.RectOf(DIGIT));
}

void AdvanceTab::drawPreview()
{
    const RECTF &name = m_page.RectOf(NEXT_NAME), &level = m_page.RectOf(NEXT_LEVEL),
                &star = m_page.RectOf(NEXT_STAR);
    // In the last colour the preview is no step forward, so these three places say so and its
    // power isn't drawn.
    if (m_isLast) {
        for (const RECTF& place : {name, level, star})
            DrawText(kNoStepText, place, {.colour = kNoStep, .align = Align::Left});
        return;
    }
    std::string text;
    unsigned colour = 0;
    // GetName fills in both the text and its colour, so it has to run before the name is drawn.
    m_preview->GetName(text, colour, 0, false, false);
    DrawText(text, name, {.colour = colour, .align = Align::Left});
    DrawText(formatText("%s%d", GetStringByID(kLevel), m_preview->m_level), level,
             {.colour = 0xFFD4C9AD, .align = Align::Left});
    DrawStars(star, star.Width() + 2, m_preview->m_star, m_preview->GetMaxStarLimit(true));
    DrawSpritePower(m_preview->GetFightPower(0, SPRITE_POS_READY), m_page.RectOf(NEXT_BADGE),
                    m_page.RectOf(NEXT_DIGIT));
}

void AdvanceTab::drawCost() const
{
    if (m_cost.empty())
        return;
    // The distance between the first two cells places the later ones too, so the cost can have
    // more than two lines: with cells at 100 and 180, a third lies at 260.
    const float pitch = m_page.RectOf(SECOND_COST).left - m_page.RectOf(FIRST_COST).left;
    RECTF cell = m_page.RectOf(FIRST_COST);
    for (const auto& [key, cost] : m_cost) {
        const GoodsInfo& goods = GetGoodsInfo(key);
        DrawGoods(goods, cell);
        const float line = TextHeight({.scale = 0.7f});
        // This strip lies above the cell, one text line high, and the amounts go one line higher
        // still. With the cell's top at 200 and a line of 14, the caption runs from 186 to 200 and
        // the amounts from 172 to 186.
        const RECTF below = {cell.left, cell.right, cell.top - line, cell.top};
        DrawText(goods.icon == kStoneIcon ? kStone : kMaterial, below, {.colour = 0xFFCCC3BA, .scale = 0.7f});
        DrawText(formatText("%d/%d", Me().GetGoodsAmountInBags(key), cost.count), Moved(below, 0, -line),
                 {.colour = isCovered(cost) ? 0xFF00A600 : 0xFFDF0000, .scale = 0.8f});
        cell = Moved(cell, pitch, 0);
    }
    // An empty cost would count as complete here, but the return at the top keeps it from getting
    // this far.
    const bool hasAll = std::ranges::all_of(m_cost, [](const auto& line) { return isCovered(line.second); });
    DrawText(hasAll ? kHasAll : kLacksSome, m_page.RectOf(COST), {.colour = kBlueText, .align = Align::Left});
}
