#include "Classes/screens/modes/rank_badge.h"

#include <string>

namespace {

constexpr int kMedals = 3;
constexpr unsigned kSet = 5, kFirstMedal = 65;

}  // namespace

void DrawMedal(int rank, const RECTF& cell)
{
    if (rank < 1 || rank > kMedals)
        return;
    const unsigned icon = kFirstMedal + static_cast<unsigned>(rank - 1);
    DrawIcon(IconIn(cell, kSet, icon), kSet, icon);
}

void DrawRankBadge(int rank, const RECTF& cell, const TextStyle& style)
{
    if (rank >= 1 && rank <= kMedals)
        DrawMedal(rank, cell);
    else
        DrawText(std::to_string(rank), cell, style);
}
