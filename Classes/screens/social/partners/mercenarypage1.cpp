/*
 * Turns what the server reports about the player's own hire price and his two hired companions
 * into a page, and his taps into requests. Opening empties the places and marks the page as
 * wanted; it appears once Data arrives, and DataRead then fills the places one by one. A request
 * leaves the shown values as they are until the matching answer, such as SetStatus or HireRemove,
 * changes them. The condition of a place is not stored: stateOf works it out afresh whenever the
 * place is drawn, written or touched.
 */
#include "Classes/screens/social/partners/mercenarypage1.h"

#include <algorithm>
#include <utility>

#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/ui/edit_box.h"

class CWaitingPage;

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::EditBox;

namespace {

// showHistory walks through the numbers from PLACE to TAKE_INCOME, named here or not, so that
// stretch has to hold nothing but the offer. NEW_PRICE and CONFIRM_PRICE lie beyond it and are
// switched by editPrice.
enum Id {
    HEAD_ORNAMENT = 1000,
    CLOSE = 1003,
    WINDOW = 1004,
    PLACE = 2001,
    OWN_FRAME = 2002,
    SERVER_COUNT = 2004,
    SERVER_ICON = 2005,
    HIRES = 2006,
    PRICE = 2008,
    PRICE_ICON = 2009,
    CHANGE_PRICE = 2010,
    GOLD = 2012,
    GOLD_ICON = 2013,
    MONEY = 2014,
    MONEY_ICON = 2015,
    TAKE_INCOME = 2016,
    HISTORY = 2017,
    NEW_PRICE = 2018,
    CONFIRM_PRICE = 2019,
    RECORDS = 2020,
    SCROLLBAR = 2021,
    EMPTY_BAR = 2022,
    FIRST_RECORD = 2023,
    STAR_FACE = 3003,
    STARS = 3004,
};

// Of the first place; the other one's follow, the two with a step of 2.
enum FirstId {
    AREA = 3001,
    // MODEL and NAME are interleaved: 3005 and 3006 belong to the first place, 3007 and 3008 to
    // the second. They are reached with 2 * place, the others with place alone.
    MODEL = 3005,  // 2
    NAME = 3006,   // 2
    FACE = 3009,
    DISMISS = 3011,
    TIME = 4000,
    MODEL_AREA = 4002,
};

enum Text {
    kFirstPrice = 10126,
    kRecordBegin = 10127,
    kRecordEnd = 10174,
    kToOffer = 10199,
    kNoPlace = 10461,
    kToHistory = 10468,
    kStars = 10469,
    kNameAndLevel = 10470,
    kNobody = 10471,
    kPlace = 10472,
    kIsDead = 10474,
    kCanReturn = 10475,
    kDismiss = 10476,
    kNoIncome = 10478,
    kIncomeTaken = 10479,
    kWrongPrice = 10480,
    kNeedsGold = 10481,
    kDismissed = 10483,
    kPaid = 10484,
    kPaidOther = 10485,
    kRelived = 10486,
    kNoStars = 10487,
    kPriceIsFixed = 10488,
    kIsExpired = 10493,
    kCanStay = 10494,
    kTime = 10495,
    kNeedsMoney = 10496,
    kRehiredForGold = 10497,
    kRehired = 10498,
    kNeedsLevel = 10499,
    kSecondNeedsLevel = 10500,
    kSecondLocked = 10501,
    kFirstFirst = 10502,
    kHires = 10509,
    kPriceIsInGold = 11001,
};

// Both ends are allowed. confirmPrice refuses what lies outside them, while SetStatus pulls it in.
constexpr unsigned kLeastPrice = 100, kHighestPrice = 999'999;
constexpr unsigned kLastPlace = 50;  // that is named
// From the first level on he may hire at all, from the second on into both places.
constexpr int kFirstLevel = 5, kSecondLevel = 20;
constexpr float kRecordPitch = 50;
constexpr int kRecordsInSight = 8;

constexpr unsigned kDarkText = 0xFF43332A, kRedText = 0xFFA60800;
constexpr TextStyle kCaption = {.colour = 0xFFFFD59A, .scale = 1.1f, .outline = kBlack, .foot = 0xFFFF8400};

constexpr Dress kDress[] = {
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Icon(HEAD_ORNAMENT, 0, 189),
    dress::Icon(1001, 12, 17),
    dress::Icon(2000, 12, 1),
    dress::Frame(PLACE, "StaticNormal5").IfShown(),
    dress::Frame(OWN_FRAME, "StaticNormal7").IfShown(),
    dress::Frame(HIRES, "StaticNormal7").IfShown(),
    dress::Frame(3000, "StaticNormal3"),
    dress::Frame(AREA, "StaticNormal3"),
    dress::Frame(AREA + 1, "StaticNormal3"),
    dress::Icon(STAR_FACE, 10, 1, 0xFF666666).Over(),
    dress::Icon(SERVER_ICON, 0, 193, 0xFFFF0000).IfShown().Over(),
    dress::Icon(GOLD_ICON, 0, 29).IfShown().Over(),
    dress::Icon(MONEY_ICON, 0, 30).IfShown().Over(),
};

void setColoured(Control& control, std::string_view text, unsigned colour)
{
    control.SetWindowText(text);
    control.SetTextColor(colour, colour, 0);
}

// For requests that need nothing but the id of the hired player. The place itself changes later,
// through HireRemove or MercenaryRevive.
template <class Request>
void sendForRole(const COfflinePlayer& player)
{
    Request request;
    request.roleId = player.GetID();
    SendRequest(request, " ,roleid:%d", static_cast<int>(request.roleId));
}

}  // namespace

void CMercenaryPage1::Build()
{
    Center();
    Wear(kDress);
    // The areas take no touches as controls, because drawPlace and drawHired register touches on
    // the same rectangles themselves.
    MakeInert({STAR_FACE, FACE, FACE + 1, AREA, AREA + 1, MODEL_AREA, MODEL_AREA + 1, RECORDS});
    Get<EditBox>(NEW_PRICE).SetDigitsOnly(true);
    m_records.Place(RECORDS, FIRST_RECORD, {.pitch = kRecordPitch, .rowsInSight = kRecordsInSight});
    m_records.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    // Comes after m_records has got its place, since it clears and resets that list.
    showHistory(false);

    OnClose(CLOSE, kCloseSound);
    OnClick(CHANGE_PRICE, kNoSound, [this] { changePrice(); });
    OnClick(CONFIRM_PRICE, kNoSound, [this] { confirmPrice(); });
    OnClick(TAKE_INCOME, kNoSound, [this] { takeIncome(); });
    // Going back to the offer needs no request. The other way only asks: the view changes when
    // ReadHireRecord brings the answer.
    OnClick(HISTORY, kNoSound,
            [this] { m_showsHistory ? showHistory(false) : AskServer<Cmd::tagHireHistory>(); });
    OnClick(STARS, kNoSound, [this] {
        if (m_data.canChallengeStars)
            openSelection(CMercenaryPage2::kStars);
    });
    for (int place = 0; place < kPlaces; ++place)
        OnClick(DISMISS + place, kNoSound, [this, place] { dismiss(place); });
}

void CMercenaryPage1::Open()
{
    m_isOpen = true;
    m_hired = {};
    Want(*this);
    BarHirePrompt();
}

void CMercenaryPage1::ShowWindow(bool show)
{
    Page::ShowWindow(show);
    // Tested after the base call, so hiding a page that has not appeared yet counts too and
    // cancels the pending opening. The companions are released with it; Data and DataRead have to
    // bring them anew.
    if (IsVisible())
        return;
    m_isOpen = false;
    m_hired = {};
}

void CMercenaryPage1::openSelection(CMercenaryPage2::OPENPAGETYPE type)
{
    Close();
    OpenPage<CMercenaryPage2>(type);
}

// What the server tells

void CMercenaryPage1::Data(const PLAYERDATA& data)
{
    // Has to run before the DataRead calls that belong to it, since it empties both places. m_data
    // is set before showHistory, because editPrice, called from there, reads isPriceInGold. The
    // numbers are kept even if the page is not to be shown.
    m_hired = {};
    m_data = data;
    showHistory(false);
    showOffer();
    // A visible page stays open when news comes; a hidden one appears only if it is still the
    // wanted one. Otherwise m_isOpen falls to false, and DataRead drops the companions that
    // follow.
    m_isOpen = m_isOpen && (IsVisible() || IsStillWanted(*this));
    ClosePage<CMercenaryPage2>();
    if (!m_isOpen)
        return;
    ClosePage<CWaitingPage>();
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
}

void CMercenaryPage1::showOffer()
{
    SetText(PRICE, std::to_string(m_data.price));
    SetText(SERVER_COUNT, std::to_string(m_data.serverCount));
    SetText(GOLD, std::to_string(m_data.goldIncome));
    SetText(MONEY, std::to_string(m_data.moneyIncome));
    SetText(HIRES, formatText(kHires, m_data.hires, m_data.mostHires));
    // Places 1 to 50 are named by their number; 0 and 51 both get the text for no place.
    SetText(PLACE, m_data.place >= 1 && m_data.place <= kLastPlace ? formatText(kPlace, m_data.place)
                                                                   : GetStringByID(kNoPlace));
}

void CMercenaryPage1::DataRead(int place, HIRENEWS hired, int64_t seconds)
{
    CPlayer* player = GetMainPlayer();
    if (!player || !hired.player || place < 0 || place >= kPlaces)
        return;
    // The script hears of the companion even while the page is closed. In that case hired is
    // dropped on return, together with the player it owns.
    player->ExcuteScriptFunction("clienthiremercenary");
    if (!m_isOpen)
        return;
    // Started before the move, so that the running countdown goes into the place with the rest.
    hired.time.Start(seconds);
    m_hired[place] = std::move(hired);
}

void CMercenaryPage1::SetStatus(unsigned price)
{
    // The server's price is brought into range: 50 is kept as 100, 2000000 as 999999. The input
    // that confirmPrice left open is closed below.
    m_data.price = std::clamp(price, kLeastPrice, kHighestPrice);
    showOffer();
    editPrice(false);
}

void CMercenaryPage1::GetIncome()
{
    TNoastL(kIncomeTaken);
    // The amounts go to 0 here and not in takeIncome, so a request that gets no answer leaves them
    // on show.
    m_data.goldIncome = m_data.moneyIncome = 0;
    showOffer();
}

// Skips empty places and gives null if nobody has this id. The result points into m_hired itself,
// so what a caller changes through it is seen by the next drawing.
CMercenaryPage1::HIRENEWS* CMercenaryPage1::findHired(unsigned roleId)
{
    const auto hired = std::ranges::find_if(
        m_hired, [&](const HIRENEWS& other) { return other.player && other.player->GetID() == roleId; });
    return hired == m_hired.end() ? nullptr : &*hired;
}

void CMercenaryPage1::HireRemove(unsigned roleId)
{
    HIRENEWS* hired = findHired(roleId);
    if (!hired)
        return;
    // The name has to be read before the place is emptied, which destroys the player.
    TNoastL({formatText(kDismissed, MakePlain(hired->player->GetName()))});
    *hired = {};
}

// The countdown is not touched, so one whose time has run out meanwhile still counts as expired.
void CMercenaryPage1::MercenaryRevive(unsigned roleId)
{
    if (HIRENEWS* hired = findHired(roleId)) {
        hired->isDead = false;
        TNoastL({formatText(kRelived, MakePlain(hired->player->GetName()), hired->relivePrice)});
    }
}

// Unlike the other form this one starts the countdown again, with a negative number of seconds
// taken as 0, and names the price of the new hire in the currency stored with it.
void CMercenaryPage1::MercenaryRevive(unsigned roleId, int64_t seconds)
{
    if (HIRENEWS* hired = findHired(roleId)) {
        hired->isDead = false;
        hired->time.Start(std::max<int64_t>(seconds, 0));
        TNoastL({formatText(hired->currency == 1 ? kRehiredForGold : kRehired,
                            MakePlain(hired->player->GetName()), hired->rehirePrice)});
    }
}

void CMercenaryPage1::ReadHireRecord(std::vector<HIRERECORD> records)
{
    // The records go in first, as showHistory(true) keeps them. showHistory(false) throws them
    // away, which is why the button asks the server again for each look at the history.
    m_records.Set(std::move(records));
    showHistory(true);
}

// The offer and the history

void CMercenaryPage1::showHistory(bool show)
{
    m_showsHistory = show;
    for (unsigned id = PLACE; id <= TAKE_INCOME; ++id)
        Show(id, !show);
    Show(FIRST_RECORD, show);
    if (!show)
        m_records.Clear();
    m_records.Reset();
    // Has to follow the loop above, which shows CHANGE_PRICE (2010) along with the offer.
    // editPrice hides it again if the price is in gold, and closes an open input. It reads
    // m_showsHistory, which is therefore set at the top.
    editPrice(false);
    setColoured(Get<Control>(HISTORY), GetStringByID(show ? kToOffer : kToHistory),
                show ? kGoldText : kRedText);
}

void CMercenaryPage1::editPrice(bool edit)
{
    Show({NEW_PRICE, CONFIRM_PRICE}, edit);
    Show(CHANGE_PRICE, !edit && !m_showsHistory && !m_data.isPriceInGold);
}

void CMercenaryPage1::changePrice()
{
    if (m_data.isPriceInGold)
        return TNoastL(kPriceIsInGold);
    // The button stays visible for a fixed price, so a tap on it has to explain itself.
    if (!m_data.canChangePrice)
        return TNoastL(kPriceIsFixed);
    editPrice(true);
    EditBox& price = Get<EditBox>(NEW_PRICE);
    price.Clear();
    ActiveControl(NEW_PRICE);
    // The suggested price is kept in the text table, so it has to be turned from text into a
    // number.
    price.InsertInt(ga::math::str2int32(GetStringByID(kFirstPrice)));
}

void CMercenaryPage1::confirmPrice()
{
    const int price = Get<EditBox>(NEW_PRICE).GetEditTextByInt();
    // 99 and 1000000 are refused, 100 and 999999 pass. m_data keeps the old price until SetStatus.
    if (price < static_cast<int>(kLeastPrice) || price > static_cast<int>(kHighestPrice))
        return TNoastL(kWrongPrice);
    Cmd::tagHirePrice request;
    request.price = static_cast<uint32_t>(price);
    SendRequest(request, " ,price:%d", price);
}

void CMercenaryPage1::takeIncome()
{
    if (m_data.goldIncome == 0 && m_data.moneyIncome == 0)
        return TNoastL(kNoIncome);
    SendRequest<Cmd::tagHireIncome>();
}

// The places

CMercenaryPage1::State CMercenaryPage1::stateOf(int place) const
{
    const HIRENEWS& hired = m_hired[place];
    if (!hired.player)
        return State::Empty;
    // Asked before isDead: a fallen companion whose time is up counts as expired. A touch then
    // leads to a new hire, which brings time and clears isDead as well, whereas calling him back
    // would bring no time.
    if (hired.time.GetSeconds() == 0)
        return State::Expired;
    return hired.isDead ? State::Dead : State::Alive;
}

bool CMercenaryPage1::isLocked(int place) const
{
    // At level 19 the second place is locked, at 20 it is open. The first is not locked, though
    // hireInto still wants level 5 for it.
    return place == 1 && Me().GetRoleLevel() < kSecondLevel;
}

void CMercenaryPage1::dismiss(int place)
{
    if (m_hired[place].player)
        sendForRole<Cmd::tagFireHiredPlayer>(*m_hired[place].player);
}

void CMercenaryPage1::look(int place)
{
    if (m_hired[place].player)
        RequestPlayerInfoByIdAndType(static_cast<int>(m_hired[place].player->GetID()), "",
                                     Cmd::tagSearchPlayer::kShow);
}

void CMercenaryPage1::touchPlace(int place)
{
    // A living companion needs nothing from this touch, so there is not even a sound.
    if (stateOf(place) == State::Alive)
        return;
    PlayUiSoundEffect(kButtonSound);
    switch (stateOf(place)) {
        case State::Dead:
            return relive(m_hired[place]);
        case State::Expired:
            return rehire(m_hired[place]);
        default:
            return hireInto(place);
    }
}

// The order of the checks picks the message. At level 3 he is told of level 5. At level 12, with
// the first place taken, a touch on the second tells him of level 20; with the first still free it
// tells him to fill that one first. From level 20 on none of them applies.
void CMercenaryPage1::hireInto(int place)
{
    const int level = Me().GetRoleLevel();
    if (level < kFirstLevel)
        return TNoastL({formatText(kNeedsLevel, kFirstLevel)});
    if (level < kSecondLevel && m_hired[0].player)
        return TNoastL({formatText(kSecondNeedsLevel, kSecondLevel)});
    if (isLocked(place))
        return TNoastL(kFirstFirst);
    openSelection(CMercenaryPage2::kHires);
}

// This price is in money, whatever the currency of the hire. isDead stays set until
// MercenaryRevive reports his return.
void CMercenaryPage1::relive(const HIRENEWS& hired)
{
    const auto lacks = [&] { TNoastL({formatText(kNeedsMoney, hired.relivePrice)}); };
    if (MayPay(Me().GetMoney(), hired.relivePrice, lacks))
        sendForRole<Cmd::tagReliveHiredPlayer>(*hired.player);
}

void CMercenaryPage1::rehire(const HIRENEWS& hired)
{
    const CPlayer& player = Me();
    const auto lacks = [&] {
        if (hired.currency == 1)
            TNoastL({formatText(kNeedsGold, hired.rehirePrice)});
        else
            OfferGold();
    };
    // Currency 0 is weighed against his money, any other value against his gold.
    if (!MayPay(hired.currency == 0 ? player.GetMoney() : player.GetGold(), hired.rehirePrice, lacks))
        return;
    Cmd::tagRehirePlayer request;
    request.roleId = hired.player->GetID();
    SendRequest(request, " ,roleid:%d ,callnow:%d", static_cast<int>(request.roleId), request.callsNow);
}

// Drawing

void CMercenaryPage1::Update()
{
    for (int place = 0; place < kPlaces; ++place)
        tellOf(place);
}

// Brings the controls of one place in line with its state. The fallen and the expired can be
// dismissed too, so a place can be freed without paying again. Their name is hidden, because
// drawHired writes a notice there instead. An empty place that is locked gets a blank name, as
// drawPlace writes the reason across its area.
void CMercenaryPage1::tellOf(int place)
{
    const HIRENEWS& hired = m_hired[place];
    const State state = stateOf(place);
    Control& name = Get<Control>(NAME + 2 * place);
    Show(DISMISS + place, state != State::Empty);
    Show(FACE + place, state == State::Empty);
    SetText(DISMISS + place, GetStringByID(kDismiss));
    name.ShowWindow(state == State::Empty || state == State::Alive);
    if (state == State::Empty) {
        setColoured(name, isLocked(place) ? "" : GetStringByID(kNobody), kDarkText);
        return SetText(TIME + place, "");
    }
    setColoured(name,
                formatText(kNameAndLevel, MakePlain(hired.player->GetName()), hired.player->GetRoleLevel()),
                kGoldText);
    std::string time;
    ChangeUint2TimeStr(hired.time.GetSeconds(), time);
    SetText(TIME + place, formatText(kTime, time));
}

void CMercenaryPage1::DrawOver()
{
    if (m_showsHistory) {
        // Up to 8 records fit without scrolling, and an empty bar is painted for them; from 9 on
        // it is left out.
        if (m_records.size() <= kRecordsInSight)
            DrawPanel(RectOf(EMPTY_BAR), "ScrollbarNormal");
        m_records.Draw([](const HIRERECORD& record, const ListCell& row) { drawRecord(record, row.rect); });
    } else {
        DrawIcon(RectOf(PRICE_ICON), 0, m_data.isPriceInGold ? 29 : 30);
    }
    if (m_data.canChallengeStars)
        m_light.Draw(RectOf(STARS).left - 5, RectOf(STARS).top);
    for (int place = 0; place < kPlaces; ++place)
        drawPlace(place);
    DrawText(m_data.canChallengeStars ? kStars : kNoStars, RectOf(STAR_FACE), kCaption);
}

void CMercenaryPage1::drawPlace(int place)
{
    Touchable(RectOf(AREA + place), [this, place] { touchPlace(place); });
    if (m_hired[place].player)
        drawHired(place);
    else if (isLocked(place))
        DrawText(kSecondLocked, RectOf(AREA + place), {.colour = kGoldText, .scale = 1.1f});
    else
        DrawIcon(RectOf(FACE + place), 0, 18);
    // They lie above.
    for (const int id : {DISMISS + place, NAME + 2 * place, TIME + place}) {
        // Rendered by hand after the model and the panel, which would otherwise cover them. What
        // tellOf has hidden stays out.
        if (Control& control = Get<Control>(static_cast<unsigned>(id)); control.IsVisible())
            control.Render();
    }
}

void CMercenaryPage1::drawHired(int place)
{
    constexpr float kYaws[] = {-45, -75, -75, -77};
    HIRENEWS& hired = m_hired[place];
    const int occupation = hired.player->GetOcupation();
    // Occupations count from 1: the first is turned by -45, the fourth by -77. One outside 1 to 4
    // gets 0 instead of reading beyond the table.
    const float yaw = occupation >= 1 && occupation <= std::ssize(kYaws) ? kYaws[occupation - 1] : 0;
    DrawRole(*hired.player, RectOf(MODEL + 2 * place), hired.pose, yaw, "s000", 1, {.zNear = 2});
    if (const State state = stateOf(place); state != State::Alive) {
        const bool isDead = state == State::Dead;
        const RECTF& face = RectOf(FACE + place);
        DrawPanel(RectOf(AREA + place), "StaticNormal3");
        DrawText(isDead ? kIsDead : kIsExpired, face, {.colour = kRedText, .scale = 1.1f});
        // The panel covers the model, and both texts lie on the panel. y grows downwards, so this
        // line stands above the other: with a text height of 20 it is moved by -38.
        DrawText(isDead ? kCanReturn : kCanStay, Moved(face, 0, -0.9f * TextHeight() - 20),
                 {.colour = kGoldText, .scale = 0.9f});
    }
    const RECTF& area = RectOf(MODEL_AREA + place);
    const bool isHeld = Touchable(area, [this, place] { look(place); });
    DrawIcon(Grow(area, isHeld ? 5.0f : 0.0f), 0, 41);
}

void CMercenaryPage1::drawRecord(const HIRERECORD& record, const RECTF& row)
{
    constexpr TextStyle kStyle = {.colour = 0xFF977C64, .scale = 0.9f, .align = Align::Left};
    const float height = TextHeight(kStyle);
    RECTF line = row;
    // Two lines share the row, and this is the lower one. For a row from 0 to 50 and a text height
    // of 18, bottom is 50 + 16 - 15 = 51 and top is 33; the amount, drawn last, is moved up by one
    // line to 15 to 33.
    line.bottom = row.bottom + (row.Height() - height) / 2 - 15;
    line.top = line.bottom - height;
    DrawRun({{.text = GetStringByID(kRecordBegin)},
             {.text = record.text, .colour = kRedText},
             {.text = GetStringByID(kRecordEnd)}},
            line, kStyle);
    DrawText(formatText(record.kind == 1 ? kPaid : kPaidOther, record.value), Moved(line, 0, -line.Height()),
             kStyle.Coloured(kPlainText));
}
