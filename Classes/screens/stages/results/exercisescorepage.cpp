/*
 * Works out the grade of a won trial and plays its result in steps: the stamp, the landing
 * rewards, then the buttons and a line of text if there is one. JsonData has to come before Open,
 * which picks the stamp by m_grade. From then on DrawOver asks m_landing how far the rewards have
 * come, so that buttons and text wait for them.
 */
#include "Classes/screens/stages/results/exercisescorepage.h"

#include <utility>

#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/motion.h"

namespace {

enum Id {
    REWARDS = 1004,
    LINE = 1005,
    GRADES = 3000,
    LEFT_BAND = 4000,
    RIGHT_BAND = 4001,
    LIMITS = 4002,
    STARS = 5000,
    BUTTON = 6000,
    BUTTON_GAP = 6001,
};

constexpr int kGradeNames = 10953;
// Indexed by Grade, so the order must stay that of kNone, kS, kA, kB.
constexpr const char* kStamps[] = {"interfacetexture/wancheng.png", "interfacetexture/s.png",
                                   "interfacetexture/a.png", "interfacetexture/b.png"};

}  // namespace

void CExerciseScorePage::Build()
{
    ExerciseResult::Build();
    constexpr Dress kDress[] = {dress::Shade(0xD0000000)};
    Wear(kDress);
    m_lineSparks.Load("particles_effect/wenzichuxian.plist");
}

void CExerciseScorePage::JsonData(int kind, const Json& data)
{
    if (!read(data))
        return;
    m_limits[0] = data["satime"].number<unsigned>();
    m_limits[1] = data["abtime"].number<unsigned>();
    m_grade = kNone;
    if (kind != kGraded)
        return;
    const Json time = data["mytime"];
    // B is what remains when neither limit is met, also when the time is missing or no number.
    // Both limits are exclusive: with 60 and 90, a time of 59 gives S, 60 gives A and 90 gives B.
    m_grade = kB;
    if (time.isNumber() && time.number<unsigned>() < m_limits[0])
        m_grade = kS;
    else if (time.isNumber() && time.number<unsigned>() < m_limits[1])
        m_grade = kA;
}

void CExerciseScorePage::Open()
{
    Center();
    m_seal.Open(kStamps[m_grade]);
    m_landing.Start(m_rewards, 2000);
    m_isLineShown = false;
    begin({1, 3});
}

void CExerciseScorePage::Update()
{
    m_seal.Update();
    ExerciseResult::Update();
}

void CExerciseScorePage::DrawOver()
{
    m_seal.DrawLights();
    m_seal.DrawStamp();
    m_landing.Draw(MiddleOfRewards(RectOf(REWARDS)),
                   {.gap = 30, .cell = {.countColour = kGoldText, .nameScale = 0.9f}});
    if (m_landing.HaveLanded())
        drawButtons(RectOf(BUTTON), RectOf(BUTTON_GAP).Width());
    if (m_line > 0 && m_landing.AreNamed()) {
        const RECTF& line = RectOf(LINE);
        // The exchange restarts the sparks only in the first frame that shows the line; Open
        // clears the flag.
        if (!std::exchange(m_isLineShown, true))
            m_lineSparks.Restart();
        DrawText(m_line, line, {.colour = 0xFFD47C25, .scale = 1.3f});
        m_lineSparks.DrawAt({Centre(line).x, line.top + line.Height() / 5});
    }
    if (m_grade != kNone)
        drawGrade();
}

// S, A and B with the times that the first two ask for.
void CExerciseScorePage::drawGrade()
{
    // S fills three stars, A two and B one: for A, m_grade is 2, so 0 and 1 pass and 2 fails.
    for (int i = 0; i < 3; ++i)
        DrawIcon(RectOf(STARS + i), 0, m_grade + i <= 3 ? 37 : kEmptyStar);
    DrawIcon(RectOf(LEFT_BAND), 25, 22);
    DrawMirroredIcon(RectOf(RIGHT_BAND), 25, 22);
    // GRADES belongs to S, which is 1 in the enum, hence the minus one.
    DrawIcon(RectOf(GRADES + static_cast<unsigned>(m_grade) - 1), 25, 23, Pulse{0, 255, 567}.Tint());
    for (int i = 0; i < 3; ++i)
        DrawText(kGradeNames + i, RectOf(GRADES + i), {.colour = 0xFFA06844, .scale = 0.9f});
    for (int i = 0; i < 2; ++i) {
        std::string limit;
        ChangeUint2TimeStrNoHour(m_limits[i], limit);
        DrawText(limit, RectOf(LIMITS + i), {.colour = 0xFFC45524, .scale = 0.9f, .outline = kBlack});
    }
}
