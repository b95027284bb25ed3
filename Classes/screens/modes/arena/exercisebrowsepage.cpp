/*
 * Offers the fights between players as a row of cards and starts the chosen one. Open has
 * readTable fill m_cards from the activity table, and drawCard puts a button on the open ones. A
 * click runs through touch and TouchVsByIndex to the method for that kind of activity, where
 * canStart has the last word. An index means a place in the list sorted by id, so it holds for as
 * long as the table gives the same rows.
 */
#include "Classes/screens/modes/arena/exercisebrowsepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/modes/arena/sidouroom.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class COnLineTheArenaPage;

namespace {

enum Id {
    CLOSE = 1000,
    EMBLEM = 1001,
    CARDS = 1002,
    LEFT_ARROW = 1003,
    RIGHT_ARROW = 1004,
    HELP = 1008,
    PURSE = 1009,
    TITLE = 1015,
    // Of the first card
    FRAME = 2000,
    ORNAMENT = 2001,
    SIGN = 2002,
    PICTURE = 2003,
    SYNOPSIS = 2004,
    BUTTON = 2005,
    LOCK = 2006,
    DAY = 2011,
};

enum Text {
    kLevelTooLow = 10920,
    kNotOpen = 10923,
    kStart = 10982,
    kTitle = 41036,
    kRules = 160024,
    kOpensAt = 180950,
};

constexpr int kCardsInSight = 3;
constexpr ButtonLook kStartButton = {.style = "ButtonNormal"};
// Serves both the wrapping in readTable and the drawing in drawCard; with different scales the
// lines would not fit their width.
constexpr TextStyle kSynopsis = {
    .colour = 0xFFDADADA, .scale = 0.8f, .level = Level::Upper, .outline = 0x5F000000};
constexpr unsigned kClosed = 0xFF7D7D7D;

}  // namespace

void CExerciseBrowsePage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kRules,
             .backdropLayer = Dress::Layer::Under});
    Purse purse = PurseBoxes(PURSE);
    purse.sound = kButtonSound;
    purse.moneyButton = Purse::Early::DoesNothing;
    m_purse.Place(purse);
    MakeInert({LEFT_ARROW, RIGHT_ARROW});

    const RECTF& area = RectOf(CARDS);
    // Three cards fill the area: one 900 wide gives cells of 300, set 300 apart.
    const float pitch = area.Width() / kCardsInSight;
    m_cards.Place(area, RectAt(area.left, area.top, pitch, area.Height()),
                  {.axis = Axis::Right, .pitch = pitch, .rowsInSight = kCardsInSight});
}

void CExerciseBrowsePage::Open(bool asksAboutTeam)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // The answer leads back here with false, so the question isn't put twice.
    if (asksAboutTeam && player->IsMeInTeam())
        return AskToLeaveTeam([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    // A page already in sight keeps its list and gets no second popup, though the sound has been
    // played. A table that can't be read keeps the page shut.
    if (IsVisible() || !readTable())
        return;
    player->RequestLadderAndFightRank();
    m_cards.Reset();
    BeginPopup();
    CGamePromptPage::DoGamePromptGuide("level_25_firstopen_exercisebrowsepage", "");
}

// The list is built aside and handed over at the end, so a failed reading leaves the old cards in
// place.
bool CExerciseBrowsePage::readTable()
{
    const zConfigTable* table = GetActivityInfoTable();
    const CPlayer* player = GetMainPlayer();
    if (!table || !player)
        return false;
    std::vector<Activity> activities;
    for (const zConfigTable::Row row : table->rows()) {
        // Rows whose key gives no positive number are no activities and are passed over.
        const int id = ga::math::str2int32(row.key());
        if (id <= 0)
            continue;
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        Activity& activity = activities.emplace_back();
        // Open takes both the switch in the table and the role's level. With an open level of 25,
        // a role of level 24 gets a grey card that names 25. This is settled at the reading and
        // doesn't follow the level afterwards.
        activity = {.id = id,
                    .kind = number("activitylabel"),
                    .isOpen = number("functiondispark") != 0 && player->GetRoleLevel() >= number("openlevel"),
                    .level = number("openlevel"),
                    .hasEvent = *table->cell(row.key(), "eventname") != 0,
                    .rewardDay = NextRewardDay(table->cell(row.key(), "double")),
                    .synopsis = {}};
        // Wrapped once here rather than at each drawing. The first card's width does for all, as
        // the cells are alike.
        WrapText(GetStringByID(number("synopsisid")), RectOf(SYNOPSIS).Width(), kSynopsis, activity.synopsis);
    }
    // The order of the rows doesn't matter: ids 4, 1 and 3 become 1, 3 and 4, and index 1 then
    // means id 3.
    std::ranges::sort(activities, {}, &Activity::id);
    m_cards.Set(std::move(activities));
    return true;
}

// Starting one

bool CExerciseBrowsePage::isListed(int index, bool rereads)
{
    // A filled list is read again only on demand, an empty one in any case. The index is checked
    // after the reading, against the new size: of three cards, 3 is already out.
    return ((!rereads && !m_cards.empty()) || readTable()) && index >= 0 && index < std::ssize(m_cards);
}

bool CExerciseBrowsePage::canStart(int index, bool rereads)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !isListed(index, rereads))
        return false;
    const Activity& activity = m_cards[index];
    // The level is asked for anew, while isOpen dates from the reading. A role that was too low at
    // that time therefore gets the notice for what isn't open.
    if (activity.isOpen && player->GetLevel() >= activity.level)
        return true;
    TNoastL(activity.isOpen ? kLevelTooLow : kNotOpen);
    return false;
}

// The table is read here at most once: the methods below get false, so they look at the same list
// from which the kind was taken. Other kinds do nothing, and OnLineVs isn't reached from here.
void CExerciseBrowsePage::TouchVsByIndex(int index, bool rereads)
{
    if (!isListed(index, rereads))
        return;
    const int kind = m_cards[index].kind;
    if (kind == kLadder)
        TianTi(index, false);
    else if (kind == kOverlord)
        BaWangVs(index, false);
    else if (kind == kArena)
        OffLineVs(index, false);
}

void CExerciseBrowsePage::TianTi(int index, bool rereads)
{
    if (canStart(index, rereads))
        EnterScene(scene_id::kLadder, 0);
}

void CExerciseBrowsePage::BaWangVs(int index, bool rereads)
{
    if (!canStart(index, rereads))
        return;
    // Unlike the two arenas below, this leaves the browsing page open.
    OpenPage<CSiDouRoomPage>(true);
}

void CExerciseBrowsePage::OnLineVs(int index, bool rereads)
{
    if (!canStart(index, rereads))
        return;
    OpenPage<COnLineTheArenaPage>();
    Close();
}

void CExerciseBrowsePage::OffLineVs(int index, bool rereads)
{
    if (!canStart(index, rereads))
        return;
    OpenJJCPage();
    Close();
}

void CExerciseBrowsePage::touch(const Activity& activity, int index)
{
    if (!activity.hasEvent)
        return;
    // Only the arena asks about the team. Leaving it calls Open(false) and doesn't start the arena
    // by itself.
    if (activity.kind == kArena && Me().IsMeInTeam())
        return AskToLeaveTeam([this] { Open(false); });
    TouchVsByIndex(index, false);
}

// Drawing

RECTF CExerciseBrowsePage::GetButtonRectF(unsigned number) const
{
    // Counted from 1. The wider type turns number 0 into -1, where unsigned arithmetic would wrap
    // round, and a number too large for int stops at its limit.
    return m_cards.GetCell(ga::math::saturate<int>(int64_t{number} - 1))[BUTTON];
}

void CExerciseBrowsePage::Update()
{
    Show(LEFT_ARROW, m_cards.CanGoBack());
    Show(RIGHT_ARROW, m_cards.CanGoOn());
}

void CExerciseBrowsePage::DrawUnder()
{
    m_cards.Draw([this](const Activity& activity, const ListCell& card) { drawCard(activity, card); });
}

void CExerciseBrowsePage::DrawOver()
{
    m_cards.DrawArrows(LEFT_ARROW, RIGHT_ARROW, 1);
}

void CExerciseBrowsePage::drawCard(const Activity& activity, const ListCell& card)
{
    const auto number = static_cast<unsigned>(card.index);
    const bool isGray = !activity.isOpen;
    DrawIcon(card[FRAME], 8, 6, kWhite, isGray);
    // The picture keeps its colours on a closed card, while frame, ornament and sign turn grey.
    DrawIcon(card[PICTURE], 11, 17 + number);
    // The first three cards have ornaments of their own, 13 to 15; from the fourth on it is 13
    // again.
    DrawIcon(card[ORNAMENT], 8, number < 3 ? 13 + number : 13, kWhite, isGray);
    DrawIcon(card[SIGN], 2, 7 + number, kWhite, isGray);
    DrawLines(activity.synopsis, card[SYNOPSIS], isGray ? kSynopsis.Coloured(kClosed) : kSynopsis);
    if (activity.isOpen)
        drawButton(activity, card);
    else
        DrawText(formatText(kOpensAt, activity.level), card[LOCK], {.colour = kClosed});
    // Day 3 gives icon 48, in colour only on that day and only if the activity is open.
    if (activity.rewardDay != 0)
        DrawIcon(card[DAY], 35, 45 + static_cast<unsigned>(activity.rewardDay), kWhite,
                 isGray || activity.rewardDay != GetDayInWeek());
}

void CExerciseBrowsePage::drawButton(const Activity& activity, const ListCell& card)
{
    const RECTF button = card[BUTTON];
    // Keeps the index, not the activity: a new reading replaces the list, and a reference into the
    // old one would dangle at the click.
    Button(button, kStartButton, "", [this, index = card.index] { touch(m_cards[index], index); });
    // The ladder page offers its reward for the taking while IsHaveLadderRewardCanGet is false, so
    // the mark shows for a waiting reward as well as for a possible challenge.
    const bool isLadderCalling = !Me().IsHaveLadderRewardCanGet() || Me().GetIsCanChallengeLadder();
    if (activity.kind == kLadder && isLadderCalling)
        m_ladderMark.Draw(button);
    else if (activity.kind == kArena && CheckIsRankTime())
        m_arenaMark.Draw(button);
    // Drawn last, over button and mark, which is why the button itself gets no text.
    DrawText(kStart, button, {.colour = kGoldText, .outline = kBlack});
}
