/*
 * Runs the screen part that raises one piece of equipment step by step, while a derived page
 * supplies the level, the price and odds of a step, and the request itself. Describe works out
 * level, cap and next step for the chosen piece, and the drawing reads those fields. Try either
 * sends the request or offers what is missing; a purchase leads back to it through GoOn. A sent
 * request locks the buttons until ReSetBtState runs, which Update calls itself after too long a
 * wait.
 */
#include "Classes/screens/equipment/forge_page.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/equipment/qianghuamsgbox.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kGrade = 10975,
    kLevelLimit = 30168,
    kOccupation = 30209,
    kGainsNow = 30342,
    kGainsNext = 30343,
    kNoMoney = 30417,
    kMissing = 40147,
    kBuy = 40155,
    kBuyAndTry = 40158,
    kOdds = 120321,
};

constexpr unsigned kFact = 0xFFCCC3BA, kUnmet = 0xFFFF0000;
constexpr int kFailureAnim = 18;
constexpr size_t kMostNotices = 10;
constexpr unsigned kPatience = 10000;  // ms until the buttons come back without an answer
constexpr float kBoxMargin = 15;

constexpr DescStyle gainsAt(float scale)
{
    return {.scale = scale, .gain = 0xFF00D200};
}

}  // namespace

void ForgePage::PlaceForge(const ForgeLook& look)
{
    m_look = look;
    m_now.Place(look.now, gainsAt(look.nowScale), kBoxMargin);
    m_next.Place(look.next, gainsAt(look.nextScale), kBoxMargin);
    m_story.Place(look.story, gainsAt(look.storyScale), look.indentsStory ? kBoxMargin : 0);
    OnClick(look.once, [this] { Try(1); });
    OnClick(look.tenTimes, [this] { Try(10); });
    for (int i = 0; i < 2; ++i)
        m_success[i].Load(look.success[i]);
    m_failure.Load(look.failure);
}

// The piece

void ForgePage::Choose()
{
    m_notices.clear();
    m_isBursting = false;
    for (ga::ui::Effect* effect : {&m_success[0], &m_success[1], &m_failure})
        effect->Stop();
}

// CanGrow compares m_level with m_cap, so both have to be set before it is asked. TellStory can
// read them and m_step through the getters, which is why it runs after the step is settled.
void ForgePage::Describe(const CGoods& piece)
{
    m_piece = EquipDesc(piece);
    m_level = LevelOf(piece);
    m_cap = EquipGrade(piece).GetCap();
    m_step = StepTo(piece, m_level + 1);
    // A step that takes a material of its own isn't told without it.
    const bool showsNext = CanGrow() && (m_look.ware || !m_step.material.empty());
    // showsNext has to be taken before this: the fallback fills an empty material with that of the
    // present level, and the next step would then seem to have one of its own.
    if (!m_look.ware && m_step.material.empty())
        m_step.material = StepTo(piece, m_level).material;
    m_materialIcon = IconOf(m_step.material);
    m_purse.ShowMaterial(m_step.material, m_materialIcon);
    // At the cap count, money, odds and gain drop to zero, but the material stays, so that Update
    // goes on counting it and DrawOver goes on showing its amount.
    if (!CanGrow())
        m_step = {.material = m_step.material};

    describeGains(m_now, kGainsNow, piece, StepTo(piece, m_level).gain, false);
    if (showsNext)
        describeGains(m_next, kGainsNext, piece, m_step.gain, true);
    else
        m_next.Set({});
    DescWriter story(m_story.GetStyle(), m_story.GetWidth());
    TellStory(story);
    m_story.Set(story.Take());
    Show(m_look.tenTimes, VipShows(m_look.vipRight));
}

std::vector<EGoodProperty> ForgePage::PropertiesOf(const CGoods& piece) const
{
    std::vector<EGoodProperty> properties;
    std::ranges::copy_if(kMainProperties, std::back_inserter(properties),
                         [&](EGoodProperty property) { return piece.checkEGP(property); });
    return properties;
}

void ForgePage::describeGains(DescView& box, int heading, const CGoods& piece, const PropertyGain& gain,
                              bool showsZero)
{
    const DescStyle& style = box.GetStyle();
    DescWriter writer(style, box.GetWidth());
    writer.Heading(heading);
    for (const EGoodProperty property : PropertiesOf(piece)) {
        const int value = static_cast<int>(piece.getEGP(property)), more = gain.Of(value);
        writer.Start();
        writer.Add(formatText("%s+%d", GetStringByID(BasePropertyText(property)), value), style.value);
        // A value of 120 with an extra of 0 reads "+120" in the box of present gains, but "+120"
        // followed by "+0" in the box of the next step.
        if (more > 0 || showsZero)
            writer.Add(formatText("+%d", more), style.gain, 20);
    }
    box.Set(writer.Take());
}

// A try

void ForgePage::enableTries(bool enable)
{
    Enable(m_look.once, enable);
    Enable(m_look.tenTimes, enable);
}

// Also lets the player leave again, because CanLeave is false as long as m_sentAt holds a time.
void ForgePage::ReSetBtState()
{
    m_sentAt.reset();
    enableTries(true);
}

void ForgePage::Try(int times)
{
    const CGoods* piece = GetPiece();
    if (!piece)
        return Close();
    // After a purchase GoOn makes the try, so a tap in the meantime would add a second one.
    if (m_purchase && !m_purchase->answers.isSurelyOver())
        return;  // that piece goes on by itself
    if (times > 1 && !VipAllows(m_look.vipRight))
        return;
    const int level = LevelOf(*piece), cap = EquipGrade(*piece).GetCap();
    if (level >= cap)
        return TNotify(m_look.cannotGrow);

    Materials missing;
    int64_t money = 0;
    // Prices the tries as if each one succeeded, with the level held at the cap. From level 8 with
    // a cap of 10, ten tries count step 9 once and step 10 nine times.
    for (int i = 1; i <= times; ++i) {
        const ForgeStep step = StepTo(*piece, std::min(level + i, cap));
        money += step.money;
        if (!step.material.empty())
            missing[step.material] += step.count;
    }
    // Turns each need into a shortfall: 12 needed with 5 in the bags leaves 7.
    for (auto& [key, count] : missing)
        count -= Me().GetGoodsAmountInBags(key);
    // Covered materials have to go, or their negative counts would lower the price in
    // offerMaterials.
    std::erase_if(missing, [](const auto& material) { return material.second <= 0; });
    if (!missing.empty())
        return offerMaterials(missing, times);
    if (!MayPayMoney(money, kNoMoney) || !HasPausedToPay())
        return;
    LetNextTapCount();
    // Nothing before this point locks the buttons, so each early return above leaves them usable.
    enableTries(false);
    m_sentAt = ga::time::GetCurTime();
    Send(Me(), times);
}

// Needs at least one entry, which Try makes sure of. Too little gold for the whole shortfall leads
// to the offer of gold, several tries lead to one question about the full list, and a single try
// to a page where he picks the amount.
void ForgePage::offerMaterials(const Materials& missing, int times)
{
    const zConfigTable* table = GetSimpleBuyTable();
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (!table || !box)
        return;
    int64_t price = 0;
    std::string list;
    for (const auto& [key, count] : missing) {
        const std::string ware = m_look.ware ? m_look.ware : key;
        price += count * table->cellToInt32(ware, "price");
        // Entries read name:count with @ between them: shortfalls of 7 for a and 3 for b give
        // "a:7@b:3".
        list += formatText(list.empty() ? "%s:%d" : "@%s:%d", ware, count);
    }
    const std::string text = TellMissing(missing, price, times);
    if (Me().GetGold() < price) {
        box->Open(
            text, EMSG_OK, [] { OfferGold(); }, {}, kBuy, 0, kMissing);
        return box->ShowClose();
    }
    if (times > 1) {
        // The list and the price are captured by value, since the box can run this after the
        // locals are gone.
        const auto buyAll = [this, list, price] {
            if (!HasPausedToPay(price))
                return;
            GetRoleState().m_nBuyFlag = 0;
            buy(list, m_look.buyTenTimes);
        };
        box->Open(text, EMSG_OK, buyAll, {}, m_look.ware ? kBuy : kBuyAndTry, 0, kMissing);
        return box->ShowClose();
    }

    // A single try covers one step, and a step names at most one material, so the first entry is
    // the only one.
    const auto& [key, count] = *missing.begin();
    const std::string goods = m_look.ware ? m_look.ware : table->cell(key, "goodsname");
    OpenPage<CQiangHuaMsgBoxPage>(
        m_look.ware ? m_look.ware : key, count,
        [this, goods](unsigned bought) { buy(formatText("%s:%d", goods, bought), m_look.buyOnce); },
        !m_look.ware);
}

void ForgePage::buy(const std::string& list, BuyCode then)
{
    Me().BuyGoodsMore(list, then);
    m_purchase = {GetUuid(), AwaitAnswers()};
}

void ForgePage::GoOn(int times)
{
    // Taken out before Try is called, because Try turns back while a purchase is pending. It is
    // dropped even when the page is hidden or another piece is chosen. With no purchase on record,
    // the try goes ahead for the piece now chosen.
    const auto purchase = std::exchange(m_purchase, std::nullopt);
    if (IsVisible() && (!purchase || purchase->uuid == GetUuid()))
        Try(times);
}

void ForgePage::ShowResult(bool isSuccess)
{
    m_burst.Restart(isSuccess ? m_look.successAnim : kFailureAnim);
    // A successAnim of 0 means that success shows its particle effects without a burst.
    m_isBursting = !isSuccess || m_look.successAnim;
    if (!isSuccess)
        return m_failure.Restart();
    for (ga::ui::Effect& effect : m_success)
        effect.Restart();
}

void ForgePage::AddNotice(std::string text, unsigned colour)
{
    // The newest goes to the front, where drawNotices begins, so it appears at the top of the
    // area.
    m_notices.insert(m_notices.begin(), {std::move(text), colour});
    // Cuts from the back, which drops the oldest; std::min keeps a shorter list from being padded
    // with blank notices.
    m_notices.resize(std::min(m_notices.size(), kMostNotices));
}

void ForgePage::Update()
{
    UpgradePage::Update();
    m_owned = Me().GetGoodsAmountInBags(m_step.material);
    // Without this limit a lost answer would leave the buttons off and the page locked.
    if (m_sentAt && ga::time::GetCurTime() - *m_sentAt > kPatience)
        ReSetBtState();
}

// Drawing

void ForgePage::DrawPrice(unsigned control, unsigned icon, int64_t needed, int64_t owned)
{
    const RECTF& place = RectOf(control);
    std::string amount;
    ChangeNum2Simple(needed, amount, true);
    DrawIcon(place, 0, icon);
    DrawText(amount, {place.right + 10, place.right + 200, place.top, place.bottom},
             {.colour = owned < needed ? kUnmet : kFact, .scale = 0.9f, .align = Align::Left});
}

void ForgePage::drawHead()
{
    DrawIcon(RectOf(m_look.name), 10, 36);
    DrawText(m_piece.level > 0 ? formatText("%s+%d", m_piece.name, m_piece.level) : m_piece.name,
             RectOf(m_look.name), {.colour = m_piece.nameColour, .scale = 0.9f});
    DrawDigits(m_piece.power, RectOf(m_look.power));

    const TextStyle label = {.colour = kBlueText, .scale = 0.9f, .align = Align::Left};
    const float pitch = TextHeight(label) + 5;
    const RECTF& facts = RectOf(m_look.facts);
    // The facts stack upwards: each call of tell draws a line and then moves the rectangle up, so
    // the grade ends lowest and the occupation highest.
    RECTF line = {facts.left + 5, facts.right, facts.bottom - pitch, facts.bottom};
    const auto tell = [&](int caption, std::string_view value, unsigned colour) {
        DrawRun({{GetStringByID(caption)}, {"  "}, {.text = value, .colour = colour}}, line, label);
        line = Moved(line, 0, -pitch);
    };
    tell(kGrade, m_piece.grade.name, m_piece.grade.colour);
    tell(kLevelLimit, std::to_string(m_piece.levelLimit), m_piece.IsForHisLevel() ? kFact : kUnmet);
    tell(kOccupation, m_piece.GetOccupationName(), m_piece.IsForHisOccupation() ? kFact : kUnmet);
}

void ForgePage::drawNotices()
{
    const RECTF& area = RectOf(m_look.notices);
    const TextStyle style = {.align = Align::Left, .hasTags = true};
    const float pitch = 1.5f * TextHeight(style);
    RECTF line = {area.left, area.right, area.top, area.top + pitch};
    for (const Notice& notice : m_notices) {
        // A line that doesn't fit whole ends the loop, so a small area hides older notices that
        // are still kept.
        if (line.bottom > area.bottom)
            break;
        DrawText(notice.text, line, style.Coloured(notice.colour));
        line = Moved(line, 0, pitch);
    }
}

// Over the piece's row, as far as that is in sight.
void ForgePage::drawResult()
{
    const RECTF row = GetChosenRow();
    // While the row is out of sight m_isBursting stays as it is, so an unfinished burst is drawn
    // once the row is back.
    if (IsEmpty(row))
        return;
    if (m_isBursting) {
        m_burst.Draw(row.left - m_look.animMargin, row.top - m_look.animMargin);
        m_isBursting = !m_burst.HasPlayed();
    }
    const POINTF middle = Centre(row);
    for (ga::ui::Effect* effect : {&m_success[0], &m_success[1], &m_failure})
        effect->DrawAt(middle);
}

void ForgePage::DrawOver()
{
    UpgradePage::DrawOver();
    drawHead();
    m_now.Draw();
    m_next.Draw();
    m_story.Draw();
    if (!m_step.material.empty())
        DrawPrice(m_look.material, m_materialIcon, m_step.count, m_owned);
    DrawText(CanGrow() ? formatText(kOdds, formatText("%d%%", m_step.odds))
                       : formatText(m_look.isFullyGrown, m_cap),
             RectOf(m_look.odds), {.colour = 0xFFC1B8B0, .scale = 1.5f, .outline = kBlack});
    drawResult();
    drawNotices();
}
