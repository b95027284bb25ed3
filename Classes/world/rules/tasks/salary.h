// The salary: what it buys, the tasks that bring it, and what the server has told of both. Amounts are
// tenths.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct Commodity {
    // Of the others one gets the thing itself, and tells the server where to send it.
    enum Type { kAtOnce = 1, kCounted = 2 };

    int id = 0;  // its row of the salary table
    int type = 0;
    unsigned price = 0;
    unsigned imageSet = 0;
    unsigned icon = 0;
    std::string name = {};
    bool isFeatured = false;
};
// As many as the scripts have.
std::vector<Commodity> ListCommodities();
// Of one row; without the table it has neither name nor price.
Commodity GetCommodity(int id);

struct SalaryTask {
    int id = 0;
    int progress = 0;
    int state = 0;  // as taskItem has it
    int order = 0;
    bool isShown = true;
};
// What can be claimed comes first, what is done last. Of tasks that follow each other only one stays shown.
void SortSalaryTasks(std::vector<SalaryTask>& tasks);

// Emptied when the role leaves the game.
struct Salary {
    struct Stock {
        uint32_t exchanged = 0;
        uint32_t left = 0;
    };
    // Somebody has got a commodity.
    struct Winner {
        std::string name;
        std::string commodity;
    };
    struct Exchange {
        int commodity = 0;
        int state = 0;
        uint32_t time = 0;  // s since 1970
    };

    bool HasTaskToClaim() const;
    Stock StockOf(int commodity) const;

    std::map<int, Stock> stock;  // by commodity
    std::vector<Winner> winners;
    std::vector<Exchange> exchanges;  // the player's own
    std::vector<SalaryTask> tasks;
};
Salary& GetSalary();
