// Inlays gems into a piece of equipment and takes them out: its holes, and beside them what it is or, for a
// chosen hole, the gems of the bag that fit.
#pragma once

#include <string>

#include "Classes/kit/goods_text.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/screens/equipment/upgrade_page.h"

class CXiangQianPage : public UpgradePage {
public:
    void Close() override;

    // Presses a control, for guides.
    void OnTouchBt(unsigned control);
    // The server has put a gem into a hole, or has taken it out.
    void PlayInlaySuccEffectInHole(int hole, bool isRemoved);

private:
    struct Stone {
        std::string uuid;
        GoodsInfo info;
        unsigned colour;
        unsigned type;
        unsigned level;
    };

    static constexpr int kNoHole = -1, kCrystalHole = 9;

    void Build() override;
    void Update() override;
    void DrawOver() override;

    bool CanImprove(const CGoods& piece) const override;
    void Choose() override;
    void Describe(const CGoods& piece) override;
    DescLines describeLines(const CGoods& piece) const;

    void showPanes();
    // False for one that isn't open.
    bool OnTouchHole(int hole);
    void chooseHole(int hole);
    void showHints(const CGoods& piece);
    void CalculateStoneDetailInfo(const char* gem, const CGoods* item);
    void FreshStoneList(bool fromTheStart);
    void chooseStone(const std::string& uuid);

    // Tells the player why not.
    bool FreshButtonCanBeUse(bool isInlay) const;
    void OnTouchXiangQian();
    void OnTouchZhaiChu();
    void leadToDraw(bool isMall);

    void drawHole(const CGoods& piece, int hole);
    void drawStones();

    int m_hole = kNoHole;
    std::string m_stone;
    DescView m_text{*this};
    RowList<Stone> m_stones{*this};
    ScrollText m_detail{*this};
    SeqAnim m_effect{12};
    int m_effectHole = kNoHole;
};
