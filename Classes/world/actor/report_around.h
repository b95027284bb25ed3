// Tells the other players of a scene what happened here.
#pragma once

#include <cstdint>
#include <span>

#include "Classes/net/record.h"

// Sends nothing unless the current scene relays.
void ReportAround(std::span<uint8_t> record);

template <Cmd::Packed Record>
void ReportAround(Record record)
{
    ReportAround({reinterpret_cast<uint8_t*>(&record), sizeof record});
}
