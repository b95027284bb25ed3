// A duel in the arena, from the end of its countdown to the way out: the bars of both fighters, the
// knockout, an opponent who leaves, and the result.
#pragma once

#include <optional>
#include <string>

#include "Classes/kit/page_picture.h"

class CPlayer;

class ArenaBout {
public:
    explicit ArenaBout(Page& page);

    void Open();
    void Begin();
    void Stop() { m_bArenaFight = false; }
    bool IsRunning() const { return m_bArenaFight; }
    void SetResult(int result);
    void SetEnemyName(const char* name);
    void PopReward();

    // True when its result has been shown long enough, and the player has been sent back.
    bool Update(CPlayer& player);
    // The edges of the screen throb while he is almost beaten.
    void Draw(const CPlayer& player);

private:
    void free(CPlayer& player);
    void watchOpponent(const CPlayer& player, const CPlayer& opponent, bool isCounting);
    void missOpponent(bool isCounting);
    void showResult(bool isWon, const std::string& enemy, int kind);

    bool m_bArenaFight = false;
    bool m_bArenaStarted = false;  // the countdown is over
    bool m_bArenaDead = false;
    bool m_bArenaTimeOut = false;  // the opponent has left
    bool m_bArenaResultShown = false;
    unsigned m_dwArenaEventTime = 0;  // of the knockout or the leaving
    std::optional<unsigned> m_dwArenaEndTime;
    int m_nArenaResult = 0;
    std::string m_szEnemyName;

    PagePicture m_alarm;
    int m_alarmAlpha = 255;
};
