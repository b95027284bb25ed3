#include "Classes/screens/sprites/feed_tab.h"

#include <numeric>

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/sprites.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritemetrailbuypage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using Training = Cmd::tagMsgSpriteFeed;

namespace {

enum Id { LEVEL = 30033, LEVEL_BAR = 30035, PRICE = 30039 };

// Of each food.
constexpr struct {
    unsigned icon, count, coin, price, feed, caption;
} kCells[] = {
    {30016, 30017, 30018, 30019, 30020, 30040},
    {30021, 30022, 30023, 30024, 30026, 30041},
    {30027, 30028, 30029, 30030, 30031, 30042},
};
constexpr unsigned kOnTop[] = {30025, 30043};  // these controls are drawn once more
constexpr unsigned kDisabled[] = {30037, 30038};

enum Text {
    kLevelOfBar = 31245,
    kAllCosts = 31246,
    kIsAtLimit = 31252,
    kWhereToGet = 31267,
    kNoStepText = 31320,
    kLevel = 31321,
    kPieceCosts = 31322,
    kGained = 31323,
    kFood = 31367,
    kFoods = 31368,  // holds their keys
    kFeedAll = 32053,
};

constexpr int kMostShown = 999;
constexpr unsigned kCoin = 30;

}  // namespace

FeedTab::FeedTab(CSpriteAttributePage& page)
    : TrainingTab(page, {.firstControl = 30000,
                         .lastControl = 30043,
                         .shared = {11000, 11001},
                         .title = 41011,
                         .banner = 41006,
                         .action = kFeedAll})
{
    for (const unsigned id : kDisabled)
        m_page.Enable(id, false);
    for (size_t food = 0; food < kSpriteFoods.size(); ++food) {
        m_page.OnClick(kCells[food].icon, kNoSound, [food] { ShowSource(kSpriteFoods[food]); });
        m_page.OnClick(kCells[food].feed, kNoSound, [this, food] { feedOne(food); });
    }
}

void FeedTab::Enter()
{
    TrainingTab::Enter();
    for (RisingTexts& changes : m_changes)
        changes.Clear();
    readFoods();
}

void FeedTab::Read(CSpirit& sprite)
{
    m_now = ReadSpriteRows(sprite, SPRITE_POS_READY);
    m_then = ReadSpriteRows(sprite, SPRITE_POS_READY, {.levels = 1});
    chooseMeal(sprite);
}

void FeedTab::readFoods()
{
    const CPlayer& player = Me();
    const zConfigTable* table = GetGoodsTable();
    for (size_t i = 0; i < m_foods.size(); ++i) {
        const CGoods* goods = player.GetGoodsByOriName(kSpriteFoods[i]);
        m_foods[i] = {.experience = goods ? static_cast<int>(goods->getEGP(EGP_SPIRIT_EXP)) : 0,
                      .owned = player.GetGoodsAmountInBags(kSpriteFoods[i]),
                      .price = table ? table->cellToInt32(kSpriteFoods[i], "useneedmoney") : 0};
    }
}

// Tells what has come and gone since the last frame.
void FeedTab::followBag(const CSpirit& sprite)
{
    bool isChanged = false;
    for (size_t i = 0; i < m_foods.size(); ++i) {
        const int change = Me().GetGoodsAmountInBags(kSpriteFoods[i]) - m_foods[i].owned;
        if (change != 0)
            m_changes[i].Push((change > 0 ? "+" : "") + std::to_string(change));
        isChanged |= change != 0;
    }
    if (!isChanged)
        return;
    readFoods();
    chooseMeal(sprite);
}

void FeedTab::chooseMeal(const CSpirit& sprite)
{
    m_meal = {};
    if (sprite.m_level < sprite.GetMaxLevelLimit())
        m_meal = ChooseFood(int64_t{sprite.GetUpLevelNeedExp()} - sprite.m_levelExp, m_foods);
    m_price = PriceOf(m_meal, m_foods);
}

bool FeedTab::refusesAtLimit(const CSpirit& sprite)
{
    if (sprite.m_level < sprite.GetMaxLevelLimit())
        return false;
    TNotify(kIsAtLimit);
    Tell(kIsAtLimit);
    return true;
}

void FeedTab::ShowResult(int experience)
{
    if (experience != 0)
        Tell(formatText(kGained, experience));
}

void FeedTab::Act(CSpirit& sprite)
{
    if (refusesAtLimit(sprite))
        return;
    if (std::accumulate(m_meal.begin(), m_meal.end(), 0) < 1)
        return OpenNotifyOutputPage2(GetStringByID(kFoods), formatText(kWhereToGet, GetStringByID(kFood)));
    if (!MayPay(Me().GetMoney(), m_price, [] { ShowSource("money"); }) || !HasPausedToPay())
        return;
    std::vector<SpriteGoods> goods;
    for (size_t i = 0; i < m_meal.size(); ++i) {
        if (m_meal[i] > 0)
            goods.push_back({kSpriteFoods[i], m_meal[i]});
    }
    SendSpriteTraining(Training::kFeed, sprite.m_type, goods);
}

void FeedTab::feedOne(size_t food)
{
    const CSpirit* sprite = m_page.GetSprite();
    if (!sprite || refusesAtLimit(*sprite))
        return;
    if (m_foods[food].owned < 1)
        return GetPage<CSpriteMetrailBuyPage>()->Open(sprite->m_type, SPRITE_PAGE_FEED, kSpriteFoods[food]);
    if (!MayPay(Me().GetMoney(), m_foods[food].price, [] { ShowSource("money"); }) || !HasPausedToPay())
        return;
    LetNextTapCount();
    const SpriteGoods one = {kSpriteFoods[food], 1};
    SendSpriteTraining(Training::kFeed, sprite->m_type, {&one, 1});
}

// Drawing

void FeedTab::Draw(CSpirit& sprite)
{
    followBag(sprite);
    DrawSprite(sprite);
    drawGrowth(sprite);
    for (size_t food = 0; food < kSpriteFoods.size(); ++food)
        drawFood(food);
    DrawResults();
    for (const unsigned id : kOnTop) {
        if (ga::ui::Control* control = m_page.GetControl(id))
            control->Render();
    }
}

void FeedTab::drawGrowth(const CSpirit& sprite)
{
    const bool canGrow = sprite.m_level < sprite.GetMaxLevelLimit();
    const TextStyle level = {.colour = 0xFFFFCB50, .align = Align::Left};
    DrawText(formatText(kLevel, sprite.m_level), At(kNow), level);
    DrawIcon(At(kArrow), 16, 6, kWhite, !canGrow);
    if (canGrow)
        DrawText(formatText(kLevel, sprite.m_level + 1), At(kThen), level);
    else
        DrawText(kNoStepText, At(kThen), level.Coloured(kBlueText));
    DrawColumns(sprite, m_now, canGrow ? &m_then : nullptr);

    const int need = sprite.GetUpLevelNeedExp();
    if (need > 0)
        DrawText(formatText(kLevelOfBar, sprite.m_level), m_page.RectOf(LEVEL),
                 {.colour = kBlueText, .scale = 0.9f, .align = Align::Left});
    DrawSpriteProgress(m_page.RectOf(LEVEL_BAR), sprite, sprite.m_levelExp, need);
    const unsigned colour = Me().GetMoney() < m_price ? kShortfall : kCovered;
    const std::string price = std::to_string(m_price);
    DrawRun({{.text = GetStringByID(kAllCosts), .colour = kBlueText},
             {.icon = kCoin, .scale = 0.7f},
             {.text = price, .colour = colour}},
            m_page.RectOf(PRICE), {.scale = 0.9f, .align = Align::Left});
}

void FeedTab::drawFood(size_t food)
{
    const auto& cells = kCells[food];
    const SpriteFood& eaten = m_foods[food];
    DrawGoods(Goods(kSpriteFoods[food]), m_page.RectOf(cells.icon),
              {.count = CountStyle::None, .gray = eaten.owned < 1});
    DrawText(formatText("x%d", std::min(eaten.owned, kMostShown)), m_page.RectOf(cells.count),
             {.colour = 0xFF00FF00, .scale = 0.9f, .outline = kBlack});
    DrawText(kPieceCosts, m_page.RectOf(cells.caption), {.scale = 0.8f, .align = Align::Left});
    DrawIcon(m_page.RectOf(cells.coin), 0, kCoin);
    DrawText(std::to_string(eaten.price), m_page.RectOf(cells.price), {.scale = 0.9f, .align = Align::Left});
    m_changes[food].Draw(Moved(m_page.RectOf(cells.icon), 5, 0), {.outline = kBlack});
}
