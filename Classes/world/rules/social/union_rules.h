// The rules of unions: what their offices are called and may do, and how large unions and buildings get.
#pragma once

#include <cstdint>

enum class UnionOffice : uint32_t { Member = 1, Elite, Elder, Deputy, Leader };

// A text for lists and menus. Who holds no office is a plain member.
int GetUnionOfficeText(uint32_t office);
// A text for what has happened; 0 for a number that is no office.
int GetUnionOfficeTextInEvents(uint32_t office);

// The main player's; 0 without one.
uint32_t GetOwnUnionOffice();
// What kind of union he belongs to: his variable "UNION_TYPE". 0 without one.
enum UnionType { kTrainingUnion = 1, kFormalUnion };
int GetOwnUnionType();

// By the table of rights. The right is a column of it.
bool HasUnionRight(uint32_t office, const char* right);
// Whether who holds the first office may give the other one, or take it from somebody; and may send its
// holder away.
bool MayAppointInUnion(uint32_t own, uint32_t other);
bool MayExpelFromUnion(uint32_t own, uint32_t other);

// By the level of the union's hall.
uint32_t GetMostInOffice(uint32_t office, int hallLevel);
uint32_t GetMostMembers(int hallLevel);

// The row of a building in the table of buildings: 0 the hall, 1 the shop.
constexpr int GetBuildingRow(int building, int level)
{
    return building * 100 + level;
}

// What the union needs for its next level; 0 for what it doesn't need.
struct UnionLevelCost {
    uint32_t exp = 0;
    uint32_t funds = 0;
};
UnionLevelCost GetNextUnionLevelCost(uint32_t level);
