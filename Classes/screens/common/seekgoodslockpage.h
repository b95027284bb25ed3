// The tooltip of goods that are known by their key alone. Screens open it by ShowGoodsTip (openers/common.h).
#pragma once

#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/scroll_text.h"

class CSeekGoodsLockPage : public Page {
public:
    // Other modes than the plain one are 1 and 2: they praise equipment that is a reward for paying.
    static constexpr int kPlain = -1;

    // These prepare Open, and say whether that will show the tooltip.
    bool LookUp(const std::string& key, int mode);
    // With a text in place of the description; the second form fills it with two numbers.
    bool LookUp(int textId, const std::string& key);
    bool LookUp(const std::string& key, int textId, int first, int second);

    using Page::Open;
    // Equipment for a place where the player wears something is compared with that instead. Nothing happens
    // after a LookUp that has failed for another reason.
    void Open() override;

    const std::vector<std::string>& GetLines() const { return m_text.GetLines(); }

private:
    enum class Shows { Nothing, Tooltip, Comparison };

    void Build() override;
    void DrawOver() override;

    // Without a description it takes that of the goods.
    bool fill(const std::string& key, int mode, Framed frame, const std::string* description);
    bool fail();
    void addSection(int heading, const std::vector<std::string>& lines);
    bool isEquipment() const;

    Shows m_shows = Shows::Nothing;
    std::string m_key;
    int m_mode = kPlain;
    GoodsInfo m_goods;
    Framed m_frame = Framed::ByTable;
    std::vector<std::string> m_requirements;
    ScrollText m_text{*this};
};
