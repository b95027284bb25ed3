/*
 * Washes the extra properties of a piece for gold or for stones, while locked lines are kept out
 * of it at a higher or lower price set by the tables. Describe stores the piece's level and colour
 * and reads its lines into m_lines; freshPrices then works out m_gold and m_stones, which both the
 * buttons and DrawOver rely on. A wash checks right, price and purse, then that an open line
 * exists, and RightDataRefresh sends the request. The new lines appear when WashNewsDataReadR is
 * called, which also starts the effects.
 */
#include "Classes/screens/equipment/washrefinepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/equip_refresh_config.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/extra_properties.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/ui/type_font.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Ids that begin with FIRST_ start a run, and the code adds the index of the line, wash or tab:
// the second lock is 3005. Controls of one run must stay consecutive.
enum Id {
    FRAME = 1000,
    UPPER_FRAME = 1001,
    HELP = 1002,
    NAME = 1003,
    EMBLEM = 1005,
    LOWER_FRAME = 1006,
    TITLE = 1007,
    MONEY_FRAME = 1008,
    CLOSE = 1009,
    MONEY_ICON = 1010,
    LIST_ROW = 2000,
    STONE_ICON = 2001,
    GOLD_ICON = 2002,
    FIRST_LINE_FRAME = 2004,
    FIRST_WASH = 3001,
    FIRST_LOCK = 3004,
    FIRST_LOCK_ICON = 3008,
    STONE_WASH = 3015,
    POWER_LABEL = 4000,
    LEVEL = 4001,
    OCCUPATION = 4002,
    FIRST_LINE = 4004,
    NOTE_FRAME = 4013,
    NOTE = 4014,
    GOLD = 4018,
    STONES = 4019,
    GRADE = 4020,
    MONEY = 4021,
    GOLD_FRAME = 4022,
    STONE_FRAME = 4023,
    POWER = 4024,
    FIRST_TAB = 5000,
    GET_GOLD = 5004,
    GET_MONEY = 5005,
    LIST = 5006,
    LIST_PITCH = 5007,
    LIST_TITLE = 5008,
    GET_STONES = 5009,
};

enum Text {
    kFirstOccupation = 10178,
    kLevelOfName = 10207,
    kNameless = 10227,
    kLevel = 10401,
    kOccupation = 10402,
    kLockNeedsGold = 10490,
    kWash = 10504,
    kAllLocked = 10618,
    kFirstGrade = 10970,
    kTooFewStones = 11344,
    kStonePrice = 11345,
    kNote = 11572,
    kTitle = 38040,
    kHelp = 160033,
};
// Indexed by kind - 1, as are kVipRights and m_gold. The text ids don't rise with the kind.
constexpr int kGoldPrices[] = {10412, 10409, 10410};

// A 0 means that no right is needed: the first wash is open to everyone, the second asks for right
// 8 and the third for 9.
constexpr int kVipRights[] = {0, 8, 9};  // of the gold washes
constexpr unsigned kGoldToLock = 10;
constexpr unsigned kLocked = 0xFF635A52;
constexpr unsigned kStoneIcon = 80, kGoldIcon = 29;
constexpr int kWashSound = 31;

// Without its marks.
constexpr EquipLook kPlainPiece = {
    .frame = Framed::Always, .inset = 5, .level = Corner::None, .star = Corner::None, .gem = Corner::None};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(UPPER_FRAME, "StaticNormal3"),
    dress::Frame(LOWER_FRAME, "StaticNormal3"),
    dress::Frame(NOTE_FRAME, "StaticNormal6"),
    dress::Frame(FIRST_LINE_FRAME, "StaticNormal", 16),
    dress::Frame(FIRST_LINE_FRAME + 1, "StaticNormal", 16),
    dress::Frame(FIRST_LINE_FRAME + 2, "StaticNormal", 16),
    dress::Frame(FIRST_LINE_FRAME + 3, "StaticNormal", 16),
    dress::Icon(NAME, 10, 36),
    dress::Icon(POWER_LABEL, 25, 69),
    dress::Icon(EMBLEM, 14, 1),
};

EGoodProperty at(EGoodProperty first, int line)
{
    // Relies on the properties of the lines being numbered one after another.
    return static_cast<EGoodProperty>(first + line);
}

// Of a piece's costs.
int colourOf(const CGoods& piece)
{
    const unsigned colour = piece.getEGP(EGP_PINZHI);
    // Costs are looked up by colours 0 to 4; a piece of colour 5 or above uses those of colour 0.
    return colour <= 4 ? static_cast<int>(colour) : 0;
}

// Null when the tables have no cost for the combination, so callers test it before use.
const SpendInfo::Cost* costOf(int level, int colour, int kind)
{
    return CEquipRefreshConfig::GetInstance()->GetSpend(level, colour, kind);
}

// With what the kind of wash and the locked lines add; -1 for a wash that isn't in the tables.
int priceOf(const SpendInfo::Cost* cost, int SpendInfo::Cost::*amount, int kind, int locked)
{
    const CEquipRefreshConfig& config = *CEquipRefreshConfig::GetInstance();
    const auto* content = config.GetRefreshContent(kind);
    // The amount is multiplied by both factors: 100 at 1.5 for the kind and 2 for the locks gives
    // 300. Saturating keeps a huge product within int, and a negative one becomes 0, so that -1
    // keeps its meaning of no price.
    return cost && content
               ? std::max(ga::math::saturate<int>(static_cast<float>(cost->*amount) * content->costaddon *
                                                  config.GetLockAddon(locked)),
                          0)
               : -1;
}

}  // namespace

void CWashRefinePage::Build()
{
    Purse purse = PurseFields(0);
    purse.cells = {{{Coin::Gold, GOLD_FRAME, GOLD_ICON, GOLD, GET_GOLD},
                    {Coin::Material, STONE_FRAME, STONE_ICON, STONES, GET_STONES},
                    {Coin::Money, MONEY_FRAME, MONEY_ICON, MONEY, GET_MONEY}}};
    // Comes first, as the base asks: it furnishes the page and places the tabs and the list that
    // the rest builds on.
    PlaceUpgrade({.kind = Upgrade::Wash,
                  .page = {.title = TITLE,
                           .titleText = kTitle,
                           .close = CLOSE,
                           .help = HELP,
                           .helpText = kHelp,
                           .purse = purse},
                  .firstTab = FIRST_TAB,
                  .list = {LIST_TITLE, LIST_ROW, LIST_PITCH, LIST, kPlainPiece},
                  .openSound = kOpenSound});
    Wear(kDress);
    MakeInert({TITLE});
    SetText(NOTE, GetStringByID(kNote));
    for (unsigned line = 0; line < kLines; ++line) {
        // Frames and lock icons are made inert so they don't take the taps meant for the lock
        // buttons.
        MakeInert({FIRST_LINE_FRAME + line, FIRST_LOCK_ICON + line});
        OnClick(FIRST_LOCK + line, [this, line] { toggleLock(line); });
    }
    for (int kind = 1; kind <= kWashes; ++kind) {
        OnClick(FIRST_WASH + kind - 1, kWashSound, [this, kind] { washForGold(kind); });
        // The captions are emptied because DrawOver paints price, icon and word over the buttons.
        SetText(FIRST_WASH + kind - 1, "");
    }
    OnClick(STONE_WASH, kWashSound, [this] { washForStones(); });
    m_sparks.Load("particles_effect/qianghuachenggong.plist");
}

// The piece

// Only with prices for it.
bool CWashRefinePage::CanShow(const CGoods& piece) const
{
    // Asks for the first kind alone. Another kind may still lack a cost; its price is then -1 and
    // its wash does nothing.
    return costOf(static_cast<int>(piece.getEGP(EGP_LEVELLIMIT)), colourOf(piece), 1);
}

// Runs before Describe, which refills the texts but leaves the locks as they are. Without the
// reset here, locks set for the last piece would carry over to this one and raise or change its
// prices.
void CWashRefinePage::Choose()
{
    m_lines = {};
    // Stops the effects of the last wash from playing on at the new piece's row.
    m_hasWashed = false;
    if (const CGoods* piece = GetPiece())
        Me().CleanGoodsPropertyLock(piece);
}

void CWashRefinePage::Describe(const CGoods& piece)
{
    const auto get = [&](EGoodProperty property) { return static_cast<int>(piece.getEGP(property)); };
    std::string name = GetStringByID(get(EGP_DISPLAYNAME));
    if (const int level = get(EGP_GOODSLEVEL))
        name += formatText(kLevelOfName, level);
    SetText(NAME, name, GetGoodNameColorByPinzhi(get(EGP_PINZHI)));
    const int grade = get(EGP_QUALITY), occupation = get(EGP_OCC);
    // Grades 1 to 5 take texts 10970 to 10974; anything else is nameless.
    SetText(GRADE, GetStringByID(grade >= 1 && grade <= 5 ? kFirstGrade + grade - 1 : kNameless));
    // Occupations 1 to 6 take texts 10178 to 10183, and other values the one after them, 10184.
    SetText(OCCUPATION, formatText(kOccupation,
                                   GetStringByID(kFirstOccupation +
                                                 (occupation >= 1 && occupation <= 6 ? occupation - 1 : 6))));
    // Level and colour must be stored before readLines, because it ends in freshPrices, which
    // looks up the costs by them.
    m_level = get(EGP_LEVELLIMIT);
    m_colour = colourOf(piece);
    SetText(LEVEL, formatText(kLevel, m_level));
    readLines(piece);
}

// Also called after a wash. It doesn't touch isLocked, so the player's locks last from one wash to
// the next.
void CWashRefinePage::readLines(const CGoods& piece)
{
    for (int i = 0; i < kLines; ++i) {
        Line& line = m_lines[i];
        const int kind = static_cast<int>(piece.getEGP(at(EGP_EXTRA_1, i)));
        // A line without a property has nothing to lock. Its text stays empty, which Replace and
        // DrawOver take as the sign of an unused line.
        Show(FIRST_LOCK + i, kind != 0);
        line.text.clear();
        if (kind != 0) {
            const EGoodProperty value = at(EGP_EXTRA_VALUE_1, i), colour = at(EGP_EXTRA_COLOR_1, i);
            const int text = TypeObtain(kind);
            // A property that has no value on the piece is shown by its text alone.
            line.text = piece.checkEGP(value)
                            ? SetTextPublic(piece, text, static_cast<float>(piece.getEGP(value)), colour)
                            : GetStringByID(text);
            line.colour = GetGoodNameColorByPinzhi(static_cast<int>(piece.getEGP(colour)));
        }
        showLine(i);
    }
    freshPrices();
}

void CWashRefinePage::showLine(int index)
{
    const Line& line = m_lines[index];
    // Colour tags within the text would override the grey of a locked line, so they are taken out.
    if (line.isLocked)
        SetText(FIRST_LINE + index, ga::ui::WithoutColourTags(line.text), kLocked);
    else
        SetText(FIRST_LINE + index, line.text, line.colour);
}

// Must follow each change of the locks or of the piece, since the number of locked lines goes into
// all the prices.
void CWashRefinePage::freshPrices()
{
    const int locked = static_cast<int>(std::ranges::count(m_lines, true, &Line::isLocked));
    for (int kind = 1; kind <= kWashes; ++kind)
        m_gold[kind - 1] = priceOf(costOf(m_level, m_colour, kind), &SpendInfo::Cost::gold, kind, locked);
    // Washing with stones has no kinds of its own: it uses the cost of kind 1, as washForStones
    // does in its request.
    const SpendInfo::Cost* cost = costOf(m_level, m_colour, 1);
    m_stones = priceOf(cost, &SpendInfo::Cost::repalcenum, 1, locked);
    m_stone = cost ? cost->replacegoods : "";
    m_purse.ShowMaterial(m_stone, kStoneIcon);
}

// The loop starts at 2 because the first wash needs no right and stays shown.
void CWashRefinePage::Update()
{
    UpgradePage::Update();
    for (int kind = 2; kind <= kWashes; ++kind)
        Show(FIRST_WASH + kind - 1, VipShows(kVipRights[kind - 1]));
}

// The marks that the base compares hold no extra properties, so the lines are read here directly.
// Ignored when the page is hidden or the piece is gone.
void CWashRefinePage::WashNewsDataReadR()
{
    const CGoods* piece = IsVisible() ? GetPiece() : nullptr;
    if (!piece)
        return;
    m_success.Restart();
    m_sparks.Restart();
    m_hasWashed = true;
    readLines(*piece);
}

// Washing

void CWashRefinePage::toggleLock(int line)
{
    // The gold is checked here but not spent. A lock is just a flag on this page until a wash
    // sends it along.
    if (Me().GetGold() < kGoldToLock)
        return TNoastL(kLockNeedsGold);
    m_lines[line].isLocked = !m_lines[line].isLocked;
    showLine(line);
    freshPrices();
}

void CWashRefinePage::washForGold(int kind)
{
    // The right is checked before the price and the gold, so a player without it isn't sent
    // through the later checks.
    if (const int right = kVipRights[kind - 1]; right != 0 && !VipAllows(right))
        return;
    // Replace comes last, so its message appears only to someone who could pay. A price of -1 ends
    // the chain in silence.
    if (const int price = m_gold[kind - 1]; price >= 0 && MayPayGold(price) && Replace())
        RightDataRefresh(kind, Cmd::tagEquipReFresh::kByGold);
}

void CWashRefinePage::washForStones()
{
    // Negative means that the tables have no price for this piece; m_stone may then be empty as
    // well.
    if (m_stones < 0)
        return;
    const int owned = Me().GetBackPackGoodsNum(m_stone);
    if (MayPay(owned, m_stones, [] { TNoastL(kTooFewStones); }) && Replace())
        RightDataRefresh(1, Cmd::tagEquipReFresh::kByStones);
}

// Whether there is anything to wash.
bool CWashRefinePage::Replace()
{
    // Changes nothing despite its name: it looks for a line that has a text and isn't locked, and
    // tells the player when there is none.
    const bool isAnyOpen =
        std::ranges::any_of(m_lines, [](const Line& line) { return !line.text.empty() && !line.isLocked; });
    if (!isAnyOpen)
        Tell(kAllLocked);
    return isAnyOpen;
}

void CWashRefinePage::RightDataRefresh(int kind, int payment)
{
    Cmd::tagEquipReFresh request;
    Cmd::setText(request.uuid, GetUuid());
    request.kind = kind;
    request.payment = payment;
    // Must equal the number of entries added below, as it tells how many follow the fixed part.
    // With the first and third lines locked it is 2, followed by EGP_EXTRA_1 and EGP_EXTRA_1 + 2.
    request.lockedCount = static_cast<int32_t>(std::ranges::count(m_lines, true, &Line::isLocked));
    RecordWriter record(request);
    for (int32_t line = 0; line < kLines; ++line) {
        if (m_lines[line].isLocked)
            record.add(static_cast<int32_t>(EGP_EXTRA_1) + line);
    }
    Me().SendCmdToMe(record.bytes());
}

// Drawing

void CWashRefinePage::DrawOver()
{
    // The base paints the tabs and the list first, so the effects below land on top of the chosen
    // row.
    UpgradePage::DrawOver();
    const CGoods* piece = GetPiece();
    if (!piece)
        return;
    DrawDigits(piece->GetGoodsPower(), RectOf(POWER));
    for (int i = 0; i < kLines; ++i) {
        if (!m_lines[i].text.empty())
            DrawIcon(RectOf(FIRST_LOCK_ICON + i), 5, m_lines[i].isLocked ? 23 : 24);
    }

    // Skips washes without a price and buttons hidden by Update, which would otherwise leave a
    // caption with no button under it.
    const auto drawPrice = [this](unsigned button, int text, int price, int icon) {
        if (price >= 0 && Get<ga::ui::Control>(button).IsVisible())
            DrawRun({{formatText(text, price)}, {.icon = icon}, {GetStringByID(kWash)}}, RectOf(button),
                    {.colour = 0xFFFFFEF0, .scale = 1.2f, .outline = 0x33000000});
    };
    drawPrice(STONE_WASH, kStonePrice, m_stones, kStoneIcon);
    for (int i = 0; i < kWashes; ++i)
        drawPrice(FIRST_WASH + i, kGoldPrices[i], m_gold[i], kGoldIcon);

    const RECTF row = GetChosenRow();
    // The row is empty while it is scrolled out of sight, and the effects have no place to play
    // then.
    if (!m_hasWashed || IsEmpty(row))
        return;
    // The animation is drawn until it has played once; Restart in WashNewsDataReadR makes it run
    // again for the next wash.
    if (!m_success.HasPlayed())
        m_success.Draw(row.left - 19, row.top - 19);
    m_sparks.DrawAt(Centre(row));
}
