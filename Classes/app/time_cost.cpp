/*
 * Measures from one shared start, so a second begin replaces the first and measurements can't be
 * nested.
 */
#include "Classes/app/time_cost.h"

#include <chrono>

namespace {

std::chrono::steady_clock::time_point g_begin;

}  // namespace

void BeginRecordTimeCost()
{
    g_begin = std::chrono::steady_clock::now();
}

double EndRecordTimeCost()
{
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - g_begin).count();
}
