// What sweeps have brought, one after the other: it comes up piece by piece, and a stamp ends it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/scroller.h"
#include "Classes/world/rules/goods/goods_info.h"

class RecordReader;

class CSceneSweepRewardPage : public Page {
public:
    // Of a tagMsgMopUpRes. False when a table or the main player is missing.
    bool InitData(const RecordReader& record);
    using Page::Open;
    void Open() override;

private:
    struct Haul;
    struct Amount {
        int64_t count;
        int icon;
    };
    // Amounts, or else goods of which one comes up after the other.
    struct Row {
        int label;       // a text
        unsigned delay;  // ms after its block has begun
        std::vector<Amount> amounts = {};
        std::vector<Goods> goods = {};
        float top = 0;  // below the upper edge of its block
    };
    struct Block {
        std::string title;
        std::vector<Row> rows = {};
        unsigned length = 0;  // ms until all has come up
        float top = 0;        // below the upper edge of the first one
        float height = 0;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    // Their numbers are texts: of the amounts, and of the goods.
    void addHaul(std::string title, const Haul& haul, int amountsLabel, int goodsLabel);
    void addStamp();
    void add(Block block);

    void begin(unsigned now);
    void setOver(bool isOver);
    // How far the list must have moved for a place to be in sight.
    float offsetFor(float bottom);
    // Moves on towards that. True when it is.
    bool showDownTo(float bottom);
    float heightOf(const Row& row, size_t goods);
    float lowestPiece(const Block& block, unsigned time);

    void drawBlock(const Block& block, const RECTF& rect, unsigned time);
    void drawRow(const Row& row, float top, unsigned time);
    void drawStamp(const RECTF& block, unsigned time);

    std::vector<Block> m_blocks;  // the sweeps, all of them together, and the stamp
    Scroller m_scroller{*this};
    size_t m_begun = 0;
    unsigned m_beganAt = 0;             // the last of those, in ms
    std::optional<unsigned> m_shownAt;  // when all of it had come up
    float m_speed = 0;                  // of the list, in units a ms; 0 to move at once
    bool m_isOver = false;
    PagePicture m_stamp{*this, "interfacetexture/saodangwancheng.png"};
};
