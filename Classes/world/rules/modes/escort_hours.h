// The times of the day at which an escort brings twice as much, from a text such as
// "12:00@14:00#19:30@21:00".
#pragma once

#include <string>
#include <string_view>
#include <vector>

class EscortHours {
public:
    EscortHours() = default;
    explicit EscortHours(std::string_view text);

    // What a player is told of them; empty without any.
    const std::string& GetDescription() const { return m_description; }
    // At a minute of the day. The end of a period no longer belongs to it.
    bool IsDouble(int minute) const;

private:
    struct Period {
        int begin;
        int end;
    };

    std::string m_description;
    std::vector<Period> m_periods;
};
