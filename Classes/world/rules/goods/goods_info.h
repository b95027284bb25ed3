// What the goods table says of each kind of goods, read once; and the lists of goods in other tables' cells.
//
//     const GoodsInfo& potion = GetGoodsInfo("hp_small");
//     std::vector<Goods> rewards = ParseGoods(table->cell(id, "reward"), kKeyAndCount);
#pragma once

#include <string_view>
#include <vector>

// Cheap to copy and safe to keep.
struct GoodsInfo {
    const char* key = "";
    int nameId = 0;
    unsigned imageSet = 0;
    unsigned icon = 0;
    int type = 0;
    int quality = 0;
    bool hasBackground = false;  // the table wants the frame of its quality behind it
    int gemLevel = -1;           // of what is no gem

    const char* GetName() const;
    // False for goods that the table lacks.
    explicit operator bool() const { return *key; }
    bool operator==(const GoodsInfo&) const = default;
};

// After the tables were loaded.
void initAllGoodsSimpInfo();
// An empty one for a key that the table lacks.
const GoodsInfo& GetGoodsInfo(std::string_view key);

inline bool IsNeedDrawGoodsColorBg(std::string_view key)
{
    return GetGoodsInfo(key).hasBackground;
}

// So many of a kind.
struct Goods : GoodsInfo {
    Goods() = default;
    explicit Goods(std::string_view key, int count = 0) : GoodsInfo(GetGoodsInfo(key)), count(count) {}
    bool operator==(const Goods&) const = default;

    int count = 0;
    int flag = 0;     // of the list that it comes from
    int tipText = 0;  // what its tooltip says in place of its description
};

// How a list is written. A letter of `fields` for each field of an item: k key, n count, f flag, o the only
// occupation that gets it, q quality (none below 1), s image set, i icon.
struct GoodsForm {
    std::string_view fields;
    char betweenItems = '@';
    char betweenFields = ':';
    bool isExact = false;  // items with further fields are left out, too
};
inline constexpr GoodsForm kKeys = {"k"};                                      // "a@b"
inline constexpr GoodsForm kKeysByHash = {"k", '#'};                           // "a#b"
inline constexpr GoodsForm kKeyAndCount = {"kn"};                              // "a:2@b:5"
inline constexpr GoodsForm kKeyHashCount = {"kn", '@', '#'};                   // "a#2@b#5"
inline constexpr GoodsForm kKeyAndFlag = {"kf", '@', ':', true};               // "a:1@b:0"
inline constexpr GoodsForm kKeyAndFlagByOccupation = {"okf", '@', ':', true};  // "2:a:1"
inline constexpr GoodsForm kTaskRewards = {"knqsi"};                           // "a:2:1:60:48"
inline constexpr GoodsForm kTaskRewardsByOccupation = {"oknqsi"};              // "2:a:2:1:60:48"

// Leaves out items without a key or with too few fields, and those for others than the main player.
std::vector<Goods> ParseGoods(std::string_view cell, const GoodsForm& form = kKeyAndCount);
