/*
 * Makes the forge page raise the level of a piece with runes. The base class handles the choice,
 * the means and the waiting, and calls back here for the level, the cost of a step, the texts and
 * the request. Outcomes come in through PlayQiangHuaEffect, which shows them and frees the buttons
 * when a negative one closes the series.
 */
#include "Classes/screens/equipment/qianghuapage.h"

#include "Classes/openers/interface.h"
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
    LIST_TITLE = 1103,
    FIRST_ROW = 1104,
    ROW_PITCH = 1105,
    LIST = 1106,
    NOW = 1200,
    PANEL = 1300,
    ODDS_PLATE = 1301,
    SECOND_PANEL = 1400,
    ODDS = 2101,
    STORY = 2102,
    MARK = 2103,
    EMBLEM = 2104,
    TITLE = 2105,
    HELP = 2106,
    RUNES = 2107,
    CAP = 2108,
    POWER_LABEL = 2110,
    POWER = 2111,
    PRICE_CAPTION = 2112,
    STORY_CAPTION = 2113,
    NEXT = 2200,
    ONCE = 3000,
    TEN_TIMES = 3001,
    PURSE = 4000,
    FIRST_TAB = 5000,
    CLOSE = 10000,
};

enum Text {
    kFailed = 30143,
    kStory = 30353,
    kSucceeded = 30415,
    kCannotGrow = 30418,
    kCap = 30864,
    kTopLevel = 32010,
    kFullyGrown = 32011,
    kMissingForTen = 40153,
    kMissingForOne = 40161,
    kSucceededTwice = 100113,
    kVipHint = 120342,
};

constexpr int kTenTimesRight = 13;
constexpr unsigned kRuneIcon = 213;

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(SECOND_PANEL, "StaticNormal5"),
    dress::Icon(POWER_LABEL, 25, 69).Over(),
    dress::Icon(MARK, 16, 6).IfShown().Over(),
    dress::Icon(ODDS_PLATE, 10, 2).Over(),
    dress::Text(PRICE_CAPTION, 120148, {.colour = 0xFFCCC3BA, .scale = 0.9f}).Over(),
    dress::Text(STORY_CAPTION, 120149, {.colour = 0xFF7A7C7D, .scale = 0.9f}).Over(),
};

// Because ware is set, whatever rune a step names is bought under this one name, and the box of
// the next step is shown even if the step names no material. The 0 for successAnim leaves success
// with its two particle effects alone.
constexpr ForgeLook kLook = {
    .name = NAME,
    .facts = FACTS,
    .power = POWER,
    .notices = NOTICES,
    .now = NOW,
    .next = NEXT,
    .story = STORY,
    .odds = ODDS,
    .material = RUNES,
    .once = ONCE,
    .tenTimes = TEN_TIMES,
    .nextScale = 1,
    .indentsStory = false,
    .cannotGrow = kCannotGrow,
    .isFullyGrown = kFullyGrown,
    .vipRight = kTenTimesRight,
    .buyOnce = kEnhanceOnce,
    .buyTenTimes = kEnhanceTenTimes,
    .ware = "qianghuafuwen",
    .successAnim = 0,
    .success = {"particles_effect/qianghuachenggong.plist", "particles_effect/qianghuachenggong1.plist"},
    .failure = "particles_effect/qianghuashibai.plist",
};

}  // namespace

void CQianghuaPage::Open()
{
    // A wait left over from an earlier visit would keep the buttons off and CanLeave false, so it
    // is ended before the page opens.
    ReSetBtState();
    ForgePage::Open();
}

void CQianghuaPage::Build()
{
    PlaceUpgrade({.kind = Upgrade::Enhance,
                  .page = {.emblem = EMBLEM,
                           .title = TITLE,
                           .titleText = 10880,
                           .close = CLOSE,
                           .help = HELP,
                           .helpText = 160035,
                           .purse = ForgePurse(PURSE)},
                  .firstTab = FIRST_TAB,
                  .tabDrop = 5,
                  .list = {LIST_TITLE, FIRST_ROW, ROW_PITCH, LIST},
                  .openSound = kOpenSound});
    Wear(kDress, Dress::Layer::Ground);
    MakeInert({FRAME, NOW, PANEL, SECOND_PANEL, NEXT});
    Show({3002, 3003}, false);
    SetText(NOTICES, "");
    PlaceForge(kLook);
}

int CQianghuaPage::LevelOf(const CGoods& piece) const
{
    return static_cast<int>(piece.GetGoodsLevel());
}

// Here the cap counts as the limit of its level.
ForgeStep CQianghuaPage::StepTo(const CGoods& piece, int level) const
{
    EquipGrade grade(piece);
    grade.levelLimit = grade.GetCap();
    // Describe asks for the step to the present level to learn the present gains, so a piece at
    // level 0 comes here with 0 and gets a step without gains.
    if (level < 1)
        return {};
    const UpgradeCost cost = GetUpgradeExpend(grade, level);
    // Money is left at its default of 0, so in Try these steps add nothing to the sum of money.
    return {.material = cost.rune, .count = cost.runeCount, .odds = cost.odds, .gain = cost.gain};
}

unsigned CQianghuaPage::IconOf(const std::string&) const
{
    return kRuneIcon;
}

// What isn't coloured by its tags stays unseen.
void CQianghuaPage::TellStory(DescWriter& writer) const
{
    if (!CanGrow())
        writer.Wrap(GetStringByID(kTopLevel), 0xFF545556);
    writer.Markup(GetStringByID(kStory), 1);
    // CheckVipFunction wants a variable to fill; the value isn't used here, only whether he has
    // the right. The hint is for a piece that can still grow, as ten tries are of no use at the
    // cap.
    int level = 0;
    if (CanGrow() && !CheckVipFunction(kTenTimesRight, level)) {
        writer.Start();
        writer.Add(GetStringByID(kVipHint), 0xFFD47C25);
    }
}

void CQianghuaPage::DrawOver()
{
    ForgePage::DrawOver();
    DrawText(formatText(kCap, GetCap()), RectOf(CAP),
             {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Right});
}

void CQianghuaPage::Send(CPlayer& player, int times)
{
    // The two calls differ in their second and third arguments as well as in the count, so they
    // can't be merged by passing times alone.
    if (times > 1)
        player.UpgradeGoods(GetUuid(), 1, 1, 1, times);
    else
        player.UpgradeGoods(GetUuid(), 0, 0, 1, 1);
}

std::string CQianghuaPage::TellMissing(const Materials& missing, int64_t price, int times) const
{
    // The kinds of rune are added up, since all are bought as the same ware: lacking 3 of one and
    // 4 of another is told as 7.
    int64_t count = 0;
    for (const auto& [key, lacking] : missing)
        count += lacking;
    return formatText(times > 1 ? kMissingForTen : kMissingForOne, count, price);
}

void CQianghuaPage::PlayQiangHuaEffect(int result)
{
    constexpr int kNotices[] = {kFailed, kSucceeded, kSucceededTwice};
    // Only a negative result ends the wait. Results 0 to 2 pick their notice by index and leave
    // the buttons off, so several can follow one request; 3 and above are ignored.
    if (result < 0)
        return ReSetBtState();
    if (result >= std::ssize(kNotices))
        return;
    ShowResult(result > 0);
    AddNotice(GetStringByID(kNotices[result]), result > 0 ? 0xFF00FF00 : 0xFFFF0000);
}
