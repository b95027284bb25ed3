// The gift bags: pages as tabs, their chapters at the left, and the gifts of one with what they ask for.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/goods/gift_bags.h"

class CGiftBagListPage : public FullPage {
public:
    using FullPage::Open;
    void Open() override { Open(0, 0); }
    // 0 for the first page, and for its first chapter.
    void Open(int page, int chapter);
    void ForgetRole() override { m_sentFrom = -1; }

    // These choose a page, and a chapter of it.
    void FreshShowChapter(int page);
    void FreshShowGift(int chapter);
    // A gift of the chapter has been taken, or has changed otherwise; 0 for any.
    void FreshGiftCanGet(int row);
    // Whether there is something to take. False while the page is shown.
    bool GetIsHaveCanGet() const;
    // The stage map's difficulty that the player was sent off to; -1 for none. It forgets it.
    int TakeDifficulty();

    // For guides; empty for what can't be seen.
    RECTF GetPageRectfByID(unsigned page);
    RECTF GetChapterRectfByID(unsigned chapter);
    RECTF GetGiftBtRectfByID(unsigned row);

private:
    struct ChapterRow {
        int id;
        std::string name;
        bool hasGiftToTake = false;
    };
    struct Row {
        GiftBag gift;
        GiftState state = {};
        std::string description = {};
        std::string progress = {};
    };

    void Build() override;
    void DrawUnder() override;

    static Row makeRow(const GiftBag& gift);
    RECTF tabOf(int place);
    void markChapters();

    void drawTabs();
    void drawChapter(const ChapterRow& chapter, const RECTF& rect);
    void drawGift(const Row& row, const ListCell& cell);
    void drawButton(const GiftBag& gift, const GiftState& state, const RECTF& rect);
    void drawCardButton(const GiftBag& gift, const GiftState& state, const RECTF& rect);
    void goToMap(int map);

    GiftBagDataMgr::Pages m_pages;  // what was on offer when it opened
    int m_page = 0;
    int m_chapter = 0;
    RowList<ChapterRow> m_chapters{*this};
    RowList<Row> m_gifts{*this};
    std::map<int, RedDot> m_marks;  // by chapter
    int m_sentFrom = -1;            // the chapter from which he was sent off to a map
};
