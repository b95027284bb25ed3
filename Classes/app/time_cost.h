// A stopwatch for finding out what takes long.
#pragma once

void BeginRecordTimeCost();
// Milliseconds since then.
double EndRecordTimeCost();
