// The times of the day at which an activity is open.
#pragma once

#include <array>
#include <string>
#include <string_view>

class OpeningHours {
public:
    struct Span {
        std::string begin;  // "12:30"
        std::string end;
        int from = 0;  // minutes of the day, both included; one may pass midnight
        int to = 0;
    };

    OpeningHours() = default;
    // From cells of a table: "12@30:19@0" and "14@0:21@30" are 12:30 to 14:00 and 19:00 to 21:30.
    OpeningHours(std::string_view begins, std::string_view ends);

    bool IsOpenAt(int minute) const;
    // The span that the player is told of: from 15:00 on the second one, if there is one.
    const Span& GetSpan(int minute) const;

private:
    std::array<Span, 2> m_spans;
    size_t m_count = 0;
};
