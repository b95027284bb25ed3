/*
 * Runs the board of a treasure hunt: the dice, the walk, the events and the wait between throws. A
 * throw goes to the server, and its answer starts a chain that Update moves on by one state a
 * frame at most: Rolling, Landed, Walking and back to Idle. On arrival the server is told, and its
 * news comes in through HandleTips, which fills the log and the dialog and may start a cool-down.
 * While a cool-down runs, the dice give way to the button that pays it off. The log and the
 * cool-down outlive a closed page until ForgetRole clears them.
 */
#include "Classes/screens/modes/events/xunbaomainpage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/records/hunt.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/hunt_news.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::console::OutputEx;
using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;
using ga::time::GetTimeElapse;

namespace {

enum Id {
    DICE = 1000,
    BUY = 1007,
    LEAVE = 1008,
    ORNAMENT = 1009,
    CHEST = 1010,
    OTHER_ORNAMENT = 1011,
    LOG = 1012,
    PAY = 1013,
    LUCK = 1014,
    THROWS = 2000,
    TITLE = 2001,
    CELLS_LEFT = 2002,
    STATUS = 2004,
    NO_THROWS = 2005,
    THROWS_TEXT = 2006,
    WAITING = 2007,
    COOL_DOWN = 3000,
};

enum Text {
    kTitle = 27000,
    kThrowsLeft = 27003,
    kNoThrowsLeft = 27004,
    kReallyLeave = 27009,
    kReallyPay = 27042,
    kBeforeSeconds = 27045,
    kAfterSeconds = 27046,
    kMustWait = 27047,
    kWholeLine = 27116,
    kThrowRefused = 100175,
    kIsCoolingDown = 100176,
    kWaits = 130073,
    kCanThrowAgain = 130077,
    kCellsLeft = 130081,
    kReallyBuy = 130108,
    kBuyOrLeave = 130117,
};

constexpr Dress kDress[] = {
    dress::Picture(TITLE, "interfacetexture/loading_3.png").Over(),
    dress::Picture(STATUS, "interfacetexture/jineng_putong2.png").Over(),
};
constexpr TextStyle kLine = {
    .colour = kPlainText, .align = Align::Left, .level = Level::Lower, .outline = kBlack};

constexpr int kLastScene = 963;  // it has no chest
constexpr int kRollSound = 19;
constexpr int kRounds = 15;             // that the dice rolls
constexpr unsigned kRest = 200;         // ms before he walks
constexpr unsigned kAnswerTime = 1000;  // ms until a lost throw can be repeated
constexpr int kUsualCoolDown = 300000;  // ms; also what an ingot pays for
constexpr int kNoticeSeconds = 5;
constexpr size_t kMostRecords = 3;
constexpr float kRecordWidth = 379;

bool hasChest()
{
    return GetCurrentSceneID() != kLastScene;
}

// One that the server keeps for each board.
int readOfBoard(const char* variable)
{
    // The variable must hold one %d for the scene: in scene 963, %dlastroadindex becomes
    // 963lastroadindex.
    return GetMyVarInt(formatText(variable, GetCurrentSceneID()));
}

void openDialog(int event, const std::string& text, int mode)
{
    OpenPage<CXunbaoDialogPage>(event, text, mode);
}

}  // namespace

int CXunBaoMainPage::CoolDown::getLeft() const
{
    // The difference is taken in 64 bits, so a time that has run out turns negative and is cut to
    // 0. Of 300000 ms, 200000 are left after 100000.
    return static_cast<int>(std::max<int64_t>(int64_t{length} - (GetCurTime() - start), 0));
}

void CXunBaoMainPage::Build()
{
    Wear(kDress);
    MakeInert({COOL_DOWN});
    m_luck.Load("particles_effect/xunbaobuff.plist");
    OnClick(DICE, kNoSound, [this] { throwDice(); });
    OnClick(LOG, [this] { m_showsLog = !m_showsLog; });
    OnClick(BUY, [] {
        if (!HasToWaitForSale())
            openDialog(CXunbaoDialogPage::kQuestion, GetStringByID(kReallyBuy),
                       CXunbaoDialogPage::kBuyThrows);
    });
    OnClick(PAY, [this] {
        CXunbaoDialogPage* dialog = GetPage<CXunbaoDialogPage>();
        if (!m_coolDown || !dialog || HasToWaitForSale())
            return;
        // A started stretch of 300000 ms counts in full: 200000 ms left cost 1, 450000 ms cost 2.
        const int cost = m_coolDown->getLeft() / kUsualCoolDown + 1;
        dialog->Open(CXunbaoDialogPage::kQuestion, formatText(kReallyPay, cost),
                     CXunbaoDialogPage::kEndCoolDown);
        // Open does not touch the cost, so it can be set afterwards; it has to be there before the
        // player says yes.
        dialog->SetCost(static_cast<unsigned>(cost));
    });
}

void CXunBaoMainPage::Open()
{
    m_state = State::Idle;
    m_thrownAt.reset();
    m_event.reset();
    m_face = 6;
    m_beckoning = {.next = GetCurTime() + GetTimeElapse() * 5};
    m_showsLog = true;
    m_chestLevel = GetMyVarInt("dj_baoxianglevel");
    Show({TITLE, BUY, DICE}, true);
    Show(CELLS_LEFT, hasChest());
    // askForThrows does not repeat its question while the throws stay at none, so a page opened
    // again in that state gives this notice instead.
    if (m_hasAskedForThrows && GetMyVarInt("scenehunttimes") < 1)
        OpenDaoshu(GetStringByID(kBuyOrLeave), kNoticeSeconds, false);
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CXunBaoMainPage::ForgetRole()
{
    // These survive Close and Open, so without this the next role would find the log and the
    // cool-down of the last one.
    m_log.clear();
    m_coolDown.reset();
    m_doubled = 0;
    m_hasAskedForThrows = m_isTold = false;
}

// A throw

void CXunBaoMainPage::throwDice()
{
    // A throw without an answer blocks the next for 1000 ms. BeginSceneHunt lifts the block early
    // by clearing m_thrownAt.
    const bool isAwaited = m_thrownAt && GetCurTime() - *m_thrownAt < kAnswerTime;
    // After a walk the dice also wait until m_event, set in arrive, is over, so that a new throw
    // does not overtake the news of the last.
    if (m_state != State::Idle || isAwaited || (m_event && !m_event->isOver()))
        return;
    m_thrownAt = GetCurTime();
    Cmd::tagBeginSceneHunt request;
    SendRequest(request, " ,runtype:%d ,runstepnum:%d ,retstepnum:%d", request.runType,
                uint32_t{request.runSteps}, int32_t{request.steps});
    OutputEx(6, "sendMsg MSG_CG_BEGIN_SCENEHUNT\n");
}

void CXunBaoMainPage::BeginSceneHunt(const Cmd::tagBeginSceneHunt& thrown)
{
    using enum Cmd::tagBeginSceneHunt::Result;
    // Holds back the question about buying throws until HandleTips has told what this throw
    // brought.
    m_isTold = false;
    m_thrownAt.reset();
    switch (thrown.result) {
        case kWalk:
            // The walk is kept for the script that walk calls once the dice have landed; until
            // then the three numbers are not used.
            m_walk = {thrown.walk[0], thrown.walk[1], thrown.walk[2]};
            m_face = thrown.steps;
            m_state = State::Rolling;
            m_roll.Restart();
            m_rounds = 0;
            PlayUiSoundEffect(kRollSound);
            EndCoolDown();
            break;
        case kNoThrows:
            m_state = State::Idle;
            TNotify(kThrowRefused);
            EndCoolDown();
            break;
        case kMustWait:
            m_state = State::Idle;
            TNotify(kIsCoolingDown);
            // A cool-down that is already running keeps its own time. Without one, the usual five
            // minutes are assumed.
            if (!m_coolDown)
                SetBasicExerciseTime(kUsualCoolDown);
            break;
        default:
            break;
    }
    // Kept as it stood at the throw, for HandleTips to describe the event with. m_isLucky reads
    // the same variable anew every frame.
    m_doubled = GetMyVarInt("dj_doublereward");
}

void CXunBaoMainPage::walk()
{
    if (CScene* scene = GetCurrentScene())
        scene->ExcuteScriptFunction("BeginSceneHunt", m_walk[0], m_walk[1], m_walk[2]);
    // The state changes even without a scene; Update then goes by the player's arrival alone.
    m_state = State::Walking;
}

void CXunBaoMainPage::arrive()
{
    m_state = State::Idle;
    Cmd::tagEndSceneHunt request;
    SendMsgToServer(request);
    // The state is Idle again by now, so it is m_event that keeps throwDice from starting another
    // throw.
    m_event = AwaitAnswers();
    OutputEx(6, "sendMsg MSG_CG_END_SCENEHUNT\n");
}

// What happens

void CXunBaoMainPage::HandleTips(const Cmd::tagHuntTips& event)
{
    OutputEx(10,
             "rev HandleTips[tipsType:%d, number:%d, goodsIndex:%d, bSuc:%d, eventtype:%d, cooltime:%d, "
             "sentenceID:%d]\n",
             int32_t{event.type}, int32_t{event.number}, int32_t{event.goodsIndex}, event.isSuccess,
             int32_t{event.event}, int32_t{event.coolTime}, int32_t{event.sentence});
    const HuntNews news = DescribeHunt(event, m_doubled);
    if (!news.recorded.empty())
        AddRecord(news.recorded);
    if (CXunbaoDialogPage* dialog = GetPage<CXunbaoDialogPage>(); dialog && !news.shown.empty())
        dialog->Open(CXunbaoDialogPage::kEvent, news.shown);
    if (news.coolDown > 0)
        SetBasicExerciseTime(news.coolDown);
    // From here on askForThrows may offer more throws, if none are left and this dialog has been
    // closed.
    m_isTold = true;
}

void CXunBaoMainPage::HandleQueryAnswer(int type, int textId, int value)
{
    // The server's type becomes the mode of the dialog, which sends it back with the answer.
    OpenPage<CXunbaoDialogPage>(CXunbaoDialogPage::kQuestion, textId, type, value);
}

void CXunBaoMainPage::SetBasicExerciseTime(int length)
{
    // Counts from this moment and replaces a cool-down that is still running. The length is in ms.
    m_coolDown = {GetCurTime(), length};
}

void CXunBaoMainPage::AddRecord(const std::string& text)
{
    // The oldest record goes before the new one is added, so the log never holds more than three.
    // One record may wrap into several lines.
    if (m_log.size() == kMostRecords)
        m_log.pop_front();
    WrapText(text, kRecordWidth, {}, m_log.emplace_back());
}

void CXunBaoMainPage::AskToLeave()
{
    AskWhetherToLeave(kReallyLeave, [this] {
        CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
        Close();
        ReturnToMainLoopGame();
    });
}

// Once a frame

void CXunBaoMainPage::Update()
{
    // Read first, because countDown and askForThrows below decide by it. A negative value counts
    // as none.
    m_throwsLeft = std::max(GetMyVarInt("scenehunttimes"), 0);
    m_isLucky = GetMyVarInt("dj_doublereward") != 0;
    if (m_state == State::Rolling && m_roll.HasPlayed()) {
        m_roll.Restart();
        // The count has to pass 15, so the sixteenth finished play lands the dice.
        if (++m_rounds > kRounds) {
            m_state = State::Landed;
            m_landedAt = GetCurTime();
        }
    } else if (m_state == State::Landed && GetCurTime() - m_landedAt > kRest) {
        walk();
    } else if (m_state == State::Walking && Me().IsArrive()) {
        arrive();
    }
    countDown();
    askForThrows();
    if (m_state == State::Idle)
        m_beckoning.step();

    const int64_t length = GetRoadCellNum(GetCurrentSceneID(), readOfBoard("%dlastroadindex"));
    // Cells count from 0, hence the 1: on a road of 40, index 10 leaves 29 and index 39 leaves 0.
    // A road of length 0 would give -1, which is shown as 0.
    const int64_t cellsLeft = length - readOfBoard("%dlastcellindex") - 1;
    SetText(CELLS_LEFT, formatText(kCellsLeft, std::max<int64_t>(cellsLeft, 0)));
}

void CXunBaoMainPage::countDown()
{
    if (m_coolDown && m_coolDown->getLeft() == 0) {
        // The cool-down must be gone after this, or the notice below would open again in the next
        // frame.
        EndCoolDown();
        OpenPage<CXunbaoDialogPage>(CXunbaoDialogPage::kEvent, GetStringByID(kCanThrowAgain));
    }
    Show(PAY, m_coolDown.has_value());
    // The dice and the button to pay exclude each other, and buying is offered when there is
    // neither a cool-down nor a throw left.
    Show(DICE, !m_coolDown);
    Show(BUY, !m_coolDown && m_throwsLeft == 0);
}

void CXunBaoMainPage::askForThrows()
{
    if (m_coolDown)
        return;
    if (m_throwsLeft > 0) {
        // New throws arm the question again. With the last throw used, the player is asked once,
        // and not again until some have been bought or given.
        m_hasAskedForThrows = false;
    } else if (m_isTold && !m_hasAskedForThrows && !IsPageOpen<CXunbaoDialogPage>()) {
        openDialog(CXunbaoDialogPage::kQuestion, GetStringByID(kBuyOrLeave), CXunbaoDialogPage::kNoThrows);
        m_hasAskedForThrows = true;
    }
}

void CXunBaoMainPage::Beckoning::step()
{
    const unsigned now = GetCurTime();
    const auto frame = static_cast<float>(GetTimeElapse());
    // Taken as a signed difference, so that a moment already past comes out negative instead of
    // huge.
    const auto wait = static_cast<float>(static_cast<int32_t>(next - now));
    if (!isRunning) {
        *this = {.next = now + static_cast<unsigned>(frame * 20)};
    } else if (wait < 0) {
        grow += 1.8f;
        bounce = 0;
        // Tested before alpha is lowered: 60 goes to 40, then 20, and at 20 the round ends with
        // alpha 0.
        isRunning = alpha > 20;
        alpha = std::max(alpha - 20, 0);
        // Less than a frame, so at a steady rate the fading goes on in the very next frame: at 16
        // ms it is due after 12.
        next = now + static_cast<unsigned>(frame * 0.8f);
    } else {
        // Rises by 1 a frame to at most 6 while 9.5 frames or more remain, then sinks. Six frames
        // bring it back to 0 before the fading starts.
        bounce = wait >= frame * 9.5f ? std::min(bounce + 1, 6.0f) : std::max(bounce - 1, 0.0f);
    }
}

// Drawing

void CXunBaoMainPage::DrawOver()
{
    if (m_coolDown)
        drawCoolDown(m_coolDown->getLeft() / 1000);
    else
        drawThrows();
    if (m_showsLog)
        drawLog();
    DrawText(kTitle, RectOf(TITLE), {.colour = kPlainText, .outline = kBlack});
    drawButtons();
    if (m_isLucky && !m_coolDown)
        m_luck.DrawAt({RectOf(LUCK).left, RectOf(LUCK).top});
    drawDice();
}

void CXunBaoMainPage::drawCoolDown(int left)
{
    DrawIcon(RectOf(PAY), 0, 49);
    const RECTF& status = RectOf(STATUS);
    // The line is drawn in three pieces for the red number, so its width is measured on the whole
    // text: 200 wide in a status of 300, it starts 50 in.
    const float x = status.left + (status.Width() - TextWidth(formatText(kWholeLine, left))) / 2;
    const float y = RectOf(COOL_DOWN).top;
    const std::string seconds = std::to_string(left);
    DrawRun({{GetStringByID(kBeforeSeconds)},
             {.text = seconds, .colour = 0xFFFF0000},
             {GetStringByID(kAfterSeconds)}},
            {x, x, y, y}, kLine);
    const std::string reason = GetStringByID(kMustWait);
    DrawText(reason, status.left + (status.Width() - TextWidth(reason)) / 2, y + TextHeight(), kLine);
    DrawText(kWaits, RectOf(WAITING), {.colour = kPlainText, .outline = kBlack});
}

void CXunBaoMainPage::drawThrows()
{
    constexpr unsigned kZero = 3;  // of image set 5
    DrawPicture(RectOf(THROWS), m_ground.Get());
    if (m_throwsLeft > 0) {
        DrawText(kThrowsLeft, RectOf(THROWS_TEXT), {.scale = 0.8f});
        // Icon 3 is the zero and the other digits follow it, so a 1 is icon 4.
        DrawDigits(m_throwsLeft, IconIn(RectOf(THROWS), 5, kZero + 1),
                   {.step = 1, .align = Align::Centre, .imageSet = 5, .zero = kZero});
    } else {
        DrawText(kNoThrowsLeft, RectOf(NO_THROWS), {.scale = 0.8f});
        DrawIcon(RectOf(BUY), 0, 48);
    }
}

// The oldest event stands highest.
void CXunBaoMainPage::drawLog()
{
    // 303.2 is the wrapping width of 379 at the scale of 0.8 used below, so a full line ends at
    // the right edge of LOG. A change of either number must change this one.
    const float x = RectOf(LOG).right - 303.2f;
    float y = RectOf(LOG).top - 30;
    for (const std::vector<std::string>& event : m_log) {
        for (const std::string& line : event) {
            DrawText(line, x, y, kLine.Scaled(0.8f));
            y -= TextHeight();
        }
    }
}

void CXunBaoMainPage::drawButtons()
{
    const auto button = [this](unsigned control, unsigned imageSet, unsigned icon, auto act) {
        const RECTF& place = RectOf(control);
        // These buttons have no OnClick in Build: their touch is handled here as they are drawn,
        // and a held one is drawn larger by 10.
        const bool isHeld = Touchable(place, act, Fires::OnTap, kButtonSound);
        DrawIcon(isHeld ? Grow(place, 10) : place, imageSet, icon);
    };
    if (hasChest()) {
        DrawIcon(RectOf(ORNAMENT), 5, 21);
        DrawIcon(RectOf(OTHER_ORNAMENT), 5, 21);
    }
    button(LEAVE, 0, 89, [this] { AskToLeave(); });
    DrawIcon(RectOf(LOG), 0, m_showsLog ? 1 : 48);
    // The level read in Open completes the name of the tip: level 2 gives xuenbaobaoxiang2.
    if (hasChest())
        button(CHEST, 22, 57, [this] { ShowGoodsTip(formatText("xuenbaobaoxiang%d", m_chestLevel)); });
}

void CXunBaoMainPage::drawDice()
{
    constexpr unsigned kDiceSet = 102, kFirstFace = 12, kOtherFace = 18;
    const RECTF& dice = RectOf(DICE);
    // The rolling picture is scaled to the control: a width of 128 draws it at 2.
    if (m_state == State::Rolling)
        return m_roll.Draw(dice.left, dice.top, dice.Width() / 64);
    if (m_coolDown)
        return;
    // A throw of 4 gives icon 15. Steps outside 1 to 6 have no face of their own and take icon 18.
    const unsigned face =
        m_face >= 1 && m_face <= 6 ? kFirstFace + static_cast<unsigned>(m_face) - 1 : kOtherFace;
    DrawIcon(dice, kDiceSet, face);
    // While he rests or walks, the face stands still. The fading copy and the bouncing sign belong
    // to Idle, when Update steps m_beckoning.
    if (m_state != State::Idle)
        return;
    DrawIcon(Grow(dice, m_beckoning.grow), kDiceSet, face,
             WithAlpha(kWhite, static_cast<unsigned>(m_beckoning.alpha)));
    const float bounce = m_beckoning.bounce;
    DrawIcon(Moved(dice, std::trunc(dice.Width() / 2 - 10) + bounce, -(dice.Height() / 2 + bounce)), 0, 56);
}
