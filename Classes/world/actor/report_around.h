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

// A record that begins with who a shape is and where it stands.
template <class Record, class Shape>
Record PlaceReport(const Shape& shape)
{
    Record record{};
    record.type = shape.GetType();
    record.id = shape.GetID();
    record.x = shape.GetPosX();
    record.y = shape.GetPosY();
    return record;
}
