/*
 * Shows the list of wings, the chosen one on the player's model, and its values now and at the
 * next level. Open and taps on the list go through choose, which sets the buttons and has refresh
 * rebuild the entries and describe the texts; the drawing then uses what they stored. Raising,
 * opening and wearing are requests to the server, and nothing in the player is changed here. A
 * wing that he opens is remembered in m_newWingName until CShowGoodsPage closes and calls
 * OfferNewWing, unless a touch or a new opening drops it first.
 */
#include "Classes/screens/wings/winginfo.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/growth.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/wings/wing_texts.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

class CWingAdvance;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    HELP = 1008,
    FIRST_COIN = 1009,
    CAPTION = 1015,
    EMBLEM = 10010,
    CLOSE = 10011,
    ADVANCES = 20007,
    LIST_PANEL = 20008,
    LIST = 20009,
    ROW = 20010,
    ROW_ICON = 20011,
    ROW_NAME = 20012,
    ROW_STATUS = 20013,
    ROW_PITCH = 20014,
    ROW_CHOSEN = 20015,
    ROW_READY = 200073,
    ROW_WORN = 200074,
    MODEL_PANEL = 30010,
    MODEL = 40003,
    MODEL_BACKDROP = 40004,
    NAME = 40005,
    CONDITION = 40006,
    RAISE = 40007,
    WEAR = 50012,
    READY = 200075,
    VALUES_PANEL = 50000,
    NOW_PANEL = 50001,
    NOW_TITLE = 50002,
    NOW_LINES = 50003,
    NOW_LABEL = 50004,
    NOW_VALUE = 50005,
    SECOND_LABEL = 600014,
    NOW_POWER = 600013,
    NOW_DIGIT = 30015,
    NOW_STRIPE = 30012,
    NEXT_STRIPE = 30013,
    NEXT_DIGIT = 30014,
    FULLY_RAISED = 600015,
    NEXT_TITLE = 600016,
    NEXT_POWER = 600017,
    NEXT_LINES = 600018,
    NEXT_LABEL = 600019,
    NEXT_VALUE = 200072,
};

enum Text {
    kTitle = 41023,
    kLevel = 121020,
    kNameAndLevel = 121021,
    kAdvances = 121025,
    kNow = 121026,
    kNext = 121027,
    kWear = 121028,
    kTakeOff = 121029,
    kNotOpened = 121083,
    kTopLevel = 121084,
    kFullyRaised = 121089,
    kNotYetThere = 121090,
    kNothingToRaise = 121117,
    kOpen = 121129,
    kRaise = 121130,
    kFindWhatOpens = 121146,
    kFindWhatRaises = 121147,
    kWearNewWing = 121161,
    kWorn = 121162,
    kNinthWing = 145000,
    kEighthWing = 145001,
    kHelp = 160028,
};
constexpr WingFormat kPlain = {121034, 121052}, kPromised = {121105, 121106};
// A dash in place of a value that doesn't exist: the present one of an unopened wing, or the next
// one at the last level.
constexpr const char* kNone = "#ccc3ba-";

// A variable of the player; the page refuses to open until it is above 0.
constexpr const char* kGate = "function_chibang";
constexpr int kPlainSound = kButtonSound;
constexpr float kYaw = -73.3f;      // at the opening
constexpr float kTurnSpeed = 1.8f;  // degrees a unit
constexpr float kRoleSize = 0.6f;
constexpr StageCamera kCamera = {.width = 3, .eye = {0, 0.7f, 4}, .target = {0, 0.7f, 0}};
constexpr TextStyle kRowText = {.scale = 0.9f, .align = Align::Left, .hasTags = true};

constexpr Dress kDress[] = {
    dress::Frame(LIST_PANEL, "StaticNormal3"),
    dress::Frame(MODEL_PANEL, "DialogNormal3"),
    dress::Picture(MODEL_BACKDROP, "interfacetexture/bj_9.png"),
    dress::Frame(VALUES_PANEL, "StaticNormal3"),
    dress::Frame(NOW_PANEL, "StaticNormal6"),
    dress::Text(NOW_TITLE, kNow, {.colour = 0xFFC0EFFF}),
};

}  // namespace

void CWingInfo::Build()
{
    Purse purse = PurseBoxes(FIRST_COIN);
    purse.sound = kPlainSound;
    Furnish({.emblem = EMBLEM,
             .title = CAPTION,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = purse});
    Wear(kDress);
    m_wings.Place(LIST, ROW, {.pitch = RectOf(ROW_PITCH).Height(), .rowsInSight = ListShape::kToTheEdge});
    // Rows count from 0 and wings from 1, so row 0 chooses wing 1. The marks in drawList and
    // DrawOver rest on the same rule: ids in the book must run on from 1 without a gap.
    m_wings.OnTap([this](int row) { choose(row + 1); });
    m_role.Place(MODEL, MODEL, kCamera);
    m_role.SetSpeed(kTurnSpeed);

    Show(ADVANCES, true);
    SetText(ADVANCES, GetStringByID(kAdvances));
    const auto goToAdvances = [this] {
        Close();
        OpenPage<CWingAdvance>();
    };
    OnClick(ADVANCES, kNoSound, goToAdvances);
    OnClick(RAISE, kNoSound, [this] { raise(); });
    // Asking for wing 0 takes off what he wears. What he wears is looked up at the click, not when
    // the button is set up.
    OnClick(WEAR, kNoSound, [this] { wear(Me().GetAllWingInfo()->curWingID == m_wing ? 0 : m_wing); });
}

void CWingInfo::Open(int wing)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || player->GetVarInt(kGate) <= 0)
        return;
    // A wing left over from an earlier visit must not be offered in this one.
    m_newWingName = 0;
    m_wings.Reset();
    m_role.SetYaw(kYaw);
    const int worn = player->GetAllWingInfo()->curWingID;
    // The wing asked for goes first, then the one he wears, then the first. Open(0) shows wing 5
    // if he wears it, and wing 1 if he wears none.
    choose(wing != 0 ? wing : worn != 0 ? worn : 1);
    Cmd::tagWingAdvances request{};
    SendMsgToServer(Repeatable(request));
    BeginPopup();
}

void CWingInfo::Close()
{
    FullPage::Close();
    CallPage(&CMainBarPage::CheckYuYiNotcie);
}

bool CWingInfo::TouchBegan(const platform::Touch& touch)
{
    // Cleared before the base handles the touch, because that may lead to raise, which sets the
    // name anew. The other way round, a new name could be lost at once.
    m_newWingName = 0;
    return FullPage::TouchBegan(touch);
}

// What is shown

void CWingInfo::choose(int wing)
{
    m_wing = wing;
    // Asks the row of level 0, so the answer belongs to the wing and not to his level. The buttons
    // are disabled but keep their place.
    const bool canBeHad = GetWingBook().level(WingBook::LevelRow(wing, 0)).isOpen != 0;
    Enable(RAISE, canBeHad);
    Enable(WEAR, canBeHad);
    UpdateButtomShow();
}

void CWingInfo::UpdateButtomShow()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const bool isOpened = !WingBook::IsLock(*player, m_wing);
    // The button goes away only for an opened wing without a next level; an unopened one keeps it
    // for the opening.
    Show(RAISE, !isOpened || GetWingBook().IsMeet(*player, m_wing) != WingBook::kNoNextLevel);
    SetText(RAISE, GetStringByID(isOpened ? kRaise : kOpen));
    SetText(WEAR, GetStringByID(player->GetAllWingInfo()->curWingID == m_wing ? kTakeOff : kWear));
    refresh();
}

// What a wing takes may come while the page is open.
void CWingInfo::Update()
{
    // Rebuilding the entries and texts waits for the ticker. The captions and the showing of the
    // buttons aren't renewed here; that takes UpdateButtomShow.
    if (m_ticker.Ticks())
        refresh();
}

void CWingInfo::refresh()
{
    const CPlayer& player = Me();
    const WingBook& book = GetWingBook();
    std::vector<Entry> wings;
    for (const auto& [id, wing] : book.wings()) {
        const int level = WingLevelOf(*player.GetAllWingInfo(), id);
        // Level 0 and the top level have texts of their own, those between share one with the
        // number in it.
        const int status = level == 0                     ? kNotOpened
                           : level == WingBook::kTopLevel ? kTopLevel
                                                          : static_cast<int>(kLevel);
        // A wing whose row isn't marked as open is called not yet there, whatever its level. The
        // last field marks the wings for which the next step could be taken at once.
        wings.push_back({GetStringByID(wing.nameId),
                         CurrentWingLevel(player, id).isOpen != 1 ? GetStringByID(kNotYetThere)
                                                                  : formatText(status, level),
                         static_cast<unsigned>(wing.imageSet), static_cast<unsigned>(wing.imageId), level > 0,
                         book.IsMeet(player, id) == WingBook::kMet});
    }
    m_wings.Refresh(std::move(wings));
    describe(player);
}

void CWingInfo::describe(const CPlayer& player)
{
    const WingBook& book = GetWingBook();
    const tagAllWingInfo& owned = *player.GetAllWingInfo();
    const auto wing = book.wings().find(m_wing);
    const char* name = wing == book.wings().end() ? "" : GetStringByID(wing->second.nameId);
    const int level = WingLevelOf(owned, m_wing);
    const tagWingLevelListNode& now = book.level(WingBook::LevelRow(m_wing, level));
    // A nextId of 0 means that there is no further level. The row is still fetched, but its values
    // aren't shown, as addLine then gets `hasNext` as false.
    const tagWingLevelListNode& next = book.level(now.nextId);
    // The top row decides which top-level attributes get a line, so they are listed at lower
    // levels too, even while their present value is 0.
    const tagWingLevelListNode& top = book.level(WingBook::LevelRow(m_wing, WingBook::kTopLevel));

    // The name has its level added once the player has an entry for the wing; without one it
    // stands alone, in a colour set by the tag.
    m_name = owned.wingMap.contains(m_wing) ? formatText(kNameAndLevel, name, level)
                                            : std::string("#ffcc00") + name;
    m_condition = book.ConditionLine(player, m_wing);
    // Has to be set before the lines are added: addLine takes labels and formats by it.
    m_isOpened = level > 0;
    m_hasNext = now.nextId != 0;
    m_power = WingBook::CompPower(WingBook::LevelRow(m_wing, level));
    m_nextPower = m_hasNext ? WingBook::CompPower(now.nextId) : 0;

    m_lines.clear();
    int attributes = 0;
    for (int i = 0; i < kWingAttributes; ++i) {
        attributes += now.attr[i] != 0 || top.attrAd[i] != 0;
        if (now.attr[i] != 0)
            addLine(i, false, now.attr[i], next.attr[i], m_hasNext);
    }
    for (int i = 0; i < kWingAttributes; ++i) {
        if (top.attrAd[i] != 0)
            addLine(i, true, now.attrAd[i], next.attrAd[i], m_hasNext);
    }
    // One stripe for two lines, rounded up: 5 attributes give 3 stripes, under the first, third
    // and fifth line, and 4 give 2.
    m_stripes = (attributes + 1) / 2;
}

void CWingInfo::addLine(int attribute, bool isForTop, int now, int next, bool hasNext)
{
    // Both columns share a label. An unopened wing has a dash now and a promised value next; at
    // the last level it is the next one that is a dash.
    m_lines.push_back({WingLabel(attribute, isForTop, m_isOpened),
                       m_isOpened ? FormatWingValue(attribute, now, kPlain) : kNone,
                       hasNext ? FormatWingValue(attribute, next, m_isOpened ? kPlain : kPromised) : kNone});
}

// What he does with it

void CWingInfo::raise()
{
    const CPlayer& player = Me();
    // The answers are told apart in order: no next level gives a tip, something lacking gives an
    // explanation, and only when the needs are met is a request sent.
    const auto lack = GetWingBook().IsMeet(player, m_wing);
    if (lack == WingBook::kNoNextLevel)
        return AddTip(GetStringByID(kNothingToRaise), 0xFFE5FF69, 0xFF6AF306, 0.9f);
    if (lack != WingBook::kMet)
        return explain(m_wing);
    if (!WingBook::IsLock(player, m_wing)) {
        // Stops the request when it returns false. It is asked for raising alone; opening a wing
        // goes past it.
        if (!HasPausedToPay())
            return;
        Cmd::tagWingLevelUp request{};
        request.wing = m_wing;
        request.count = 1;
        SendMsgToServer(request);
        return;
    }
    // Noted before the request goes out, so that the name is there when the celebration closes. A
    // wing that already has an entry in his map isn't new and is left out.
    if (const auto wing = GetWingBook().wings().find(m_wing);
        wing != GetWingBook().wings().end() && !player.GetAllWingInfo()->wingMap.contains(m_wing))
        m_newWingName = wing->second.nameId;
    Cmd::tagWingOpen request{};
    request.wing = m_wing;
    request.count = 1;
    SendMsgToServer(request);
}

void CWingInfo::explain(int wing)
{
    // These two wings have texts of their own and get a plain message, without the question that
    // would lead him on.
    if (wing == 8 || wing == 9)
        return Tell(formatText(wing == 9 ? kNinthWing : kEighthWing, wing));
    const bool isLocked = WingBook::IsLock(Me(), wing);
    // If he agrees, the search runs with guides on. The number is captured by value, since the
    // answer comes after this method has returned.
    Ask(formatText(isLocked ? kFindWhatOpens : kFindWhatRaises, wing), [wing] { SeekForWing(wing, true); });
}

void CWingInfo::OfferNewWing()
{
    // The exchange empties the name even if the page isn't visible, so a wing is offered at most
    // once.
    if (const int name = std::exchange(m_newWingName, 0); name != 0 && IsVisible())
        Ask(formatText(kWearNewWing, GetStringByID(name)), [this] { AttachEquip(); });
}

void CWingInfo::AttachEquip()
{
    // m_wing is still the new wing when the question is put: choosing another takes a touch or a
    // new opening, and both drop the name.
    wear(m_wing);
    TNotify3(GetStringByID(kWorn));
}

void CWingInfo::wear(int wing)
{
    Cmd::tagWingWear request{};
    request.wing = wing;
    SendMsgToServer(request);
}

// Drawing

void CWingInfo::DrawUnder()
{
    drawList();
    const tagAllWingInfo& owned = *Me().GetAllWingInfo();
    // An unopened wing is shown on him as it would look at level 1, as a preview.
    const int level = owned.wingMap.contains(m_wing) ? WingLevelOf(owned, m_wing) : 1;
    m_role.DrawInWing(Me(), WingBook::LevelRow(m_wing, level), kRoleSize);
    drawPanels();
}

void CWingInfo::drawList()
{
    const int worn = Me().GetAllWingInfo()->curWingID;
    // Entries carry no id of their own; index + 1 stands for it in the marks for the chosen and
    // the worn wing.
    m_wings.Draw([&](const Entry& wing, const ListCell& row) {
        DrawPanel(row[ROW], "StaticNormal6", 16);
        if (row.index + 1 == m_wing)
            DrawPanel(row[ROW_CHOSEN], "StaticNormal7", 16);
        const RECTF icon = row[ROW_ICON];
        // The icon keeps a side of 64, whatever size the layout gives its box; only the corner is
        // taken from there.
        DrawIcon({icon.left, icon.left + 64, icon.top, icon.top + 64}, wing.imageSet, wing.icon, kWhite,
                 !wing.isOpened);
        DrawText(wing.name, row[ROW_NAME], kRowText.Coloured(0xFFCCC3BA));
        DrawText(wing.status, row[ROW_STATUS], kRowText);
        if (row.index + 1 == worn)
            DrawIcon(row[ROW_WORN], 36, 0);
        if (wing.isReady)
            m_ready.Draw(row[ROW_READY].left, row[ROW_READY].top);
    });
}

void CWingInfo::drawPanels()
{
    DrawIcon(RectOf(NAME), 10, 36);
    DrawText(m_name, RectOf(NAME), {.hasTags = true});
    DrawText(m_condition, RectOf(CONDITION), {.hasTags = true});

    // The power of an unopened wing is left out, while the lines below still appear with dashes.
    if (m_isOpened) {
        DrawIcon(RectOf(NOW_POWER), 25, 69);
        DrawDigits(m_power, RectOf(NOW_DIGIT), {.step = 1});
    }
    drawLines(NOW_LINES, NOW_LABEL, NOW_VALUE, NOW_STRIPE, &Line::now);
    if (m_hasNext) {
        DrawText(kNext, RectOf(NEXT_TITLE), {.colour = 0xFFC0EFFF});
        DrawIcon(RectOf(NEXT_POWER), 25, 69);
        DrawDigits(m_nextPower, RectOf(NEXT_DIGIT), {.step = 1});
    } else {
        DrawText(kFullyRaised, RectOf(FULLY_RAISED), {.hasTags = true});
    }
    drawLines(NEXT_LINES, NEXT_LABEL, NEXT_VALUE, NEXT_STRIPE, &Line::next);
}

// Draws one of the two blocks. The pointer to member picks the column, so both run through the
// same lines in the same order and a line stands at the same height in each.
void CWingInfo::drawLines(unsigned window, unsigned first, unsigned values, unsigned stripe,
                          std::string Line::*value)
{
    // Measured between the first two labels of the left block and used for both. Heights count
    // upwards, so tops of 300 and 270 give 30, and lines move down by the negative.
    const float pitch = RectOf(NOW_LABEL).top - RectOf(SECOND_LABEL).top;
    const Clip clip(RectOf(window));
    // Stripes lie two pitches apart: with a pitch of 30 at 0, -60 and -120.
    for (int i = 0; i < m_stripes; ++i)
        DrawIcon(Moved(RectOf(stripe), 0, -pitch * static_cast<float>(2 * i)), 0, 68);
    for (size_t i = 0; i < m_lines.size(); ++i) {
        const float down = -pitch * static_cast<float>(i);
        DrawText(m_lines[i].label, Moved(RectOf(first), 0, down), kRowText);
        DrawText(m_lines[i].*value, Moved(RectOf(values), 0, down), kRowText);
    }
}

void CWingInfo::DrawOver()
{
    // Open takes any number for a wing, so the range is checked before the list is indexed; wing 1
    // is entry 0.
    if (m_wing >= 1 && m_wing <= std::ssize(m_wings) && m_wings[m_wing - 1].isReady)
        m_ready.Draw(RectOf(READY).left, RectOf(READY).top);
}
