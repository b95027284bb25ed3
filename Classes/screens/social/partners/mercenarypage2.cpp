/*
 * Offers two lists of players to choose from: those for hire, and up to five stars to fight, with
 * a view of the rules beside them. Open empties both lists, asks the server for the one it needs
 * and sets the view through show; the answers arrive in SetMercenaries and SetMingXingMercenaries,
 * which turn them into sorted entries. m_type decides which controls and rows are seen and which
 * touches are registered. A choice ends in a request to the server, and leaving leads back to
 * CMercenaryPage1, from the rules by way of the stars.
 */
#include "Classes/screens/social/partners/mercenarypage2.h"

#include <algorithm>
#include <utility>

#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/partners/mercenarypage1.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/social/mercenaries.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::math::saturate;

namespace {

enum Id {
    CLOSE = 1003,
    WINDOW = 1004,
    PANEL = 2000,
    TIME = 2002,
    COOLDOWN = 2004,
    RULES = 2005,
    END_COOLDOWN = 2006,
    BACK = 2007,
    RULES_FRAME = 3000,
    RULES_TEXT = 3001,
    FIRST_STAR = 4000,
    HEADINGS = 5000,
    LIST = 5100,
    FIRST_ROW = 5200,
    DOTS = 5300,
    FIRST_COLUMN = 6000,
};

// Of a star's row, which comes every 100 numbers.
enum Part { GROUND, ICON, HEAD, RANK, NAME, LEVEL, POWER, PRICE, PRICE_ICON, FIGHT, PARTS };
// Of the others' rows.
enum Column { PLACE, HIS_NAME, OCCUPATION, HIS_LEVEL, POWER_ICON, HIS_POWER, HIS_PRICE, CURRENCY, COLUMNS };

enum Text {
    kTheRules = 10473,
    kLook = 30067,
    kYes = 30136,
    kNo = 30137,
    kTitle = 30140,
    kLevel = 30425,
    kPrice = 30442,
    kReallyHire = 30444,
    kNoCooldown = 30473,
    kReallyPay = 30474,
    kIsYou = 30483,
};

constexpr int kStarRows = 5, kRows = 10;
constexpr unsigned kRedTint = 0xFFFF0000;

constexpr Dress kDress[] = {
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Icon(1000, 0, 189),
    dress::Icon(1001, 12, 17),
    dress::Frame(1005, "StaticNormal5"),
    dress::Frame(PANEL, "StaticNormal3").IfShown(),
};

// The third row's price, for example, is 4000 + 100 * 2 + 7 = 4207. The order of Part is therefore
// the order of the control numbers and can't be changed alone.
constexpr unsigned partOf(int row, int part)
{
    return FIRST_STAR + 100 * row + part;
}

unsigned currencyIcon(bool isForGold)
{
    return isForGold ? 29 : 30;
}

void hire(uint32_t id)
{
    PlayUiSoundEffect(17);
    Cmd::tagHireListedPlayer request;
    request.roleId = id;
    SendRequest(request, " ,roleid:%d", static_cast<int>(id));
}

}  // namespace

// Opening and leaving

void CMercenaryPage2::Build()
{
    Center();
    Wear(kDress);
    // RULES, END_COOLDOWN and the rows below take no touches as controls, because DrawOver and
    // drawMercenary register touches on their rectangles themselves.
    MakeInert({WINDOW, PANEL, RULES, END_COOLDOWN, LIST, DOTS});
    SetText(RULES_TEXT, GetStringByID(kTheRules));
    m_mercenaries.Place(LIST);
    for (int row = 0; row < kRows; ++row)
        MakeInert({FIRST_ROW + static_cast<unsigned>(row)});
    for (int row = 0; row < kStarRows; ++row)
        OnClick(partOf(row, FIGHT), [this, row] { challenge(row); });
    OnClose(CLOSE, kCloseSound, [this] { leave(); });
    OnClick(BACK, [this] { leave(); });
}

void CMercenaryPage2::Open(OPENPAGETYPE type)
{
    // 0 selects nobody, since SetMercenaries lets no such id through. The old entries go before
    // the answer comes, so that nobody can be chosen from an outdated list.
    m_selected = 0;
    m_mercenaries.Clear();
    m_stars.clear();
    if (type == kStars)
        AskServer<Cmd::tagStarPlayers>();
    else if (type == kHires)
        AskServer<Cmd::tagHirablePlayers>();
    show(type);
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CMercenaryPage2::Close()
{
    ShowWindow(false);
    m_mercenaries.Clear();
    m_stars.clear();
}

void CMercenaryPage2::leave()
{
    // The button for the rules only switches the view. The way back goes through Open, which
    // empties the stars and asks for them again.
    if (m_type == kRules)
        return Open(kStars);
    Close();
    OpenPage<CMercenaryPage1>();
}

void CMercenaryPage2::show(OPENPAGETYPE type)
{
    // Set first, because fillRow, called at the end, reads it.
    m_type = type;
    Show(PANEL, type != kStars);
    // The numbers 2001 to 2006, among them both times and both buttons, stay on beside the rules
    // as well as beside the stars.
    for (unsigned id = PANEL + 1; id < BACK; ++id)
        Show(id, type != kHires);
    Show({BACK, RULES_FRAME, RULES_TEXT}, type == kRules);
    Show({HEADINGS, HEADINGS + 1, LIST, DOTS}, type == kHires);
    for (unsigned row = 0; row < kRows; ++row)
        Show(FIRST_ROW + row, type == kHires);
    for (unsigned column = 0; column < COLUMNS; ++column)
        Show(FIRST_COLUMN + column, type == kHires);
    for (int row = 0; row < kStarRows; ++row)
        fillRow(row);
}

// What the server tells

CMercenaryPage2::Entry CMercenaryPage2::describe(const Cmd::StarPlayer& player)
{
    const tagNewRoleInfo& info = GetModelInfo(player.occupation);
    // Currency 1 is gold and 0 money. Any other value gives a price of 0, for which neither a
    // price nor its icon is shown. An occupation without a model leaves the title empty.
    return {.id = player.id,
            .name = MakePlain(Cmd::text(player.name)),
            .level = saturate<int>(uint32_t{player.level}),
            .power = player.power,
            .isForGold = player.currency == 1,
            .price = player.currency <= 1 ? int{player.price} : 0,
            .occupation = player.occupation,
            .title = info.occupation != 0 ? GetRoleOccName(info, player.occupationLevel) : ""};
}

void CMercenaryPage2::SetMercenaries(const std::vector<Cmd::HirablePlayer>& players)
{
    const CPlayer* me = GetMainPlayer();
    std::vector<Entry> entries;
    for (const Cmd::HirablePlayer& player : players) {
        // The player himself, ids of 0 and nameless entries are left out. Without a main player
        // nobody passes, and the list stays empty.
        if (me && player.id != 0 && player.id != me->GetID() && player.name[0])
            entries.push_back(describe(player));
    }
    // The second sort is the stronger one, and being stable it keeps the order by power among
    // equals; a price in money counts as 0 there. With A (gold 50, power 10), B (money 900, power
    // 80) and C (gold 50, power 30) the first gives B, C, A and the second C, A, B.
    std::ranges::stable_sort(entries, std::ranges::greater(), &Entry::power);
    std::ranges::stable_sort(entries, std::ranges::greater(),
                             [](const Entry& entry) { return entry.isForGold ? entry.price : 0; });
    m_mercenaries.Set(std::move(entries));
}

void CMercenaryPage2::SetMingXingMercenaries(const std::vector<Cmd::StarPlayer>& stars)
{
    m_stars.clear();
    for (const Cmd::StarPlayer& star : stars) {
        // The first five that are valid are kept before the sorting, so a sixth is dropped however
        // strong he is. The player himself may be among them; challenge deals with that.
        if (star.id != 0 && star.name[0] && m_stars.size() < kStarRows)
            m_stars.push_back(describe(star));
    }
    SortByExchange(m_stars, [](const Entry& star) { return star.power; });
    for (int row = 0; row < kStarRows; ++row)
        fillRow(row);
}

void CMercenaryPage2::fillRow(int row)
{
    // With three stars the rows 0 to 2 are filled and the parts of 3 and 4 hidden. In the other
    // views all are hidden, though the stars are kept.
    const bool isFilled = m_type == kStars && row < std::ssize(m_stars);
    for (int part = 0; part < PARTS; ++part)
        Show(partOf(row, part), isFilled);
    if (!isFilled)
        return;
    const Entry& star = m_stars[row];
    SetText(partOf(row, RANK), std::to_string(row + 1));
    SetText(partOf(row, NAME), star.name);
    SetText(partOf(row, LEVEL), formatText(kLevel, star.level));
    SetText(partOf(row, POWER), std::to_string(star.power));
    SetText(partOf(row, PRICE), star.price > 0 ? formatText(kPrice, star.price) : "");
}

void CMercenaryPage2::SetLastFightTime(uint32_t time)
{
    m_nextFight = time + kStarCooldown;
}

// Takes ownership of the star and hands it to the role state; null ends the fight. Then the state
// is reset only if it was that of a star fight, so another kind of fight is not disturbed. The
// pointer is tested before the move, after which it would be null.
void CMercenaryPage2::SetTiaoZhanMingXingPlayer(std::unique_ptr<CPlayer> star)
{
    RoleState& role = GetRoleState();
    if (star)
        role.m_eFightSceneState = FIGHTSCENESTATE_STAR;
    else if (role.m_eFightSceneState == FIGHTSCENESTATE_STAR)
        role.m_eFightSceneState = FIGHTSCENESTATE_NONE;
    role.m_star = std::move(star);
}

int64_t CMercenaryPage2::secondsToNextFight() const
{
    // Widened before the subtraction so that a moment in the past gives a negative number: 1000 -
    // 1300 is -300, which is raised to 0, and endCooldown takes 0 as nothing to pay for.
    return std::max<int64_t>(int64_t{m_nextFight} - GetServerClock().calendar(), 0);
}

// What he chooses

void CMercenaryPage2::endCooldown()
{
    const int64_t left = secondsToNextFight();
    if (left == 0)
        return TNotify(kNoCooldown);
    // Reckoned from the seconds left at this moment. The question keeps this price, although the
    // time runs on while it is open.
    const int price = GetStarCooldownPrice(left);
    if (MayPayGold(price))
        AskToPay(formatText(kReallyPay, price), price, [] { SendRequest<Cmd::tagEndStarCooldown>(); });
}

void CMercenaryPage2::challenge(int row)
{
    // The buttons were bound to row numbers in Build, not to stars, so a row may have nobody in
    // it.
    if (row >= std::ssize(m_stars))
        return;
    const uint32_t id = m_stars[row].id;
    if (id == Me().GetID())
        return TNotify(kIsYou);
    Cmd::tagStarFight request;
    request.starId = id;
    SendRequest(request, " ,role2fight:%d", static_cast<int>(id));
}

void CMercenaryPage2::choose(int index)
{
    // He is marked even if no question can follow. id and price are copied into the actions below,
    // because the list may be replaced or cleared before the answer, and the index could then mean
    // somebody else.
    const uint32_t id = m_selected = m_mercenaries[index].id;
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (!box || HasToWaitForSale())
        return;
    const auto pay = [id, price = m_mercenaries[index].price] {
        if (HasPausedToPay(price))
            hire(id);
    };
    const auto look = [id] {
        RequestPlayerInfoByIdAndType(static_cast<int>(id), "", Cmd::tagSearchPlayer::kShow);
    };
    box->OpenYNL(formatText(kReallyHire, m_mercenaries[index].name), EMSG_YESNOLOOK, pay, look, {}, kYes,
                 kLook, kNo, kTitle, false, false, false);
}

// Drawing

void CMercenaryPage2::Update()
{
    SetText(TIME, GetServerClock().timeOfDay());
    std::string left;
    // The seconds have 64 bits; a number too large for int is held at its limit instead of
    // wrapping round.
    ChangeUint2TimeStr(saturate<int>(secondsToNextFight()), left);
    SetText(COOLDOWN, left);
}

void CMercenaryPage2::DrawUnder()
{
    for (int row = 0; m_type == kStars && row < std::ssize(m_stars); ++row)
        drawStar(row);
}

void CMercenaryPage2::drawStar(int row)
{
    const Entry& star = m_stars[row];
    const auto rectOf = [&](Part part) { return RectOf(partOf(row, part)); };
    DrawPanel(rectOf(GROUND), "StaticNormal", 16);
    DrawIcon(rectOf(ICON), 0, 192);
    if (const auto& role = GetModelInfo(star.occupation); role.occupation != 0)
        DrawIcon(rectOf(HEAD), role.smallHead.imageSet, role.smallHead.icon);
    const float size = TextHeight();
    // This icon has no control of its own: it is a square as high as the text, 30 to the left of
    // the power.
    DrawIcon(RectAt(rectOf(POWER).left - 30, rectOf(POWER).top, size, size), 0, 193, kRedTint);
    if (star.price > 0)
        DrawIcon(rectOf(PRICE_ICON), 0, currencyIcon(star.isForGold));
}

void CMercenaryPage2::DrawOver()
{
    // The hire view ends here, so the two buttons below can be touched only beside the stars and
    // the rules.
    if (m_type == kHires) {
        m_mercenaries.Pager::Draw([this](int index, int row, float dx) { drawMercenary(index, row, dx); });
        return m_mercenaries.DrawDots(RectOf(DOTS));
    }
    const auto button = [this](unsigned id, unsigned icon, float grow, auto act) {
        const bool isHeld = Touchable(RectOf(id), act, Fires::OnTap, kButtonSound);
        DrawButton(RectOf(id), {.icon = icon, .grow = grow},
                   isHeld ? ButtonState::Held : ButtonState::Normal);
    };
    button(RULES, 26, 0, [this] { show(kRules); });
    button(END_COOLDOWN, 49, 5, [this] { endCooldown(); });
}

void CMercenaryPage2::drawMercenary(int index, int row, float dx)
{
    const Entry& entry = m_mercenaries[index];
    const RECTF place = Moved(RectOf(FIRST_ROW + row), dx, 0);
    Touchable(
        place, [this, index] { choose(index); }, Fires::OnTap, kButtonSound);
    const bool isSelected = entry.id == m_selected;
    if (isSelected)
        DrawPanel(place, "StaticNormal10");
    const TextStyle style = {.colour = isSelected ? 0xFF977C64 : kPlainText};
    // A cell takes its width from the column's heading and its height from the row. dx moves it
    // along with the row: a heading from 100 to 160 and a dx of -40 give 60 to 120.
    const auto cell = [&](Column column) {
        const RECTF& heading = RectOf(FIRST_COLUMN + static_cast<unsigned>(column));
        return RECTF{heading.left + dx, heading.right + dx, place.top, place.bottom};
    };
    const auto icon = [&](Column column, unsigned number, unsigned colour) {
        DrawIcon(CentredIn(cell(column), TextHeight(), TextHeight()), 0, number, colour);
    };
    // index counts through the whole list and row only through what is in sight, so the numbering
    // goes on from page to page.
    DrawText(std::to_string(index + 1), cell(PLACE), style);
    DrawText(entry.name, cell(HIS_NAME), style);
    DrawText(entry.title, cell(OCCUPATION), style);
    DrawText(formatText(kLevel, entry.level), cell(HIS_LEVEL), style);
    icon(POWER_ICON, 193, kRedTint);
    DrawText(std::to_string(entry.power), cell(HIS_POWER), style);
    if (entry.price > 0) {
        DrawText(formatText(kPrice, entry.price), cell(HIS_PRICE), style);
        icon(CURRENCY, currencyIcon(entry.isForGold), kWhite);
    }
}
