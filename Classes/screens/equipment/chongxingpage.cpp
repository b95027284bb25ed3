/*
 * Fits the forge page out for stars: it supplies the level of a piece, the price of a step, the
 * properties to list, the texts and the call that starts a try. Build places the upgrade controls,
 * then dresses them and hands over kLook. DrawOver adds the price and the row of stars to what
 * ForgePage draws. The outcome of a try comes in through PlayChongXingEffect and SetResultNotice.
 */
#include "Classes/screens/equipment/chongxingpage.h"

#include <algorithm>
#include <string_view>

#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    NAME = 1100,
    NOTICES = 1101,
    FACTS = 1102,
    PANEL = 1200,
    MARK = 2000,
    NOW = 2101,
    NEXT = 2103,
    MONEY = 2107,
    MATERIAL = 2109,
    STORY = 2200,
    ONCE = 3003,
    TEN_TIMES = 3004,
    STARS = 4001,
    EMBLEM = 5000,
    TITLE = 5001,
    HELP = 5002,
    POWER_LABEL = 5003,
    POWER = 5004,
    PURSE = 6000,
    FIRST_TAB = 7000,
    LIST_TITLE = 8000,
    FIRST_ROW = 8001,
    ROW_PITCH = 8002,
    LIST = 8003,
    CLOSE = 10000,
    ODDS_PLATE = 10002,
    ODDS = 10003,
    STORY_CAPTION = 10004,
    PRICE_CAPTION = 10005,
};

enum Text {
    kStars = 30341,
    kStory = 30347,
    kCannotGrow = 30416,
    kMostStars = 30622,
    kVipTells = 30686,
    kMissingForTen = 30866,  // then one for each material, and the price
    kMaterial = 30867,
    kPrice = 30868,
    kAnd = 30872,
    kCap = 30865,
    kFullyGrown = 32012,
    kMissingForOne = 39920,
    kVipHint = 120343,
};

// Used both in kLook, for the button of ten tries, and in TellStory, for the choice of the hint.
// The two must name the same right.
constexpr int kTenTimesRight = 14;
constexpr unsigned kMoneyIcon = 30, kFirstMaterialIcon = 118;  // by quality
constexpr unsigned kDarkStar = 154, kFirstStar = 38;
constexpr int kLastTier = 5;  // with a star of its own

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(MARK, 16, 6).Over(),
    dress::Icon(POWER_LABEL, 25, 69).Over(),
    dress::Icon(ODDS_PLATE, 10, 2).Over(),
    dress::Text(STORY_CAPTION, 120149, {.colour = 0xFF7A7C7D, .scale = 0.9f, .align = Align::Left}).Over(),
    dress::Text(PRICE_CAPTION, 180540, {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Left}).Over(),
};

constexpr ForgeLook kLook = {
    .name = NAME,
    .facts = FACTS,
    .power = POWER,
    .notices = NOTICES,
    .now = NOW,
    .next = NEXT,
    .story = STORY,
    .odds = ODDS,
    .material = MATERIAL,
    .once = ONCE,
    .tenTimes = TEN_TIMES,
    .nowScale = 1,
    .nextScale = 1,
    .storyScale = 0.8f,
    .cannotGrow = kCannotGrow,
    .isFullyGrown = kFullyGrown,
    .vipRight = kTenTimesRight,
    .buyOnce = kStarOnce,
    .buyTenTimes = kStarTenTimes,
    .ware = nullptr,
    .successAnim = 17,
    .animMargin = 19,
    .success = {"particles_effect/shanshuo2.plist", ""},
    .failure = "",
};

}  // namespace

void CChongXingPage::Build()
{
    PlaceUpgrade({.kind = Upgrade::Star,
                  .page = {.emblem = EMBLEM,
                           .title = TITLE,
                           .titleText = 11128,
                           .close = CLOSE,
                           .help = HELP,
                           .helpText = 160036,
                           .purse = ForgePurse(PURSE)},
                  .firstTab = FIRST_TAB,
                  .tabDrop = 5,
                  .list = {LIST_TITLE, FIRST_ROW, ROW_PITCH, LIST}});
    Wear(kDress);
    MakeInert({FRAME, NAME, PANEL, MARK, STORY});
    PlaceForge(kLook);
}

int CChongXingPage::LevelOf(const CGoods& piece) const
{
    return static_cast<int>(piece.getEGP(EGP_EUIP_STAR));
}

ForgeStep CChongXingPage::StepTo(const CGoods& piece, int level) const
{
    const StarCost cost = CalCulateUpStarInfo(EquipGrade(piece), level);
    return {.material = cost.material,
            .count = cost.materialCount,
            .money = cost.money,
            .odds = cost.odds,
            .gain = cost.gain};
}

std::vector<EGoodProperty> CChongXingPage::PropertiesOf(const CGoods& piece) const
{
    std::vector<EGoodProperty> properties;
    // The five places hold numbers of properties, not their values, so each is read and turned
    // into a property. What isn't among kMainProperties, such as an unused place, is dropped, and
    // the rest keep their order. The loop needs the five places to have consecutive numbers.
    for (int place = EGP_MAIN_BASEPRO_1; place <= EGP_MAIN_BASEPRO_5; ++place) {
        const auto property = static_cast<EGoodProperty>(piece.getEGP(static_cast<EGoodProperty>(place)));
        if (std::ranges::find(kMainProperties, property) != kMainProperties.end())
            properties.push_back(property);
    }
    return properties;
}

unsigned CChongXingPage::IconOf(const std::string& material) const
{
    // A material of quality 2 gets icon 118 + 2 = 120, so the icons must lie in the order of the
    // qualities.
    return kFirstMaterialIcon + static_cast<unsigned>(GetGoodsInfo(material).quality);
}

// What isn't coloured by its tags stays unseen.
void CChongXingPage::TellStory(DescWriter& writer) const
{
    if (!CanGrow())
        writer.Wrap(GetStringByID(kMostStars), kPlainText);
    writer.Markup(GetStringByID(kStory), 1);
    int level = 0;
    // A piece that can't grow any more gets no hint about ten tries, as it has no use for them.
    if (CanGrow())
        writer.Wrap(GetStringByID(CheckVipFunction(kTenTimesRight, level) ? kVipTells : kVipHint), kWhite);
}

void CChongXingPage::Send(CPlayer& player, int times)
{
    if (times > 1)
        player.StarGoods_10(GetUuid(), 1, times);
    else
        player.StarGoods(GetUuid());
}

std::string CChongXingPage::TellMissing(const Materials& missing, int64_t price, int times) const
{
    // A single try names only the first material, so at least one must be missing here. The text
    // for more tries also copes with an empty list.
    if (times == 1)
        return formatText(kMissingForOne, missing.begin()->second,
                          GetGoodsInfo(missing.begin()->first).GetName(), price);
    std::string text = GetStringByID(kMissingForTen);
    for (const auto& [key, count] : missing) {
        // Puts the joining word before each material but the first. Keys are compared instead of
        // positions, which works because a key occurs once.
        if (key != missing.begin()->first)
            text += GetStringByID(kAnd);
        text += formatText(kMaterial, count, GetGoodsInfo(key).GetName());
    }
    return text + formatText(kPrice, price);
}

void CChongXingPage::DrawOver()
{
    // The base draws first, so that the price and the stars come to lie on top.
    ForgePage::DrawOver();
    DrawPrice(MONEY, kMoneyIcon, GetNextStep().money, Me().GetMoney());

    const RECTF& stars = RectOf(STARS);
    // 16.5 is half of the height of 33, which centres the star in the control. Ten stars of width
    // 34 take 340, so the cap's text at 342 starts 2 after them, just as the text on the left ends
    // 2 before them.
    const RECTF first = RectAt(stars.left, Centre(stars).y - 16.5f, 34, 33);
    const StarTier now(GetLevel()), most(GetCap());
    // Tiers above kLastTier have no star of their own and show the first one: tier 6 is drawn with
    // icon 38.
    DrawStars(first, first.Width(), now.count, 10, now.tier > kLastTier ? kFirstStar : now.icon, kDarkStar);
    const TextStyle style = {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Right};
    DrawText(formatText(kStars, now.tier, now.count),
             {stars.left - 200, stars.left - 2, stars.top, stars.bottom}, style);
    TextStyle after = style;
    after.align = Align::Left;
    DrawText(formatText(kCap, most.tier, most.count),
             {stars.left + 342, stars.left + 600, stars.top, stars.bottom}, after);
}

void CChongXingPage::PlayChongXingEffect(bool isSuccess)
{
    ShowResult(isSuccess);
}

void CChongXingPage::SetResultNotice(const char* text)
{
    // The word "stop" is a signal and is never shown; it only makes the buttons ready again. An
    // empty text is passed over. The text must not be null, since it is read at once.
    if (std::string_view(text) == "stop")
        ReSetBtState();
    else if (*text)
        AddNotice(text);
}
