/*
 * Shows the training union: the fighting power that it asks for, the time that is left, and two
 * kinds of fights in a tab of their own. SetMyUnionInfo fills the card, keeps the end of the
 * training in m_end and then opens the page. Update turns m_end into a text against the server's
 * clock, so the time runs down while the page is open. The fights aren't controls with a click
 * handler but are drawn and made touchable in DrawOver.
 */
#include "Classes/screens/social/unions/mytrainunioninfopage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/whereabouts.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

class CGameUnionListPage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CARD = 2001,
    HEADER = 2002,
    ORNAMENT = 3000,
    MAIN = 3002,
    HIDDEN = 4100,
    NAME = 5000,
    NEEDED_LABEL = 5100,
    NEEDED = 5101,
    POWER_LABEL = 5200,
    POWER = 5201,
    TIME_LABEL = 5300,
    TIME = 5301,
    CAPTION = 5400,
    RULES = 5401,
    RULES_FRAME = 5500,
    ACTIVITIES = 5900,
    ACTIVITIES_ICON = 5901,
    OTHER_UNIONS = 5902,
    ALSO_HIDDEN = 8000,
    ARENA = 8001,
    OVERLORD = 8002,
};

// Those without a number go on from the one before: kDays is 30592, so kHours is 30593, kMinutes
// 30594 and kIsReached 30595.
enum Text {
    kRules = 30007,
    kIsTooLow = 30013,
    kCaption = 30507,
    kHoursAway = 30555,
    kDays = 30592,
    kHours,
    kMinutes,
    kIsReached,
    kHelpText = 30599,
};

constexpr uint32_t kLastStageWithLimit = 9;
constexpr int kArenaRow = 2, kOverlordRow = 1;  // of the list of fights between players

constexpr Dress kDress[] = {
    dress::Frame(CARD, "StaticNormal6").IfShown(),
    dress::Frame(HEADER, "StaticNormal5").IfShown(),
    dress::Icon(ACTIVITIES_ICON, 12, 3).IfShown().Over(),
};

}  // namespace

void CMyTrainUnionInfoPage::Build()
{
    constexpr unsigned kCard = 1 << kInfo, kMain = 1 << kInfo | 1 << kMembers | 1 << kRecords;
    // A part with 0 for its tabs is shown in none of them.
    static constexpr Part kParts[] = {
        {CARD, HEADER, kCard},
        {MAIN, MAIN, kMain},
        {HIDDEN, HIDDEN, 0},
        {ALSO_HIDDEN, ALSO_HIDDEN, 0},
        {NAME, NAME, kCard},
        {NEEDED_LABEL, NEEDED, kCard},
        {POWER_LABEL, POWER, kCard},
        {TIME_LABEL, TIME, kCard},
        {CAPTION, RULES, kCard},
        {RULES_FRAME, RULES_FRAME, kCard},
        {ACTIVITIES, OTHER_UNIONS, kCard},
        {ARENA, OVERLORD, 1 << kActivities},
    };
    Furnish({.parts = kParts,
             .helpText = kHelpText,
             .showsOffices = false,
             .onlineColour = 0xFFCCC3BA,
             .recordScale = 1,
             .sortsRecords = false});
    Wear(kDress);
    Show(ORNAMENT, true);
    // Stays on this page and only changes the tab, unlike the button for the other unions.
    OnClick(ACTIVITIES, [this] { Choose(kActivities); });
    OnClick(OTHER_UNIONS, [this] {
        Close();
        OpenPage<CGameUnionListPage>();
    });
}

void CMyTrainUnionInfoPage::Open()
{
    if (!GetMainPlayer())
        return;
    // The time left and the absences are reckoned by the server's clock, so that is asked for
    // along with the union.
    SendSynServerTime();
    GuildPage::Open();
}

// What the server tells

void CMyTrainUnionInfoPage::SetMyUnionInfo(const tagMyGameUnionInfo& info)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    SetText(NAME, MakePlain(info.name));
    if (!GetTrainUnionInfoTable())
        return;
    SetText(POWER, std::to_string(player->GetFightPowerValue()));
    showNeededPower(info.trainingStage);
    SetText(RULES, GetStringByID(kRules));
    // Set before the page opens, as Update reckons the time left from it.
    m_end = info.trainingEnd;
    TrueOpen();
}

// Reads the table without checking it, so the caller has to make sure that it is there, as
// SetMyUnionInfo does.
void CMyTrainUnionInfoPage::showNeededPower(uint32_t stage)
{
    constexpr unsigned kGreen = 0xFF00FF00, kRed = 0xFFFF0000;
    std::string text = GetStringByID(kIsReached);
    bool isReached = true;
    if (stage <= kLastStageWithLimit) {
        // The row is one more than the stage: stage 3 reads row 4, and stage 9, the last with a
        // limit, reads row 10. Later stages keep the green text without a number.
        const uint32_t limit = GetTrainUnionInfoTable()->cellToUInt32(stage + 1, "powerlimit");
        // Having exactly the limit is enough.
        isReached = Me().GetFightPowerValue() >= limit;
        text = std::to_string(limit) + GetStringByID(isReached ? kIsReached : kIsTooLow);
    }
    const unsigned colour = isReached ? kGreen : kRed;
    Get<ga::ui::Control>(NEEDED).SetTextColor(colour, colour, kBlack);
    SetText(NEEDED, text);
}

// With a week or more to go only the days count.
std::string CMyTrainUnionInfoPage::describeTimeLeft() const
{
    constexpr int64_t kMinute = 60, kMostMinutes = 59, kLastDayWithHours = 6;
    // Both are widened before the subtraction. As unsigned numbers they would wrap round to a huge
    // time once the end has passed, and the floor of 0 would do nothing.
    const int64_t left = std::max<int64_t>(int64_t{m_end} - int64_t{GetServerClock().calendar()}, 0);
    const int64_t days = left / kDay, rest = left % kDay;
    // At 6 days and 23 hours the hours still count. From 7 days on hours and minutes are both 0.
    const bool hasHours = days <= kLastDayWithHours;
    const int64_t hours = hasHours ? rest / kHour : 0;
    // Held at 59, so that the last seconds of an hour don't show as 60 minutes beside an hour that
    // isn't full.
    const int64_t minutes = hasHours ? std::min(CountBegun(rest % kHour, kMinute), kMostMinutes) : 0;
    // Hours up to 9 get a 0 in front: 2 days, 5 hours and 30 minutes give 2, 05 and 30. When
    // nothing is left the minutes get one too, for 0, 00 and 00.
    const char* pattern = left == 0 ? "%d%s0%d%s0%d%s" : hours > 9 ? "%d%s%d%s%d%s" : "%d%s0%d%s%d%s";
    return formatText(pattern, days, GetStringByID(kDays), hours, GetStringByID(kHours), minutes,
                      GetStringByID(kMinutes));
}

std::string CMyTrainUnionInfoPage::DescribeAway(const tagUnionMemberInfo& member) const
{
    const int64_t away = int64_t{GetServerClock().calendar()} - int64_t{member.offlineSince};
    // Stays in hours however long it has been: three days are 72.
    return formatText(kHoursAway, CountBegun(std::max<int64_t>(away, 0), kHour));
}

// Drawing

void CMyTrainUnionInfoPage::Update()
{
    GuildPage::Update();
    SetText(TIME, describeTimeLeft());
}

void CMyTrainUnionInfoPage::DrawOver()
{
    GuildPage::DrawOver();
    if (GetTab() == kInfo)
        DrawText(kCaption, RectOf(CAPTION), TextStyle{.colour = 0xFFFAB810}.FromCorner());
    if (GetTab() != kActivities)
        return;
    offerActivity(ARENA, 5, [](CExerciseBrowsePage& fights) { fights.OffLineVs(kArenaRow, true); });
    offerActivity(OVERLORD, 6, [](CExerciseBrowsePage& fights) { fights.BaWangVs(kOverlordRow, true); });
}

// Has to be called at each drawing, since Touchable both takes the action for a tap and tells
// whether the place is being held.
template <class Start>
void CMyTrainUnionInfoPage::offerActivity(unsigned place, unsigned icon, Start start)
{
    const RECTF& rect = RectOf(place);
    // Start is captured by value, as the tap comes after this call has returned. The page of
    // fights is also looked up only then, and if it doesn't exist the tap just closes this page.
    const bool isHeld = Touchable(rect, [this, start] {
        Close();
        if (CExerciseBrowsePage* fights = GetPage<CExerciseBrowsePage>())
            start(*fights);
    });
    // Drawn 5 smaller on each side while it is held, as a sign of the touch.
    DrawIcon(Grow(rect, isHeld ? -5 : 0), 44, icon);
}
