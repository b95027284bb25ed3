// What counts down in the middle of the screen, and the text that the player waits by. Times are ms; a
// countdown whose numbers would have less than one each is off.
#pragma once

#include <optional>
#include <string>

// So many numbers, and in one more step the sign to start. No time switches it off.
void SetShowReadyGo(int steps, int duration);
bool GetShowReadyGo();
// The numbers alone.
void SetShowReady(int steps, int duration);
// A sentence that counts from `count` to 1. A 0 switches it off, and a negative number changes nothing.
void SetUpDaoShu(int total, int count);

// Until it is switched off.
void SetIsRenderWaitting(const std::string& text, bool on);
// For so many seconds and one more.
void SetIsRenderWaitting(int textId, int seconds, bool showsSeconds, bool on);

// How long the next monsters take, and since when by the game's clock.
void SetMonsterreFreshTime(int interval);
unsigned GetBasicTime();
unsigned GetPassTime();

class ReadyCountdown {
public:
    void Start(int steps, int duration);
    // With the sign to start in its last step, or without that step.
    void Draw(bool withGo);

    bool IsOn() const { return m_step > 0; }
    // 0 in the last step.
    int GetNumber() const { return msLeft() / m_step; }

private:
    int msLeft() const;

    int m_step = 0;
    int m_duration = 0;
    unsigned m_end = 0;
};

class CountingSentence {
public:
    void Start(int total, int count);
    void Draw();

    bool IsOn() const { return m_step > 0; }
    int GetNumber() const;

private:
    int m_step = 0;
    int m_total = 0;
    int m_count = 0;
    unsigned m_start = 0;
};

class WaitingText {
public:
    void Show(const std::string& text);
    void Count(int textId, int seconds, bool showsSeconds);
    void Draw();

    // Empty while it is off.
    const std::string& GetText() const { return m_text; }

private:
    struct Counter {
        int textId;
        int seconds;
        bool showsSeconds;
        unsigned stamp;
    };

    std::string m_text;
    std::optional<Counter> m_counter;
};

struct MonsterRefresh {
    unsigned interval = 0;
    unsigned since = 0;
};
