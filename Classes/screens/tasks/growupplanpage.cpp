/*
 * Sells a plan to a player whose role is still new, and lets him take gold for the levels he has
 * reached, one table row to a step. What is bought or taken isn't kept here: the player's
 * variables tell it, and buying or taking just sends a request to the server. readSteps joins the
 * table and those variables into steps with a state, on which the list, the red dot and
 * IsActivityOpen all rest. The list holds a copy that changes when UpdateGrowupStatus runs, while
 * the time left and the purchase are asked anew at every drawing.
 */
#include "Classes/screens/tasks/growupplanpage.h"

#include <algorithm>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/offers.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    FIRST_PICTURE = 900,
    SECOND_PICTURE = 901,
    CLOSE = 1000,
    GOLD_BOX = 1001,
    GOLD = 1002,
    MORE_GOLD = 1003,
    GOLD_ICON = 1004,
    TIME_LEFT = 1005,
    EMBLEM = 2000,
    FIRST_ORNAMENT = 2020,
    LAST_ORNAMENT = 2037,
    BUY = 2040,
    RECHARGE = 2041,
    PANEL = 3000,
    AREA = 3001,
    ROW = 3002,
    INLAY = 3003,
    LEVEL = 3004,
    TITLE = 3005,
    HINT = 3006,
    ICON = 3007,
    REWARD = 3008,
    TAKE = 3009,
};

enum Text {
    kTaken = 10216,
    kTake = 10467,
    kBuy = 160093,
    kBought = 160097,
    kLevel = 160276,
    kTitle = 160277,
    kHint = 160278,
    kReward = 160279,
    kLacksGold = 160280,
    kIsOver = 160282,
    kReallyBuy = 160283,
    kDaysLeft = 160284,
    kMinuteLeft = 160286,
    kLacksVipLevel = 160287,
    kDayLeft = 163007,
    kBoxTitle = 120324,
};

constexpr int kMinute = 60, kDay = 86400;
constexpr int kPlan = 1;  // for the scripts that tell its price
constexpr float kPitch = 132;

constexpr unsigned kPale = 0xFFFFFEF0;

constexpr Dress kDress[] = {
    dress::Picture(FIRST_PICTURE, "interfacetexture/chengzhangjihua_01.jpg"),
    dress::Picture(SECOND_PICTURE, "interfacetexture/chengzhangjihua_02.jpg"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(EMBLEM, 38, 15),
    dress::Frame(GOLD_BOX, "StaticNormal10").Over(),
    dress::Icon(GOLD_ICON, 0, 29).Over(),
};

// Number 0 stands for the plan itself and the others for table rows, so the step of row 3 is kept
// in growupplan_3. isBought asks for 0, readSteps for the rows from 1 on.
std::string takenVariable(int step)
{
    return formatText("growupplan_%d", step);
}

void openMall()
{
    OpenCShoppingMallPage(0);
}

}  // namespace

void CGrowUpPlanPage::Build()
{
    Center();
    Wear(kDress);
    Show({PANEL, AREA, BUY}, true);
    for (unsigned id = FIRST_ORNAMENT; id <= LAST_ORNAMENT; ++id)
        Show(id, true);
    m_list.Place(AREA, ROW, {.pitch = kPitch, .rowsInSight = ListShape::kToTheEdge});
    OnClose(CLOSE, kCloseSound);
    OnClick(MORE_GOLD, openMall);
    OnClick(RECHARGE, openMall);
    OnClick(BUY, [this] { buy(); });
    // Without the table the days stay 0, and secondsLeft then finds the offer over from the moment
    // the role was made.
    if (const zConfigTable* constants = GetConstantsTable())
        m_daysOnOffer = constants->cellToInt32("GROW_UP_OPEN_DAY", "value");
}

void CGrowUpPlanPage::Open()
{
    if (!IsActivityOpen())
        return;
    // The states are read before the popup begins, so that its first drawing already has them.
    UpdateGrowupStatus();
    BeginPopup();
}

// The plan

bool CGrowUpPlanPage::isBought()
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetVarInt(takenVariable(0)) > 0;
}

// Below zero once the offer is over, and 0 without a player; IsActivityOpen and buy take both as
// over. With 7 days on offer and a role made 2 days ago, 5 * 86400 = 432000 seconds are left. The
// days are widened to 64 bits before they are multiplied, so the product can't overflow an int.
int64_t CGrowUpPlanPage::secondsLeft() const
{
    const CPlayer* player = GetMainPlayer();
    return player ? player->GetVarInt("TEMP_ROLE_CREATE_TIME") + int64_t{m_daysOnOffer} * kDay -
                        GetServerClock().calendar()
                  : 0;
}

std::vector<CGrowUpPlanPage::Step> CGrowUpPlanPage::readSteps()
{
    std::vector<Step> steps;
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetGrowUpPlanTable();
    // Row 0 is the plan itself.
    for (int row = 1; player && table && row < table->rowcount(); ++row) {
        const int level = table->cellToInt32(row, "level");
        State state = State::IsAhead;
        // Taken comes first: a step that was taken must not become available again because his
        // level is high enough.
        if (player->GetVarInt(takenVariable(row)) != 0)
            state = State::IsTaken;
        else if (isBought() && player->GetLevel() >= level)
            state = State::CanBeTaken;
        steps.push_back({row, level, table->cellToInt32(row, "num"), state});
    }
    return steps;
}

void CGrowUpPlanPage::UpdateGrowupStatus()
{
    std::vector<Step> steps = readSteps();
    // The order of the enumerators in State is the order on the screen: what can be taken, what is
    // ahead, what is taken. If level 30 is taken, 40 can be taken and 50 is ahead, the list reads
    // 40, 50, 30. Reordering the enum would reorder the list.
    std::ranges::stable_sort(steps, {}, [](const Step& step) { return std::tuple(step.state, step.level); });
    m_list.Set(std::move(steps), &Step::row);
}

// A buyer can still come in after the offer has ended, until his last step is taken. If the table
// is missing or has no steps, all_of is true for the empty list, so the purchase alone doesn't
// keep the page open.
bool CGrowUpPlanPage::IsActivityOpen() const
{
    return secondsLeft() > 0 ||
           (isBought() &&
            !std::ranges::all_of(
                readSteps(), [](State state) { return state == State::IsTaken; }, &Step::state));
}

bool CGrowUpPlanPage::GetIsHaveOneCanGet() const
{
    return std::ranges::count(readSteps(), State::CanBeTaken, &Step::state) > 0;
}

// The first obstacle found is the one he is told of: VIP level, then gold, then time. The scripts
// give the level and the price. With a price of 1000 and 300 gold, the question names the 700 that
// are missing.
void CGrowUpPlanPage::buy()
{
    CPlayer& player = Me();
    const int vipLevel = player.ExcuteScriptFunction("c_checkbuycommercialactivitylevel", kPlan);
    const int price = player.ExcuteScriptFunction("c_checkbuycommercialactivityneedgold", kPlan);
    const int64_t missing = int64_t{price} - player.GetGold();
    if (player.GetVipLevel() < vipLevel) {
        Tell(formatText(kLacksVipLevel, vipLevel), openMall);
    } else if (missing > 0) {
        Ask(formatText(kLacksGold, missing), openMall);
    } else if (secondsLeft() < 1) {
        TNotify(kIsOver);
    } else {
        // This only asks the server. The page goes on showing the plan as unbought until the
        // player's variable changes.
        const auto confirm = [] {
            Cmd::tagBuyGrowUpPlan request;
            SendMsgToServer(request);
        };
        AskToPay(kReallyBuy, price, confirm, {.title = kBoxTitle});
    }
}

void CGrowUpPlanPage::Update()
{
    Enable(BUY, !isBought());
    Show(RECHARGE, !isBought());
}

// Drawing

void CGrowUpPlanPage::DrawOver()
{
    Get<ga::ui::Control>(MORE_GOLD).Render();  // it stands in the box
    DrawText(isBought() ? kBought : kBuy, RectOf(BUY), {.colour = kPale, .scale = 1.2f});
    if (!isBought())
        drawOffer();
    m_list.Draw([this](const Step& step, const ListCell& row) { drawStep(step, row); });
    DrawText(std::to_string(Me().GetGold()), RectOf(GOLD), {.colour = kPale});
}

void CGrowUpPlanPage::drawOffer()
{
    const int64_t left = secondsLeft();
    std::string text;
    // One day or less has a fixed text, and the last minute another. Above that a begun day counts
    // as a whole one: 216000 seconds, two and a half days, give 216000 / 86400 + 1 = 3. The cap is
    // for the very start, when 7 full days would otherwise give 8.
    if (left <= kDay)
        text = GetStringByID(left <= kMinute ? kMinuteLeft : kDayLeft);
    else
        text = formatText(kDaysLeft, std::min<int64_t>(m_daysOnOffer, left / kDay + 1));
    const RECTF& place = RectOf(TIME_LEFT);
    DrawText(text, place.left, place.top, {.colour = 0xFFB5E6FF, .scale = 0.8f, .outline = 0xFF1C3060});
}

void CGrowUpPlanPage::drawStep(const Step& step, const ListCell& row)
{
    constexpr ButtonLook kTakeButton = {.style = "ButtonNormal2",
                                        .grow = 0,
                                        .text = {.colour = kPale, .scale = 0.9f, .outline = kBlack},
                                        .offText = 0xFF6D696D};
    DrawPanel(row.rect, "StaticNormal6", 16);
    DrawPanel(row[INLAY], "StaticNormal7", 0, 0xA0FFFFFF);
    DrawIcon(row[ICON], 13, 46);
    DrawText(formatText(kLevel, step.level), row[LEVEL],
             TextStyle{.colour = kBlueText, .scale = 1.1f}.FromCorner());
    DrawText(formatText(kTitle, step.level), row[TITLE],
             TextStyle{.colour = kGoldText, .scale = 1.2f, .outline = 0xFF2D1608}.FromCorner());
    DrawText(kHint, row[HINT], TextStyle{.scale = 1.1f, .outline = 0xFF422509}.FromCorner());
    DrawText(formatText(kReward, step.gold), row[REWARD], {.colour = kPale, .scale = 0.8f});

    const bool canBeTaken = step.state == State::CanBeTaken;
    const RECTF take = row[TAKE];
    // A step still ahead bears the same word as one that can be taken, but can't be pressed. The
    // row number is copied into the handler, which thus doesn't depend on a step that the next
    // sorting may move.
    ButtonIf(canBeTaken, take, kTakeButton, GetStringByID(step.state == State::IsTaken ? kTaken : kTake),
             [number = step.row] {
                 Cmd::tagTakeGrowUpStep request;
                 request.step = number;
                 SendMsgToServer(request);
             });
    if (canBeTaken)
        m_light.Draw(take);
}
