/*
 * Lists the rooms and the player's scores, and lets him in while the gate is open. Open empties
 * the list, asks the server for the rooms and notes the portrait and the day's limit; SetRooms
 * fills the list. Update derives the state of the button from the server's clock, and DrawOver
 * reads the level and scores from the player at each drawing.
 */
#include "Classes/screens/modes/arena/sidouroom.h"

#include <algorithm>

#include "Classes/kit/questions.h"
#include "Classes/openers/shops.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/overlord.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/ui/scrollbar.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    RULES = 1000,
    SCORE_SHOP = 1001,
    ENTER = 1002,
    HELP = 1008,
    PURSE = 1009,
    FIRST_STRIPE = 1016,
    EMBLEM = 2000,
    PORTRAIT = 2003,
    LIST = 2006,
    SCROLLBAR = 4000,
    LEVEL = 5000,
    TOTAL = 5001,
    TODAY = 5002,
    ROOM = 5003,
    PLAYERS = 5004,
    ROOM_LEVEL = 5005,
    STATE = 5006,
    CLOSE = 6000,
};

enum Text {
    kLevel = 40126,
    kTotal = 40127,
    kToday = 40128,
    kRoom = 40133,
    kGathers = 40134,
    kFights = 40135,
    kRules = 40145,
    kLevelIs = 41055,
    kTotalIs = 41056,
    kTodayIs = 41057,
    kHelp = 160027,
    kEnter = 193000,
    kNotYet = 193001,
    kIsOver = 193002,
    kOpensIn = 193003,
};

constexpr Dress kDress[] = {
    dress::Icon(1015, 8, 14),
    dress::Frame(3000, "GroupBoxNormal"),
    dress::Frame(2001, "StaticNormal3"),
    dress::Frame(2002, "StaticNormal3"),
    dress::Frame(2005, "StaticNormal6"),
    dress::Icon(2004, 2, 0),
};

constexpr int kLeastStripes = 20;
constexpr TextStyle kRowText = {.colour = 0xFFCCC3BA};

std::string timeText(int number)
{
    return formatText("%02d", number);
}

}  // namespace

void CSiDouRoomPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(PURSE),
             .backdropLayer = Dress::Layer::Under});
    Wear(kDress);
    // It never moves.
    Get<ga::ui::Scrollbar>(SCROLLBAR).ModifyStyle(ga::ui::HWS_SBS_VERTICAL, 0);
    Enable(SCROLLBAR, false);
    m_list.Place(LIST, ROOM);
    OnClick(RULES, [] { ShowHelp(GetStringByID(kRules)); });
    OnClick(SCORE_SHOP, [] { OpenScoresShoppingPage(0); });
    // Entering is handed over as a callback, so it is LeaveTeamThen that decides when enter runs.
    OnClick(ENTER, [this] { LeaveTeamThen([this] { enter(); }); });
}

void CSiDouRoomPage::Open(bool /*popup*/)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Rooms from an earlier visit would otherwise stay in view until new ones are set.
    SetRooms({});
    m_list.Reset();
    Cmd::tagBaWangRooms request;
    SendMsgToServer(Repeatable(request));
    m_portrait = GetModelInfo(player->GetOcupation()).circleHead;
    // Asked for once, as the script need not run at every drawing. A limit that changes while the
    // page is open shows after the next Open.
    m_mostToday = player->ExcuteScriptFunction("c_check_day_maxhonor", 0);
    BeginPopup();
}

void CSiDouRoomPage::enter()
{
    Enter5V1PVPScene();
    Close();
}

void CSiDouRoomPage::Update()
{
    const tm* now = GetServerClock().localTime();
    // The gate goes by the second of the day: 19:30:05 is 70205. Without a time it counts as over,
    // which keeps the button disabled.
    const OverlordGate gate = now ? GetOverlordGate(now->tm_hour * 3600 + now->tm_min * 60 + now->tm_sec)
                                  : OverlordGate{OverlordGate::kIsOver};
    // Indexed by gate.state, so the order here has to follow the values of the states in
    // OverlordGate.
    constexpr int kTexts[] = {kNotYet, kIsOver, kOpensIn, kEnter};
    Enable(ENTER, gate.state == OverlordGate::kOpen);
    // Minutes and seconds go to whichever text is chosen: 125 seconds left give 02 and 05. Hours
    // are not split off, so 3700 give 61 and 40.
    SetText(ENTER,
            formatText(kTexts[gate.state], timeText(gate.secondsLeft / 60), timeText(gate.secondsLeft % 60)));
}

// Drawing

void CSiDouRoomPage::DrawUnder()
{
    // Set 0 together with icon 0 means that there is no portrait; one of them above 0 is enough to
    // draw it.
    if (m_portrait.imageSet > 0 || m_portrait.icon > 0)
        DrawIcon(RectOf(PORTRAIT), static_cast<unsigned>(m_portrait.imageSet),
                 static_cast<unsigned>(m_portrait.icon));
}

void CSiDouRoomPage::DrawOver()
{
    const CPlayer& player = Me();
    drawEarned(LEVEL, kLevel, kLevelIs, player.GetRoleLevel());
    drawEarned(TOTAL, kTotal, kTotalIs, player.GetVarInt("TOTALSCORES"));
    // What can still be earned today, in 64 bits so that the subtraction can't overflow. With a
    // limit of 500 and 620 earned it is -120, which is shown as 0.
    const int64_t left = int64_t{m_mostToday} - player.GetVarInt("TODAYSCORES");
    drawEarned(TODAY, kToday, kTodayIs, ga::math::saturate<int>(std::max<int64_t>(left, 0)), true);
    drawStripes();
    m_list.Draw([this](const Room& room, const ListCell& row) { drawRoom(room, row); });
}

void CSiDouRoomPage::drawEarned(unsigned control, int caption, int text, int amount, bool hasIcon)
{
    constexpr unsigned kHonourIcon = 123;
    RECTF line = RectOf(control);
    DrawText(caption, line, {.colour = kWhite, .align = Align::Left});
    // Moves the value, and with it the icon, in from the edge; the caption is already drawn.
    line.right -= 10;
    const std::string value = formatText(text, amount);
    DrawText(value, line, {.colour = kWhite, .align = Align::Right});
    if (!hasIcon)
        return;
    const RECTF icon = IconIn(line, 0, kHonourIcon);
    // Puts the icon's right edge 5 units before the value: with line.right at 300 and a value 40
    // wide, it ends at 255.
    DrawIcon(Moved(icon, line.right - TextWidth(value) - 5 - icon.right, 0), 0, kHonourIcon);
}

// Also where no room is.
void CSiDouRoomPage::drawStripes()
{
    // Needs its name although nothing reads it: a temporary would be gone before the first stripe
    // is drawn.
    const Clip clip = m_list.Show();
    // Every second row gets a stripe. An empty list still has ten, on rows 0 to 18; 25 rooms have
    // thirteen.
    const int stripes = std::max(m_list.GetCount(), kLeastStripes);
    for (int i = 0; i < stripes; i += 2)
        DrawIcon(m_list.GetCell(i)[FIRST_STRIPE], 0, 68);
}

void CSiDouRoomPage::drawRoom(const Room& room, const ListCell& row)
{
    // Rooms are numbered by their position in the list, from 1, and not by anything the server
    // sends.
    DrawText(formatText(kRoom, row.index + 1), row[ROOM], kRowText);
    DrawText(formatText("%d/%d", room.players, room.places), row[PLAYERS], kRowText);
    DrawText(std::to_string(room.level), row[ROOM_LEVEL], kRowText);
    // In any other state the column stays empty.
    if (room.state == Room::kGathers || room.state == Room::kFights)
        DrawText(room.state == Room::kGathers ? kGathers : kFights, row[STATE], kRowText);
}
