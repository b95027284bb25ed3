// Makes a better gem of two to four: the player puts them into slots, and sees what they may become.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/world/player/player_records.h"

class CGoods;

class CStoneCompose : public Page {
public:
    void Open() override;

    // What the server has made of them, by its key.
    void SetResult(const std::string& key);
    void FreshStoneList();

private:
    static constexpr int kSlots = 4, kNone = -1;

    struct Result {
        std::string next;  // its key
        std::string name;
        std::string chance;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    int GetCurEquNum() const;
    void chooseSlot(int slot);
    void takeBack(int slot);
    void place(int row);
    void keepLikes(const CGoods& stone);
    void freshResults();
    void ComputeTexInfo();
    void ComputeStoneInfo();

    void compose();
    void HeCheng();

    void drawSlots();
    void drawResults();
    void drawStones();

    std::array<tagStoneInfo, kSlots> m_slots;  // without a uuid: free
    int m_slot = kNone;                        // the one to fill
    std::vector<tagStoneInfo> m_stones;
    KineticList m_list{*this};
    std::vector<Result> m_results;
    int m_pressedResult = kNone;
    tagStoneInfo m_made;  // without a uuid: nothing yet, or it failed
};
