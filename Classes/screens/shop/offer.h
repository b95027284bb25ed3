// What the shops share: how they read the lists that the server sends, and what they say of one offer.
#pragma once

#include <string>
#include <string_view>

#include "Classes/data/json.h"
#include "Classes/kit/page_art.h"

// Reads the members of an object one after the other. The first that is missing or has another type spoils
// it.
//
//     MemberReader row(json);
//     offer.index = row.number("index");
//     offer.cost = row.number("cost");
//     if (!row.isWhole()) ...
class MemberReader {
public:
    explicit MemberReader(Json object) : m_object(std::move(object)), m_isWhole(m_object.isObject()) {}

    // Without the fraction, and the nearest that the type can hold.
    template <class T = int>
    T number(const char* key)
    {
        const Json value = m_object[key];
        m_isWhole &= value.isNumber();
        return value.number<T>();
    }
    std::string text(const char* key)
    {
        const Json value = m_object[key];
        m_isWhole &= value.isText();
        return value.text();
    }
    bool isWhole() const { return m_isWhole; }

private:
    Json m_object;
    bool m_isWhole;
};

// How often one may buy a thing. The server counts in the player's variables.
//
//     offer.limit = {period, most, "DW_SCORE", offer.key};
struct PurchaseLimit {
    static constexpr int kUnlimited = -1;

    PurchaseLimit() = default;
    // A day (1), a week (2), a month (3) or for good (4); none for a period of 0 or less.
    PurchaseLimit(int period, unsigned most, std::string_view shop, std::string_view key);

    explicit operator bool() const { return period > 0; }
    bool operator==(const PurchaseLimit&) const = default;
    // For the main player.
    int GetRemaining() const;

    int period = 0;
    unsigned most = 0;
    std::string counter;
};

// Of a cell as large as the layout's. `rise` is from the cell's lower edge.
constexpr RECTF BuyButtonIn(const RECTF& cell, float rise = 22.5f)
{
    return RectAt(cell.right - 145, cell.top + rise, 120, 49);
}

inline constexpr int kBuySound = 62;
// Frames the goods that a guide points at.
inline constexpr unsigned kGuideMark = 16;
