// The lights of the anger state: they gather from the other buttons into the attack, burn around it, and
// flare up once more when the state is over.
#pragma once

#include <array>

#include "Classes/kit/page_picture.h"
#include "ga/ui/manager.h"

struct AngerTraits {
    int attack = 0;
    int buff = 1;   // that transforms him
    int skill = 0;  // that begins it
};
const AngerTraits& GetAngerTraits(int occupation);

class AngerEntry {
public:
    using Others = std::array<RECTF, 5>;

    explicit AngerEntry(Page& page);

    void Open();
    void Begin();
    // True when it has come to its end.
    bool Draw(const RECTF& attack, const Others& others);
    // After that: a pause, and then the fire. DrawFire shows it only if it has been kindled.
    void DrawKindling(const RECTF& attack);
    void DrawFire(const RECTF& attack);

    void BeginReturn();
    bool IsReturning() const { return m_isReturning; }
    void DrawReturn(const RECTF& attack);

private:
    enum class Stage { Lights, Streaks, Burst };
    enum Anim : unsigned { kFlare = 30, kFire = 31 };

    struct Streak {
        POINTF place;
        POINTF direction;
    };

    void play(float x, float y, float scale, unsigned colour);
    void playAround(const RECTF& attack, float scale, unsigned colour);
    void drawLights(const RECTF& attack, const Others& others);
    void drawStreaks(const RECTF& attack);

    Stage m_nAngerStage = Stage::Lights;
    ga::ui::Manager::tagSequecenAnim m_anim{kFlare};
    std::array<Streak, 5> m_streaks{};
    bool m_isReturning = false;
    PagePicture m_streak;
};
