// Small prompts over the town that offer what has just come into the bag, the newest first.
#pragma once

#include <deque>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"

class QuickPrompt : public Page {
public:
    // Shows the next of what waits, if any of that is still in the bag.
    void Open() override;

protected:
    void Update() override;
    virtual void DrawFacts(const CGoods& goods) = 0;

    // Null while nothing is shown.
    const CGoods* shown() const;
    // What waits, the newest first.
    std::deque<std::string>& queue() { return m_queue; }
    void offer(const std::string& uuid);
    // Has done with the first one.
    void dropFirst();

private:
    void DrawOver() final;
    bool advance();

    std::deque<std::string> m_queue;
};

// Offers to wear a piece that beats the worn one.
class CQuickChangeEquip : public QuickPrompt {
public:
    // False for one that doesn't suit him. With the flag there are none beyond a certain level.
    bool AddGoods(const std::string& uuid, bool lowLevelOnly);
    // Wears what is shown.
    void TouchOkBt();

private:
    void Build() override;
    void DrawFacts(const CGoods& piece) override;

    static bool suits(const CGoods& piece);
    // Makes room for a piece, unless a better one waits.
    bool outdoes(const CGoods& piece);
};

// Offers to use goods such as gift boxes.
class CQuickGetGift : public QuickPrompt {
public:
    // False when they aren't in the bag.
    bool AddGoods(const std::string& uuid);
    // Uses one of what is shown.
    void TouchOkBt();

    // It takes every touch: one beside it closes it.
    ga::ui::PointHit PtInWindowRect(POINTF point) const override;

private:
    void Build() override;
    void DrawFacts(const CGoods& goods) override;
};
