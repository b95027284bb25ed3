// Achievements in five chapters, with how far each has come and what it brings.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "ga/model/model_to_ui.h"

class CAchievementPage : public FullPage {
public:
    using FullPage::Open;
    void Open() override { Open(0, -1); }
    // One achievement can be shown first, and shines; -1 for none.
    void Open(int chapter, int highlighted);
    void Close() override;

    // The server has told where one stands.
    void SetAchievementData(int id, int state, bool isRewarded, int progress);

private:
    struct Achievement {
        int id = 0;
        int chapter = 0;
        int name = 0;  // texts
        int description = 0;
        unsigned imageSet = 0;
        unsigned icon = 0;
        int points = 0;
        int target = 0;
        bool showsTarget = false;
        int reward = 0;  // money, or else gold
        bool isGold = false;

        bool isReached = false;
        bool isRewarded = false;
        int progress = 0;

        bool IsWaiting() const { return isReached && !isRewarded; }
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void ReadAchievementCsvData();
    void chooseChapter(int chapter);
    void showChapter();
    bool IsChapterHaveCanFinish(int chapter) const;
    void claim(int id, const RECTF& button);

    void drawAchievement(const Achievement& achievement, const RECTF& row);
    void drawProgress(const Achievement& achievement, const RECTF& row);
    void drawReward(const Achievement& achievement, const RECTF& row);
    void drawHighlight(const RECTF& row);

    RowList<const Achievement*> m_list{*this};  // those of the chapter
    int m_chapter = 0;
    std::vector<Achievement> m_achievements;  // all, for good: the lists point to them
    std::vector<const Achievement*> m_order;
    int m_highlighted = -1;
    int m_claimed = -1;  // whose answer is on its way

    SeqAnim m_shine{16};
    PlacedEffect m_flash;
    PlacedEffect m_click;
    ga::model::RenderModelToUI m_glint;
    std::array<RedDot, 5> m_marks;  // of the chapters
};
