/*
 * Keeps the news of the overlord fight in a short list and offers a button that calls others.
 * Scores and kills are turned into text and all pass through AddOtherInfo, which drops a repeated
 * line and, when the list is full, the oldest one. Draw stacks the lines upwards from one row and
 * counts down the pause between two calls on the button.
 */
#include "Classes/screens/stages/panel/overlord_part.h"

#include <algorithm>

#include "Classes/kit/clip.h"
#include "Classes/kit/page.h"
#include "Classes/net/records/chat.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;

namespace {

enum Id { OWN_KILLS = 2000, THEIR_KILLS = 2001, LINES = 2002, CALL = 2006 };

enum Text {
    kCallsTooOften = 40066,
    kHasCalled = 40106,
    kScore = 180145,
    kExtraScore = 180147,
    kKilledOverlord = 180184,
    kKilled = 180185,
    kKilledAsOverlord = 180186,
    kKilledBy = 180187,
    kLostCrownTo = 180189,
    kOverlordKilled = 180190,
    kOverlordFell = 180191,
    kOneKilledOther = 180192,
    kOwnKills = 180198,
    kTheirKills = 180200,
    kFirstStreak = 180243,  // of two
    kOverlordFellTo = 180406,
};

constexpr int kLongestStreak = 11;
constexpr unsigned kPause = 30'000;  // ms
constexpr unsigned kCallIcon = 175;  // of image set 1
constexpr TextStyle kStyle = {.colour = 0xFFD47C25,
                              .scale = 0.8f,
                              .align = Align::Left,
                              .level = Level::Lower,
                              .outline = kBlack,
                              .hasTags = true};

std::string nameOf(const CPlayer* player)
{
    return player ? player->GetName() : "";
}

}  // namespace

bool OverlordPart::IsFor(int sceneId) const
{
    return IsMeInActivityScene(kOverlordActivity, sceneId);
}

void OverlordPart::Open()
{
    // m_calledAt is left alone, so a pause that has begun runs on when the part is opened again.
    m_lines.clear();
    m_ownKills = m_theirKills = 0;
}

// Lines

void OverlordPart::AddOtherInfo(const std::string& text)
{
    // Only the newest line is compared; the same text may come again after another one.
    if (!m_lines.empty() && m_lines.back() == text)
        return;
    if (m_lines.size() == kMostLines)
        m_lines.pop_front();
    m_lines.push_back(text);
    // The sparks belong to a place in the list and not to a line. Once the list is full, each new
    // line restarts those of the last place.
    ga::ui::Effect& sparks = m_sparks[m_lines.size() - 1];
    if (sparks.Get())
        sparks.Restart();
    else
        sparks.Load("particles_effect/bawangtishi.plist");
}

void OverlordPart::AddScoresInfo(int kind, int score)
{
    if (kind == 1 || kind == 2)
        AddOtherInfo(formatText(kind == 1 ? kScore : kExtraScore, score));
}

void OverlordPart::AddKillerInfo(unsigned killerId, unsigned victimId, unsigned overlordId, int streak)
{
    const CScene* scene = GetCurrentScene();
    const CPlayer* player = GetMainPlayer();
    if (!scene || !player)
        return;
    const CPlayer* killer = scene->FindMonsterById(killerId);
    const CPlayer* victim = scene->FindMonsterById(victimId);
    const bool isOverlord = killerId == overlordId, isOnOverlord = victimId == overlordId;
    // This needs only the killer to be found in the scene. Each of the lines below needs both, and
    // without them the streak is left out too.
    if (killer && isOnOverlord)
        TNotify(kOverlordFellTo, "#00ccff", killer->GetName());

    const auto add = [this](int text, const auto&... names) { AddOtherInfo(formatText(text, names...)); };
    // The player's own part comes first, as killer and then as victim; what happens between others
    // is told last.
    if (victim && killer == player)
        add(isOnOverlord ? kKilledOverlord : isOverlord ? kKilledAsOverlord : kKilled, nameOf(victim));
    else if (killer && victim == player)
        add(isOnOverlord && !isOverlord ? kLostCrownTo : kKilledBy, nameOf(killer));
    else if (killer && victim)
        add(isOverlord     ? kOverlordKilled
            : isOnOverlord ? kOverlordFell
                           : kOneKilledOther,
            nameOf(killer), nameOf(victim));
    else
        return;
    // Streaks are told for the overlord's kills alone.
    const bool counts = isOverlord && !(killer == player && isOnOverlord);
    if (!counts)
        return;
    // The texts follow each other from a streak of 2 on: 5 gives 180246, and 11 or more gives
    // 180252, the last one.
    if (streak >= 2)
        add(kFirstStreak + std::min(streak, kLongestStreak) - 2, nameOf(killer));
    else
        AddOtherInfo("");
}

// Calling others

unsigned OverlordPart::pause() const
{
    // Before the first call the age counts as a full pause, so nothing is left to wait. The cap
    // below keeps the unsigned difference from wrapping: 12 seconds after a call 18,000 ms are
    // left, after 40 seconds 0.
    const unsigned age = m_calledAt ? ga::time::GetCurTime() - *m_calledAt : kPause;
    return kPause - std::min(age, kPause);
}

void OverlordPart::callOthers()
{
    // The button can still be touched during the pause, so the refusal has to be made here.
    if (pause() > 0)
        return TNotify(kCallsTooOften);
    m_calledAt = ga::time::GetCurTime();
    Cmd::tagBaWangInvitation call{};
    SendMsgToServer(call);
    TNotify(kHasCalled);
}

void OverlordPart::drawCall(Page& panel)
{
    const RECTF& place = panel.RectOf(CALL);
    const bool isHeld = panel.Touchable(
        place, [this] { callOthers(); }, Fires::OnPress);
    // Only the picture grows while it is held; the area that takes the touch stays the same.
    const RECTF button = Grow(place, isHeld ? 20 : 0);
    DrawIcon(button, 1, kCallIcon);
    const unsigned left = pause();
    if (left == 0)
        return;
    {
        // The second picture covers the share that is left, from the top down: half the button at
        // 15 seconds. The block ends the clip before the number is drawn, which reaches above the
        // button's place.
        const float part = Ratio(left, kPause);
        const Clip clip({button.left, button.right, button.top, button.top + button.Height() * part});
        DrawIcon(button, 1, kCallIcon, kWhite, true);
    }
    // Seconds are cut and not rounded, so the last one reads 0.
    DrawText(std::to_string(left / 1000), {place.left, place.right, place.top - 12, place.top + 12},
             {.colour = 0xFFFFFF00});
}

// Drawing

void OverlordPart::Draw(Page& panel)
{
    const auto count = [&](unsigned control, int text, int number) {
        DrawText(formatText("%s%d", ga::language::GetStringByID(text), number), panel.RectOf(control),
                 kStyle);
    };
    count(OWN_KILLS, kOwnKills, m_ownKills);
    count(THEIR_KILLS, kTheirKills, m_theirKills);

    RECTF row = panel.RectOf(LINES);
    for (size_t i = 0; i < m_lines.size(); ++i) {
        DrawText(m_lines[i], row, kStyle);
        m_sparks[i].DrawAt({row.left + 2 * row.Width(), row.top - 6});
        // The next line goes one row higher, so the oldest stands at the bottom and the newest on
        // top.
        row = Moved(row, 0, -row.Height());
    }
    if (!GetRoleState().m_bOnlineBaWang)
        drawCall(panel);
}
