// What the main player's next blessings cost and bring, by how many he has had today.
#pragma once

struct Blessing {
    int paid = 0;   // today
    int limit = 0;  // a day, for his VIP level
    int cap = 0;    // none costs more than the one with this number
    int money = 0;  // that one brings
    int doubled = 0;
    int cost = 0;
    int many = 0;  // as many as one press can buy
    int manyCost = 0;

    int GetRemaining() const { return limit > paid ? limit - paid : 0; }
    bool operator==(const Blessing&) const = default;
};

// Empty without its tables.
Blessing GetBlessing();
// A day, for this VIP level.
int GetBlessingLimit(int vipLevel);
int GetBlessingCost(int number);
