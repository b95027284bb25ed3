// The first half of a settlement: the grade is stamped on it, and the rewards drop in one by one.
#pragma once

#include <array>
#include <span>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/kit/result_seal.h"

class ScoreSheet {
public:
    explicit ScoreSheet(Page& page) : m_page(page) {}

    // In the order in which the server and scripts give them. A number below 0 leaves a trophy as it was.
    void SetSorce(std::span<const int, 23> score);
    // 1 to 3 is B, A or S.
    int GetGrade() const { return m_grade; }

    void Open();
    // Sounds. The rewards come only where the fight brings any.
    void Update(bool hasRewards);
    // Whether all the rewards have come.
    bool IsComplete() const;
    void Draw(bool hasRewards);

private:
    struct Trophy {
        int imageSet = 0;
        int icon = 0;
    };

    void drawGrades();
    void drawTrophies();
    void drawRewards(unsigned age);

    Page& m_page;
    int m_result = 0;
    int m_grade = 0;  // of the last settlement that had one
    int m_bonus = 0;
    std::string m_time;
    std::array<std::string, 2> m_limits;
    std::array<Trophy, 6> m_trophies;

    unsigned m_openedAt = 0;  // ms
    size_t m_landed = 0;
    ResultSeal m_seal{m_page, {.disc = 3000, .left = 9000, .right = 9001, .rays = 9002, .stamp = 8000}};
    ga::ui::Effect m_sparks;
    SeqAnim m_mark{47};
};
