/*
 * Shows the player's standing in the arena, the leaders, the coming reward and a log of fights,
 * and runs the search for an opponent. Init takes the data into the fields and timers that the
 * drawing methods read, and returns whether it was complete. SetPairing is where m_isPairing
 * changes, together with the button's text, the start of the dots and the awaited opponent; pair
 * adds the message to the server. TrueClose leads the player out of the arena, while ForgetRole
 * just shuts the page and drops what it holds of the role.
 */
#include "Classes/screens/modes/arena/thearenadirectpage.h"

#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/modes/rank_badge.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CMainScenePage;

namespace {

enum Id {
    EMBLEM = 1000,
    CLOSE = 1002,
    POWER_LABEL = 2201,
    POWER = 2202,
    SCORE_LABEL = 2300,
    SCORE = 2301,
    TOTAL_LABEL = 2400,
    TOTAL = 2401,
    RANK = 2601,
    REWARD = 2800,
    SETTLEMENT = 2801,
    REWARD_GAP = 2802,
    RULES = 2900,
    SHOP = 2901,
    PAIR = 2903,
    START_LABEL = 2904,
    START = 2905,
    PERIOD = 4000,
    PERIOD_PICTURE = 4001,
    NOTES = 4002,
    SCORES_TODAY = 5000,
    HONOUR_TODAY = 5001,
    SEARCH = 5002,
    LOG = 5004,
    LOG_LINE = 5005,
    PURSE = 7000,
};
// Of the first leader; the others' follow.
enum FirstId {
    // The place of a leader, counted from 0, is added to these: the third one's name is 3005. From
    // MEDAL to MODEL the groups lie three apart, so a fourth leader's medal would fall on the
    // first one's name.
    MEDAL = 3000,
    NAME = 3003,
    LEADER_POWER = 3006,
    LEADER_SCORE = 3009,
    MODEL = 3012,
    TITLE = 3018,
    PLACE = 6000
};

enum Text {
    kPair = 10770,
    kPowerLabel = 160051,
    kTotalLabel = 180386,
    kUnranked = 180618,
    kFirstPeriod = 180739,
    kOtherPeriod = 180740,
    kHasWon = 180754,
    kHasLost = 180755,
    kCancel = 180758,
    kStillPairing = 180759,
    kSearches = 180760,
    kBarred = 180763,
    kRules = 180783,
    kSettlesIn = 180827,
    kScoreLabel = 180828,
    kPowerIs = 180831,
    kScoreIs = 180832,
    kScoresToday = 180833,
    kHonourToday = 180834,
    kStartsIn = 180836,
    // The notes have consecutive text numbers, so DrawOver reaches the third as 180839.
    kFirstNote = 180837,
};

constexpr int kNotes = 3;
constexpr size_t kMostFights = 50;
constexpr unsigned kTrophy = 123;  // of image set 0
constexpr float kTrophySize = 33;

constexpr Dress kDress[] = {
    dress::Icon(1001, 8, 15),
    dress::Icon(2000, 28, 0),
    dress::Frame(2001, "StaticNormal6"),
    dress::Frame(1007, "StaticNormal3"),
    dress::Frame(1003, "StaticNormal6"),
    dress::Frame(1004, "StaticNormal5"),
    dress::Frame(1005, "StaticNormal5"),
    dress::Icon(2600, 28, 9).Over(),
    dress::Picture(3015, "interfacetexture/jiangtai.png").Over(),
};

constexpr TextStyle kLabel = {.colour = kBlueText, .align = Align::Left};
constexpr TextStyle kValue = {.colour = 0xFFCCC3BA, .align = Align::Right};

std::string timeText(int seconds)
{
    // A negative number would become a huge one in the cast. Both callers ask for a time above 0
    // first.
    std::string time;
    SetTimetoStr(static_cast<unsigned>(seconds), time);
    return time;
}

}  // namespace

// Defined here, where CPlayer is a complete type, since destroying m_leaders deletes the players
// it owns.
CTheArenaDirectPage::CTheArenaDirectPage() = default;
CTheArenaDirectPage::~CTheArenaDirectPage() = default;

void CTheArenaDirectPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .close = CLOSE,
             .help = RULES,
             .helpText = kRules,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1)});
    Wear(kDress);
    OnClick(SHOP, [] { OpenScoresShoppingPage(0); });
    OnClick(PAIR, [this] { pair(); });
    m_log.Place(LOG, LOG_LINE, {.rowsInSight = ListShape::kToTheEdge});
}

bool CTheArenaDirectPage::Init(const Json& data)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return false;
    m_log.Reset();
    m_reward.Set({});
    // Has to come before the scores are read, as they are written straight into these entries.
    m_leaders = {};

    // Begin with what is left on each timer, so that a timer whose key is missing goes on from
    // there when it is started again below.
    int untilSettlement = m_settlement.GetSeconds(), untilStart = m_start.GetSeconds(),
        penalty = m_penalty.GetSeconds();
    const std::pair<const char*, int*> numbers[] = {
        {"pktype", &m_kind},
        {"pkrank", &m_rank},
        {"pkscores", &m_score},
        {"jiesuantime", &untilSettlement},
        {"todayscoresnum", &m_scoresToday},
        {"todayhounornum", &m_honourToday},
        {"todayhounormaxnum", &m_mostHonour},
        {"starttime", &untilStart},
        {"escapewaittime", &penalty},
        {"firstscores", &m_leaders[0].score},
        {"secondscores", &m_leaders[1].score},
        {"thirdscores", &m_leaders[2].score},
    };
    // Stops at the first missing key. The numbers before it are already taken over, and those
    // after it keep their values even if the data has them.
    const bool isComplete = std::ranges::all_of(numbers, [&](const auto& each) {
        const auto& [key, number] = each;
        if (data.has(key))
            *number = data[key].number();
        return data.has(key);
    });
    // Done before the check, so that times which did arrive count even when the rest is
    // incomplete.
    m_settlement.Start(untilSettlement);
    m_start.Start(untilStart);
    m_penalty.Start(penalty);
    if (!isComplete)
        return false;

    constexpr const char* kLeaders[] = {"firstone", "secondone", "thirdone"};
    for (int place = 0; place < kPlaces; ++place) {
        if (!data.has(kLeaders[place]))
            return false;
        auto leader = std::make_unique<CPlayer>();
        // A leader that can't be decoded leaves his place empty, which drawLeader shows with a
        // picture; a missing key, in contrast, ends Init with false.
        if (!leader->json_decode(data[kLeaders[place]].text()))
            continue;
        m_leaders[place].yaw = -GetModelInfo(leader->GetOcupation()).roleAngle;
        m_leaders[place].player = std::move(leader);
    }
    if (!data.has("jiesuanreward"))
        return false;
    m_reward.Set(ParseGoods(data["jiesuanreward"].text(), {.fields = "kn", .isExact = true}));
    // A copy, so drawOwn goes on showing this number until Init gets here again.
    m_totalScore = player->GetVarInt("TOTALSCORES");
    return true;
}

void CTheArenaDirectPage::Open()
{
    if (!GetMainPlayer())
        return;
    PlayUiSoundEffect(kOpenSound);
    ClosePage<CMainScenePage>();
    // Ends a search that an earlier showing left on, and gives the button its first text. Nothing
    // is sent to the server by this.
    SetPairing(false);
    BeginPopup();
}

void CTheArenaDirectPage::TrueClose()
{
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_NONE;
    Me().SetCamp(1);
    Close();
    // Frees the leaders' players; the next Init builds them anew. The log keeps its fights.
    m_leaders = {};
    ReturnToMainLoopGame();
}

void CTheArenaDirectPage::ForgetRole()
{
    Close();
    m_leaders = {};
    // Init and TrueClose leave the fights in the log, so this is where they go when the role does.
    m_log.Clear();
}

void CTheArenaDirectPage::Leave()
{
    // During a search the page stays and the player gets a notice; he has to cancel with the
    // button first.
    if (m_isPairing)
        TNotify(kStillPairing);
    else
        TrueClose();
}

void CTheArenaDirectPage::Update()
{
    // The button opens when the countdown to the start has run out, or if none was running.
    Enable(PAIR, m_start.GetSeconds() == 0);
}

// The search

void CTheArenaDirectPage::SetPairing(bool isPairing)
{
    m_isPairing = isPairing;
    // drawSearch counts its dots from here, so a renewed search begins again with one dot.
    m_pairedAt = ga::time::GetCurTime();
    SetText(PAIR, GetStringByID(isPairing ? kCancel : kPair));
    Awaited& awaited = GetRoleState().m_awaited;
    if (!isPairing)
        return awaited.takeBack(Awaited::kOpponent);
    // When the wait is lost it is registered anew through SetPairing. The callback holds this
    // page, so the wait must not outlast it; SetPairing(false) takes it back.
    awaited.add(Awaited::kOpponent, [this](bool isLost) {
        if (isLost)
            SetPairing(true);  // the search goes on
    });
}

void CTheArenaDirectPage::pair()
{
    // As long as the penalty runs, a press tells the seconds left and neither changes the state
    // nor sends anything.
    if (const int seconds = m_penalty.GetSeconds(); seconds > 0)
        return TNotify3(formatText(kBarred, seconds).c_str());
    // Switched first, because the request below is chosen by the new state: a press while idle
    // sends kStart, the next one kCancel.
    SetPairing(!m_isPairing);
    Cmd::tagDuelSearch request;
    request.request = m_isPairing ? request.kStart : request.kCancel;
    SendMsgToServer(Repeatable(request));
}

void CTheArenaDirectPage::AddFightInfo(bool hasWon, const std::string& enemy)
{
    if (!GetCurrentScene() || !GetMainPlayer())
        return;
    // The list is replaced as a whole, so the lines are copied, the new one put in front and the
    // result set again.
    std::vector<std::string> fights(m_log.begin(), m_log.end());
    fights.insert(fights.begin(), formatText(hasWon ? kHasWon : kHasLost, enemy));
    // Drops the oldest line when there are 51. The minimum keeps resize from filling a shorter log
    // with empty lines.
    fights.resize(std::min(fights.size(), kMostFights));
    m_log.Set(std::move(fights));
    m_log.Reset();
}

// Drawing

void CTheArenaDirectPage::DrawOver()
{
    drawRank();
    drawReward();
    drawOwn();
    // Any kind other than 1 is shown as the other period.
    const bool isFirst = m_kind == 1;
    DrawText(isFirst ? kFirstPeriod : kOtherPeriod, RectOf(PERIOD), {.colour = 0xFFC0EFFF});
    DrawIcon(RectOf(PERIOD_PICTURE), 6, isFirst ? 1 : 3);
    // Stacked upwards from the control: the first note lies on it, the third two heights above.
    for (int note = 0; note < kNotes; ++note)
        DrawText(kFirstNote + note,
                 Moved(RectOf(NOTES), 0, -static_cast<float>(note) * RectOf(NOTES).Height()),
                 {.colour = kWhite, .scale = 0.8f, .level = Level::Lower, .hasTags = true});
    for (int place = 0; place < kPlaces; ++place)
        drawLeader(place);
    drawToday();
    drawSearch();
    m_log.Draw([](const std::string& fight, const ListCell& line) {
        DrawText(fight, line.rect,
                 {.colour = kWhite, .align = Align::Left, .outline = kBlack, .hasTags = true});
    });
}

void CTheArenaDirectPage::drawOwn()
{
    DrawText(kPowerLabel, RectOf(POWER_LABEL), kLabel);
    DrawText(std::to_string(Me().GetFightPowerValue()), RectOf(POWER), kValue);
    DrawText(kScoreLabel, RectOf(SCORE_LABEL), kLabel);
    DrawText(std::to_string(m_score), RectOf(SCORE), kValue);
    DrawText(kTotalLabel, RectOf(TOTAL_LABEL), kLabel);
    const std::string total = std::to_string(m_totalScore);
    const RECTF& place = RectOf(TOTAL);
    DrawText(total, place, kValue);
    // The trophy ends where the number begins. With the right edge at 400 and a number 60 wide, it
    // reaches from 307 to 340.
    DrawIcon(RectAt(place.right - TextWidth(total, kValue) - kTrophySize, Centre(place).y - kTrophySize / 2,
                    kTrophySize, kTrophySize),
             0, kTrophy);
}

// In digits as high as their place.
void CTheArenaDirectPage::drawRank()
{
    constexpr float kOverlap = 8;
    const RECTF& place = RectOf(RANK);
    // Covers 0 and negative ranks, so no minus sign gets to the digits below.
    if (m_rank < 1)
        return DrawText(kUnranked, place, {.colour = 0xFFFF0000, .align = Align::Left});
    const RECTF own = IconIn(place, 1, 0);
    // Without a size for the digit, the scale below would divide by zero.
    if (IsEmpty(own))
        return;
    const float scale = place.Height() / own.Height();
    RECTF digit = RectAt(place.left, place.top, own.Width() * scale, place.Height());
    for (const char c : std::to_string(m_rank)) {
        RenderCharToPicNum({c}, digit);
        // The digits overlap by 8 units of their own size, scaled like them. If a digit is 32 by
        // 64 and the place 32 high, the scale is 0.5 and each step is 12.
        digit = Moved(digit, (own.Width() - kOverlap) * scale, 0);
    }
}

void CTheArenaDirectPage::drawReward()
{
    m_reward.Draw(RectOf(REWARD), {.flow = Flow::Centred,
                                   .gap = RectOf(REWARD_GAP).Width(),
                                   .cell = {.countFrom = 0, .tipSound = kButtonSound}});
    // The line disappears once the time is up, while the goods stay.
    if (const int seconds = m_settlement.GetSeconds(); seconds > 0)
        DrawText(formatText(kSettlesIn, timeText(seconds)), RectOf(SETTLEMENT),
                 {.colour = kBlueText, .scale = 0.8f, .hasTags = true});
}

void CTheArenaDirectPage::drawLeader(int place)
{
    const auto number = static_cast<unsigned>(place);
    Leader& leader = m_leaders[place];
    // Drawn before the check for a player, so an empty place has its title too. The icons run
    // backwards: 35 for the first, 33 for the third.
    DrawIcon(RectOf(TITLE + number), 2, 35 - number);
    if (!leader.player)
        return DrawPicture(RectOf(PLACE + number), m_noLeader.Get());
    constexpr TextStyle kFigures = {.colour = 0xFFD47C25, .scale = 0.7f, .align = Align::Left};
    DrawRole(*leader.player, RectOf(MODEL + number), leader.pose, leader.yaw, "s000", 0.7f,
             {.zNear = 1, .eye = {0, 1, 3}});
    DrawIcon(RectOf(MEDAL + number), 5, 65 + number);
    DrawText(leader.player->GetName(), RectOf(NAME + number), kFigures.Coloured(kPlainText));
    DrawText(formatText(kPowerIs, leader.player->GetFightPowerValue()), RectOf(LEADER_POWER + number),
             kFigures);
    DrawText(formatText(kScoreIs, leader.score), RectOf(LEADER_SCORE + number), kFigures);
    // Keeps the place and not the player, whom Init or a closing may have deleted by the time of
    // the touch; so he is looked up and checked again.
    Touchable(RectOf(PLACE + number), [this, place] {
        if (const CPlayer* player = m_leaders[place].player.get())
            RequestPlayerInfoByIdAndType(static_cast<int>(player->GetID()), player->GetName(), 0);
    });
}

void CTheArenaDirectPage::drawToday()
{
    constexpr TextStyle kToday = {.colour = kBlueText, .scale = 0.8f, .align = Align::Left};
    // -1 stands for no number to show; 0 is shown like any other.
    if (m_scoresToday != -1)
        DrawText(formatText(kScoresToday, m_scoresToday), RectOf(SCORES_TODAY), kToday);
    DrawText(formatText(kHonourToday, m_honourToday, m_mostHonour), RectOf(HONOUR_TODAY), kToday);
}

// One dot more every 0.4 seconds.
void CTheArenaDirectPage::drawSearch()
{
    if (m_isPairing) {
        constexpr unsigned kStep = 400, kMostDots = 3;
        // Goes from 1 to 3 and round again: after 900 ms it is 900 / 400 % 3 + 1 = 3, after 1300
        // ms it is 1.
        const unsigned dots = (ga::time::GetCurTime() - m_pairedAt) / kStep % kMostDots + 1;
        DrawText(GetStringByID(kSearches) + std::string(dots, '.'), RectOf(SEARCH),
                 {.colour = 0xFFFFFFC1, .align = Align::Left, .foot = 0xFFF77424});
    }
    // Independent of the search, so both can be in view at once. At 0 the label goes together with
    // the time.
    if (const int seconds = m_start.GetSeconds(); seconds > 0) {
        DrawText(kStartsIn, RectOf(START_LABEL), kLabel.Coloured(0xFFCCC3BA));
        DrawText(timeText(seconds), RectOf(START), {.colour = 0xFF00A600, .align = Align::Left});
    }
}
