/*
 * Shows a defeat, in two steps if it brought no rewards. A touch anywhere then starts a slide,
 * worked out each frame from the time of that touch, which carries the line off to the left and
 * brings a consolation in from the right; goods row and buttons follow when it is over. With
 * rewards they are there at once, no touch is asked for, and the slide never starts.
 */
#include "Classes/screens/stages/results/exercisefailpage.h"

#include "Classes/data/json.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "ga/time/time.h"

namespace {

enum Id {
    LEFT_WING = 1000,
    RIGHT_WING = 1001,
    BANNER = 1002,
    PICTURE = 1003,
    REWARDS = 1004,
    PROMPT = 1005,
    WINDOW = 1006,
    LINE = 2000,
    BAND = 2001,
    BUTTON = 3000,
    BUTTON_GAP = 3001,
};

enum Text { kTouch = 180235, kConsolation = 180269 };

constexpr Dress kDress[] = {
    dress::Shade(0xD0000000),
    dress::Icon(LEFT_WING, 25, 22),
    dress::Icon(BANNER, 11, 10),
};
constexpr TextStyle kLineText = {.colour = 0xFF7A401D, .scale = 1.2f, .outline = kBlack};

}  // namespace

void CExerciseFailPage::Build()
{
    ExerciseResult::Build();
    Wear(kDress, Dress::Layer::Ground);
}

void CExerciseFailPage::JsonData(const Json& data)
{
    read(data);
}

void CExerciseFailPage::Open()
{
    // A page that is opened again starts with its line and not at the end of the last slide.
    m_touchedAt.reset();
    begin({3});
}

float CExerciseFailPage::slid() const
{
    return m_touchedAt ? Travelled(ga::time::GetCurTime() - *m_touchedAt, 40) : 0;
}

void CExerciseFailPage::DrawGround()
{
    DrawMirroredIcon(RectOf(RIGHT_WING), 25, 22);
    DrawPicture(RectOf(PICTURE), m_picture.Get());
}

void CExerciseFailPage::DrawOver()
{
    const RECTF& line = RectOf(LINE);
    // The slide covers this way twice, once for each line. If the line ends at 500 and the window
    // starts at 100, the way is 400: at 400 the consolation sets out from 400 right of its place,
    // and at 800 it has arrived.
    const float way = line.right - RectOf(WINDOW).left;  // until the line is out of sight
    const bool isRevealed = slid() >= 2 * way;
    {
        const Clip clip(RectOf(WINDOW));
        if (!isRevealed) {
            DrawPicture(Moved(RectOf(BAND), -slid(), 0), m_band.Get());
            if (m_line > 0)
                DrawText(m_line, Moved(line, -slid(), 0), kLineText);
        }
        // Once revealed, the shift is held at 0, as the slide goes on growing and would carry the
        // consolation off as well.
        if (m_line > 0 && slid() >= way)
            DrawText(kConsolation, Moved(line, isRevealed ? 0 : 2 * way - slid(), 0), kLineText);
    }

    if (m_rewards.empty() || isRevealed) {
        DrawGoodsRow(*this, m_rewards, MiddleOfRewards(RectOf(REWARDS)),
                     {.flow = Flow::Centred,
                      .gap = 30,
                      .cell = {.countColour = kGoldText, .nameScale = 0.9f},
                      .hasTips = false});
        drawButtons(RectOf(BUTTON), RectOf(BUTTON_GAP).Width());
    } else if (!m_touchedAt) {
        DrawText(kTouch, RectOf(PROMPT), {.colour = Pulse{}.Tint(0x684A31), .scale = 1.2f});
        Touchable(ScreenRect(), [this] { m_touchedAt = ga::time::GetCurTime(); });
    }
}
