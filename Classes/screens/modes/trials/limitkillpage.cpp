/*
 * Makes the level picker the entrance to a mode with a daily number of runs that may cost gold.
 * The base class keeps the cards and the choice; this one adds the levels, the cost line and the
 * button. OnTouchGo goes through runs, level, gold and stamina before it pays. Drawing asks for
 * the runs each time, so the numbers follow the player's data.
 */
#include "Classes/screens/modes/trials/limitkillpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    TITLE = 1004,
    RUNS = 1005,
    NOTE = 1006,
    CARDS_HEADING = 1008,
    CARD_FRAME = 1011,
    GO = 1012,
    LOCK = 1016,
    NAME = 2003,
    BADGE = 2004,
    GOODS_PLATE = 2009,
    POWER = 4015,
};

enum Text {
    kCantEnter = 22220,
    kTitle = 40070,
    kRuns = 40071,
    kNote = 40072,
    kCost = 40073,
    kNoRuns = 40105,
    kGold = 40120,
    kLacksStamina = 40121,
    kCardsHeading = 41048,
    kIsFree = 160079,
};

constexpr Dress kDress[] = {
    dress::Text(CARDS_HEADING, kCardsHeading,
                {.colour = kWhite, .align = Align::Left, .level = Level::Lower}),
    dress::Icon(GOODS_PLATE, 14, 14).Over(),
};

}  // namespace

CLimitKill::CLimitKill()
    : LevelPickerPage({.lock = LOCK,
                       .name = NAME,
                       .badge = BADGE,
                       .badgeIcon = 21,
                       .nameScale = 1.1f,
                       .power = POWER,
                       .purseIcon = 16,
                       .cardFrame = CARD_FRAME})
{
}

void CLimitKill::Build()
{
    arrange(TITLE, kTitle);
    Wear(kDress);
    OnClick(GO, [this] { LeaveTeamThen([this] { OnTouchGo(); }); });
}

void CLimitKill::Open()
{
    // Without both tables the page doesn't open, and the base class's opening sound isn't played
    // either.
    if (GetLimitKillGold() && GetVipListTable())
        LevelPickerPage::Open();
}

void CLimitKill::OnTouchGo()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Runs are checked first because the price is asked for only while some are left; drawCost
    // keeps to the same rule.
    const SlaughterRuns runs = GetSlaughterRuns(*player);
    if (!runs.AreLeft())
        return Tell(kNoRuns);
    const ModeLevel* level = getChosen();
    // A level without a scene, id 0, can be chosen but not entered.
    if (!level || level->sceneId == 0)
        return TNoastL(kCantEnter);
    if (!MayPayGold(runs.GetPrice(*level)))
        return;
    if (GetStamina() < level->stamina)
        return TNotify(kLacksStamina);
    if (IsKeptHere([this] { Open(); }))
        return;
    // Places count from 0 and levels from 1, so the third card, place 2, is sent as 3.
    const int number = getChosenPlace() + 1;
    CEssentialInformation* panel = GetPage<CEssentialInformation>();
    // Paying stands first in the condition, so it happens even without a panel, and the panel
    // learns the level only if it succeeded.
    if (player->PaySlaybeast(number) && panel)
        panel->GetLimitKill().SetLevel(number);
}

// Drawing

void CLimitKill::DrawUnder()
{
    constexpr TextStyle kLine = {.colour = kWhite, .align = Align::Left, .hasTags = true};
    const SlaughterRuns runs = GetSlaughterRuns(Me());
    DrawText(formatText(kRuns, runs.done, runs.aDay), RectOf(RUNS), kLine);
    DrawText(formatText(kNote, 0), RectOf(NOTE), kLine.Scaled(0.9f));
}

void CLimitKill::drawCost(const ModeLevel& level, const RECTF& line)
{
    constexpr TextStyle kLine = {.colour = kWhite, .align = Align::Left};
    const SlaughterRuns runs = GetSlaughterRuns(Me());
    // With no runs left the level's plain price is shown. A price of 0 reads as free only while
    // runs are left.
    const int price = runs.AreLeft() ? runs.GetPrice(level) : level.gold;
    if (price == 0 && runs.AreLeft())
        return DrawText(kIsFree, line, kLine.Coloured(kBlueText));
    DrawRun({{GetStringByID(kCost)}, {.icon = 29, .scale = 0.9f}, {formatText(kGold, price)}}, line, kLine);
}
