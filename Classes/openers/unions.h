// What the messages of unions bring to the screens of other areas.
#pragma once

#include <span>

#include "Classes/net/records/unions.h"

// CPartnerSystemPage: false unless it has asked for them.
bool TakePartners(std::span<const Cmd::UnionMember> members);
// CTheChartsPage, while it is open.
void ListUnionsInCharts(std::span<const Cmd::tagUnionList::Union> unions);
