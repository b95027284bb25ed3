// The gift bags that players can take: pages of chapters of gifts, by their table. What one asks for is
// reckoned from the main player.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct GiftBag {
    // Chapters of another kind than the usual.
    enum Chapter { kEasyMap = 2, kHardMap = 3, kLadder = 4, kMonthCard = 6, kEvaluation = 7 };
    // A stage to win with a score.
    struct MapCheck {
        int map;
        int stage;
        int score;
    };
    // What its progress is reckoned from.
    struct Checks {
        bool level = false;
        bool vip = false;
        bool times = false;
        bool maps = false;
        bool gold = false;
        bool spentGold = false;
        bool charge = false;
        bool ladder = false;
    };

    int row = 0;  // by which server and variables know it
    int page = 0;
    int chapter = 0;
    int id = 0;  // its place in the chapter; in those of maps also the map
    std::string name;
    std::string description;
    std::string progressTitle;
    int level = 0;
    int vipLevel = 0;
    int mostTimes = 1;
    int target = 0;
    bool showsProgress = false;
    bool showsTimes = false;
    int gold = 0;
    int goldToSpend = 0;
    int charge = 0;
    int ladderRank = 0;
    unsigned begins = 0;  // seconds since 1970
    unsigned ends = 0;
    std::string touchFunction;
    Checks checks;
    int activity = 0;  // that it belongs to; 0 for none
    std::vector<MapCheck> maps;
    std::vector<Goods> goods;
};

struct GiftChapter {
    std::string name;
    std::map<int, GiftBag> gifts;  // by id
};

struct GiftPage {
    std::string name;
    std::map<int, GiftChapter> chapters;
};

class GiftBagDataMgr {
public:
    using Pages = std::map<int, GiftPage>;

    static GiftBagDataMgr* GetInstance();

    void LoadData();
    // By row.
    const std::map<int, GiftBag>& GetAllGiftList() const { return m_gifts; }
    // All, or only what is on offer now.
    Pages GetPageGiftList(bool isOnOffer) const;

private:
    void add(const GiftBag& gift, const char* pageName, const char* chapterName);

    std::map<int, GiftBag> m_gifts;
    Pages m_pages;
};

// After the tables were loaded.
void ReadGiftBagData();

// Where a gift stands for a player.
struct GiftState {
    bool canTake = true;
    bool isUsedUp = false;
    int times = 0;  // that he took it
    int progress = 0;
    int target = 0;
};
GiftState GetGiftState(const GiftBag& gift, const CPlayer& player);
// Whether any can be taken now, by the plain conditions.
bool HasGiftToTake(const CPlayer& player);
