/*
 * Runs the panel that lies over a scene: stage name, clock, fight time, kills, link quality, a
 * countdown and a flash of the screen. Open sets it up for the current game state, the setters
 * store what other code tells it, Update takes over the times, and DrawGround paints from these.
 * Special stages plug in as scene parts, which are opened, updated, drawn and asked about touches
 * only where IsFor accepts the scene. Most displays exclude one another through the game state,
 * the open pages and the number of monsters, so a change to one condition can make two of them
 * overlap.
 */
#include "Classes/screens/stages/panel/essentialinformation.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/net/records/fight.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::time::GetCurTime;

class CExerciseScorePage;
class CMovingTargetPage;
class CSorcePage;

namespace {

enum Id {
    PING = 1000,
    STATUS = 1001,
    BAND = 1002,
    CLOCK = 1003,
    STAGE_NAME = 1004,
    COUNTDOWN = 2004,
    CAVE_TIME = 2005,
    REQUEST = 2006,
    TIME = 3000,
    KILLS = 3001,
};

// Hours and minutes have two digits, or one and a "0" of the text.
enum Text {
    kStageUnknown = 10516,
    kStageName = 10517,
    kBothLong = 10518,
    kMinuteShort = 10519,
    kHourShort = 10520,
    kBothShort = 10521,
};

constexpr const char* kBand = "interfacetexture/loading_3.png";
constexpr Dress kDress[] = {dress::Picture(BAND, kBand), dress::Picture(STAGE_NAME, kBand).IfShown()};

constexpr unsigned kHour = 3'600'000, kGlowTime = 10'000, kLastSeconds = 30'000;  // ms
constexpr unsigned kDefenders = 3;

// The icons of set 5 that spell a time.
struct TimeIcons {
    unsigned zero, colon;
};
constexpr TimeIcons kPlain = {3, 27}, kGolden = {50, 49};

// From an end on, each in a place as wide as a digit. Gives the row's own rectangle.
RECTF drawClock(std::string_view time, float left, const RECTF& line, TimeIcons icons, float scale)
{
    const RECTF digit = IconIn(line, 5, icons.zero, scale);
    // Half a unit narrower than the digit, so that neighbours close up.
    RECTF place = RectAt(left, digit.top, digit.Width() - 0.5f, digit.Height());
    for (const char letter : time) {
        // Only digits and colons may come in: a '7' gives icon 10 in the plain set and 57 in the
        // golden one.
        const unsigned icon = letter == ':' ? icons.colon : icons.zero + static_cast<unsigned>(letter - '0');
        DrawIcon(IconIn(place, 5, icon, scale), 5, icon);
        place = Moved(place, place.Width(), 0);
    }
    // By now place.left is just past the last letter, which makes it the right end of the row.
    return {left, place.left, place.top, place.bottom};
}

std::string minutes(unsigned milliseconds)
{
    // Whole hours drop out: 3,725,000 ms are 62 minutes and 5 seconds and give "02:05".
    return formatText("%02d:%02d", milliseconds / 60'000 % 60, milliseconds / 1000 % 60);
}

}  // namespace

void ResetSceneFlash()
{
    CallPage(&CEssentialInformation::StopFlash);
}

bool SetBasicExerciseTime(int milliseconds)
{
    CScene* scene = GetCurrentScene();
    // Without a scene nothing is set, and the answer tells only whether the time is not negative.
    return scene ? scene->SetBasicExerciseTime(milliseconds) : milliseconds >= 0;
}

void SetGameBeginTime()
{
    if (CPlayer* player = GetMainPlayer())
        player->BeginTimeToFight();
}

// Opening

void CEssentialInformation::Build()
{
    MakeInert({PING, STATUS, 2000, 2001, 2002});
    SetText(KILLS, "");
    Wear(kDress, Dress::Layer::Ground);
}

void CEssentialInformation::Open()
{
    const CScene* scene = GetCurrentScene();
    if (!scene || !GetMainPlayer())
        return;
    // Cleared before the state is checked, so a countdown goes even when the panel then stays as
    // it was.
    m_countdown = {};
    const E_GAMESTATE state = GetGameState();
    if (!IsInScene(state))
        return;
    if (state == E_MAINLOOP)
        PrepareForRetry();
    if (state == E_SPIDERCAVE)
        m_showsTime = true;
    // The fight time begins only on the way into a fight. Opening the panel again during the same
    // one leaves it running.
    if (state == E_FIGHTLOOP && m_lastState != E_FIGHTLOOP)
        SetGameBeginTime();
    const bool isFight = state == E_FIGHTLOOP || state == E_SPIDERCAVE;
    Show(STAGE_NAME, isFight);
    if (isFight) {
        showStageName(*scene);
        for (ScenePart* part : m_parts) {
            if (part->IsFor(scene->GetSceneID()))
                part->Open();
        }
    }
    m_lastState = state;
    m_isFrozen = false;
    // The glow around the time or the kills lasts for 10 seconds from here.
    m_since = GetCurTime();
    ShowWindow(true);
}

void CEssentialInformation::PrepareForRetry()
{
    m_count = {};
    m_isTrial = false;
    m_hasReportedTimeOut = false;
    m_showsTime = true;
    // Any state but E_FIGHTLOOP would do: it makes the next Open in a fight begin the time again.
    m_lastState = E_VERSIONUPDATE;
    Show(STAGE_NAME, false);
}

void CEssentialInformation::showStageName(const CScene& scene)
{
    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(scene.GetSceneID());
    if (!config)
        return SetText(STAGE_NAME, ga::language::GetStringByID(kStageUnknown));
    const std::string name = ga::language::GetStringByID(config->scenenameid);
    const zConfigTable* stages = GetCustomsPassInformationTable();
    const bool isElite = stages && stages->cellToInt32(scene.GetSceneID(), "SCENEDIFFICULTY") == 1;
    // Difficulty 1 shows the stage's name alone; the others put the name of the map with it.
    SetText(STAGE_NAME,
            isElite ? name : formatText(kStageName, ga::language::GetStringByID(config->mapnameid), name));
}

ga::ui::PointHit CEssentialInformation::PtInWindowRect(POINTF point) const
{
    const ga::ui::Control* request = GetControl(REQUEST);
    if (IsVisible() && request && PtInRectF(&request->GetRect(), point))
        return ga::ui::POINT_INSIDE;
    // Parts can take touches outside the panel's own area, so they are asked before the page
    // decides.
    for (const ScenePart* part : m_parts) {
        if (IsVisible() && part->IsFor(GetCurrentSceneID()) && part->Takes(point))
            return ga::ui::POINT_INSIDE;
    }
    return Page::PtInWindowRect(point);
}

// What is told to it

void CEssentialInformation::ShowTrialCountdown()
{
    const CScene* scene = GetCurrentScene();
    // When the scene time reads 0, the glow gets its full 10 seconds from now instead of from the
    // opening.
    if (scene && scene->GetSceneTime() == 0)
        m_since = GetCurTime();
    m_showsTime = true;
    m_isTrial = true;
}

void CEssentialInformation::UpDateSceneInfo(int textId, int progress, int target)
{
    // Progress stops at the target: 12 of 10 is shown as 10/10.
    m_count = {textId, std::min(progress, target), target};
}

void CEssentialInformation::SetTongTianTaTimeDaoShu(bool on, unsigned length, int sceneId)
{
    // Each call replaces the whole record, so a new countdown starts with nothing elapsed and
    // switching off leaves no old length or scene.
    m_countdown = on ? Countdown{true, length, 0, sceneId} : Countdown{};
}

void CEssentialInformation::SetFlashScreen(int milliseconds)
{
    m_flashStart = GetCurTime();
    // A negative length becomes 0, which draws nothing; cast as it is, it would flash for weeks.
    m_flashLength = static_cast<unsigned>(std::max(milliseconds, 0));
}

// The frame

void CEssentialInformation::Update()
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    // While frozen, the panel keeps showing the last time it took over.
    if (!m_isFrozen)
        m_time = scene->GetSceneTime();
    // Adds up frame times instead of comparing with a start, so the countdown pauses while the
    // scene sleeps or another one is current.
    if (m_countdown.isOn && m_countdown.sceneId == scene->GetSceneID() && !scene->IsSleep())
        m_countdown.elapsed += ga::time::GetTimeElapse();
    if (showsTrialTime(*scene))
        reportCampTimeOut(*scene);
    for (ScenePart* part : m_parts) {
        if (part->IsFor(scene->GetSceneID()))
            part->Update();
    }

    // Stays last, because the return without a server time would otherwise skip the parts as well.
    const tm* now = GetServerClock().localTime();
    if (!now)
        return;
    // 9:05 takes kBothShort, 9:30 kHourShort, 12:05 kMinuteShort and 12:30 kBothLong.
    const int text = now->tm_hour < 10 ? (now->tm_min < 10 ? kBothShort : kHourShort)
                                       : (now->tm_min < 10 ? kMinuteShort : kBothLong);
    SetText(CLOCK, formatText(text, now->tm_hour, now->tm_min));
}

bool CEssentialInformation::showsTrialTime(const CScene& scene) const
{
    // The trial time gives way to the kills as soon as the scene has a number of monsters. Update
    // also uses this condition, so the camp report goes out only while the time may be shown.
    return m_isTrial && m_showsTime && scene.m_waves.m_totalMonsterNum == 0 && !isTimeHidden(scene) &&
           !IsPageOpen<CExerciseScorePage>();
}

void CEssentialInformation::reportCampTimeOut(const CScene& scene)
{
    if (m_hasReportedTimeOut || !IsCampBattle(scene.GetSceneID()) || scene.GetSceneTime() != 0)
        return;
    // One report for each run; PrepareForRetry allows the next.
    m_hasReportedTimeOut = true;
    Cmd::tagCampTimeOut report;
    SendMsgToServer(report);
}

void CEssentialInformation::DrawGround()
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    if (!isTimeHidden(*scene))
        drawTime(*scene);
    drawCaveTime();
    drawKills(*scene);
    drawLink();
    drawCountdown();
    for (ScenePart* part : m_parts) {
        if (part->IsFor(scene->GetSceneID()))
            part->Draw(*this);
    }
    // Comes after the parts so that the flash covers them too.
    drawFlash();
}

// The end of a fight lies on top.
void CEssentialInformation::DrawOver()
{
    if (CDaojishiPage* banner = GetPage<CDaojishiPage>(); banner && banner->IsVisible())
        banner->Render();
}

bool CEssentialInformation::isTimeHidden(const CScene& scene) const
{
    // In a camp battle only the camp kDefenders sees the time. Outside E_FIGHTLOOP it is always
    // hidden, which is why the cave time is drawn on its own.
    return GetGameState() != E_FIGHTLOOP || IsPageOpen<CSorcePage>() || IsPageOpen<CDaojishiPage>() ||
           scene.GetSceneID() == scene_id::kFirstLesson ||
           (IsCampBattle(scene.GetSceneID()) && Me().GetCamp() != kDefenders);
}

void CEssentialInformation::drawTime(const CScene& scene)
{
    const RECTF& place = RectOf(TIME);
    if (showsTrialTime(scene))
        drawTrialTime();
    else if (!m_isTrial && m_showsTime && scene.m_waves.m_totalMonsterNum == 0 && m_time < kHour)
        drawClock(minutes(m_time), place.left, place, kPlain, 1.5f);
    if (m_count.textId == 0)
        return;
    constexpr TextStyle kStyle = {.scale = 0.8f, .outline = kBlack};
    const float top = place.top - 5 - TextHeight(kStyle);
    DrawText(
        formatText("%s%d/%d", ga::language::GetStringByID(m_count.textId), m_count.progress, m_count.target),
        RECTF{place.left, place.right, top, place.top - 5}, kStyle);
}

void CEssentialInformation::drawTrialTime()
{
    constexpr unsigned kClockIcon = 34;
    const RECTF& place = RectOf(TIME);
    const RECTF clock = IconIn({place.left, place.left, place.top, place.bottom}, 5, kClockIcon);
    DrawIcon(clock, 5, kClockIcon);
    const RECTF row = drawGoldenTime(clock.right, place, 1);
    // The glow encloses the clock icon and the digits with a margin of 10, at the start and again
    // below 30 seconds.
    if (GetCurTime() - m_since < kGlowTime || m_time < kLastSeconds)
        m_glow.Draw(Grow(
            {clock.left, row.right, std::min(clock.top, row.top), std::max(clock.bottom, row.bottom)}, 10));
}

// In a trial with hundredths; its last seconds blink.
RECTF CEssentialInformation::drawGoldenTime(float left, const RECTF& line, float scale) const
{
    std::string time = minutes(m_time);
    // 12,345 ms become "00:12:34": the remainder of 345 ms is cut to 34 hundredths.
    if (m_isTrial)
        time += formatText(":%02d", m_time % 1000 / 10);
    // Blinking swaps the golden icons for the plain ones, so the row keeps its digits throughout.
    const bool isPale = m_isTrial && m_time <= kLastSeconds && Blinks(300);
    return drawClock(time, left, line, isPale ? kPlain : kGolden, scale);
}

void CEssentialInformation::drawCaveTime()
{
    if (GetGameState() != E_SPIDERCAVE || !m_showsTime || IsPageOpen<CMovingTargetPage>())
        return;
    const RECTF& place = RectOf(CAVE_TIME);
    drawGoldenTime(place.left, place, 1.5f);
}

void CEssentialInformation::drawKills(const CScene& scene)
{
    const int total = scene.m_waves.m_totalMonsterNum;
    if (total == 0)
        return;
    const RECTF& anchor = RectOf(KILLS);
    const float width = 1.5f * anchor.Width();
    float x = anchor.left;
    // Each icon moves x on for the next one, so after the last x is also the right edge of the
    // glow.
    const auto draw = [&](unsigned icon, float step) {
        DrawIcon(POINTF{x, anchor.top + 9}, 5, icon, {}, 1.5f);
        x += step * width;
    };
    const auto drawNumber = [&](size_t number) {
        for (const char digit : std::to_string(number))
            draw(kPlain.zero + static_cast<unsigned>(digit - '0'), 0.1f);
    };
    draw(32, 0.2f);
    draw(31, 0.2f);
    drawNumber(scene.m_waves.m_killedMonsters.size());
    draw(30, 0.1f);
    drawNumber(static_cast<size_t>(total));
    if (GetCurTime() - m_since < kGlowTime)
        m_glow.Draw(Grow({anchor.left, x, anchor.top + 9, anchor.bottom + 9}, 10));
}

void CEssentialInformation::drawLink()
{
    const uint32_t delay = GetServerClock().pingDelay();
    DrawIcon(RectOf(PING), 25, delay <= 300 ? 16 : delay <= 400 ? 15 : delay <= 500 ? 14 : 13);
    DrawIcon(RectOf(STATUS), 25, 17);
}

void CEssentialInformation::drawCountdown()
{
    if (!m_countdown.isOn || m_countdown.sceneId != GetCurrentSceneID())
        return;
    // Once the end is reported, this frame still draws a 0; the next one returns above.
    m_countdown.isOn = !GetIsEndDaoShu();
    // Rounded down: a length of 60,000 with 12,500 elapsed shows 47.
    const int seconds =
        m_countdown.isOn ? static_cast<int>((m_countdown.length - m_countdown.elapsed) / 1000) : 0;
    const RECTF& place = RectOf(COUNTDOWN);
    // In image set 1 the icon number is the digit itself. Both forms are moved down to the lower
    // edge of the place.
    if (seconds <= 9) {
        const RECTF digit = IconIn(place, 1, static_cast<unsigned>(seconds), 1.5f);
        return DrawIcon(Moved(digit, 0, place.bottom - digit.bottom), 1, static_cast<unsigned>(seconds));
    }
    std::vector<int> icons;
    TurnSecondToTimeIcon(seconds, icons, false, true);
    if (icons.empty())
        return;
    // The first icon sets the cell for the whole row, so the places are equally wide whatever icon
    // each holds.
    const RECTF cell = IconIn(place, 5, static_cast<unsigned>(icons.front()), 1.5f);
    for (size_t i = 0; i < icons.size(); ++i)
        DrawIcon(InCentredRow(Moved(cell, 0, place.bottom - cell.bottom), 0, static_cast<int>(i),
                              static_cast<int>(icons.size())),
                 5, static_cast<unsigned>(icons[i]));
}

void CEssentialInformation::drawFlash()
{
    const unsigned age = GetCurTime() - m_flashStart;
    // Fades in nine steps of 40 ms from 255 to 7, then jumps back, so a cycle takes 360 ms. At an
    // age of 100 the step is 2 and the alpha 193.
    if (age < m_flashLength)
        DrawPicture(ScreenRect(), m_flash.Get(), WithAlpha(kWhite, 255 - 31 * (age / 40 % 9)));
}
