// Turns two to four gems of a kind into one of the next level. The more there are, the likelier it is.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/goods/goods_info.h"

class CGoods;

class CGemcombiningpage : public Page {
public:
    using Page::Open;
    // Begins with this gem.
    void Open(const char* uuid);

    // What the server says: 1 for success; 0, -1 and -2 for a failure.
    void SetGemResult(int result);

private:
    static constexpr int kCells = 4;
    static constexpr int kNone = -1;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void Reset();
    int placed() const;
    const CGoods* firstPlaced() const;
    // The last one placed, or one of which the bag still holds many.
    const CGoods* shownGem() const;
    void describe(const CGoods* gem);
    void SetSuccesRate();
    // Whether it is of the kind of those in the cells.
    bool IsSameType(const CGoods& gem, bool mayBeFirst) const;

    void FreshStoneListByType();
    void ReMoveStoneInList();
    void touchCell(int cell);
    void pick(const std::string& uuid);
    void fill();
    void combine();
    bool canCombine() const;
    bool isResultPlaying() const;

    void drawCells();
    void drawList();
    void drawOutcome();
    void RenderStoneAdd();

    std::array<std::string, kCells> m_cells;  // uuids
    int m_choosing = kNone;                   // the cell that waits for a gem of the list
    RowList<std::string> m_gems{*this};       // uuids of those that can be chosen
    bool m_isSingle = false;                  // there was only this one when it was opened

    std::string m_shown;  // uuid of the described gem
    GoodsInfo m_current;
    GoodsInfo m_next;

    std::array<ga::ui::Effect, kCells> m_sparks;
    bool m_hasSparks = false;
    GoodsInfo m_awaited;  // what the server has been asked for
    SeqAnim m_result;
    bool m_hasSucceeded = false;
    std::optional<unsigned> m_resultAt;  // ms
};
